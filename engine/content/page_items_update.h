// Brings the items of a page into step with the page.
#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <set>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "engine/content/content_item_impl.h"

namespace lumarch {

/// What happened to page objects that are still there.
struct ObjectChanges {
  /// The old positions of moved objects, by their new ones.
  std::map<uint64_t, uint64_t> moves;
  /// The positions of the objects that show something else now.
  std::set<uint64_t> looks;
};

/// Compares the items of a page with those that a fresh reading gives, and makes them the same. Items that still stand
/// for something stay the same objects, so whoever shows or holds them keeps his place.
class PageItemsUpdate {
 public:
  /// `fresh` is the page read anew; its items are used where there are no old ones.
  PageItemsUpdate(std::shared_ptr<CPDF_PageContentItem> page, const std::shared_ptr<CPDF_PageContentItem>& fresh,
                  const ObjectChanges& changes);

  /// Updates the items and tells the handlers what leaves the tree, what enters it, and which items say something else.
  void Run(QPD_Document* document);
  void RunSilently();

 private:
  void Index(const ContentItem& item);
  /// Returns the old item that stands for the same thing; empty when there is none.
  ContentItem FindOld(const ContentItem& fresh);
  ContentItem FindOldObject(const ContentItem& fresh) const;
  ContentItem FindOldContainer(const ContentItem& fresh);
  /// Settles which item stands for the fresh one, and what its children are to be.
  ContentItem Plan(const ContentItem& fresh);
  /// Finds the items that keep their place below the same parent.
  void FindStaying(const ContentItem& parent);
  void CollectLeaving(const ContentItem& parent, ContentItems& leaving) const;
  void CollectEntering(const ContentItem& parent, ContentItems& entering) const;
  void TakeOut(const ContentItem& parent);

  std::shared_ptr<CPDF_PageContentItem> page_;
  const ObjectChanges& changes_;

  ContentItems old_;
  // The old items by what they stand for.
  std::unordered_map<uint64_t, ContentItem> objects_;
  std::unordered_map<QPD_Dictionary*, ContentItem> annotations_;
  std::unordered_map<QPD_ContentMarkItem*, ContentItems> containers_;
  std::unordered_set<CPDF_ContentItem*> used_;

  std::unordered_map<CPDF_ContentItem*, ContentItems> plan_;
  std::unordered_set<CPDF_ContentItem*> staying_;
  ContentItems changed_;
};

}  // namespace lumarch
