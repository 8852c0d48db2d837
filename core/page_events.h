// Events of a document's pages and of what stands on them.
#pragma once

#include "platform/interface/types.h"

namespace accessibility_plugin {

void RegisterPageEvents();

/// Cleared while the plug-in itself has a page painted anew after a change that it knows of already: changes reported
/// for page views are ignored meanwhile.
extern bool pageViewSyncEnabled;

/// The content of the page is different: tells all that quote it or have selected something on it.
void RefreshPanelsOfPage(QN_Document* document, int pageIndex);

}  // namespace accessibility_plugin
