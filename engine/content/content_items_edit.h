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

/// Without empty and removed items, and without those that lie below others: they are the same content.
ContentItems GetOutermostItems(const std::vector<std::shared_ptr<IPDF_ContentItem>>& items);

/// The objects that an item of the page stands for, in content order; all lie in the item's list. With a container or
/// the page come its inline images, which have no items.
std::vector<PageObjectLocation> CollectObjects(CPDF_ContentItem& item, QPD_Page* page);

/// The pages of content items, loaded for as long as this lives.
class ItemPages {
 public:
  /// Null when there is no such page.
  QPD_Page* GetPage(QPD_Document* document, int pageIndex);
  QPD_Page* GetPageOf(CPDF_ContentItem& item) { return GetPage(item.GetDocument(), item.GetPageIndex()); }
  PageObjectLocation Locate(CPDF_ContentItem& item) { return item.GetLocation(GetPageOf(item)); }
  /// As `CollectObjects`; for the document those of all pages.
  std::vector<PageObjectLocation> GetObjects(CPDF_ContentItem& item);
  std::vector<PageObjectLocation> GetObjects(const ContentItems& items);

 private:
  std::map<int, CQPD_PageProxy> pages_;
};

/// One edit of content items. Changes the pages below them; the items follow when it is left.
class ContentItemsEdit : public ItemPages, public PageContentEdit {
 public:
  explicit ContentItemsEdit(QPD_Document* document);

  /// Null when the document has no structure.
  IInnerTagTree* GetTree() const { return tree_.get(); }

  /// Containers that lose all their objects with these items stay, each with an empty sequence where its content was:
  /// the user may put something into them again. Those that `destination` lies in are about to be filled.
  void KeepContainersWithout(const ContentItems& items, CPDF_ContentItem* destination);

  /// To be called while the object is still there: it, or what is in a form, may be the last that a structure element
  /// refers to.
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
