// The property sheet is not part of this build: requests to it have no effect.
#include "ui/properties/property_sheet.h"

namespace accessibility_plugin {

std::shared_ptr<CDlgPropertySheet> CreatePropertySheet(QN_Window*, bool) { return nullptr; }

}  // namespace accessibility_plugin
