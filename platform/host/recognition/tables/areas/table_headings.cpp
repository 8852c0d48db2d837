#include "platform/host/recognition/tables/areas/table_headings.h"

#include <algorithm>
#include <cmath>
#include <span>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/interface/hair.h"

namespace host {

namespace {

constexpr double kLarger = 1.1;
/// How much wider one distance of lines must be than another one to count as wider.
constexpr double kWider = 1.2;

bool HasNumber(const ChunkLine& line) { return std::ranges::any_of(line.chunks, &TextChunk::IsNumber); }

/// Whether the line is the number of a section and its title, and no row of a table. Sections of an appendix begin with
/// a letter, as the labels of a drawing may.
bool IsNumberedTitle(const ChunkLine& line) {
  const TextChunk& first = line.chunks.front();
  const TextChunk& last = line.chunks.back();
  if (line.chunks.size() != 2) return false;
  return first.letters == 0 ? first.digits > 0 && (last.wording.hasLongWords || !last.IsNumber())
                            : first.letters == 1 && first.startsWithCapital && last.wording.hasLongWords;
}

/// Whether the line stands alone above the row, in larger letters.
bool StandsOver(const ChunkLine& line, const ChunkLine& row, double larger) {
  return (line.chunks.size() == 1 || IsNumberedTitle(line)) && row.chunks.size() > 1 && line.size > larger * row.size &&
         line.chunks.front().box.left < row.chunks.front().box.left + kHair;
}

/// Whether each text of the line is bold, unlike the last one of the row, or has a colour that nothing in the row has.
/// Row heads may be bold, and links have a colour of their own.
bool HasOwnLook(const ChunkLine& line, const ChunkLine& row) {
  const TextChunk& last = row.chunks.back();
  return std::ranges::all_of(line.chunks, [&](const TextChunk& chunk) {
    return (chunk.isBold && !last.isBold) ||
           std::ranges::none_of(row.chunks, [&chunk](const TextChunk& cell) { return cell.color == chunk.color; });
  });
}

bool IsSetOff(const ChunkLine& line, const ChunkLine& row) {
  return !HasNumber(line) && (row.chunks.back().IsNumber() || HasOwnLook(line, row));
}

/// Whether the two lines have a text in common, at about the same place. The numbers below may push it a little.
bool Repeats(const ChunkLine& head, const ChunkLine& other) {
  return other.chunks.size() > 1 && std::ranges::any_of(head.chunks, [&](const TextChunk& one) {
           return std::ranges::any_of(other.chunks, [&](const TextChunk& same) {
             return AreAlike(one, same) && 2 * std::abs(one.box.left - same.box.left) < one.Width();
           });
         });
}

/// Returns the next line with a number when all lines before it are heads, in a look that it doesn't have. Heads may be
/// wrapped. Returns null when there is no such line.
const ChunkLine* FindRowBelowHeads(const std::vector<ChunkLine>& lines, size_t number) {
  constexpr size_t kMostLines = 3;
  const auto end = lines.begin() + std::min(lines.size(), number + 1 + kMostLines);
  const auto row = std::find_if(lines.begin() + number, end, HasNumber);
  if (row == end) return nullptr;
  const auto hasOwnLook = [row](const ChunkLine& head) { return HasOwnLook(head, *row); };
  // One of the heads must stand over the last column. The second lines of wrapped cells leave it without one.
  const auto headsLast = [row](const ChunkLine& head) {
    return AreStacked(head.chunks.back().box, row->chunks.back().box);
  };
  const std::span heads(lines.begin() + number, row);
  return std::ranges::all_of(heads, hasOwnLook) && std::ranges::any_of(heads, headsLast) ? &*row : nullptr;
}

/// Whether the line has only words and years, and stands below a text that stands alone and begins where the table
/// does.
bool HeadsRowsBelowText(const std::vector<ChunkLine>& lines, size_t number) {
  const std::vector<TextChunk>& text = lines[number - 1].chunks;
  const std::vector<TextChunk>& heads = lines[number].chunks;
  return number > 2 && text.size() == 1 && heads.size() > 1 &&
         text.front().box.left < lines.front().chunks.front().box.right &&
         std::ranges::all_of(heads, [](const TextChunk& head) { return head.digits == 0 || head.wording.hasYear; });
}

/// Returns the first line of the paragraph that ends at the last one.
size_t FirstLineOfText(const std::vector<ChunkLine>& lines, size_t last) {
  constexpr double kNextLine = 1.7;  // of the size
  const auto goesOn = [&](size_t i) {
    return lines[i - 1].chunks.size() == 1 && lines[i - 1].baseline - lines[i].baseline < kNextLine * lines[i].size;
  };
  while (last > 0 && goesOn(last)) --last;
  return last;
}

/// Whether there is more white above and below the paragraph that ends there than between the rows above it.
bool IsTextApart(const std::vector<ChunkLine>& lines, size_t last) {
  const auto distance = [&](size_t i) { return lines[i - 1].baseline - lines[i].baseline; };
  const size_t first = FirstLineOfText(lines, last);
  double widest = 0;
  for (size_t i = 1; i < first; ++i) widest = std::max(widest, distance(i));
  return first > 1 && std::min(distance(first), distance(last + 1)) > kWider * widest;
}

/// Whether the second of four lines is a heading that is hardly larger than the rows, with a table of its own below it.
/// The name of some rows stands closer to the others. Below heads of all columns, numbers go on with the table.
bool StandsApart(std::span<const ChunkLine> lines, const ChunkLine& first) {
  constexpr double kOneDistance = 0.1;
  const auto count = [lines](size_t i) { return lines[i].chunks.size(); };
  const auto left = [lines](size_t i) { return lines[i].chunks.front().box.left; };
  const auto distance = [lines](size_t i) { return lines[i].baseline - lines[i + 1].baseline; };
  if (count(2) < 2 || left(1) > left(2) + kHair) return false;
  // A line in letters no larger than those above, and closer to them than to the rows below, says more about what is
  // above.
  if (lines[1].size <= lines[0].size && distance(0) + kOneDistance < distance(1)) return false;
  const bool isLarger = StandsOver(lines[1], lines[2], kLarger);
  // A line that is hardly larger must be a single text in a look of its own. The number and the name of some rows may
  // be bold, too.
  if (!isLarger && (count(1) > 1 || !HasOwnLook(lines[1], lines[0]))) return false;
  const bool isBold = std::ranges::all_of(lines[2].chunks, &TextChunk::isBold);
  if (HasOwnLook(lines[2], lines[3]) || (isBold && !lines[0].chunks.back().isBold)) return true;
  const bool isOutside = left(1) < std::min(left(0), left(2)) - kHair;
  // A number in the first line means that it is no head, unless its look shows one: years may head the columns.
  const bool hasNoHead = HasNumber(first) && !(HasOwnLook(first, lines[0]) && HasOwnLook(first, lines[2]));
  const bool hasOwnColumns = hasNoHead || IsSetOff(lines[2], lines[3]) || (isLarger && !HasNumber(lines[2])) ||
                             (count(2) == count(3) && count(0) != count(2));
  return hasOwnColumns && (isOutside || distance(0) > kWider * std::min(distance(1), distance(2)));
}

/// Whether the line is the title of a section in letters as large as those of the table. It stands above the first row,
/// or between two tables. The number and name of some rows are closer to these.
bool IsSetApart(const std::vector<ChunkLine>& lines, size_t number) {
  if (number + 2 >= lines.size() || !IsNumberedTitle(lines[number]) || !HasOwnLook(lines[number], lines[number + 1]))
    return false;
  const auto distance = [&lines](size_t i) { return lines[i].baseline - lines[i + 1].baseline; };
  const double least = kWider * distance(number + 1);
  return distance(number) > least && (number == 0 || distance(number - 1) > least);
}

}  // namespace

bool HeadsNextRows(const std::vector<ChunkLine>& lines, size_t number) {
  const auto isRow = [](const ChunkLine& line) { return line.chunks.size() > 1 && line.chunks.back().IsNumber(); };
  const ChunkLine* row = FindRowBelowHeads(lines, number);
  return row && isRow(*row) && isRow(lines[number - 1]) && lines[number].chunks.size() > 1;
}

std::vector<std::vector<ChunkLine>> PartAtHeading(const std::vector<ChunkLine>& lines, const TableArea& area) {
  std::vector<std::vector<ChunkLine>::const_iterator> places;
  std::vector<ChunkLine> own;  // with the first rows below the area, which may have rules of their own
  constexpr int kBelow = 2;
  int below = 0;
  for (auto line = FirstBelow(lines, area.box.top); line != lines.end() && below < kBelow; ++line) {
    ChunkLine part = Between(*line, area.box.left, area.box.right);
    if (part.chunks.empty()) continue;
    part.SetByChunks();
    places.push_back(line);
    own.push_back(std::move(part));
    below += line->baseline < area.box.bottom;
  }
  constexpr double kMuchLarger = 1.25;
  constexpr size_t kMostHeads = 2;
  // A cell beside several rows may stand between two of them, where no line has room.
  const auto isBesideRows = [&own](size_t i) {
    return i > 0 && own[i].chunks.size() == 1 && std::min(own[i - 1].chunks.size(), own[i + 1].chunks.size()) > 1 &&
           own[i - 1].baseline - own[i].baseline < own[i].size;
  };
  const auto isHeading = [&](size_t i) {
    if (isBesideRows(i) || own[i].IsHead() || (i > 0 && own[i - 1].IsHead())) return false;
    // A line that is much larger than the next one, with few texts, is a title. That of a calendar may have the year at
    // its end.
    const bool isTitle =
        i == 0 && 2 * own[0].chunks.size() <= own[1].chunks.size() && own[0].size > kMuchLarger * own[1].size;
    return isTitle || StandsOver(own[i], own[i + 1], i == 0 ? kLarger : kMuchLarger) || IsSetApart(own, i) ||
           (i > 0 && i + 2 < own.size() && StandsApart({&own[i - 1], 4}, own.front()));
  };
  size_t first = 0;
  while (first + 1 < own.size() && !isHeading(first)) ++first;
  if (first + 1 >= own.size()) return {};
  // A line right below the head is no heading: it names some rows, as others do further down.
  if (first > 0 && first <= kMostHeads && std::none_of(own.begin(), own.begin() + first, HasNumber)) return {};
  return {{lines.begin(), places[first]}, {places[first] + 1, lines.end()}};
}

std::vector<std::vector<ChunkLine>> PartAtNextHead(const std::vector<ChunkLine>& lines, const TableArea& area) {
  const std::vector<ChunkLine>& own = area.lines;
  if (own.size() < 3 || own.front().chunks.size() < 2) return {};
  const bool isSetOff = IsSetOff(own[0], own[1]);
  const bool isOfWords =
      std::ranges::all_of(own[0].chunks, [](const TextChunk& head) { return head.letters > 1 && !head.IsNumber(); });
  for (size_t i = 2; i < own.size(); ++i) {
    // Below a sentence, heads that come again need no look of their own.
    const bool comesAgain =
        own[i - 1].chunks.size() == 1 && isOfWords && std::ranges::equal(own[0].chunks, own[i].chunks, AreSame);
    // The row below the last line may be outside of the area, in rules of its own. The first row is then taken instead.
    const ChunkLine& row = own[i + 1 < own.size() ? i + 1 : 1];
    const bool isBelowText = HeadsRowsBelowText(own, i) && ((HasOwnLook(own[0], own[1]) && HasOwnLook(own[i], row)) ||
                                                            (row.chunks.back().IsNumber() && IsTextApart(own, i - 1)));
    if (!comesAgain && !isBelowText && !HeadsNextRows(own, i) &&
        (!isSetOff || !IsSetOff(own[i], row) || !Repeats(own.front(), own[i])))
      continue;
    const auto place = FirstBelow(lines, own[i].baseline);
    const auto text = isBelowText ? FirstBelow(lines, own[FirstLineOfText(own, i - 1)].baseline) : place;
    return {{lines.begin(), text}, {place, lines.end()}};
  }
  return {};
}

std::vector<std::vector<ChunkLine>> PartAtOtherColumns(const std::vector<ChunkLine>& lines, const TableArea& area) {
  constexpr size_t kFewest = 2;
  const std::vector<ChunkLine>& own = area.lines;
  if (area.isRuled) return {};
  // Returns how far the lines reach from their second text on, to the left and to the right.
  const auto reach = [](auto line, auto end) {
    std::pair<double, double> reach = {1e9, -1e9};
    for (; line != end; ++line)
      if (line->chunks.size() > 1)
        reach = {std::min<double>(reach.first, line->chunks[1].box.left),
                 std::max<double>(reach.second, line->chunks.back().box.right)};
    return reach;
  };
  for (size_t i = kFewest; i + kFewest <= own.size(); ++i) {
    const auto above = reach(own.begin(), own.begin() + i);
    const auto below = reach(own.begin() + i, own.end());
    if (above.first > above.second || below.first > below.second) continue;
    if (above.second > below.first && below.second > above.first) continue;
    const auto place = FirstBelow(lines, own[i].baseline);
    return {{lines.begin(), place}, {place, lines.end()}};
  }
  return {};
}

}  // namespace host
