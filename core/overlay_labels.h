// Texts in boxes drawn over a page while the editor paints it.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "platform/windows/types.h"

namespace accessibility_plugin {

/// A text and the device point of its box's upper left corner.
struct OverlayText {
  std::u16string text;
  POINT position;
};

struct LabelColors {
  COLORREF text = RGB(0, 0, 0);
  COLORREF fill = RGB(255, 255, 255);
  COLORREF frame = RGB(0, 0, 0);
};

/// Draws the labels in their order and answers their boxes; nothing without a device context.
std::vector<RECT> DrawLabelBoxes(HDC deviceContext, const std::vector<OverlayText>& labels, const LabelColors& colors);
std::map<int, RECT> DrawLabelBoxesByKey(HDC deviceContext, const std::map<int, OverlayText>& labels,
                                        const LabelColors& colors);

}  // namespace accessibility_plugin
