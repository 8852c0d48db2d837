#include "engine/tagtree/shown_cells.h"

#include <algorithm>
#include <cstdlib>
#include <tuple>

#include "engine/content/object_container.h"
#include "engine/tagtree/annotation_places.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/row_nodes.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;

bool HoldsOnlyFields(const Node& cell) {
  const Nodes references = CollectContentKids(cell);
  return references.empty() ? IsEmpty(cell) : std::ranges::all_of(references, [](const Node& reference) {
    return IsWidgetAnnotation(reference->GetReferencedObject());
  });
}

}  // namespace

Node ShownCells::FindCell(QPD_Dictionary* field) const {
  const PlaceInTables own = order_.GetPlaceInTables(field);
  if (own.cell == 0) return nullptr;
  // Rows with words count as nearer when they stand above: a row without any is more likely to follow them.
  const auto distance = [&own](const PlaceInTables& place) {
    return std::tuple(place.row > own.row, std::abs(place.row - own.row), std::abs(place.cell - own.cell));
  };
  Node nearest;
  PlaceInTables known;
  for (const PageObjectLocation& text : order_.GetBehind(0)) {
    QPD_PageObject* object = GetObjectAtLocation(text);
    const PlaceInTables place = order_.GetPart(text).inTables;
    if (PageObjectGetType(object) != kPageObjectText || place.table != own.table || place.cell == 0) continue;
    if (known.cell != 0 && distance(place) >= distance(known)) continue;
    const Node reference = tree_.FindObjectContentRefRaw(PDFPageGetDict(page_), text.list, object);
    if (!reference) continue;
    const Node cell = FindAround(reference, {u"TD", u"TH"});
    // When the words of a row have left the table, its fields follow them.
    if (cell ? !IsOfType(cell->GetParentNode(), {u"TR"}) : place.row != own.row) continue;
    nearest = cell;
    known = place;
  }
  if (!nearest) return nullptr;
  const auto step = [](const Nodes& nodes, const Node& from, int steps) -> Node {
    const auto place = std::ranges::find(nodes, from) - nodes.begin() + steps;
    return place >= 0 && place < std::ssize(nodes) ? nodes[place] : nullptr;
  };
  const Node row = nearest->GetParentNode();
  if (own.row == known.row) return step(GetCells(row), nearest, own.cell - known.cell);
  const Node other = step(CollectRows(FindTableOfRow(row)), row, own.row - known.row);
  const Nodes cells = other ? GetCells(other) : Nodes();
  return own.cell <= std::ssize(cells) ? cells[own.cell - 1] : nullptr;
}

TagNodeInsertPos ShownCells::FindPlace(QPD_Dictionary* field) const {
  Node room = FindCell(field);
  if (!room || !HoldsOnlyFields(room)) return {};
  const auto isBlock = [](const Node& kid) { return kid->GetKind() == kStructElement && !IsOfType(kid, {u"Form"}); };
  while (room->GetChildCount() == 1 && isBlock(room->GetChild(0))) room = room->GetChild(0);
  Node anchor;
  const int place = order_.FindPlace(field).value_or(0);
  for (int i = 0; const Node kid = room->GetChild(i); ++i)
    if (HoldsFieldsBefore(kid, order_, place)) anchor = kid;
  return {room, anchor, nullptr};
}

}  // namespace lumarch
