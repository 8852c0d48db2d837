// The colours that the user mixed, kept from one run to the next.
#pragma once

#include <array>

#include "platform/windows/types.h"

namespace accessibility_plugin {

/// White stands for a colour that was not mixed yet.
using CustomColors = std::array<COLORREF, 16>;

/// Reads the colours from the preferences. A stored value of another size is ignored.
CustomColors LoadColorPanelCustomColors();
void SaveColorPanelCustomColors(const CustomColors& colors);

}  // namespace accessibility_plugin
