/*
 * Finds the tables of a page by letting several searches draw on one shrinking list of text
 * indexes. Charts take their texts out first, then nets of rules, and what is left is put into
 * lines and searched for columns. A piece claimed early is therefore not seen by later steps.
 * Tables whose head reads from the right are mirrored at the end.
 */
#include "platform/host/recognition/table_finder.h"

#include <algorithm>

#include "platform/host/recognition/charts.h"
#include "platform/host/recognition/grid_table.h"
#include "platform/host/recognition/prose.h"
#include "platform/host/recognition/text_table.h"
#include "platform/host/text_page/reading_direction.h"

namespace host {

namespace {

bool Holds(const FloatRect& box, const TextPiece& piece) {
  const double x = (piece.box.left + piece.box.right) / 2;
  // Baseline 100 and size 10 give 103, a height within the letters rather than at their foot.
  const double y = piece.baseline + 0.3 * piece.size;
  return x > box.left && x < box.right && y > box.bottom && y < box.top;
}

/// Readers of Arabic and Hebrew begin a row at the right. The head tells, for the cells may hold anything.
bool BeginsAtRight(const PagePieces& page, const FoundTable& table) {
  int toLeft = 0;
  int toRight = 0;
  for (const FoundCell& cell : table.cells) {
    // Relies on the cells being sorted by row.
    if (cell.row > 0) break;
    for (int index : cell.texts) ++(IsRightToLeft(page.texts[index].text) ? toLeft : toRight);
  }
  // A tie, or a head without text, leaves the columns as they are.
  return toLeft > toRight;
}

void Mirror(FoundTable* table) {
  // Of 5 columns, a cell at 1 that spans 2 moves to 5 - 1 - 2 = 2.
  for (FoundCell& cell : table->cells) cell.column = table->columns - cell.column - cell.columnSpan;
  std::stable_sort(table->cells.begin(), table->cells.end(), [](const FoundCell& a, const FoundCell& b) {
    return a.row != b.row ? a.row < b.row : a.column < b.column;
  });
}

}  // namespace

std::vector<FoundTable> FindTables(const PagePieces& page) {
  std::vector<int> texts;
  for (size_t i = 0; i < page.texts.size(); ++i)
    if (page.texts[i].turn == 0) texts.push_back(static_cast<int>(i));

  for (const FloatRect& chart : FindCharts(page))
    std::erase_if(texts, [&](int index) { return Holds(chart, page.texts[index]); });

  const TableRules rules(page);
  std::vector<FoundTable> tables;
  for (const RuleNet& net : rules.Nets()) {
    std::vector<int> inside;
    std::copy_if(texts.begin(), texts.end(), std::back_inserter(inside),
                 [&](int index) { return Holds(net.box, page.texts[index]); });
    GridTable grid = BuildGridTable(page, net, inside);
    // Its texts stay in the list for the search by lines.
    if (grid.kind == GridTable::kText) continue;
    // A net that is neither text nor table still takes all texts in its box, but yields no table.
    const FloatRect& box = grid.kind == GridTable::kTable ? grid.table.box : net.box;
    std::erase_if(texts, [&](int index) { return Holds(box, page.texts[index]); });
    if (grid.kind == GridTable::kTable) tables.push_back(std::move(grid.table));
  }

  std::vector<ChunkLine> lines = TableTexts(page, rules).Lines(texts);
  MarkProse(&lines);
  for (const TableArea& area : FindTableAreas(lines, rules))
    if (auto table = BuildTextTable(area, rules)) tables.push_back(std::move(*table));
  for (FoundTable& table : tables)
    if (BeginsAtRight(page, table)) Mirror(&table);
  return tables;
}

}  // namespace host
