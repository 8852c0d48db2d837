// What the Tags panel tells the property sheet.
#pragma once

#include "core/application.h"
#include "ui/properties/property_sheet_request.h"

namespace accessibility_plugin {

/// Tells the property sheet something about its tag page. Does nothing while there is no sheet.
inline void NotifyPropertySheet(PropertySheetRequest::Kind kind) {
  theApp.ShowPropertySheet({kind, PropertySheetRequest::kTagsPanel});
}

}  // namespace accessibility_plugin
