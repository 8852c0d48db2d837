// What the edits of content items have in common.
#pragma once

#include <map>
#include <memory>
#include <set>
#include <vector>

#include "engine/content/content_item_impl.h"
#include "engine/content/page_content_edit.h"

namespace lumarch {

class IInnerTagTree;

/// Returns the items without empty and removed ones, and without those that lie below others in the list.
ContentItems GetOutermostItems(const std::vector<std::shared_ptr<IPDF_ContentItem>>& items);

/// Returns the objects that an item of the page stands for, in content order. All lie in the item's list. A container
/// or a page also has inline images, for which there are no items.
std::vector<PageObjectLocation> CollectObjects(CPDF_ContentItem& item, QPD_Page* page);

/// The pages of content items, loaded for as long as this lives.
class ItemPages {
 public:
  /// Null when there is no such page.
  QPD_Page* GetPage(QPD_Document* document, int pageIndex);
  QPD_Page* GetPageOf(CPDF_ContentItem& item) { return GetPage(item.GetDocument(), item.GetPageIndex()); }
  PageObjectLocation Locate(CPDF_ContentItem& item) { return item.GetLocation(GetPageOf(item)); }
  /// Returns the same as `CollectObjects`, and for the document the objects of all pages.
  std::vector<PageObjectLocation> GetObjects(CPDF_ContentItem& item);
  std::vector<PageObjectLocation> GetObjects(const ContentItems& items);

 private:
  std::map<int, CQPD_PageProxy> pages_;
};

/// One edit of content items. It changes the pages, and the items follow when the edit ends.
class ContentItemsEdit : public ItemPages, public PageContentEdit {
 public:
  explicit ContentItemsEdit(QPD_Document* document);

  /// Null when the document has no structure.
  IInnerTagTree* GetTree() const { return tree_.get(); }

  /// Puts an empty sequence into each container that loses all its objects with these items, so that it stays and the
  /// user can put something into it again. Containers around `destination` need none, because they are about to be
  /// filled.
  void KeepContainersWithout(const ContentItems& items, CPDF_ContentItem* destination);

  /// Notes the references to the object, and to what is in it when it is a form, because their structure elements may
  /// be left without content. Call it while the object is still there.
  void WatchReferences(const PageObjectLocation& location);
  void WatchReference(QPD_Page* page, QPD_PageObjectHolder* list, int mcid) { watched_[{page, list}].insert(mcid); }
  /// Deletes the watched references that name no content any more, each with its element when that holds nothing else.
  void DeleteUnusedReferences();

 private:
  struct Stream {
    QPD_Page* page;
    QPD_PageObjectHolder* list;
    auto operator<=>(const Stream&) const = default;
  };

  void DeleteReference(const Stream& stream, int mcid);

  std::shared_ptr<IInnerTagTree> tree_;
  std::map<Stream, std::set<int>> watched_;
};

}  // namespace lumarch
