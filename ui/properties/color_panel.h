// The pop-up with colours to pick from. Open it through `CGeneralUtils::ShowColorPanel`.
#pragma once

#include "core/color_panel.h"

namespace accessibility_plugin {

/// Empty when the user cancels, and while this build has no such pop-up.
std::optional<ColorChoice> RunColorPanel(HWND parent, const RECT& anchor, const ColorChoice& current, bool offerNone);

}  // namespace accessibility_plugin
