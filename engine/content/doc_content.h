// The engine's own content model of one document.
#pragma once

#include <map>
#include <memory>

#include "engine/content/content_item_impl.h"
#include "engine/content/content_mgr.h"
#include "engine/content/page_items_update.h"
#include "engine/content/tagged_containers.h"

namespace lumarch {

/// Owns the content tree. Edits change the pages, not the tree: `PageContentEdit` and its undo call `FollowPage` for
/// every page that changed, and so do the operations by which the editor tells of others' edits. So the items of a page
/// are always those that a fresh reading gives.
class CPDF_DocContent : public IPDF_DocContent {
 public:
  explicit CPDF_DocContent(QPD_Document* document);

  QPD_Document* GetDocument() override { return root_->Document(); }
  Item GetRootItem() override { return root_; }
  IPDF_Order* GetOrder() override;

  void LoadPageItems(const Item& pageItem) override;
  void LoadPage(int pageIndex) override;

  bool DeleteItems(const Items& items) override;
  bool MoveItems(const Items& items, const Item& target, bool into) override;
  bool CanMoveItems(const Items& items, const Item& target, bool beside) override;
  bool InsertContainer(const Item& target, const std::string& tag) override;
  bool MarkItemsAsArtifact(const Items& items, uint32_t type, uint32_t edges, const std::string& subtype) override;
  bool UnwrapItems(const Items& items) override;
  bool SaveItemsAsDocument(const Items& items, const std::u16string& path) override;

  std::shared_ptr<ITagTreeNode> FindTagNodeOfItem(const Item& item) override;
  Items FindFeedbackItem(int pageIndex, QPD_ValidatorFeedbackItem* finding) override;
  Items CollectItemsOfStructNode(QPD_StructNode* node) override;

  void OnPagesChanged(int pageIndex, ContentChange change) override;
  void ReloadPageItem(int pageIndex, int count) override;
  void SwapPageItems(int a, int b) override;
  bool MoveItemToIndex(int destination, const std::vector<int>& pageIndexes) override;
  bool SyncAnnotation(const Item& pageItem, QPD_Annot* annot, ContentChange change) override;
  bool SyncPageObject(const Item& pageItem, QPD_PageObjectHolder* list, uint64_t position, int change) override;

  /// Brings the items of a page into step with it; false for a page that nobody has asked for.
  bool FollowPage(int pageIndex, const ObjectChanges& changes);

  /// Sets a handler that hears of everything before the application's. It is borrowed; null for none.
  void SetOwnEventHandler(IPDF_ContentEventHandler* handler) { ownHandler_ = handler; }
  IPDF_ContentEventHandler* GetOwnEventHandler() const { return ownHandler_; }

 private:
  using PageItem = std::shared_ptr<CPDF_PageContentItem>;

  /// Empty when there is no such page.
  PageItem GetPageItem(int pageIndex) const;
  PageItem GetLoadedPageItem(int pageIndex);
  /// Returns the items that show an annotation, or a form that is named by the dictionary of its stream.
  Items FindObject(int pageIndex, QPD_Dictionary* object);
  void CollectItems(QPD_StructNode* node, std::map<int, TaggedContainers>& pages, Items& items);
  /// Reads the page afresh, as an item that is in no tree.
  PageItem ReadPage(int pageIndex);
  void InsertPageItem(int pageIndex);
  void RemovePageItem(int pageIndex);
  bool MovePages(const ContentItems& pages, int destination);
  bool MoveAnnotations(const ContentItems& annotations, CPDF_ContentItem& target);

  std::shared_ptr<CPDF_DocContentItem> root_;
  IPDF_ContentEventHandler* ownHandler_ = nullptr;
  std::shared_ptr<IPDF_Order> order_;
};

}  // namespace lumarch
