// Recognises the layout of a page: what is a table, a figure, a paragraph, in reading order.
//
// Create a context, set its options, start it and call LRContinue until it ends; then walk the structure from
// LRGetRootElement. Elements are read through references, which the caller makes once and has filled again and again.
// At the end release the structure, then the context.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

namespace recognized {

/// What an element is. All that is not listed is a block of text.
enum Type : uint32_t {
  kDocument = 0,
  kTableOfContents = 261,
  kContentsEntry = 262,
  kParagraph = 512,
  kHeading1 = 514,
  kCaption = 520,
  kList = 521,
  kListItem = 522,
  kLabel = 523,
  kListBody = 524,
  kTable = 525,
  kTableRow = 526,
  kHeaderCell = 527,
  kDataCell = 528,
  kTableHead = 529,
  kTableBody = 530,
  kTableFoot = 531,
  kSpan = 768,
  kNote = 770,
  kLink = 774,
  kAnnotation = 775,
  kFigure = 1024,
  kField = 1026,
  /// A running title, a page number: the last kids of the page. Left out unless "RecognizeArtifacts" is set.
  kArtifact = 1280,
  /// Not an element but what it consists of.
  kContent = 0xC0000000,
};

}  // namespace recognized

/// A new context for a parsed page; release with LRRelease. Null on failure.
inline constexpr HostOperation<589, 0, QPD_LR_Context*(QPD_Page* page)> LRCreate{{"LRCreate"}};

/// Does the next step. 1: call again; 5: done; any other answer: failed. The pause may be null.
inline constexpr HostOperation<589, 1, int(QPD_LR_Context* context, QPD_Pause* pause)> LRContinue{{"LRContinue"}};

/// Frees the context.
inline constexpr HostOperation<589, 2, void(QPD_LR_Context* context)> LRRelease{{"LRRelease"}};

/// Makes the reference name the root of the recognised structure. It stays empty when nothing was recognised.
inline constexpr HostOperation<589, 3, void(QPD_LR_Context* context, QPD_LR_StructureElementRef* out)> LRGetRootElement{
    {"LRGetRootElement"}};

/// Begins, with the options as they are now.
inline constexpr HostOperation<589, 5, void(QPD_LR_Context* context)> LRStart{{"LRStart"}};

/// Frees the recognised structure. Call it before LRRelease.
inline constexpr HostOperation<589, 6, void(QPD_LR_StructureElementRef* root)> LRReleaseStructure{
    {"LRReleaseStructure"}};

/// The options of the context, for LROptionsSetBool and LROptionsSetRect.
inline constexpr HostOperation<589, 900, LROptions*(QPD_LR_Context* context)> LRGetOptions{{"LRGetOptions"}};

// Structure elements.

/// A new empty reference; release with LRStructureElementRefRelease.
inline constexpr HostOperation<590, 0, QPD_LR_StructureElementRef*()> LRStructureElementRefCreate{
    {"LRStructureElementRefCreate"}};

/// Frees the reference.
inline constexpr HostOperation<590, 1, void(QPD_LR_StructureElementRef* reference)> LRStructureElementRefRelease{
    {"LRStructureElementRefRelease"}};

/// Fills the list with the kids, in reading order.
inline constexpr HostOperation<590, 2, void(QPD_LR_StructureElementRef* element, QPD_LR_ElementListRef* out)>
    LRStructureElementGetKids{{"LRStructureElementGetKids"}};

/// A `recognized::Type`.
inline constexpr HostOperation<590, 3, uint32_t(QPD_LR_StructureElementRef* element)> LRStructureElementGetType{
    {"LRStructureElementGetType"}};

/// Non-zero when the reference names no element.
inline constexpr HostOperation<590, 4, int(QPD_LR_StructureElementRef* element)> LRStructureElementIsEmpty{
    {"LRStructureElementIsEmpty"}};

/// Over how many rows and columns a cell reaches; 1 and 1 for other elements.
inline constexpr HostOperation<590, 905, void(QPD_LR_StructureElementRef* element, int* rows, int* columns)>
    LRStructureElementGetSpans{{"LRStructureElementGetSpans"}};

// Lists of kids.

/// A new empty list; release with LRElementListRefRelease.
inline constexpr HostOperation<591, 0, QPD_LR_ElementListRef*()> LRElementListRefCreate{{"LRElementListRefCreate"}};

/// Frees the list.
inline constexpr HostOperation<591, 1, void(QPD_LR_ElementListRef* list)> LRElementListRefRelease{
    {"LRElementListRefRelease"}};

/// The number of elements.
inline constexpr HostOperation<591, 2, int(QPD_LR_ElementListRef* list)> LRElementListCount{{"LRElementListCount"}};

/// Makes the reference name the element at the index.
inline constexpr HostOperation<591, 3, void(QPD_LR_ElementListRef* list, int index, QPD_LR_ElementRef* out)>
    LRElementListGetAt{{"LRElementListGetAt"}};

// Kids: structure elements or content.

/// A new empty reference; release with LRElementRefRelease.
inline constexpr HostOperation<592, 0, QPD_LR_ElementRef*()> LRElementRefCreate{{"LRElementRefCreate"}};

/// Frees the reference.
inline constexpr HostOperation<592, 1, void(QPD_LR_ElementRef* reference)> LRElementRefRelease{{"LRElementRefRelease"}};

/// Makes the reference name the kid as a structure element. It stays empty for content.
inline constexpr HostOperation<592, 2, void(QPD_LR_ElementRef* element, QPD_LR_StructureElementRef* out)>
    LRElementAsStructureElement{{"LRElementAsStructureElement"}};

/// A `recognized::Type` of a structure element, or `kContent`.
inline constexpr HostOperation<592, 3, uint32_t(QPD_LR_ElementRef* element)> LRElementGetType{{"LRElementGetType"}};

/// Makes the content element name the kid.
inline constexpr HostOperation<592, 4, void(QPD_LR_ElementRef* element, LRContentElement* out)>
    LRElementAsContentElement{{"LRElementAsContentElement"}};

/// Non-zero for a type of content.
inline constexpr HostOperation<592, 5, int(uint32_t type)> LRIsContentType{{"LRIsContentType"}};

// Content: characters of a text object, or another page object.

/// A new empty content element; release with LRContentElementRelease.
inline constexpr HostOperation<593, 0, LRContentElement*()> LRContentElementCreate{{"LRContentElementCreate"}};

/// Frees the content element.
inline constexpr HostOperation<593, 1, void(LRContentElement* element)> LRContentElementRelease{
    {"LRContentElementRelease"}};

/// Makes the page-object element name what the content is made of.
inline constexpr HostOperation<593, 2, void(LRContentElement* element, LRPageObjectElement* out)>
    LRContentElementGetPageObjectElement{{"LRContentElementGetPageObjectElement"}};

/// The characters of the text object that belong to the content, by their index in it.
inline constexpr HostOperation<593, 3, void(LRContentElement* element, int* first, int* count)>
    LRContentElementGetCharRange{{"LRContentElementGetCharRange"}};

/// The box of the content in upright space. With W and H as the width and height of the page box, a page point (x, y)
/// is there (y, W - x) on a page turned by 90 degrees, (W - x, H - y) by 180 and (H - y, x) by 270, but (x, y) itself
/// for any other "Rotate", negative ones too. The last argument is 1.
inline constexpr HostOperation<593, 4, void(LRContentElement* element, FloatRect* out, int)> LRContentElementGetBBox{
    {"LRContentElementGetBBox"}};

/// Non-zero for a word in a right-to-left script whose letters are shown from the left.
inline constexpr HostOperation<593, 900, int(LRContentElement* element)> LRContentElementIsReversed{
    {"LRContentElementIsReversed"}};

/// Non-zero for a form field that belongs to the text behind it, as a check box does.
inline constexpr HostOperation<593, 901, int(LRContentElement* element)> LRContentElementPrecedesLabel{
    {"LRContentElementPrecedesLabel"}};

// What content is made of: a page object, or an annotation.

/// A new empty page-object element; release with LRPageObjectElementRelease.
inline constexpr HostOperation<594, 0, LRPageObjectElement*()> LRPageObjectElementCreate{{"LRPageObjectElementCreate"}};

/// Frees the page-object element.
inline constexpr HostOperation<594, 1, void(LRPageObjectElement* element)> LRPageObjectElementRelease{
    {"LRPageObjectElementRelease"}};

/// The dictionary of the annotation; that of the page for a page object.
inline constexpr HostOperation<594, 3, QPD_Dictionary*(LRPageObjectElement* element)> LRPageObjectElementGetDict{
    {"LRPageObjectElementGetDict"}};

/// The page object, from the list of the page that LRCreate was called with; null for an annotation.
inline constexpr HostOperation<594, 4, QPD_PageObject*(LRPageObjectElement* element)> LRPageObjectElementGetPageObject{
    {"LRPageObjectElementGetPageObject"}};

// Options, by name.

/// Sets "RecognizeDivision", which finds divisions, "RecognizeArtifacts", which adds what is no part of the text, or
/// "UsePageMatrix"; with 0 the boxes are in page space.
inline constexpr HostOperation<667, 900, void(LROptions* options, const char* name, int value)> LROptionsSetBool{
    {"LROptionsSetBool"}};

/// Sets "Selection", the only part of the page to be recognised: somebody says that it is a table.
inline constexpr HostOperation<667, 901, void(LROptions* options, const char* name, FloatRect value)> LROptionsSetRect{
    {"LROptionsSetRect"}};
