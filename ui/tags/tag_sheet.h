// What the Tags panel tells the property sheet.
#pragma once

#include "core/application.h"
#include "ui/properties/property_sheet_request.h"

namespace accessibility_plugin {

/// About its tag page. Nothing happens while there is no sheet.
inline void NotifyPropertySheet(PropertySheetRequest::Kind kind) {
  theApp.ShowPropertySheet({kind, PropertySheetRequest::kTagsPanel});
}

}  // namespace accessibility_plugin
