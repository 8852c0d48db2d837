#include "ui/content/element_finder_tool.h"

#include "core/application.h"
#include "platform/interface/records.h"
#include "ui/content/element_finder.h"

namespace accessibility_plugin {

bool CElementFinderTool::OnMouseMove(QN_PageView*, IntPoint) {
  if (const auto finder = theApp.GetElementFinder()) finder->RestoreTool();
  return false;
}

void CElementFinderTool::OnRegister(_qn_tool_callbacks_& record) {
  // The user cannot pick this tool: the finder makes it the active one.
  record.isAvailable = nullptr;
}

}  // namespace accessibility_plugin
