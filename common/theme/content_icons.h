// The icons of content items.
#pragma once

#include "platform/kivra/image.h"

namespace accessibility_plugin::CGeneralUtils {

/// The icon of a kind of content item, 16 pixels times the scale of the screen. Empty when the host has no such image.
Kivra::Image GetContentItemIcon(uint32_t itemType, bool highlighted, bool grey);

}  // namespace accessibility_plugin::CGeneralUtils
