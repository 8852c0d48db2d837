#include "platform/host/recognition/tables/spreadsheet_tables.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "platform/host/recognition/tables/close_cells.h"
#include "platform/host/recognition/tables/head_lines.h"
#include "platform/host/recognition/tables/spreadsheet_cells.h"
#include "platform/host/recognition/tables/spreadsheet_grid.h"

namespace host {

namespace {

/// Between the baselines of most lines, in font sizes.
double PitchOf(const std::vector<ChunkLine>& lines, double share) {
  std::vector<double> distances;
  for (size_t i = 1; i < lines.size(); ++i)
    distances.push_back((lines[i - 1].baseline - lines[i].baseline) / lines[i].size);
  std::ranges::sort(distances);
  return distances[static_cast<size_t>(share * (distances.size() - 1))];
}

/// Rows are as high as their font needs: closer than those of other tables, and further apart than the lines of text.
bool HasRowsOfSpreadsheet(const std::vector<ChunkLine>& lines) {
  constexpr double kClosest = 1.23;
  constexpr double kWidest = 1.5;
  constexpr double kEven = 0.85;
  const double pitch = PitchOf(lines, 0.5);
  return pitch > kClosest && pitch < kWidest && PitchOf(lines, 0.25) > kEven * pitch;
}

/// Some lines and columns of the grid; the ends are not in it.
struct Part {
  size_t top;
  size_t bottom;
  size_t left;
  size_t right;
};

/// What a column shows of its edges.
struct Extent {
  double left = 1e9;
  double right = -1e9;
  bool hasTextAtLeft = false;
  bool hasNumbersAtRight = false;
};

class TableParter {
 public:
  TableParter(const SpreadsheetGrid& grid, const TableRules& rules)
      : grid_(grid), lines_(grid.Lines()), rules_(rules) {}

  std::vector<TableArea> Find() {
    const std::vector<Part> blocks = Blocks();
    for (size_t i = 0; i < blocks.size(); ++i) {
      Part table = blocks[i];
      // What stands alone between two blocks belongs to them when they make one table.
      for (size_t next = i + 1; next < std::min(blocks.size(), i + 3); ++next) {
        if (!HasRows(blocks[next])) continue;
        if (BeginsTable(blocks[next])) break;
        table.bottom = blocks[next].bottom;
        i = next;
      }
      Add(table);
    }
    return std::move(tables_);
  }

 private:
  /// Lines without a blank row between them.
  std::vector<Part> Blocks() const {
    constexpr double kBlank = 1.55;
    const double blank = kBlank * PitchOf(lines_, 0.5);
    std::vector<Part> blocks;
    for (size_t i = 0; i < lines_.size(); ++i) {
      if (i == 0 || lines_[i - 1].baseline - lines_[i].baseline > blank * lines_[i].size)
        blocks.push_back({i, i, 0, grid_.Columns()});
      ++blocks.back().bottom;
    }
    return blocks;
  }

  /// The cells of the line that are in the part.
  std::vector<const TextChunk*> CellsOf(const Part& part, size_t line) const {
    std::vector<const TextChunk*> cells;
    for (const TextChunk& cell : lines_[line].chunks)
      if (grid_.ColumnOf(cell) >= part.left && grid_.ColumnOf(cell) < part.right) cells.push_back(&cell);
    return cells;
  }

  /// Has the row of the line no more than one cell? It may have several lines.
  bool IsAlone(const Part& part, size_t line) const {
    for (size_t i = line; i < part.bottom && grid_.RowOf(i) == grid_.RowOf(line); ++i)
      if (CellsOf(part, i).size() > 1) return false;
    return true;
  }

  Part BelowTitles(Part part) const {
    while (part.top < part.bottom && IsAlone(part, part.top)) ++part.top;
    return part;
  }
  bool HasRows(const Part& part) const { return BelowTitles(part).top < part.bottom; }

  /// With a head of its own, rows are no more of the table above.
  bool BeginsTable(const Part& block) const {
    const TableArea area = AreaOf(BelowTitles(block));
    const PlacedLines table(area, rules_);
    return !table.Chunks().empty() && HeadLines(table) > 0;
  }

  void Add(Part part) {
    part = BelowTitles(part);
    if (part.top == part.bottom || grid_.RowOf(part.top) == grid_.RowOf(part.bottom - 1)) return;
    if (const std::optional<size_t> next = NextHead(part)) {
      Part above = part;
      above.bottom = *next;
      while (IsAlone(above, above.bottom - 1)) --above.bottom;  // the title of the next one
      Add(above);
      part.top = *next;
      Add(part);
    } else if (const std::optional<size_t> column = TableBeside(part)) {
      Add({part.top, part.bottom, part.left, *column});
      Add({part.top, part.bottom, *column, part.right});
    } else {
      tables_.push_back(AreaOf(part));
    }
  }

  /// The first line that repeats the heads. Rows that stand twice below each other are no heads.
  std::optional<size_t> NextHead(const Part& part) const {
    const std::vector<const TextChunk*> head = CellsOf(part, part.top);
    const auto isSame = [&](const TextChunk* one, const TextChunk* other) {
      return !one->IsNumber() && AreSame(*one, *other) && grid_.ColumnOf(*one) == grid_.ColumnOf(*other);
    };
    std::optional<size_t> next;
    size_t last = part.top;
    for (size_t line = part.top + 1; line < part.bottom; ++line) {
      const std::vector<const TextChunk*> cells = CellsOf(part, line);
      const auto same = std::ranges::count_if(head, [&](const TextChunk* one) {
        return std::ranges::any_of(cells, [&](const TextChunk* other) { return isSame(one, other); });
      });
      if (same < 2 || 2 * same <= std::ssize(head)) continue;
      if (std::exchange(last, line) + 1 == line) return {};
      if (!next) next = line;
    }
    return next;
  }

  /// The first column of another table that stands beside this one: an empty column parts them.
  std::optional<size_t> TableBeside(const Part& part) const {
    // In font sizes.
    constexpr double kNarrowest = 1;
    constexpr double kEmptyColumn = 2.5;
    constexpr double kFar = 6.5;
    constexpr double kMuchWider = 3;      // than the next one
    constexpr size_t kFewestColumns = 2;  // on each side
    const std::vector<Extent> extents = ExtentsOf(part);
    std::vector<size_t> used;
    for (size_t column = part.left; column < part.right; ++column)
      if (extents[column].left < extents[column].right) used.push_back(column);
    if (used.size() < 2 * kFewestColumns) return {};
    const auto gap = [&](size_t i) { return extents[used[i]].left - extents[used[i - 1]].right; };
    double least = gap(1);
    size_t widest = kFewestColumns;
    for (size_t i = 1; i < used.size(); ++i) {
      least = std::min(least, gap(i));
      if (i > widest && i + kFewestColumns <= used.size() && gap(i) > gap(widest)) widest = i;
    }
    const double white = (gap(widest) - least) / lines_[part.top].size;
    const size_t column = used[widest];
    if (white < kNarrowest) return {};
    // Numbers end and text begins at the edges of their columns, so that white between them is a column of its own.
    const bool isKnown = extents[used[widest - 1]].hasNumbersAtRight && extents[column].hasTextAtLeft;
    const bool isParted = isKnown && (white > kEmptyColumn || HoldsWords(part, column));
    const double left = extents[used[widest - 1]].right;
    const double right = extents[column].left;
    bool isFar = gap(widest) > kFar * lines_[part.top].size;
    for (size_t i = 1; i < used.size(); ++i) isFar &= i == widest || gap(widest) > kMuchWider * gap(i);
    const bool beginsThere = BeginsTable({part.top, part.bottom, column, part.right});
    isFar = isFar && beginsThere && IsWhite(left, right);
    const bool areApart = isParted || isFar || RulesEndBetween(part, left, right);
    const bool isAnother = BeginsAnew(part, column) || (EndsOnOneSide(part, column) && beginsThere);
    return areApart || isAnother ? std::optional(column) : std::nullopt;
  }

  /// By column.
  std::vector<Extent> ExtentsOf(const Part& part) const {
    constexpr double kHair = 0.6;
    std::vector<Extent> extents(part.right);
    const auto each = [&](const auto& visit) {
      for (size_t line = part.top; line < part.bottom; ++line)
        for (const TextChunk* cell : CellsOf(part, line))
          if (grid_.KeepsToColumn(*cell)) visit(cell->box, &extents[grid_.ColumnOf(*cell)]);
    };
    each([](const FloatRect& box, Extent* extent) {
      extent->left = std::min<double>(extent->left, box.left);
      extent->right = std::max<double>(extent->right, box.right);
    });
    std::vector<int> ending(part.right);
    each([&](const FloatRect& box, Extent* extent) {
      const bool isAtLeft = box.left < extent->left + kHair;
      const bool isAtRight = box.right > extent->right - kHair;
      extent->hasTextAtLeft |= isAtLeft && !isAtRight;
      if (isAtRight && !isAtLeft) extent->hasNumbersAtRight |= ++ending[extent - extents.data()] > 1;
    });
    return extents;
  }

  /// On the whole page: the tables on a sheet have the same columns, as wide as the widest of them needs.
  bool IsWhite(double left, double right) const {
    return std::ranges::none_of(lines_, [&](const ChunkLine& line) {
      return std::ranges::any_of(line.chunks, [&](const TextChunk& cell) {
        return cell.box.left < right - cell.size && cell.box.right > left + cell.size;
      });
    });
  }

  /// Do rules between most rows end in the gap, and none goes on to the other side?
  bool RulesEndBetween(const Part& part, double left, double right) const {
    size_t ending = 0;
    for (const TableRule& rule : rules_.Horizontal()) {
      if (rule.position > lines_[part.top].top || rule.position < lines_[part.bottom - 1].bottom) continue;
      if (rule.from < left && rule.to > right) return false;
      ending += rule.isDrawn && rule.from < left && rule.to > left;
    }
    return 2 * ending > part.bottom - part.top;
  }

  bool HoldsWords(const Part& part, size_t column) const {
    int words = 0;
    int all = 0;
    for (size_t line = part.top + 1; line < part.bottom; ++line)
      for (const TextChunk* cell : CellsOf(part, line)) {
        if (grid_.ColumnOf(*cell) != column) continue;
        ++all;
        words += !cell->IsNumber();
      }
    return 2 * words > all;
  }

  /// Is the head of the column that of the first one?
  bool BeginsAnew(const Part& part, size_t column) const {
    const std::vector<const TextChunk*> heads = CellsOf(part, part.top);
    return std::any_of(heads.begin() + 1, heads.end(), [&](const TextChunk* head) {
      return grid_.ColumnOf(*head) == column && AreSame(*head, *heads.front());
    });
  }

  bool EndsOnOneSide(const Part& part, size_t column) const {
    const std::vector<const TextChunk*> last = CellsOf(part, part.bottom - 1);
    return last.size() > 1 && (grid_.ColumnOf(*last.front()) < column) != (grid_.ColumnOf(*last.back()) >= column);
  }

  TableArea AreaOf(const Part& part) const {
    TableArea area;
    std::vector<bool> isUsed(part.right);
    for (size_t i = part.top; i < part.bottom; ++i) {
      ChunkLine line = lines_[i];
      line.chunks.clear();
      for (const TextChunk* cell : CellsOf(part, i)) {
        line.chunks.push_back(*cell);
        if (grid_.KeepsToColumn(*cell)) isUsed[grid_.ColumnOf(*cell)] = true;
      }
      if (line.chunks.empty()) continue;
      area.AddBelow(std::move(line));
      area.rows.push_back(grid_.RowOf(i));
    }
    // Columns without text are those of another table.
    bool isFirst = true;
    for (size_t column = part.left; column < part.right; ++column) {
      if (!isUsed[column]) continue;
      if (!isFirst) area.edges.push_back(grid_.EdgeOf(column - 1));
      isFirst = false;
    }
    return area;
  }

  const SpreadsheetGrid& grid_;
  const std::vector<ChunkLine>& lines_;
  const TableRules& rules_;
  std::vector<TableArea> tables_;
};

}  // namespace

std::vector<TableArea> FindSpreadsheetTables(const PagePieces& page, const TableRules& rules,
                                             const std::vector<ChunkLine>& lines) {
  constexpr size_t kFewestLines = 3;
  if (lines.size() < kFewestLines || !HasRowsOfSpreadsheet(lines)) return {};
  // Each cell is written in one go, with its blanks. So are lines that somebody else has read off a scan.
  if (const WordGaps gaps(page); gaps.moves > gaps.blanks) return {};
  if (std::ranges::any_of(page.texts, &TextPiece::isScanned)) return {};
  const SpreadsheetGrid grid(CellsOfSpreadsheet(page, rules, lines));
  return grid.IsFilled() ? TableParter(grid, rules).Find() : std::vector<TableArea>();
}

}  // namespace host
