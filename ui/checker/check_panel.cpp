/*
 * Describes the checker panel to the shared tool handler, with its command, texts and icons in
 * three sizes, and makes a new view for the document and parent window it is given.
 */
#include "ui/checker/check_panel.h"

namespace accessibility_plugin {

CCheckPanelToolHandler::CCheckPanelToolHandler()
    : CPanelToolHandler({.command = kCommand,
                         .title = u"IDS_STR_CHECK_PANEL_TITTLE",
                         .description = u"IDS_STR_CHECKER_PANEL_TIPS",
                         .menuText = u"IDS_STR_CHECK_PANEL_MENU",
                         .icons = {u"left_panel_accessibility_check_16", u"left_panel_accessibility_check_24",
                                   u"left_panel_accessibility_check_32"}}) {}

std::shared_ptr<IPanelView> CCheckPanelToolHandler::MakeView(QPD_Document* document, HWND parent) {
  return std::make_shared<CCheckPanelView>(document, parent);
}

}  // namespace accessibility_plugin
