/*
 * Gives a tool back to the host at most once, and can create one whose availability callback
 * always answers 0, so the user cannot pick it.
 */
#include "common/page_tools/tool_handler.h"

#include <utility>

#include "platform/interface/records.h"
#include "platform/interface/tool.h"

namespace accessibility_plugin {

bool IToolHandler::Unregister() {
  if (QN_Tool* tool = std::exchange(tool_, nullptr)) ToolDestroy(tool);
  return true;
}

void IToolHandler::MakeUnavailable(const char* name) {
  _qn_tool_callbacks_ record;
  record.clientData = this;
  record.isAvailable = [](void*) { return 0; };
  tool_ = ToolNew(name, &record);
}

}  // namespace accessibility_plugin
