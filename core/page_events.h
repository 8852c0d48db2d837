// Events of a document's pages and of what stands on them.
#pragma once

namespace accessibility_plugin {

void RegisterPageEvents();

/// Cleared while the plug-in itself has a page painted anew after a change that it knows of already: changes reported
/// for page views are ignored meanwhile.
extern bool pageViewSyncEnabled;

}  // namespace accessibility_plugin
