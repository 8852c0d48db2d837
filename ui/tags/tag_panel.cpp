/*
 * Gives the shared panel handler the labels and the kind of view for the Tags panel, and passes
 * refreshes on to the view that a document already has. A whole document is refreshed by
 * rebuilding its rows, a single page by updating only the rows that quote its content.
 */
#include "ui/tags/tag_panel.h"

#include "platform/interface/document.h"

namespace accessibility_plugin {

namespace {

constexpr PanelLabels kLabels = {
    .command = CTagPanelToolHandler::kCommand,
    .title = u"IDS_STR_TAGS_FILE",
    .description = u"IDS_STR_TAGS_PANEL_TIPS",
    .menuText = u"IDS_STR_TAGS_PANEL_MENU",
    .icons = {u"left_panel_tags_16", u"left_panel_tags_24", u"left_panel_tags_32"},
};

enum RefreshResult : uint32_t { kRefreshed = 0, kNoDocument = 1, kNoView = 2 };

}  // namespace

CTagPanelToolHandler::CTagPanelToolHandler() : CPanelToolHandler(kLabels) {}

std::shared_ptr<IPanelView> CTagPanelToolHandler::MakeView(QPD_Document* document, HWND parent) {
  return std::make_shared<CTagPanelView>(document, parent);
}

uint32_t CTagPanelToolHandler::RefreshDocument(QN_Document* document) {
  if (!document) return kNoDocument;
  // Views are looked up by the PDF document, so the outer document is converted first.
  const auto view = FindView(DocumentGetPDFDocument(document));
  if (!view) return kNoView;
  view->RebuildTree();
  return kRefreshed;
}

void CTagPanelToolHandler::RefreshPage(QPD_Document* document, int pageIndex) {
  if (const auto view = FindView(document)) view->UpdateItemsOfPage(pageIndex);
}

}  // namespace accessibility_plugin
