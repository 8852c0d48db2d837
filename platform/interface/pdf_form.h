// Form XObjects: their content as a live list of page objects, as pdf_page.h has it for pages.
//
// A form belongs to a place that paints the stream, see FormObjectGetForm in page_object.h. Changes are written back as
// those of a page are; when other places paint the same stream, the form gets a stream of its own.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// The content of a form stream, the same for everyone who asks; release with PDFFormRelease. A form without
/// "Resources" takes those that `owner` has, a dictionary or null. Null when the form contains itself.
inline constexpr HostOperation<75, 0, QPD_Form*(QPD_Document* document, QPD_Dictionary* owner, QPD_Stream* stream)>
    PDFFormCreate{{"PDFFormCreate"}};

/// Gives back a form of PDFFormCreate.
inline constexpr HostOperation<75, 1, void(QPD_Form* form)> PDFFormRelease{{"PDFFormRelease"}};

/// The position of the first object; 0 when there is none.
inline constexpr HostOperation<75, 6, uint64_t(QPD_Form* form)> PDFFormGetFirstObjectPosition{
    {"PDFFormGetFirstObjectPosition"}};

/// The position of the last object; 0 when there is none.
inline constexpr HostOperation<75, 7, uint64_t(QPD_Form* form)> PDFFormGetLastObjectPosition{
    {"PDFFormGetLastObjectPosition"}};

/// The object at the position. The position then moves to the next one, to 0 behind the last.
inline constexpr HostOperation<75, 8, QPD_PageObject*(QPD_Form* form, uint64_t* position)> PDFFormGetNextObject{
    {"PDFFormGetNextObject"}};

/// The object at the position. The position then moves to the one before, to 0 before the first.
inline constexpr HostOperation<75, 9, QPD_PageObject*(QPD_Form* form, uint64_t* position)> PDFFormGetPrevObject{
    {"PDFFormGetPrevObject"}};

/// The object at the position; null when it was removed or stands in another list.
inline constexpr HostOperation<75, 10, QPD_PageObject*(QPD_Form* form, uint64_t position)> PDFFormGetObjectAtPosition{
    {"PDFFormGetObjectAtPosition"}};

/// The index of the object in the list; -1 when it is in another one.
inline constexpr HostOperation<75, 12, int(QPD_Form* form, QPD_PageObject* object), -1> PDFFormGetObjectIndex{
    {"PDFFormGetObjectIndex"}};

/// The object at the index; null out of range.
inline constexpr HostOperation<75, 13, QPD_PageObject*(QPD_Form* form, int index)> PDFFormGetObjectByIndex{
    {"PDFFormGetObjectByIndex"}};

/// Inserts an object in the same way as PDFPageInsertObject. 0 also when the form would contain itself.
inline constexpr HostOperation<75, 15, uint64_t(QPD_Form* form, uint64_t after, QPD_PageObject* object)>
    PDFFormInsertObject{{"PDFFormInsertObject"}};

/// Takes an object out in the same way as PDFPageRemoveObjectAt.
inline constexpr HostOperation<75, 16, void(QPD_Form* form, uint64_t position)> PDFFormRemoveObjectAt{
    {"PDFFormRemoveObjectAt"}};

/// Moves an object in the same way as PDFPageInsertObjectAtPosition.
inline constexpr HostOperation<75, 17, uint64_t(QPD_Form* form, uint64_t position, uint64_t after)>
    PDFFormInsertObjectAtPosition{{"PDFFormInsertObjectAtPosition"}};

/// The stream dictionary, the handle that MarkedContentRefGetStream gives for content of the form.
inline constexpr HostOperation<75, 22, QPD_Dictionary*(QPD_Form* form)> PDFFormGetDict{{"PDFFormGetDict"}};

/// The stream.
inline constexpr HostOperation<75, 27, QPD_Stream*(QPD_Form* form)> PDFFormGetStream{{"PDFFormGetStream"}};

/// A page beside the given one that paints the stream too, in whatever form; null when none does. Looks through all
/// pages.
inline constexpr HostOperation<75, 901, QPD_Dictionary*(QPD_Form* form, QPD_Dictionary* page)> PDFFormFindOtherPage{
    {"PDFFormFindOtherPage"}};

/// Reads the content into the list, unless it was read before.
inline constexpr HostOperation<75, 29, void(QPD_Form* form, int, int, int, int)> PDFFormParseContent{
    {"PDFFormParseContent"}};

/// A generator, which writes the list back into the stream; release with PDFFormContentGeneratorRelease.
inline constexpr HostOperation<75, 32, QPD_ContentGenerator*(QPD_Form* form)> PDFFormCreateContentGenerator{
    {"PDFFormCreateContentGenerator"}};

/// Frees the generator.
inline constexpr HostOperation<75, 33, void(QPD_ContentGenerator* generator)> PDFFormContentGeneratorRelease{
    {"PDFFormContentGeneratorRelease"}};

/// Begins to write the list back.
inline constexpr HostOperation<75, 34, void(QPD_ContentGenerator* generator, int)> PDFFormContentGeneratorStart{
    {"PDFFormContentGeneratorStart"}};

/// Writes; with a null pause all in this call. Non-zero when the stream holds the list as it is.
inline constexpr HostOperation<75, 35, int(QPD_ContentGenerator* generator, void* pause)>
    PDFFormContentGeneratorContinue{{"PDFFormContentGeneratorContinue"}};

/// The resources of the form, where its colour spaces are named; for color_converter.h.
inline constexpr HostOperation<75, 36, QPD_Dictionary*(QPD_Form* form)> PDFFormGetColorContext{
    {"PDFFormGetColorContext"}};

/// The list as one thing, see page_object.h.
inline constexpr HostOperation<75, 40, QPD_PageObjectHolder*(QPD_Form* form)> PDFFormGetObjectHolder{
    {"PDFFormGetObjectHolder"}};
