// Events of a document's pages and of what stands on them.
#pragma once

#include "platform/interface/types.h"

namespace accessibility_plugin {

void RegisterPageEvents();

/// False while the plug-in has a page painted anew after a change of its own. Changes that are reported for page views
/// are ignored meanwhile.
extern bool pageViewSyncEnabled;

/// Tells all panels that quote the page's content, or have something selected on it, that it is different now.
void RefreshPanelsOfPage(QN_Document* document, int pageIndex);

}  // namespace accessibility_plugin
