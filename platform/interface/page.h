// Pages as the editor shows them.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Its document, borrowed.
inline constexpr HostOperation<303, 0, QN_Document*(QN_Page* page)> PageGetDocument{{"PageGetDocument"}};

/// PDF page, borrowed, the one instance that the views and the content model share; 0 = none.
inline constexpr HostOperation<303, 1, QPD_Page*(QN_Page* page)> PageGetPDFPage{{"PageGetPDFPage"}};

/// Parses the page's content, so that page objects and annotations exist.
inline constexpr HostOperation<303, 2, void(QN_Page* page)> PageParseContent{{"PageParseContent"}};

/// Zero-based page index.
inline constexpr HostOperation<303, 4, int(QN_Page* page)> PageGetIndex{{"PageGetIndex"}};

/// Non-zero when the host holds the page in memory (only such pages are reloaded).
inline constexpr HostOperation<303, 5, int(QN_Page* page)> PageIsLoaded{{"PageIsLoaded"}};

/// Application annotation with that dictionary; borrowed; null when the page does not hold it (this is the search
/// for the page of an annotation).
inline constexpr HostOperation<303, 14, QN_Annot*(QN_Page* page, QPD_Dictionary* annotDict)> PageGetAnnot{
    {"PageGetAnnot"}};

/// The editor's annotation list of the page, borrowed.
inline constexpr HostOperation<303, 16, QPD_AnnotList*(QN_Page* page)> PageGetAnnotList{{"PageGetAnnotList"}};

/// Number of page views that show the page.
inline constexpr HostOperation<303, 24, int(QN_Page* page)> PageCountPageViews{{"PageCountPageViews"}};

/// A page view that shows the page, borrowed; 0 beyond the last.
inline constexpr HostOperation<303, 25, QN_PageView*(QN_Page* page, int index)> PageGetPageViewByIndex{
    {"PageGetPageViewByIndex"}};

/// The page view of the page in that document view, borrowed; 0 when it is not shown.
inline constexpr HostOperation<303, 27, QN_PageView*(QN_Page* page, QN_DocView* view)> PageGetPageView{
    {"PageGetPageView"}};

/// Non-zero once its page objects exist.
inline constexpr HostOperation<303, 34, int(QN_Page* page)> PageIsContentParsed{{"PageIsContentParsed"}};

/// Writes the changed page objects back into the page's content; the array holds the QPD_Page.
inline constexpr HostOperation<303, 38, void(QN_Page* page, QS_PtrArray* pdfPages)> PageRefreshContent{
    {"PageRefreshContent"}};

/// Takes up changed page objects: writes the content stream and redraws; the answer is passed on but never used.
inline constexpr HostOperation<303, 39, uint64_t(QN_Page* page)> PageUpdate{{"PageUpdate"}};
