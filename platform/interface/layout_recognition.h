// Recognised layout of a page.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Layout recognition of a parsed page; owned, release with LRRelease; 0 on failure.
inline constexpr HostOperation<589, 0, QPD_LR_Context*(QPD_Page* page)> LRCreate{{"LRCreate"}};

/// Next step (pause 0): 1 call again, 4 failed, 5 done, any other value counts as failed.
inline constexpr HostOperation<589, 1, int(QPD_LR_Context* context, QPD_Pause* pause)> LRContinue{{"LRContinue"}};

/// Frees the context.
inline constexpr HostOperation<589, 2, void(QPD_LR_Context* context)> LRRelease{{"LRRelease"}};

/// Puts the root of the recognised structure into the reference; left empty when there is none.
inline constexpr HostOperation<589, 3, void(QPD_LR_Context* context, QPD_LR_StructureElementRef* out)> LRGetRootElement{
    {"LRGetRootElement"}};

/// Starts with the options set so far.
inline constexpr HostOperation<589, 5, void(QPD_LR_Context* context)> LRStart{{"LRStart"}};

/// Frees the recognised structure, before LRRelease.
inline constexpr HostOperation<589, 6, void(QPD_LR_StructureElementRef* root)> LRReleaseStructure{
    {"LRReleaseStructure"}};

/// Option set, borrowed, 0 when none.
inline constexpr HostOperation<589, 900, LROptions*(QPD_LR_Context* context)> LRGetOptions{{"LRGetOptions"}};

/// An empty reference, owned, release with LRStructureElementRefRelease.
inline constexpr HostOperation<590, 0, QPD_LR_StructureElementRef*()> LRStructureElementRefCreate{
    {"LRStructureElementRefCreate"}};

/// Releases the reference.
inline constexpr HostOperation<590, 1, void(QPD_LR_StructureElementRef* reference)> LRStructureElementRefRelease{
    {"LRStructureElementRefRelease"}};

/// Fills the list with the kids in reading order.
inline constexpr HostOperation<590, 2, void(QPD_LR_StructureElementRef* element, QPD_LR_ElementListRef* result)>
    LRStructureElementGetKids{{"LRStructureElementGetKids"}};

/// The recognised type: 525 Table, 526 TR, 527 TH, 528 TD, 529 to 531 row groups, 768 Span, 774 Link, 775 Annot,
/// 1024 Figure, 1026 Form, others are blocks.
inline constexpr HostOperation<590, 3, uint32_t(QPD_LR_StructureElementRef* element)> LRStructureElementGetType{
    {"LRStructureElementGetType"}};

/// Non-zero when the ref names nothing (the kid is a content element).
inline constexpr HostOperation<590, 4, int(QPD_LR_StructureElementRef* ref)> LRStructureElementIsEmpty{
    {"LRStructureElementIsEmpty"}};

/// Family bits, as LRElementGetType.
inline constexpr HostOperation<590, 900, uint32_t(QPD_LR_StructureElementRef* element)> LRStructureElementGetFlags{
    {"LRStructureElementGetFlags"}};

/// Parent; left empty for the root.
inline constexpr HostOperation<590, 901, void(QPD_LR_StructureElementRef* element, QPD_LR_StructureElementRef* result)>
    LRStructureElementGetParent{{"LRStructureElementGetParent"}};

/// Box in page space.
inline constexpr HostOperation<590, 902, FloatRect(QPD_LR_StructureElementRef* element, int reserved)>
    LRStructureElementGetRect{{"LRStructureElementGetRect"}};

/// Non-zero for the same recognised element; references are compared with this, not by handle.
inline constexpr HostOperation<590, 903, int(QPD_LR_StructureElementRef* a, QPD_LR_StructureElementRef* b)>
    LRStructureElementIsSame{{"LRStructureElementIsSame"}};

/// Second reference to the element.
inline constexpr HostOperation<590, 904, void(QPD_LR_StructureElementRef* element, QPD_LR_StructureElementRef* result)>
    LRStructureElementRefCopy{{"LRStructureElementRefCopy"}};

/// An empty list, owned, release with LRElementListRefRelease.
inline constexpr HostOperation<591, 0, QPD_LR_ElementListRef*()> LRElementListRefCreate{{"LRElementListRefCreate"}};

/// Releases the list.
inline constexpr HostOperation<591, 1, void(QPD_LR_ElementListRef* reference)> LRElementListRefRelease{
    {"LRElementListRefRelease"}};

/// Number of elements.
inline constexpr HostOperation<591, 2, int(QPD_LR_ElementListRef* list)> LRElementListCount{{"LRElementListCount"}};

/// Fills the ref with one element.
inline constexpr HostOperation<591, 3, void(QPD_LR_ElementListRef* list, int index, QPD_LR_ElementRef* result)>
    LRElementListGetAt{{"LRElementListGetAt"}};

/// An empty reference, owned, release with LRElementRefRelease.
inline constexpr HostOperation<592, 0, QPD_LR_ElementRef*()> LRElementRefCreate{{"LRElementRefCreate"}};

/// Releases the reference.
inline constexpr HostOperation<592, 1, void(QPD_LR_ElementRef* reference)> LRElementRefRelease{{"LRElementRefRelease"}};

/// Structure view of the kid; left empty for a content kid.
inline constexpr HostOperation<592, 2, void(QPD_LR_ElementRef* element, QPD_LR_StructureElementRef* result)>
    LRElementAsStructureElement{{"LRElementAsStructureElement"}};

/// Full 32-bit type: the codes of LRStructureElementGetType for structure elements, top bits 0xC0000000 for
/// content elements.
inline constexpr HostOperation<592, 3, uint32_t(QPD_LR_ElementRef* element)> LRElementGetType{{"LRElementGetType"}};

/// Fills the content element.
inline constexpr HostOperation<592, 4, void(QPD_LR_ElementRef* element, LRContentElement* result)>
    LRElementAsContentElement{{"LRElementAsContentElement"}};

/// Non-zero for a content type.
inline constexpr HostOperation<592, 5, int(uint32_t type)> LRIsContentType{{"LRIsContentType"}};

/// An empty content element, owned, release with LRContentElementRelease.
inline constexpr HostOperation<593, 0, LRContentElement*()> LRContentElementCreate{{"LRContentElementCreate"}};

/// Releases the content element.
inline constexpr HostOperation<593, 1, void(LRContentElement* element)> LRContentElementRelease{
    {"LRContentElementRelease"}};

/// Fills the page-object element of the content.
inline constexpr HostOperation<593, 2, void(LRContentElement* element, LRPageObjectElement* result)>
    LRContentElementGetPageObjectElement{{"LRContentElementGetPageObjectElement"}};

/// Characters of the page object that belong to the element, index inside the object.
inline constexpr HostOperation<593, 3, void(LRContentElement* content, int* start, int* count)>
    LRContentElementGetCharRange{{"LRContentElementGetCharRange"}};

/// The box of the content in the upright space of the rotated page, origin at the page box's lower left corner.
inline constexpr HostOperation<593, 4, void(LRContentElement* content, FloatRect* out, int flag)>
    LRContentElementGetBBox{{"LRContentElementGetBBox"}};

/// An empty page-object element, owned, release with LRPageObjectElementRelease.
inline constexpr HostOperation<594, 0, LRPageObjectElement*()> LRPageObjectElementCreate{{"LRPageObjectElementCreate"}};

/// Frees the element.
inline constexpr HostOperation<594, 1, void(LRPageObjectElement* element)> LRPageObjectElementRelease{
    {"LRPageObjectElementRelease"}};

/// Box of the element (flag 1), comparable with LRContentElementGetBBox.
inline constexpr HostOperation<594, 2, void(LRPageObjectElement* element, FloatRect* out, int flag)>
    LRPageObjectElementGetBBox{{"LRPageObjectElementGetBBox"}};

/// The annotation dictionary, or the page dictionary for page content, borrowed.
inline constexpr HostOperation<594, 3, QPD_Dictionary*(LRPageObjectElement* element)> LRPageObjectElementGetDict{
    {"LRPageObjectElementGetDict"}};

/// The page object, borrowed, of the very page given to LRCreate.
inline constexpr HostOperation<594, 4, QPD_PageObject*(LRPageObjectElement* element)> LRPageObjectElementGetPageObject{
    {"LRPageObjectElementGetPageObject"}};

/// 0x80000001-4 page object, 0x80000005 and 0x8000000E annotation dictionary, others skipped.
inline constexpr HostOperation<594, 900, uint32_t(LRPageObjectElement* element)> LRPageObjectElementGetKind{
    {"LRPageObjectElementGetKind"}};

/// RecognizeDivision 1, UsePageMatrix 0.
inline constexpr HostOperation<667, 900, void(LROptions* options, const char* name, int value)> LROptionsSetBool{
    {"LROptionsSetBool"}};

/// Selection: only this part of the page is recognised.
inline constexpr HostOperation<667, 901, void(LROptions* options, const char* name, FloatRect value)> LROptionsSetRect{
    {"LROptionsSetRect"}};
