/*
 * Lays buttons out in a row from the left and runs their actions. A mouse release reaches
 * ClickItem through HitTest, and Space and Return reach it with the hot button. Places are not
 * stored but summed from the widths on each call, so a new width needs no further update. Find
 * turns an index out of range into null, on which the other methods rely for their checks.
 */
#include "platform/kivra/tool_bar.h"

#include <utility>

namespace Kivra {
namespace {

constexpr int kItemSize = 24;

}  // namespace

ToolBar::~ToolBar() = default;

bool ToolBar::Create(BaseGUIObject* parent) {
  const HWND window = parent ? parent->GetPlatformHandle() : nullptr;
  // A bar that already has its window is refused as well.
  if (!IsWindow(window) || GetPlatformHandle()) return false;
  RECT client;
  GetClientRect(window, &client);
  SetParent(parent);
  // A client area begins at 0, so its right edge is its width. The bar takes the width that the
  // parent has at this moment.
  return MakeWindow(window, Rect(0, 0, client.right, kItemSize), WS_CHILD | WS_VISIBLE | WS_TABSTOP);
}

int ToolBar::AddItem(Image image, const std::u16string& text, std::function<void()> action, uint32_t style) {
  // The action lies behind a shared pointer, so ClickItem can keep it alive while the vector
  // changes.
  items_.push_back(
      {std::move(image), text, {}, std::make_shared<std::function<void()>>(std::move(action)), style, kItemSize});
  return GetCount() - 1;
}

ToolBar::Item* ToolBar::Find(int index) { return index >= 0 && index < GetCount() ? &items_[index] : nullptr; }
const ToolBar::Item* ToolBar::Find(int index) const { return const_cast<ToolBar*>(this)->Find(index); }

void ToolBar::SetItemImage(int index, Image image) {
  if (Item* item = Find(index)) item->image = std::move(image);
}

void ToolBar::SetItemToolTip(int index, const std::u16string& tip) {
  if (Item* item = Find(index)) item->toolTip = tip;
}

void ToolBar::SetItemWidth(int index, int width) {
  if (Item* item = Find(index)) item->width = width;
}

void ToolBar::EnableItem(int index, bool enable) {
  if (Item* item = Find(index)) item->isEnabled = enable;
}

bool ToolBar::IsItemEnabled(int index) const {
  const Item* item = Find(index);
  return item && item->isEnabled;
}

const Image& ToolBar::GetItemImage(int index) const {
  // Static, since the reference that is returned must outlive the call.
  static const Image none;
  const Item* item = Find(index);
  return item ? item->image : none;
}

std::u16string ToolBar::GetItemToolTip(int index) const {
  const Item* item = Find(index);
  return item ? item->toolTip : std::u16string();
}

Rect ToolBar::GetItemRect(int index) const {
  if (!Find(index)) return Rect();
  int left = 0;
  // With widths of 24 and 30, button 2 begins at 54.
  for (int i = 0; i < index; ++i) left += items_[i].width;
  return Rect(left, 0, items_[index].width, kItemSize);
}

int ToolBar::HitTest(Point point) const {
  for (int i = 0; i < GetCount(); ++i)
    if (GetItemRect(i).Contains(point)) return i;
  // ClickItem ignores this index, as Find gives null for it.
  return -1;
}

void ToolBar::ClickItem(int index) {
  const Item* item = Find(index);
  if (!item || !item->isEnabled || !IsEnabled()) return;
  const Lifeline lifeline(*this);
  // Works on a copy, since the action may change the tool bar.
  const auto action = item->action;
  // A button may have an empty function, and calling that would throw. `item` must not be used
  // after the action, which may have moved the items by adding one.
  if (*action) (*action)();
}

bool ToolBar::OnEvent(Event& event) {
  if (event.type == kMouseRelease) {
    const auto& mouse = static_cast<const MouseEvent&>(event);
    ClickItem(HitTest({mouse.x, mouse.y}));
    return true;
  }
  if (event.type != kKeyPress) return false;
  switch (static_cast<const KeyEvent&>(event).key) {
    case kKeyLeft:
    case kKeyRight: {
      const int step = static_cast<const KeyEvent&>(event).key == kKeyRight ? 1 : -1;
      // Passes over disabled buttons and stops at the ends without wrapping round. From -1, Right
      // begins at button 0, while Left tries -2, finds nothing and leaves hot_ alone.
      for (int next = hot_ + step; Find(next); next += step) {
        if (!items_[next].isEnabled) continue;
        hot_ = next;
        break;
      }
      return true;
    }
    case kKeySpace:
    case kKeyReturn:
      ClickItem(hot_);
      return true;
    default:
      return false;
  }
}

}  // namespace Kivra
