#include "engine/order/places/sentence_place.h"

#include <algorithm>
#include <set>

#include "engine/content/object_container.h"
#include "engine/content/reading_order.h"
#include "engine/content/rects.h"
#include "engine/order/pieces/content_piece.h"
#include "engine/order/pieces/page_references.h"
#include "engine/order/pieces/text_cutter.h"
#include "engine/order/places/cell_at_point.h"
#include "engine/order/places/cell_contents.h"
#include "engine/order/places/kid_place.h"
#include "engine/tagtree/element_kinds.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;

/// Whether the element is a part of a text. Browsers write "NonStruct" for the pieces of one.
bool StandsInText(const Node& element) {
  return IsInline(element) || IsOfType(element, {u"Formula", u"Note"}) ||
         (IsOfType(element, {u"NonStruct"}) && !IsGrouping(element));
}

/// Browsers put the text of a list item right into the "LI".
bool HoldsText(const Node& element) {
  return IsTextType(element->GetRoleMappedType()) || IsOfType(element, {u"TH", u"TD", u"LI", u"LBody"});
}

/// Returns the paragraph, heading or cell whose words the reference stands among; empty when it is in none.
Node FindTextOf(const Node& reference) {
  Node text = reference->GetParentNode();
  while (StandsInText(text)) text = text->GetParentNode();
  return HoldsText(text) ? text : nullptr;
}

/// Returns the text that the object stands in by the looks of the page. The nearest tagged words of its block decide.
Node FindTextAround(const TaggedPage& page, const PageObjectLocation& object) {
  const ReadingOrder order(page);
  const ReadingOrder::Part& part = order.GetPart(object);
  std::vector<PageObjectLocation> others = order.GetBefore(object);
  std::ranges::copy(order.GetBehind(part.place), std::back_inserter(others));
  for (const PageObjectLocation& other : others) {
    if (part.block == 0 || order.GetPart(other).block != part.block) continue;
    const Node reference =
        page.tree.FindObjectContentRefRaw(PDFPageGetDict(page), other.list, GetObjectAtLocation(other));
    if (reference && IsHeardThrough(reference, GetObjectAtLocation(other))) return FindTextOf(reference);
  }
  return nullptr;
}

/// Returns the place for content that is not tagged yet.
TagNodeInsertPos FindPlaceForNew(const TaggedPage& page, const PageObjectLocation& object, const FloatRect& box) {
  Node text = FindTextAround(page, object);
  // The cells of a row may look like one line, and the lines of a cell like several texts.
  const bool mayBeInCell = !text || FindCellAround(text);
  const Node cell = mayBeInCell ? FindCellAt(page, GetCentre(box)) : nullptr;
  if (cell && !(text && IsWithin(text, cell))) {
    const Node reference = FindReference(cell, [](const Node&) { return true; });
    text = reference ? FindTextOf(reference) : nullptr;
  }
  return text ? TagNodeInsertPos{text, FindKidBefore(page, text, object), nullptr} : TagNodeInsertPos{};
}

}  // namespace

TagNodeInsertPos FindPlaceInSentence(const TaggedPage& page, const std::vector<PageObjectLocation>& objects,
                                     const FloatRect& box) {
  const Nodes nodes = page.tree.GetNodesOfContentItem(objects);
  if (nodes.empty()) {
    const auto saysSomething = [](const PageObjectLocation& object) { return !IsBlankText(MakePiece(object, {})); };
    const auto first = std::ranges::find_if(objects, saysSomething);
    return first == objects.end() ? TagNodeInsertPos{} : FindPlaceForNew(page, *first, box);
  }
  const std::set<Node> references(nodes.begin(), nodes.end());
  const PageReferences content(page);
  Node part = nodes.front(), around = part->GetParentNode();
  for (; StandsInText(around); around = around->GetParentNode())
    if (IsOfType(around, {u"Formula", u"Note"}) || content.ConsistsOf(around, references)) part = around;
  if (!HoldsText(around) || content.ConsistsOf(around, references)) return {};
  if (part->GetParentNode() == around) return {around, part->GetPrevSibling(), nullptr};
  // The end of a link, or of words in another language, stays in it unless more is taken.
  Node begun = part->GetParentNode();
  if (std::ranges::all_of(nodes, [&](const Node& node) { return IsWithin(node, begun); }))
    return {begun, part->GetPrevSibling(), nullptr};
  while (begun->GetParentNode() != around) begun = begun->GetParentNode();
  return {around, begun, nullptr};
}

}  // namespace lumarch
