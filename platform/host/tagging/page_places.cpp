/*
 * Shows the structure tree to the page search as nodes with kids, type and page, and turns its
 * answer into a place beside one node. The search starts at the root, for which null stands.
 */
#include "platform/host/tagging/page_places.h"

#include <string>

#include "platform/host/tagging/text_places.h"
#include "platform/interface/new_page_place.h"

namespace host {

namespace {

struct StructNodes {
  /// Null for the root.
  using Node = QPD_StructNode*;

  const std::vector<Node>& KidsOf(Node node) const {
    // The result is a reference, so the empty list has to outlive the call.
    static const std::vector<Node> kNone;
    const QPD_StructElement* element = node ? node->Element() : nullptr;
    return !node ? tree.Kids() : element ? element->Kids() : kNone;
  }
  std::string TypeOf(Node node) const {
    const QPD_StructElement* element = node ? node->Element() : nullptr;
    return element ? element->MappedTypeInNamespaces() : "";
  }
  int PageOf(Node node) const { return node->Page() ? tree.Document()->PageIndex(node->Page()->number) : -1; }
  bool IsGroup(Node node) const {
    // Of the nodes other than the root only elements have kids here, so Element() is not null
    // after the first check.
    return !KidsOf(node).empty() && (host::IsGroup(node->Element()) || TypeOf(node) == "NonStruct");
  }

  const QPD_StructTree& tree;
};

}  // namespace

RegionPlace FindPagePlace(const QPD_StructTree& tree, int pageIndex) {
  const StructNodes nodes{tree};
  const auto place = NewPageSearch(nodes, pageIndex).Find(nullptr);
  // The node behind counts only when there is none before; without both the neighbour is null.
  return {place.before ? place.before : place.behind, !place.before && place.behind};
}

}  // namespace host
