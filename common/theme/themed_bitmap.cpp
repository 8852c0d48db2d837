/*
 * Loads images of the host by name and wraps them for the user interface. The logical size is
 * scaled to pixels first, then a tint is chosen from the options, the contrast mode and the theme,
 * and the loaded image is converted to a platform bitmap. The blank icon is painted here instead
 * of loaded.
 */
#include "common/theme/themed_bitmap.h"

#include "common/theme/theme_listeners.h"
#include "platform/interface/application_extension.h"
#include "platform/interface/bitmap.h"
#include "platform/interface/color.h"
#include "platform/interface/theme.h"
#include "platform/kivra/values/kivra_utils.h"
#include "platform/windows/user.h"

namespace accessibility_plugin {

namespace {

constexpr uint32_t kNoTint = 0xFFFFFFFF;
constexpr double kIconSize = 16;

uint32_t GetIconTint(const ThemedBitmapOptions& options) {
  if (!options.tinted) return kNoTint;
  const bool highlighted = options.highlighted && !options.disabled;
  // High contrast comes before the theme: there even icons without highlight take a system colour,
  // while otherwise only highlighted ones are tinted.
  if (AppExtIsHighContrast()) return GetSysColor(highlighted ? COLOR_HIGHLIGHTTEXT : COLOR_WINDOWTEXT);
  QN_Theme* theme = highlighted ? ThemeManagerGetCurrent() : nullptr;
  return theme ? ThemeGetHighlightTextColor(theme) : kNoTint;
}

// The cast cuts off the fraction: at a scale of 1.3, 16 becomes 20.8 and then 20.
int ToPixels(double size) { return static_cast<int>(KivraUtils::GetScaleFactor() * size); }

Kivra::Image LoadSquareImage(const char16_t* name, int size, ThemedBitmapOptions options) {
  uint32_t extra = 0;
  return Kivra::Image(LoadThemedBitmap(name, size, size, &extra, options), size, size);
}

}  // namespace

BitmapHolder LoadThemedBitmap(const char16_t* name, int width, int height, uint32_t* extra,
                              ThemedBitmapOptions options) {
  HostHolder<BitmapRelease> image(ImageLoaderLoad(name, width, height, GetIconTint(options)));
  BitmapHolder bitmap;
  // After a failed conversion the holder is emptied, so callers get a complete bitmap or none.
  if (image && !HostUtilityImageToBitmap(image, bitmap.Address(), extra, 0, 0)) bitmap.Reset();
  return bitmap;
}

Kivra::Image LoadThemedIcon(const char16_t* name, ThemedBitmapOptions options) {
  return LoadSquareImage(name, ToPixels(kIconSize), options);
}

// Doubling before the scaling rounds only once: at 1.3 this gives 41 pixels, not twice 20.
Kivra::Image LoadLargeThemedIcon(const char16_t* name) { return LoadSquareImage(name, ToPixels(2 * kIconSize), {}); }

Kivra::Image MakeBlankIcon() {
  constexpr int kWithAlpha = 0x220;
  const int size = ToPixels(kIconSize);
  const HostHolder<BitmapRelease> image(BitmapNew());
  if (AppExtIsHighContrast() || !BitmapCreate(image, size, size, kWithAlpha, 0, 0)) return {};
  // Only the dark theme is asked for its colour; otherwise the icon is plain white.
  BitmapClear(image,
              IsDarkTheme() ? ThemeGetColor(ThemeManagerGetCurrent(), u"Primary_BG", 0) : ColorUtilRgb(255, 255, 255));
  BitmapHolder bitmap;
  uint32_t extra = 0;
  return HostUtilityImageToBitmap(image, bitmap.Address(), &extra, 0, 0) ? Kivra::Image(bitmap, size, size)
                                                                         : Kivra::Image();
}

}  // namespace accessibility_plugin
