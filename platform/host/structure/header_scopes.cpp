#include "platform/host/structure/header_scopes.h"

#include <algorithm>
#include <vector>

#include "platform/host/structure/table_layout.h"

namespace host {

namespace {

/// The cells of a row by their columns, or those of a column by their rows.
struct Line {
  int headers = 0;
  int data = 0;
  size_t lastData = 0;

  void Add(bool isHeader, size_t place) {
    ++(isHeader ? headers : data);
    if (!isHeader) lastData = std::max(lastData, place);
  }

  /// The share of headers among the other cells of the line, as one of its headers sees them.
  double ShareOfHeaders() const { return headers + data > 1 ? (headers - 1.0) / (headers + data - 1) : 1; }
};

double MedianShareOfHeaders(const std::vector<Line>& rows) {
  std::vector<double> shares;
  for (const Line& row : rows) shares.push_back(row.ShareOfHeaders());
  if (shares.empty()) return 0;
  const auto middle = shares.begin() + (shares.size() - 1) / 2;
  std::ranges::nth_element(shares, middle);
  return *middle;
}

/// True when the header heads its column, false for its row. A row of headers heads its columns, even with a data cell
/// or two in it, unless the rows are all like that. Any other header is for the data that follows it. When data follows
/// both ways, or neither, it stands in a line of headers that all head what lies across.
bool HeadsColumn(const TableCell& header, const Line& row, const Line& column, double usualShare) {
  if (row.ShareOfHeaders() > std::max(0.5, usualShare)) return true;
  const bool hasDataBeside = row.lastData > header.column;
  const bool hasDataBelow = column.lastData > header.row;
  if (hasDataBeside != hasDataBelow) return hasDataBelow;
  if (row.ShareOfHeaders() == column.ShareOfHeaders()) return header.row == 0;
  return row.ShareOfHeaders() > column.ShareOfHeaders();
}

}  // namespace

bool HasScope(const QPD_StructElement& header) {
  QPD_Object* scope = header.Attribute("Table", "Scope");
  return scope && (scope->IsName("Row") || scope->IsName("Column") || scope->IsName("Both"));
}

void WriteScopes(const QPD_StructElement& table) {
  const TableLayout layout(table);
  std::vector<Line> rows(layout.Rows().size());
  std::vector<Line> columns(layout.Width());
  for (const TableCell& cell : layout.Cells()) {
    for (size_t row = cell.row; row < cell.row + cell.rows; ++row) rows[row].Add(cell.isHeader, cell.column);
    // An empty cell is no data: below the name of a group its column may be empty.
    if (!cell.isHeader && cell.element->Kids().empty()) continue;
    for (size_t column = cell.column; column < cell.column + cell.columns; ++column)
      columns[column].Add(cell.isHeader, cell.row);
  }
  const double usualShare = MedianShareOfHeaders(rows);
  for (const TableCell& cell : layout.Cells()) {
    if (!cell.isHeader || HasScope(*cell.element)) continue;
    const bool headsColumn = HeadsColumn(cell, rows[cell.row], columns[cell.column], usualShare);
    cell.element->SetAttribute("Table", "Scope", NewName(headsColumn ? "Column" : "Row"));
  }
}

}  // namespace host
