// The characters of a page in reading order.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// A text page over the page's objects, not parsed yet, owned, release with PDFTextPageRelease.
inline constexpr HostOperation<120, 0, QPD_TextPage*(QPD_Page* page, int flags)> PDFTextPageNew{{"PDFTextPageNew"}};

/// Releases a text page.
inline constexpr HostOperation<120, 1, void(QPD_TextPage* textPage)> PDFTextPageRelease{{"PDFTextPageRelease"}};

/// Extracts the text with character boxes; 0 = failed, the text page is then released unused.
inline constexpr HostOperation<120, 2, int(QPD_TextPage* textPage)> PDFTextPageParse{{"PDFTextPageParse"}};

/// Non-zero when its characters are read.
inline constexpr HostOperation<120, 3, int(QPD_TextPage* tp)> PDFTextPageIsParsed{{"PDFTextPageIsParsed"}};

/// Number of characters, generated ones included.
inline constexpr HostOperation<120, 4, int(QPD_TextPage* textPage)> PDFTextPageCountChars{{"PDFTextPageCountChars"}};

/// Fills the record of the character at the index: code values, page object (0 for a generated character) and
/// index in it.
inline constexpr HostOperation<120, 5, void(QPD_TextPage* textPage, int index, TextPageCharInfo* record)>
    PDFTextPageGetCharInfo{{"PDFTextPageGetCharInfo"}};

/// Adds the rectangles of that character range in page space.
inline constexpr HostOperation<120, 6, void(QPD_TextPage* textPage, int first, int count, QS_RectRegion* region)>
    PDFTextPageGetCharRects{{"PDFTextPageGetCharRects"}};

/// Finds the character ranges inside the rectangle and answers their number.
inline constexpr HostOperation<120, 13, int(QPD_TextPage* textPage, float left, float top, float right, float bottom)>
    PDFTextPageCountRectRanges{{"PDFTextPageCountRectRanges"}};

/// First character and length of a range of the last PDFTextPageCountRectRanges, ascending.
inline constexpr HostOperation<120, 14, void(QPD_TextPage* textPage, int index, int* first, int* count)>
    PDFTextPageGetRectRange{{"PDFTextPageGetRectRange"}};

/// Fills out with the text, count -1 = to the end; lines end with CR LF.
inline constexpr HostOperation<120, 16, void(QPD_TextPage* textPage, int first, int count, QS_WideString** out)>
    PDFTextPageGetText{{"PDFTextPageGetText"}};

/// Text page over a parsed form (flag 0); owned, release with PDFTextPageRelease; 0 on failure.
inline constexpr HostOperation<120, 18, QPD_TextPage*(QPD_Form* form, int flag)> PDFTextPageNewForForm{
    {"PDFTextPageNewForForm"}};

/// New text page with six option bytes 0,1,0,1,0,0; owned, release with PDFTextPageRelease; null on failure.
inline constexpr HostOperation<120, 19, QPD_TextPage*(QPD_Page* page, const uint8_t* options)>
    PDFTextPageNewWithOptions{{"PDFTextPageNewWithOptions"}};

/// Adds the line rectangles that cover the characters; flag 1.
inline constexpr HostOperation<120, 20,
                               void(QPD_TextPage* textPage, int first, int count, QS_RectRegion* region, int flag)>
    PDFTextPageGetRangeRects{{"PDFTextPageGetRangeRects"}};
