#include "platform/host/recognition/tables/rows/headed_columns.h"

#include <algorithm>
#include <cmath>
#include <span>

#include "platform/host/recognition/tables/rows/head_groups.h"
#include "platform/interface/hair.h"

namespace host {

namespace {

/// Texts that stand below each other: those of the head, those of the rows, or both.
struct Strip {
  TableColumn place;
  bool hasHead = false;
  bool hasRows = false;
  // Whether most texts of the rows begin at the left edge, as words do, or end at the right one, as numbers do.
  bool isAtLeft = false;
  bool isAtRight = false;
  bool isOfNumbers = false;

  bool Overlaps(const FloatRect& box) const { return box.left < place.right && box.right > place.left; }
};

using Lines = std::span<const ChunkLine>;

Strip StripOf(const TableColumn& column, Lines rows) {
  constexpr double kMost = 0.7;
  Strip strip = {column, false, true};
  int texts = 0;
  int left = 0;
  int right = 0;
  int numbers = 0;
  for (const ChunkLine& row : rows)
    for (const TextChunk& chunk : row.chunks) {
      if (!strip.Overlaps(chunk.box)) continue;
      ++texts;
      left += std::abs(chunk.box.left - column.left) < kHair;
      right += std::abs(chunk.box.right - column.right) < kHair;
      numbers += chunk.IsNumber();
    }
  strip.isAtLeft = left > kMost * texts;
  strip.isAtRight = right > kMost * texts;
  strip.isOfNumbers = 2 * numbers > texts;
  return strip;
}

/// Gives each heading to the strip that it stands over, or makes a new strip of it between the others. A heading over
/// several strips tells no column.
void AddHead(Lines lines, size_t headLines, std::vector<Strip>* strips) {
  for (size_t i = 0; i < headLines; ++i) {
    const ChunkLine& line = lines[i];
    const ChunkLine& next = lines[i + 1];
    const Lines rest = lines.subspan(i, headLines - i);
    if (std::ranges::any_of(rest, [&line](const ChunkLine& below) { return HeadsGroups(line, below); })) continue;
    for (const TextChunk& chunk : line.chunks) {
      if (chunk.isBold == next.chunks.back().isBold && StandsOverSeveral(chunk, next)) continue;
      const auto isBelow = [&chunk](const Strip& strip) { return strip.Overlaps(chunk.box); };
      const auto first = std::ranges::find_if(*strips, isBelow);
      if (first == strips->end()) {
        const auto next =
            std::ranges::find_if(*strips, [&](const Strip& strip) { return strip.place.left > chunk.box.left; });
        strips->insert(next, {{chunk.box.left, chunk.box.right}, true});
      } else if (std::none_of(first + 1, strips->end(), isBelow)) {
        first->hasHead = true;
        first->place.left = std::min<double>(first->place.left, chunk.box.left);
        first->place.right = std::max<double>(first->place.right, chunk.box.right);
      }
    }
  }
}

/// Returns how well a strip of headings and one of rows beside it make one column; 0 when they can't.
double ValueOf(const Strip& left, const Strip& right) {
  if ((left.hasHead && left.hasRows) || (right.hasHead && right.hasRows) || left.hasHead == right.hasHead) return 0;
  // Nothing of a column can stand beyond the side that its texts keep to.
  const Strip& rows = left.hasHead ? right : left;
  if (left.hasHead ? rows.isAtLeft && !rows.isAtRight : rows.isAtRight && !rows.isAtLeft) return 0;
  constexpr double kUsual = 1.1;
  return left.hasHead == rows.isOfNumbers ? kUsual : 1;
}

/// Whether the heading belongs to no text of the rows beside it. If it stood in the middle of their column, that would
/// reach into the next one. Such a heading stands over fields or empty cells, beside names that have no heading.
bool StandsBeside(const Strip& rows, const Strip& head, const Strip& next) {
  return rows.hasRows && head.place.left + head.place.right - rows.place.left > next.place.left;
}

/// Joins as many headings as possible with the rows beside them, in their order.
std::vector<Strip> Paired(const std::vector<Strip>& strips, const std::vector<TableRule>& vertical) {
  const auto isRuled = [&vertical](const Strip& left, const Strip& right) {
    return std::ranges::any_of(vertical, [&](const TableRule& rule) {
      return rule.position > left.place.right && rule.position < right.place.left;
    });
  };
  std::vector<double> best(strips.size() + 1);  // the best value of the first strips, by their number
  std::vector<bool> isPaired(strips.size());    // whether a strip is joined with the one before
  for (size_t i = 1; i < strips.size(); ++i) {
    const double value = ValueOf(strips[i - 1], strips[i]);
    isPaired[i] = value > 0 && best[i - 1] + value > best[i] && !isRuled(strips[i - 1], strips[i]) &&
                  !(i + 1 < strips.size() && StandsBeside(strips[i - 1], strips[i], strips[i + 1]));
    best[i + 1] = isPaired[i] ? best[i - 1] + value : best[i];
  }
  std::vector<Strip> paired;
  for (size_t i = strips.size(); i-- > 0;) {
    Strip& strip = paired.emplace_back(strips[i]);
    if (!isPaired[i]) continue;
    strip.place.left = strips[--i].place.left;
    strip.hasHead = strip.hasRows = true;
  }
  std::ranges::reverse(paired);
  return paired;
}

}  // namespace

std::vector<TableColumn> FindHeadedColumns(const std::vector<ChunkLine>& lines,
                                           const std::vector<TableRule>& vertical) {
  constexpr size_t kMostHeadLines = 4;
  constexpr size_t kFewestRows = 2;
  for (size_t headLines = 1; headLines <= kMostHeadLines && headLines + kFewestRows <= lines.size(); ++headLines) {
    const std::vector<ChunkLine> rows(lines.begin() + headLines, lines.end());
    std::vector<Strip> strips;
    for (const TableColumn& column : FindColumns(rows, vertical)) strips.push_back(StripOf(column, rows));
    AddHead(lines, headLines, &strips);
    const std::vector<Strip> columns = Paired(strips, vertical);
    // The names of the rows often have no heading.
    const auto headless = std::ranges::count(columns, false, &Strip::hasHead);
    if (headless > 1 || (headless == 1 && columns.size() < 3)) continue;
    if (columns.size() == strips.size()) return {};
    std::vector<TableColumn> places;
    for (const Strip& column : columns) places.push_back(column.place);
    return places;
  }
  return {};
}

}  // namespace host
