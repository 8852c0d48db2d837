#include "ui/content/element_finder_tool.h"

#include "core/application.h"
#include "ui/content/element_finder.h"

namespace accessibility_plugin {

bool CElementFinderTool::OnMouseMove(QN_PageView*, IntPoint) {
  if (const auto finder = theApp.GetElementFinder()) finder->RestoreTool();
  return false;
}

}  // namespace accessibility_plugin
