#include "platform/host/pdfua/table_filler.h"

#include <algorithm>
#include <numeric>

#include "platform/host/structure/table_layout.h"

namespace host {

namespace {

/// For each column of the layout, and for its end, how many columns before it are the beginning of a cell. Others exist
/// only in spans.
std::vector<size_t> CountRealColumns(const TableLayout& layout) {
  std::vector<size_t> before(layout.Width() + 1);
  for (const TableCell& cell : layout.Cells()) before[cell.column + 1] = 1;
  for (size_t column = 1; column < before.size(); ++column) before[column] += before[column - 1];
  return before;
}

void SetSpan(QPD_StructElement* cell, const char* key, size_t span) {
  QPD_Object* value = cell->Attribute("Table", key);
  if (const auto wanted = static_cast<int>(span); (value ? value->Integer(1) : 1) != wanted)
    cell->SetAttribute("Table", key, NewInteger(wanted));
}

}  // namespace

void FillTable(QPD_StructTree& tree, const QPD_StructElement& table) {
  const TableLayout layout(table);
  const std::vector<size_t> before = CountRealColumns(layout);
  std::vector<size_t> missing(layout.Rows().size(), before.back());
  for (const TableCell& cell : layout.Cells()) {
    const size_t columns = before[cell.column + cell.columns] - before[cell.column];
    SetSpan(cell.element, "ColSpan", columns);
    SetSpan(cell.element, "RowSpan", cell.rows);
    for (size_t row = cell.row; row < cell.row + cell.rows; ++row) missing[row] -= columns;
  }
  // A damaged table can lack millions of cells. It gets none.
  constexpr size_t kMostForEach = 100;
  if (std::accumulate(missing.begin(), missing.end(), size_t{0}) > kMostForEach * layout.Cells().size()) return;
  for (size_t row = 0; row < missing.size(); ++row)
    for (; missing[row] > 0; --missing[row]) {
      QPD_StructElement* element = layout.Rows()[row];
      tree.Insert(tree.NewElement("TD", element->Page()), element, static_cast<int>(element->Kids().size()));
    }
}

}  // namespace host
