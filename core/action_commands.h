// The commands that the host's action sequences can run.
#pragma once

#include <vector>

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// Registers the commands and returns them. Release each with `AppExtReleaseActionCommand`.
std::vector<QN_ActionCommand*> RegisterActionCommands();

}  // namespace accessibility_plugin
