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

QPD_StructNode* FindBelow(QPD_StructNode* node, QPD_Dictionary* page, const FloatRect& box) {
  QPD_StructElement* element = StructNodeGetElement(node);
  const int count = StructElementCountKids(element);
  if (element && count == 0 && GetMappedType(element) == "Figure" && StructNodeGetPage(node) == page &&
      AreAlike(GetLayoutBox(element), box))
    return node;
  for (int i = 0; i < count; ++i)
    if (QPD_StructNode* figure = FindBelow(StructElementGetKid(element, i), page, box)) return figure;
  return nullptr;
}

}  // namespace

ITagTree::Node FindBareFigure(const TaggedPage& page, const FloatRect& box) {
  for (int i = 0; const auto top = page.tree.GetRoot()->GetChild(i); ++i)
    if (QPD_StructNode* figure = FindBelow(top->GetHostNode(), PDFPageGetDict(page), box))
      return page.tree.GetNode(figure);
  return nullptr;
}

void DeleteBareFigures(const TaggedPage& page, const ContentPieces& pieces) {
  for (const ContentPiece& piece : pieces) {
    const auto figure = piece.IsText() ? nullptr : FindBareFigure(page, piece.rect);
    if (!figure) continue;
    const auto around = figure->GetParentNode();
    page.tree.DeleteNode(figure, /*recordUndo=*/true);
    page.tree.DeleteWhenEmpty(around);
  }
}

}  // namespace lumarch
