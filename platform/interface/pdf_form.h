// The content of a form XObject and its live list of page objects.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// The content of a form stream (its own Resources win over those given), owned, release with PDFFormRelease.
inline constexpr HostOperation<75, 0, QPD_Form*(QPD_Document* document, QPD_Dictionary* resources, QPD_Stream* stream)>
    PDFFormCreate{{"PDFFormCreate"}};

/// Frees a form made with PDFFormCreate.
inline constexpr HostOperation<75, 1, void(QPD_Form* form)> PDFFormRelease{{"PDFFormRelease"}};

/// Position of the first page object of the form, 0 for an empty list.
inline constexpr HostOperation<75, 6, uint64_t(QPD_Form* form)> PDFFormGetFirstObjectPosition{
    {"PDFFormGetFirstObjectPosition"}};

/// Position of the last object, 0 when empty.
inline constexpr HostOperation<75, 7, uint64_t(QPD_Form* form)> PDFFormGetLastObjectPosition{
    {"PDFFormGetLastObjectPosition"}};

/// Object at the position; the position moves on, 0 after the last.
inline constexpr HostOperation<75, 8, QPD_PageObject*(QPD_Form* form, uint64_t* pos)> PDFFormGetNextObject{
    {"PDFFormGetNextObject"}};

/// Object at the position; the position moves back, 0 before the first.
inline constexpr HostOperation<75, 9, QPD_PageObject*(QPD_Form* form, uint64_t* pos)> PDFFormGetPrevObject{
    {"PDFFormGetPrevObject"}};

/// Object at the position, borrowed, 0 when there is none.
inline constexpr HostOperation<75, 10, QPD_PageObject*(QPD_Form* form, uint64_t pos)> PDFFormGetObjectAtPosition{
    {"PDFFormGetObjectAtPosition"}};

/// Number of objects of the form's own list.
inline constexpr HostOperation<75, 11, int(QPD_Form* form)> PDFFormCountObjects{{"PDFFormCountObjects"}};

/// Index in list order, -1 when absent.
inline constexpr HostOperation<75, 12, int(QPD_Form* form, QPD_PageObject* obj)> PDFFormGetObjectIndex{
    {"PDFFormGetObjectIndex"}};

/// Object at the index, borrowed; 0 when out of range.
inline constexpr HostOperation<75, 13, QPD_PageObject*(QPD_Form* form, int index)> PDFFormGetObjectByIndex{
    {"PDFFormGetObjectByIndex"}};

/// As PDFPageInsertObject, in the form's list.
inline constexpr HostOperation<75, 15, uint64_t(QPD_Form* form, uint64_t after, QPD_PageObject* obj)>
    PDFFormInsertObject{{"PDFFormInsertObject"}};

/// Takes the object out of the form's list and frees it; the form's stream changes only when its content is
/// generated.
inline constexpr HostOperation<75, 16, void(QPD_Form* form, uint64_t pos)> PDFFormRemoveObjectAt{
    {"PDFFormRemoveObjectAt"}};

/// As PDFPageInsertObjectAtPosition, in the form's list.
inline constexpr HostOperation<75, 17, uint64_t(QPD_Form* form, uint64_t pos, uint64_t after)>
    PDFFormInsertObjectAtPosition{{"PDFFormInsertObjectAtPosition"}};

/// Stream dictionary of the form XObject, borrowed; identical to what MarkedContentRefGetStream gives for its
/// marked content.
inline constexpr HostOperation<75, 22, QPD_Dictionary*(QPD_Form* form)> PDFFormGetDict{{"PDFFormGetDict"}};

/// The form XObject's stream object, borrowed, 0 when none; its object number is the form's scope key for MCIDs.
inline constexpr HostOperation<75, 27, QPD_Stream*(QPD_Form* form)> PDFFormGetStream{{"PDFFormGetStream"}};

/// Builds the form's object list (all 0).
inline constexpr HostOperation<75, 29, void(QPD_Form* form, int, int, int, int)> PDFFormParseContent{
    {"PDFFormParseContent"}};

/// Writer of the form's objects back into its stream, owned, release with PDFFormContentGeneratorRelease.
inline constexpr HostOperation<75, 32, QPD_ContentGenerator*(QPD_Form* form)> PDFFormCreateContentGenerator{
    {"PDFFormCreateContentGenerator"}};

/// Releases the generator.
inline constexpr HostOperation<75, 33, void(QPD_ContentGenerator* g)> PDFFormContentGeneratorRelease{
    {"PDFFormContentGeneratorRelease"}};

/// Begins to write the form's objects back.
inline constexpr HostOperation<75, 34, void(QPD_ContentGenerator* g, int zero)> PDFFormContentGeneratorStart{
    {"PDFFormContentGeneratorStart"}};

/// Finishes writing: the form's stream then holds the object list.
inline constexpr HostOperation<75, 35, int(QPD_ContentGenerator* g, void* pause)> PDFFormContentGeneratorContinue{
    {"PDFFormContentGeneratorContinue"}};

/// As PDFPageGetColorContext, for the form.
inline constexpr HostOperation<75, 36, QPD_Dictionary*(QPD_Form* form)> PDFFormGetColorContext{
    {"PDFFormGetColorContext"}};

/// Borrowed holder of the form's object list; one handle per form, compared by value.
inline constexpr HostOperation<75, 40, QPD_PageObjectHolder*(QPD_Form* form)> PDFFormGetObjectHolder{
    {"PDFFormGetObjectHolder"}};

/// The box of the form's objects.
inline constexpr HostOperation<75, 900, FloatRect(QPD_Form* form)> PDFFormCalcBoundingBox{{"PDFFormCalcBoundingBox"}};
