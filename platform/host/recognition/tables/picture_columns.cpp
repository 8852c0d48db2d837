/*
 * Adds images to a table that was found by its texts alone. FindPictures looks for a column of
 * images on one side, and AddColumn makes cells of them. PutIntoCells then fills empty cells
 * inside the table. Both ways tie an image to a row by the heights of the row's texts, from
 * BoxesOfRows and FindRowBeside.
 */
#include "platform/host/recognition/tables/picture_columns.h"

#include <algorithm>
#include <map>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/tables/chunks/chunk_lines.h"

namespace host {

namespace {

// Unites the text boxes of each row. A cell over several rows counts for its first one only, and a
// row without texts keeps its default box.
std::vector<FloatRect> BoxesOfRows(const PagePieces& page, const FoundTable& table) {
  std::vector<FloatRect> rows(table.rows);
  for (const FoundCell& cell : table.cells)
    for (const int text : cell.texts) rows[cell.row] = Union(rows[cell.row], page.texts[text].box);
  return rows;
}

/// Returns the row that the picture stands beside; -1 when there is none or several.
int FindRowBeside(const FloatRect& picture, const std::vector<FloatRect>& rows) {
  int found = -1;
  for (int i = 0; i < std::ssize(rows); ++i) {
    // The middle of the row must lie within the picture's height. A picture from 690 to 730 stands
    // beside a row from 700 to 712, but if it also reaches the middle of another row, it belongs
    // to neither.
    const float middle = (rows[i].bottom + rows[i].top) / 2;
    if (IsEmpty(rows[i]) || middle < picture.bottom || middle > picture.top) continue;
    if (found >= 0) return -1;
    found = i;
  }
  return found;
}

/// Returns the pictures on one side of the table by their rows. Returns none unless they make a column.
std::map<int, FloatRect> FindPictures(const PagePieces& page, const FoundTable& table, bool isLeft) {
  constexpr double kFarthest = 60;  // from the text, in points
  constexpr double kMostly = 0.5;   // of the rows
  const std::vector<FloatRect> rows = BoxesOfRows(page, table);
  std::map<int, FloatRect> pictures;
  for (const Drawing& drawing : page.drawings) {
    const FloatRect& box = drawing.box;
    const double gap = isLeft ? table.box.left - box.right : box.left - table.box.right;
    const int row = drawing.isImage && gap >= 0 && gap < kFarthest ? FindRowBeside(box, rows) : -1;
    if (row < 0) continue;
    // One picture out of line, or a second one in the same row, discards the whole side rather
    // than that picture.
    if (!pictures.empty() && !AreAligned(pictures.begin()->second, box)) return {};
    if (!pictures.emplace(row, box).second) return {};
  }
  // More than half of the rows, and at least two, need a picture: three of four rows, or both of
  // two.
  return std::ssize(pictures) > std::max(1., kMostly * table.rows) ? pictures : std::map<int, FloatRect>();
}

// Gives every row a cell, with or without a picture. A cell without one becomes a head if the
// first cell found in its row is a head, so that a head row stays whole.
void AddColumn(const std::map<int, FloatRect>& pictures, bool isFirst, FoundTable* table) {
  if (isFirst)
    for (FoundCell& cell : table->cells) ++cell.column;
  for (int row = 0; row < table->rows; ++row) {
    const auto isInRow = [row](const FoundCell& cell) { return cell.row == row; };
    const auto known = std::ranges::find_if(table->cells, isInRow);
    const auto picture = pictures.find(row);
    const bool isHead = picture == pictures.end() && known != table->cells.end() && known->isHeader;
    const FloatRect box = picture == pictures.end() ? FloatRect() : picture->second;
    table->cells.push_back({row, isFirst ? 0 : table->columns, 1, 1, isHead, box, {}});
    table->box = Union(table->box, box);
  }
  // Only now, since the loop uses the old count as the index of a new last column.
  ++table->columns;
  SortCells(table);
}

/// Puts pictures into the empty cells that they stand in. Pictures are mostly higher than the texts beside them, and no
/// rules need to tell where their cells end.
void PutIntoCells(const PagePieces& page, FoundTable* table) {
  const std::vector<FloatRect> rows = BoxesOfRows(page, *table);
  std::vector<FloatRect> columns(table->columns);
  for (const FoundCell& cell : table->cells)
    if (cell.columnSpan == 1) columns[cell.column] = Union(columns[cell.column], cell.box);
  for (const Drawing& drawing : page.drawings) {
    const FloatRect& box = drawing.box;
    const int row = drawing.isImage ? FindRowBeside(box, rows) : -1;
    const auto isAround = [&](const FoundCell& cell) {
      const FloatRect& column = columns[cell.column];
      return cell.row == row && cell.columnSpan == 1 && column.left < box.right && column.right > box.left;
    };
    const auto cell = std::ranges::find_if(table->cells, isAround);
    // The picture must overlap exactly one column, and its cell must hold neither text nor a box.
    // This also passes over pictures that AddColumn has just placed, and keeps the first of two in
    // one cell.
    if (cell == table->cells.end() || !cell->texts.empty() || !IsEmpty(cell->box) ||
        std::any_of(cell + 1, table->cells.end(), isAround))
      continue;
    cell->box = box;
    table->box = Union(table->box, box);
  }
}

}  // namespace

void AddPictureColumns(const PagePieces& page, FoundTable* table) {
  for (const bool isLeft : {true, false})
    if (const auto pictures = FindPictures(page, *table, isLeft); !pictures.empty()) AddColumn(pictures, isLeft, table);
  PutIntoCells(page, table);
}

}  // namespace host
