// The Order panel, which shows the reading order of a document.
#pragma once

#include <memory>

#include "common/panels/panel_tool_handler.h"
#include "ui/order/order_panel_view.h"

namespace accessibility_plugin {

/// The handler of the panel. Its views hear of changes through `order_changes.h`.
class CReadingOrderPanelToolHandler : public CPanelToolHandler<COrderPanelView> {
 public:
  static constexpr char kCommand[] = "ShowHideOrder";

  CReadingOrderPanelToolHandler();

  static bool IsShown(QN_Document* document);

  // These refresh the view when there is one. They make none.
  uint32_t RefreshDocument(QN_Document* document) override;
  void SelectItems(QN_Document* document, const SelectedItems& items);

 private:
  std::shared_ptr<IPanelView> MakeView(QPD_Document* document, HWND parent) override;
};

}  // namespace accessibility_plugin
