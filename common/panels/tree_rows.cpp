/*
 * Keeps a tree in step with the rows that a source gives, and makes the rows below an item only
 * when they are wanted. `entries_` and `items_` lead from item to row and from key to item, and
 * change together in `Put` and `Delete`. A placeholder stands in neither, which is how it is told
 * from a row. `MatchChildren` brings one level into line through `Put` and `Describe`, then goes
 * down into the filled rows. Deletions only note that a selected row has gone; `Fill`, `Refill`,
 * `Remove` and `Reset` tell the source at their end.
 */
#include "common/panels/tree_rows.h"

#include <unordered_set>
#include <utility>

#include "common/panels/tree_items.h"

namespace accessibility_plugin {

using CGeneralUtils::VisitTreeItems;
using Kivra::TreeItem;

TreeRows::TreeRows(Kivra::TreeView& tree, IRowSource& source) : tree_(tree), source_(source), icons_(tree, source) {
  tree_.expanding.Connect([this](TreeItem item) { Fill(item); });
}

TreeItem TreeRows::Find(RowKey key) const {
  const auto found = items_.find(key);
  return found == items_.end() ? nullptr : found->second;
}

TreeItem TreeRows::GetFirstChild(TreeItem item) const { return item ? tree_.GetChildItem(item) : tree_.GetRootItem(); }

TreeItems TreeRows::GetChildren(TreeItem item) const {
  TreeItems children;
  if (HasPlaceholder(item)) return children;
  for (TreeItem child = GetFirstChild(item); child; child = tree_.GetNextItem(child)) children.push_back(child);
  return children;
}

TreeItems TreeRows::GetOutermost(const TreeItems& items) const {
  if (items.size() == 1 && tree_.HasItem(items.front())) return items;
  const std::unordered_set<TreeItem> wanted(items.begin(), items.end());
  TreeItems found;
  // A wanted item is taken without going below it, so of A, its child B and a later C only A and C
  // are found. The walk ends early once all are found.
  for (TreeItem item = tree_.GetRootItem(); item && found.size() < wanted.size();) {
    if (wanted.contains(item)) {
      found.push_back(item);
    } else if (tree_.HasChildren(item)) {
      item = tree_.GetChildItem(item);
      continue;
    }
    while (item && !tree_.GetNextItem(item)) item = tree_.GetParentItem(item);
    item = tree_.GetNextItem(item);
  }
  return found;
}

void TreeRows::Fill(TreeItem item) {
  if (!entries_.contains(item) || IsFilled(item)) return;
  MatchChildren(item);
  TellOfLostSelection();
}

void TreeRows::Open(TreeItem item) {
  // Called by hand, since the blocker below silences the signal that would otherwise call `Fill`.
  Fill(item);
  const Kivra::SignalBlocker before(tree_.expanding), after(tree_.expanded);
  tree_.ExpandItem(item);
}

// For the keys A, B and C this opens A and B, and answers C unopened. The first round opens null,
// which `Fill` passes over, so the rows at the top must be there already.
TreeItem TreeRows::Reveal(const std::vector<RowKey>& keys) {
  TreeItem item = nullptr;
  for (const RowKey key : keys) {
    Open(item);
    item = Find(key);
    if (!item) break;
  }
  return item;
}

void TreeRows::Refill(TreeItem item) {
  if (item && (!entries_.contains(item) || HasPlaceholder(item))) return;
  MatchChildren(item);
  TellOfLostSelection();
}

void TreeRows::Update(const PanelRow& row) {
  if (const TreeItem item = Find(row.key)) Describe(item, row);
}

void TreeRows::Place(const PanelRow& row, TreeItem parent, TreeItem previous) {
  if (IsFilled(parent)) Put(row, parent, previous);
}

void TreeRows::Remove(TreeItem item) {
  Delete(item);
  TellOfLostSelection();
}

void TreeRows::Reset(TreeItem item) {
  if (item && !entries_.contains(item)) return;
  const bool wasOpen = tree_.IsExpanded(item);
  DeleteFrom(GetFirstChild(item));
  SetExpander(item, true);
  if (wasOpen) Open(item);
  // Null has no entry, so neither `SetExpander` nor `Open` makes rows for it.
  if (!item) MatchChildren(nullptr);
  TellOfLostSelection();
}

void TreeRows::SetGrey(TreeItem item, bool grey) {
  const auto entry = entries_.find(item);
  if (entry == entries_.end()) return;
  entry->second.isGrey = grey;
  icons_.Show(item, entry->second.icon, grey);
}

void TreeRows::SetDark(bool dark) {
  icons_.SetDark(dark);
  for (const auto& [item, entry] : entries_) icons_.Show(item, entry.icon, entry.isGrey);
}

void TreeRows::SetExpander(TreeItem item, bool hasChildren) {
  if (hasChildren && entries_.contains(item) && !tree_.HasChildren(item)) tree_.InsertItem({}, item);
  if (!hasChildren && HasPlaceholder(item)) tree_.DeleteItem(tree_.GetChildItem(item));
}

void TreeRows::Describe(TreeItem item, const PanelRow& row) {
  Entry& entry = entries_.at(item);
  entry.icon = row.icon;
  icons_.Show(item, row.icon, entry.isGrey);
  tree_.SetItemText(item, row.text);
  tree_.SetItemBold(item, row.isBold);
  tree_.DisableEditLabel(item, !row.canRename);
  tree_.SetItemData(item, row.data);
  SetExpander(item, row.hasChildren);
}

TreeItem TreeRows::Put(const PanelRow& row, TreeItem parent, TreeItem previous) {
  TreeItem item = Find(row.key);
  const bool isInPlace = item && tree_.GetParentItem(item) == parent && tree_.GetPreviousItem(item) == previous;
  if (item && !isInPlace && (previous || parent)) {
    tree_.MoveItems({item}, previous ? previous : parent, previous != nullptr);
  } else if (!isInPlace) {
    // The tree cannot move a row to its very top, so such a row is made again.
    Delete(item);
    item = tree_.InsertItem({}, parent, previous ? previous : Kivra::kFirstChild);
    entries_.emplace(item, Entry{row.key});
    items_.emplace(row.key, item);
  }
  Describe(item, row);
  return item;
}

// Say A, B and C are there and A, C and D are wanted: A stays, C moves behind A, D is made behind
// C, and B is left at the end to be deleted. A placeholder is pushed to the end and deleted in the
// same way.
void TreeRows::MatchChildren(TreeItem parent) {
  const std::vector<PanelRow> rows = source_.GetChildRows(parent);
  // The row may have gone, since reading the children may have raised events.
  if (parent && !entries_.contains(parent)) return;
  TreeItems filled;
  TreeItem last = nullptr;
  for (const PanelRow& row : rows) {
    last = Put(row, parent, last);
    if (IsFilled(last)) filled.push_back(last);
  }
  // The rows that are not wanted any more stand at the end now. They are deleted last, since a row without children
  // closes.
  DeleteFrom(last ? tree_.GetNextItem(last) : GetFirstChild(parent));
  for (const TreeItem child : filled) MatchChildren(child);
}

// Clears both maps for the whole branch before the tree deletes it, since the items cannot be
// visited afterwards.
void TreeRows::Delete(TreeItem item) {
  VisitTreeItems(tree_, item, [&](TreeItem gone) {
    if (tree_.IsSelected(gone)) hasLostSelection_ = true;
    if (const auto entry = entries_.extract(gone)) items_.erase(entry.mapped().key);
  });
  tree_.DeleteItem(item);
}

void TreeRows::DeleteFrom(TreeItem first) {
  while (first) Delete(std::exchange(first, tree_.GetNextItem(first)));
}

// Clears the flag before the call, so that a source which changes rows in its answer is not told
// of the same loss again.
void TreeRows::TellOfLostSelection() {
  if (std::exchange(hasLostSelection_, false)) source_.OnSelectedRowsGone();
}

}  // namespace accessibility_plugin
