// The door to the documents' page content.
#pragma once

#include <memory>
#include <vector>

#include "engine/content/content_event_handler.h"
#include "engine/content/content_item.h"
#include "platform/interface/types.h"

namespace lumarch {

class IPDF_Order;

/// What an edit did to a page object or an annotation.
enum ContentChange : int {
  kContentAdded = 0,
  kContentRemoved = 1,
  kContentChanged = 2,
};

/// The content tree of one document: a document item with one page item for each page, kept in step with the pages by
/// these operations.
class IPDF_DocContent {
 public:
  virtual ~IPDF_DocContent() = default;

  virtual std::shared_ptr<IPDF_ContentItem> GetRootItem() = 0;
  /// The document's reading order, made on first use; borrowed.
  virtual IPDF_Order* GetOrder() = 0;

  /// Builds the children of a page item.
  virtual void LoadPage(int pageIndex) = 0;
  /// A page was inserted (`kContentAdded`) or removed (`kContentRemoved`) at the index.
  virtual void OnPagesChanged(int pageIndex, ContentChange change) = 0;
  virtual void ReloadPageItem(int pageIndex, int count) = 0;
  virtual void SwapPageItems(int a, int b) = 0;
  /// `pageIndexes` is sorted ascending.
  virtual bool MoveItemToIndex(int destination, const std::vector<int>& pageIndexes) = 0;

  virtual bool SyncAnnotation(const std::shared_ptr<IPDF_ContentItem>& pageItem, QPD_Annot* annot,
                              ContentChange change) = 0;
  /// The object at that position of the page's or a form's list was added, removed or changed. Without a position the
  /// page's items are made anew; `change` is then -1 when it is not known.
  virtual int SyncPageObject(const std::shared_ptr<IPDF_ContentItem>& pageItem, QPD_PageObjectHolder* holder,
                             uint64_t position, int change) = 0;
};

/// Keeps the content tree of each document and the one handler that hears of every change.
class IPDF_ContentMgr {
 public:
  virtual ~IPDF_ContentMgr() = default;

  /// Empty when the document has no content tree yet and `create` is false.
  virtual std::shared_ptr<IPDF_DocContent> GetDocContent(QPD_Document* document, bool create) = 0;
  virtual void RemoveDocContent(QPD_Document* document) = 0;
  virtual void SetEventHandler(std::shared_ptr<IPDF_ContentEventHandler> handler) = 0;
};

/// The one manager; null while this build has no content model.
IPDF_ContentMgr* GetContentMgr();

}  // namespace lumarch
