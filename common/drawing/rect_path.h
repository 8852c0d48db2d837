// Rectangles in page space, drawn on a render device.
#pragma once

#include <span>

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// Colours are those of `ColorUtilArgb`, 0 for none.
struct PathStyle {
  uint32_t fill = 0;
  uint32_t stroke = 0;
  float lineWidth = 1;
};

/// All rectangles go into one path, so that films that overlap do not darken each other.
void DrawRectPath(QPD_RenderDevice* device, QN_PageView* pageView, std::span<const FloatRect> rects,
                  const PathStyle& style);

}  // namespace accessibility_plugin
