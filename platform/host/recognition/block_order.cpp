#include "platform/host/recognition/block_order.h"

#include <algorithm>
#include <limits>
#include <numeric>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/lines/line_pairs.h"

namespace host {

namespace {

class PartSorter {
 public:
  explicit PartSorter(const std::vector<PagePart>& parts) : parts_(parts), isPlaced_(parts.size()) {}

  std::vector<PagePart> Sort() {
    constexpr size_t kMost = 1000;  // pages with more are no text to read
    if (parts_.size() > kMost) return parts_;
    PutOffEarlyParts();
    for (const size_t part : order_) Place(part);
    return std::move(sorted_);
  }

 private:
  bool IsAbove(size_t upper, size_t lower) const {
    return parts_[upper].box.bottom > parts_[lower].box.top && ShareColumn(parts_[upper].box, parts_[lower].box);
  }

  /// Of two parts in the wrong order that one is misplaced which is at odds with more others. One that was painted
  /// too early waits for the last part above it, instead of drawing its whole column to the front.
  void PutOffEarlyParts() {
    const size_t count = parts_.size();
    std::vector<int> odds(count);
    std::vector<size_t> lastAbove(count);
    std::iota(lastAbove.begin(), lastAbove.end(), 0);
    order_ = lastAbove;
    for (size_t early = 0; early < count; ++early)
      for (size_t late = early + 1; late < count; ++late) {
        if (!IsAbove(late, early)) continue;
        ++odds[early];
        ++odds[late];
        lastAbove[early] = late;
      }
    std::ranges::stable_sort(order_, {}, [&](size_t part) {
      const bool isEarly = odds[part] > odds[lastAbove[part]];
      return std::pair(isEarly ? lastAbove[part] : part, isEarly);
    });
  }

  void Place(size_t part) {
    if (isPlaced_[part]) return;
    isPlaced_[part] = true;
    for (const size_t other : order_)
      if (!isPlaced_[other] && IsAbove(other, part)) Place(other);
    sorted_.push_back(parts_[part]);
  }

  const std::vector<PagePart>& parts_;
  std::vector<size_t> order_;
  std::vector<bool> isPlaced_;
  std::vector<PagePart> sorted_;
};

/// Of a block that goes on in the next column only the beginning counts.
PagePart PartOf(const std::vector<TextBlock>& blocks, size_t index, const std::vector<LayoutLine>& lines) {
  const std::vector<int>& own = blocks[index].lines;
  FloatRect box = lines[own.front()].box;
  for (size_t i = 1; i < own.size() && AreStacked(lines[own[i - 1]], lines[own[i]]); ++i)
    box = Union(box, lines[own[i]].box);
  return {PagePart::kBlock, index, box};
}

/// Tables, also those of contents, and figures, each with the number of texts that were painted before it, in that
/// order.
std::vector<std::pair<int, PagePart>> TablesAndFigures(const PageText& page) {
  std::vector<std::pair<int, PagePart>> parts;
  for (size_t i = 0; i < page.contents.size(); ++i) {
    const FoundContents& contents = page.contents[i];
    parts.push_back({contents.entries.front().texts.front(), {PagePart::kContents, i, contents.box}});
  }
  for (size_t i = 0; i < page.tables.size(); ++i)
    parts.push_back({FirstTextOf(page.tables[i]), {PagePart::kTable, i, page.tables[i].box}});
  for (size_t i = 0; i < page.figures.size(); ++i)
    parts.push_back({page.figures[i].textsBefore, {PagePart::kFigure, i, page.figures[i].box}});
  std::ranges::stable_sort(parts, {}, [](const auto& part) { return part.first; });
  return parts;
}

}  // namespace

std::vector<TextBlock> InReadingOrder(std::vector<TextBlock> blocks, const std::vector<LayoutLine>& lines) {
  std::vector<PagePart> parts;
  for (size_t i = 0; i < blocks.size(); ++i) parts.push_back(PartOf(blocks, i, lines));
  std::vector<TextBlock> sorted;
  for (const PagePart& part : PartSorter(parts).Sort()) sorted.push_back(std::move(blocks[part.index]));
  return sorted;
}

std::vector<PagePart> PartsInReadingOrder(const PageText& page, const std::vector<TextBlock>& blocks) {
  const std::vector<std::pair<int, PagePart>> others = TablesAndFigures(page);
  auto other = others.begin();
  std::vector<PagePart> parts;
  // A block that was painted late and read early must not draw along all that was painted before it.
  std::vector<int> earliest(blocks.size() + 1, std::numeric_limits<int>::max());
  for (size_t i = blocks.size(); i-- > 0;)
    earliest[i] = std::min(earliest[i + 1], std::ranges::min(page.lines[blocks[i].lines.front()].pieces));
  for (size_t i = 0; i <= blocks.size(); ++i) {
    for (; other != others.end() && other->first <= earliest[i]; ++other) parts.push_back(other->second);
    if (i < blocks.size()) parts.push_back(PartOf(blocks, i, page.lines));
  }
  std::ranges::stable_sort(parts, {}, [&page](const PagePart& part) { return page.zones.Of(part.box); });
  return PartSorter(parts).Sort();
}

}  // namespace host
