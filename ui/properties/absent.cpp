// The property sheet is not part of this build: requests to it have no effect. Nor is there a pop-up with colours:
// nobody can change one.
#include "ui/properties/color_panel.h"
#include "ui/properties/property_sheet.h"

namespace accessibility_plugin {

std::shared_ptr<CDlgPropertySheet> CreatePropertySheet(QN_Window*, bool) { return nullptr; }

std::optional<ColorChoice> RunColorPanel(HWND, const RECT&, const ColorChoice&, bool) { return std::nullopt; }

}  // namespace accessibility_plugin
