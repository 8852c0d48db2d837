#include "extension/page_geometry.h"

#include <algorithm>
#include <cmath>

#include "engine/content/provider_proxy.h"
#include "engine/content/rects.h"
#include "platform/interface/geometry.h"
#include "platform/interface/pdf_page.h"

namespace accessibility_plugin {

namespace {

constexpr float kTolerance = 0.001F;

}  // namespace

PageGeometry::PageGeometry(QPD_Page* page)
    : box_(PDFPageGetBox(page)), rotation_(lumarch::GetQuarterTurns(page) * 90) {}

PageGeometry::PageGeometry(QPD_Document* document, int pageIndex)
    : PageGeometry(lumarch::GetProvider().GetPage(document, pageIndex)) {}

FloatPoint PageGeometry::GetViewSize() const {
  const float width = box_.right - box_.left;
  const float height = box_.top - box_.bottom;
  return rotation_ % 180 == 0 ? FloatPoint{width, height} : FloatPoint{height, width};
}

FloatMatrix PageGeometry::GetMatrixToView() const {
  if (rotation_ == 90) return {0, -1, 1, 0, -box_.bottom, box_.right};
  if (rotation_ == 180) return {-1, 0, 0, -1, box_.right, box_.top};
  if (rotation_ == 270) return {0, 1, -1, 0, box_.top, -box_.left};
  return {1, 0, 0, 1, -box_.left, -box_.bottom};
}

FloatMatrix PageGeometry::GetMatrixFromView() const {
  // A rotation is taken back by its transpose.
  const auto [a, b, c, d, e, f] = GetMatrixToView();
  return {a, c, b, d, -(e * a + f * b), -(e * c + f * d)};
}

FloatRect PageGeometry::RectToPageViewSpace(const FloatRect& rect) const {
  return MatrixTransformRect(GetMatrixToView(), rect);
}

bool PageGeometry::HasSameBox(const PageGeometry& other) const {
  return std::max({std::abs(box_.left - other.box_.left), std::abs(box_.bottom - other.box_.bottom),
                   std::abs(box_.right - other.box_.right), std::abs(box_.top - other.box_.top)}) < kTolerance;
}

std::optional<FloatRect> PageGeometry::Clip(const FloatRect& rect) const {
  const FloatRect shown = {std::max(rect.left, box_.left), std::max(rect.bottom, box_.bottom),
                           std::min(rect.right, box_.right), std::min(rect.top, box_.top)};
  if (shown.left > shown.right + kTolerance || shown.bottom > shown.top + kTolerance) return {};
  return shown;
}

std::optional<FloatRect> PageGeometry::MapRectToTargetPage(const FloatRect& rect, const PageGeometry& target) const {
  if (FloatRectIsEmpty(box_) || FloatRectIsEmpty(target.box_)) return {};
  const bool isTurned = rotation_ != target.rotation_;
  if (!isTurned && HasSameBox(target)) return rect;
  const FloatPoint from = GetViewSize();
  const FloatPoint to = target.GetViewSize();
  const FloatRect inView = MatrixTransformRect({to.x / from.x, 0, 0, to.y / from.y, 0, 0}, RectToPageViewSpace(rect));
  const FloatRect mapped = MatrixTransformRect(target.GetMatrixFromView(), inView);
  return isTurned ? target.Clip(mapped) : mapped;
}

}  // namespace accessibility_plugin
