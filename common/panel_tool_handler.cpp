/*
 * Removes a panel from the host at most once, and registers panels that have nothing but a name.
 */
#include "common/panel_tool_handler.h"

#include <utility>

#include "platform/interface/application.h"
#include "platform/interface/records.h"

namespace accessibility_plugin {

bool IPanelToolHandler::Unregister() {
  if (QN_Panel* panel = std::exchange(panel_, nullptr)) AppUnregisterPanel(panel);
  return true;
}

void IPanelToolHandler::RegisterWithoutView(const char* name) {
  _qn_panel_callbacks_ record;
  // The name itself is the client data and is not copied here, so it must outlive the
  // registration.
  record.clientData = const_cast<char*>(name);
  record.name = [](void* clientData) { return static_cast<const char*>(clientData); };
  panel_ = AppRegisterPanel(&record);
}

}  // namespace accessibility_plugin
