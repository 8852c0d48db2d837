/*
 * Passes the engine's changes of a structure on to the panels. A node event is dropped unless the
 * document is shown and not suspended; otherwise the row of the node is updated at once and the
 * pages of its content are noted in the document's record. FlushOrderRefresh later empties that
 * list and refreshes each page once. It runs after the edit or, during a batch, from
 * EndBatchUpdate. A rebuilt or released tree bypasses the suspension and refreshes whole panels.
 */
#include "ui/tags/tag_event_handler.h"

#include <set>
#include <utility>

#include "common/document_access.h"
#include "common/drawing/page_views.h"
#include "core/application.h"
#include "engine/document/running_edit.h"
#include "engine/tagtree/element_kinds.h"
#include "platform/interface/application_extension.h"
#include "platform/interface/document.h"
#include "platform/interface/panel_manager.h"
#include "platform/interface/view.h"
#include "ui/content/content_panel.h"
#include "ui/order/order_changes.h"
#include "ui/order/order_panel.h"
#include "ui/order/reading_order_tool_handler.h"
#include "ui/table/table_editor_tool_handler.h"
#include "ui/tags/tag_panel.h"

namespace accessibility_plugin {

using lumarch::DocumentRecord;

namespace {

/// What this handler knows of a document, a part of the document's record.
struct FollowedTags {
  // A count and not a flag, since suspensions may overlap: events are followed again when the last
  // one has ended and this is back at 0.
  int suspensions = 0;
  /// The pages that the present edit has changed, for the Order panel.
  std::set<int> changedPages;
};

FollowedTags& Followed(QPD_Document* document) { return DocumentRecord::Of(document).Part<FollowedTags>(); }

bool IsFollowed(QPD_Document* document, const TagNode& node) {
  return node && FindShownDocument(document) && Followed(document).suspensions == 0;
}

std::shared_ptr<CTagPanelView> FindView(QPD_Document* document) { return theApp.GetTagPanel()->FindView(document); }

/// Notes the pages of all content below the node. The node itself may name no page, or reach over several.
void NotePagesOf(QPD_Document* document, const TagNode& node) {
  // Without an Order panel view or a selection of the reading order tool nobody needs the pages,
  // and the walk through the content is saved.
  if (!theApp.GetOrderPanel()->FindView(document) && !theApp.GetReadingOrderTool()->HasSelection()) return;
  for (const TagNode& reference : lumarch::CollectContentKids(node))
    Followed(document).changedPages.insert(reference->GetPageIndex());
}

// Expects the node to be in the tree already, so the count includes it. The first element below
// the root gives 1 and true, the second gives 2 and false, and a kid of an element gives false.
bool BeginsStructure(const TagNode& node) {
  const TagNode parent = node->GetParentNode();
  return !parent || (parent->IsRoot() && parent->GetChildCount() == 1);
}

void FlushOrderRefresh(QPD_Document* document) {
  QN_Document* shown = FindShownDocument(document);
  if (!shown) return;
  // The exchange empties the set before the loop starts. A page noted during a refresh is thus
  // kept for the next flush, and a second flush of the same edit finds nothing to do.
  for (const int page : std::exchange(Followed(document).changedPages, {})) {
    NoteOrderOfPageChanged(shown, page);
  }
}

void LeaveTableEditor(QPD_Document* document) { theApp.GetTableEditorToolHandler()->LeaveOnChange(document); }

void RefreshPanels(QN_Document* document) {
  theApp.GetTagPanel()->RefreshDocument(document);
  theApp.GetContentPanel()->RefreshDocument(document);
  NoteOrderOfDocumentChanged(document);
}

}  // namespace

void CTagEventHandler::OnBeforeDeleteNode(QPD_Document* document, const Node& node) {
  if (!IsFollowed(document, node)) return;
  LeaveTableEditor(document);
  // The pages must be noted now, while the content can still be reached through the node. For the
  // root this is not needed, as OnAfterDeleteNode refreshes the panels as a whole.
  if (!IsStructureRoot(node)) NotePagesOf(document, node);
}

void CTagEventHandler::OnAfterDeleteNode(QPD_Document* document, const Node& node) {
  if (!IsFollowed(document, node)) return;
  if (IsStructureRoot(node)) return RefreshPanels(FindShownDocument(document));
  if (const auto view = FindView(document)) view->RemoveItemOfNode(node);
  RefreshOrderAfterEdit(document);
}

void CTagEventHandler::OnBeforeMoveNode(QPD_Document* document, const Node& moving, const Node&) {
  // The old parent is known only before the move, and PlaceItemOfNode needs it afterwards. There
  // is room for one move, so its two events must follow each other. The weak pointer does not keep
  // the parent alive and gives null if it has gone.
  if (IsFollowed(document, moving)) formerParent_ = moving->GetParentNode();
}

void CTagEventHandler::OnAfterMoveNode(QPD_Document* document, const Node&, const Node& moved) {
  if (!IsFollowed(document, moved)) return;
  LeaveTableEditor(document);
  if (const auto view = FindView(document)) view->PlaceItemOfNode(moved, formerParent_.lock());
  NotePagesOf(document, moved);
  RefreshOrderAfterEdit(document);
}

void CTagEventHandler::OnAfterModifyNode(QPD_Document* document, const Node& node, uint32_t changeKind) {
  if (!IsFollowed(document, node)) return;
  LeaveTableEditor(document);
  if (changeKind == lumarch::kTagTypeChanged) {
    // The Order panel follows, since the types decide which content it shows as one block.
    NotePagesOf(document, node);
    RefreshOrderAfterEdit(document);
  }
  const auto view = FindView(document);
  // The row is updated before the active document is compared, so rows of documents in the
  // background follow too. Only the repainting is limited to the active one.
  if (!view || !view->UpdateItemOfNode(node) || document != GetActivePdfDocument()) return;
  // The pages are painted anew, since the overlay names types and alternate texts.
  QN_DocView* pages = DocumentGetCurrentView(FindShownDocument(document));
  if (QN_PageView* pageView = DocViewGetCurrentPageView(pages)) RedrawPageView(pageView);
}

void CTagEventHandler::OnAfterInsertNode(QPD_Document* document, const Node& node) {
  if (!IsFollowed(document, node)) return;
  LeaveTableEditor(document);
  // A new node has no former parent whose row would need care.
  if (const auto view = FindView(document)) view->PlaceItemOfNode(node, nullptr);
  // With the first element all pages change in the Order panel, since content is grouped in another way once there is a
  // structure.
  if (BeginsStructure(node)) NoteOrderOfDocumentChanged(FindShownDocument(document));
  NotePagesOf(document, node);
  RefreshOrderAfterEdit(document);
}

void CTagEventHandler::OnTagTreeRebuilt(QPD_Document* document) {
  QN_Document* shown = FindShownDocument(document);
  if (!shown) return;
  RefreshPanels(shown);
  AppExtNotifyDocumentChanged(shown);
  DocumentSetChanged(shown);
  LeaveTableEditor(document);
  PanelManagerShowPanelEx(PanelManagerFromFrame(DocumentGetFrame(shown)), CTagPanelToolHandler::kCommand, 1, 0);
}

void CTagEventHandler::OnTagTreeReleased(QPD_Document* document) {
  LeaveTableEditor(document);
  theApp.GetTagPanel()->RefreshDocument(FindShownDocument(document));
}

void CTagEventHandler::OnNodeContentChanged(QPD_Document* document, const Node& node, uint32_t) {
  if (!IsFollowed(document, node)) return;
  LeaveTableEditor(document);
  if (const auto view = FindView(document)) view->UpdateItemOfNode(node);
  NotePagesOf(document, node);
  RefreshOrderAfterEdit(document);
}

void CTagEventHandler::EndBatchUpdate(QPD_Document* document) {
  isInBatch_ = false;
  // Flushes directly, because the edits within the batch have scheduled no refresh of their own.
  FlushOrderRefresh(document);
}

void CTagEventHandler::RefreshOrderAfterEdit(QPD_Document* document) {
  // This may be called many times in one edit. The callback keeps just the document and looks up
  // its shown form again, since that may be gone by then.
  if (!isInBatch_) lumarch::RunAfterEdit(document, this, [document] { FlushOrderRefresh(document); });
}

TagEventSuspension::TagEventSuspension(QPD_Document* document) : document_(document) {
  if (document) ++Followed(document).suspensions;
}

TagEventSuspension::~TagEventSuspension() {
  // The document may have closed during the suspension. Its reference is then empty and there is
  // no count to lower.
  if (document_) --Followed(document_.Get()).suspensions;
}

}  // namespace accessibility_plugin
