// The door to the documents' page content.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/content/content_event_handler.h"
#include "engine/content/content_item.h"
#include "platform/interface/types.h"

namespace lumarch {

class IPDF_Order;
class ITagTreeNode;

/// Makes the reading order of a document. The content owns it, and knows no more of it than this.
std::shared_ptr<IPDF_Order> CreateOrder(QPD_Document* document);

/// What an edit did to a page object or an annotation.
enum ContentChange : int {
  kContentAdded = 0,
  kContentRemoved = 1,
  kContentChanged = 2,
};

/// The "Type" of an artifact.
enum ArtifactType : uint32_t {
  kPageArtifact = 0,
  kPaginationArtifact = 1,
  kLayoutArtifact = 2,
};

/// The edges of the page that an artifact is "Attached" to, to be added up.
enum ArtifactEdge : uint32_t {
  kLeftEdge = 1,
  kTopEdge = 2,
  kRightEdge = 4,
  kBottomEdge = 8,
};

/// The content tree of one document: a document item with one page item for each page, and below it what the page shows
/// in the order in which it is painted. A page is read when its items are first asked for.
///
/// Every edit is one undo step, or part of the one that its caller has open. Items that lie below another one of a list
/// go with that one. An edit of content that cannot be written answers false and changes nothing.
class IPDF_DocContent {
 public:
  using Item = std::shared_ptr<IPDF_ContentItem>;
  using Items = std::vector<Item>;

  virtual ~IPDF_DocContent() = default;

  virtual QPD_Document* GetDocument() = 0;
  virtual Item GetRootItem() = 0;
  /// The document's reading order, made on first use; borrowed.
  virtual IPDF_Order* GetOrder() = 0;

  /// Reads the page of a page item, unless that was done before. Nobody is told.
  virtual void LoadPageItems(const Item& pageItem) = 0;
  /// Reads the page anew and tells the handlers, unless nobody has asked for its items yet.
  virtual void LoadPage(int pageIndex) = 0;

  /// Deletes what the items show, and the structure that is left without content. Annotations only lose their place in
  /// the structure: their items are reported as removed, and stay.
  virtual bool DeleteItems(const Items& items) = 0;
  /// Puts the items right behind the target, or into it, in front of what is there. Pages move in the document. False,
  /// with nothing done, where `CanMoveItems` says no. Annotations are an exception: they go behind another one, or into
  /// a page's group of them, if the provider moves them.
  virtual bool MoveItems(const Items& items, const Item& target, bool into) = 0;
  /// Whether `MoveItems` can put the items there. `beside` is the opposite of its `into`.
  virtual bool CanMoveItems(const Items& items, const Item& target, bool beside) = 0;
  /// Adds an empty marked-content sequence as the last child of the target. False for a single object, which has no
  /// children.
  virtual bool InsertContainer(const Item& target, const std::string& tag) = 0;
  /// Takes the items out of the document's text. `subtype` may be empty, such as "Header".
  virtual bool MarkItemsAsArtifact(const Items& items, uint32_t type, uint32_t edges, const std::string& subtype) = 0;
  /// Removes the artifact containers that the items are or lie in; what is in them stays.
  virtual bool UnwrapItems(const Items& items) = 0;
  /// Writes a new file of one page with what the items show.
  virtual bool SaveItemsAsDocument(const Items& items, const std::u16string& path) = 0;

  /// The structure node that refers to the item; empty when it is not tagged.
  virtual std::shared_ptr<ITagTreeNode> FindTagNodeOfItem(const Item& item) = 0;
  /// Returns what a finding of the validator is about; empty for findings about a place on the page.
  virtual Items FindFeedbackItem(int pageIndex, QPD_ValidatorFeedbackItem* finding) = 0;
  /// Returns the content of a structure node and all below it.
  virtual Items CollectItemsOfStructNode(QPD_StructNode* node) = 0;

  // The editor calls these to tell what others did to the document.
  /// A page was inserted (`kContentAdded`) or removed (`kContentRemoved`) at the index.
  virtual void OnPagesChanged(int pageIndex, ContentChange change) = 0;
  /// Reads the page anew like `LoadPage`. Pages behind the last known one get their items.
  virtual void ReloadPageItem(int pageIndex, int count) = 0;
  virtual void SwapPageItems(int a, int b) = 0;
  /// The pages were moved in front of the one that had the index `destination` before. `pageIndexes` are their own
  /// former indexes, ascending.
  virtual bool MoveItemToIndex(int destination, const std::vector<int>& pageIndexes) = 0;
  /// An annotation was added, removed or changed. This and `SyncPageObject` return false for a page whose items nobody
  /// has asked for.
  virtual bool SyncAnnotation(const Item& pageItem, QPD_Annot* annot, ContentChange change) = 0;
  /// The object at that position of the page's or a form's list was added, removed or changed. Without a position the
  /// page's items are made anew; `change` is then -1 when it is not known.
  virtual bool SyncPageObject(const Item& pageItem, QPD_PageObjectHolder* list, uint64_t position, int change) = 0;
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

/// Returns the one manager, which is made on first use.
IPDF_ContentMgr& GetContentMgr();

/// Makes the items of a document anew after its pages were read again from the file's objects. Pages that nobody has
/// looked at have no items yet.
void ReloadContentItems(QPD_Document* document);

}  // namespace lumarch
