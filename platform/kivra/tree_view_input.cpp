// Where the items of a tree view lie, and what mouse and keyboard do to them.
#include <algorithm>
#include <utility>

#include "platform/kivra/tree_view.h"

namespace Kivra {
namespace {

constexpr int kIndent = 20;
constexpr int kIconSize = 16;
constexpr int kLabelPadding = 4;

}  // namespace

const std::vector<TreeItem>& TreeView::Rows() const {
  if (std::exchange(rowsAreValid_, true)) return rows_;
  for (const auto& [handle, item] : items_) item.row = -1;
  rows_.clear();
  int depth = 0;
  for (TreeItem item = GetRootItem(); item;) {
    const Item& shown = *Find(item);
    shown.row = static_cast<int>(rows_.size());
    shown.depth = depth;
    rows_.push_back(item);
    if (shown.isExpanded && shown.firstChild) {
      item = shown.firstChild;
      ++depth;
      continue;
    }
    while (item && !GetNextItem(item)) {
      item = GetParentItem(item);
      --depth;
    }
    item = GetNextItem(item);
  }
  return rows_;
}

Rect TreeView::GetItemRect(TreeItem item, bool labelOnly) const {
  Rows();
  const Item* shown = Find(item);
  if (!shown || shown->row < 0) return Rect();
  const int top = shown->row * itemHeight_;
  RECT client;
  GetClientRect(GetPlatformHandle(), &client);
  if (!labelOnly) return Rect(0, top, client.right, itemHeight_);
  const int left = (shown->depth + 1) * kIndent + (shown->image < 0 ? 0 : kIconSize);
  return Rect(left, top, GetWidthForText(shown->text) + 2 * kLabelPadding, itemHeight_);
}

TreeItem TreeView::HitTest(Point point, uint32_t* hits) const {
  const std::vector<TreeItem>& rows = Rows();
  const int row = point.y < 0 ? -1 : point.y / itemHeight_;
  uint32_t ignored;
  uint32_t& hit = hits ? *hits : ignored;
  hit = kHitNowhere;
  if (point.x < 0 || row < 0 || static_cast<size_t>(row) >= rows.size()) return nullptr;
  const Item& item = *Find(rows[row]);
  const Rect label = GetItemRect(rows[row]);
  if (point.x >= label.Right())
    hit = kHitRight;
  else if (point.x >= label.Left())
    hit = kHitLabel;
  else if (point.x >= (item.depth + 1) * kIndent)
    hit = kHitIcon;
  else
    hit = point.x >= item.depth * kIndent && item.firstChild ? kHitExpander : kHitIndent;
  return rows[row];
}

bool TreeView::OnEvent(Event& event) {
  switch (event.type) {
    case kMousePress:
    case kMouseRelease:
    case kMouseDoubleClick:
      OnMouse(static_cast<const MouseEvent&>(event));
      return false;
    case kKeyPress:
      return OnKey(static_cast<const KeyEvent&>(event));
  }
  return false;
}

void TreeView::OnMouse(const MouseEvent& event) {
  uint32_t hits;
  const TreeItem item = HitTest({event.x, event.y}, &hits);
  if (event.type == kMousePress) {
    const Lifeline lifeline(*this);
    SetFocus(GetPlatformHandle());
    if (lifeline.Holds()) OnPress(event, item, hits);
  } else if (event.type == kMouseRelease) {
    OnRelease(event, item, hits);
  } else if (item && hits & kHitItem) {
    // A double click edits the label if that is enabled, and otherwise opens or closes the item.
    if (!isLabelEditing_ || hits != kHitLabel || !EditLabel(item)) ExpandItem(item, !IsExpanded(item));
  }
}

void TreeView::OnPress(const MouseEvent& event, TreeItem item, uint32_t hits) {
  CancelEditLabel();
  pressed_ = hits & kHitItem ? item : nullptr;
  pressedButton_ = event.buttons;
  wasCurrent_ = item == current_ && IsSelected(item);
  if (hits == kHitExpander) return ExpandItem(item, !IsExpanded(item));
  if (!pressed_) return;
  const bool isLeft = event.buttons & kLeftButton;
  if (isLeft && isMulti_ && event.modifiers & kModifierShift) return SelectRange(current_ ? current_ : item, item);
  if (isLeft && isMulti_ && event.modifiers & kModifierControl) {
    const Lifeline lifeline(*this);
    SetCurrentItem(item);
    if (lifeline.Holds()) SelectItem(item, !IsSelected(item));
    return;
  }
  if (IsSelected(item))
    SetCurrentItem(item);
  else
    SelectOnly(item);
}

void TreeView::OnRelease(const MouseEvent& event, TreeItem item, uint32_t hits) {
  if (!item || std::exchange(pressed_, nullptr) != item) return;
  const Lifeline lifeline(*this);
  if (pressedButton_ == kRightButton) return rightClicked.Emit(item);
  if (!(event.modifiers & (kModifierShift | kModifierControl))) {
    SelectOnly(item);
    if (lifeline.Holds() && isLabelEditing_ && wasCurrent_ && hits == kHitLabel) EditLabel(item);
  }
  if (lifeline.Holds()) clicked.Emit(item);
}

bool TreeView::Drag(TreeItem target, bool beside) {
  const std::vector<TreeItem> items = SelectionInTreeOrder();
  if (!canDrag_ || items.empty() || !Find(target)) return false;
  const Lifeline lifeline(*this);
  const auto send = [&](EventType type, TreeItem item, uint32_t buttons) {
    const Rect label = GetItemRect(item);
    MouseEvent event(type, label.CenterPoint(), buttons, 0);
    if (lifeline.Holds()) Send(event);
    return lifeline.Holds();
  };
  if (!send(kMousePress, items.front(), kLeftButton) || !send(kMouseMove, target, kLeftButton)) return false;

  const auto isOntoItself = [&](TreeItem item) { return IsInside(target, item); };
  const bool isWelcome =
      canMove_ ? canMove_(target, items, beside) : std::none_of(items.begin(), items.end(), isOntoItself);
  std::vector<TreeItem> dragged = items;
  if (isWelcome && lifeline.Holds()) itemsDragged.Emit(target, dragged, beside);
  if (!lifeline.Holds() || !send(kMouseRelease, target, 0)) return false;
  dragged = items;
  if (isWelcome) itemsDropped.Emit(target, dragged, beside);
  if (lifeline.Holds()) dragEnded.Emit();
  return isWelcome;
}

bool TreeView::OnKey(const KeyEvent& event) {
  constexpr Key kMovingKeys[] = {kKeyUp, kKeyDown, kKeyHome, kKeyEnd, kKeyRight, kKeyLeft};
  if (!GetRootItem() || std::ranges::find(kMovingKeys, event.key) == std::end(kMovingKeys)) return false;
  const std::vector<TreeItem>& rows = Rows();
  const int last = static_cast<int>(rows.size()) - 1;
  const int row = current_ ? Find(current_)->row : -1;
  switch (event.key) {
    case kKeyUp:
      MoveTo(rows[std::max(row - 1, 0)], event.modifier);
      return true;
    case kKeyDown:
      MoveTo(rows[std::min(row + 1, last)], event.modifier);
      return true;
    case kKeyHome:
      MoveTo(rows[0], event.modifier);
      return true;
    case kKeyEnd:
      MoveTo(rows[last], event.modifier);
      return true;
    case kKeyRight:
      if (IsExpanded(current_))
        MoveTo(GetChildItem(current_), event.modifier);
      else
        ExpandItem(current_);
      return true;
    case kKeyLeft:
      if (IsExpanded(current_))
        ExpandItem(current_, false);
      else if (GetParentItem(current_))
        MoveTo(GetParentItem(current_), event.modifier);
      return true;
    default:
      return false;
  }
}

void TreeView::MoveTo(TreeItem item, uint32_t modifiers) {
  if (!isMulti_ || !(modifiers & (kModifierShift | kModifierControl))) return SelectOnly(item);
  const Lifeline lifeline(*this);
  SetCurrentItem(item);
  if (modifiers & kModifierShift && lifeline.Holds()) SelectItem(item);
}

}  // namespace Kivra
