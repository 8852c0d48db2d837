// The interactive form of a document ("AcroForm"): its terminal fields and their widgets, called controls here.
//
// Fields and controls keep their handles as long as the document is open. What a field does not say itself comes from
// the nearest one above that does.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// The form of the document, without fields when it has none; release with PDFInteractiveFormRelease.
inline constexpr HostOperation<56, 0, QPD_InteractiveForm*(QPD_Document* document, int)> PDFInteractiveFormNew{
    {"PDFInteractiveFormNew"}};

/// Gives the form back. Its fields and controls stay valid.
inline constexpr HostOperation<56, 1, void(QPD_InteractiveForm* form)> PDFInteractiveFormRelease{
    {"PDFInteractiveFormRelease"}};

/// The control of a widget annotation; null when it belongs to no field.
inline constexpr HostOperation<56, 29, QPD_FormControl*(QPD_InteractiveForm* form, QPD_Dictionary* widget)>
    PDFInteractiveFormGetControl{{"PDFInteractiveFormGetControl"}};

// Fields.

/// The full name: the partial names from the outermost field inwards, joined by points.
inline constexpr HostOperation<57, 0, void(QPD_FormField* field, QS_WideString** out)> PDFFormFieldGetFullName{
    {"PDFFormFieldGetFullName"}};

/// The `FormFieldType`.
inline constexpr HostOperation<57, 1, int(QPD_FormField* field)> PDFFormFieldGetType{{"PDFFormFieldGetType"}};

/// The field dictionary. It is also that of the widget when both are one.
inline constexpr HostOperation<57, 4, QPD_Dictionary*(QPD_FormField* field)> PDFFormFieldGetDict{
    {"PDFFormFieldGetDict"}};

/// The name for people, "TU"; empty when there is none.
inline constexpr HostOperation<57, 12, void(QPD_FormField* field, QS_WideString** out)> PDFFormFieldGetAlternateName{
    {"PDFFormFieldGetAlternateName"}};

/// The value as rich text, "RV".
inline constexpr HostOperation<57, 22, void(QPD_FormField* field, QS_WideString** out)> PDFFormFieldGetRichTextValue{
    {"PDFFormFieldGetRichTextValue"}};

/// The value as text; empty when several options are selected.
inline constexpr HostOperation<57, 25, void(QPD_FormField* field, QS_WideString** out)> PDFFormFieldGetTextValue{
    {"PDFFormFieldGetTextValue"}};

/// The number of selected options of a list box or combo box.
inline constexpr HostOperation<57, 31, int(QPD_FormField* field)> PDFFormFieldCountSelected{
    {"PDFFormFieldCountSelected"}};

/// The index of a selected option: of the first one for 0, of the second one for 1. -1 out of range.
inline constexpr HostOperation<57, 32, int(QPD_FormField* field, int index), -1> PDFFormFieldGetSelectedIndex{
    {"PDFFormFieldGetSelectedIndex"}};

/// The option as people see it.
inline constexpr HostOperation<57, 40, void(QPD_FormField* field, int index, QS_WideString** out)>
    PDFFormFieldGetOptionLabel{{"PDFFormFieldGetOptionLabel"}};

/// Answers the same as PDFFormFieldGetTextValue.
inline constexpr HostOperation<57, 900, void(QPD_FormField* field, QS_WideString** out)> PDFFormFieldGetValue{
    {"PDFFormFieldGetValue"}};

/// Sets the value and renews what the controls look like. A list or combo box takes the text of an option, a button the
/// name of a state. 0 when the field cannot hold the value.
inline constexpr HostOperation<57, 901, int(QPD_FormField* field, const char16_t* value)> PDFFormFieldSetValue{
    {"PDFFormFieldSetValue"}};

// Controls.

/// The field of the control.
inline constexpr HostOperation<59, 2, QPD_FormField*(QPD_FormControl* control)> PDFFormControlGetField{
    {"PDFFormControlGetField"}};

/// Non-zero when a check box or radio button is on.
inline constexpr HostOperation<59, 9, int(QPD_FormControl* control)> PDFFormControlIsChecked{
    {"PDFFormControlIsChecked"}};

/// The caption of a button.
inline constexpr HostOperation<59, 25, void(QPD_FormControl* control, QS_WideString** out)> PDFFormControlGetCaption{
    {"PDFFormControlGetCaption"}};
