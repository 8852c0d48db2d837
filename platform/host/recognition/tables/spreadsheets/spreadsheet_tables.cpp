#include "platform/host/recognition/tables/spreadsheets/spreadsheet_tables.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

#include "platform/host/content/text_object.h"
#include "platform/host/recognition/tables/areas/table_headings.h"
#include "platform/host/recognition/tables/cells/grouped_heads.h"
#include "platform/host/recognition/tables/spreadsheets/spreadsheet_cells.h"
#include "platform/host/recognition/tables/spreadsheets/table_beside.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

/// Whether the lines are as far apart as the rows of a spreadsheet. These are as high as their font needs: closer than
/// those of other tables, and further apart than the lines of text. With a small font they stay as high as in a new
/// sheet.
bool HasRowsOfSpreadsheet(const std::vector<ChunkLine>& lines) {
  constexpr double kClosest = 1.23;
  constexpr double kWidest = 1.9;
  constexpr double kEven = 0.85;
  const double pitch = PitchOf(lines, 0.5);
  return pitch > kClosest && pitch < kWidest && PitchOf(lines, 0.25) > kEven * pitch;
}

/// Whether a spreadsheet program may have written the page. Such programs put blanks between words, and move on from
/// one cell to the next, even where they write a row in one go. Other programs put blanks in both places, move on in
/// both, or do it the other way round.
bool WritesCells(const PagePieces& page) {
  constexpr double kOneLine = 0.3;  // of the size
  int wordBlanks = 0;
  int wordMoves = 0;
  int cellBlanks = 0;
  int cellMoves = 0;
  for (size_t i = 1; i < page.texts.size(); ++i) {
    const TextPiece& before = page.texts[i - 1];
    const TextPiece& next = page.texts[i];
    if (Touch(before, next) || std::abs(next.baseline - before.baseline) > kOneLine * next.size) continue;
    // Tagging cuts texts and adds blanks, which must not change what the page is.
    const bool hasBlank = HasBlankBetween(before, next) && !before.isBlankAdded;
    if (next.box.left - before.box.right > kWidestSpace * next.size)
      ++(hasBlank ? cellBlanks : cellMoves);
    else if (before.object == next.object ||
             static_cast<const TextObject*>(before.object)->Entries().back().IsKerning())
      ++(hasBlank ? wordBlanks : wordMoves);
  }
  constexpr double kFew = 0.2;
  return wordMoves <= wordBlanks && cellBlanks <= kFew * cellMoves;
}

/// Whether several lines have cells that stand as close to each other as words.
bool HasCloseCells(const std::vector<ChunkLine>& lines) {
  constexpr int kFewest = 2;
  const auto areClose = [](const TextChunk& cell, const TextChunk& next) {
    return next.box.left - cell.box.right < kWidestSpace * cell.size;
  };
  return std::ranges::count_if(lines, [&areClose](const ChunkLine& line) {
           return std::ranges::adjacent_find(line.chunks, areClose) != line.chunks.end();
         }) >= kFewest;
}

/// Whether words of one cell stand as far apart as columns. A program has written a whole row in one go then.
bool HasColumnsInCells(const PagePieces& page, const std::vector<ChunkLine>& cells) {
  constexpr double kFarApart = 2;  // in font sizes
  const auto areApart = [&page](int first, int second) {
    const TextPiece& before = page.texts[first];
    const TextPiece& next = page.texts[second];
    // The sign of a currency may stand far before its sum.
    return HasLetter(before.text) && HasLetter(next.text) && next.box.left - before.box.right > kFarApart * before.size;
  };
  return std::ranges::any_of(cells, [&areApart](const ChunkLine& line) {
    return std::ranges::any_of(line.chunks, [&areApart](const TextChunk& cell) {
      return std::ranges::adjacent_find(cell.texts, areApart) != cell.texts.end();
    });
  });
}

/// Takes out running titles, which stand far above and below the rows.
std::vector<ChunkLine> WithoutMargins(std::vector<ChunkLine> lines) {
  constexpr double kFar = 2.1;  // of the distance between rows: more than a single empty row leaves
  const double far = kFar * PitchOf(lines, 0.5);
  const auto areApart = [far](const ChunkLine& above, const ChunkLine& below) {
    return above.baseline - below.baseline > far * below.size;
  };
  if (areApart(lines[0], lines[1])) lines.erase(lines.begin());
  if (lines.size() > 1 && areApart(*(lines.end() - 2), lines.back())) lines.pop_back();
  return lines;
}

class TableParter {
 public:
  /// `isFramed` says that a person has framed the tables as one. Others may stand side by side.
  TableParter(const SpreadsheetGrid& grid, const TableRules& rules, bool isFramed)
      : grid_(grid), lines_(grid.Lines()), rules_(rules), isFramed_(isFramed) {}

  std::vector<TableArea> Find() {
    const std::vector<SpreadsheetPart> blocks = Blocks();
    for (size_t i = 0; i < blocks.size(); ++i) {
      SpreadsheetPart table = blocks[i];
      // A line that stands alone between two blocks belongs to them when they make one table.
      for (size_t next = i + 1; next < std::min(blocks.size(), i + 3); ++next) {
        if (!blocks[next].HasRows()) continue;
        if (blocks[next].BeginsTable(rules_)) break;
        table.bottom = blocks[next].bottom;
        i = next;
      }
      Add(table);
    }
    return std::move(tables_);
  }

 private:
  /// Returns the blocks of lines without a blank row between them.
  std::vector<SpreadsheetPart> Blocks() const {
    constexpr double kBlank = 1.55;
    const double blank = kBlank * grid_.Pitch();
    std::vector<SpreadsheetPart> blocks;
    for (size_t i = 0; i < lines_.size(); ++i) {
      if (i == 0 || lines_[i - 1].baseline - lines_[i].baseline > blank * lines_[i].size)
        blocks.push_back({&grid_, i, i, 0, grid_.Columns()});
      ++blocks.back().bottom;
    }
    return blocks;
  }

  void Add(SpreadsheetPart part) {
    part = part.BelowTitles();
    if (part.top == part.bottom || grid_.RowOf(part.top) == grid_.RowOf(part.bottom - 1)) return;
    std::optional<size_t> next = NextHead(part);
    if (!next) next = OtherHead(part);
    if (next) {
      SpreadsheetPart above = part;
      above.bottom = *next;
      while (above.IsAlone(above.bottom - 1)) --above.bottom;  // the title of the next one
      Add(above);
      part.top = *next;
      Add(part);
    } else if (const auto column = isFramed_ ? std::nullopt : FindTableBeside(part, rules_)) {
      Add({&grid_, part.top, part.bottom, part.left, *column});
      Add({&grid_, part.top, part.bottom, *column, part.right});
    } else {
      tables_.push_back(part.Area());
    }
  }

  /// Returns the first line that repeats the heads. Rows that stand twice below each other are no heads, and neither is
  /// a row whose texts come again one by one.
  std::optional<size_t> NextHead(const SpreadsheetPart& part) const {
    const std::vector<const TextChunk*> head = part.Cells(part.top);
    const auto isSame = [&](const TextChunk* one, const TextChunk* other) {
      return !one->IsNumber() && AreSame(*one, *other) && grid_.ColumnOf(*one) == grid_.ColumnOf(*other);
    };
    std::optional<size_t> next;
    int heads = 0;
    int others = 0;
    size_t last = part.top;
    for (size_t line = part.top + 1; line < part.bottom; ++line) {
      const std::vector<const TextChunk*> cells = part.Cells(line);
      const auto same = std::ranges::count_if(head, [&](const TextChunk* one) {
        return std::ranges::any_of(cells, [&](const TextChunk* other) { return isSame(one, other); });
      });
      if (same == 0) continue;
      const bool isHead = same > 1 && 2 * same > std::ssize(head);
      ++(isHead ? heads : others);
      if (!isHead) continue;
      if (std::exchange(last, line) + 1 == line) return {};
      if (!next) next = line;
    }
    return heads > others ? next : std::nullopt;
  }

  /// Returns the first line of another head right below the rows.
  std::optional<size_t> OtherHead(const SpreadsheetPart& part) const {
    const TableArea area = part.Area();
    for (size_t i = 2; i < area.lines.size(); ++i)
      if (HeadsNextRows(area.lines, i)) return FirstBelow(lines_, area.lines[i].baseline) - lines_.begin();
    return {};
  }

  const SpreadsheetGrid& grid_;
  const std::vector<ChunkLine>& lines_;
  const TableRules& rules_;
  const bool isFramed_;
  std::vector<TableArea> tables_;
};

}  // namespace

std::vector<TableArea> FindSpreadsheetTables(const PagePieces& page, const TableRules& rules,
                                             const std::vector<ChunkLine>& lines, const std::vector<double>& edges) {
  constexpr size_t kFewestLines = 3;
  constexpr double kWidestLeading = 1.49;  // in font sizes
  if (lines.size() < kFewestLines || !HasRowsOfSpreadsheet(lines)) return {};
  // Lines that a program has read off a scan look like those of a spreadsheet.
  if (!WritesCells(page) || std::ranges::any_of(page.texts, &TextPiece::isScanned)) return {};
  std::vector<ChunkLine> cells =
      WithHeadingsInRows(page, rules, CellsOfSpreadsheet(page, rules, WithoutMargins(lines)));
  // Other tables may have rows as far apart, but they have room between their columns.
  if (PitchOf(lines, 0.5) > kWidestLeading && !HasCloseCells(cells)) return {};
  if (HasColumnsInCells(page, cells)) return {};
  const SpreadsheetGrid grid(std::move(cells), edges);
  return grid.IsFilled() ? TableParter(grid, rules, page.isSelection).Find() : std::vector<TableArea>();
}

}  // namespace host
