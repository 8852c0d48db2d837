// The selection of a tree view, the current item, and the editing of labels.
#include <algorithm>
#include <utility>

#include "platform/kivra/tree_view.h"

namespace Kivra {

void TreeView::Mark(TreeItem item, bool select) {
  Item& marked = *Find(item);
  if (std::exchange(marked.isSelected, select) == select) return;
  if (select)
    marked.selection = selection_.insert(selection_.end(), item);
  else
    selection_.erase(marked.selection);
}

bool TreeView::IsSelected(TreeItem item) const { return Find(item) && Find(item)->isSelected; }

void TreeView::SelectItem(TreeItem item, bool select) {
  if (!item) return ClearSelection();
  if (!Find(item) || IsSelected(item) == select) return;
  if (select && !isMulti_) return SelectOnly(item);
  Mark(item, select);
  selectionChanged.Emit(item);
}

void TreeView::ClearSelection() {
  if (selection_.empty()) return;
  while (!selection_.empty()) Mark(selection_.front(), false);
  selectionChanged.Emit(nullptr);
}

void TreeView::SetCurrentItem(TreeItem item) {
  if (item == current_ || (item && !Find(item))) return;
  if (item && !isMulti_) return SelectOnly(item);
  current_ = item;
  currentChanged.Emit(item);
}

void TreeView::SelectOnly(TreeItem item) {
  const bool isAlone = IsSelected(item) && selection_.size() == 1;
  const bool isOther = std::exchange(current_, item) != item;
  while (!selection_.empty()) Mark(selection_.front(), false);
  Mark(item, true);
  // The current item and the selection are both set before anybody hears of either.
  const Lifeline lifeline(*this);
  if (isOther) currentChanged.Emit(item);
  if (!isAlone && lifeline.Holds()) selectionChanged.Emit(item);
}

void TreeView::SelectRange(TreeItem from, TreeItem to) {
  const std::vector<TreeItem>& rows = Rows();
  if (!from || Find(from)->row < 0) return SelectOnly(to);
  const auto [first, last] = std::minmax(Find(from)->row, Find(to)->row);
  while (!selection_.empty()) Mark(selection_.front(), false);
  for (int row = first; row <= last; ++row) Mark(rows[row], true);
  selectionChanged.Emit(to);
}

std::vector<TreeItem> TreeView::SelectionInTreeOrder() const {
  std::vector<TreeItem> ordered;
  for (TreeItem item = GetRootItem(); item; item = NextInTree(item, nullptr))
    if (IsSelected(item)) ordered.push_back(item);
  return ordered;
}

bool TreeView::EditLabel(TreeItem item) {
  if (!Find(item) || Find(item)->isEditDisabled) return false;
  edited_ = item;
  return true;
}

void TreeView::DisableEditLabel(TreeItem item, bool disable) {
  if (Item* changed = Find(item)) changed->isEditDisabled = disable;
}

bool TreeView::TakeInnerKey(const KeyEvent& event) {
  if (!edited_) return false;
  if (event.key == kKeyReturn || event.key == kKeyEscape) CancelEditLabel();
  return true;
}

void TreeView::FinishEditLabel(const std::u16string& text) {
  const TreeItem item = std::exchange(edited_, nullptr);
  if (!item || GetItemText(item) == text) return;
  const std::u16string before = std::exchange(Find(item)->text, text);
  const Lifeline lifeline(*this);
  labelEdited.Emit(item, before, std::u16string(text));
}

}  // namespace Kivra
