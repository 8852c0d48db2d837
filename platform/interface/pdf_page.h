// A page and its live list of page objects.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// New unloaded page object, owned, release with PDFPageDestroy.
inline constexpr HostOperation<73, 0, QPD_Page*()> PDFPageCreate{{"PDFPageCreate"}};

/// Releases a page made with PDFPageCreate.
inline constexpr HostOperation<73, 1, void(QPD_Page* page)> PDFPageDestroy{{"PDFPageDestroy"}};

/// Non-zero once the content has been parsed into page objects.
inline constexpr HostOperation<73, 4, int(QPD_Page* page)> PDFPageIsParsed{{"PDFPageIsParsed"}};

/// Position of the first object, 0 for an empty list; positions are stable handles, not indexes.
inline constexpr HostOperation<73, 6, uint64_t(QPD_Page* page)> PDFPageGetFirstObjectPosition{
    {"PDFPageGetFirstObjectPosition"}};

/// Position of the last page object, 0 when the list is empty.
inline constexpr HostOperation<73, 7, uint64_t(QPD_Page* page)> PDFPageGetLastObjectPosition{
    {"PDFPageGetLastObjectPosition"}};

/// Object AT the position handed in; the position then moves to the next (0 after the last); borrowed; positions
/// stay valid while other objects are removed.
inline constexpr HostOperation<73, 8, QPD_PageObject*(QPD_Page* page, uint64_t* pos)> PDFPageGetNextObject{
    {"PDFPageGetNextObject"}};

/// Object AT the position handed in; the position then moves to the one before (0 before the first).
inline constexpr HostOperation<73, 9, QPD_PageObject*(QPD_Page* page, uint64_t* pos)> PDFPageGetPrevObject{
    {"PDFPageGetPrevObject"}};

/// The object at that position of the page's own list, borrowed; 0 for a position of another list or of a removed
/// object.
inline constexpr HostOperation<73, 10, QPD_PageObject*(QPD_Page* page, uint64_t pos)> PDFPageGetObjectAtPosition{
    {"PDFPageGetObjectAtPosition"}};

/// Number of top-level page objects; needs the parsed content.
inline constexpr HostOperation<73, 11, int(QPD_Page* page)> PDFPageCountObjects{{"PDFPageCountObjects"}};

/// Index in list order, -1 when absent.
inline constexpr HostOperation<73, 12, int(QPD_Page* page, QPD_PageObject* obj)> PDFPageGetObjectIndex{
    {"PDFPageGetObjectIndex"}};

/// Top-level object at the index in content order; borrowed.
inline constexpr HostOperation<73, 13, QPD_PageObject*(QPD_Page* page, int index)> PDFPageGetObjectByIndex{
    {"PDFPageGetObjectByIndex"}};

/// Inserts right after the anchor (front for 0), the page takes the object over; answers its position, 0 when
/// refused.
inline constexpr HostOperation<73, 15, uint64_t(QPD_Page* page, uint64_t after, QPD_PageObject* obj)>
    PDFPageInsertObject{{"PDFPageInsertObject"}};

/// Takes the object out of the list and frees it; the content stream changes only when the content is generated.
inline constexpr HostOperation<73, 16, void(QPD_Page* page, uint64_t pos)> PDFPageRemoveObjectAt{
    {"PDFPageRemoveObjectAt"}};

/// Moves an object of the list to right after the anchor (0: front) and returns its new position; the object
/// handle stays the same.
inline constexpr HostOperation<73, 17, uint64_t(QPD_Page* page, uint64_t pos, uint64_t after)>
    PDFPageInsertObjectAtPosition{{"PDFPageInsertObjectAtPosition"}};

/// Page dictionary, the handle PDFDocumentGetPage gives; 0 before PDFPageLoad.
inline constexpr HostOperation<73, 22, QPD_Dictionary*(QPD_Page* page)> PDFPageGetDict{{"PDFPageGetDict"}};

/// Document of the page, borrowed.
inline constexpr HostOperation<73, 23, QPD_Document*(QPD_Page* page)> PDFPageGetDocument{{"PDFPageGetDocument"}};

/// Binds the page to the page dictionary; its content is not parsed yet.
inline constexpr HostOperation<73, 27, void(QPD_Page* page, QPD_Document* doc, QPD_Dictionary* pageDict, int option)>
    PDFPageLoad{{"PDFPageLoad"}};

/// Parses the content into page objects; a page that is parsed keeps its objects.
inline constexpr HostOperation<73, 29, void(QPD_Page* page, void* options)> PDFPageParseContent{
    {"PDFPageParseContent"}};

/// Page space to a device area of that size, y downwards, page rotation included.
inline constexpr HostOperation<73, 30,
                               FloatMatrix(QPD_Page* page, int left, int top, int width, int height, int rotate)>
    PDFPageGetDisplayMatrix{{"PDFPageGetDisplayMatrix"}};

/// Height of the page box (bands of header and footer are measured in page space).
inline constexpr HostOperation<73, 32, float(QPD_Page* page)> PDFPageGetHeight{{"PDFPageGetHeight"}};

/// Visible page box (crop box, inherited), its top caps the scroll target.
inline constexpr HostOperation<73, 33, FloatRect(QPD_Page* page)> PDFPageGetBox{{"PDFPageGetBox"}};

/// Value from the page or the nearest ancestor that has it; borrowed, 0 when none.
inline constexpr HostOperation<73, 35, QPD_Object*(QPD_Page* page, const char* key)> PDFPageGetInheritableAttribute{
    {"PDFPageGetInheritableAttribute"}};

/// Generator that writes the page's object list back into its content stream; owned, release with
/// PDFPageContentGeneratorRelease; 0 when it cannot.
inline constexpr HostOperation<73, 41, QPD_ContentGenerator*(QPD_Page* page)> PDFPageCreateContentGenerator{
    {"PDFPageCreateContentGenerator"}};

/// Releases the generator.
inline constexpr HostOperation<73, 42, void(QPD_ContentGenerator* generator)> PDFPageContentGeneratorRelease{
    {"PDFPageContentGeneratorRelease"}};

/// Begins to write the page objects back; takes generators of pages and of forms.
inline constexpr HostOperation<73, 43, void(QPD_ContentGenerator* generator, int zero)> PDFPageContentGeneratorStart{
    {"PDFPageContentGeneratorStart"}};

/// Finishes writing: the content stream then holds the object list; takes generators of pages and of forms.
inline constexpr HostOperation<73, 44, int(QPD_ContentGenerator* generator, QPD_Pause* pause)>
    PDFPageContentGeneratorContinue{{"PDFPageContentGeneratorContinue"}};

/// What the colour converter needs to resolve the page's named colour spaces (build it as the resources).
inline constexpr HostOperation<73, 45, QPD_Dictionary*(QPD_Page* page)> PDFPageGetColorContext{
    {"PDFPageGetColorContext"}};

/// As PDFPageContentGeneratorStart.
inline constexpr HostOperation<73, 47, int(QPD_ContentGenerator* generator)> PDFPageGenerateContent{
    {"PDFPageGenerateContent"}};

/// The page's holder (kind 1), borrowed, the same handle on every call (it is a map key).
inline constexpr HostOperation<73, 54, QPD_PageObjectHolder*(QPD_Page* page)> PDFPageGetObjectHolder{
    {"PDFPageGetObjectHolder"}};

/// The box of the page's objects.
inline constexpr HostOperation<73, 900, FloatRect(QPD_Page* page)> PDFPageCalcBoundingBox{{"PDFPageCalcBoundingBox"}};

/// Parse options from four flags ((0,1,1,0) and (1,1,1,0) are used), owned, release with PDFParseOptionsRelease.
inline constexpr HostOperation<74, 0, QPD_ParseOptions*(int a, int b, int c, int d)> PDFParseOptionsNew{
    {"PDFParseOptionsNew"}};

/// Frees the options.
inline constexpr HostOperation<74, 1, void(QPD_ParseOptions* options)> PDFParseOptionsRelease{
    {"PDFParseOptionsRelease"}};
