// The colours that the user mixed, kept from one run to the next.
#pragma once

#include <array>

#include "platform/windows/types.h"

namespace accessibility_plugin {

/// White where nothing was mixed yet.
using CustomColors = std::array<COLORREF, 16>;

/// Stored in the preferences. A stored value of another size counts for nothing.
CustomColors LoadColorPanelCustomColors();
void SaveColorPanelCustomColors(const CustomColors& colors);

}  // namespace accessibility_plugin
