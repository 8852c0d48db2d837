#include "platform/host/recognition/tables/drawn/grid_rows.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <optional>
#include <span>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/tables/chunks/chunk_reader.h"
#include "platform/host/recognition/tables/chunks/painted_rows.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

using Row = std::span<const FoundCell>;

/// Calls `add` for each row, with true when no cell reaches into it or out of it. The rows that the calls add replace
/// the old ones.
void Rebuild(FoundTable* table, const std::function<void(Row row, bool isAlone, FoundTable* rebuilt)>& add) {
  FoundTable rebuilt = {table->box, 0, table->columns, {}, table->doubt};
  rebuilt.title = table->title;
  int reached = 0;
  for (int number = 0; number < table->rows; ++number) {
    const Row row = std::ranges::equal_range(table->cells, number, {}, &FoundCell::row);
    const bool isReachedInto = reached > number;
    for (const FoundCell& cell : row) reached = std::max(reached, number + cell.rowSpan);
    add(row, !isReachedInto && reached == number + 1, &rebuilt);
  }
  *table = std::move(rebuilt);
}

void Append(Row row, FoundTable* table) {
  for (const FoundCell& cell : row) table->cells.emplace_back(cell).row = table->rows;
  ++table->rows;
}

bool HoldsNothing(const PagePieces& page, const FoundCell& cell) {
  const auto isInside = [&cell](const auto& piece) { return HoldsCenter(cell.box, piece.box); };
  return cell.texts.empty() && std::ranges::none_of(page.annotations, isInside) &&
         std::ranges::none_of(page.drawings, isInside);
}

/// Returns the heights of the blank lines that run through the whole row, from above.
std::vector<float> BlankLines(const PagePieces& page, Row row) {
  constexpr double kLowest = 0.9;  // of the size
  std::vector<const TextPiece*> pieces;
  for (const FoundCell& cell : row)
    for (const int text : cell.texts) pieces.push_back(&page.texts[text]);
  std::ranges::sort(pieces, std::greater(), [](const TextPiece* piece) { return piece->box.top; });
  std::vector<float> heights;
  float bottom = pieces.empty() ? 0 : pieces.front()->box.bottom;
  for (const TextPiece* piece : pieces) {
    if (bottom - piece->box.top > kLowest * piece->size) heights.push_back((bottom + piece->box.top) / 2);
    bottom = std::min(bottom, piece->box.bottom);
  }
  return heights;
}

/// Returns what the cell says in the line.
std::optional<TextChunk> TextIn(const FoundCell& cell, const ChunkLine& line) {
  std::optional<TextChunk> text;
  for (const TextChunk& chunk : line.chunks) {
    if (!HoldsCenter(cell.box, chunk.box)) continue;
    if (text)
      text->Append(chunk);
    else
      text = chunk;
  }
  return text;
}

/// Whether the line goes on with the name of the row, or with a sentence that had no room above.
bool GoesOn(Row row, const std::vector<ChunkLine>& lines, size_t line) {
  const double size = lines[line].size;
  bool goesOn = false;
  for (const FoundCell& cell : row) {
    const std::optional<TextChunk> first = TextIn(cell, lines.front());
    const std::optional<TextChunk> upper = TextIn(cell, lines[line - 1]);
    const std::optional<TextChunk> lower = TextIn(cell, lines[line]);
    if (!upper || !lower) continue;
    const bool isName = &cell == &row.front();
    const bool isWrapped = IsWrapped(*upper, *lower, cell.box.right - upper->box.left - size / 2, size);
    // Small letters tell nothing in a cell that begins with one.
    const bool isOpen = first && first->startsWithCapital && upper->GoesOnIn(*lower);
    // A name that had room beside the one above begins a row.
    if (isName && !isWrapped && !isOpen) return false;
    goesOn |= isOpen && (isName || isWrapped);
  }
  return goesOn;
}

/// Returns the heights above the lines that were painted behind all that stands above them in the row. Some programs
/// paint line by line, also where cells go on. So there are no heights when the first name, or the text beside it, goes
/// on in all others.
std::vector<float> PaintedRows(const PagePieces& page, const TableRules& rules, Row row) {
  std::vector<int> texts;
  for (const FoundCell& cell : row) texts.insert(texts.end(), cell.texts.begin(), cell.texts.end());
  const std::vector<ChunkLine> lines = ChunkReader(page, rules).Lines(texts);
  const std::vector<bool> isLater = FindLinesPaintedLater(lines);
  std::vector<float> heights;
  bool goesOn = false;
  bool beginsAgain = false;
  for (size_t i = 1; i < lines.size(); ++i) {
    if (!isLater[i]) continue;
    heights.push_back((lines[i - 1].bottom + lines[i].top) / 2);
    if (TextIn(row.front(), lines[i])) (GoesOn(row, lines, i) ? goesOn : beginsAgain) = true;
  }
  if (goesOn && !beginsAgain) heights.clear();
  return heights;
}

std::vector<FoundCell> PartOf(const PagePieces& page, Row row, float top, float bottom) {
  std::vector<FoundCell> cells(row.begin(), row.end());
  for (FoundCell& cell : cells) {
    cell.box.top = top;
    cell.box.bottom = bottom;
    std::erase_if(cell.texts,
                  [&](int text) { return page.texts[text].Middle() > top || page.texts[text].Middle() <= bottom; });
  }
  return cells;
}

/// Whether the cells, which are a part of a row, make a row themselves. Blank lines part the paragraphs of a cell, too,
/// but a row has a head and most of its cells.
bool IsRow(const std::vector<FoundCell>& cells) {
  const size_t filled = std::ranges::count_if(cells, [](const FoundCell& cell) { return !cell.texts.empty(); });
  return filled > 1 && 2 * filled > cells.size() && !cells.front().texts.empty();
}

/// Whether the cell reaches up beside the heads, though all it says stands below them and was painted later. It names
/// the numbers of the first row then. Where heads really have two rows, one of them stands over several columns.
bool IsNameBelowHeads(const PagePieces& page, const TableRules& rules, const FoundTable& table, const FoundCell& cell) {
  if (cell.row > 0 || cell.rowSpan != 2 || cell.texts.empty()) return false;
  bool hasHeads = false;
  bool hasNumbers = false;
  for (const FoundCell& other : table.cells) {
    if (&other == &cell || other.row > 1 || other.texts.empty()) continue;
    if (other.row == 1) {
      hasNumbers |= ChunkReader(page, rules).Chunk(other.texts).IsNumber();
      continue;
    }
    const auto isBelow = [&](int text) { return page.texts[text].Middle() < other.box.bottom; };
    if (other.rowSpan > 1 || other.columnSpan > 1 || !std::ranges::all_of(cell.texts, isBelow) ||
        std::ranges::min(cell.texts) < std::ranges::max(other.texts))
      return false;
    hasHeads = true;
  }
  return hasHeads && hasNumbers;
}

/// Whether the lines of the cell belong to several rows, which were painted one by one with no line drawn between them.
/// What is written into a merged cell is painted in one go, or need not begin beside each row.
bool HoldsRows(const PagePieces& page, const TableRules& rules, const FoundCell& cell, Row beside) {
  const size_t count = ChunkReader(page, rules).Lines(cell.texts).size();
  if (count < 2 || PaintedRows(page, rules, beside).size() + 1 < count) return false;
  const auto [first, last] = std::ranges::minmax(cell.texts);
  if (last - first < std::ssize(cell.texts)) return false;
  bool hasLines = false;
  for (const FoundCell& other : beside) {
    const std::vector<ChunkLine> lines = ChunkReader(page, rules).Lines(other.texts);
    if (other.rowSpan > 1 || lines.size() < 2) continue;
    hasLines = true;
    const auto isAtFirst = [&](int text) {
      const double middle = page.texts[text].Middle();
      return middle < other.box.top && middle > lines.front().bottom;
    };
    if (std::ranges::none_of(cell.texts, isAtFirst)) return false;
  }
  return hasLines;
}

/// Whether the empty cell has a field that fills the height of one of the rows beside it. Forms leave out the lines
/// between the fields of rows and what nobody fills in above or below them.
bool HoldsFieldOfRow(const std::vector<FloatRect>& fields, const FoundCell& cell, Row beside) {
  constexpr float kOneEdge = 3;
  const auto isRowOf = [](const FloatRect& field) {
    return [&field](const FoundCell& other) {
      return other.rowSpan == 1 && std::abs(other.box.bottom - field.bottom) < kOneEdge &&
             std::abs(other.box.top - field.top) < kOneEdge;
    };
  };
  return cell.texts.empty() && std::ranges::any_of(fields, [&](const FloatRect& field) {
           return HoldsCenter(cell.box, field) && std::ranges::any_of(beside, isRowOf(field));
         });
}

/// Whether the lines of the cell name the fields in the rows beside it. Forms draw lines only where somebody writes.
bool NamesFieldsOfRows(const PagePieces& page, const TableRules& rules, const std::vector<FloatRect>& fields,
                       const FoundCell& cell, Row beside) {
  std::vector<FloatRect> rows;
  for (const FoundCell& other : beside) {
    if (other.rowSpan > 1) continue;
    if (std::ranges::any_of(other.texts, [&](int text) { return HasLetter(page.texts[text].text); })) return false;
    const auto isInRow = [&other](const FloatRect& field) {
      const float middle = (field.bottom + field.top) / 2;
      return middle > other.box.bottom && middle < other.box.top;
    };
    if (std::ranges::any_of(fields, isInRow) && (rows.empty() || rows.back().top > other.box.top))
      rows.push_back(other.box);
  }
  if (rows.size() < 2) return false;
  const std::vector<ChunkLine> lines = ChunkReader(page, rules).Lines(cell.texts);
  return std::ranges::all_of(rows, [&lines](const FloatRect& row) {
    const auto first = std::ranges::find_if(lines, [&row](const ChunkLine& line) {
      const double middle = (line.bottom + line.top) / 2;
      return middle > row.bottom && middle < row.top;
    });
    return first != lines.end() && (first == lines.begin() || !first[-1].chunks.back().GoesOnIn(first->chunks.front()));
  });
}

}  // namespace

void DropEmptyRows(const PagePieces& page, RuleGrid* grid) {
  FoundTable& table = grid->table;
  Rebuild(&table, [&page](Row row, bool isAlone, FoundTable* rebuilt) {
    if (!isAlone || !std::ranges::all_of(row, [&page](const FoundCell& cell) { return HoldsNothing(page, cell); }))
      Append(row, rebuilt);
  });
  for (int column = table.columns - 1; column > 0; --column) {
    if (std::ranges::count(table.cells, column, &FoundCell::column) > 0) continue;
    for (FoundCell& cell : table.cells) {
      if (cell.column > column)
        --cell.column;
      else if (cell.column + cell.columnSpan > column)
        --cell.columnSpan;
    }
    grid->edges.erase(grid->edges.begin() + column);
    --table.columns;
  }
}

void KeepToRows(const PagePieces& page, const TableRules& rules, FoundTable* table) {
  const std::vector<FloatRect> fields = page.Fields();
  std::vector<FoundCell> cells;
  for (const FoundCell& cell : table->cells) {
    if (cell.rowSpan < 2) {
      cells.push_back(cell);
      continue;
    }
    const bool isHead = cell.row == 0 && cell.rowSpan < table->rows;
    std::vector<FoundCell> beside;
    std::ranges::copy_if(table->cells, std::back_inserter(beside), [&cell](const FoundCell& other) {
      return other.row >= cell.row && other.row + other.rowSpan <= cell.row + cell.rowSpan;
    });
    const bool isParted = (!isHead && HoldsRows(page, rules, cell, beside)) || HoldsFieldOfRow(fields, cell, beside) ||
                          NamesFieldsOfRows(page, rules, fields, cell, beside);
    if (!isParted && !IsNameBelowHeads(page, rules, *table, cell)) {
      cells.push_back(cell);
      continue;
    }
    for (int row = cell.row; row < cell.row + cell.rowSpan; ++row) {
      FoundCell& part = cells.emplace_back(cell);
      part.row = row;
      part.rowSpan = 1;
      const auto other = std::ranges::find_if(
          beside, [row](const FoundCell& candidate) { return candidate.row == row && candidate.rowSpan == 1; });
      if (other == beside.end()) continue;
      part = PartOf(page, Row(&part, 1), other->box.top, other->box.bottom).front();
    }
  }
  table->cells = std::move(cells);
  SortCells(table);
}

void SplitRows(const PagePieces& page, const TableRules& rules, FoundTable* table) {
  Rebuild(table, [&](Row row, bool isAlone, FoundTable* rebuilt) {
    if (!isAlone) return Append(row, rebuilt);
    std::vector<float> heights = BlankLines(page, row);
    if (heights.empty()) {
      heights = PaintedRows(page, rules, row);
      // Two lines of a head are no two rows, for people end the lines of heads themselves.
      if (row.front().row == 0 && table->rows > 1 && heights.size() == 1) heights.clear();
    }
    if (heights.empty()) return Append(row, rebuilt);
    float top = row.front().box.top;
    const float bottom = row.front().box.bottom;
    for (size_t i = 0; i < heights.size(); ++i) {
      const std::vector<FoundCell> above = PartOf(page, row, top, heights[i]);
      if (!IsRow(above) || !IsRow(PartOf(page, row, heights[i], i + 1 < heights.size() ? heights[i + 1] : bottom)))
        continue;
      Append(above, rebuilt);
      top = heights[i];
    }
    top == row.front().box.top ? Append(row, rebuilt) : Append(PartOf(page, row, top, bottom), rebuilt);
  });
}

std::vector<FoundCell> CellsBetween(const std::vector<double>& edges, const FloatRect& box,
                                    const std::vector<ChunkLine>& lines) {
  const std::vector<double> inner(edges.begin() + 1, edges.end() - 1);
  std::vector<FoundCell> cells(edges.size() - 1);
  for (size_t column = 0; column < cells.size(); ++column) {
    cells[column].column = static_cast<int>(column);
    cells[column].box = {static_cast<float>(edges[column]), box.bottom, static_cast<float>(edges[column + 1]), box.top};
  }
  for (const ChunkLine& line : lines)
    for (const TextChunk& chunk : line.chunks) {
      if (!KeepsToColumn(chunk, inner)) return {};
      std::vector<int>& texts = cells[FirstColumn(chunk, inner)].texts;
      texts.insert(texts.end(), chunk.texts.begin(), chunk.texts.end());
    }
  return cells;
}

void PartColumns(const PagePieces& page, const TableRules& rules, const std::vector<double>& edges, FoundTable* table) {
  Rebuild(table, [&](Row row, bool isAlone, FoundTable* rebuilt) {
    if (!isAlone || row.size() > 1) return Append(row, rebuilt);
    const std::vector<ChunkLine> lines = ChunkReader(page, rules).Lines(row.front().texts);
    const std::vector<FoundCell> cells = CellsBetween(edges, row.front().box, lines);
    const size_t filled = std::ranges::count_if(cells, [](const FoundCell& cell) { return !cell.texts.empty(); });
    Append(2 * filled > cells.size() ? Row(cells) : row, rebuilt);
  });
}

}  // namespace host
