// The menu of the Order panel, and the edits that its rows allow.
#include <set>

#include "common/dialogs/command_menu.h"
#include "common/dialogs/progress_bar.h"
#include "common/translation.h"
#include "core/application.h"
#include "platform/interface/pdf_document.h"
#include "ui/order/order_menu_entries.h"
#include "ui/order/order_panel_view.h"
#include "ui/order/reading_order_dialog.h"
#include "ui/order/reading_order_tool_handler.h"

namespace accessibility_plugin {

using Kivra::TreeItem;

namespace {

/// True when the items stand right behind the target already. They are in ascending order.
bool FollowAlready(const std::vector<int>& items, int target) {
  // Since the items ascend, the two ends suffice. Behind target 4, items 5, 6, 7 match, as 5 = 4 +
  // 1 and 7 = 4 + 3; items 5, 7, 8 do not, as 8 is not 7. The list must not be empty.
  return items.front() == target + 1 && items.back() == target + static_cast<int>(items.size());
}

}  // namespace

// The row that was clicked is not used: the editing entries work on the tree's selection. Entries
// whose edit is not possible now are left out, not greyed.
void COrderPanelView::ShowContextMenu(TreeItem) {
  CommandMenu menu(GetDocument());
  if (CanEdit()) AddDialogEntry(menu, GetVisibleReadingOrderDialog() != nullptr);
  AddDisplayEntries(menu);
  menu.AddSeparator();
  if (CanDeleteSelection()) menu.Add(u"IDS_STR_ORDER_MENU_DELETE_STRUCTURE", [this] { DeleteSelection(); });
  if (CanCutSelection()) menu.Add(u"IDS_STR_MENU_CUT", [this] { CutSelection(); });
  if (CanPaste(Placement::kBeside)) menu.Add(u"IDS_STR_MENU_PASTE", [this] { Paste(Placement::kBeside); });
  if (CanEdit()) menu.Add(u"IDS_STR_ORDER_MENU_CLEAR_PAGE_STRUCTURE", [this] { ClearPageStructure(); });
  menu.AddSeparator();
  if (CanEdit() && IsOnItem()) {
    AddTagEntries(menu, [this](lumarch::OrderTagType type) {
      // The selection is read when the entry is chosen, not when the menu is built.
      TagItemsAs(GetDocument(), type, GetItems(GetTree().GetSelectedItems()));
    });
  }
  menu.Show(GetHandle());
}

bool COrderPanelView::CanMove(const RowMove& move) {
  const TREEITEMDATA target = GetData(move.target);
  // Dropping into a row needs a page, and dropping beside one needs an item; other pairs are
  // refused.
  if (target.kind != (move.placement == Placement::kInto ? TREEITEMDATA::kPage : TREEITEMDATA::kItem)) return false;
  const std::vector<int> items = GroupByPage(GetItems(move.rows))[target.page];
  // Only rows on the target's page are counted in `items`. If two of three rows lie on that page,
  // 2 differs from 3 and the whole move is refused.
  if (items.size() != move.rows.size()) return false;
  // Dragging items to where they already stand would change nothing, so it is refused, while a
  // paste to the same place is let through.
  if (!move.isPaste && FollowAlready(items, target.index)) return false;
  lumarch::IPDF_Order* order = GetDisplayedOrder(GetDocument());
  if (!order) return false;
  // The move is allowed on a page that takes nothing at its top, so that a message can tell the user why.
  if (target.kind == TREEITEMDATA::kPage && order->BeginsWithRest(target.page)) return true;
  return order->CanMoveItems({{target.page, items}}, target.page, target.index);
}

bool COrderPanelView::Move(const RowMove& move) {
  const TREEITEMDATA target = GetData(move.target);
  const std::vector<int> items = GroupByPage(GetItems(move.rows))[target.page];
  // The result is not plain success: a finished drag gives false as well, and only a finished
  // paste gives true. The move stands first in the condition so that it runs in both cases.
  return MoveItemsBehind(GetDocument(), target.page, items, target.index) && move.isPaste;
}

void COrderPanelView::Delete(const TreeItems& rows) { DeleteStructureOfItems(GetDocument(), GetItems(rows)); }

void COrderPanelView::ClearPageStructure() {
  // Consent comes before the tree is read, because it is also refused when the document has closed
  // during the question.
  if (!ConfirmClearing(GetDocument())) return;
  std::set<int> pages;
  for (const TreeItem row : GetTree().GetSelectedItems()) {
    // A selected document row outweighs the others: the pages gathered so far are dropped and the
    // whole document is cleared.
    if (GetData(row).kind == TREEITEMDATA::kDocument) return ClearDocumentStructure();
    pages.insert(GetData(row).page);
  }
  theApp.GetReadingOrderTool()->ClearPageStructure(pages, GetDocument());
}

void COrderPanelView::ClearDocumentStructure() {
  constexpr int kAllPagesDone = 98;
  if (!CanEdit()) return;
  // Holds the view until the method ends, since the document can close during the long run.
  const auto self = Hold<COrderPanelView>();
  ProgressBar bar(GetDocument(), ProgressBar::kConversion);
  bar.SetText(Translate(u"IDS_STR_CLEARDOC"));
  // A cancel at this point returns before the edit begins, so no undo step is opened.
  if (!bar.GoesOn() || !bar.MoveTo(0)) return;
  const int count = PDFDocumentGetPageCount(GetDocument());
  std::set<int> pages;
  for (int page = 0; page < count; ++page) pages.insert(page);
  int done = 0;
  // Multiplying before dividing keeps the integer steps fine: three pages give 32, 65 and 98. The
  // result of MoveTo also decides whether the next page is cleared. With no pages this function is
  // not called, so nothing is divided by zero.
  ClearStructureOfPages(GetDocument(), pages, [&] { return bar.MoveTo(kAllPagesDone * ++done / count); });
  // The bar is filled only now, after the undo step has closed, which is why the pages themselves
  // stop at 98.
  bar.MoveTo(ProgressBar::kFull);
}

}  // namespace accessibility_plugin
