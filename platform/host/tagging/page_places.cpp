#include "platform/host/tagging/page_places.h"

#include <algorithm>

#include "platform/host/tagging/text_places.h"

namespace host {

namespace {

/// True when something in the element is read as a block of its own. Browsers put whole pages into elements without a
/// meaning, beside words and marks of boxes.
bool HoldsBlocks(const QPD_StructElement& element) {
  return std::ranges::any_of(element.Kids(), [](QPD_StructNode* kid) {
    const QPD_StructElement* below = kid->Element();
    return below && (!IsPartOfText(*below) || HoldsBlocks(*below));
  });
}

bool IsInText(QPD_StructNode* node) {
  const QPD_StructElement* element = node->Element();
  return !element || (IsPartOfText(*element) && !HoldsBlocks(*element));
}

class PagePlaceSearch {
 public:
  PagePlaceSearch(QPD_Document* document, int pageIndex) : document_(document), pageIndex_(pageIndex) {}

  RegionPlace Find(const std::vector<QPD_StructNode*>& top) {
    // No place beside the document's element counts, since nothing is read beside that.
    const bool isWhole = std::ranges::any_of(
        top, [](QPD_StructNode* kid) { return kid->Element()->MappedTypeInNamespaces() == "Document"; });
    Pass(top, isWhole ? kNowhere : 0, false);
    return place_;
  }

 private:
  static constexpr int kNowhere = -1;

  /// Goes through the places between these kids. With `isText` kids that stand side by side may be words of one line.
  void Pass(const std::vector<QPD_StructNode*>& kids, int depth, bool isText) {
    if (kids.empty()) return;
    Try({kids.front(), true}, depth);
    for (size_t i = 0; i < kids.size(); ++i) {
      const QPD_StructElement* element = kids[i]->Element();
      const bool isGroup = element && IsGroup(element);
      if (isGroup || (element && element->MappedTypeInNamespaces() == "NonStruct" && HoldsBlocks(*element)))
        Pass(element->Kids(), depth + 1, !isGroup);
      else
        Count(kids[i]);
      const bool partsText = isText && i + 1 < kids.size() && IsInText(kids[i]) && IsInText(kids[i + 1]);
      if (!partsText) Try({kids[i]}, depth);
    }
  }

  /// Counts how the node changes what would be parted here. What is read on later pages is parted when it comes first;
  /// what is read on earlier ones no longer is.
  void Count(QPD_StructNode* node) {
    if (const QPD_StructElement* element = node->Element(); element && !element->Kids().empty()) {
      for (QPD_StructNode* kid : element->Kids()) Count(kid);
      return;
    }
    const int index = node->Page() ? document_->PageIndex(node->Page()->number) : -1;
    if (index >= 0) parted_ += index > pageIndex_ ? 1 : index < pageIndex_ ? -1 : 0;
  }

  /// Takes the place if it is better than the last one. Of equal places the outer one counts: the page is no part of a
  /// section that ends before it.
  void Try(const RegionPlace& place, int depth) {
    if (depth == kNowhere || (place_.neighbour && std::pair(parted_, depth) >= std::pair(fewest_, depth_))) return;
    place_ = place;
    fewest_ = parted_;
    depth_ = depth;
  }

  QPD_Document* document_;
  const int pageIndex_;
  int parted_ = 0;
  RegionPlace place_;
  int fewest_ = 0;
  int depth_ = 0;
};

}  // namespace

RegionPlace FindPagePlace(const QPD_StructTree& tree, int pageIndex) {
  return PagePlaceSearch(tree.Document(), pageIndex).Find(tree.Kids());
}

}  // namespace host
