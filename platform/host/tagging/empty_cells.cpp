/*
 * Finds elements of tagged tables that can still take content, starting from a neighbour in a
 * recognised row or from tagged content. All three ways of asking go through FindRoom, which
 * refuses cells that hold something or were given away before. What is handed out is recorded in
 * the taken set, so the answers depend on the order of the calls.
 */
#include "platform/host/tagging/empty_cells.h"

#include <algorithm>

#include "platform/host/tagging/text_places.h"
#include "platform/interface/field_cells.h"

namespace host {

namespace {

/// Adds the rows of the table that the element is or holds.
void AddRows(QPD_StructElement* element, std::vector<QPD_StructElement*>* rows) {
  if (!element) return;
  // The search ends at a row, so that the rows of a table nested in a cell are not mixed in.
  if (element->MappedTypeInNamespaces() == "TR") return rows->push_back(element);
  for (QPD_StructNode* kid : element->Kids()) AddRows(kid->Element(), rows);
}

}  // namespace

QPD_StructElement* EmptyCells::Take(const Region& row, size_t index) {
  const auto take = [&](size_t other) -> QPD_StructElement* {
    QPD_StructNode* tagged = tags_.FindPart("TR", row.kids[other]);
    if (!tagged) return nullptr;
    const std::vector<QPD_StructNode*>& cells = tagged->Parent()->Kids();
    // Shifts the place of the tagged neighbour by the distance in the recognised row: with the
    // neighbour 0 at place 3, index 2 gives place 5. A place before the first cell wraps to a huge
    // number and fails the check of the size.
    const size_t place = (std::ranges::find(cells, tagged) - cells.begin()) + index - other;
    QPD_StructElement* room = place < cells.size() ? FindRoom(cells[place]) : nullptr;
    if (room) taken_.insert(room);
    return room;
  };
  // The nearest tagged cell before counts first, then the nearest behind. Only that one is tried,
  // even if it gives no room.
  for (size_t before = index; before-- > 0;)
    if (tags_.StateOf(row.kids[before]) == RegionTags::kTagged) return take(before);
  for (size_t behind = index + 1; behind < row.kids.size(); ++behind)
    if (tags_.StateOf(row.kids[behind]) == RegionTags::kTagged) return take(behind);
  return nullptr;
}

std::vector<QPD_StructElement*> EmptyCells::TakeRowBelow(QPD_StructNode* content, size_t count) {
  const QPD_StructNode* part = PartOf("Table", content);
  if (!part) return {};
  std::vector<QPD_StructElement*> rows;
  for (QPD_StructNode* kid : part->Parent()->Kids()) AddRows(kid->Element(), &rows);
  const QPD_StructNode* cell = PartOf("TR", content);
  // Starts at the row of the content itself, which drops out as long as its cell counts as filled.
  // Without a row around the content nothing is found, as the rows hold no null.
  for (auto row = std::ranges::find(rows, cell ? cell->Parent() : nullptr); row != rows.end(); ++row) {
    std::vector<QPD_StructElement*> rooms;
    for (QPD_StructNode* kid : (*row)->Kids()) rooms.push_back(FindRoom(kid));
    // A row is taken whole or not at all, so nothing is marked before every cell has room.
    if (rooms.size() != count || std::ranges::count(rooms, nullptr) > 0) continue;
    taken_.insert(rooms.begin(), rooms.end());
    return rooms;
  }
  return {};
}

std::vector<QPD_StructElement*> EmptyCells::TakeForFields(QPD_StructNode* text, size_t count) {
  QPD_StructNode* cell = PartOf("TR", text);
  if (!cell) return {};
  const std::vector<QPD_StructNode*>& row = cell->Parent()->Kids();
  const std::vector<QPD_StructNode*> behind(std::ranges::find(row, cell) + 1, row.end());
  const auto rooms = ChooseCellsForFields(behind, count, [this](QPD_StructNode* one) { return FindRoom(one); });
  taken_.insert(rooms.begin(), rooms.end());
  return rooms;
}

QPD_StructElement* EmptyCells::FindRoom(QPD_StructNode* cell) const {
  QPD_StructElement* room = cell->Element();
  // Once nothing is inside, the descent passes only bare wrappers: a cell with one empty paragraph
  // gives the paragraph.
  if (!room || HoldsSomething(room)) return nullptr;
  while (room->Kids().size() == 1 && room->Kids().front()->Element()) room = room->Kids().front()->Element();
  return taken_.contains(room) ? nullptr : room;
}

bool EmptyCells::HoldsSomething(QPD_StructNode* node) const {
  // A leaf counts when it refers to an object or is among the content read on the page. Other
  // marked content leaves the cell empty.
  if (!node->Element()) return node->ObjectReference() || content_.contains(node);
  return std::ranges::any_of(node->Element()->Kids(), [this](QPD_StructNode* kid) { return HoldsSomething(kid); });
}

}  // namespace host
