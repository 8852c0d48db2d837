/*
 * Keeps the content model, the tag tree and the panels in step with what the host reports about
 * pages. Events that precede a change drop the finder's result; those that follow one build a
 * DocumentModels, pass the change to the content if there is any, and note that the order changed.
 * Changes of objects on a page view take their own way through SyncPageObjects and can be muted
 * with pageViewSyncEnabled. The handlers are reached only through the records filled in
 * RegisterPageEvents.
 */
#include "core/page_events.h"

#include <algorithm>
#include <vector>

#include "common/drawing/highlights.h"
#include "common/drawing/page_views.h"
#include "core/event_procedure.h"
#include "engine/content/content_mgr.h"
#include "engine/document/running_edit.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "platform/interface/application.h"
#include "platform/interface/arrays.h"
#include "platform/interface/document.h"
#include "platform/interface/records.h"
#include "platform/interface/selection.h"
#include "platform/interface/view.h"
#include "ui/content/element_finder.h"
#include "ui/order/order_changes.h"
#include "ui/table/table_editor_tool_handler.h"
#include "ui/tags/tag_panel.h"

namespace accessibility_plugin {

bool pageViewSyncEnabled = true;

namespace {

using lumarch::IPDF_ContentItem;
using lumarch::IPDF_DocContent;

/// The models of a document while they follow an event; the content may be missing.
struct DocumentModels {
  explicit DocumentModels(QN_Document* shown)
      : pdfDocument(DocumentGetPDFDocument(shown)),
        content(lumarch::GetContentMgr().GetDocContent(pdfDocument, false)) {}

  // The order of the members matters: `content` and `running` are initialised from this one.
  // `running` stands last and so ends first, while the content is still held.
  QPD_Document* pdfDocument;
  std::shared_ptr<IPDF_DocContent> content;
  /// Makes the views follow once, after the models, however many pages an event is about.
  lumarch::RunningEdit running{pdfDocument};
};

// Copies the indexes, so that the handlers can reverse or sort them without touching the host's
// array.
std::vector<int> ToVector(QS_WordArray* array) {
  std::vector<int> values(WordArrayGetSize(array));
  for (size_t i = 0; i < values.size(); ++i) values[i] = WordArrayGetAt(array, static_cast<int>(i));
  return values;
}

/// Reads the tree afresh, since the editor adds and takes away the structure of pages together with the pages.
void RefreshDocumentTagTree(QN_Document* document) {
  // The old tree has to be released before the panel refreshes, or the panel could show the tree
  // from before the change.
  lumarch::GetTagTreeManager().ReleaseTagTree(DocumentGetPDFDocument(document));
  theApp.GetTagPanel()->RefreshDocument(document);
}

// The document is not used; the parameter is there because the events this handler is registered
// for pass one.
void ClearFinderResult(QN_Document*) {
  if (const auto finder = theApp.GetElementFinder()) finder->ClearResult();
}

void LeaveTableEditor(QN_Document* document) {
  theApp.GetTableEditorToolHandler()->LeaveOnChange(DocumentGetPDFDocument(document));
}

void OnPagesInserted(QN_Document* document, uint32_t first, int count) {
  const DocumentModels models(document);
  RefreshDocumentTagTree(document);
  // Inserting 2 pages at 3 reports the indexes 3 and 4, in ascending order, so that each new page
  // finds its predecessors in place. Without content the loop does not run, but the order is still
  // noted as changed.
  for (int i = 0; models.content && i < count; ++i) {
    models.content->OnPagesChanged(static_cast<int>(first) + i, lumarch::kContentAdded);
  }
  NoteOrderOfDocumentChanged(document);
  LeaveTableEditor(document);
}

void OnPagesDeleted(QN_Document* document, QS_WordArray* indexes) {
  LeaveTableEditor(document);
  const DocumentModels models(document);
  RefreshDocumentTagTree(document);
  // Pages go from the last to the first, so that the indexes still to come stay right.
  std::vector<int> removed = ToVector(indexes);
  // With pages 2 and 5 deleted, 5 is reported first. The other way round, the former page 5 would
  // already have moved to index 4 when its turn came.
  std::ranges::reverse(removed);
  for (const int index : removed) {
    if (models.content) models.content->OnPagesChanged(index, lumarch::kContentRemoved);
  }
  if (!removed.empty()) NoteOrderOfDocumentChanged(document);
}

void OnPageReplaced(QN_Document* document, uint32_t, void*, QS_WordArray* indexes) {
  // The highlighted rectangles belong to the content that has just been replaced.
  CGeneralUtils::ClearHighlights();
  const DocumentModels models(document);
  RefreshDocumentTagTree(document);
  const std::vector<int> replaced = ToVector(indexes);
  for (const int index : replaced) {
    if (models.content) models.content->ReloadPageItem(index, 1);
  }
  if (!replaced.empty()) NoteOrderOfDocumentChanged(document);
  LeaveTableEditor(document);
}

/// The page changes places with the one at `to`.
void OnPageMoved(QN_Document* document, uint32_t from, uint32_t to) {
  LeaveTableEditor(document);
  const DocumentModels models(document);
  if (models.content) models.content->SwapPageItems(static_cast<int>(from), static_cast<int>(to));
  CGeneralUtils::ClearHighlightsAndSearch();
  NoteOrderOfDocumentChanged(document);
}

void OnPagesSwapped(QN_Document* document, QS_DWordArray* from, QS_DWordArray* to) {
  LeaveTableEditor(document);
  const DocumentModels models(document);
  // Pairs are formed by position, so surplus entries of the longer list are left out: 3 and 2
  // entries give two swaps. A missing list gives none.
  const int count = from && to ? std::min(DWordArrayGetSize(from), DWordArrayGetSize(to)) : 0;
  for (int i = 0; models.content && i < count; ++i) {
    // The swaps build on each other: a page named in two pairs is moved twice, so the order of the
    // pairs counts.
    models.content->SwapPageItems(static_cast<int>(DWordArrayGetAt(from, i)), static_cast<int>(DWordArrayGetAt(to, i)));
  }
  CGeneralUtils::ClearHighlightsAndSearch();
  NoteOrderOfDocumentChanged(document);
}

void OnPagesMovedTo(QN_Document* document, uint32_t destination, QS_WordArray* indexes) {
  LeaveTableEditor(document);
  if (!indexes) return;
  const DocumentModels models(document);
  if (models.content) {
    std::vector<int> pages = ToVector(indexes);
    // The content receives the pages in ascending order, whatever the order in the host's list.
    std::ranges::sort(pages);
    models.content->MoveItemToIndex(destination, pages);
  }
  CGeneralUtils::ClearHighlightsAndSearch();
  NoteOrderOfDocumentChanged(document);
}

void OnPageLoaded(QN_Document* document, uint32_t index) {
  const DocumentModels models(document);
  if (models.content) models.content->LoadPage(index);
}

void OnPageContentReloaded(QN_Document* document, uint32_t index) {
  LeaveTableEditor(document);
  // The models built in there are gone again when the call returns, so the panels are refreshed
  // after the content has been loaded and its edit has ended.
  OnPageLoaded(document, index);
  RefreshPanelsOfPage(document, static_cast<int>(index));
}

// The children of the root item are addressed by page index. That is why the page events above
// must keep their order equal to that of the document; null when there is no root.
std::shared_ptr<IPDF_ContentItem> FindPageItem(IPDF_DocContent& content, int pageIndex) {
  const auto root = content.GetRootItem();
  return root ? root->GetChild(pageIndex) : nullptr;
}

int ToContentChange(int kind) {
  switch (kind) {
    case kPageObjectsAdded:
      return lumarch::kContentAdded;
    case kPageObjectsRemoved:
      return lumarch::kContentRemoved;
    case kPageObjectsChanged:
      return lumarch::kContentChanged;
  }
  // An unknown kind is handed on to the content as -1.
  return -1;
}

void SyncPageObjects(IPDF_DocContent& content, const std::shared_ptr<IPDF_ContentItem>& pageItem, QS_PtrArray* changes,
                     int kind) {
  const int count = PtrArrayGetSize(changes);
  // An empty list of removals means there is nothing to do. For the other kinds an empty list
  // still leads to a reading of the whole page.
  if (count == 0 && kind == kPageObjectsRemoved) return;
  // One reading of the page is enough, however much has changed.
  if (count != 1) {
    // No object and position 0 are given here, as the call is about the page as a whole and not
    // about one change.
    content.SyncPageObject(pageItem, nullptr, 0, ToContentChange(kind));
    return;
  }
  auto* change = static_cast<QN_PageObjectChange*>(PtrArrayGetAt(changes, 0));
  content.SyncPageObject(pageItem, PageObjectChangeGetObject(change), PageObjectChangeGetPosition(change),
                         ToContentChange(kind));
}

void OnPageViewContentChanged(QN_PageView* pageView, QS_PtrArray* changes, int kind) {
  // The provider's RefreshPage turns the flag off during its own redraw and refreshes the panels
  // itself.
  if (!pageViewSyncEnabled || !pageView) return;
  QN_Document* document = PageViewGetDocument(pageView);
  if (!document) return;
  const DocumentModels models(document);
  LeaveTableEditor(document);
  const int pageIndex = PageViewGetPageIndex(pageView);
  // If there is no content or no item for the page, only the model's update is left out; the
  // panels and the view still follow.
  if (const auto pageItem = models.content ? FindPageItem(*models.content, pageIndex) : nullptr) {
    SyncPageObjects(*models.content, pageItem, changes, kind);
  }
  RefreshPanelsOfPage(document, pageIndex);
  RedrawPageView(pageView);
}

}  // namespace

void RefreshPanelsOfPage(QN_Document* document, int pageIndex) {
  theApp.GetTagPanel()->RefreshPage(DocumentGetPDFDocument(document), pageIndex);
  NoteOrderOfPageChanged(document, pageIndex);
}

void RegisterPageEvents() {
  _qn_page_event_callbacks_ pages;
  pages.inserted = kOnEvent<OnPagesInserted>;
  pages.deleted = kOnEvent<OnPagesDeleted>;
  pages.replaced = kOnEvent<OnPageReplaced>;
  pages.exchanged = kOnEvent<OnPageMoved>;
  pages.exchangedPairs = kOnEvent<OnPagesSwapped>;
  pages.moved = kOnEvent<OnPagesMovedTo>;
  pages.loaded = kOnEvent<OnPageLoaded>;
  pages.reloaded = kOnEvent<OnPageContentReloaded>;
  // These events have the same arguments, so one handler serves them all. It runs before the
  // change, while the pages are still those the finder searched.
  for (auto* before :
       {&pages.beforeInsert, &pages.beforeDelete, &pages.beforeReplace, &pages.beforeExchange, &pages.beforeReload,
        &pages.beforeLoad, &pages.reserved120, &pages.reserved136, &pages.reserved144, &pages.beforeMove}) {
    *before = kOnEvent<ClearFinderResult>;
  }
  AppRegisterPageEventCallbacks(&pages);

  _qn_pageview_event_callbacks_ pageViews;
  pageViews.contentChanged = kOnEvent<OnPageViewContentChanged>;
  AppRegisterNotifyCallbacks(&pageViews);
}

}  // namespace accessibility_plugin
