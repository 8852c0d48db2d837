#include "engine/order/tagging/bare_figures.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/content/marked_content.h"
#include "engine/content/rects.h"
#include "engine/order/tagging/picture_parts.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

bool AreAlike(const FloatRect& a, const FloatRect& b) {
  FloatRect common = a;
  FloatRectIntersect(&common, b);
  return GetArea(common) > std::max(GetArea(a), GetArea(b)) / 2;
}

/// Returns what is painted at the place of a figure and has none yet. The ground behind it and its caption reaches
/// further.
ContentPieces FindPicture(const TaggedPage& page, ContentPieces pieces, const FloatRect& place) {
  constexpr float kOverhang = 2;
  const FloatRect reach = FloatRectInflate(place, kOverhang, kOverhang);
  std::erase_if(pieces, [&](const ContentPiece& piece) {
    return piece.annotation || piece.IsText() || !FloatRectContains(reach, piece.rect) ||
           FindFigureOrFormula(page, piece);
  });
  // What is drawn around an image is its border or shadow.
  ContentPieces images = pieces;
  SeparatePathObjects(images);
  if (AreAlike(place, GetBox(images))) return images;
  return AreAlike(place, GetBox(pieces)) ? pieces : ContentPieces();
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

bool FillBareFigures(const TaggedPage& page, const ContentPieces& pieces) {
  std::vector<std::pair<FloatRect, ITagTree::Node>> figures;
  for (const auto& figure : FindBareFigures(page.tree))
    if (StructNodeGetPage(figure->GetHostNode()) == PDFPageGetDict(page))
      figures.emplace_back(GetLayoutBox(StructNodeGetElement(figure->GetHostNode())), figure);
  // A small picture may lie on a large one.
  std::ranges::stable_sort(figures, {}, [](const auto& figure) { return GetArea(figure.first); });
  bool isAnyFilled = false;
  for (const auto& [place, figure] : figures) {
    std::vector<PageObjectLocation> picture;
    for (const ContentPiece& piece : FindPicture(page, pieces, place)) picture.push_back(piece.GetLocation(page));
    if (picture.empty()) continue;
    page.tree.TagPageContent(picture, figure, nullptr);
    isAnyFilled = true;
  }
  return isAnyFilled;
}

}  // namespace lumarch
