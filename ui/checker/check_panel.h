// The panel that shows what a check found.
#pragma once

#include "common/panels/panel_tool_handler.h"
#include "ui/checker/check_panel_view.h"

namespace accessibility_plugin {

class CCheckPanelToolHandler : public CPanelToolHandler<CCheckPanelView> {
 public:
  static constexpr char kCommand[] = "ShowHideAccChecker";
  CCheckPanelToolHandler();

 protected:
  std::shared_ptr<IPanelView> MakeView(QPD_Document* document, HWND parent) override;
};

}  // namespace accessibility_plugin
