#include "engine/order/places/new_page_place.h"

#include <utility>

#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tag_tree_node.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;

bool CanBeWords(const Node& element) { return IsInline(element) || IsOfType(element, {u"NonStruct"}); }

/// Whether something in the element is read as a block of its own. Browsers put whole pages into elements without a
/// meaning, beside words and marks of boxes.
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
    // Nothing may be read beside the element that holds the whole document.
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

  /// Updates the count of parted references for a place behind the node. References to later pages now stand on the
  /// wrong side of the place, and those to earlier pages no longer do.
  void Count(const Node& node) {
    for (const Node& reference : CollectContentKids(node)) {
      const int page = reference->GetPageIndex();
      if (page >= 0) parted_ += page > pageIndex_ ? 1 : page < pageIndex_ ? -1 : 0;
    }
  }

  /// Takes the place when it parts less than the best one so far. Of equal places the outer one counts, because the
  /// page is no part of a section that ends before it.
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
