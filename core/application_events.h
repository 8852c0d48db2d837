// Events of the application as a whole and of its windows.
#pragma once

namespace accessibility_plugin {

void RegisterApplicationEvents();

}  // namespace accessibility_plugin
