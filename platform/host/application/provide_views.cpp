#include "platform/host/application/application.h"
#include "platform/host/application/provide.h"
#include "platform/host/base/arrays.h"
#include "platform/host/base/strings.h"
#include "platform/host/text_page/text_page.h"
#include "platform/interface/document.h"
#include "platform/interface/selection.h"
#include "platform/interface/view.h"
#include "platform/kivra/text_field.h"
#include "platform/windows/user.h"

namespace host {
namespace {

void ProvideDocViews(FunctionTables& tables) {
  tables.Provide(DocumentGetCurrentView,
                 [](QN_Document* document) -> QN_DocView* { return document->IsOpen() ? &document->View() : nullptr; });
  tables.Provide(DocumentCountViews, [](QN_Document* document) -> int { return document->IsOpen(); });
  tables.Provide(DocumentGetView, [](QN_Document* document, int index) -> QN_DocView* {
    return document->IsOpen() && index == 0 ? &document->View() : nullptr;
  });
  tables.Provide(DocumentGetFrame,
                 [](QN_Document* document) -> QN_Window* { return document->IsOpen() ? document->Frame() : nullptr; });
  tables.Provide(DocViewGetDocument,
                 [](QN_DocView* view) -> QN_Document* { return view->document->IsOpen() ? view->document : nullptr; });
  tables.Provide(DocViewGetPageView, [](QN_DocView* view, int page) { return view->PageView(page); });
  tables.Provide(DocViewCountVisiblePageViews, [](QN_DocView* view) {
    const auto [first, last] = view->VisiblePages();
    return last - first;
  });
  tables.Provide(DocViewGetVisiblePageView, [](QN_DocView* view, int index) -> QN_PageView* {
    const auto [first, last] = view->VisiblePages();
    return index >= 0 && first + index < last ? view->PageView(first + index) : nullptr;
  });
  tables.Provide(DocViewGotoPage, [](QN_DocView* view, int page) { view->GotoPage(page); });
  tables.Provide(DocViewGotoPosition,
                 [](QN_DocView* view, int page, float x, float y) { view->GotoPosition(page, x, y); });
  tables.Provide(DocViewGetCurrentPageView, [](QN_DocView* view) { return view->Current(); });
  tables.Provide(DocViewInvalidateRect, [](QN_DocView* view, IntRect rect) { view->Invalidate(rect); });
  tables.Provide(DocViewRefresh, [](QN_DocView* view) { view->Refresh(); });
  tables.Provide(DocViewIsPageViewValid,
                 [](QN_DocView* view, QN_PageView* pageView) -> int { return view->Owns(pageView); });
}

void ProvidePageViews(FunctionTables& tables) {
  tables.Provide(PageViewGetDocument, [](QN_PageView* pageView) -> QN_Document* {
    return pageView->view->document->IsOpen() ? pageView->view->document : nullptr;
  });
  tables.Provide(PageViewGetDocView, [](QN_PageView* pageView) { return pageView->view; });
  tables.Provide(PageViewGetPDFPage, [](QN_PageView* pageView) { return pageView->page->Content(); });
  tables.Provide(PageViewGetPageIndex, [](QN_PageView* pageView) { return pageView->page->Index(); });
  tables.Provide(PageViewGetMatrix, [](QN_PageView* pageView) { return pageView->ToDevice().Rounded(); });
  tables.Provide(PageViewDeviceToPage, [](QN_PageView* pageView, int x, int y, FloatPoint* out) {
    if (out) *out = pageView->ToPage(x, y);
  });
  tables.Provide(PageViewMapRect, [](QN_PageView* pageView, IntRect rect, FloatRect* out) {
    if (out) *out = pageView->ToPage(rect);
  });
  tables.Provide(PageViewIsVisible, [](QN_PageView* pageView) -> int { return pageView->IsVisible(); });
  tables.Provide(PageViewGetPageRect, [](QN_PageView* pageView) { return pageView->Rect(); });
  tables.Provide(PageViewGetDeviceRect, [](QN_PageView* pageView) { return pageView->VisiblePart(); });
  tables.Provide(PageViewGetWindow, [](QN_PageView* pageView) { return pageView->view->Window(); });
  tables.Provide(PageViewRedraw, [](QN_PageView* pageView, int, int, int) { pageView->Redraw(); });
  tables.Provide(PageViewInvalidateRegion, [](QN_PageView* pageView, QS_RectRegion* region) {
    if (!region) return;
    for (const FloatRect& rect : region->rects) pageView->Invalidate(rect);
  });
  tables.Provide(PageViewGetPage, [](QN_PageView* pageView) { return pageView->page; });
  tables.Provide(WindowClientToScreen, [](QN_Window* window, IntPoint point) {
    ClientToScreen(window, &point);
    return point;
  });
}

/// The text in the boxes of one page, with line ends between its pieces.
std::u16string TextIn(QN_Page& page, const QS_RectRegion& region) {
  const QPD_TextPage* text = page.Text();
  std::u16string found;
  for (const FloatRect& box : region.rects) {
    for (const auto& [first, count] : text->RangesIn(box)) {
      if (!found.empty()) found += u"\r\n";
      found += text->Text(first, count);
    }
  }
  return found;
}

/// The selected characters by page. A page that is selected as a whole has all of its characters.
std::map<int, std::vector<QN_TextSelection::Range>> RangesOf(const QN_TextSelection& selection) {
  auto ranges = selection.ranges;
  for (const int index : selection.wholePages) {
    QN_Page* page = selection.document->Page(index);
    if (QPD_TextPage* text = page ? page->Text() : nullptr) ranges[index] = {{0, text->Count() - 1}};
  }
  return ranges;
}

void ProvideTextSelection(FunctionTables& tables) {
  tables.Provide(DocumentGetTextSelection, [](QN_Document* document) -> QN_TextSelection* {
    return document->IsOpen() ? &document->TextSelection() : nullptr;
  });
  tables.Provide(TextSelectionHasSelection, [](QN_TextSelection* selection) -> int { return !selection->IsEmpty(); });
  tables.Provide(TextSelectionIsWholePage,
                 [](QN_TextSelection* selection, int page) -> int { return selection->wholePages.contains(page); });
  tables.Provide(TextSelectionGetRanges, [](QN_TextSelection* selection, QS_TextRangeSet* out) {
    if (out) out->ranges = RangesOf(*selection);
  });
  tables.Provide(TextSelectionClear, [](QN_TextSelection* selection) { selection->Clear(); });
  tables.Provide(TextSelectionCopyRegionText,
                 [](QN_TextSelection* selection, QS_IntArray* pages, QS_PtrArray* regions, int) -> int {
                   if (!pages || !regions) return 0;
                   std::u16string copied;
                   for (size_t i = 0; i < pages->values.size() && i < regions->values.size(); ++i) {
                     QN_Page* page = selection->document->Page(pages->values[i]);
                     const auto* region = static_cast<const QS_RectRegion*>(regions->values[i]);
                     if (!page || !region) continue;
                     const std::u16string text = TextIn(*page, *region);
                     if (!copied.empty() && !text.empty()) copied += u"\r\n";
                     copied += text;
                   }
                   if (copied.empty()) return 0;
                   Kivra::TextField::Clipboard() = std::move(copied);
                   return 1;
                 });
}

void ProvideObjectSelection(FunctionTables& tables) {
  tables.Provide(DocumentGetPageObjectSelection,
                 [](QN_Document* document, QN_PageView** pageView) -> QN_PageTextSource* {
                   ObjectSelection* selection = document && document->IsOpen() ? &document->ObjectSelection() : nullptr;
                   if (pageView) *pageView = selection ? selection->pageView : nullptr;
                   return selection && selection->pageView ? &selection->source : nullptr;
                 });
  tables.Provide(DocumentClearPageObjectSelection, [](QN_Document* document) { document->ObjectSelection() = {}; });
  tables.Provide(PageTextSourceGetForm, [](QN_PageTextSource* source) { return source->form; });
  tables.Provide(PageTextSourceGetObject, [](QN_PageTextSource* source, QPD_Page*) { return source->object; });
  tables.Provide(PageObjectChangeGetPosition, [](QN_PageObjectChange* change) -> uint64_t { return change->position; });
  tables.Provide(PageObjectChangeGetObject, [](QN_PageObjectChange* change) { return change->holder; });
}

}  // namespace

void ProvideViews(FunctionTables& tables) {
  ProvideDocViews(tables);
  ProvidePageViews(tables);
  ProvideTextSelection(tables);
  ProvideObjectSelection(tables);
}

}  // namespace host
