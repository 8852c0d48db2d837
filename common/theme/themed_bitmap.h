// Icons for toolbars, trees and panels.
#pragma once

#include "platform/interface/holders.h"
#include "platform/interface/text.h"
#include "platform/kivra/image.h"

namespace accessibility_plugin {

/// A platform bitmap that the host made.
using BitmapHolder = HostHolder<HostUtilityFreeMemory>;

struct ThemedBitmapOptions {
  bool highlighted = false;
  /// A greyed icon has a name of its own; it only never takes the tint of highlighted ones.
  bool disabled = false;
  /// Tinted for the highlight and for high contrast, else shown as it is.
  bool tinted = true;
};

/// The image of that skin name, `width` by `height` pixels; none when there is no such image. `extra` takes a value
/// that tree views want together with the bitmap.
BitmapHolder LoadThemedBitmap(const char16_t* name, int width, int height, uint32_t* extra,
                              ThemedBitmapOptions options);

/// The icon of that skin name for a tree or a tool bar, 16 pixels times the scale of the screen.
Kivra::Image LoadThemedIcon(const char16_t* name, ThemedBitmapOptions options = {});
/// The same for a button of a dialog, twice as large.
Kivra::Image LoadLargeThemedIcon(const char16_t* name);
/// Keeps the place of an icon in the colour of the theme's background. None in high contrast.
Kivra::Image MakeBlankIcon();

}  // namespace accessibility_plugin
