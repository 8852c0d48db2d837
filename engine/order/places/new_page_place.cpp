#include "engine/order/places/new_page_place.h"

#include <utility>

#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tag_tree_node.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;

bool CanBeWords(const Node& element) { return IsInline(element) || IsOfType(element, {u"NonStruct"}); }

/// Something in it is read as a block of its own. Browsers put whole pages into elements without a meaning, beside
/// words and marks of boxes.
bool HoldsBlocks(const Node& element) {
  for (int i = 0; const Node kid = element->GetChild(i); ++i)
    if (kid->GetKind() == kStructElement && (!CanBeWords(kid) || HoldsBlocks(kid))) return true;
  return false;
}

bool IsPartOfText(const Node& node) {
  return node->GetKind() != kStructElement || (CanBeWords(node) && !HoldsBlocks(node));
}

class PlaceSearch {
 public:
  explicit PlaceSearch(int pageIndex) : pageIndex_(pageIndex) {}

  TagNodeInsertPos Find(const Node& root) {
    Pass(root, 0);
    return place_;
  }

 private:
  void Pass(const Node& group, int depth) {
    const size_t count = group->GetChildCount();
    // Nothing is read beside the whole document.
    bool isAroundAll = false;
    for (size_t i = 0; group->IsRoot() && i < count; ++i) isAroundAll |= IsOfType(group->GetChild(i), {u"Document"});
    Node before;
    for (size_t i = 0; i <= count; ++i) {
      const Node kid = i < count ? group->GetChild(i) : nullptr;
      const bool isInText =
          before && kid && IsOfType(group, {u"NonStruct"}) && IsPartOfText(before) && IsPartOfText(kid);
      if (!isAroundAll && !isInText) Try({group, before, nullptr}, depth);
      if (!kid) break;
      if (kid->GetKind() == kStructElement && IsGrouping(kid) && !IsPartOfText(kid))
        Pass(kid, depth + 1);
      else
        Count(kid);
      before = kid;
    }
  }

  /// What is read on later pages is parted when it comes first; what is read on earlier ones no longer is.
  void Count(const Node& node) {
    for (const Node& reference : CollectContentKids(node)) {
      const int page = reference->GetPageIndex();
      if (page >= 0) parted_ += page > pageIndex_ ? 1 : page < pageIndex_ ? -1 : 0;
    }
  }

  /// Of equal places the outer one counts: the page is no part of a section that ends before it.
  void Try(const TagNodeInsertPos& place, int depth) {
    if (place_.parent && std::pair(parted_, depth) >= std::pair(fewest_, depth_)) return;
    place_ = place;
    fewest_ = parted_;
    depth_ = depth;
  }

  const int pageIndex_;
  int parted_ = 0;
  TagNodeInsertPos place_;
  int fewest_ = 0;
  int depth_ = 0;
};

}  // namespace

TagNodeInsertPos FindPlaceOfNewPage(const Node& root, int pageIndex) { return PlaceSearch(pageIndex).Find(root); }

}  // namespace lumarch
