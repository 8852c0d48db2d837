#include "platform/host/recognition/tables/spreadsheets/spreadsheet_grid.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "platform/host/recognition/tables/spreadsheets/spreadsheet_cells.h"
#include "platform/host/recognition/tables/spreadsheets/spreadsheet_columns.h"

namespace host {

SpreadsheetGrid::SpreadsheetGrid(std::vector<ChunkLine> cells, const std::vector<double>& edges)
    : lines_(std::move(cells)), pitch_(PitchOf(lines_, 0.5)) {
  std::vector<ChunkLine> rows;
  // A line with a single cell is a title, unless it is half a line of a long cell beside others.
  for (size_t i = 0; i < lines_.size(); ++i)
    if (lines_[i].chunks.size() > 1 || IsHalfLine(i)) rows.push_back(lines_[i]);
  edges_ = edges.empty() ? FindSpreadsheetEdges(rows) : edges;
  columns_ = ColumnsBetween(rows, edges_);
  // A heading may stand before the numbers below it, but not before the end of the last column.
  if (columns_.size() == Columns())
    for (size_t i = 0; i < edges_.size(); ++i) edges_[i] = std::min(edges_[i], columns_[i].right);
  if (columns_.size() == Columns()) FindRows();
}

bool SpreadsheetGrid::IsHalfLine(size_t line) const {
  constexpr double kHalfLine = 0.85;  // of the size
  const auto isBeside = [&](size_t other) {
    return other < lines_.size() && lines_[other].chunks.size() > 1 &&
           std::abs(lines_[line].baseline - lines_[other].baseline) < kHalfLine * lines_[line].size;
  };
  return isBeside(line - 1) || isBeside(line + 1);
}

bool SpreadsheetGrid::HasTextBeside() const {
  constexpr double kOnePlace = 0.6;
  constexpr double kInset = 0.1;  // of the size
  std::vector<FloatRect> first;   // the first cells of the rows that begin in the first column
  for (const ChunkLine& line : lines_)
    if (line.chunks.size() > 1 && ColumnOf(line.chunks.front()) == 0) first.push_back(line.chunks.front().box);
  if (first.empty()) return false;
  std::ranges::sort(first, {}, &FloatRect::left);
  const FloatRect& middle = first[first.size() / 2];
  const auto beginsThere = [&](const FloatRect& box) { return std::abs(box.left - middle.left) < kOnePlace; };
  const bool isAtLeft = std::ranges::any_of(
      first, [&](const FloatRect& box) { return beginsThere(box) && std::abs(box.right - middle.right) > kOnePlace; });
  return 2 * std::ranges::count_if(first, beginsThere) > std::ssize(first) &&
         std::ranges::any_of(lines_, [&](const ChunkLine& line) {
           const double before = middle.left - line.chunks.front().box.left;
           // Numbers that are all as wide may stand at the right of their column, but leave more room than that.
           return before > kInset * line.size &&
                  (isAtLeft || (line.chunks.size() == 1 && before < kWidestSpace * line.size));
         });
}

bool SpreadsheetGrid::HasParagraph() const {
  const auto goesOn = [this](const ChunkLine& line, const ChunkLine& next) {
    return line.chunks.size() == 1 && next.chunks.size() == 1 && ReachesOver(line.chunks[0]) &&
           line.chunks[0].heard.GoesOnBelow(next.chunks[0].heard);
  };
  return std::ranges::adjacent_find(lines_, goesOn) != lines_.end();
}

bool SpreadsheetGrid::IsFilled() const {
  if (columns_.size() != Columns() || HasTextBeside() || HasParagraph()) return false;
  constexpr int kFewestRows = 3;
  constexpr size_t kFewestColumns = 3;
  constexpr double kFewestCells = 2.1;  // in a row: lists have their labels and their texts
  constexpr double kMost = 0.69;
  constexpr double kNearlyAll = 0.85;
  constexpr int kMostTitles = 2;  // lines above the table for each of its rows
  int rows = 0;
  int titles = 0;
  int others = 0;
  int cells = 0;
  int keeping = 0;
  int pairs = 0;
  int toRight = 0;
  int toLeft = 0;
  for (size_t i = 0; i < lines_.size(); ++i) {
    const std::vector<TextChunk>& line = lines_[i].chunks;
    if (line.size() == 1) {
      titles += rows == 0;
      others += rows > 0 && rows_[i] != rows_[i - 1];
      continue;
    }
    ++rows;
    for (size_t k = 0; k < line.size(); ++k) {
      ++cells;
      keeping += !ReachesOver(line[k]);
      if (k == 0) continue;
      if (ColumnOf(line[k]) == ColumnOf(line[k - 1])) return false;
      // All lines of a cell are painted before the next cell.
      if (HasSeveralLines(i)) continue;
      ++pairs;
      toRight += FollowsInPainting(line[k - 1], line[k]);
      toLeft += FollowsInPainting(line[k], line[k - 1]);
    }
  }
  return rows >= kFewestRows && Columns() >= kFewestColumns && titles <= kMostTitles * rows &&
         rows > kMost * (rows + others) && cells > kFewestCells * rows && keeping > kNearlyAll * cells &&
         std::max(toRight, toLeft) > kNearlyAll * pairs;
}

bool SpreadsheetGrid::HasSeveralLines(size_t line) const {
  return (line > 0 && rows_[line - 1] == rows_[line]) || (line + 1 < rows_.size() && rows_[line + 1] == rows_[line]);
}

bool SpreadsheetGrid::ReachesOver(const TextChunk& cell) const {
  const size_t column = ColumnOf(cell);
  return column < edges_.size() && cell.box.right > edges_[column] + kWidestSpace * cell.size;
}

bool SpreadsheetGrid::IsNext(const ChunkLine& line, const TextChunk& above, const ChunkLine& next,
                             const TextChunk& below) const {
  if (!FollowsInPainting(above, below) || ColumnOf(above) != ColumnOf(below) || !AreAligned(above.box, below.box) ||
      above.isBold != below.isBold)
    return false;
  // A title stands above the first cell of a row, and is painted before it.
  const bool beginsRow =
      std::ranges::any_of(next.chunks, [&below](const TextChunk& other) { return FollowsInPainting(below, other); });
  return line.chunks.size() > 1 || !beginsRow || below.startsSmall;
}

bool SpreadsheetGrid::GoesOn(const ChunkLine& line, const TextChunk& above, const ChunkLine& next,
                             const TextChunk& below) const {
  constexpr double kNearlyFull = 0.8;
  if (!IsNext(line, above, next, below)) return false;
  // The lines of one cell are closer than rows, which have room around their text.
  constexpr double kCloser = 0.92;
  if (line.baseline - next.baseline < kCloser * pitch_ * next.size) return true;
  const TableColumn& column = columns_[ColumnOf(below)];
  const double width = column.right - column.left;
  return above.Width() < width + next.size &&
         above.Width() + kNarrowestSpace * next.size + below.firstWord > kNearlyFull * width;
}

bool SpreadsheetGrid::IsUpperPart(const ChunkLine& line, const ChunkLine& next) const {
  return line.chunks.size() < next.chunks.size() && std::ranges::all_of(line.chunks, [&](const TextChunk& above) {
           return std::ranges::any_of(next.chunks,
                                      [&](const TextChunk& below) { return IsNext(line, above, next, below); });
         });
}

void SpreadsheetGrid::FindRows() {
  constexpr size_t kNear = 4;
  constexpr double kNextLine = 1.5;  // of the size
  size_t end = 0;                    // the last line of the row
  for (size_t i = 0; i < lines_.size(); ++i) {
    rows_.push_back(i == 0 ? 0 : rows_.back() + (i > end));
    for (size_t next = i + 1; next < std::min(lines_.size(), i + kNear); ++next) {
      if (lines_[i].baseline - lines_[next].baseline > kNextLine * lines_[i].size) break;
      const bool goesOn = std::ranges::any_of(lines_[i].chunks, [&](const TextChunk& above) {
        return std::ranges::any_of(
            lines_[next].chunks, [&](const TextChunk& below) { return GoesOn(lines_[i], above, lines_[next], below); });
      });
      const bool isFirst = i == 0 || rows_[i - 1] != rows_[i];
      if (goesOn || (isFirst && IsUpperPart(lines_[i], lines_[next]))) end = std::max(end, next);
    }
  }
}

}  // namespace host
