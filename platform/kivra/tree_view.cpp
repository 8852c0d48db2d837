/*
 * Keeps the items in a map by handle and chains them by the handles of their parent, children and
 * siblings. Link and Unlink are the two places here that change these chains; inserting, deleting
 * and moving go through them, and both mark the rows as out of date. top_ acts as the parent of
 * the items without one, so the top level needs no special case. Handlers may delete items or the
 * whole view while a signal is emitted, so ExpandItem checks for both before it goes on.
 */
#include "platform/kivra/tree_view.h"

#include <algorithm>
#include <utility>

namespace Kivra {

TreeView::TreeView(KIVObject* parent) : BaseGUIObject(GUIType::kTreeView, parent) {}
TreeView::~TreeView() = default;

TreeView::Item* TreeView::Find(TreeItem item) {
  const auto found = items_.find(item);
  return found == items_.end() ? nullptr : &found->second;
}

const TreeView::Item* TreeView::Find(TreeItem item) const { return const_cast<TreeView*>(this)->Find(item); }
TreeView::Item* TreeView::Holder(TreeItem parent) { return parent ? Find(parent) : &top_; }

// The tree

TreeItem TreeView::InsertItem(const std::u16string& text, TreeItem parent, TreeItem after, any data) {
  // An unknown parent must be refused here, because Link uses the holder without a check.
  if (!Holder(parent)) return nullptr;
  // Counting up before use makes the first handle 1, so that it differs from null.
  const auto item = reinterpret_cast<TreeItem>(++lastHandle_);
  Item& made = items_[item];
  made.text = text;
  made.data = std::move(data);
  Link(item, parent, after);
  return item;
}

void TreeView::Link(TreeItem item, TreeItem parent, TreeItem after) {
  Item& linked = *Find(item);
  Item& holder = *Holder(parent);
  const Item* sibling = Find(after);
  // A sibling that is deleted or has another parent does not count; the item then goes to the end,
  // as with kLastChild.
  const bool isBehindSibling = sibling && sibling->parent == parent;
  linked.parent = parent;
  linked.previous = isBehindSibling ? after : after == kFirstChild ? nullptr : holder.lastChild;
  // Both neighbours are settled before either is changed. For X behind A and in front of B, X
  // first points to A and B, and then A and B point to X. Where a neighbour is missing, the first
  // or last child of the holder is set instead.
  linked.next = linked.previous ? Find(linked.previous)->next : holder.firstChild;
  (linked.previous ? Find(linked.previous)->next : holder.firstChild) = item;
  (linked.next ? Find(linked.next)->previous : holder.lastChild) = item;
  rowsAreValid_ = false;
}

void TreeView::Unlink(TreeItem item) {
  const Item& linked = *Find(item);
  Item& holder = *Holder(linked.parent);
  (linked.previous ? Find(linked.previous)->next : holder.firstChild) = linked.next;
  (linked.next ? Find(linked.next)->previous : holder.lastChild) = linked.previous;
  // An item that loses its last child collapses, without a signal, so it does not show children
  // added later as already expanded.
  if (!holder.firstChild) holder.isExpanded = false;
  rowsAreValid_ = false;
}

bool TreeView::DeleteItem(TreeItem item) {
  if (!Find(item)) return false;
  std::vector<TreeItem> deleted;
  // The items are gathered while the links are whole, for NextInTree needs them to get from one to
  // the next.
  for (TreeItem below = item; below; below = NextInTree(below, item)) deleted.push_back(below);
  Unlink(item);
  // The data of the items is destroyed when the tree is whole again, since it may do anything then.
  std::vector<any> data;
  for (const TreeItem gone : deleted) {
    Item& left = *Find(gone);
    data.push_back(std::move(left.data));
    // The stored iterator takes the item out of the list without a search. It is used only for a
    // selected item.
    if (left.isSelected) selection_.erase(left.selection);
    if (gone == current_) current_ = nullptr;
    if (gone == edited_) edited_ = nullptr;
    items_.erase(gone);
  }
  return true;
}

void TreeView::MoveItems(const std::vector<TreeItem>& items, TreeItem target, bool beside) {
  if (!Find(target)) return;
  const TreeItem parent = beside ? GetParentItem(target) : target;
  TreeItem after = beside ? target : kFirstChild;
  for (const TreeItem item : items) {
    // Linking an item below itself would close the chain of parents to a ring.
    if (!Find(item) || IsInside(target, item)) continue;
    Unlink(item);
    Link(item, parent, after);
    // The next item goes behind this one, which keeps the given order: A and B beside T give T, A,
    // B.
    after = item;
  }
}

// Climbs from the item through its parents. An item counts as inside itself, which MoveItems needs
// in order to leave the target alone.
bool TreeView::IsInside(TreeItem item, TreeItem outer) const {
  while (item && item != outer) item = GetParentItem(item);
  return item;
}

// Takes the first child, else climbs to the nearest item that has a next sibling. Arriving at
// `scope` ends the walk before the siblings of `scope` are reached; with null it runs to the end
// of the tree.
TreeItem TreeView::NextInTree(TreeItem item, TreeItem scope) const {
  if (const TreeItem child = GetChildItem(item)) return child;
  while (item && item != scope && !GetNextItem(item)) item = GetParentItem(item);
  return item == scope ? nullptr : GetNextItem(item);
}

TreeItem TreeView::GetParentItem(TreeItem item) const { return Find(item) ? Find(item)->parent : nullptr; }
TreeItem TreeView::GetChildItem(TreeItem item) const { return Find(item) ? Find(item)->firstChild : nullptr; }
TreeItem TreeView::GetLastChildItem(TreeItem item) const { return Find(item) ? Find(item)->lastChild : nullptr; }
TreeItem TreeView::GetNextItem(TreeItem item) const { return Find(item) ? Find(item)->next : nullptr; }
TreeItem TreeView::GetPreviousItem(TreeItem item) const { return Find(item) ? Find(item)->previous : nullptr; }

// What an item shows

std::u16string TreeView::GetItemText(TreeItem item) const { return Find(item) ? Find(item)->text : std::u16string(); }

void TreeView::SetItemText(TreeItem item, const std::u16string& text) {
  if (Item* changed = Find(item)) changed->text = text;
}

any TreeView::GetItemData(TreeItem item) const { return Find(item) ? Find(item)->data : any(); }

void TreeView::SetItemData(TreeItem item, any data) {
  // The swap leaves the old data in the parameter, so it is destroyed when the item already holds
  // the new data and is not touched any more.
  if (Item* changed = Find(item)) std::swap(changed->data, data);
}

void TreeView::SetItemBold(TreeItem item, bool bold) {
  if (Item* changed = Find(item)) changed->isBold = bold;
}

bool TreeView::IsItemBold(TreeItem item) const { return Find(item) && Find(item)->isBold; }

int TreeView::AddImage(Image image) {
  if (image.IsEmpty()) return -1;
  images_.push_back(std::move(image));
  return static_cast<int>(images_.size()) - 1;
}

const Image& TreeView::GetImage(int index) const {
  static const Image none;
  return index >= 0 && static_cast<size_t>(index) < images_.size() ? images_[index] : none;
}

bool TreeView::SetItemImage(TreeItem item, int image) {
  Item* changed = Find(item);
  // An empty image stands for an index that is not there, which works because AddImage takes no
  // empty ones.
  if (!changed || GetImage(image).IsEmpty()) return false;
  changed->image = image;
  return true;
}

int TreeView::GetItemImage(TreeItem item) const { return Find(item) ? Find(item)->image : -1; }

void TreeView::SetItemHeight(int height) {
  if (height > 0) itemHeight_ = height;
}

void TreeView::SetFont(const Font& font, bool redraw) {
  font_ = font;
  if (redraw) Repaint();
}

// Expanding

void TreeView::ExpandItem(TreeItem item, bool expand) {
  if (!Find(item) || Find(item)->isExpanded == expand) return;
  const Lifeline lifeline(*this);
  if (expand) expanding.Emit(item);
  // Stops when the handler has deleted the item, or the whole view.
  if (!lifeline.Holds() || !Find(item)) return;
  // The children are asked for only now, since the handler of `expanding` may have made them. An
  // item still without any stays collapsed.
  Find(item)->isExpanded = expand && HasChildren(item);
  rowsAreValid_ = false;
  (expand ? expanded : collapsed).Emit(item);
}

bool TreeView::IsExpanded(TreeItem item) const { return Find(item) && Find(item)->isExpanded; }

void TreeView::EnsureVisible(TreeItem item) {
  const Lifeline lifeline(*this);
  std::vector<TreeItem> outer;
  // The parents are gathered before any handler runs, from the inside out, and expanded from the
  // outside in. For C in B in A, the list is B, A, and A is expanded first. A parent that a
  // handler deletes meanwhile is passed over by ExpandItem.
  for (TreeItem parent = GetParentItem(item); parent; parent = GetParentItem(parent)) outer.push_back(parent);
  for (auto parent = outer.rbegin(); parent != outer.rend() && lifeline.Holds(); ++parent) ExpandItem(*parent);
}

}  // namespace Kivra
