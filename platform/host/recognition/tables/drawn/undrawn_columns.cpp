#include "platform/host/recognition/tables/drawn/undrawn_columns.h"

#include <algorithm>
#include <optional>

#include "platform/host/recognition/tables/chunks/white_strips.h"

namespace host {

namespace {

/// Returns all that a cell says as one line, from left to right: a number may stand beside the middle of a name of two
/// lines.
ChunkLine InOneLine(const std::vector<ChunkLine>& lines) {
  std::vector<TextChunk> chunks;
  for (const ChunkLine& line : lines) chunks.insert(chunks.end(), line.chunks.begin(), line.chunks.end());
  std::ranges::sort(chunks, {}, [](const TextChunk& chunk) { return chunk.box.left; });
  ChunkLine all = lines.front();
  all.chunks.clear();
  for (TextChunk& chunk : chunks)
    if (!all.chunks.empty() && chunk.box.left < all.chunks.back().box.right)
      all.chunks.back().Append(chunk);
    else
      all.chunks.push_back(std::move(chunk));
  return all;
}

std::vector<ChunkLine> CellsInColumn(const ChunkReader& reader, const FoundTable& table, int column) {
  std::vector<ChunkLine> cells;
  for (const FoundCell& cell : table.cells)
    if (cell.column == column && cell.columnSpan == 1 && !cell.texts.empty())
      cells.push_back(InOneLine(reader.Lines(cell.texts)));
  return cells;
}

/// Whether the cell holds a name with numbers behind it, or with signs where there are no numbers.
bool HasValues(const ChunkLine& cell) {
  const TextChunk& name = cell.chunks.front();
  return cell.chunks.size() > 1 && name.letters > 0 && !name.IsNumber() &&
         std::all_of(cell.chunks.begin() + 1, cell.chunks.end(),
                     [](const TextChunk& chunk) { return chunk.IsNumber() || chunk.letters == 0; });
}

bool HaveValues(const std::vector<ChunkLine>& cells) {
  constexpr ptrdiff_t kFewest = 3;
  const ptrdiff_t count = std::ranges::count_if(cells, HasValues);
  return count >= kFewest && 2 * count > std::ssize(cells);
}

/// Returns the white strips that run through all cells with values.
WhiteStrips StripsOf(const std::vector<ChunkLine>& cells) {
  std::optional<WhiteStrips> white;
  for (const ChunkLine& cell : cells)
    if (HasValues(cell)) white = white ? white->With(cell) : WhiteStrips(cell);
  // Heads may be wider than their numbers, and names of groups reach over them.
  for (const ChunkLine& cell : cells)
    if (const WhiteStrips rest = white->With(cell); rest.Count() == white->Count()) white = rest;
  return *white;
}

/// Whether a cell has a number between the two places. The sign of a currency may stand apart from its amounts, but
/// makes no column.
bool HaveNumberBetween(const std::vector<ChunkLine>& cells, double from, double to) {
  return std::ranges::any_of(cells, [&](const ChunkLine& cell) {
    return std::ranges::any_of(cell.chunks, [&](const TextChunk& chunk) {
      return chunk.digits > 0 && chunk.box.left > from && chunk.box.right < to;
    });
  });
}

/// Returns the places between numbers that stand below each other in all cells, such as the points of an exam.
std::vector<double> EdgesBetweenNumbers(const std::vector<ChunkLine>& cells) {
  constexpr size_t kFewest = 3;
  if (cells.size() < 2 || cells.front().chunks.size() < kFewest) return {};
  WhiteStrips white(cells.front());
  for (const ChunkLine& cell : cells) {
    if (cell.chunks.size() != cells.front().chunks.size() || !std::ranges::all_of(cell.chunks, &TextChunk::IsNumber))
      return {};
    white = white.With(cell);
  }
  std::vector<double> edges = white.Middles();
  if (edges.size() + 1 != cells.front().chunks.size()) edges.clear();
  return edges;
}

/// Adds an upright rule for each edge in each cell of the column, but none through a text.
void AddRules(const ChunkReader& reader, const FoundTable& table, int column, const std::vector<double>& edges,
              std::vector<TableRule>* rules) {
  if (edges.empty()) return;
  for (const FoundCell& cell : table.cells) {
    if (cell.column != column || cell.columnSpan > 1) continue;
    const ChunkLine line = cell.texts.empty() ? ChunkLine() : InOneLine(reader.Lines(cell.texts));
    for (const double edge : edges)
      if (std::ranges::none_of(
              line.chunks, [edge](const TextChunk& chunk) { return chunk.box.left < edge && chunk.box.right > edge; }))
        rules->push_back({edge, cell.box.bottom, cell.box.top});
  }
}

}  // namespace

std::vector<TableRule> FindUndrawnRules(const ChunkReader& reader, const FoundTable& table) {
  std::vector<TableRule> rules;
  bool haveValues = false;  // whether another column has names with their values, which are read cell by cell
  for (int column = 1; column < table.columns; ++column) {
    const std::vector<ChunkLine> cells = CellsInColumn(reader, table, column);
    haveValues |= HaveValues(cells);
    AddRules(reader, table, column, EdgesBetweenNumbers(cells), &rules);
  }
  const std::vector<ChunkLine> cells = CellsInColumn(reader, table, 0);
  if (haveValues || !HaveValues(cells)) return rules;
  std::vector<double> edges;
  for (const double edge : StripsOf(cells).Middles())
    if (edges.empty() || HaveNumberBetween(cells, edges.back(), edge)) edges.push_back(edge);
  AddRules(reader, table, 0, edges, &rules);
  return rules;
}

}  // namespace host
