// What the Content panel tells the property sheet.
#pragma once

#include "core/application.h"
#include "ui/properties/property_sheet_request.h"

namespace accessibility_plugin {

/// Tells the property sheet something about its content page. Does nothing while there is no sheet.
inline void NotifyContentPage(PropertySheetRequest::Kind kind) {
  theApp.ShowPropertySheet({kind, PropertySheetRequest::kContentPanel});
}

/// Brings the sheet up with the panel's selection in it, and gives it the focus.
inline void OpenContentProperties() {
  for (const auto kind : {PropertySheetRequest::kDrop, PropertySheetRequest::kShow, PropertySheetRequest::kUpdate}) {
    theApp.ShowPropertySheet({.kind = kind, .source = PropertySheetRequest::kContentPanel, .setFocus = true});
  }
}

}  // namespace accessibility_plugin
