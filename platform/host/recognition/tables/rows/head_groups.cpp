#include "platform/host/recognition/tables/rows/head_groups.h"

#include <algorithm>
#include <cmath>
#include <span>

#include "platform/host/recognition/tables/rows/group_fit.h"

namespace host {

namespace {

using Headings = std::vector<Placed>;
using HeadingRow = std::span<const Placed>;

bool Overlap(const Placed& a, const Placed& b) {
  return a.chunk->box.left < b.chunk->box.right && a.chunk->box.right > b.chunk->box.left;
}

/// Whether the headings of the row tell those below apart. They do if one below that has none above it comes again,
/// such as "Plan" in "Plan, Actual, Plan, Actual", unless the row says the same over each group.
bool TellsApart(HeadingRow row, HeadingRow below) {
  const auto count = [](HeadingRow headings, const Placed& heading, auto matches) {
    return std::ranges::count_if(headings, [&](const Placed& other) { return matches(other, heading); });
  };
  const auto areSame = [](const Placed& a, const Placed& b) { return AreSame(*a.chunk, *b.chunk); };
  return std::ranges::any_of(row, [&](const Placed& one) { return count(row, one, areSame) == 1; }) &&
         std::ranges::any_of(
             below, [&](const Placed& one) { return count(below, one, areSame) > 1 && count(row, one, Overlap) == 0; });
}

/// Returns the heading right below, if this one may be the line before it. Returns the end when there are several or
/// none.
HeadingRow::iterator NextLineOf(const Placed& heading, HeadingRow below) {
  const auto isBelow = [&heading](const Placed& other) { return Overlap(heading, other); };
  const auto next = std::ranges::find_if(below, isBelow);
  if (next == below.end() || std::any_of(next + 1, below.end(), isBelow)) return below.end();
  return AreAligned(heading.chunk->box, next->chunk->box) ? next : below.end();
}

bool IsInMiddle(const TextChunk& heading, const TextChunk& first, const TextChunk& last) {
  constexpr double kOffCentre = 0.7;  // of the size
  const auto middle = [](const TextChunk& chunk) { return (chunk.box.left + chunk.box.right) / 2; };
  const double offCentre = std::min(std::abs(middle(heading) - (first.box.left + last.box.right) / 2),
                                    std::abs(middle(heading) - (middle(first) + middle(last)) / 2));
  return offCentre < kOffCentre * heading.size;
}

/// Whether the heading is a number, such as a year, beside others that have nothing above them. It is no second line of
/// a heading then.
bool IsOneOfSeries(HeadingRow::iterator heading, HeadingRow row, HeadingRow below) {
  const auto isNext = [&](const Placed& other) {
    return other.chunk->IsNumber() &&
           std::ranges::none_of(row, [&other](const Placed& above) { return Overlap(above, other); });
  };
  return heading->chunk->IsNumber() && ((heading != below.begin() && isNext(*(heading - 1))) ||
                                        (heading + 1 != below.end() && isNext(*(heading + 1))));
}

Headings CountedPlaces(const ChunkLine& line) {
  Headings row;
  for (const TextChunk& chunk : line.chunks) {
    const int column = static_cast<int>(row.size());
    row.push_back({&chunk, column, column});
  }
  return row;
}

/// Whether the only heading of a line stands above some of those below. A title stands above all of them, or above the
/// first.
bool HeadsOneGroup(const TextChunk& heading, const ChunkLine& below) {
  constexpr size_t kFewest = 3;
  constexpr double kLargest = 1.1;  // of their size: titles are larger
  constexpr int kShortest = 2;      // one letter is a raised one of the text above
  const std::vector<TextChunk>& heads = below.chunks;
  return heads.size() >= kFewest && heading.size < kLargest * below.size &&
         heading.letters + heading.digits >= kShortest && heading.box.left > heads.front().box.right &&
         !IsInMiddle(heading, heads.front(), heads.back()) && StandsOverSeveral(heading, below);
}

class GroupedHead {
 public:
  GroupedHead(const PlacedLines& table, int lines) : table_(table) {
    for (int line = 0; line < lines; ++line) lines_.push_back(table.Chunks(line));
  }

  std::vector<Headings> Place() {
    const std::vector<int>& rows = table_.Area().rows;  // of a sheet
    for (int line = static_cast<int>(lines_.size()) - 1; line >= 0; --line) {
      Headings& row = lines_[line];
      if (rows.empty() || rows[line] != rows[lines_.size() - 1]) PlaceRow(line);
      std::erase_if(open_, [&row](const Placed& other) {
        return std::ranges::any_of(
            row, [&other](const Placed& one) { return other.first <= one.last && one.first <= other.last; });
      });
      open_.insert(open_.end(), row.begin(), row.end());
      std::ranges::sort(open_, {}, &Placed::first);
    }
    return std::move(lines_);
  }

 private:
  void PlaceRow(int line) {
    constexpr double kNextLine = 0.85;  // of the size
    std::span<Placed> row = lines_[line];
    if (!row.empty() && row.front().last == 0) row = row.subspan(1);  // it heads the names of the rows
    Headings below;
    for (const Placed& other : open_)
      if (other.first > 0 && table_.Line(line).baseline - other.chunk->baseline >= kNextLine * other.chunk->size)
        below.push_back(other);
    const bool mayGoOn = !TellsApart(row, below);
    std::vector<UpperHeading> headings;
    for (const Placed& heading : row)
      headings.push_back({heading, mayGoOn && GoesOn(heading, line, row, below), IsAlone(heading, line, row)});
    if (std::ranges::all_of(headings, &UpperHeading::mayGoOn)) return;
    std::vector<UpperHeading> groups = headings;
    if (!FitGroups(below, &table_, true, &groups)) {
      groups = headings;
      FitGroups(below, &table_, false, &groups);
    }
    std::ranges::copy(groups, row.begin());
  }

  /// Whether the heading is the first line of the one right below it.
  bool GoesOn(const Placed& heading, int line, HeadingRow row, HeadingRow below) const {
    constexpr double kNextCell = 1.7;  // of the size
    const auto next = NextLineOf(heading, below);
    return next != below.end() && !IsOneOfSeries(next, row, below) &&
           table_.Line(line).baseline - next->chunk->baseline <= kNextCell * next->chunk->size &&
           !table_.HasRuleBetween(line, LineOf(*next), heading.first, heading.last);
  }

  /// Whether the heading is the only one of its column, in a table where all columns have headings. Where some have
  /// none, it may stand in the middle of several columns, and so may the only heading of the first line.
  bool IsAlone(const Placed& heading, int line, HeadingRow row) const {
    if (line == 0 && row.size() == 1) return false;
    const auto heads = [](int column) {
      return [column](const Placed& one) { return one.first <= column && one.last >= column; };
    };
    for (int i = 1; i < table_.Columns(); ++i)
      if (std::ranges::none_of(open_, heads(i)) && std::ranges::none_of(row, heads(i))) return false;
    const TableColumn& column = table_.Column(heading.first);
    return heading.chunk->box.right > column.left && heading.chunk->box.left < column.right &&
           std::ranges::none_of(open_, heads(heading.first));
  }

  int LineOf(const Placed& heading) const {
    const auto holds = [&heading](const Headings& row) {
      return std::ranges::find(row, heading.chunk, &Placed::chunk) != row.end();
    };
    return static_cast<int>(std::ranges::find_if(lines_, holds) - lines_.begin());
  }

  const PlacedLines& table_;
  std::vector<Headings> lines_;
  Headings open_;  // the headings that have none above them yet
};

}  // namespace

std::vector<std::vector<Placed>> PlaceOverGroups(const PlacedLines& table, int headLines) {
  return GroupedHead(table, headLines).Place();
}

bool StandsOverSeveral(const TextChunk& heading, const ChunkLine& below) {
  const std::vector<TextChunk>& heads = below.chunks;
  for (auto first = heads.begin(); first != heads.end(); ++first)
    for (auto last = heads.end(); last-- > first + 1;)
      if (heading.box.right > first->box.right && heading.box.left < last->box.left &&
          IsInMiddle(heading, *first, *last))
        return true;
  return false;
}

bool HeadsGroups(const ChunkLine& above, const ChunkLine& below) {
  const auto isBold = [](const ChunkLine& line) { return std::ranges::all_of(line.chunks, &TextChunk::isBold); };
  const auto isWord = [](const TextChunk& chunk) { return chunk.letters + chunk.digits > 0; };
  if (std::ranges::any_of(above.chunks, &TextChunk::startsSmall) || !std::ranges::all_of(below.chunks, isWord))
    return false;
  const Headings row = CountedPlaces(below);
  std::vector<UpperHeading> headings;
  for (const Placed& heading : CountedPlaces(above)) headings.push_back({heading});
  if (above.chunks.size() >= row.size() || isBold(above) != isBold(below)) return false;
  if (above.chunks.size() == 1) return HeadsOneGroup(above.chunks.front(), below);
  // The names of the rows need no heading, and theirs may stand above all others.
  if (headings.front().chunk->box.right < row.front().chunk->box.left) headings.erase(headings.begin());
  return FitGroups(row, nullptr, true, &headings) || FitGroups(HeadingRow(row).subspan(1), nullptr, true, &headings);
}

bool HeadsGroups(const std::vector<ChunkLine>& lines, size_t above) {
  constexpr double kHalfLine = 0.85;  // of the size
  if (above + 1 >= lines.size()) return false;
  ChunkLine below = lines[above + 1];
  if (above + 2 < lines.size() && below.baseline - lines[above + 2].baseline < kHalfLine * below.size) {
    const std::vector<TextChunk>& others = lines[above + 2].chunks;
    below.chunks.insert(below.chunks.end(), others.begin(), others.end());
    std::ranges::sort(below.chunks, {}, [](const TextChunk& chunk) { return chunk.box.left; });
  }
  return HeadsGroups(lines[above], below);
}

}  // namespace host
