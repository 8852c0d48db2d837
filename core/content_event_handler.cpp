/*
 * Carries changes of the content model over to the document that the editor shows. The model names
 * a `QPD_Document`, so the handlers look up the shown document and set its changed mark. Changes
 * of page content and updates of an item also lead to painting.
 */
#include "core/content_event_handler.h"

#include "common/document_access.h"
#include "common/drawing/page_views.h"
#include "engine/content/content_item.h"
#include "platform/interface/document.h"
#include "platform/interface/view.h"
#include "ui/order/order_changes.h"

namespace accessibility_plugin {

namespace {

void MarkChanged(QPD_Document* document) { DocumentSetChanged(FindShownDocument(document)); }

}  // namespace

void CContentEventHandler::OnItemAdded(QPD_Document* document, const Item&) { MarkChanged(document); }

void CContentEventHandler::OnItemsRemoved(QPD_Document* document, const Items&) { MarkChanged(document); }

void CContentEventHandler::OnItemReset(QPD_Document* document, const Item&) { MarkChanged(document); }

void CContentEventHandler::OnPageContentChanged(QPD_Document* document, int pageIndex) {
  QN_Document* shown = FindShownDocument(document);
  // When the host does not take up the page, nothing else follows: no changed mark, no note for
  // the order and no redraw.
  if (!RefreshPageContent(shown, pageIndex)) return;
  DocumentSetChanged(shown);
  NoteOrderOfPageChanged(shown, pageIndex);
  // A page without a view skips only the painting; the mark and the order note are already made.
  if (QN_PageView* pageView = FindPageView(shown, pageIndex)) PageViewRedraw(pageView, 0, 0, 0);
}

void CContentEventHandler::OnItemUpdated(QPD_Document* document, const Item&) {
  MarkChanged(document);
  QN_DocView* view = DocumentGetCurrentView(FindShownDocument(document));
  if (QN_PageView* pageView = DocViewGetCurrentPageView(view))
    DocViewInvalidateRect(view, PageViewGetPageRect(pageView));
}

void CContentEventHandler::OnItemChildrenLoaded(QPD_Document* document, const Item& item) {
  // Loading children counts as a change only for a page item; a null item is ignored.
  if (item && item->GetType() == lumarch::kContentPage) MarkChanged(document);
}

}  // namespace accessibility_plugin
