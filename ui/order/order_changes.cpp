/*
 * Gathers what changed in a document during an edit and passes it on when the edit has ended. Each
 * note adds to one PendingChanges in the document's record and registers Follow, which then clears
 * the tools, repaints the views and refreshes the panel if there is one.
 */
#include "ui/order/order_changes.h"

#include <set>
#include <utility>

#include "common/drawing/page_views.h"
#include "core/application.h"
#include "engine/document/running_edit.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "ui/order/order_panel.h"
#include "ui/order/reading_order_area_tool_handler.h"
#include "ui/order/reading_order_tool_handler.h"

namespace accessibility_plugin {

namespace {

/// A part of the document's record: what has changed in the edit that goes on.
struct PendingChanges {
  std::set<int> pages;
  bool wholeDocument = false;
};

void Follow(QN_Document* document, const PendingChanges& changes) {
  // The tools are cleared only when the changed document is the active one, so an edit elsewhere
  // leaves them alone.
  if (document == AppGetActiveDocument()) {
    theApp.GetReadingOrderTool()->ClearSelection();
    if (changes.wholeDocument) theApp.GetAreaTool()->ClearAreas();
  }
  InvalidateDocumentViews(document);
  const auto view = theApp.GetOrderPanel()->FindView(DocumentGetPDFDocument(document));
  if (!view) return;
  // A rebuild covers the single pages as well, so those noted beside it need no refresh of their
  // own.
  if (changes.wholeDocument) return view->Rebuild();
  for (const int page : changes.pages) view->RefreshPage(page);
}

template <typename Note>
void FollowAfterEdit(QN_Document* document, Note note) {
  QPD_Document* pdfDocument = DocumentGetPDFDocument(document);
  if (!pdfDocument) return;
  PendingChanges& pending = lumarch::DocumentRecord::Of(pdfDocument).Part<PendingChanges>();
  note(pending);
  // The notes are emptied before Follow runs, so the next edit starts with none and the same pages
  // are not refreshed twice.
  lumarch::RunAfterEdit(pdfDocument, &pending, [document, &pending] { Follow(document, std::exchange(pending, {})); });
}

}  // namespace

void NoteOrderOfPageChanged(QN_Document* document, int pageIndex) {
  if (pageIndex >= 0) FollowAfterEdit(document, [&](PendingChanges& pending) { pending.pages.insert(pageIndex); });
}

void NoteOrderOfDocumentChanged(QN_Document* document) {
  FollowAfterEdit(document, [](PendingChanges& pending) { pending.wholeDocument = true; });
}

}  // namespace accessibility_plugin
