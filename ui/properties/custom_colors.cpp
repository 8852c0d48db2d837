/*
 * Keeps the user's own colours for the colour dialog in the preferences, as one binary block.
 */
#include "ui/properties/custom_colors.h"

#include <cstring>
#include <memory>

#include "platform/interface/preferences.h"

namespace accessibility_plugin {

namespace {

constexpr char16_t kSection[] = u"GlobalData";
constexpr char16_t kKey[] = u"ColorPanelCusSave";

}  // namespace

CustomColors LoadColorPanelCustomColors() {
  CustomColors colors;
  colors.fill(RGB(255, 255, 255));
  void* stored = nullptr;
  uint32_t size = 0;
  const bool isThere = PreferencesGetBinary(kSection, kKey, &stored, &size);
  // Takes over the stored bytes, so they are freed even when they are not used.
  const std::unique_ptr<char[]> bytes(static_cast<char*>(stored));
  // Without an entry of exactly this size, all colours stay white.
  if (isThere && size == sizeof colors) std::memcpy(colors.data(), bytes.get(), size);
  return colors;
}

void SaveColorPanelCustomColors(const CustomColors& colors) {
  PreferencesSetBinary(kSection, kKey, colors.data(), sizeof colors);
}

}  // namespace accessibility_plugin
