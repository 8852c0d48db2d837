/*
 * Connects the Order panel to the panel framework: it supplies the labels, makes a view for a
 * document on request and passes refreshes and selections on to it.
 */
#include "ui/order/order_panel.h"

#include "platform/interface/document.h"
#include "platform/interface/panel_manager.h"
#include "ui/order/order_changes.h"

namespace accessibility_plugin {

namespace {

constexpr PanelLabels kLabels = {
    .command = CReadingOrderPanelToolHandler::kCommand,
    .title = u"IDS_STRING_ORDER_PANEL",
    .description = u"IDS_STRING_ORDER_PANELTIP",
    .menuText = u"IDS_STR_ORDER_PANEL_MENU",
    .icons = {u"left_panel_order_16", u"left_panel_order_24", u"left_panel_order_32"},
};

}  // namespace

CReadingOrderPanelToolHandler::CReadingOrderPanelToolHandler() : CPanelToolHandler(kLabels) {}

std::shared_ptr<IPanelView> CReadingOrderPanelToolHandler::MakeView(QPD_Document* document, HWND parent) {
  return std::make_shared<COrderPanelView>(document, parent);
}

bool CReadingOrderPanelToolHandler::IsShown(QN_Document* document) {
  // The panel manager of the document's own frame is asked, so the answer holds for that window
  // and needs no view.
  return !PanelManagerIsPanelHidden(PanelManagerFromFrame(DocumentGetFrame(document)), kCommand);
}

uint32_t CReadingOrderPanelToolHandler::RefreshDocument(QN_Document* document) {
  // The refresh takes the way of the change notes instead of calling the view, so several requests
  // during one edit end in a single rebuild.
  NoteOrderOfDocumentChanged(document);
  return 0;
}

void CReadingOrderPanelToolHandler::SelectItems(QN_Document* document, const SelectedItems& items) {
  // Without a view the selection is dropped, not kept for a view made later.
  if (const auto view = FindView(DocumentGetPDFDocument(document))) view->SelectItems(items);
}

}  // namespace accessibility_plugin
