#include "platform/host/recognition/reading_zones.h"

#include <algorithm>
#include <limits>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

constexpr float kFar = std::numeric_limits<float>::max();

struct Item {
  FloatRect box;
  /// Part of the running text of a column.
  bool isRunning;
};

/// Divides the page where two columns stand side by side.
class ZoneCutter {
 public:
  ZoneCutter(std::vector<Item> items, bool isRightToLeft) : items_(std::move(items)), isRightToLeft_(isRightToLeft) {}

  std::vector<FloatRect> Cut() {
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
    constexpr int kDeepest = 8;
    std::vector<const Item*> inside;
    for (const Item& item : items_)
      if (HoldsCenter(zone, item.box)) inside.push_back(&item);
    const Columns columns = depth < kDeepest ? FindMisplaced(inside) : Columns();
    if (columns.height <= 0) {
      zones_.push_back(zone);
      return;
    }
    FloatRect first = {zone.left, columns.bottom, columns.gutter, columns.top};
    FloatRect second = {columns.gutter, columns.bottom, zone.right, columns.top};
    if (isRightToLeft_) std::swap(first, second);
    for (const FloatRect& part : {FloatRect{zone.left, columns.top, zone.right, zone.top}, first, second,
                                  FloatRect{zone.left, zone.bottom, zone.right, columns.bottom}})
      Cut(part, depth + 1);
  }

  /// The highest pair of columns that the content has in the wrong order.
  Columns FindMisplaced(const std::vector<const Item*>& items) const {
    Columns highest;
    for (const float gutter : Gutters(items)) {
      const Columns columns = ColumnsAt(gutter, items);
      if (columns.height > highest.height) highest = columns;
    }
    return highest;
  }

  /// Right in front of the text of each column, and right behind it.
  static std::vector<float> Gutters(const std::vector<const Item*>& items) {
    constexpr size_t kMostColumns = 20;
    constexpr float kFlush = 1.5;
    std::vector<std::pair<float, float>> lines;
    for (const Item* item : items)
      if (item->isRunning) lines.emplace_back(item->box.left, item->box.right);
    std::ranges::sort(lines);
    std::vector<float> gutters;
    for (size_t first = 0, end; first < lines.size() && gutters.size() < 2 * kMostColumns; first = end) {
      for (end = first + 1; end < lines.size() && lines[end].first - lines[first].first < kFlush;) ++end;
      if (end - first < kFewestLines) continue;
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
    std::vector<std::pair<float, float>> across = {{kFar, kFar}, {-kFar, -kFar}};  // top and bottom
    std::vector<const Item*> beside;
    size_t runningAcross = 0;
    for (const Item* item : items) {
      if (item->box.left < gutter - kOverhang && item->box.right > gutter + kOverhang) {
        across.emplace_back(item->box.top, item->box.bottom);
        runningAcross += item->isRunning;
      } else if (item->isRunning) {
        beside.push_back(item);
      }
    }
    std::ranges::sort(across, std::greater());
    Columns highest;
    float top = kFar;
    for (const auto& [next, bottom] : across) {
      if (next < top) {
        const Columns columns = Measured({gutter, next, top}, beside, runningAcross);
        if (columns.height > highest.height) highest = columns;
      }
      top = std::min(top, bottom);
    }
    return highest;
  }

  /// Nothing when the columns are none, or in order. Text that runs on above and below one of them has a box beside it.
  Columns Measured(Columns columns, const std::vector<const Item*>& running, size_t runningAcross) const {
    constexpr double kWrong = 0.25;   // of the pairs of lines
    constexpr double kAsLong = 0.25;  // of the lines of the other column: notes in the margin are fewer
    FloatRect left;
    FloatRect right;
    size_t lefts = 0;
    size_t rights = 0;
    size_t wrong = 0;
    for (const Item* item : running) {
      const float middle = (item->box.bottom + item->box.top) / 2;
      if (middle < columns.bottom || middle > columns.top) continue;
      const bool isLeft = item->box.left < columns.gutter;
      (isLeft ? left : right) = Union(isLeft ? left : right, item->box);
      ++(isLeft ? lefts : rights);
      if (isLeft != isRightToLeft_) wrong += isLeft ? rights : lefts;
    }
    const size_t fewest = std::min(lefts, rights);
    if (fewest < std::max(kFewestLines, 2 * runningAcross) || fewest < kAsLong * std::max(lefts, rights) ||
        wrong < kWrong * lefts * rights)
      return {};
    columns.height = std::min(left.top, right.top) - std::max(left.bottom, right.bottom);
    return columns;
  }

  static constexpr size_t kFewestLines = 4;

  const std::vector<Item> items_;
  const bool isRightToLeft_;
  std::vector<FloatRect> zones_;
};

}  // namespace

ReadingZones::ReadingZones(const PagePieces& page, const std::vector<LayoutLine>& lines,
                           const std::vector<FoundTable>& tables, const std::vector<FoundFigure>& figures,
                           bool isRightToLeft) {
  constexpr size_t kMost = 3000;  // pages with more are no text to read
  if (lines.size() > kMost) return;
  constexpr size_t kShortest = 20;
  std::vector<Item> items;
  for (const LayoutLine& line : lines) items.push_back({line.box, line.text.size() >= kShortest && !line.look.isFixed});
  for (const FoundTable& table : tables) items.push_back({table.box, false});
  for (const FoundFigure& figure : figures) items.push_back({figure.box, false});
  for (const Rule& rule : page.rules) {
    const auto y = static_cast<float>(rule.position);
    if (rule.isHorizontal) items.push_back({{static_cast<float>(rule.from), y, static_cast<float>(rule.to), y}, false});
  }
  zones_ = ZoneCutter(std::move(items), isRightToLeft).Cut();
}

size_t ReadingZones::Of(const FloatRect& box) const {
  const auto holds = [&box](const FloatRect& zone) { return HoldsCenter(zone, box); };
  return std::ranges::find_if(zones_, holds) - zones_.begin();
}

}  // namespace host
