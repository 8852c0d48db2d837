#include "extension/service_entries.h"

#include <iterator>

#include "common/document_access.h"
#include "core/application.h"
#include "engine/check/document_fixes.h"
#include "engine/content/content_mgr.h"
#include "engine/order/order.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "extension/page_region.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "platform/interface/view.h"
#include "ui/checker/accessibility_auto_tag.h"
#include "ui/checker/check_panel.h"
#include "ui/content/content_panel.h"
#include "ui/export/export.h"
#include "ui/order/order_panel.h"
#include "ui/tags/tag_panel.h"

namespace accessibility_plugin {

namespace {

/// Refills a panel whose rows stand for a model that was dropped.
void RenewRows(IPanelToolHandler* panel, QPD_Document* document) {
  if (QN_Document* shown = panel ? FindShownDocument(document) : nullptr) panel->RefreshDocument(shown);
}

}  // namespace

QPD_StructTree* ExtGetStructTreeHandle(QPD_Document* document, bool create) {
  return ExtGetStructTreeHandleEx(document, create, true);
}

QPD_StructTree* ExtGetStructTreeHandleEx(QPD_Document* document, bool create, bool option) {
  if (!FindShownDocument(document)) return nullptr;
  const auto tree = lumarch::GetTagTreeManager().GetTagTree(document, create, option);
  return tree ? tree->GetStructTreeHandle() : nullptr;
}

void ExtReleaseTagTree(QPD_Document* document) {
  lumarch::GetTagTreeManager().ReleaseTagTree(document);
  RenewRows(theApp.GetTagPanel(), document);
}

void ExtClearDocumentStructure(QPD_Document* document) {
  if (!FindShownDocument(document)) return;
  ForgetPageParts(document);
  lumarch::GetContentMgr().RemoveDocContent(document);
  RenewRows(theApp.GetContentPanel(), document);
  CReadingOrderPanelToolHandler* panel = theApp.GetOrderPanel();
  if (const auto view = panel ? panel->FindView(document) : nullptr) view->ClearDocumentStructure();
}

bool ExtAutoTagDocument(QPD_Document* document) {
  return FindShownDocument(document) && theApp.GetAutoTag()->AutoTagWithProgress(document);
}

void ExtRetagSelectionWithLinks(QN_PageView* pageView, QPD_TextPage* textPage, QS_IntArray* starts, QS_IntArray* ends,
                                QPD_Annot* link) {
  QPD_Document* document = DocumentGetPDFDocument(PageViewGetDocument(pageView));
  if (lumarch::IPDF_Order* order = document ? GetDocumentOrder(document) : nullptr)
    order->RetagSelectionWithLinks(PageViewGetPageIndex(pageView), textPage, starts, ends, link);
}

bool ExtApplyFix(QPD_Document* document, int32_t rule, void* argument) {
  return FindShownDocument(document) && lumarch::ApplyFix(document, rule, argument);
}

bool ExtExportDocument(uint32_t kind) {
  const bool isXml = kind == static_cast<uint32_t>(lumarch::ExportKind::kXml);
  return ExportDocument(isXml ? lumarch::ExportKind::kXml : lumarch::ExportKind::kAccessibleText);
}

bool ExtSetAppFlag(bool follow) { return theApp.SetAnnotationTracking(follow); }

int32_t ExtRefreshPanel(uint32_t panel) {
  constexpr int32_t kNothingRefreshed = 1;
  IPanelToolHandler* const handlers[] = {theApp.GetTagPanel(), theApp.GetContentPanel(), theApp.GetOrderPanel()};
  QN_Document* document = AppGetActiveDocument();
  if (!document || panel >= std::size(handlers) || !handlers[panel]) return kNothingRefreshed;
  return static_cast<int32_t>(handlers[panel]->RefreshDocument(document));
}

void ExtRefreshCheckRule(QPD_Document* document, uint32_t rule) {
  CCheckPanelToolHandler* panel = FindShownDocument(document) ? theApp.GetCheckPanel() : nullptr;
  if (const auto view = panel ? panel->FindView(document) : nullptr) view->RefreshRuleState(rule);
}

}  // namespace accessibility_plugin
