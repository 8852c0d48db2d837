#include "engine/order/bare_figures.h"

#include <algorithm>

#include "engine/content/marked_content.h"
#include "engine/content/object_container.h"
#include "engine/content/rects.h"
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
  return GetArea(GetCommon(a, b)) > std::max(GetArea(a), GetArea(b)) / 2;
}

/// Another picture or table has it. A picture stands above its caption more often than below.
bool IsTaken(const ITagTree::Node& caption, bool isBelow) {
  const ITagTree::Node before = caption->GetPrevSibling(), behind = GetNextSibling(caption);
  const auto isOf = [](const ITagTree::Node& node, std::initializer_list<std::u16string_view> types) {
    return node && IsOfType(node, types);
  };
  return isOf(caption->GetParentNode(), {u"Table"}) || isOf(before, {u"Figure", u"Table"}) ||
         isOf(behind, {u"Table"}) || (!isBelow && isOf(behind, {u"Figure"}));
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
  if (figures_.empty() || object.list != PDFPageGetObjectHolder(object.page)) return nullptr;
  const FloatRect box = GetVisibleBox(GetObjectAtLocation(object));
  const auto isIn = [&](const auto& one) { return GetArea(GetCommon(one.second, box)) > GetArea(box) / 2; };
  const auto figure = std::ranges::find_if(figures_, isIn);
  return figure == figures_.end() ? nullptr : tree_.GetNode(figure->first);
}

TagNodeInsertPos FindPlaceBesideCaption(CTagTree& tree, QPD_Page* page, int pageIndex, const FloatRect& picture) {
  for (const ITagTree::Node& caption : tree.EnumPageNodes(page)) {
    if (!IsOfType(caption, {u"Caption"})) continue;
    const FloatRect box = Unite(caption->GetPageIndexes()[pageIndex]);
    const bool isBelow = GetCentre(box).y < GetCentre(picture).y;
    if (!HasExtent(box) || GetGap(box, picture) > box.top - box.bottom || IsTaken(caption, isBelow)) continue;
    return {caption->GetParentNode(), isBelow ? caption->GetPrevSibling() : caption, nullptr};
  }
  return {};
}

void DeleteBareFigures(CTagTree& tree, QPD_Page* page, const ContentPieces& pieces) {
  const BareFigures figures(tree, page);
  for (const ContentPiece& piece : pieces) {
    const auto figure = piece.IsText() ? nullptr : figures.Find(piece.rect);
    if (!figure || !tree.ContainsNode(figure)) continue;
    const auto around = figure->GetParentNode();
    tree.DeleteNode(figure, /*recordUndo=*/true);
    tree.DeleteWhenEmpty(around);
  }
}

}  // namespace lumarch
