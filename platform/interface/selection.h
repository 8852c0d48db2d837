// What the user selected, and what changed on a page view.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Non-zero when text is selected.
inline constexpr HostOperation<33, 11, int(QN_TextSelection* selection)> TextSelectionHasSelection{
    {"TextSelectionHasSelection"}};

/// Non-zero when the page is selected as a whole.
inline constexpr HostOperation<33, 19, int(QN_TextSelection* sel, int pageIndex)> TextSelectionIsWholePage{
    {"TextSelectionIsWholePage"}};

/// Fills the range set with the selected character ranges per page; the copy survives TextSelectionClear.
inline constexpr HostOperation<33, 20, void(QN_TextSelection* sel, QS_TextRangeSet* out)> TextSelectionGetRanges{
    {"TextSelectionGetRanges"}};

/// Removes the selection and its drawing.
inline constexpr HostOperation<33, 24, void(QN_TextSelection* selection)> TextSelectionClear{{"TextSelectionClear"}};

/// Puts the text inside the regions on the clipboard, region i belonging to page index i, in page order; flag 0.
inline constexpr HostOperation<33, 27,
                               int(QN_TextSelection* selection, QS_IntArray* pages, QS_PtrArray* regions, int flag)>
    TextSelectionCopyRegionText{{"TextSelectionCopyRegionText"}};

/// Form XObject whose content holds the selected object; null when it lies in the page itself.
inline constexpr HostOperation<483, 1, QPD_Form*(QN_PageTextSource* selection)> PageTextSourceGetForm{
    {"PageTextSourceGetForm"}};

/// The selected page object, the same handle that walking the list gives; borrowed.
inline constexpr HostOperation<483, 2, QPD_PageObject*(QN_PageTextSource* selection, QPD_Page* page)>
    PageTextSourceGetObject{{"PageTextSourceGetObject"}};

/// List position of the changed page object.
inline constexpr HostOperation<484, 4, uint64_t(QN_PageObjectChange* change)> PageObjectChangeGetPosition{
    {"PageObjectChangeGetPosition"}};

/// The page or form whose list holds the changed object, borrowed.
inline constexpr HostOperation<484, 9, QPD_PageObjectHolder*(QN_PageObjectChange* change)> PageObjectChangeGetObject{
    {"PageObjectChangeGetObject"}};
