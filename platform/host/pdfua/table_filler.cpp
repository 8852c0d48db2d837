#include "platform/host/pdfua/table_filler.h"

#include <algorithm>
#include <numeric>
#include <optional>
#include <span>
#include <string_view>
#include <unordered_map>

#include "platform/host/base/boxes.h"
#include "platform/host/pdfua/column_places.h"
#include "platform/host/pdfua/elements.h"
#include "platform/host/pdfua/table_spans.h"
#include "platform/host/structure/struct_tree.h"
#include "platform/host/validation/element_rules.h"

namespace host {

namespace {

/// The most empty cells for each cell of a table. A damaged table can lack millions; it gets none.
constexpr size_t kMostForEach = 100;

/// Counts for each column of the layout, and for its end, the columns before it at which a cell begins. Others exist
/// only in spans.
std::vector<size_t> CountRealColumns(const TableLayout& layout) {
  std::vector<size_t> before(layout.Width() + 1);
  for (const TableCell& cell : layout.Cells()) before[cell.column + 1] = 1;
  for (size_t column = 1; column < before.size(); ++column) before[column] += before[column - 1];
  return before;
}

/// Whether the cell heads its columns. Without a scope, one below the first row may head a group of rows.
bool HeadsColumns(const TableCell& cell) {
  QPD_Object* scope = cell.element->Attribute("Table", "Scope");
  return cell.isHeader && (scope ? scope->IsName("Column") : cell.row == 0);
}

/// Inserts empty cells in front of `next`, or at the end.
void Insert(QPD_StructTree& tree, QPD_StructElement* parent, const QPD_StructNode* next, size_t count) {
  const auto index = std::ranges::find(parent->Kids(), next) - parent->Kids().begin();
  for (; count > 0; --count) tree.Insert(tree.NewElement("TD", parent->Page()), parent, static_cast<int>(index));
}

/// Inserts the empty corners that a browser left out: the first head of a row stands no further ahead than a cell that
/// names it.
void InsertCorners(QPD_StructTree& tree, const TableLayout& layout) {
  if (layout.Rows().size() * layout.Width() > kMostForEach * layout.Cells().size()) return;
  std::vector<const TableCell*> first;                      // of each row
  std::unordered_map<std::string_view, size_t> leastWidth;  // of the row up to the end of a head, by its id
  size_t width = 0;
  for (const TableCell& cell : layout.Cells()) {
    if (first.empty() || first.back()->row != cell.row) {
      first.push_back(&cell);
      width = 0;
    }
    for (const std::string_view id : HeaderIds(*cell.element)) leastWidth[id] = std::max(leastWidth[id], width + 1);
    width += cell.columns;
  }
  for (const TableCell* cell : first) {
    const size_t end = cell->column + cell->columns;
    if (HeadsColumns(*cell))
      Insert(tree, cell->element->Parent(), cell->element, std::max(leastWidth[cell->element->Id()], end) - end);
  }
}

/// The boxes of the columns' content, as far as rows without a gap tell.
std::vector<FloatRect> FindColumns(const std::vector<TableCell>& cells, const std::vector<size_t>& missing,
                                   size_t width, ContentBoxes& boxes) {
  std::vector<FloatRect> columns(width);
  for (const TableCell& cell : cells)
    if (cell.columns == 1 && missing[cell.row] == 0)
      columns[cell.column] = Union(columns[cell.column], boxes.Around(*cell.element));
  return columns;
}

/// Widens merged cells when they fill the row on the page, so that nothing is missing. Cells that tell their spans stay
/// as they are.
void WidenMerged(std::span<TableCell> row, MergedCells& merged, size_t* missing) {
  const auto isPlain = [](const TableCell& cell) {
    return cell.columns == 1 && cell.rows == 1 && !cell.element->Attribute("Table", "ColSpan");
  };
  if (!std::ranges::all_of(row, isPlain)) return;
  const std::vector<size_t> spans = merged.SpansOf(row);
  if (std::accumulate(spans.begin(), spans.end(), size_t{0}) != row.size() + *missing) return;
  for (size_t i = 0; i < row.size(); ++i) {
    row[i].columns = spans[i];
    SetSpan(row[i].element, "ColSpan", spans[i]);
  }
  *missing = 0;
}

/// Gives the rows of a table their empty cells, from the top to the bottom.
class RowFiller {
 public:
  RowFiller(QPD_StructTree& tree, ContentBoxes& boxes, const std::vector<FloatRect>& columns)
      : tree_(tree), boxes_(boxes), places_(columns), free_(columns.size()) {}

  void Fill(QPD_StructElement* row, size_t index, std::span<const TableCell> cells, size_t missing) {
    std::vector<size_t> open;
    for (size_t column = 0; column < free_.size(); ++column)
      if (free_[column] <= index) open.push_back(column);
    std::vector<PlacedCell> placed;
    for (const TableCell& cell : cells)
      placed.push_back({missing > 0 ? boxes_.Around(*cell.element) : FloatRect(), cell.columns, HeadedColumn(cell)});
    const std::vector<size_t> starts = places_.Arrange(placed, open);

    size_t end = 0;
    for (size_t i = 0; i < cells.size(); ++i) {
      Insert(tree_, cells[i].element->Parent(), cells[i].element, starts[i] - end);
      end = starts[i] + cells[i].columns;
      for (size_t column = starts[i]; column < end; ++column) free_[open[column]] = index + cells[i].rows;
      if (cells[i].columns == 1 && HeadsColumns(cells[i])) heads_.emplace(cells[i].element->Id(), open[starts[i]]);
    }
    Insert(tree_, row, nullptr, open.size() - end);
  }

 private:
  /// The column of the head above that the cell names.
  std::optional<size_t> HeadedColumn(const TableCell& cell) const {
    for (const std::string_view id : HeaderIds(*cell.element))
      if (const auto head = heads_.find(id); head != heads_.end()) return head->second;
    return std::nullopt;
  }

  QPD_StructTree& tree_;
  ContentBoxes& boxes_;
  ColumnPlaces places_;
  /// The columns of the heads, by their ids.
  std::unordered_map<std::string_view, size_t> heads_;
  /// The first row of each column that no cell takes yet.
  std::vector<size_t> free_;
};

}  // namespace

void InsertCorners(QPD_Document& document) {
  QPD_StructTree* tree = QPD_StructTree::Of(&document);
  const auto insert = [tree](QPD_StructElement* element) {
    if (StandardType(*element) == "Table") InsertCorners(*tree, TableLayout(*element));
  };
  if (tree) ForAllElements(tree->Kids(), insert);
}

void FillTable(QPD_StructTree& tree, const QPD_StructElement& table, ContentBoxes& boxes, MergedCells& merged) {
  InsertCorners(tree, TableLayout(table));
  CutSpans(TableLayout(table), boxes);
  const TableLayout layout(table);
  const std::vector<size_t> before = CountRealColumns(layout);
  std::vector<size_t> missing(layout.Rows().size(), before.back());
  std::vector<TableCell> cells = layout.Cells();
  for (TableCell& cell : cells) {
    cell.columns = before[cell.column + cell.columns] - before[cell.column];
    cell.column = before[cell.column];
    SetSpan(cell.element, "ColSpan", cell.columns);
    SetSpan(cell.element, "RowSpan", cell.rows);
    for (size_t row = cell.row; row < cell.row + cell.rows; ++row) missing[row] -= cell.columns;
  }
  const size_t all = std::accumulate(missing.begin(), missing.end(), size_t{0});
  if (all == 0 || all > kMostForEach * cells.size()) return;

  for (auto begin = cells.begin(); begin != cells.end();) {
    const auto end = std::find_if(begin, cells.end(), [&](const TableCell& cell) { return cell.row != begin->row; });
    if (missing[begin->row] > 0) WidenMerged({begin, end}, merged, &missing[begin->row]);
    begin = end;
  }
  RowFiller filler(tree, boxes, FindColumns(cells, missing, before.back(), boxes));
  std::span<const TableCell> rest(cells);
  for (size_t row = 0; row < missing.size(); ++row) {
    const auto end = std::ranges::find_if(rest, [&](const TableCell& cell) { return cell.row != row; });
    filler.Fill(layout.Rows()[row], row, {rest.begin(), end}, missing[row]);
    rest = {end, rest.end()};
  }
}

}  // namespace host
