// What the application object remembers of each document until it closes.
#include "core/application.h"
#include "core/highlights.h"
#include "engine/content/content_mgr.h"
#include "engine/table/table_editor_mgr.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "platform/interface/arrays.h"
#include "platform/interface/document.h"
#include "platform/interface/holders.h"
#include "platform/interface/page.h"
#include "ui/checker/accessibility_check.h"
#include "ui/content/element_finder.h"
#include "ui/order/reading_order_tool_handler.h"
#include "ui/tags/tag_panel.h"

namespace accessibility_plugin {

namespace {

/// Has the host take up the changed objects of a page, and its text with them.
void FlushPage(QN_Document* document, int pageIndex) {
  QN_Page* page = DocumentGetPage(document, pageIndex);
  if (!page) return;
  HostHolder<PtrArrayDestroy> pages(PtrArrayNew());
  PtrArrayAdd(pages, PageGetPDFPage(page));
  PageRefreshContent(page, pages);
  if (QN_PageAux* text = PageAuxGet(document, pageIndex, 0)) PageAuxUpdate(text);
}

}  // namespace

uint32_t CAccessibilityApp::UpdateFormTagState(uint32_t state, QN_Document* document, bool store) {
  if (state > kFormFieldsTagged) return 0;
  if (store) formTagStates_[document] = state;
  const auto stored = formTagStates_.find(document);
  return stored == formTagStates_.end() ? kFormFieldsUnknown : stored->second;
}

void CAccessibilityApp::MarkPageModified(QPD_Document* document, int pageIndex) {
  modifiedPages_[document].insert(pageIndex);
}

void CAccessibilityApp::FlushModifiedPages(QN_Document* document) {
  if (!document) return;
  // Taken out first: writing a page may report further changes.
  const auto entry = modifiedPages_.extract(DocumentGetPDFDocument(document));
  if (!entry) return;
  for (const int pageIndex : entry.mapped()) FlushPage(document, pageIndex);
}

void CAccessibilityApp::UpdatePageState(QN_Document* document, int pageIndex, int count, bool inserted) {
  const auto entry = modifiedPages_.find(DocumentGetPDFDocument(document));
  if (entry == modifiedPages_.end()) return;
  const std::set<int> marked = entry->second;
  for (auto page = marked.lower_bound(pageIndex); page != marked.end(); ++page) {
    entry->second.insert(inserted ? *page + count : *page - count);
  }
}

void CAccessibilityApp::ForgetDocument(QN_Document* document) {
  QPD_Document* pdfDocument = DocumentGetPDFDocument(document);
  if (check_) check_->ForgetDocument(document);
  formTagStates_.erase(document);
  modifiedPages_.erase(pdfDocument);
  highlightRegistry.documents.erase(document);
  themeListeners_.Unsubscribe(pdfDocument, nullptr);
  if (lumarch::IPDF_TableEditorMgr* tables = lumarch::GetTableEditorMgr()) tables->ReleaseDocument(pdfDocument);
  if (lumarch::IPDF_ContentMgr* content = lumarch::GetContentMgr()) content->RemoveDocContent(pdfDocument);
  if (const auto finder = GetElementFinder()) {
    finder->Show(false);
    finder->wasVisible = false;
  }
  readingOrderTool_->ForgetDocument(document);
  tagPanel_->RemoveView(pdfDocument);
  lumarch::GetTagTreeManager().ReleaseTagTree(pdfDocument);
}

}  // namespace accessibility_plugin
