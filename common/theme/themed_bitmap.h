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
  /// The icon is greyed, so it never takes the tint of highlighted icons. Greyed icons have names of their own.
  bool disabled = false;
  /// The icon takes the tints for the highlight and for high contrast.
  bool tinted = true;
};

/// The image of that name in the host's skins, `width` by `height` pixels; none when there is no such image. `extra`
/// takes a value that tree views want together with the bitmap.
BitmapHolder LoadThemedBitmap(const char16_t* name, int width, int height, uint32_t* extra,
                              ThemedBitmapOptions options);

/// The icon of that name for a tree or a tool bar, 16 pixels times the scale of the screen.
Kivra::Image LoadThemedIcon(const char16_t* name, ThemedBitmapOptions options = {});
/// The icon of that name for a button of a dialog, 32 pixels times the scale of the screen.
Kivra::Image LoadLargeThemedIcon(const char16_t* name);
/// A blank icon in the colour of the theme's background, for rows that have none. Empty in high contrast.
Kivra::Image MakeBlankIcon();

}  // namespace accessibility_plugin
