// Which cells of a table are for the fields behind a text in it.
#pragma once

#include <cstddef>
#include <vector>

/// The next cells are, if they are empty: one for each field, or else the first for all. `behind` are the cells behind
/// that of the text, and `findRoom` gives the place in an empty one, null for another. None when there is no room.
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
