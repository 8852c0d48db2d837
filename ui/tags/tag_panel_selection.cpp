// What the selection of the Tags panel means to the pages, the property sheet and the reading-order tool.
#include <algorithm>
#include <unordered_set>
#include <utility>

#include "common/dialogs/wait_cursor.h"
#include "common/document_access.h"
#include "common/drawing/highlights.h"
#include "common/panels/selection_highlights.h"
#include "common/panels/tree_items.h"
#include "common/translation.h"
#include "engine/document/running_edit.h"
#include "platform/interface/application_extension.h"
#include "ui/order/reading_order_tool_handler.h"
#include "ui/tags/other_selections.h"
#include "ui/tags/tag_panel.h"
#include "ui/tags/tag_sheet.h"

namespace accessibility_plugin {

using Kivra::TreeItem;

// Collects the keys from the node up to the root and turns them round, so that `Reveal` can open
// the rows from the top down. For a paragraph in a section the keys go in as root, section,
// paragraph. The path is needed because rows are made only when the one above them is opened.
TreeItem CTagPanelView::RevealNode(const TagNode& node) {
  if (!node || !GetDocument()) return nullptr;
  FollowNewTree();
  std::vector<RowKey> keys;
  for (TagNode outer = node; outer; outer = outer->GetParentNode()) keys.push_back(GetRowKey(outer));
  std::ranges::reverse(keys);
  return GetRows().Reveal(keys);
}

bool CTagPanelView::ShowInTagsPanel(const TagNode& node) {
  const auto self = Hold<CTagPanelView>();
  // The row is looked up before the panel is shown, so a failed search leaves the panel as it was.
  const TreeItem item = RevealNode(node);
  if (!item) {
    ShowMessage(Translate(u"IDS_STR_CANNOT_FIND_IN_TAGS_PANEL"));
    return false;
  }
  theApp.GetTagPanel()->Show(FindShownDocument(GetDocument()));
  Select({item});
  TakeFocus();
  return true;
}

void CTagPanelView::SelectFoundItems(const TreeItems& items) {
  Select(items);
  // If selecting has already outlined the content, these boxes serve for the scrolling. Otherwise
  // they belong to somebody else and are replaced below.
  PageBoxes boxes = GetHighlights(FindShownDocument(GetDocument()));
  if (!isContentHighlighted_) {
    // The result of a search is shown even when the user has turned off the outlines of selected tags.
    boxes.clear();
    for (const TagNode& node : GetItemNodes(items)) AddBoxes(boxes, node->GetPageIndexes());
    HighlightBoxes(GetDocument(), boxes, SelectionCause::kCommand);
  }
  ScrollToBoxes(GetDocument(), boxes);
  // While `isSelectionFound_` is set, a click or a collapse changes the selection in its own way.
  // The next click, context menu, rename, move or deletion ends this state.
  isSelectionFound_ = isContentHighlighted_ = true;
}

void CTagPanelView::OnSelectionChanged(SelectionCause cause) {
  if (IsOfUser(cause)) LeaveRootOut();
  // Rows also go in the middle of an edit, so the property sheet and the outlines wait until it
  // has ended.
  if (cause == SelectionCause::kRowsGone) return FollowSelectionAfterEdit();
  const WaitCursor wait;
  // Whoever picks several tags means these, and no longer what was found or what the Content panel has selected.
  if (cause == SelectionCause::kUser && GetTree().GetSelectedCount() > 1) DropOtherSelections(GetDocument());
  NotifyPropertySheet(PropertySheetRequest::kUpdate);
  HighlightSelection(cause);
  // The reading-order tool loses its selection only when the user selects tags and their outlines
  // may be drawn. A selection made by a command leaves it alone.
  if (!IsOfUser(cause) || IsEditLocked() || !IsTagContentHighlighted()) return;
  theApp.GetReadingOrderTool()->ClearSelection();
}

void CTagPanelView::LeaveRootOut() {
  const TreeItem root = GetTree().GetRootItem();
  // The root stays if it is the current row now, or was chosen before and is still selected. When
  // it is selected only by default and the user adds tag A, A is current, so the root drops out.
  // If he picked the root first and then adds A, both stay.
  isRootChosen_ = GetTree().IsSelected(root) && (isRootChosen_ || GetTree().GetCurrentItem() == root);
  if (isRootChosen_) return;
  // Without this, deselecting the root would report another change of selection from within the
  // handling of this one.
  const Kivra::SignalBlocker quiet(GetTree().selectionChanged);
  GetTree().SelectItem(root, false);
}

void CTagPanelView::FollowSelectionAfterEdit() {
  lumarch::RunAfterEdit(GetDocument(), this, [this, alive = weak_from_this()] {
    // The view may have been destroyed by the time this runs, so `alive` is tested before any
    // member is used. Nothing is done either if another document has become active.
    if (alive.expired() || GetDocument() != GetActivePdfDocument()) return;
    NotifyPropertySheet(PropertySheetRequest::kUpdate);
    // Outlines that somebody has cleared since are not brought back by an edit.
    const bool areHighlightsOurs = isContentHighlighted_ && !GetHighlights(FindShownDocument(GetDocument())).empty();
    if (areHighlightsOurs && IsVisible()) HighlightSelection(SelectionCause::kRowsGone);
  });
}

void CTagPanelView::HighlightSelection(SelectionCause cause) {
  // Reset before the early return, so that the panel does not go on claiming highlights that it
  // has not drawn.
  isContentHighlighted_ = false;
  if (IsEditLocked() || !IsTagContentHighlighted()) return;
  const TreeItem current = GetTree().GetCurrentItem();
  TreeItems items = GetTree().GetSelectedItems();
  std::erase(items, GetTree().GetRootItem());
  // In such a document only the current row is outlined, however many are selected.
  if (AppExtTestDocument(FindShownDocument(GetDocument())))
    std::erase_if(items, [&](auto one) { return one != current; });

  PageBoxes boxes, inView;
  // A tag's boxes include those of the tags below it, so selected descendants are not added a
  // second time.
  for (const TreeItem item : GetRows().GetOutermost(items)) {
    const TagNode node = GetItemNode(item);
    const PageBoxes own = node->GetPageIndexes();
    AddBoxes(boxes, own);
    // The page scrolls to the current tag, not to the whole selection. The boxes stay empty when
    // the current row is a content item or lies below another selected tag.
    if (item == current && IsElement(node)) inView = own;
  }
  isContentHighlighted_ = !boxes.empty();
  HighlightBoxes(GetDocument(), std::move(boxes), cause);
  // After an edit the pages stay where the user has them.
  if (cause != SelectionCause::kRowsGone) ScrollToBoxes(GetDocument(), inView);
}

void CTagPanelView::OnClicked(TreeItem item) {
  // The flag is cleared even if nothing else happens. When a search has selected A, B and C, a
  // click on B leaves B alone selected, as a choice of the user.
  if (!std::exchange(isSelectionFound_, false) || GetTree().GetSelectedItems() == TreeItems{item}) return;
  Select({item}, SelectionCause::kUser);
}

void CTagPanelView::OnCollapsed(TreeItem item) {
  if (!isSelectionFound_) return;
  std::unordered_set<TreeItem> hidden;
  CGeneralUtils::VisitTreeItems(GetTree(), item, [&](TreeItem one) { hidden.insert(one); });
  TreeItems selected = GetTree().GetSelectedItems();
  // Found rows that the collapse hides leave the selection. If none was selected, no new selection
  // is made.
  if (std::erase_if(selected, [&](TreeItem one) { return hidden.contains(one); }) > 0) Select(selected);
}

}  // namespace accessibility_plugin
