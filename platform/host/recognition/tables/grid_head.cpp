#include "platform/host/recognition/tables/grid_head.h"

#include <algorithm>
#include <cmath>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/tables/chunk_reader.h"
#include "platform/host/recognition/tables/head_lines.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

/// The first row, with the rows that its cells reach into or divide in.
int RowsOfHead(const FoundTable& table) {
  const auto hasTextBelow = [&table](const FoundCell& cell) {
    return std::ranges::any_of(table.cells, [&cell](const FoundCell& other) {
      return other.row == cell.row + 1 && other.column == cell.column && !other.texts.empty();
    });
  };
  int rows = 1;
  for (size_t first = 0, end; first < table.cells.size() && table.cells[first].row < rows; first = end) {
    // A heading over several columns has others below it, unless a heading of one column ends beside it.
    bool isDivided = false;
    bool isLast = false;
    for (end = first; end < table.cells.size() && table.cells[end].row == table.cells[first].row; ++end) {
      const FoundCell& cell = table.cells[end];
      rows = std::max(rows, cell.row + cell.rowSpan);
      if (cell.texts.empty()) continue;
      isDivided |= cell.columnSpan > 1;
      isLast |= cell.columnSpan == 1 && cell.rowSpan == 1 && hasTextBelow(cell);
    }
    if (isDivided && !isLast) rows = std::max(rows, table.cells[first].row + 2);
  }
  return rows;
}

/// Does a rule further down part the same columns?
bool GoesOnBelow(const TableRules& rules, const std::vector<double>& edges, const FoundTable& table) {
  constexpr double kOneEdge = 4;
  const auto isNear = [](double a) { return [a](double b) { return std::abs(a - b) < kOneEdge; }; };
  return std::ranges::any_of(rules.Horizontal(), [&](const TableRule& rule) {
    return rule.position < table.box.bottom - kOneEdge && isNear(edges.front())(rule.from) &&
           isNear(edges.back())(rule.to) && std::all_of(edges.begin() + 1, edges.end() - 1, [&](double edge) {
             return std::ranges::any_of(rule.joints, isNear(edge));
           });
  });
}

/// Does one column hold commands or codes from the first row on, and another one words? What heads commands is written
/// as the other heads are.
bool BeginsWithCommand(const PagePieces& page, const FoundTable& table) {
  std::vector<int> commands(table.columns);
  std::vector<int> words(table.columns);
  for (const FoundCell& cell : table.cells) {
    if (cell.texts.empty()) continue;
    const auto isFixed = [&](int text) { return page.texts[text].isFixed; };
    const bool isCommand =
        BeginsSmall(page.texts[std::ranges::min(cell.texts)].text) || std::ranges::all_of(cell.texts, isFixed);
    ++(isCommand ? commands : words)[cell.column];
  }
  const auto hasOnly = [&](const std::vector<int>& these, const std::vector<int>& others) {
    for (int column = 0; column < table.columns; ++column)
      if (these[column] > 1 && others[column] == 0) return true;
    return false;
  };
  return hasOnly(commands, words) && hasOnly(words, commands);
}

}  // namespace

bool MarkHeadOfGrid(const PagePieces& page, const TableRules& rules, const std::vector<double>& edges,
                    FoundTable* table) {
  std::vector<int> texts;
  for (const FoundCell& cell : table->cells) texts.insert(texts.end(), cell.texts.begin(), cell.texts.end());
  TableArea area;
  area.isRuled = true;
  area.edges.assign(edges.begin() + 1, edges.end() - 1);
  for (ChunkLine& line : ChunkReader(page, rules).Lines(texts)) area.AddBelow(Joined(std::move(line), area.edges));
  const PlacedLines lines(area, rules);
  if (lines.Chunks().empty()) return true;
  int rows = lines.HasLabels() || BeginsWithCommand(page, *table) ? 0 : RowsOfHead(*table);
  // Names that are set off from the values beside them head their rows, from the first one on.
  const auto isNamed = [&](int row) {
    bool hasName = false;
    for (const FoundCell& cell : table->cells) {
      if (cell.row != row || cell.texts.empty()) continue;
      const TextPiece& text = page.texts[cell.texts.front()];
      if ((text.isBold || text.isItalic) != (cell.column == 0)) return false;
      hasName |= cell.column == 0;
    }
    return hasName;
  };
  const auto contrast = [&](const FoundCell& cell) { return ContrastBetween(lines, cell.box.bottom, cell.box.top); };
  // What stands alone over the first row names a group of rows.
  const auto firstOf = [table](int row) {
    const auto cell = std::ranges::find(table->cells, row, &FoundCell::row);
    return cell == table->cells.end() ? nullptr : &*cell;
  };
  const auto isEntry = [&](int row) {
    const FoundCell* cell = firstOf(row);
    return cell && (cell->columnSpan == table->columns || (isNamed(row) && isNamed(row + 1)) ||
                    (contrast(*cell) < 0 && !HasOwnLook(lines, cell->box.bottom, cell->box.top)));
  };
  // Nor does a row head others in which somebody fills in an answer, or chooses one.
  const std::vector<FloatRect> fields = page.Fields();
  const auto isAnswer = [&](const FoundCell& cell) {
    const auto inCell = std::ranges::count_if(fields, [&](const auto& field) { return HoldsCenter(cell.box, field); });
    return cell.row < rows && inCell > (cell.texts.empty() ? 0 : 1);
  };
  if (const auto answer = std::ranges::find_if(table->cells, isAnswer); answer != table->cells.end())
    rows = answer->row;
  while (rows > 0 && isEntry(rows - 1)) --rows;
  // A row without a name, such as one of units, goes on with the head when it says something else than the next ones.
  // What stands alone in several of them names groups of rows.
  const auto isNameless = [](const FoundCell* first) { return first && first->column == 0 && first->texts.empty(); };
  const auto isAlone = [&](const FoundCell* first) {
    return isNameless(first) && std::ranges::count_if(table->cells, [first](const FoundCell& cell) {
                                  return cell.row == first->row && !cell.texts.empty();
                                }) == 1;
  };
  int alone = 0;
  for (int row = rows; row < table->rows; ++row) alone += isAlone(firstOf(row));
  const auto isOfHead = [&](const FoundCell* first) {
    constexpr double kMost = 0.5;
    return isNameless(first) && (alone < 2 || !isAlone(first)) && contrast(*first) > kMost;
  };
  while (rows > 0 && isOfHead(firstOf(rows))) ++rows;
  if (rows >= table->rows) return !GoesOnBelow(rules, edges, *table);
  for (FoundCell& cell : table->cells) cell.isHeader = cell.row < rows;
  return true;
}

}  // namespace host
