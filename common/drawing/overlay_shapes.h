// Rectangles drawn over a page while the editor paints it. All places are device rectangles.
#pragma once

#include <vector>

#include "platform/windows/types.h"

namespace accessibility_plugin {

/// Lays a thin film of the fill colour over each rectangle and frames it. Colours are Windows RGB values. False when
/// there is nothing to draw.
bool DrawTranslucentRect(HDC deviceContext, const std::vector<RECT>& rects, COLORREF fillColor, COLORREF frameColor);

/// Draws a frame that is one pixel wide, in a Windows RGB colour.
void DrawRectFrame(HDC deviceContext, const RECT& rect, COLORREF color);

enum class OutlineMode {
  /// Draws lines of the pen around each rectangle, outside of it.
  kOutline = 0,
  kFill = 1,
};

/// Draws the rectangles as `mode` says, in colours of `ColorUtilArgb`. False when there is nothing to draw.
bool DrawRectOutlines(HDC deviceContext, const std::vector<RECT>& rects, uint32_t fillColor, uint32_t penColor,
                      OutlineMode mode, int penWidth);

}  // namespace accessibility_plugin
