// How a page is shown, and the way from one page to another of the same layout.
#pragma once

#include <optional>

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// The share of a page's height that is its margin, at the top and again at the bottom.
constexpr float kPageMarginShare = 0.15F;

/// The view space of a page is that in which it stands upright, from its lower left corner on.
class PageGeometry {
 public:
  explicit PageGeometry(QPD_Page* page);
  /// The document must be one that the editor shows.
  PageGeometry(QPD_Document* document, int pageIndex);

  float GetViewHeight() const { return GetViewSize().y; }
  FloatRect RectToPageViewSpace(const FloatRect& rect) const;

  /// Returns the place on the target that corresponds to the rectangle, whatever the sizes and rotations of both pages.
  /// Nothing when one of them is no page, or when a rotation takes the rectangle off the target.
  std::optional<FloatRect> MapRectToTargetPage(const FloatRect& rect, const PageGeometry& target) const;

 private:
  FloatPoint GetViewSize() const;
  FloatMatrix GetMatrixToView() const;
  FloatMatrix GetMatrixFromView() const;
  bool HasSameBox(const PageGeometry& other) const;
  std::optional<FloatRect> Clip(const FloatRect& rect) const;

  FloatRect box_;
  /// 0, 90, 180 or 270.
  int rotation_;
};

}  // namespace accessibility_plugin
