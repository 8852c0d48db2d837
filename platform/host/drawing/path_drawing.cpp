/*
 * Turns each segment of a path into the matching Cairo call once its points have gone through the
 * matrix and a limit, and unpacks a 32-bit colour into the source of the canvas.
 */
#include "platform/host/drawing/path_drawing.h"

#include <algorithm>
#include <cmath>

namespace host {
namespace {

/// The greatest distance in pixels. Cairo counts in whole parts of a pixel, and a little beyond it begins again.
constexpr double kFarthest = 1e6;

// What is not finite becomes 0, because std::clamp hands a NaN through unchanged. So 3e7 gives 1e6
// and an infinity gives 0.
double Near(double value) { return std::isfinite(value) ? std::clamp(value, -kFarthest, kFarthest) : 0; }

}  // namespace

void AddPath(cairo_t* cairo, const Path& path, const Matrix& matrix) {
  const auto x = [&](const PathSegment::Point& point) { return Near(matrix.X(point.x, point.y)); };
  const auto y = [&](const PathSegment::Point& point) { return Near(matrix.Y(point.x, point.y)); };
  for (const auto& [kind, points] : path) {
    switch (kind) {
      case PathSegment::kMove:
        cairo_move_to(cairo, x(points[0]), y(points[0]));
        break;
      case PathSegment::kLine:
        cairo_line_to(cairo, x(points[0]), y(points[0]));
        break;
      case PathSegment::kCurve:
        cairo_curve_to(cairo, x(points[0]), y(points[0]), x(points[1]), y(points[1]), x(points[2]), y(points[2]));
        break;
      case PathSegment::kClose:
        cairo_close_path(cairo);
        break;
    }
  }
}

void SetColor(cairo_t* cairo, uint32_t argb) {
  // Alpha is the top byte, then red, green and blue: 0x80FF0000 gives red 1.0 and alpha 128 / 255.
  cairo_set_source_rgba(cairo, (argb >> 16 & 0xFF) / 255.0, (argb >> 8 & 0xFF) / 255.0, (argb & 0xFF) / 255.0,
                        (argb >> 24) / 255.0);
}

}  // namespace host
