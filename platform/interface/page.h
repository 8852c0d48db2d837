// Pages as the editor shows them. For what stands in the file see pdf_page.h.
//
// A handle belongs to its page: it follows the page through moves, and answers as if there were nothing once the page
// was deleted.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// The document of the page.
inline constexpr HostOperation<303, 0, QN_Document*(QN_Page* page)> PageGetDocument{{"PageGetDocument"}};

/// The page with its live content, the same handle for everyone who asks; null once the page was deleted.
inline constexpr HostOperation<303, 1, QPD_Page*(QN_Page* page)> PageGetPDFPage{{"PageGetPDFPage"}};

/// Reads the content of the page, unless it was read before.
inline constexpr HostOperation<303, 2, void(QN_Page* page)> PageParseContent{{"PageParseContent"}};

/// The index of the page in its document now; -1 once it was deleted.
inline constexpr HostOperation<303, 4, int(QN_Page* page), -1> PageGetIndex{{"PageGetIndex"}};

/// The annotation with that dictionary; null when the page does not hold it.
inline constexpr HostOperation<303, 14, QN_Annot*(QN_Page* page, QPD_Dictionary* dictionary)> PageGetAnnot{
    {"PageGetAnnot"}};

/// The annotations of the page as they are now, see pdf_annotation.h. The list is the editor's: don't release it.
inline constexpr HostOperation<303, 16, QPD_AnnotList*(QN_Page* page)> PageGetAnnotList{{"PageGetAnnotList"}};

/// The number of page views that show the page.
inline constexpr HostOperation<303, 24, int(QN_Page* page)> PageCountPageViews{{"PageCountPageViews"}};

/// The page view at the index; null out of range.
inline constexpr HostOperation<303, 25, QN_PageView*(QN_Page* page, int index)> PageGetPageViewByIndex{
    {"PageGetPageViewByIndex"}};

/// The page view that shows the page in that document view; null when there is none.
inline constexpr HostOperation<303, 27, QN_PageView*(QN_Page* page, QN_DocView* view)> PageGetPageView{
    {"PageGetPageView"}};

/// Non-zero once the content was read.
inline constexpr HostOperation<303, 34, int(QN_Page* page)> PageIsContentParsed{{"PageIsContentParsed"}};

/// Writes changed page objects back into the page's content. The array holds the page's `QPD_Page`.
inline constexpr HostOperation<303, 38, void(QN_Page* page, QS_PtrArray* pdfPages)> PageRefreshContent{
    {"PageRefreshContent"}};
