// A page and its live list of page objects, which is the same for everyone who reads the page.
//
// A position names an object of the list. It is never 0, stays valid while others come and go, and is never used again.
// Only the objects of the page itself are in the list; those of a form XObject are in the form's, see pdf_form.h.
//
// What is changed in the list reaches the page's content when it is written back: create a generator, start it,
// continue it, release it.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// A new page, bound to nothing; release with PDFPageDestroy.
inline constexpr HostOperation<73, 0, QPD_Page*()> PDFPageCreate{{"PDFPageCreate"}};

/// Frees a page of PDFPageCreate. The list stays.
inline constexpr HostOperation<73, 1, void(QPD_Page* page)> PDFPageDestroy{{"PDFPageDestroy"}};

/// Non-zero once the content was read into the list.
inline constexpr HostOperation<73, 4, int(QPD_Page* page)> PDFPageIsParsed{{"PDFPageIsParsed"}};

/// The position of the first object; 0 when there is none.
inline constexpr HostOperation<73, 6, uint64_t(QPD_Page* page)> PDFPageGetFirstObjectPosition{
    {"PDFPageGetFirstObjectPosition"}};

/// The position of the last object; 0 when there is none.
inline constexpr HostOperation<73, 7, uint64_t(QPD_Page* page)> PDFPageGetLastObjectPosition{
    {"PDFPageGetLastObjectPosition"}};

/// The object at the position. The position then moves to the next one, to 0 behind the last.
inline constexpr HostOperation<73, 8, QPD_PageObject*(QPD_Page* page, uint64_t* position)> PDFPageGetNextObject{
    {"PDFPageGetNextObject"}};

/// The object at the position. The position then moves to the one before, to 0 before the first.
inline constexpr HostOperation<73, 9, QPD_PageObject*(QPD_Page* page, uint64_t* position)> PDFPageGetPrevObject{
    {"PDFPageGetPrevObject"}};

/// The object at the position; null when it was removed or stands in another list.
inline constexpr HostOperation<73, 10, QPD_PageObject*(QPD_Page* page, uint64_t position)> PDFPageGetObjectAtPosition{
    {"PDFPageGetObjectAtPosition"}};

/// The index of the object in the list; -1 when it is in another one.
inline constexpr HostOperation<73, 12, int(QPD_Page* page, QPD_PageObject* object), -1> PDFPageGetObjectIndex{
    {"PDFPageGetObjectIndex"}};

/// The object at the index; null out of range.
inline constexpr HostOperation<73, 13, QPD_PageObject*(QPD_Page* page, int index)> PDFPageGetObjectByIndex{
    {"PDFPageGetObjectByIndex"}};

/// Puts an object right behind the one at the position `after`, or to the front for 0, and answers its position. The
/// list owns it from then on. 0 when nothing stands at `after` or a list has the object already; the caller then still
/// owns a new one.
inline constexpr HostOperation<73, 15, uint64_t(QPD_Page* page, uint64_t after, QPD_PageObject* object)>
    PDFPageInsertObject{{"PDFPageInsertObject"}};

/// Takes the object out of the list. It can be inserted again.
inline constexpr HostOperation<73, 16, void(QPD_Page* page, uint64_t position)> PDFPageRemoveObjectAt{
    {"PDFPageRemoveObjectAt"}};

/// Moves an object of the list to right behind the one at the position `after`, or to the front for 0, and answers its
/// new position. 0 when one of them is not in the list.
inline constexpr HostOperation<73, 17, uint64_t(QPD_Page* page, uint64_t position, uint64_t after)>
    PDFPageInsertObjectAtPosition{{"PDFPageInsertObjectAtPosition"}};

/// The page dictionary; null before PDFPageLoad.
inline constexpr HostOperation<73, 22, QPD_Dictionary*(QPD_Page* page)> PDFPageGetDict{{"PDFPageGetDict"}};

/// The document; null before PDFPageLoad.
inline constexpr HostOperation<73, 23, QPD_Document*(QPD_Page* page)> PDFPageGetDocument{{"PDFPageGetDocument"}};

/// Binds a page of PDFPageCreate to a page dictionary. Its content is not read yet.
inline constexpr HostOperation<73, 27, void(QPD_Page* page, QPD_Document* document, QPD_Dictionary* dictionary, int)>
    PDFPageLoad{{"PDFPageLoad"}};

/// Reads the content into the list, unless it was read before. The options may be null.
inline constexpr HostOperation<73, 29, void(QPD_Page* page, void* options)> PDFPageParseContent{
    {"PDFPageParseContent"}};

/// The matrix from page space to an area of a device, in pixels with y downwards. The page fills it as it is shown,
/// turned further by `rotate` quarters clockwise.
inline constexpr HostOperation<73, 30,
                               FloatMatrix(QPD_Page* page, int left, int top, int width, int height, int rotate)>
    PDFPageGetDisplayMatrix{{"PDFPageGetDisplayMatrix"}};

/// The visible box: what the crop box shows of the page.
inline constexpr HostOperation<73, 33, FloatRect(QPD_Page* page)> PDFPageGetBox{{"PDFPageGetBox"}};

/// The entry of the page dictionary, or of the nearest one above that has it, such as "Rotate". Null when none has.
inline constexpr HostOperation<73, 35, QPD_Object*(QPD_Page* page, const char* key)> PDFPageGetInheritableAttribute{
    {"PDFPageGetInheritableAttribute"}};

/// A generator, which writes the list back into the page's content; release with PDFPageContentGeneratorRelease.
inline constexpr HostOperation<73, 41, QPD_ContentGenerator*(QPD_Page* page)> PDFPageCreateContentGenerator{
    {"PDFPageCreateContentGenerator"}};

/// Frees the generator.
inline constexpr HostOperation<73, 42, void(QPD_ContentGenerator* generator)> PDFPageContentGeneratorRelease{
    {"PDFPageContentGeneratorRelease"}};

/// Begins to write the list back. Also takes the generator of a form.
inline constexpr HostOperation<73, 43, void(QPD_ContentGenerator* generator, int)> PDFPageContentGeneratorStart{
    {"PDFPageContentGeneratorStart"}};

/// Writes; with a null pause all in this call. Non-zero when the content holds the list as it is. Also takes the
/// generator of a form.
inline constexpr HostOperation<73, 44, int(QPD_ContentGenerator* generator, QPD_Pause* pause)>
    PDFPageContentGeneratorContinue{{"PDFPageContentGeneratorContinue"}};

/// The resources of the page, where its colour spaces are named; for color_converter.h.
inline constexpr HostOperation<73, 45, QPD_Dictionary*(QPD_Page* page)> PDFPageGetColorContext{
    {"PDFPageGetColorContext"}};

/// The list as one thing, see page_object.h.
inline constexpr HostOperation<73, 54, QPD_PageObjectHolder*(QPD_Page* page)> PDFPageGetObjectHolder{
    {"PDFPageGetObjectHolder"}};
