#include "platform/host/recognition/tables/drawn/grid_head.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/tables/chunks/chunk_reader.h"
#include "platform/host/recognition/tables/drawn/asking_cells.h"
#include "platform/host/recognition/tables/rows/head_lines.h"
#include "platform/host/recognition/tables/signs/calendar.h"
#include "platform/host/recognition/tables/signs/lists_in_columns.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

/// Counts the rows of the head: the first row, and those that its cells reach into or divide in.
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

/// Whether a rule below the table parts the same columns.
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

/// Whether one column holds commands or codes from the first row on, and another one words. The first row is no head
/// then: the heading of a column of commands is written as the other headings are.
bool BeginsWithCommand(const PagePieces& page, const FoundTable& table) {
  std::vector<int> commands(table.columns);
  std::vector<int> words(table.columns);
  for (const FoundCell& cell : table.cells) {
    if (cell.texts.empty()) continue;
    const auto isFixed = [&](int text) { return page.texts[text].isFixed; };
    const bool isCommand =
        BeginsSmall(page.texts[std::ranges::min(cell.texts)].text) || std::ranges::all_of(cell.texts, isFixed);
    for (int column = 0; column < cell.columnSpan; ++column) ++(isCommand ? commands : words)[cell.column + column];
  }
  const auto hasOnly = [&](const std::vector<int>& these, const std::vector<int>& others) {
    for (int column = 0; column < table.columns; ++column)
      if (these[column] > 1 && others[column] == 0) return true;
    return false;
  };
  return hasOnly(commands, words) && hasOnly(words, commands);
}

class HeadFinder {
 public:
  HeadFinder(const PagePieces& page, const TableRules& rules, const PlacedLines& lines, const FoundTable& table)
      : page_(page), rules_(rules), lines_(lines), table_(table) {}

  int Rows() const {
    if (lines_.HasLabels(2) || (BeginsWithCommand(page_, table_) && !HasOwnLook(table_.cells.front()))) return 0;
    if (LeavesRoomToWrite(0) && LeavesRoomToWrite(1)) return 0;
    int rows = AboveAnswers(RowsOfHead(table_));
    while (rows > 0 && IsEntry(rows - 1)) --rows;
    // Texts that stand alone in several rows without a name are names of groups.
    int alone = 0;
    for (int row = rows; row < table_.rows; ++row) alone += IsAlone(row);
    while (rows > 0 && GoesOnWithHead(rows, alone > 1)) ++rows;
    return rows;
  }

  /// Whether the first row says no other kind of thing than those below, and looks like them.
  bool IsGuessed() const {
    const FoundCell* first = FirstOf(0);
    return first && ContrastOf(*first) <= 0 && !HasOwnLook(*first);
  }

 private:
  const FoundCell* FirstOf(int row) const {
    const auto cell = std::ranges::find(table_.cells, row, &FoundCell::row);
    return cell == table_.cells.end() ? nullptr : &*cell;
  }

  double ContrastOf(const FoundCell& cell) const { return ContrastBetween(lines_, cell.box.bottom, cell.box.top); }

  bool HasOwnLook(const FoundCell& cell) const { return host::HasOwnLook(lines_, cell.box.bottom, cell.box.top); }

  /// Returns how many of the rows stand above the first one in which a person fills in or chooses an answer, for no
  /// such row is a head. A heading may have a field behind its name, such as a year, unless the cells below are like
  /// it.
  int AboveAnswers(int rows) const {
    const std::vector<FloatRect> fields = page_.Fields();
    const std::vector<const FoundCell*> asking = FindAskingCells(page_, table_);
    const int fieldsOfHead = asking.empty() || asking.back()->row < rows ? 1 : 0;
    const auto isAnswer = [&](const FoundCell& cell) {
      const auto inCell =
          std::ranges::count_if(fields, [&](const auto& field) { return HoldsCenter(cell.box, field); });
      return cell.row < rows && inCell > (cell.texts.empty() ? 0 : fieldsOfHead);
    };
    const auto answer = std::ranges::find_if(table_.cells, isAnswer);
    return answer == table_.cells.end() ? rows : answer->row;
  }

  /// Whether each name in the row has an empty cell behind it, as in forms on paper.
  bool LeavesRoomToWrite(int row) const {
    bool isRoom = false;
    for (const FoundCell& cell : table_.cells) {
      if (cell.row != row) continue;
      if (cell.column > 0 && !isRoom && !cell.texts.empty()) return false;
      isRoom = cell.texts.empty();
    }
    return isRoom;
  }

  /// Whether the row begins with a name that is set off from the values beside it. Such names head their rows, from the
  /// first one on.
  bool IsNamed(int row) const {
    bool hasName = false;
    for (const FoundCell& cell : table_.cells) {
      if (cell.row != row || cell.texts.empty()) continue;
      const TextPiece& text = page_.texts[cell.texts.front()];
      if ((text.isBold || text.isItalic) != (cell.column == 0)) return false;
      hasName |= cell.column == 0;
    }
    return hasName;
  }

  /// Whether the cell explains something, in a sentence or with an address of the web.
  bool Explains(const FoundCell& cell) const {
    const auto hasAddress = [&](int text) { return page_.texts[text].text.find(u"://") != std::u16string::npos; };
    std::optional<HeardText> heard;
    for (const ChunkLine& line : ChunkReader(page_, rules_).Lines(cell.texts))
      for (const TextChunk& chunk : line.chunks) {
        if (heard)
          heard->Add(chunk.heard);
        else
          heard = chunk.heard;
      }
    return (heard && heard->EndsSentence()) || std::ranges::any_of(cell.texts, hasAddress);
  }

  /// Whether a cell of the row explains something as most others below it do, and in letters like theirs.
  bool HasExplanation(int row) const {
    return std::ranges::any_of(table_.cells, [&](const FoundCell& cell) {
      if (cell.row != row || !Explains(cell)) return false;
      const TextPiece& text = page_.texts[cell.texts.front()];
      int surplus = 0;
      for (const FoundCell& other : table_.cells) {
        if (other.row <= row || other.column != cell.column || other.texts.empty()) continue;
        const TextPiece& below = page_.texts[other.texts.front()];
        const bool isAlike = below.isBold == text.isBold && below.color == text.color;
        surplus += isAlike && Explains(other) ? 1 : -1;
      }
      return surplus > 0;
    });
  }

  /// Whether the row is no part of the head. A text alone over the first row names a group of rows.
  bool IsEntry(int row) const {
    const FoundCell* cell = FirstOf(row);
    if (!cell) return false;
    const double contrast = ContrastOf(*cell);
    return cell->columnSpan == table_.columns || (IsNamed(row) && IsNamed(row + 1)) ||
           ((contrast < 0 || BeginsWithFacts(lines_)) && !HasOwnLook(*cell)) || HasExplanation(row);
  }

  bool IsNameless(int row) const {
    const FoundCell* first = FirstOf(row);
    return first && first->column == 0 && first->texts.empty();
  }

  /// Whether the row has one text, and no name.
  bool IsAlone(int row) const {
    return IsNameless(row) && std::ranges::count_if(table_.cells, [row](const FoundCell& cell) {
                                return cell.row == row && !cell.texts.empty();
                              }) == 1;
  }

  /// Whether the row goes on with the head above it. A row without a name, such as one of units, does when it says
  /// something else than the next ones.
  bool GoesOnWithHead(int row, bool areGroupsNamed) const {
    constexpr double kMost = 0.5;
    return IsNameless(row) && (!areGroupsNamed || !IsAlone(row)) && ContrastOf(*FirstOf(row)) > kMost;
  }

  const PagePieces& page_;
  const TableRules& rules_;
  const PlacedLines& lines_;
  const FoundTable& table_;
};

}  // namespace

bool MarkHeadOfGrid(const PagePieces& page, const TableRules& rules, const std::vector<double>& edges,
                    FoundTable* table) {
  if (IsCalendar(page, *table)) return true;
  std::vector<int> texts;
  for (const FoundCell& cell : table->cells) texts.insert(texts.end(), cell.texts.begin(), cell.texts.end());
  TableArea area;
  area.isRuled = true;
  area.edges.assign(edges.begin() + 1, edges.end() - 1);
  for (ChunkLine& line : ChunkReader(page, rules).Lines(texts)) area.AddBelow(Joined(std::move(line), area.edges));
  const PlacedLines lines(area, rules);
  if (lines.Chunks().empty()) return true;
  if (!page.isSelection && AreStories(lines)) return false;
  const HeadFinder head(page, rules, lines, *table);
  const int rows = head.Rows();
  if (rows >= table->rows) return !GoesOnBelow(rules, edges, *table);
  for (FoundCell& cell : table->cells) cell.isHeader = cell.row < rows;
  table->isHeadGuessed = head.IsGuessed();
  return true;
}

}  // namespace host
