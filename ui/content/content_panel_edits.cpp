// The commands of the Content panel that change what is on the pages. Each is one edit of the content model.
#include <algorithm>

#include "common/dialogs/damaged_page.h"
#include "common/panels/tree_items.h"
#include "engine/order/tagging/structure_clearer.h"
#include "platform/interface/application.h"
#include "platform/interface/string_helpers.h"
#include "ui/content/content_panel_view.h"
#include "ui/content/content_sheet.h"
#include "ui/properties/create_artifact_dialog.h"
#include "ui/tags/new_tag_dialog.h"

namespace accessibility_plugin {

using Kivra::TreeItem;

namespace {

// The set names each page once: refused items on pages 2, 2 and 5 give {2, 5}.
void TellOfRefusal(QPD_Document* document, const ContentItems& items) {
  std::set<int> pageIndexes;
  for (const ContentItem& item : items) pageIndexes.insert(item->GetPageIndex());
  TellOfRefusedEdit(document, pageIndexes);
}

}  // namespace

// An empty list of rows passes, as all_of holds when there is nothing to test. CanDelete gives
// this same answer, so a change here changes both commands.
bool CContentPanelView::CanCut(const TreeItems& rows) {
  return std::ranges::all_of(GetContentItems(rows), IsPageContent);
}

bool CContentPanelView::CanMove(const RowMove& move) {
  if (!interactive_ || (move.isPaste && HasSeveralSelected())) return false;
  return GetContent()->CanMoveItems(GetContentItems(move.rows), GetContentItem(move.target),
                                    move.placement == Placement::kBeside);
}

bool CContentPanelView::Move(const RowMove& move) {
  GetContent()->MoveItems(GetContentItems(move.rows), GetContentItem(move.target), move.placement == Placement::kInto);
  // With the cause kRowsGone the highlights are drawn for where the content is now, but the page
  // does not scroll.
  HighlightSelection(SelectionCause::kRowsGone);
  return move.isPaste;
}

void CContentPanelView::Delete(const TreeItems& rows) {
  // The row to select next must be worked out before the edit, while the deleted rows and their
  // neighbours are still in the tree.
  const TreeItem current = GetTree().GetCurrentItem();
  TreeItem next = CGeneralUtils::GetNextItemAfterDel(GetTree(), rows, current);
  // A group of texts goes with its last text, so the selection moves on behind the group.
  if (next && next == GetTree().GetParentItem(current) &&
      GetContentItem(next)->GetType() == lumarch::kContentTextGroup) {
    // Counts the group among the deleted rows and searches again from it, so the result is not the
    // group itself.
    TreeItems gone = rows;
    gone.push_back(next);
    next = CGeneralUtils::GetNextItemAfterDel(GetTree(), gone, next);
  }
  const ContentItems items = GetContentItems(rows);
  const auto deleteItems = [&] { return GetContent()->DeleteItems(items); };
  // The edit is handed over as a function. When the result is false, the refusal is reported for
  // the pages of the items and the selection is left alone.
  if (!lumarch::SilenceItems(GetDocument(), items, deleteItems)) return TellOfRefusal(GetDocument(), items);
  SelectOrKeep(next);
}

void CContentPanelView::NewContainer(const ContentItem& target) {
  CKivDlgTagNew dialog(CKivDlgTagNew::Mode::kContainer, AppGetMainFrame());
  // CanEdit is asked again because the document's state may have changed while the dialog was
  // open.
  if (!dialog.Run() || !CanEdit()) return;
  if (!GetContent()->InsertContainer(target, WideToUtf8(dialog.GetType())))
    return TellOfRefusal(GetDocument(), {target});
  // The target outlives the edit, so its row can be found by the item's address. Opening that row
  // brings the new container into sight below it.
  const TreeItem row = GetRows().Find(GetRowKey(target));
  GetRows().Open(row);
  SelectOrKeep(row);
}

void CContentPanelView::CreateArtifact() {
  CDlg_CreateArtifact dialog(GetHandle());
  if (!dialog.Run() || !CanEdit()) return;
  const UpdateLock lock(*this);
  // Read after the dialog has closed, so that the edit applies to what is selected now. The same
  // list serves for the marking and for a report of refusal.
  const ContentItems items = GetSelectedContentItems();
  const auto markItems = [&] {
    return GetContent()->MarkItemsAsArtifact(items, dialog.GetType(), dialog.GetEdges(), {});
  };
  if (!lumarch::SilenceItems(GetDocument(), items, markItems)) return TellOfRefusal(GetDocument(), items);
  NotifyContentPage(PropertySheetRequest::kDrop);
  Select(GetTree().GetSelectedItems());
}

void CContentPanelView::RemoveArtifact() {
  const UpdateLock lock(*this);
  // Taken before the edit, as unwrapping can remove the current row. For an item inside an
  // artifact the parent may be the artifact itself and go too; SelectOrKeep then falls back on the
  // present selection.
  const TreeItem parent = GetTree().GetParentItem(GetTree().GetCurrentItem());
  const ContentItems items = GetSelectedContentItems();
  if (!GetContent()->UnwrapItems(items)) return TellOfRefusal(GetDocument(), items);
  SelectOrKeep(parent);
}

void CContentPanelView::SelectOrKeep(TreeItem row) {
  // A row remembered from before an edit may be gone by now, so the tree is asked for it before it
  // is used.
  Select(GetTree().HasItem(row) ? TreeItems{row} : GetTree().GetSelectedItems());
}

}  // namespace accessibility_plugin
