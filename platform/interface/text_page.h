// Text pages: the characters of a page or a form in reading order.
//
// Between words and lines stand characters that no object paints: spaces, and CR LF at the end of a line. Boxes are in
// page space. A count of -1 means all characters that follow.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// A new text page, to be parsed; release with PDFTextPageRelease, before the page.
inline constexpr HostOperation<120, 0, QPD_TextPage*(QPD_Page* page, int)> PDFTextPageNew{{"PDFTextPageNew"}};

/// Frees a text page. Those of DocumentGetTextPage are the editor's.
inline constexpr HostOperation<120, 1, void(QPD_TextPage* textPage)> PDFTextPageRelease{{"PDFTextPageRelease"}};

/// Reads the characters from the objects as they are now; 0 on failure.
inline constexpr HostOperation<120, 2, int(QPD_TextPage* textPage)> PDFTextPageParse{{"PDFTextPageParse"}};

/// Non-zero once the characters were read.
inline constexpr HostOperation<120, 3, int(QPD_TextPage* textPage)> PDFTextPageIsParsed{{"PDFTextPageIsParsed"}};

/// The number of characters.
inline constexpr HostOperation<120, 4, int(QPD_TextPage* textPage)> PDFTextPageCountChars{{"PDFTextPageCountChars"}};

/// Fills the record, in which the caller has put an array for the code values.
inline constexpr HostOperation<120, 5, void(QPD_TextPage* textPage, int index, TextPageCharInfo* record)>
    PDFTextPageGetCharInfo{{"PDFTextPageGetCharInfo"}};

/// Finds the characters in the rectangle and answers how many ranges they make.
inline constexpr HostOperation<120, 13, int(QPD_TextPage* textPage, float left, float top, float right, float bottom)>
    PDFTextPageCountRectRanges{{"PDFTextPageCountRectRanges"}};

/// One of the ranges that PDFTextPageCountRectRanges has found last, ascending.
inline constexpr HostOperation<120, 14, void(QPD_TextPage* textPage, int index, int* first, int* count)>
    PDFTextPageGetRectRange{{"PDFTextPageGetRectRange"}};

/// The text of the characters.
inline constexpr HostOperation<120, 16, void(QPD_TextPage* textPage, int first, int count, QS_WideString** out)>
    PDFTextPageGetText{{"PDFTextPageGetText"}};

/// A new text page of a form, to be used like that of PDFTextPageNew.
inline constexpr HostOperation<120, 18, QPD_TextPage*(QPD_Form* form, int)> PDFTextPageNewForForm{
    {"PDFTextPageNewForForm"}};

/// A new text page, in the same way as PDFTextPageNew. The options are six bytes: 0, 1, 0, 1, 0, 0.
inline constexpr HostOperation<120, 19, QPD_TextPage*(QPD_Page* page, const uint8_t* options)>
    PDFTextPageNewWithOptions{{"PDFTextPageNewWithOptions"}};

/// Adds a box for each line that the characters stand in. The last argument is 1.
inline constexpr HostOperation<120, 20, void(QPD_TextPage* textPage, int first, int count, QS_RectRegion* region, int)>
    PDFTextPageGetRangeRects{{"PDFTextPageGetRangeRects"}};
