// The Tags panel, which shows the structure of a document.
#pragma once

#include <memory>

#include "common/panels/panel_tool_handler.h"
#include "ui/tags/tag_panel_view.h"

namespace accessibility_plugin {

class CTagPanelToolHandler : public CPanelToolHandler<CTagPanelView> {
 public:
  static constexpr char kCommand[] = "ShowHideTags";

  CTagPanelToolHandler();

  /// Reads the structure anew, which may have other node objects now. 1 for null, 2 when there is no view, since this
  /// makes none.
  uint32_t RefreshDocument(QN_Document* document) override;
  /// Updates the rows of a page whose objects have changed, maybe without the engine.
  void RefreshPage(QPD_Document* document, int pageIndex);

 private:
  std::shared_ptr<IPanelView> MakeView(QPD_Document* document, HWND parent) override;
};

}  // namespace accessibility_plugin
