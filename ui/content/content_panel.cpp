/*
 * Gives the Content panel its command name, labels and icons, makes the view that shows one
 * document, and on a refresh finds that document's view and has it rebuild its rows.
 */
#include "ui/content/content_panel.h"

#include "platform/interface/document.h"

namespace accessibility_plugin {

namespace {

constexpr PanelLabels kLabels = {
    .command = CContentPanelToolHandler::kCommand,
    .title = u"IDS_STR_CONTENT_TITLE",
    .description = u"IDS_STR_CONTENT_TOOLTIP",
    .menuText = u"IDS_STR_CONTENT_PANEL_MENU",
    .icons = {u"left_panel_content_16", u"left_panel_content_24", u"left_panel_content_32"},
};

// kNoView has all 32 bits set, so a caller that reads the result as signed sees -1.
enum RefreshResult : uint32_t { kRefreshed = 0, kNoView = 0xFFFFFFFF };

}  // namespace

CContentPanelToolHandler::CContentPanelToolHandler() : CPanelToolHandler(kLabels) {}

std::shared_ptr<IPanelView> CContentPanelToolHandler::MakeView(QPD_Document* document, HWND parent) {
  return std::make_shared<CContentPanelView>(document, parent);
}

uint32_t CContentPanelToolHandler::RefreshDocument(QN_Document* document) {
  const auto view = FindView(DocumentGetPDFDocument(document));
  if (!view) return kNoView;
  view->RebuildTree();
  return kRefreshed;
}

}  // namespace accessibility_plugin
