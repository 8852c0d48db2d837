// What areas and lines are painted with: colours and shadings.
#pragma once

#include <memory>
#include <unordered_map>

#include "platform/host/content/graphics_state.h"
#include "platform/host/drawing/color_space.h"
#include "platform/host/drawing/surface.h"

namespace host {

/// Finds colours, and reads each colour space once.
class Palette {
 public:
  /// The colour as 0xFFRRGGBB. For a pattern colour it is the one below the pattern. Black for null and for a space
  /// that is not known.
  uint32_t ColorOf(const Color* color);
  /// The colour space; null when it is not known.
  const ColorSpace* Space(const Resource& space);

 private:
  std::unordered_map<QPD_Object*, std::unique_ptr<ColorSpace>> spaces_;
  std::unordered_map<std::string, std::unique_ptr<ColorSpace>> named_;
};

/// A shading as a source for Cairo; `matrix` leads from its space to the canvas. Null for a kind that cannot be drawn:
/// only colours along a line and between circles can.
Pattern ShadingSource(QPD_Dictionary* shading, const Matrix& matrix, QPD_Dictionary* resources);

cairo_matrix_t ToCairo(const Matrix& matrix);

}  // namespace host
