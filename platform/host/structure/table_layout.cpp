/*
 * Lays the cells of a table out on a grid of rows and columns. The constructor splits the table
 * into sections, AddRows numbers the rows and AddCell finds each cell's column. What ties them
 * together is free_, which holds for each column the first row not yet covered, so rows must be
 * added from top to bottom and cells from left to right.
 */
#include "platform/host/structure/table_layout.h"

#include <algorithm>

namespace host {

namespace {

/// The most columns. No real table is as wide, and a damaged one must not take all memory.
constexpr size_t kMostColumns = 1000;

struct Typed {
  QPD_StructElement* element;
  std::string type;
};

/// The elements right below, those in groups included.
std::vector<Typed> ElementsIn(const QPD_StructElement& parent) {
  std::vector<Typed> elements;
  // The stack is filled in reverse, so a group's kids take the place of the group in the order of
  // the document.
  std::vector<QPD_StructNode*> waiting(parent.Kids().rbegin(), parent.Kids().rend());
  while (!waiting.empty()) {
    QPD_StructElement* element = waiting.back()->Element();
    waiting.pop_back();
    if (!element) continue;
    std::string type = element->MappedTypeInNamespaces();
    if (type == "NonStruct") {
      waiting.insert(waiting.end(), element->Kids().rbegin(), element->Kids().rend());
    } else {
      elements.push_back({element, std::move(type)});
    }
  }
  return elements;
}

size_t Span(const QPD_StructElement& cell, std::string_view key) {
  QPD_Object* value = cell.Attribute("Table", key);
  // A missing, zero or negative span counts as 1.
  return static_cast<size_t>(std::max(value ? value->Integer(1) : 1, 1));
}

}  // namespace

TableLayout::TableLayout(const QPD_StructElement& table) {
  std::vector<QPD_StructElement*> loose;
  for (const auto& [part, type] : ElementsIn(table)) {
    if (type == "TR") loose.push_back(part);
    if (type != "THead" && type != "TBody" && type != "TFoot") continue;
    // Rows outside a section form one of their own, up to the next section. Two loose rows, a
    // "TBody" and one more row make three sections.
    AddRows(std::exchange(loose, {}));
    std::vector<QPD_StructElement*> section;
    for (const auto& [row, rowType] : ElementsIn(*part))
      if (rowType == "TR") section.push_back(row);
    AddRows(section);
  }
  AddRows(loose);
}

void TableLayout::AddRows(const std::vector<QPD_StructElement*>& section) {
  // Row spans end here, so no cell reaches into the next section.
  const size_t end = rows_.size() + section.size();
  for (QPD_StructElement* row : section) {
    for (const auto& [cell, type] : ElementsIn(*row))
      if (type == "TH" || type == "TD") AddCell(cell, type == "TH", rows_.size(), end);
    // The row is added after its cells, so rows_.size() is its own index while they are placed.
    rows_.push_back(row);
  }
}

void TableLayout::AddCell(QPD_StructElement* element, bool isHeader, size_t row, size_t end) {
  // If a cell at row 0, column 0 spans two rows, free_[0] is 2. In row 1 the column is taken, as 2
  // > 1, and the first cell there starts at column 1.
  const auto isTaken = [&](size_t column) { return column < free_.size() && free_[column] > row; };
  size_t column = cells_.empty() || cells_.back().row != row ? 0 : cells_.back().column + cells_.back().columns;
  while (isTaken(column)) ++column;
  const size_t wanted = Span(*element, "ColSpan");
  size_t columns = 1;
  while (columns < wanted && column + columns < kMostColumns && !isTaken(column + columns)) ++columns;
  const size_t wantedRows = Span(*element, "RowSpan");
  const size_t rows = std::min(wantedRows, end - row);
  hasRoom_ = hasRoom_ && columns == wanted && rows == wantedRows;
  free_.resize(std::max(free_.size(), column + columns));
  std::fill_n(free_.begin() + static_cast<std::ptrdiff_t>(column), columns, row + rows);
  cells_.push_back({element, isHeader, row, column, rows, columns});
}

bool TableLayout::IsRegular() const {
  std::vector<size_t> widths(rows_.size());
  for (const TableCell& cell : cells_)
    for (size_t row = cell.row; row < cell.row + cell.rows; ++row) widths[row] += cell.columns;
  return hasRoom_ && std::ranges::all_of(widths, [&](size_t width) { return width == free_.size(); });
}

}  // namespace host
