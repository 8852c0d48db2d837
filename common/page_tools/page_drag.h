// The rectangle that the user draws with the button held.
#pragma once

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// The rectangle belongs to the page view on which it was begun, wherever the pointer goes. It has its own places
/// painted anew.
class PageDrag {
 public:
  /// Begins a drag. The anchor is the corner that stays, in device space.
  void Begin(QN_PageView* pageView, IntPoint anchor);
  /// Moves the free corner. Does nothing without a drag.
  void MoveTo(IntPoint point);
  void End();

  /// True while the user drags.
  explicit operator bool() const { return pageView_; }
  /// The page view on which the drag was begun; null without a drag.
  QN_PageView* GetPageView() const { return pageView_; }
  /// True when the pointer is not at the anchor.
  bool HasMoved() const { return point_.x != anchor_.x || point_.y != anchor_.y; }
  /// True when the pointer is so near the anchor that the user meant a click.
  bool IsClick() const;
  // The rectangle between the anchor and the pointer, normalised.
  IntRect GetDeviceRect() const;
  FloatRect GetPageRect() const;

  /// Draws a thin black frame when the drag was begun on a page of that view.
  void DrawFrame(QN_DocView* view, HDC deviceContext) const;

 private:
  void InvalidateFrame() const;

  QN_PageView* pageView_ = nullptr;
  IntPoint anchor_;
  IntPoint point_;
};

}  // namespace accessibility_plugin
