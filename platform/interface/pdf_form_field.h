// The interactive form, its fields and their widgets.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// The document's form, without fields when it has none (flag 0); release with PDFInteractiveFormRelease. Its fields
/// and controls keep their handles as long as the document is open.
inline constexpr HostOperation<56, 0, QPD_InteractiveForm*(QPD_Document* document, int flag)> PDFInteractiveFormNew{
    {"PDFInteractiveFormNew"}};

/// Drops the caller's hold on the form.
inline constexpr HostOperation<56, 1, void(QPD_InteractiveForm* form)> PDFInteractiveFormRelease{
    {"PDFInteractiveFormRelease"}};

/// Number of terminal fields whose full name is the filter or lies below it; an empty filter means all.
inline constexpr HostOperation<56, 18, int(QPD_InteractiveForm* form, const char16_t* nameFilter)>
    PDFInteractiveFormCountFields{{"PDFInteractiveFormCountFields"}};

/// Field at index under the same filter, borrowed.
inline constexpr HostOperation<56, 19, QPD_FormField*(QPD_InteractiveForm* form, int index, const char16_t* nameFilter)>
    PDFInteractiveFormGetField{{"PDFInteractiveFormGetField"}};

/// Control of a widget dictionary, borrowed; 0 when the widget belongs to no field.
inline constexpr HostOperation<56, 29, QPD_FormControl*(QPD_InteractiveForm* form, QPD_Dictionary* widget)>
    PDFInteractiveFormGetControl{{"PDFInteractiveFormGetControl"}};

/// Non-zero when the form has fields.
inline constexpr HostOperation<56, 40, int(QPD_InteractiveForm* form)> PDFInteractiveFormCheck{
    {"PDFInteractiveFormCheck"}};

/// Full name, partial names joined by a dot.
inline constexpr HostOperation<57, 0, void(QPD_FormField* field, QS_WideString** out)> PDFFormFieldGetFullName{
    {"PDFFormFieldGetFullName"}};

/// A FormFieldType.
inline constexpr HostOperation<57, 1, int(QPD_FormField* field)> PDFFormFieldGetType{{"PDFFormFieldGetType"}};

/// Borrowed field dictionary; the same handle as the annotation's when field and widget are merged.
inline constexpr HostOperation<57, 4, QPD_Dictionary*(QPD_FormField* field)> PDFFormFieldGetDict{
    {"PDFFormFieldGetDict"}};

/// Number of widgets.
inline constexpr HostOperation<57, 6, int(QPD_FormField* field)> PDFFormFieldCountControls{
    {"PDFFormFieldCountControls"}};

/// Borrowed widget control.
inline constexpr HostOperation<57, 7, QPD_FormControl*(QPD_FormField* field, int index)> PDFFormFieldGetControl{
    {"PDFFormFieldGetControl"}};

/// Fills out with TU (inherited); empty when absent.
inline constexpr HostOperation<57, 12, void(QPD_FormField* field, QS_WideString** out)> PDFFormFieldGetAlternateName{
    {"PDFFormFieldGetAlternateName"}};

/// Fills out with the rich-text value.
inline constexpr HostOperation<57, 22, void(QPD_FormField* field, QS_WideString** out)> PDFFormFieldGetRichTextValue{
    {"PDFFormFieldGetRichTextValue"}};

/// Fills out with the value V as text (inherited).
inline constexpr HostOperation<57, 25, void(QPD_FormField* field, QS_WideString** out)> PDFFormFieldGetTextValue{
    {"PDFFormFieldGetTextValue"}};

/// Number of selected options of a list or combo box.
inline constexpr HostOperation<57, 31, int(QPD_FormField* field)> PDFFormFieldCountSelected{
    {"PDFFormFieldCountSelected"}};

/// Option index of that selection, -1 out of range.
inline constexpr HostOperation<57, 32, int(QPD_FormField* field, int index)> PDFFormFieldGetSelectedIndex{
    {"PDFFormFieldGetSelectedIndex"}};

/// Number of options in Opt.
inline constexpr HostOperation<57, 39, int(QPD_FormField* field)> PDFFormFieldCountOptions{
    {"PDFFormFieldCountOptions"}};

/// Fills out with the option's display text.
inline constexpr HostOperation<57, 40, void(QPD_FormField* field, int index, QS_WideString** out)>
    PDFFormFieldGetOptionLabel{{"PDFFormFieldGetOptionLabel"}};

/// TI, 0 when absent.
inline constexpr HostOperation<57, 52, int(QPD_FormField* field)> PDFFormFieldGetTopIndex{{"PDFFormFieldGetTopIndex"}};

/// Value of the field as text.
inline constexpr HostOperation<57, 900, void(QPD_FormField* field, QS_WideString** result)> PDFFormFieldGetValue{
    {"PDFFormFieldGetValue"}};

/// Sets the value and renews the appearance of the widgets. A choice takes the text of an option, a button the name of
/// a state. 0 when the field cannot hold the value.
inline constexpr HostOperation<57, 901, int(QPD_FormField* field, const char16_t* value)> PDFFormFieldSetValue{
    {"PDFFormFieldSetValue"}};

/// Field the control belongs to, borrowed; 0 when none.
inline constexpr HostOperation<59, 2, QPD_FormField*(QPD_FormControl* control)> PDFFormControlGetField{
    {"PDFFormControlGetField"}};

/// Non-zero when the widget's appearance state is not Off.
inline constexpr HostOperation<59, 9, int(QPD_FormControl* control)> PDFFormControlIsChecked{
    {"PDFFormControlIsChecked"}};

/// Fills out with the normal caption MK/CA.
inline constexpr HostOperation<59, 25, void(QPD_FormControl* control, QS_WideString** out)> PDFFormControlGetCaption{
    {"PDFFormControlGetCaption"}};
