#include "engine/order/places/new_page_place.h"

#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tag_tree_node.h"
#include "platform/interface/new_page_place.h"

namespace lumarch {

namespace {

struct TagNodes {
  using Node = ITagTree::Node;

  static ITagTree::Nodes KidsOf(const Node& node) {
    ITagTree::Nodes kids;
    for (int i = 0; const Node kid = node->GetChild(i); ++i) kids.push_back(kid);
    return kids;
  }
  static std::u16string TypeOf(const Node& node) { return node->GetRoleMappedType(); }
  static int PageOf(const Node& node) { return node->GetPageIndex(); }
  static bool IsGroup(const Node& node) { return node->GetKind() == kStructElement && IsGrouping(node); }
};

}  // namespace

TagNodeInsertPos FindPlaceOfNewPage(const ITagTree::Node& root, int pageIndex) {
  const TagNodes nodes;
  const auto place = NewPageSearch(nodes, pageIndex).Find(root);
  return {place.group, place.before, nullptr};
}

}  // namespace lumarch
