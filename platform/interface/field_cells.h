// Which cells of a table are for the fields behind a text in it.
#pragma once

#include <cstddef>
#include <vector>

/// Returns a place for each field: in a cell of its own when as many cells right behind the text are empty, else all in
/// the first one. No places when that is not empty. `behind` are the cells behind that of the text. `findRoom` gives
/// the place in an empty cell, and null for any other.
template <typename Cells, typename FindRoom>
auto ChooseCellsForFields(const Cells& behind, size_t fieldCount, const FindRoom& findRoom) {
  std::vector<decltype(findRoom(behind.front()))> rooms;
  for (const auto& cell : behind) {
    const auto room = findRoom(cell);
    if (!room) break;
    rooms.push_back(room);
  }
  if (!rooms.empty() && rooms.size() != fieldCount) rooms.assign(fieldCount, rooms.front());
  return rooms;
}
