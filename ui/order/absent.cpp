// What this build leaves out of the reading order: its tools are registered, but can never be chosen, its panel is
// listed without a view, and its dialog is not there.
#include "common/drawing/highlight_drawing.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "platform/interface/view.h"
#include "ui/order/order_panel.h"
#include "ui/order/reading_order_area_tool_handler.h"
#include "ui/order/reading_order_dialog.h"
#include "ui/order/reading_order_tool_handler.h"

namespace accessibility_plugin {

void CReadingOrderToolHandler::SaveChangedSettings() {}
void CReadingOrderToolHandler::ClearSelection() {}
void CReadingOrderToolHandler::RefreshDialogState() {}
void CReadingOrderToolHandler::SetPageItemBoxes(QN_PageView*, const std::map<int, FloatRect>&) {}
void CReadingOrderToolHandler::SetShapeBoxes(QN_PageView*, Boxes) {}
void CReadingOrderToolHandler::SetLabelBoxes(QN_PageView*, Boxes) {}

void CReadingOrderAreaToolHandler::ClearAreas() {}
bool CReadingOrderAreaToolHandler::AreaCommandEnabled(int) { return false; }
void CReadingOrderAreaToolHandler::RunAreaCommand(int) {}

bool CReadingOrderPanelToolHandler::Register() {
  RegisterWithoutView("ShowHideOrder");
  return true;
}
uint32_t CReadingOrderPanelToolHandler::RefreshDocument(QN_Document*) { return 0; }
void CReadingOrderPanelToolHandler::RefreshView(QN_Document*, int) {}
COrderPanelView* CReadingOrderPanelToolHandler::FindOrderPanelView(QPD_Document*, bool) { return nullptr; }

void ShowReadingOrderDialog(bool) {}
bool HasReadingOrderDialog() { return false; }
std::shared_ptr<CDlgReadingOrder> CreateReadingOrderDialog(QN_Window*) { return nullptr; }

bool DrawReadingOrderOverlay(QN_DocView* view, HDC deviceContext) {
  // Without a reading order only the highlights are left to draw.
  if (!view || DocumentIsEditLocked(DocViewGetDocument(view))) return false;
  DrawContentHighlights(view, deviceContext);
  return true;
}

}  // namespace accessibility_plugin
