/*
 * Tracks a rectangle between a fixed anchor and the pointer, and has the page repainted wherever
 * its frame was or will be. The points are in device space; `GetPageRect` converts them through
 * the page view of the drag.
 */
#include "common/page_tools/page_drag.h"

#include <algorithm>
#include <cstdlib>

#include "common/drawing/overlay_shapes.h"
#include "common/drawing/page_views.h"
#include "platform/interface/view.h"

namespace accessibility_plugin {

void PageDrag::Begin(QN_PageView* pageView, IntPoint anchor) {
  End();
  pageView_ = pageView;
  anchor_ = point_ = anchor;
}

void PageDrag::MoveTo(IntPoint point) {
  if (!pageView_) return;
  // The frame is invalidated at its old place and again at its new one; without the first call the
  // old frame would stay visible.
  InvalidateFrame();
  point_ = point;
  InvalidateFrame();
}

void PageDrag::End() {
  // Needs the page view and points, so it precedes the reset.
  InvalidateFrame();
  *this = {};
}

bool PageDrag::IsClick() const {
  constexpr int kSlip = 4;
  // The larger distance counts: 3 across and 4 down is a click, 5 across is not.
  return std::max(std::abs(point_.x - anchor_.x), std::abs(point_.y - anchor_.y)) <= kSlip;
}

IntRect PageDrag::GetDeviceRect() const {
  return {std::min(anchor_.x, point_.x), std::min(anchor_.y, point_.y), std::max(anchor_.x, point_.x),
          std::max(anchor_.y, point_.y)};
}

FloatRect PageDrag::GetPageRect() const { return ToPageRect(pageView_, GetDeviceRect()); }

void PageDrag::DrawFrame(QN_DocView* view, HDC deviceContext) const {
  if (HasMoved() && DocViewIsPageViewValid(view, pageView_))
    DrawRectFrame(deviceContext, GetDeviceRect(), RGB(0, 0, 0));
}

void PageDrag::InvalidateFrame() const {
  constexpr float kMargin = 5;
  if (HasMoved()) InvalidatePageRect(pageView_, GetPageRect(), kMargin);
}

}  // namespace accessibility_plugin
