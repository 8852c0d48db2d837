// The Content panel, which shows the marked content of each page.
#pragma once

#include <memory>

#include "common/panels/panel_tool_handler.h"
#include "ui/content/content_panel_view.h"

namespace accessibility_plugin {

class CContentPanelToolHandler : public CPanelToolHandler<CContentPanelView> {
 public:
  static constexpr char kCommand[] = "ShowHideAccContent";

  CContentPanelToolHandler();

  /// Makes the rows of the document's view anew. -1 when there is no view, since this makes none.
  uint32_t RefreshDocument(QN_Document* document) override;

 private:
  std::shared_ptr<IPanelView> MakeView(QPD_Document* document, HWND parent) override;
};

}  // namespace accessibility_plugin
