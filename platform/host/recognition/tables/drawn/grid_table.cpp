#include "platform/host/recognition/tables/drawn/grid_table.h"

#include <algorithm>

#include "platform/host/recognition/tables/chunks/chunk_reader.h"
#include "platform/host/recognition/tables/drawn/asking_cells.h"
#include "platform/host/recognition/tables/drawn/grid_head.h"
#include "platform/host/recognition/tables/drawn/grid_rows.h"
#include "platform/host/recognition/tables/drawn/grid_signs.h"
#include "platform/host/recognition/tables/drawn/rule_grid.h"
#include "platform/host/recognition/tables/drawn/undrawn_columns.h"

namespace host {

namespace {

void DropRowsAbove(int row, FoundTable* table) {
  std::erase_if(table->cells, [row](const FoundCell& cell) { return cell.row < row; });
  for (FoundCell& cell : table->cells) cell.row -= row;
  table->rows -= row;
  table->box.top = table->cells.front().box.top;
}

/// Takes the title above the table and the notes below it out of its cells. A frame may hold them together with the
/// table, or touch boxes with other text. All of that is long, and stands over several columns.
void DropCaption(const PagePieces& page, FoundTable* table) {
  const auto isCaption = [&](const FoundCell& cell) {
    size_t letters = 0;
    for (int index : cell.texts) letters += page.texts[index].text.size();
    constexpr size_t kLongestHeading = 60;
    return cell.columnSpan > 1 && letters > kLongestHeading;
  };
  std::vector<FoundCell>& cells = table->cells;
  const auto isOther = [&](const FoundCell& cell) { return !isCaption(cell) || cell.rowSpan != cells.front().rowSpan; };
  while (cells.size() > 1 && cells.back().columnSpan == table->columns && isCaption(cells.back())) {
    table->rows = cells.back().row;
    table->box.bottom = cells.back().box.top;
    cells.pop_back();
  }
  for (;;) {
    const auto end = std::ranges::find_if(cells, [](const FoundCell& cell) { return cell.row > 0; });
    if (end == cells.end() || std::any_of(cells.begin(), end, isOther)) return;
    const int rows = cells.front().rowSpan;
    table->rows -= rows;
    table->box.top = cells.front().box.bottom;
    cells.erase(cells.begin(), end);
    for (FoundCell& cell : cells) cell.row -= rows;
  }
}

/// Takes the headings above the cells of a form out of them. The last one stays known as their title.
void DropHeadings(const PagePieces& page, const TableRules& rules, FoundTable* table) {
  const int headings = CountHeadings(page, rules, *table);
  if (headings == 0) return;
  table->title = table->cells[headings - 1].texts;
  DropRowsAbove(table->cells[headings].row, table);
}

/// Takes the title of a printed spreadsheet out of its grid. The title stands alone in its row, above one with a text
/// in each column.
void DropTitle(const PagePieces& page, const TableRules& rules, FoundTable* table) {
  constexpr int kFewestColumns = 3;
  constexpr int kFewestRows = 3;
  constexpr double kLarger = 1.1;
  std::vector<FoundCell>& cells = table->cells;
  if (table->columns < kFewestColumns || cells.front().texts.empty()) return;
  const auto hasText = [](const FoundCell& cell) { return !cell.texts.empty(); };
  const auto next = std::find_if(cells.begin() + 1, cells.end(), hasText);
  if (next == cells.end() || next->row == 0 || cells.front().rowSpan > 1) return;
  const int row = next->row;
  const auto texts =
      std::ranges::count_if(cells, [&](const FoundCell& cell) { return cell.row == row && hasText(cell); });
  if (texts < table->columns || table->rows - row < kFewestRows) return;
  const std::vector<ChunkLine> title = ChunkReader(page, rules).Lines(cells.front().texts);
  if (title.size() > 1 || title.front().chunks.size() > 1) return;
  // A text over all columns may head them, unless it is larger or has empty rows below it.
  const bool isLarger = title.front().size > kLarger * page.texts[next->texts.front()].size;
  if (cells.front().columnSpan == table->columns && row == 1 && !isLarger) return;
  DropRowsAbove(row, table);
}

std::optional<RuleGrid> FindGridOfTable(const PagePieces& page, const TableRules& rules, const RuleNet& net,
                                        const std::vector<int>& texts) {
  std::optional<RuleGrid> grid = FindGrid(page, net, texts);
  if (!grid) return {};
  DropCaption(page, &grid->table);
  DropTitle(page, rules, &grid->table);
  DropHeadings(page, rules, &grid->table);
  return grid;
}

}  // namespace

GridTable BuildGridTable(const PagePieces& page, const TableRules& rules, const RuleNet& net,
                         const std::vector<int>& texts) {
  std::optional<RuleGrid> grid = FindGridOfTable(page, rules, net, texts);
  if (!grid) return {};
  const FoundForm form = FindForm(page, rules, grid->table);
  if (form.isForm || form.edge)
    return {form.isForm ? GridTable::kForm : GridTable::kText,
            {},
            form.edge ? CutNet(net, *form.edge) : std::vector<RuleNet>()};
  const GridTable::Kind kind = KindOfGrid(page, rules, net, *grid);
  if (kind != GridTable::kTable) return {kind, {}};
  if (const auto undrawn = FindUndrawnRules(ChunkReader(page, rules), grid->table); !undrawn.empty()) {
    RuleNet parted = net;
    parted.vertical.insert(parted.vertical.end(), undrawn.begin(), undrawn.end());
    grid = FindGridOfTable(page, rules, parted, texts);
  }
  DropEmptyRows(page, &*grid);
  FoundTable& table = grid->table;
  KeepToRows(page, rules, &table);
  SplitRows(page, rules, &table);
  PartColumns(page, rules, grid->edges, &table);
  if (!MarkHeadOfGrid(page, rules, grid->edges, &table)) return {};
  return {GridTable::kTable, std::move(table)};
}

}  // namespace host
