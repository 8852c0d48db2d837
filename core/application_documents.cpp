// What the application object remembers of each document until it closes.
#include <set>
#include <utility>

#include "common/document_access.h"
#include "core/application.h"
#include "engine/document/document_record.h"
#include "platform/interface/document.h"
#include "platform/interface/page.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_object.h"
#include "ui/content/element_finder.h"
#include "ui/content/element_finder_tool.h"
#include "ui/order/reading_order_area_tool_handler.h"
#include "ui/order/reading_order_tool_handler.h"
#include "ui/table/table_editor_tool_handler.h"

namespace accessibility_plugin {

using lumarch::DocumentRecord;

namespace {

struct DocumentChanges {
  FormTagState formTagState = kFormFieldsUnknown;
  /// Object numbers of the pages whose objects the engine changed.
  std::set<uint32_t> modifiedPages;
};

/// Makes the host take up the changed objects of a page, and its text with them.
void FlushPage(QN_Document* document, int pageIndex) {
  if (!RefreshPageContent(document, pageIndex)) return;
  if (QN_PageAux* text = PageAuxGet(document, pageIndex, 0)) PageAuxUpdate(text);
}

}  // namespace

void CAccessibilityApp::UpdateFormTagState(FormTagState state, QN_Document* document) {
  DocumentRecord::Of(DocumentGetPDFDocument(document)).Part<DocumentChanges>().formTagState = state;
}

FormTagState CAccessibilityApp::GetFormTagState(QN_Document* document) const {
  const DocumentChanges* changes = lumarch::FindDocumentPart<DocumentChanges>(DocumentGetPDFDocument(document));
  return changes ? changes->formTagState : kFormFieldsUnknown;
}

void CAccessibilityApp::MarkPageModified(QPD_Document* document, int pageIndex) {
  QPD_Dictionary* page = PDFDocumentGetPage(document, pageIndex);
  if (page)
    DocumentRecord::Of(document).Part<DocumentChanges>().modifiedPages.insert(PDFObjectGetObjNum(AsObject(page)));
}

void CAccessibilityApp::FlushModifiedPages(QN_Document* document) {
  QPD_Document* pdfDocument = DocumentGetPDFDocument(document);
  DocumentChanges* changes = lumarch::FindDocumentPart<DocumentChanges>(pdfDocument);
  if (!changes) return;
  // The set is emptied before the pages are written, which may report further changes.
  for (const uint32_t page : std::exchange(changes->modifiedPages, {})) {
    FlushPage(document, PDFDocumentGetPageIndex(pdfDocument, page));
  }
}

void CAccessibilityApp::ForgetDocument(QN_Document* document) {
  if (const auto finder = GetElementFinder()) finder->OnDocumentClosing(document);
  for (IToolHandler* tool : std::initializer_list<IToolHandler*>{readingOrderTool_.get(), areaTool_.get(),
                                                                 tableEditorTool_.get(), finderTool_.get()}) {
    tool->ForgetDocument(document);
  }
  DocumentRecord::Drop(DocumentGetPDFDocument(document));
}

}  // namespace accessibility_plugin
