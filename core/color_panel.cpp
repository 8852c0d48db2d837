/*
 * Shows the colour panel under the library's MFC state and holds one shared set of mixed colours,
 * filled from the preferences on first use.
 */
#include "core/color_panel.h"

#include <cstring>
#include <memory>

#include "platform/interface/preferences.h"
#include "platform/windows/mfc.h"
#include "ui/properties/color_panel.h"

namespace accessibility_plugin {

std::optional<ColorChoice> CGeneralUtils::ShowColorPanel(HWND parent, const RECT& anchor, const ColorChoice& current,
                                                         bool offerNone) {
  AFX_MAINTAIN_STATE2 state;
  return RunColorPanel(parent, anchor, current, offerNone);
}

CustomColors& GetColorPanelCustomColors() {
  static CustomColors colors = [] {
    CustomColors result;
    result.fill(RGB(255, 255, 255));
    LoadColorPanelCustomColors(result);
    return result;
  }();
  return colors;
}

void LoadColorPanelCustomColors(CustomColors& colors) {
  void* stored = nullptr;
  uint32_t size = 0;
  const bool isThere = PreferencesGetBinary(u"GlobalData", u"ColorPanelCusSave", &stored, &size);
  // Takes over the stored buffer before the size is tested, so it is freed also when it is
  // rejected; null does no harm.
  const std::unique_ptr<char[]> bytes(static_cast<char*>(stored));
  // Only a block of exactly 16 × 4 = 64 bytes is copied.
  if (isThere && size == sizeof(colors)) std::memcpy(colors.data(), bytes.get(), size);
}

}  // namespace accessibility_plugin
