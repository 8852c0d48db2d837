#include "engine/order/tagging/bare_figures.h"

#include <algorithm>

#include "engine/content/marked_content.h"
#include "engine/content/rects.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

bool AreAlike(const FloatRect& a, const FloatRect& b) {
  FloatRect common = a;
  FloatRectIntersect(&common, b);
  return GetArea(common) > std::max(GetArea(a), GetArea(b)) / 2;
}

/// Adds the element, or those below it.
void Collect(CTagTree& tree, QPD_StructNode* node, ITagTree::Nodes& figures) {
  QPD_StructElement* element = StructNodeGetElement(node);
  const int count = StructElementCountKids(element);
  if (element && count == 0 && GetMappedType(element) == "Figure") figures.push_back(tree.GetNode(node));
  for (int i = 0; i < count; ++i) Collect(tree, StructElementGetKid(element, i), figures);
}

}  // namespace

ITagTree::Nodes FindBareFigures(CTagTree& tree) {
  ITagTree::Nodes figures;
  for (int i = 0; const auto top = tree.GetRoot()->GetChild(i); ++i) Collect(tree, top->GetHostNode(), figures);
  return figures;
}

void FillBareFigures(const TaggedPage& page, const ContentPieces& pieces) {
  for (const auto& figure : FindBareFigures(page.tree)) {
    if (StructNodeGetPage(figure->GetHostNode()) != PDFPageGetDict(page)) continue;
    const auto isDescribed = [box = GetLayoutBox(StructNodeGetElement(figure->GetHostNode()))](const auto& piece) {
      return !piece.annotation && !piece.IsText() && AreAlike(box, piece.rect);
    };
    auto picture =
        std::ranges::find_if(pieces, [&](const auto& piece) { return !IsPath(piece) && isDescribed(piece); });
    // Behind a picture there may be a ground that is nearly as large.
    if (picture == pieces.end()) picture = std::ranges::find_if(pieces, isDescribed);
    if (picture != pieces.end()) page.tree.TagPageContent({picture->GetLocation(page)}, figure, nullptr);
  }
}

}  // namespace lumarch
