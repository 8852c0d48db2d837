#include "platform/host/recognition/tables/signs/cards.h"

#include <algorithm>
#include <limits>

#include "platform/host/recognition/tables/rows/named_lines.h"

namespace host {

namespace {

/// The first and the last text of a row, in the order of painting.
struct Span {
  int first = std::numeric_limits<int>::max();
  int last = -1;
};

/// Whether the table has a column of numbers. It is no cards then, however it was painted: cards say one thing below
/// another.
bool HasNumberColumn(const PlacedLines& table) {
  constexpr size_t kFewest = 2;
  std::vector<std::vector<const TextChunk*>> columns(table.Columns());
  for (int line = 1; line < table.Lines(); ++line)
    for (const Placed& placed : table.Chunks(line)) columns[placed.first].push_back(placed.chunk);
  return std::ranges::any_of(columns, [](const std::vector<const TextChunk*>& column) {
    return column.size() >= kFewest && std::ranges::all_of(column, [&column](const TextChunk* entry) {
             return entry->IsNumber() && entry->wording.separator == column.front()->wording.separator;
           });
  });
}

/// Whether one of the line and the one above has figures in much larger letters than the words of the other, which say
/// what they count: "24 %" above "more visitors". The lines of one cell look alike.
bool PartsFigures(const PlacedLines& table, int line) {
  constexpr double kMuchLarger = 1.4;
  if (line == 0) return false;
  const bool isAbove = table.Line(line - 1).size > table.Line(line).size;
  const int figures = isAbove ? line - 1 : line;
  const int words = isAbove ? line : line - 1;
  return table.Line(figures).size > kMuchLarger * table.Line(words).size &&
         std::ranges::any_of(table.Chunks(figures), [](const Placed& placed) { return placed.chunk->digits > 0; });
}

}  // namespace

bool AreCards(const PlacedLines& table, const TableRows& rows) {
  // Each line of the head counts as a row, for head lines have no numbers of their own.
  std::vector<Span> painted;
  bool hasFigures = false;
  for (int line = 0, row = -1; line < table.Lines(); ++line) {
    const int next = line < rows.headLines ? line : rows.headLines + rows.rowOf[line];
    const bool partsFigures = PartsFigures(table, line);
    hasFigures |= partsFigures;
    if (next != row || partsFigures) painted.emplace_back();
    row = next;
    for (const Placed& placed : table.Chunks(line))
      for (const int text : placed.chunk->texts) {
        if (placed.chunk->isScanned) return false;
        painted.back().first = std::min(painted.back().first, text);
        painted.back().last = std::max(painted.back().last, text);
      }
  }
  // The rows of other tables with rules may be painted in any order.
  if (table.Area().isRuled && !hasFigures) return false;
  int woven = 0;
  for (size_t i = 1; i < painted.size(); ++i) woven += painted[i - 1].last > painted[i].first;
  return 2 * woven > std::ssize(painted) - 1 && !HasNumberColumn(table) && !HasBoldNames(table);
}

}  // namespace host
