// The Tags panel is not part of this build: it is listed without a view, and structure changes have no listener here.
#include "ui/tags/tag_panel.h"

namespace accessibility_plugin {

bool CTagPanelToolHandler::Register() {
  RegisterWithoutView("ShowHideTags");
  return true;
}
std::shared_ptr<CTagPanelView> CTagPanelToolHandler::FindView(QPD_Document*) { return nullptr; }

std::shared_ptr<lumarch::ITagEventHandler> CreateTagEventHandler() { return nullptr; }

}  // namespace accessibility_plugin
