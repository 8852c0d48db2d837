// Letting the user pick a colour.
#pragma once

#include <array>
#include <optional>

#include "platform/windows/types.h"

namespace accessibility_plugin {

/// A colour, or the decision for none.
struct ColorChoice {
  COLORREF color = RGB(0, 0, 0);
  bool isNone = false;
};

namespace CGeneralUtils {

/// Shows the colours beside the anchor, which is given in screen coordinates. Empty when the user cancels.
std::optional<ColorChoice> ShowColorPanel(HWND parent, const RECT& anchor, const ColorChoice& current, bool offerNone);

}  // namespace CGeneralUtils

/// The colours that the user mixed.
using CustomColors = std::array<COLORREF, 16>;

/// White at first; kept in the preferences from one run to the next.
CustomColors& GetColorPanelCustomColors();
/// Takes up what the preferences hold; leaves the colours alone when that is nothing sound.
void LoadColorPanelCustomColors(CustomColors& colors);

}  // namespace accessibility_plugin
