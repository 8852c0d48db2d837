#include "platform/host/recognition/columns/zone_cutter.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <iterator>
#include <limits>
#include <span>
#include <utility>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

constexpr float kFar = std::numeric_limits<float>::max();

float MiddleOf(const ZoneItem& item) { return (item.box.bottom + item.box.top) / 2; }

float UsualHeight(std::vector<const ZoneItem*> items) {
  const auto heightOf = [](const ZoneItem* item) { return item->box.top - item->box.bottom; };
  const auto usual = items.begin() + items.size() / 2;
  std::ranges::nth_element(items, usual, {}, heightOf);
  return heightOf(*usual);
}

/// Divides the page where two columns stand side by side.
class ZoneCutter {
 public:
  ZoneCutter(std::vector<ZoneItem> items, bool isShuffled, bool isRightToLeft)
      : items_(std::move(items)), isShuffled_(isShuffled), isRightToLeft_(isRightToLeft) {}

  /// Cuts the page. `panel` is read first; it may be empty.
  std::vector<FloatRect> Cut(const FloatRect& panel) {
    if (HasArea(panel)) zones_.push_back(panel);
    std::erase_if(items_, [&panel](const ZoneItem& item) { return HoldsCenter(panel, item.box); });
    Cut({-kFar, -kFar, kFar, kFar}, 0);
    return std::move(zones_);
  }

 private:
  /// Two columns, left and right of `gutter`, between `bottom` and `top`.
  struct Columns {
    float gutter = 0;
    float bottom = 0;
    float top = 0;
    /// The height at which both columns have text; 0 if they are no columns.
    float height = 0;
  };

  void Cut(const FloatRect& zone, int depth) {
    constexpr int kDeepest = 50;
    std::vector<const ZoneItem*> inside;
    for (const ZoneItem& item : items_)
      if (HoldsCenter(zone, item.box)) inside.push_back(&item);
    if (depth == kDeepest) return zones_.push_back(zone);
    if (const float blank = isShuffled_ ? BlankAcross(inside) : 0; blank != 0) {
      Cut({zone.left, blank, zone.right, zone.top}, depth + 1);
      return Cut({zone.left, zone.bottom, zone.right, blank}, depth + 1);
    }
    const Columns columns = FindMisplaced(inside);
    if (columns.height <= 0) return zones_.push_back(zone);
    FloatRect first = {zone.left, columns.bottom, columns.gutter, columns.top};
    FloatRect second = {columns.gutter, columns.bottom, zone.right, columns.top};
    if (isRightToLeft_) std::swap(first, second);
    for (const FloatRect& part : {FloatRect{zone.left, columns.top, zone.right, zone.top}, first, second,
                                  FloatRect{zone.left, zone.bottom, zone.right, columns.bottom}})
      Cut(Common(zone, part), depth + 1);
  }

  /// Returns the middle of the highest white that is as high as a line and as wide as all items, and has other columns
  /// below it than above; 0 if there is none.
  static float BlankAcross(std::vector<const ZoneItem*> items) {
    if (items.empty()) return 0;
    const float line = UsualHeight(items);
    std::ranges::sort(items, std::greater(), [](const ZoneItem* item) { return item->box.top; });
    float bottom = items.front()->box.bottom;
    for (auto item = items.begin(); item != items.end(); ++item) {
      const float top = (*item)->box.top;
      if (bottom - top > line && !DoColumnsGoOn({items.begin(), item}, {item, items.end()})) return (bottom + top) / 2;
      bottom = std::min(bottom, (*item)->box.bottom);
    }
    return 0;
  }

  /// Whether all that stands next to the white has something in its column on the other side.
  static bool DoColumnsGoOn(std::span<const ZoneItem* const> above, std::span<const ZoneItem* const> below) {
    const auto isMet = [](const ZoneItem* item, std::span<const ZoneItem* const> items) {
      return std::ranges::any_of(items, [item](const ZoneItem* other) { return ShareColumn(item->box, other->box); });
    };
    for (size_t i = 0; i < above.size(); ++i)
      if (!isMet(above[i], above.subspan(i + 1)) && !isMet(above[i], below)) return false;
    for (size_t i = 0; i < below.size(); ++i)
      if (!isMet(below[i], below.first(i)) && !isMet(below[i], above)) return false;
    return true;
  }

  /// Returns the highest pair of columns that the content doesn't have in their order.
  Columns FindMisplaced(const std::vector<const ZoneItem*>& items) const {
    Columns highest;
    for (const float gutter : Gutters(items)) {
      const Columns columns = ColumnsAt(gutter, items);
      if (columns.height > highest.height) highest = columns;
    }
    return highest;
  }

  /// Returns the places right in front of the text of each column and right behind it.
  std::vector<float> Gutters(const std::vector<const ZoneItem*>& items) const {
    constexpr size_t kMostColumns = 50;
    std::vector<std::pair<float, float>> lines;
    for (const ZoneItem* item : items)
      if (item->isRunning) lines.emplace_back(item->box.left, item->box.right);
    std::ranges::sort(lines);
    std::vector<float> gutters;
    for (size_t first = 0, end; first < lines.size() && gutters.size() < 2 * kMostColumns; first = end) {
      for (end = first + 1; end < lines.size() && lines[end].first - lines[first].first < kFlush;) ++end;
      if (!isShuffled_ && end - first < kFewestLines) continue;
      std::vector<float> ends;
      for (size_t i = first; i < end; ++i) ends.push_back(lines[i].second);
      // Some lines run across the page, so the end of a column is where three quarters of its lines have ended.
      const auto usual = ends.begin() + ends.size() * 3 / 4;
      std::ranges::nth_element(ends, usual);
      gutters.push_back(lines[first].first - kFlush);
      gutters.push_back(*usual + kFlush);
    }
    return gutters;
  }

  /// Returns the highest pair of columns at this gutter, between two heights where nothing stands across it.
  Columns ColumnsAt(float gutter, const std::vector<const ZoneItem*>& items) const {
    constexpr float kOverhang = 2;
    constexpr float kInFront = 0.05;  // of its width: a heading may begin in front of its list
    struct Across {
      float top;
      float bottom;
      bool isRunning;
    };
    std::vector<Across> across = {{kFar, kFar, false}, {-kFar, -kFar, false}};
    std::vector<const ZoneItem*> beside;
    // An item that begins behind all that stands in front of the gutter belongs to the second column alone, such as a
    // heading in it.
    float firstEnd = isShuffled_ ? kFar : -kFar;
    for (const ZoneItem* item : items)
      if (item->box.right <= gutter + kOverhang) firstEnd = std::max(firstEnd, item->box.right);
    for (const ZoneItem* item : items) {
      const float inFront = std::max(kOverhang, kInFront * (item->box.right - item->box.left));
      const float begin = std::min(firstEnd, gutter - inFront);
      if (item->box.left < begin && item->box.right > gutter + kOverhang) {
        across.push_back({item->box.top, item->box.bottom, item->isRunning});
      } else if (HasArea(item->box)) {
        beside.push_back(item);
      }
    }
    std::ranges::sort(across, std::greater(), &Across::top);
    Columns highest;
    float top = kFar;
    for (const auto& [next, bottom, isRunning] : across) {
      std::vector<float> ends;
      if (isRunning && !isShuffled_) ends = FindRows(next, top, items);
      ends.push_back(next);
      for (const float end : ends) {
        if (end >= top) continue;
        const Columns columns = Measured({gutter, end, top}, beside);
        if (columns.height > highest.height) highest = columns;
        top = end;
      }
      top = std::min(top, bottom);
    }
    return highest;
  }

  /// Returns the heights of white, from the top, below which a line stands by itself, such as the date below the two
  /// addresses of a letter. Above text that runs over both columns, the columns end there.
  static std::vector<float> FindRows(float text, float top, const std::vector<const ZoneItem*>& items) {
    std::vector<const ZoneItem*> lines;
    std::ranges::copy_if(items, std::back_inserter(lines), [=](const ZoneItem* item) {
      return HasArea(item->box) && MiddleOf(*item) > text && MiddleOf(*item) < top;
    });
    if (lines.empty()) return {};
    const float white = UsualHeight(lines);
    std::ranges::sort(lines, std::greater(), [](const ZoneItem* item) { return item->box.top; });
    std::vector<float> rows;
    float bottom = lines.front()->box.top;
    for (size_t i = 0; i < lines.size(); ++i) {
      const FloatRect& line = lines[i]->box;
      const bool isAlone = i + 1 == lines.size() || lines[i + 1]->box.top < MiddleOf(*lines[i]);
      if (isAlone && bottom - line.top > white) rows.push_back((bottom + line.top) / 2);
      bottom = std::min(bottom, line.bottom);
    }
    return rows;
  }

  /// Returns the columns with their height, or none if they are no columns, or are in order already: painted one after
  /// the other, or in rows of blocks. A column whose text runs on above and below the other one only has a box beside
  /// it.
  Columns Measured(Columns columns, const std::vector<const ZoneItem*>& beside) const {
    constexpr double kAsLong = 0.25;  // of the lines of the other column: notes in the margin are fewer
    std::vector<const ZoneItem*> heard;
    std::ranges::copy_if(beside, std::back_inserter(heard), [&columns](const ZoneItem* item) {
      return MiddleOf(*item) >= columns.bottom && MiddleOf(*item) <= columns.top;
    });
    std::vector<const ZoneItem*> lines;
    std::ranges::copy_if(heard, std::back_inserter(lines), &ZoneItem::isRunning);
    const auto isLeft = [&columns](const ZoneItem* item) {
      return item->box.left + item->box.right < 2 * columns.gutter;
    };
    const auto isFirst = [&](const ZoneItem* item) { return isLeft(item) != isRightToLeft_; };
    std::vector<const ZoneItem*> firsts;
    std::vector<const ZoneItem*> seconds;
    std::ranges::partition_copy(lines, std::back_inserter(firsts), std::back_inserter(seconds), isFirst);
    const size_t fewest = std::min(firsts.size(), seconds.size());
    if (fewest == 0) return {};
    if (!isShuffled_ && (fewest < kFewestLines || fewest < kAsLong * std::max(firsts.size(), seconds.size()) ||
                         !IsColumn(firsts) || !IsColumn(seconds) || AreRowsInColumn(lines, isFirst) ||
                         !AreBetterApart(columns, heard, lines, firsts, seconds, isFirst)))
      return {};
    const FloatRect first = BoxOf(firsts);
    const FloatRect second = BoxOf(seconds);
    columns.height = std::min(first.top, second.top) - std::max(first.bottom, second.bottom);
    return columns;
  }

  static std::vector<HeardText> TextsOf(const std::vector<const ZoneItem*>& items) {
    std::vector<HeardText> texts;
    for (const ZoneItem* item : items) texts.push_back(item->text);
    return texts;
  }

  /// Whether the lines are better read column by column than as they were painted. `heard` are the lines with all else
  /// in the columns. If both orders leave as many sentences whole, running text is read within its column, but rows of
  /// cards, which have headings, stay. A second column that was painted before the first is read after it.
  template <typename IsFirst>
  bool AreBetterApart(const Columns& columns, const std::vector<const ZoneItem*>& heard,
                      const std::vector<const ZoneItem*>& painted, const std::vector<const ZoneItem*>& firsts,
                      const std::vector<const ZoneItem*>& seconds, IsFirst isFirst) const {
    const auto gainOf = [&isFirst](std::vector<const ZoneItem*> items) {
      const int wholeAsPainted = CountWhole(TextsOf(items));
      std::ranges::stable_partition(items, isFirst);
      return CountWhole(TextsOf(items)) - wholeAsPainted;
    };
    // Both counts have to gain. Without the short lines between them two long lines may seem to go on, and short terms
    // may seem to by themselves.
    const int gain = std::min(gainOf(painted), gainOf(heard));
    if (gain != 0) return gain > 0;
    if (std::ranges::is_partitioned(painted, isFirst)) return false;
    if (std::ranges::is_partitioned(painted, std::not_fn(isFirst))) return true;
    const auto isPlain = [&](const ZoneItem& item) {
      return MiddleOf(item) < columns.bottom || MiddleOf(item) > columns.top || item.text.IsLike(painted.front()->text);
    };
    return IsRunningText(TextsOf(firsts)) && IsRunningText(TextsOf(seconds)) &&
           (std::ranges::all_of(items_, isPlain) || AreWoven(painted, isFirst, LeadingOf(firsts, seconds)));
  }

  /// Whether the lines are text that goes on from line to line, rather than explanations beside names, which begin
  /// wherever a name ends.
  static bool IsColumn(const std::vector<const ZoneItem*>& lines) {
    size_t flush = 0;
    for (size_t i = 1; i < lines.size(); ++i) {
      const FloatRect& last = lines[i - 1]->box;
      const FloatRect& next = lines[i]->box;
      flush += std::abs(next.left - last.left) < kFlush || std::abs(next.right - last.right) < kFlush ||
               std::abs(next.left + next.right - last.left - last.right) < 2 * kFlush;
    }
    return 2 * flush + 2 > lines.size();
  }

  static FloatRect BoxOf(const std::vector<const ZoneItem*>& items) {
    FloatRect box;
    for (const ZoneItem* item : items) box = Union(box, item->box);
    return box;
  }

  /// Whether the page often goes back to the first column within a row of blocks. The lines go in the order of
  /// painting.
  template <typename IsFirst>
  static bool AreWoven(const std::vector<const ZoneItem*>& lines, IsFirst isFirst, float leading) {
    constexpr double kWrong = 0.25;  // of the pairs of lines
    size_t pairs = 0;
    size_t wrong = 0;
    size_t firstsInRow = 0;
    size_t secondsInRow = 0;
    FloatRect row;
    const ZoneItem* lastFirst = nullptr;
    for (const ZoneItem* item : lines) {
      if (!isFirst(item)) {
        ++secondsInRow;
        pairs += firstsInRow;
      } else {
        // A new row begins below all that was painted before it, and not within a paragraph.
        if (secondsInRow > 0 && lastFirst && item->box.top < row.bottom + kFlush &&
            lastFirst->box.bottom - item->box.bottom > leading + kFlush) {
          row = {};
          firstsInRow = secondsInRow = 0;
        }
        ++firstsInRow;
        pairs += secondsInRow;
        wrong += secondsInRow;
        lastFirst = item;
      }
      row = Union(row, item->box);
    }
    return pairs > 0 && wrong >= kWrong * pairs;
  }

  /// Whether the lines are names with their explanations, painted row by row within one column of the page. Another
  /// column stands beside both then. The lines go in the order of painting.
  template <typename IsFirst>
  static bool AreRowsInColumn(const std::vector<const ZoneItem*>& lines, IsFirst isFirst) {
    constexpr std::ptrdiff_t kFewest = kFewestLines;
    const auto begin = std::ranges::find_if_not(lines, isFirst);
    const auto end = std::find_if(lines.rbegin(), lines.rend(), isFirst).base();
    std::ptrdiff_t seconds = 0;
    std::ptrdiff_t rows = 0;
    FloatRect woven;
    for (auto line = begin; line < end; ++line) {
      woven = Union(woven, (*line)->box);
      if (isFirst(*line)) continue;
      ++seconds;
      rows += line != lines.begin() && isFirst(line[-1]) && std::abs(MiddleOf(**line) - MiddleOf(*line[-1])) < kFlush;
    }
    const auto isBeside = [&woven](const ZoneItem* line) { return !ShareColumn(line->box, woven); };
    return 2 * rows > seconds && (std::count_if(lines.begin(), begin, isBeside) >= kFewest ||
                                  std::count_if(end, lines.end(), isBeside) >= kFewest);
  }

  /// Returns the usual step from one line to the next in a column.
  static float LeadingOf(const std::vector<const ZoneItem*>& firsts, const std::vector<const ZoneItem*>& seconds) {
    std::vector<float> steps;
    for (const std::vector<const ZoneItem*>* column : {&firsts, &seconds})
      for (size_t i = 1; i < column->size(); ++i) {
        const FloatRect& last = (*column)[i - 1]->box;
        const FloatRect& next = (*column)[i]->box;
        if (next.top < last.bottom + kFlush) steps.push_back(last.bottom - next.bottom);
      }
    if (steps.empty()) return 0;
    const auto usual = steps.begin() + (steps.size() - 1) / 2;
    std::ranges::nth_element(steps, usual);
    return *usual;
  }

  static constexpr size_t kFewestLines = 4;
  static constexpr float kFlush = 1.5;

  std::vector<ZoneItem> items_;
  const bool isShuffled_;
  const bool isRightToLeft_;
  std::vector<FloatRect> zones_;
};

}  // namespace

std::vector<FloatRect> CutZones(std::vector<ZoneItem> items, const FloatRect& panel, bool isShuffled,
                                bool isRightToLeft) {
  return ZoneCutter(std::move(items), isShuffled, isRightToLeft).Cut(panel);
}

}  // namespace host
