// Which cells of a table are for the fields behind a text in it.
#pragma once

#include <cstddef>
#include <vector>

/// Chooses cells for the fields: the next ones if they are empty, one for each field, or else the first one for all.
/// `behind` are the cells behind that of the text. `findRoom` gives the place in an empty cell, and null for any other.
/// Returns no cells when there is no room.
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
