// What this build leaves out of the services for other plug-ins.
#include "extension/extensions.h"

namespace accessibility_plugin {

std::shared_ptr<lumarch::ITagEventHandler> CreateExtensionsTagHandler() { return nullptr; }

}  // namespace accessibility_plugin
