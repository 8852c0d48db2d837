/*
 * Answers questions about a PDF document with the help of the editor's document that shows it,
 * which FindShownDocument looks up anew in each call. Changes of content take two steps:
 * NotifyPageContentChanged only marks a page, and the marked pages are written when they are
 * flushed, as ReloadParsedPages does before it reads again. RefreshPage brings text, view and
 * panels up to date after a change.
 */
#include "core/provider.h"

#include "common/document_access.h"
#include "common/drawing/page_views.h"
#include "common/private_file.h"
#include "common/translation.h"
#include "core/application.h"
#include "core/page_events.h"
#include "engine/content/content_label.h"
#include "engine/content/content_mgr.h"
#include "platform/interface/annotation.h"
#include "platform/interface/application.h"
#include "platform/interface/arrays.h"
#include "platform/interface/document.h"
#include "platform/interface/page.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/text_page.h"
#include "platform/interface/view.h"
#include "ui/order/item_boxes.h"

namespace accessibility_plugin {

namespace {

QN_Page* FindOpenPage(QPD_Document* document, int pageIndex) {
  return DocumentGetPage(FindShownDocument(document), pageIndex);
}

/// Reads the page's text again from its objects, which have changed.
void RefreshPageText(QN_Document* document, int pageIndex) {
  QN_PageAux* page = PageAuxGet(document, pageIndex, 1);
  QPD_TextPage* text = page ? DocumentGetTextPage(document, pageIndex, 1) : nullptr;
  // Text that has not been parsed yet needs no update, as there is no older reading to replace.
  if (text && PDFTextPageIsParsed(text)) PageAuxUpdate(page);
}

std::u16string MakeContentLabel(int kind) {
  switch (kind) {
    case lumarch::kPathLabel:
      return Translate(u"IDS_STR_PATH");
    case lumarch::kShadingLabel:
      return Translate(u"IDS_STRI_SHADING");
    case lumarch::kImageLabel:
      // Three translated texts, joined by spaces into one label.
      return Translate(u"IDS_STR_IMG") + u" " + Translate(u"IDS_STR_IMG_H") + u" " + Translate(u"IDS_STR_IMG_W");
    case lumarch::kContainerLabel:
      return Translate(u"IDS_STR_CONTAINER");
    case lumarch::kFormLabel:
    case lumarch::kOtherFormLabel:
      return Translate(u"IDS_STR_FORM");
    case lumarch::kTextLabel:
      return Translate(u"IDS_STR_TEXT");
    case lumarch::kAnnotationsLabel:
      return Translate(u"IDS_STR_ANNOTIONS");
  }
  // An unknown kind gets an empty label, which GetContentLabel keeps like any other.
  return {};
}

}  // namespace

QPD_Page* CAccessibilityProvider::GetPage(QPD_Document* document, int pageIndex) {
  return PageGetPDFPage(FindOpenPage(document, pageIndex));
}

QPD_AnnotList* CAccessibilityProvider::GetPageAnnotList(QPD_Document* document, int pageIndex) {
  return PageGetAnnotList(FindOpenPage(document, pageIndex));
}

// The second argument plays no part, since a form belongs to the document and not to a page.
QPD_InteractiveForm* CAccessibilityProvider::GetInteractiveForm(QPD_Document* document, int) {
  return DocHelperGetInteractiveForm(DocumentGetDocHelper(FindShownDocument(document)));
}

QPD_Annot* CAccessibilityProvider::GetAnnot(QPD_Document* document, int pageIndex, QPD_Dictionary* annotDict) {
  return AnnotGetPDFAnnot(PageGetAnnot(FindOpenPage(document, pageIndex), annotDict));
}

std::u16string CAccessibilityProvider::GetDocumentFileName(QPD_Document* document) {
  QN_Document* shown = FindShownDocument(document);
  if (!shown) return {};
  const std::u16string path = HostText(DocumentGetFilePath, shown);
  // For "/a/b.pdf" the last separator is at 2, and the name starts at 3. Without a separator rfind
  // gives npos, which becomes 0 when 1 is added, so the whole text is the name.
  return path.substr(path.rfind(GetPathSeparator()) + 1);
}

bool CAccessibilityProvider::NotifyPageContentChanged(QPD_Document* document, int pageIndex) {
  QN_Document* shown = FindShownDocument(document);
  // Nobody would write a page of a document that is not shown, so the engine does it.
  if (!shown) return false;
  // A page may change many times before somebody reads its content from the file. It is written only then.
  theApp.MarkPageModified(document, pageIndex);
  // True tells the caller that the application has taken over the writing of the page.
  return true;
}

// Needs a current view of the document and does nothing without one. If the page has no page view
// there, only the redraw is left out.
void CAccessibilityProvider::RefreshPage(QPD_Document* document, int pageIndex, bool notify) {
  QN_Document* shown = FindShownDocument(document);
  QN_DocView* view = DocumentGetCurrentView(shown);
  if (!view) return;
  DocViewRefresh(view);
  RefreshPageText(shown, pageIndex);
  QN_Page* page = DocumentGetPage(shown, pageIndex);
  if (QN_PageView* pageView = PageGetPageView(page, view)) {
    // With `notify` false, OnPageViewContentChanged ignores what the redraw reports. The flag is
    // global, so it has to be set back right after the redraw, or later changes by the user would
    // be missed too.
    pageViewSyncEnabled = notify;
    PageViewRedraw(pageView, 0, 0, 0);
    pageViewSyncEnabled = true;
  }
  DocumentSetChanged(shown);
  // Done here in any case, because the muted handler does not refresh the panels.
  RefreshPanelsOfPage(shown, pageIndex);
}

std::u16string CAccessibilityProvider::GetContentLabel(int kind) {
  static std::map<int, std::u16string> labels;
  // Each kind is translated once and kept for the process, so a label does not follow a later
  // change of language.
  const auto [label, isNew] = labels.try_emplace(kind);
  if (isNew) label->second = MakeContentLabel(kind);
  return label->second;
}

bool CAccessibilityProvider::MovePage(QPD_Document* document, int destination, uint16_t pageIndex) {
  QN_Document* shown = FindShownDocument(document);
  if (!shown) return false;
  // The host takes a list of pages, so the single index is wrapped in one. Its entries are words,
  // which is why `pageIndex` has 16 bits.
  HostHolder<WordArrayDestroy> pages(WordArrayNew());
  WordArrayAdd(pages, pageIndex);
  return DocumentMovePages(shown, destination, pages);
}

bool CAccessibilityProvider::IsDocumentRestricted(QPD_Document* document) {
  QN_Document* shown = FindShownDocument(document);
  // A document that is not shown counts as not restricted.
  return shown && DocumentGetRestrictionState(shown) == kRestrictedFromReading;
}

std::string CAccessibilityProvider::GetTempFilePath() { return WideToUtf8(MakeTemporaryFile()); }

bool CAccessibilityProvider::ReloadParsedPages(QPD_Document* document) {
  QN_Document* shown = FindShownDocument(document);
  if (!shown) return false;
  // Must come first: reloading reads the pages again, and changes that are only marked so far
  // would be missing from them.
  theApp.FlushModifiedPages(shown);
  const int count = PDFDocumentGetPageCount(document);
  for (int i = 0; i < count; ++i) {
    QN_Page* page = DocumentGetPage(shown, i);
    // Pages that are not open or not parsed hold no old content and are passed over.
    if (page && PageIsContentParsed(page)) DocumentReloadPage(shown, i, 1);
  }
  // Comes after the pages, so that the content items are built from what was just reloaded.
  lumarch::ReloadContentItems(document);
  return true;
}

bool CAccessibilityProvider::IsRightToLeftUI() { return AppIsRightToLeftUI(); }

void CAccessibilityProvider::UpdateOrderView(QPD_Document* document, int pageIndex,
                                             const std::map<int, FloatRect>& itemRects) {
  if (QN_PageView* pageView = FindPageView(FindShownDocument(document), pageIndex)) {
    // Empties the boxes of the page and fills them anew, so items missing from `itemRects` lose
    // theirs. The boxes are in device space and fit only the present scroll position and zoom.
    ItemBoxes& boxes = PageBoxes::Of(pageView).cells = {};
    for (const auto& [item, rect] : itemRects) boxes[item] = ToDeviceRect(pageView, rect);
  }
}

}  // namespace accessibility_plugin
