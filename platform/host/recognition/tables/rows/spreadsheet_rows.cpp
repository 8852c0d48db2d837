#include "platform/host/recognition/tables/rows/spreadsheet_rows.h"

#include <algorithm>

#include "platform/host/recognition/tables/rows/head_lines.h"

namespace host {

namespace {

/// Whether a text of the first line comes again below in its column.
bool ComesAgain(const PlacedLines& table) {
  return std::ranges::any_of(table.Chunks(0), [&table](const Placed& placed) {
    return std::any_of(table.Chunks().begin() + 1, table.Chunks().end(), [&placed](const std::vector<Placed>& row) {
      return std::ranges::any_of(row, [&placed](const Placed& other) {
        return other.first == placed.first && AreSame(*other.chunk, *placed.chunk);
      });
    });
  });
}

/// Whether the first line is probably a head, though nothing sets it off. People head the columns of a sheet, unless it
/// begins with data or goes on from another page.
bool HasHead(const PlacedLines& table) {
  const ChunkLine& first = table.Line(0);
  return !table.HasLabels() && !ComesAgain(table) && ContrastBetween(table, first.bottom, first.top) >= 0;
}

}  // namespace

TableRows FindSpreadsheetRows(const PlacedLines& table) {
  const std::vector<int>& rows = table.Area().rows;
  const auto isAlone = [&](int end) {
    int cells = 0;
    for (int line = end - 1; line >= 0 && rows[line] == rows[end - 1]; --line)
      cells = std::max<int>(cells, table.Chunks(line).size());
    return cells == 1 && table.Chunks(end - 1).front().last == 0;
  };
  TableRows found;
  int& head = found.headLines;
  head = HeadLines(table);
  found.isHeadGuessed = head == 0 && HasHead(table);
  if (found.isHeadGuessed) head = 1;
  while (head > 0 && head < table.Lines() && rows[head] == rows[head - 1]) ++head;
  while (head > 1 && isAlone(head)) --head;  // a name alone belongs to the rows below
  found.rowOf.assign(table.Lines(), 0);
  for (int line = head + 1; line < table.Lines(); ++line)
    found.rowOf[line] = found.rowOf[line - 1] + (rows[line] != rows[line - 1]);
  return found;
}

}  // namespace host
