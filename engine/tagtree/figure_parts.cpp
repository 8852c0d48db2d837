#include "engine/tagtree/figure_parts.h"

#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

using Node = ITagTree::Node;

namespace {

std::vector<FigureKid<Node>> FigureKidsOf(const Node& element) {
  std::vector<FigureKid<Node>> kids;
  for (int i = 0; const Node kid = element->GetChild(i); ++i) {
    if (kid->GetKind() == kStructElement)
      kids.push_back({kid, IsOfType(kid, {u"Figure"}), IsOfType(kid, {u"Caption"})});
    else if (kid->GetKind() == kStructMarkedContent)
      kids.push_back({});
  }
  return kids;
}

}  // namespace

FigureParts<Node> PartsOf(const Node& figure) { return {figure, FigureKidsOf}; }

void KeepCaptions(CTagTree& tree, const Node& figure) {
  Node last = figure;
  for (const Node& caption : PartsOf(figure).captions) {
    const bool isOnTop = figure->GetChild(0) == caption;
    tree.MoveNode(caption, figure->GetParentNode(), isOnTop ? figure->GetPrevSibling() : last);
    if (!isOnTop) last = caption;
  }
}

}  // namespace lumarch
