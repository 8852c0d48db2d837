// What this plug-in offers to other plug-ins of the host, see platform/interface/extension_entries.h.
#pragma once

namespace accessibility_plugin {

/// Publishes the function table. False, and no entry is set, when the host refuses it.
bool ExportExtensionTable();

/// Forgets the listeners of other plug-ins and frees what they were given, while the host is still there.
void ReleaseExtensions();

}  // namespace accessibility_plugin
