#include "platform/host/recognition/reading_zones.h"

#include <algorithm>
#include <limits>
#include <span>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

constexpr float kFar = std::numeric_limits<float>::max();

struct Item {
  FloatRect box;
  /// The first of its texts, by the order of painting.
  int first;
  /// Part of the running text of a column.
  bool isRunning;
};

bool IsAbove(const FloatRect& upper, const FloatRect& lower) {
  return ShareColumn(upper, lower) && upper.bottom + upper.top > lower.bottom + lower.top;
}

/// True for boxes one of which has the middle of the other at its height.
bool HoldsHeight(const FloatRect& a, const FloatRect& b) {
  const auto holds = [](const FloatRect& outer, const FloatRect& inner) {
    const float middle = (inner.bottom + inner.top) / 2;
    return middle > outer.bottom && middle < outer.top;
  };
  return holds(a, b) || holds(b, a);
}

/// True for a box that text flows around: below what stands above it, something else stands beside it.
bool IsFloat(const Item& box, const Item& above, const std::vector<Item>& items) {
  return std::ranges::any_of(items, [&](const Item& other) {
    const bool isBeside = other.box.right <= box.box.left || other.box.left >= box.box.right;
    return isBeside && HoldsHeight(other.box, box.box) && ShareColumn(other.box, above.box);
  });
}

/// True when much is painted before what stands right above it. The items go in the order of painting.
bool AreShuffled(const std::vector<Item>& items) {
  constexpr size_t kMostItems = 500;  // pages with more are no text to read
  constexpr size_t kFew = 2;
  constexpr double kMany = 0.08;
  if (items.size() > kMostItems) return false;
  size_t wrong = 0;
  for (const Item& item : items) {
    const Item* above = &item;
    for (const Item& other : items)
      if (IsAbove(other.box, item.box) && (above == &item || other.box.bottom < above->box.bottom)) above = &other;
    wrong += above > &item && !IsFloat(item, *above, items);
  }
  return wrong > kFew && wrong > kMany * items.size();
}

/// A column of its own that the page paints first, such as the front of a folded sheet: as high as the page, and no
/// narrow one of notes. Empty when there is none. The items go in the order of painting.
FloatRect FirstPanel(const std::vector<Item>& items) {
  constexpr float kWhole = 0.8;
  constexpr float kWide = 0.5;
  const auto top = std::ranges::max_element(items, {}, [](const Item& item) { return item.box.top; });
  FloatRect panel;
  FloatRect others;
  float widest = 0;
  for (auto item = items.begin(); item != items.end(); ++item) {
    FloatRect& part = item < top ? panel : others;
    part = Union(part, item->box);
    if (item >= top) widest = std::max(widest, item->box.right - item->box.left);
  }
  const bool isBeside = panel.left >= others.right || panel.right <= others.left;
  const bool isColumn =
      panel.top - panel.bottom > kWhole * (others.top - others.bottom) && panel.right - panel.left > kWide * widest;
  return isBeside && isColumn ? panel : FloatRect();
}

/// Divides the page where two columns stand side by side.
class ZoneCutter {
 public:
  ZoneCutter(std::vector<Item> items, bool isShuffled, bool isRightToLeft)
      : items_(std::move(items)), isShuffled_(isShuffled), isRightToLeft_(isRightToLeft) {}

  /// `panel` is read first; empty for none.
  std::vector<FloatRect> Cut(const FloatRect& panel) {
    if (HasArea(panel)) zones_.push_back(panel);
    std::erase_if(items_, [&panel](const Item& item) { return HoldsCenter(panel, item.box); });
    Cut({-kFar, -kFar, kFar, kFar}, 0);
    return std::move(zones_);
  }

 private:
  /// Where two columns stand: left and right of `gutter`, between `bottom` and `top`.
  struct Columns {
    float gutter = 0;
    float bottom = 0;
    float top = 0;
    /// Of the text side by side; 0 for none.
    float height = 0;
  };

  void Cut(const FloatRect& zone, int depth) {
    constexpr int kDeepest = 50;
    std::vector<const Item*> inside;
    for (const Item& item : items_)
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

  /// The middle of the first white that is as high as a line and as wide as all items, and that other columns stand
  /// below than above; 0 without one.
  static float BlankAcross(std::vector<const Item*> items) {
    if (items.empty()) return 0;
    const auto heightOf = [](const Item* item) { return item->box.top - item->box.bottom; };
    const auto usual = items.begin() + items.size() / 2;
    std::ranges::nth_element(items, usual, {}, heightOf);
    const float line = heightOf(*usual);
    std::ranges::sort(items, std::greater(), [](const Item* item) { return item->box.top; });
    float bottom = items.front()->box.bottom;
    for (auto item = items.begin(); item != items.end(); ++item) {
      const float top = (*item)->box.top;
      if (bottom - top > line && !DoColumnsGoOn({items.begin(), item}, {item, items.end()})) return (bottom + top) / 2;
      bottom = std::min(bottom, (*item)->box.bottom);
    }
    return 0;
  }

  /// What stands next to the white on one side has something in its column on the other one.
  static bool DoColumnsGoOn(std::span<const Item* const> above, std::span<const Item* const> below) {
    const auto isMet = [](const Item* item, std::span<const Item* const> items) {
      return std::ranges::any_of(items, [item](const Item* other) { return ShareColumn(item->box, other->box); });
    };
    for (size_t i = 0; i < above.size(); ++i)
      if (!isMet(above[i], above.subspan(i + 1)) && !isMet(above[i], below)) return false;
    for (size_t i = 0; i < below.size(); ++i)
      if (!isMet(below[i], below.first(i)) && !isMet(below[i], above)) return false;
    return true;
  }

  /// The highest pair of columns that the content does not have in their order.
  Columns FindMisplaced(const std::vector<const Item*>& items) const {
    Columns highest;
    for (const float gutter : Gutters(items)) {
      const Columns columns = ColumnsAt(gutter, items);
      if (columns.height > highest.height) highest = columns;
    }
    return highest;
  }

  /// Right in front of the text of each column, and right behind it.
  std::vector<float> Gutters(const std::vector<const Item*>& items) const {
    constexpr size_t kMostColumns = 50;
    std::vector<std::pair<float, float>> lines;
    for (const Item* item : items)
      if (item->isRunning) lines.emplace_back(item->box.left, item->box.right);
    std::ranges::sort(lines);
    std::vector<float> gutters;
    for (size_t first = 0, end; first < lines.size() && gutters.size() < 2 * kMostColumns; first = end) {
      for (end = first + 1; end < lines.size() && lines[end].first - lines[first].first < kFlush;) ++end;
      if (!isShuffled_ && end - first < kFewestLines) continue;
      std::vector<float> ends;
      for (size_t i = first; i < end; ++i) ends.push_back(lines[i].second);
      // Some lines run across the page.
      const auto usual = ends.begin() + ends.size() * 3 / 4;
      std::ranges::nth_element(ends, usual);
      gutters.push_back(lines[first].first - kFlush);
      gutters.push_back(*usual + kFlush);
    }
    return gutters;
  }

  /// Nothing stands across the gutter between two of these heights.
  Columns ColumnsAt(float gutter, const std::vector<const Item*>& items) const {
    constexpr float kOverhang = 2;
    constexpr float kInFront = 0.05;  // of its width: a heading may begin in front of its list
    std::vector<std::pair<float, float>> across = {{kFar, kFar}, {-kFar, -kFar}};  // top and bottom
    std::vector<const Item*> beside;
    for (const Item* item : items) {
      const float inFront = std::max(kOverhang, kInFront * (item->box.right - item->box.left));
      if (item->box.left < gutter - inFront && item->box.right > gutter + kOverhang) {
        across.emplace_back(item->box.top, item->box.bottom);
      } else if (item->isRunning) {
        beside.push_back(item);
      }
    }
    std::ranges::sort(across, std::greater());
    Columns highest;
    float top = kFar;
    for (const auto& [next, bottom] : across) {
      if (next < top) {
        const Columns columns = Measured({gutter, next, top}, beside);
        if (columns.height > highest.height) highest = columns;
      }
      top = std::min(top, bottom);
    }
    return highest;
  }

  /// Nothing when the columns are none, or in order: painted one after the other, or in rows of blocks. Text that runs
  /// on above and below one of them has a box beside it.
  Columns Measured(Columns columns, const std::vector<const Item*>& running) const {
    constexpr double kAsLong = 0.25;  // of the lines of the other column: notes in the margin are fewer
    std::vector<const Item*> lines;
    std::ranges::copy_if(running, std::back_inserter(lines), [&columns](const Item* item) {
      const float middle = (item->box.bottom + item->box.top) / 2;
      return middle >= columns.bottom && middle <= columns.top;
    });
    const auto isLeft = [&columns](const Item* item) { return item->box.left + item->box.right < 2 * columns.gutter; };
    const auto isFirst = [&](const Item* item) { return isLeft(item) != isRightToLeft_; };
    std::vector<const Item*> firsts;
    std::vector<const Item*> seconds;
    std::ranges::partition_copy(lines, std::back_inserter(firsts), std::back_inserter(seconds), isFirst);
    const size_t fewest = std::min(firsts.size(), seconds.size());
    if (fewest == 0) return {};
    if (!isShuffled_ && (fewest < kFewestLines || fewest < kAsLong * std::max(firsts.size(), seconds.size()) ||
                         !AreWoven(lines, isFirst, LeadingOf(firsts, seconds))))
      return {};
    const FloatRect first = BoxOf(firsts);
    const FloatRect second = BoxOf(seconds);
    columns.height = std::min(first.top, second.top) - std::max(first.bottom, second.bottom);
    return columns;
  }

  static FloatRect BoxOf(const std::vector<const Item*>& items) {
    FloatRect box;
    for (const Item* item : items) box = Union(box, item->box);
    return box;
  }

  /// Does the page go back to the first column amid its rows of blocks? The lines go in the order of painting.
  template <typename IsFirst>
  static bool AreWoven(const std::vector<const Item*>& lines, IsFirst isFirst, float leading) {
    constexpr double kWrong = 0.25;  // of the pairs of lines
    size_t pairs = 0;
    size_t wrong = 0;
    size_t firstsInRow = 0;
    size_t secondsInRow = 0;
    FloatRect row;
    const Item* lastFirst = nullptr;
    for (const Item* item : lines) {
      if (!isFirst(item)) {
        ++secondsInRow;
        pairs += firstsInRow;
      } else {
        // A row begins below all that was painted before it, and not within a paragraph.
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

  /// From one line to the next in a column, mostly.
  static float LeadingOf(const std::vector<const Item*>& firsts, const std::vector<const Item*>& seconds) {
    std::vector<float> steps;
    for (const std::vector<const Item*>* column : {&firsts, &seconds})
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

  std::vector<Item> items_;
  const bool isShuffled_;
  const bool isRightToLeft_;
  std::vector<FloatRect> zones_;
};

}  // namespace

bool ShareColumn(const FloatRect& a, const FloatRect& b) {
  constexpr float kSameColumn = 0.5;  // of the narrower one
  return std::min(a.right, b.right) - std::max(a.left, b.left) >
         kSameColumn * std::min(a.right - a.left, b.right - b.left);
}

ReadingZones::ReadingZones(const PagePieces& page, const std::vector<LayoutLine>& lines,
                           const std::vector<FoundTable>& tables, const std::vector<FoundFigure>& figures,
                           bool isRightToLeft) {
  constexpr size_t kMost = 3000;  // pages with more are no text to read
  if (lines.size() > kMost) return;
  constexpr size_t kShortest = 20;
  std::vector<Item> items;
  // A picture was painted before the next text.
  for (const FoundFigure& figure : figures) items.push_back({figure.box, figure.textsBefore, false});
  for (const FoundTable& table : tables) items.push_back({table.box, FirstTextOf(table), false});
  for (const LayoutLine& line : lines)
    items.push_back({line.box, std::ranges::min(line.pieces), line.text.size() >= kShortest && !line.look.isFixed});
  std::ranges::stable_sort(items, {}, &Item::first);
  isShuffled_ = AreShuffled(items);
  const FloatRect panel = isShuffled_ ? FloatRect() : FirstPanel(items);
  if (isShuffled_)
    for (Item& item : items) item.isRunning = true;
  for (const Rule& rule : page.rules) {
    const auto y = static_cast<float>(rule.position);
    if (rule.isHorizontal && !isShuffled_)
      items.push_back({{static_cast<float>(rule.from), y, static_cast<float>(rule.to), y}, 0, false});
  }
  zones_ = ZoneCutter(std::move(items), isShuffled_, isRightToLeft).Cut(panel);
}

void ReadingZones::Sort(std::vector<LayoutLine>* lines) const {
  std::ranges::stable_sort(
      *lines, {}, [this](const LayoutLine& line) { return std::pair(Of(line.box), isShuffled_ ? -line.baseline : 0); });
}

size_t ReadingZones::Of(const FloatRect& box) const {
  const auto holds = [&box](const FloatRect& zone) { return HoldsCenter(zone, box); };
  return std::ranges::find_if(zones_, holds) - zones_.begin();
}

}  // namespace host
