/*
 * Finds the Figure elements of a page that have no kids and matches their layout boxes with what
 * the page shows. The constructor gathers them once, in tree order, and a lookup returns the first
 * whose box fits. FillBareFigures tags objects that are not in the structure yet into such a
 * figure, while DeleteBareFigures removes the figure; both change the tree only after the list was
 * gathered.
 */
#include "engine/order/bare_figures.h"

#include <algorithm>

#include "engine/content/marked_content.h"
#include "engine/content/object_container.h"
#include "engine/content/rects.h"
#include "engine/order/page_references.h"
#include "engine/tagtree/content_tagger.h"
#include "engine/tagtree/element_kinds.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

FloatRect GetCommon(FloatRect a, const FloatRect& b) {
  FloatRectIntersect(&a, b);
  return a;
}

bool AreAlike(const FloatRect& a, const FloatRect& b) {
  // The overlap must exceed half of the larger box, so a small box inside a large one does not
  // match: 100 by 60 within 100 by 100 does (6000 > 5000), 100 by 40 does not. Two empty boxes
  // never match, as 0 is not above 0.
  return GetArea(GetCommon(a, b)) > std::max(GetArea(a), GetArea(b)) / 2;
}

}  // namespace

BareFigures::BareFigures(CTagTree& tree, QPD_Page* page) : tree_(tree) {
  for (int i = 0; const auto top = tree.GetRoot()->GetChild(i); ++i) Collect(top->GetHostNode(), PDFPageGetDict(page));
}

void BareFigures::Collect(QPD_StructNode* node, QPD_Dictionary* page) {
  QPD_StructElement* element = StructNodeGetElement(node);
  const int count = StructElementCountKids(element);
  if (element && count == 0 && GetMappedType(element) == "Figure" && StructNodeGetPage(node) == page)
    figures_.emplace_back(node, GetLayoutBox(element));
  for (int i = 0; i < count; ++i) Collect(StructElementGetKid(element, i), page);
}

ITagTree::Node BareFigures::Find(const FloatRect& box) const {
  const auto figure = std::ranges::find_if(figures_, [&](const auto& one) { return AreAlike(one.second, box); });
  return figure == figures_.end() ? nullptr : tree_.GetNode(figure->first);
}

ITagTree::Node BareFigures::FindAround(const PageObjectLocation& object) const {
  // No form matrix is applied to the box below, so only objects in the page's own list can be
  // compared with the figures.
  if (figures_.empty() || object.list != PDFPageGetObjectHolder(object.page)) return nullptr;
  const FloatRect box = GetVisibleBox(GetObjectAtLocation(object));
  // Measured against the object alone, so that a small part of a large picture is found as well.
  const auto isIn = [&](const auto& one) { return GetArea(GetCommon(one.second, box)) > GetArea(box) / 2; };
  const auto figure = std::ranges::find_if(figures_, isIn);
  return figure == figures_.end() ? nullptr : tree_.GetNode(figure->first);
}

std::vector<std::pair<ITagTree::Node, FloatRect>> BareFigures::GetAll() const {
  std::vector<std::pair<ITagTree::Node, FloatRect>> all;
  for (const auto& [node, box] : figures_) all.emplace_back(tree_.GetNode(node), box);
  return all;
}

void FillBareFigures(CTagTree& tree, QPD_Page* page, const ContentPieces& pieces) {
  for (const auto& [figure, box] : BareFigures(tree, page).GetAll()) {
    const auto isShown = [&](const ContentPiece& piece) {
      return !piece.annotation && GetArea(GetCommon(box, piece.rect)) > GetArea(piece.rect) / 2 &&
             FindReferencesTo(tree, page, {piece}).empty();
    };
    ContentPieces picture;
    std::ranges::copy_if(pieces, std::back_inserter(picture), isShown);
    SeparatePathObjects(picture);
    // Pieces that together cover too little of the figure, or reach far beyond it, are not taken
    // for its picture.
    if (!AreAlike(GetBox(picture), box)) continue;
    std::vector<PageObjectLocation> objects;
    for (const ContentPiece& piece : picture) objects.push_back({page, piece.list, piece.position});
    ContentTagger tagger(tree);
    tree.TagPageContent(tagger, objects, figure, nullptr);
  }
}

void DeleteBareFigures(CTagTree& tree, QPD_Page* page, const ContentPieces& pieces) {
  const BareFigures figures(tree, page);
  for (const ContentPiece& piece : pieces) {
    const auto figure = piece.IsText() ? nullptr : figures.Find(piece.rect);
    // Several pieces may match one figure; once the first has deleted it, the others must pass it
    // over.
    if (!figure || !tree.ContainsNode(figure)) continue;
    const auto around = figure->GetParentNode();
    tree.DeleteNode(figure, /*recordUndo=*/true);
    tree.DeleteWhenEmpty(around);
  }
}

}  // namespace lumarch
