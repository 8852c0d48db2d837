#include "engine/tagtree/figure_parts.h"

#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

using Node = ITagTree::Node;

void FigureParts::Add(const Node& element, bool isOwn) {
  for (int i = 0; const Node kid = element->GetChild(i); ++i) {
    if (kid->GetKind() != kStructElement) {
      hasOwnContent |= isOwn && kid->GetKind() == kStructMarkedContent;
    } else if (IsOfType(kid, {u"Caption"})) {
      captions.push_back(kid);
    } else {
      const bool isFigure = IsOfType(kid, {u"Figure"});
      figures += isFigure;
      Add(kid, isOwn && !isFigure);
    }
  }
}

void KeepCaptions(CTagTree& tree, const Node& figure) {
  Node last = figure;
  for (const Node& caption : FigureParts(figure).captions) {
    const bool isOnTop = figure->GetChild(0) == caption;
    tree.MoveNode(caption, figure->GetParentNode(), isOnTop ? figure->GetPrevSibling() : last);
    if (!isOnTop) last = caption;
  }
}

}  // namespace lumarch
