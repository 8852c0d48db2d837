// The rectangle that the user draws with the button held.
#pragma once

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// Belongs to the page view on which it was begun, wherever the pointer goes. It has the places that its frame covered
/// and covers painted anew by itself.
class PageDrag {
 public:
  /// The anchor is the corner that stays, in device space.
  void Begin(QN_PageView* pageView, IntPoint anchor);
  /// Does nothing without a drag.
  void MoveTo(IntPoint point);
  void End();

  /// Whether a drag is going on.
  explicit operator bool() const { return pageView_; }
  /// Null without a drag.
  QN_PageView* GetPageView() const { return pageView_; }
  /// The pointer is not at the anchor.
  bool HasMoved() const { return point_.x != anchor_.x || point_.y != anchor_.y; }
  /// It is no further from there than the hand slips in a click.
  bool IsClick() const;
  // What lies between the anchor and the pointer, normalised.
  IntRect GetDeviceRect() const;
  FloatRect GetPageRect() const;

  /// A thin black frame, when the drag goes on in that view.
  void DrawFrame(QN_DocView* view, HDC deviceContext) const;

 private:
  void InvalidateFrame() const;

  QN_PageView* pageView_ = nullptr;
  IntPoint anchor_;
  IntPoint point_;
};

}  // namespace accessibility_plugin
