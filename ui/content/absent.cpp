// What this build leaves out of page content: the panel is listed without a view, and there is no element finder.
#include "ui/content/content_panel.h"
#include "ui/content/element_finder.h"

namespace accessibility_plugin {

bool CContentPanelToolHandler::Register() {
  RegisterWithoutView("ShowHideAccContent");
  return true;
}
uint32_t CContentPanelToolHandler::RefreshDocument(QN_Document*) { return 0; }
CContentPanelView* CContentPanelToolHandler::GetContentPanelView(QPD_Document*, bool) { return nullptr; }

std::shared_ptr<CDlg_ElementFinder> CreateElementFinder() { return nullptr; }

}  // namespace accessibility_plugin
