#include "engine/order/tagging/bare_figures.h"

#include <algorithm>
#include <vector>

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

/// Returns what is painted at the place of a figure. The ground behind it and its caption reaches further.
ContentPieces FindPicture(ContentPieces pieces, const FloatRect& place) {
  constexpr float kOverhang = 2;
  const FloatRect reach = FloatRectInflate(place, kOverhang, kOverhang);
  std::erase_if(pieces, [&](const ContentPiece& piece) {
    return piece.annotation || piece.IsText() || !FloatRectContains(reach, piece.rect);
  });
  // What is drawn around an image is its border or shadow.
  ContentPieces images = pieces;
  std::erase_if(images, IsPath);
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
  bool isAnyFilled = false;
  for (const auto& figure : FindBareFigures(page.tree)) {
    if (StructNodeGetPage(figure->GetHostNode()) != PDFPageGetDict(page)) continue;
    const FloatRect place = GetLayoutBox(StructNodeGetElement(figure->GetHostNode()));
    std::vector<PageObjectLocation> picture;
    for (const ContentPiece& piece : FindPicture(pieces, place)) picture.push_back(piece.GetLocation(page));
    if (picture.empty()) continue;
    page.tree.TagPageContent(picture, figure, nullptr);
    isAnyFilled = true;
  }
  return isAnyFilled;
}

}  // namespace lumarch
