#include "platform/host/recognition/tables/grid_table.h"

#include <algorithm>
#include <cmath>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/tables/grid_rows.h"
#include "platform/host/recognition/tables/head_lines.h"
#include "platform/host/recognition/tables/rule_grid.h"
#include "platform/host/recognition/tables/white_strips.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

/// How many lines of the cell end in a number or a sign right below another one.
int StackedNumbers(const PagePieces& page, const TableRules& rules, const FoundCell& cell) {
  const std::vector<ChunkLine> lines = ChunkReader(page, rules).Lines(cell.texts);
  const auto isSingle = [](const TextChunk& chunk) { return chunk.IsNumber() || chunk.letters == 0; };
  int stacked = 0;
  for (size_t i = 1; i < lines.size(); ++i) {
    const TextChunk& above = lines[i - 1].chunks.back();
    const TextChunk& below = lines[i].chunks.back();
    constexpr double kAligned = 2;
    const double lefts = below.box.left - above.box.left;
    const double rights = below.box.right - above.box.right;
    stacked += isSingle(above) && isSingle(below) &&
               std::min({std::abs(lefts), std::abs(rights), std::abs(lefts + rights)}) < kAligned;
  }
  return stacked;
}

/// Rules that part columns but not rows leave columns of numbers in one cell.
bool HasUndividedRows(const PagePieces& page, const TableRules& rules, const FoundTable& table) {
  std::vector<int> crowded(table.rows);
  for (const FoundCell& cell : table.cells) {
    const int stacked = StackedNumbers(page, rules, cell);
    crowded[cell.row] += stacked > 4 ? 2 : stacked > 1;
  }
  return std::any_of(crowded.begin(), crowded.end(), [](int cells) { return cells > 1; });
}

/// The same the other way round: rules that part rows, and columns perhaps in the head alone.
bool HasUndividedColumns(const PagePieces& page, const FoundTable& table, const std::vector<double>& x) {
  int undivided = 0;
  for (const FoundCell& cell : table.cells) {
    if (cell.columnSpan < 2 || cell.texts.size() < 2) continue;
    std::vector<FloatRect> boxes;
    for (int index : cell.texts) boxes.push_back(page.texts[index].box);
    std::sort(boxes.begin(), boxes.end(), [](const FloatRect& a, const FloatRect& b) { return a.left < b.left; });
    const double size = page.texts[cell.texts.front()].size;
    double end = boxes.front().right;
    for (const FloatRect& box : boxes) {
      const auto edge = std::lower_bound(x.begin(), x.end(), end);
      if (box.left - end > size && edge != x.end() && *edge < box.left) {
        ++undivided;
        break;
      }
      end = std::max<double>(end, box.right);
    }
  }
  return undivided > 1;
}

/// A cell with more lines than the table has rows, and a white strip through all of them, holds columns of its own.
bool HoldsColumns(const PagePieces& page, const TableRules& rules, const FoundTable& table, const FoundCell& cell) {
  constexpr size_t kFewestLines = 3;
  constexpr size_t kSides = 2;
  if (cell.texts.size() < 2 * kFewestLines) return false;
  const std::vector<ChunkLine> lines = ChunkReader(page, rules).Lines(cell.texts);
  if (lines.size() < std::max<size_t>(kFewestLines, table.rows)) return false;
  WhiteStrips white(lines.front());
  for (const ChunkLine& line : lines) {
    // The marks of a list are no column.
    const TextChunk& first = line.chunks.front();
    if (line.chunks.size() < 2 || (first.letters + first.digits < 2 && !line.chunks[1].IsNumber())) return false;
    white = white.With(line);
  }
  return white.Count() > kSides;
}

/// Rules may part groups of columns alone: then the rows of one show the same gaps. Two columns must hold numbers
/// alone: an amount may stand apart from its sign.
bool HoldsGroupOfColumns(const PagePieces& page, const TableRules& rules, const FoundTable& table) {
  constexpr int kFewestRows = 4;
  constexpr size_t kFewestStrips = 3;  // with those at the sides
  std::vector<std::vector<int>> texts(table.columns);
  for (const FoundCell& cell : table.cells)
    if (cell.columnSpan == 1 && cell.rowSpan == 1)
      texts[cell.column].insert(texts[cell.column].end(), cell.texts.begin(), cell.texts.end());
  return std::ranges::any_of(texts, [&](const std::vector<int>& column) {
    const std::vector<ChunkLine> lines = ChunkReader(page, rules).Lines(column);
    if (std::ssize(lines) < kFewestRows) return false;
    WhiteStrips white(lines.front());
    for (const ChunkLine& line : lines) white = white.With(line);
    const auto areNumbers = [](const ChunkLine& line) {
      return std::ranges::all_of(line.chunks, &TextChunk::IsNumber);
    };
    const bool isCrowded =
        white.Count() > kFewestStrips ||
        (white.Count() == kFewestStrips && 2 * std::ranges::count_if(lines, areNumbers) > std::ssize(lines));
    constexpr double kMost = 0.75;
    const auto divided = std::ranges::count_if(lines, [](const ChunkLine& line) { return line.chunks.size() > 1; });
    return isCrowded && divided > kMost * lines.size();
  });
}

/// Grounds may part the rows alone: then all text stands in one column of the net, and most rows have a gap in it.
bool DividesOnlyRows(const PagePieces& page, const TableRules& rules, const FoundTable& table) {
  std::vector<int> texts;
  int column = -1;
  for (const FoundCell& cell : table.cells) {
    if (cell.texts.empty()) continue;
    if (column >= 0 && cell.column != column) return false;
    column = cell.column;
    texts.insert(texts.end(), cell.texts.begin(), cell.texts.end());
  }
  const std::vector<ChunkLine> lines = ChunkReader(page, rules).Lines(texts);
  return 2 * std::ranges::count_if(lines, [](const ChunkLine& line) { return line.chunks.size() > 1; }) > table.rows;
}

/// Boxes that touch or overlap, such as the grounds of words in two lines of a paragraph, leave corners free: text in
/// them stands beside the boxes, in no cell. Rules that cross leave all corners open.
bool IsOpenAtCorner(const RuleNet& net, const FoundTable& table) {
  constexpr int kTwoLines = 2;
  if (table.rows != kTwoLines) return false;
  const auto isClosed = [](const std::vector<TableRule>& rules, float side, float from, float to) {
    constexpr double kMost = 0.6;
    constexpr double kNear = 3;
    return std::ranges::any_of(rules, [&](const TableRule& rule) {
      const double common = std::min<double>(rule.to, to) - std::max<double>(rule.from, from);
      return std::abs(rule.position - side) < kNear && common > kMost * (to - from);
    });
  };
  const auto open = std::ranges::count_if(table.cells, [&](const FoundCell& cell) {
    const bool isLast = cell.column + cell.columnSpan == table.columns;
    if (cell.texts.empty() || cell.rowSpan > 1 || (cell.column > 0 && !isLast)) return false;
    const FloatRect& box = cell.box;
    const bool isRowSide = cell.column == 0 ? isClosed(net.vertical, net.box.left, box.bottom, box.top)
                                            : isClosed(net.vertical, net.box.right, box.bottom, box.top);
    const bool isEnd = cell.row == 0 ? isClosed(net.horizontal, net.box.top, box.left, box.right)
                                     : isClosed(net.horizontal, net.box.bottom, box.left, box.right);
    return !isRowSide && !isEnd;
  });
  return open == 1 || (open > 0 && std::ranges::none_of(net.horizontal, &TableRule::isDrawn));
}

/// Charts and plans have crossing lines too, but little text between them, and few of their lines go all the way.
bool IsDrawing(const PagePieces& page, const FoundTable& table) {
  const auto hasPicture = [&page](const FloatRect& cell) {
    return std::any_of(page.drawings.begin(), page.drawings.end(),
                       [&cell](const Drawing& drawing) { return drawing.isImage && Overhang(drawing.box, cell) < 1; });
  };
  const size_t filled = std::count_if(table.cells.begin(), table.cells.end(),
                                      [&](const auto& cell) { return !cell.texts.empty() || hasPicture(cell.box); });
  const size_t places = static_cast<size_t>(table.rows) * table.columns;
  if (table.cells.size() == places && 2 * filled >= places) return false;
  constexpr size_t kFewestFilled = 4;
  constexpr double kLeastFilled = 0.3;
  return filled < kFewestFilled || filled < kLeastFilled * table.cells.size() || 3 * table.cells.size() < places;
}

/// Arrows lead from one box to the next. What a cell holds stays inside of it, and a line through all of it says that
/// it is left out, or parts its corner.
bool HasArrows(const PagePieces& page, const FoundTable& table) {
  constexpr int kFewest = 2;
  constexpr double kRoundCorners = 0.1;  // of the sides
  constexpr float kInset = 0.5;
  const auto isArrow = [&](const Drawing& drawing) {
    const FloatRect& box = drawing.box;
    if (drawing.isImage || drawing.slanted < kRoundCorners * (box.right - box.left + box.top - box.bottom))
      return false;
    return HoldsCenter(table.box, box) && std::ranges::none_of(table.cells, [&box](const FoundCell& cell) {
             return Overhang(box, cell.box) < -kInset || Overhang(cell.box, box) < 2;
           });
  };
  return std::ranges::count_if(page.drawings, isArrow) >= kFewest;
}

/// More than labels: what is said in several boxes at length is heard better row by row than as a picture.
bool SaysMuch(const PagePieces& page, const TableRules& rules, const FoundTable& table) {
  constexpr int kFewest = 2;
  constexpr size_t kFewestLines = 3;
  return std::ranges::count_if(table.cells, [&](const FoundCell& cell) {
           return cell.texts.size() >= kFewestLines &&
                  ChunkReader(page, rules).Lines(cell.texts).size() >= kFewestLines;
         }) >= kFewest;
}

/// Grounds of a title and of heads that touch each other are no drawing.
bool AreFilled(const FoundTable& table) {
  return std::ranges::count_if(table.cells, [](const FoundCell& cell) { return cell.texts.empty(); }) < 2;
}

/// A frame may hold the title above the table and the notes below it, or touch boxes with other text. All of that is
/// long, and stands over several columns.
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

/// Who prints the grid of a spreadsheet has its title in it: alone in its row, above one with a text in each column.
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
  // What reaches over all columns may head them, unless it is larger or has empty rows below it.
  const bool isLarger = title.front().size > kLarger * page.texts[next->texts.front()].size;
  if (cells.front().columnSpan == table->columns && row == 1 && !isLarger) return;
  table->rows -= row;
  table->box.top = next->box.top;
  std::erase_if(cells, [row](const FoundCell& cell) { return cell.row < row; });
  for (FoundCell& cell : cells) cell.row -= row;
}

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

/// A table that begins with data has no head. False for one that is the head of rows without a net.
bool MarkHead(const PagePieces& page, const TableRules& rules, const std::vector<double>& edges, FoundTable* table) {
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
  const auto isEntry = [&](int row) {
    const auto cell = std::ranges::find(table->cells, row, &FoundCell::row);
    return cell != table->cells.end() && (cell->columnSpan == table->columns || (isNamed(row) && isNamed(row + 1)) ||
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
  const auto isNameless = [&](int row) {
    const auto cell = std::ranges::find(table->cells, row, &FoundCell::row);
    return cell != table->cells.end() && cell->column == 0 && cell->texts.empty();
  };
  const auto isAlone = [&](int row) {
    return isNameless(row) && std::ranges::count_if(table->cells, [row](const FoundCell& cell) {
                                return cell.row == row && !cell.texts.empty();
                              }) == 1;
  };
  int alone = 0;
  for (int row = rows; row < table->rows; ++row) alone += isAlone(row);
  const auto isOfHead = [&](int row) {
    constexpr double kMost = 0.5;
    return isNameless(row) && (alone < 2 || !isAlone(row)) &&
           contrast(*std::ranges::find(table->cells, row, &FoundCell::row)) > kMost;
  };
  while (rows > 0 && isOfHead(rows)) ++rows;
  if (rows >= table->rows) return !GoesOnBelow(rules, edges, *table);
  for (FoundCell& cell : table->cells) cell.isHeader = cell.row < rows;
  return true;
}

}  // namespace

GridTable BuildGridTable(const PagePieces& page, const TableRules& rules, const RuleNet& net,
                         const std::vector<int>& texts) {
  std::optional<RuleGrid> grid = FindGrid(page, net, texts);
  if (!grid) return {};
  FoundTable& table = grid->table;
  DropCaption(page, &table);
  DropTitle(page, rules, &table);
  if (IsOpenAtCorner(net, table) || HasUndividedRows(page, rules, table) ||
      HasUndividedColumns(page, table, grid->edges))
    return {};
  if (std::ranges::any_of(table.cells, [&](const FoundCell& cell) { return HoldsColumns(page, rules, table, cell); }))
    return {};
  if (DividesOnlyRows(page, rules, table) || HoldsGroupOfColumns(page, rules, table)) return {};
  if (HasArrows(page, table) && !SaysMuch(page, rules, table)) return {GridTable::kDrawing, {}};
  if (IsDrawing(page, table)) return {AreFilled(table) ? GridTable::kText : GridTable::kDrawing, {}};
  DropEmptyRows(page, &table);
  KeepToRows(page, rules, &table);
  SplitRows(page, rules, &table);
  PartColumns(page, rules, grid->edges, &table);
  if (!MarkHead(page, rules, grid->edges, &table)) return {};
  return {GridTable::kTable, std::move(table)};
}

}  // namespace host
