// What this plug-in offers to other plug-ins of the host.
#pragma once

#include <memory>

#include "engine/tagtree/tag_event_handler.h"
#include "platform/interface/types.h"

namespace accessibility_plugin {

/// Sets the entries of the plug-in's own function table. An entry that this build does not have stays empty.
void SetExtensionEntries(QN_HFT* table);

/// Passes structure changes on to the listeners of other plug-ins; null while this build has no such listeners.
std::shared_ptr<lumarch::ITagEventHandler> CreateExtensionsTagHandler();

}  // namespace accessibility_plugin
