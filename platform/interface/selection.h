// What the user selected in a document, and what was changed on a page.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

// Selected text: DocumentGetTextSelection.

/// Non-zero when text is selected.
inline constexpr HostOperation<33, 11, int(QN_TextSelection* selection)> TextSelectionHasSelection{
    {"TextSelectionHasSelection"}};

/// Non-zero when the whole page is selected.
inline constexpr HostOperation<33, 19, int(QN_TextSelection* selection, int pageIndex)> TextSelectionIsWholePage{
    {"TextSelectionIsWholePage"}};

/// Fills the set with the selected characters of each page, all of them for a page that is selected as a whole.
inline constexpr HostOperation<33, 20, void(QN_TextSelection* selection, QS_TextRangeSet* out)> TextSelectionGetRanges{
    {"TextSelectionGetRanges"}};

/// Ends the selection.
inline constexpr HostOperation<33, 24, void(QN_TextSelection* selection)> TextSelectionClear{{"TextSelectionClear"}};

/// Copies text to the clipboard: what stands in `regions`, an array of `QS_RectRegion`, each on the page whose index
/// has the same place in `pages`. 0 when there is none.
inline constexpr HostOperation<33, 27, int(QN_TextSelection* selection, QS_IntArray* pages, QS_PtrArray* regions, int)>
    TextSelectionCopyRegionText{{"TextSelectionCopyRegionText"}};

// A selected page object: DocumentGetPageObjectSelection.

/// The form whose list holds the object; null when it is in the list of the page.
inline constexpr HostOperation<483, 1, QPD_Form*(QN_PageTextSource* selection)> PageTextSourceGetForm{
    {"PageTextSourceGetForm"}};

/// The page object.
inline constexpr HostOperation<483, 2, QPD_PageObject*(QN_PageTextSource* selection, QPD_Page* page)>
    PageTextSourceGetObject{{"PageTextSourceGetObject"}};

// Changes that `contentChanged` of the page-view events tells of.

/// The position of the page object in its list, see pdf_page.h.
inline constexpr HostOperation<484, 4, uint64_t(QN_PageObjectChange* change)> PageObjectChangeGetPosition{
    {"PageObjectChangeGetPosition"}};

/// The list of the page object, see page_object.h.
inline constexpr HostOperation<484, 9, QPD_PageObjectHolder*(QN_PageObjectChange* change)> PageObjectChangeGetObject{
    {"PageObjectChangeGetObject"}};
