#include "platform/host/recognition/tables/spreadsheets/table_beside.h"

#include <algorithm>
#include <functional>

namespace host {

namespace {

/// How far the texts of a column reach, and how many of them stand at its edges.
struct Extent {
  double left = 1e9;
  double right = -1e9;
  int cells = 0;
  /// How many cells end at the right edge.
  int ending = 0;
  /// How many cells stand at one edge and not at the other.
  int atLeft = 0;
  int atRight = 0;

  bool HasTextAtLeft() const { return atLeft > 0; }
  bool HasNumbersAtRight() const { return atRight > 1 && 2 * ending > cells; }
};

/// White between two columns.
struct ColumnGap {
  /// The column behind the gap.
  size_t column;
  double left;
  double right;
  /// Whether numbers end before the gap and text begins behind it. Both stand at the edges of their columns, so that
  /// white between them is a column of its own.
  bool isKnown;

  double Width() const { return right - left; }
};

class BesideFinder {
 public:
  BesideFinder(const SpreadsheetPart& part, const TableRules& rules)
      : part_(part), grid_(*part.grid), rules_(rules), size_(part.Line(part.top).size) {}

  std::optional<size_t> Find() const {
    constexpr size_t kFewestColumns = 2;  // on each side
    const std::vector<Extent> extents = ExtentsOfColumns();
    std::vector<size_t> used;
    for (size_t column = part_.left; column < part_.right; ++column)
      if (extents[column].left < extents[column].right) used.push_back(column);
    if (used.size() < 2 * kFewestColumns) return {};
    std::vector<ColumnGap> gaps;
    for (size_t i = 1; i < used.size(); ++i)
      gaps.push_back({used[i], extents[used[i - 1]].right, extents[used[i]].left,
                      extents[used[i - 1]].HasNumbersAtRight() && extents[used[i]].HasTextAtLeft()});
    std::ranges::stable_sort(gaps, std::greater(), &ColumnGap::Width);
    const double least = gaps.back().Width();
    const double next = gaps[1].Width();
    std::erase_if(gaps, [&](const ColumnGap& gap) {
      return gap.column < used[kFewestColumns] || gap.column > used[used.size() - kFewestColumns];
    });
    const auto empty = std::ranges::find_if(gaps, [&](const ColumnGap& gap) { return IsEmptyColumn(gap, least); });
    if (empty != gaps.end()) return empty->column;
    return IsBetweenTables(gaps.front(), least, next) ? std::optional(gaps.front().column) : std::nullopt;
  }

 private:
  bool IsEmptyColumn(const ColumnGap& gap, double least) const {
    // How much wider than the narrowest gap an empty column makes it, in font sizes: in front of words, and elsewhere.
    constexpr double kNarrowest = 1;
    constexpr double kEmptyColumn = 2.5;
    const double white = (gap.Width() - least) / size_;
    return white > kNarrowest && gap.isKnown &&
           (HoldsWords(gap.column) || (white > kEmptyColumn && (HoldsKeys(gap.column) || EndsGrounds(gap))));
  }

  /// Whether the table before the gap has a ground behind most of its rows, and the one behind it has none.
  bool EndsGrounds(const ColumnGap& gap) const {
    constexpr double kInside = 1;
    size_t ending = 0;
    for (size_t i = part_.top; i < part_.bottom; ++i) {
      const double y = part_.Line(i).baseline;
      const auto hasGround = [&](double x) { return rules_.GroundAt(x, y) != 0; };
      ending += hasGround(gap.left - kInside) && !hasGround(gap.right - size_) && !hasGround(gap.right + kInside);
    }
    return 2 * ending > part_.bottom - part_.top;
  }

  /// Whether the widest gap parts two tables.
  bool IsBetweenTables(const ColumnGap& gap, double least, double next) const {
    // How much wider the gap must be than the narrowest one, and how wide it is between tables far apart, in font
    // sizes.
    constexpr double kNarrowest = 1;
    constexpr double kFar = 6.5;
    constexpr double kMuchWider = 3;  // than the next one
    if (gap.Width() - least < kNarrowest * size_) return false;
    const bool beginsThere =
        SpreadsheetPart{part_.grid, part_.top, part_.bottom, gap.column, part_.right}.BeginsTable(rules_);
    const bool isFar = gap.Width() > kFar * size_ && gap.Width() > kMuchWider * next;
    // Pieces and prices name nothing, however far they stand from their article.
    const bool hasNames = HoldsWords(gap.column) || HoldsKeys(gap.column);
    return (hasNames && ((isFar && beginsThere && IsWhite(gap)) || RulesEndBetween(gap))) || BeginsAnew(gap.column) ||
           (EndsOnOneSide(gap.column) && beginsThere);
  }

  std::vector<Extent> ExtentsOfColumns() const {
    constexpr double kOnePlace = 0.6;
    std::vector<Extent> extents(part_.right);
    const auto each = [&](const auto& visit) {
      for (size_t line = part_.top; line < part_.bottom; ++line)
        for (const TextChunk* cell : part_.Cells(line))
          if (grid_.KeepsToColumn(*cell)) visit(cell->box, &extents[grid_.ColumnOf(*cell)]);
    };
    each([](const FloatRect& box, Extent* extent) {
      extent->left = std::min<double>(extent->left, box.left);
      extent->right = std::max<double>(extent->right, box.right);
    });
    each([&](const FloatRect& box, Extent* extent) {
      const bool isAtLeft = box.left < extent->left + kOnePlace;
      const bool isAtRight = box.right > extent->right - kOnePlace;
      ++extent->cells;
      extent->ending += isAtRight;
      extent->atLeft += isAtLeft && !isAtRight;
      extent->atRight += isAtRight && !isAtLeft;
    });
    return extents;
  }

  /// Whether the gap is white on the whole page. The tables on a sheet have the same columns, as wide as the widest of
  /// them needs.
  bool IsWhite(const ColumnGap& gap) const {
    return std::ranges::none_of(grid_.Lines(), [&](const ChunkLine& line) {
      return std::ranges::any_of(line.chunks, [&](const TextChunk& cell) {
        return cell.box.left < gap.right - cell.size && cell.box.right > gap.left + cell.size;
      });
    });
  }

  /// Whether rules between most rows end in the gap, and none goes on to the other side.
  bool RulesEndBetween(const ColumnGap& gap) const {
    size_t ending = 0;
    for (const TableRule& rule : rules_.Horizontal()) {
      if (rule.position > part_.Line(part_.top).top || rule.position < part_.Line(part_.bottom - 1).bottom) continue;
      if (rule.from < gap.left && rule.to > gap.right) return false;
      ending += rule.isDrawn && rule.from < gap.left && rule.to > gap.left;
    }
    return 2 * ending > part_.bottom - part_.top;
  }

  bool HoldsWords(size_t column) const {
    const std::vector<const TextChunk*> entries = part_.Entries(column);
    const auto isWord = [](const TextChunk* entry) { return !entry->IsNumber() || entry->startsWithCapital; };
    return 2 * std::ranges::count_if(entries, isWord) > std::ssize(entries);
  }

  /// Whether the numbers of the column name the rows. Such numbers have as many digits as the others, or count the
  /// rows.
  bool HoldsKeys(size_t column) const {
    constexpr int kFewestDigits = 3;
    constexpr int kDigitsOfDate = 6;
    constexpr double kNearlyAll = 0.8;
    std::vector<const TextChunk*> numbers = part_.Entries(column);
    std::erase_if(numbers, [](const TextChunk* entry) { return !entry->IsNumber(); });
    int alike = 0;
    int counting = 1;
    for (size_t i = 0; i < numbers.size(); ++i) {
      const TextChunk& number = *numbers[i];
      const bool isAmount =
          number.digits < kDigitsOfDate && (number.wording.separator == u'.' || number.wording.separator == u',');
      alike += !isAmount && number.digits >= kFewestDigits && number.digits == numbers[numbers.size() / 2]->digits;
      counting += i > 0 && number.number == numbers[i - 1]->number + 1;
    }
    return std::max(alike, counting) > kNearlyAll * numbers.size();
  }

  /// Whether the column has the same heading as the first one.
  bool BeginsAnew(size_t column) const {
    const std::vector<const TextChunk*> heads = part_.Cells(part_.top);
    return std::any_of(heads.begin() + 1, heads.end(), [&](const TextChunk* head) {
      return grid_.ColumnOf(*head) == column && AreSame(*head, *heads.front());
    });
  }

  bool EndsOnOneSide(size_t column) const {
    const std::vector<const TextChunk*> last = part_.Cells(part_.bottom - 1);
    return last.size() > 1 && (grid_.ColumnOf(*last.front()) < column) != (grid_.ColumnOf(*last.back()) >= column);
  }

  const SpreadsheetPart& part_;
  const SpreadsheetGrid& grid_;
  const TableRules& rules_;
  const double size_;
};

}  // namespace

std::optional<size_t> FindTableBeside(const SpreadsheetPart& part, const TableRules& rules) {
  return BesideFinder(part, rules).Find();
}

}  // namespace host
