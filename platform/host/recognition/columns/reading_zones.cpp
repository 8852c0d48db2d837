#include "platform/host/recognition/columns/reading_zones.h"

#include <algorithm>
#include <optional>
#include <span>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/columns/zone_cutter.h"
#include "platform/host/recognition/lines/line_pairs.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

bool IsAbove(const FloatRect& upper, const FloatRect& lower) {
  return ShareColumn(upper, lower) && upper.bottom + upper.top > lower.bottom + lower.top;
}

/// Whether the middle of one box lies at the height of the other.
bool HoldsHeight(const FloatRect& a, const FloatRect& b) {
  const auto holds = [](const FloatRect& outer, const FloatRect& inner) {
    const float middle = (inner.bottom + inner.top) / 2;
    return middle > outer.bottom && middle < outer.top;
  };
  return holds(a, b) || holds(b, a);
}

/// Whether text flows around the box: something else stands beside it, below what stands above it.
bool IsFloat(const ZoneItem& box, const ZoneItem& above, const std::vector<ZoneItem>& items) {
  return std::ranges::any_of(items, [&](const ZoneItem& other) {
    const bool isBeside = other.box.right <= box.box.left || other.box.left >= box.box.right;
    return isBeside && HoldsHeight(other.box, box.box) && ShareColumn(other.box, above.box);
  });
}

/// Cuts off the ends of lines that run over the edge of their column and over the text of the next one.
void EndBeforeNextColumn(std::vector<ZoneItem>* items) {
  constexpr float kMostly = 0.8F;  // of the line
  for (ZoneItem& item : *items) {
    const float most = item.box.left + kMostly * (item.box.right - item.box.left);
    for (const ZoneItem& other : *items)
      if (item.isRunning && other.isRunning && HoldsHeight(item.box, other.box) && other.box.left > most &&
          other.box.left < item.box.right)
        item.box.right = other.box.left;
  }
}

/// Counts the items that are painted before the one right above them. The items go in the order of painting.
size_t CountTooEarly(const std::vector<ZoneItem>& items) {
  constexpr size_t kMostItems = 500;  // pages with more are no text to read
  if (items.size() > kMostItems) return 0;
  size_t wrong = 0;
  for (const ZoneItem& item : items) {
    const ZoneItem* above = &item;
    for (const ZoneItem& other : items)
      if (IsAbove(other.box, item.box) && (above == &item || other.box.bottom < above->box.bottom)) above = &other;
    wrong += above > &item && !IsFloat(item, *above, items);
  }
  return wrong;
}

/// Whether the highest of the items stands apart from the next one below it, or has other letters.
bool BeginWithTitle(std::span<const ZoneItem> items) {
  const auto topOf = [](const ZoneItem& item) { return item.box.top; };
  const auto first = std::ranges::max_element(items, {}, topOf);
  if (first == items.end()) return false;
  return std::ranges::none_of(items, [&first](const ZoneItem& next) {
    const float white = first->box.bottom - next.box.top;
    return IsAbove(first->box, next.box) && white < first->box.top - first->box.bottom && first->text.IsLike(next.text);
  });
}

/// Returns a column that the page paints first and that stands by itself, such as the front of a folded sheet: as high
/// as the page, with a title, and wider than a column of notes. Returns an empty box if there is none.
FloatRect FirstPanel(const std::vector<ZoneItem>& items) {
  constexpr float kWhole = 0.8;
  constexpr float kWide = 0.5;
  const auto top = std::ranges::max_element(items, {}, [](const ZoneItem& item) { return item.box.top; });
  FloatRect panel;
  FloatRect others;
  float widest = 0;
  for (auto item = items.begin(); item != items.end(); ++item) {
    FloatRect& part = item < top ? panel : others;
    part = Union(part, item->box);
    if (item >= top) widest = std::max(widest, item->box.right - item->box.left);
  }
  if (!BeginWithTitle({items.begin(), top})) return {};
  const bool isBeside = panel.left >= others.right || panel.right <= others.left;
  const bool isColumn =
      panel.top - panel.bottom > kWhole * (others.top - others.bottom) && panel.right - panel.left > kWide * widest;
  return isBeside && isColumn ? panel : FloatRect();
}

/// Returns the texts of the lines with gaps between them. If a line without readable letters stands between two others
/// on the page, no sentence goes on from the one to the other.
std::vector<HeardText> HeardWithGaps(const std::vector<LayoutLine>& lines) {
  std::vector<HeardText> texts;
  for (size_t i = 0; i < lines.size(); ++i) {
    const auto isBetween = [&](const LayoutLine& other) {
      const float middle = (other.box.bottom + other.box.top) / 2;
      return !HasLetterOrDigit(other.text) && ShareColumn(lines[i].box, other.box) &&
             middle < lines[i - 1].box.bottom && middle > lines[i].box.top;
    };
    if (i > 0 && std::ranges::any_of(lines, isBetween)) texts.emplace_back();
    texts.push_back(HeardTextOf(lines[i]));
  }
  return texts;
}

/// Whether the headings go down the page row by row, as those of cards do. A title above the text alone is none.
bool AreCards(const std::vector<LayoutLine>& lines) {
  constexpr float kLevel = 2;
  std::vector<float> headings;
  for (size_t i = 1; i < lines.size(); ++i)
    if (HeardTextOf(lines[i - 1]).Heads(HeardTextOf(lines[i]))) headings.push_back(lines[i - 1].box.top);
  const auto isAbove = [](float last, float next) { return next > last + kLevel; };
  const bool hasRows = !headings.empty() && headings.front() > headings.back() + kLevel;
  return hasRows && std::ranges::adjacent_find(headings, isAbove) == headings.end();
}

}  // namespace

ReadingZones::ReadingZones(const PagePieces& page, const std::vector<LayoutLine>& lines,
                           const std::vector<FoundTable>& tables, const std::vector<FoundFigure>& figures,
                           bool isRightToLeft) {
  constexpr size_t kMost = 3000;  // pages with more are no text to read
  if (lines.size() > kMost) return;
  constexpr size_t kShortest = 20;
  std::vector<ZoneItem> items;
  for (const FoundTable& table : tables) items.push_back({table.box, FirstTextOf(table), false});
  for (const LayoutLine& line : lines)
    items.push_back({line.box, std::ranges::min(line.pieces), line.text.size() >= kShortest && !line.look.isFixed,
                     HeardTextOf(line)});
  EndBeforeNextColumn(&items);
  std::ranges::stable_sort(items, {}, &ZoneItem::first);
  constexpr size_t kFew = 2;
  constexpr double kMany = 0.08;  // of all
  const size_t tooEarly = CountTooEarly(items);
  const bool isShuffled = tooEarly > kFew && tooEarly > kMany * items.size();
  // Pictures were painted before the next text, and maybe before all of it. They say nothing about the order of the
  // texts.
  std::vector<ZoneItem> pictures;
  for (const FoundFigure& figure : figures) pictures.push_back({figure.box, figure.textsBefore, false});
  items.insert(items.begin(), pictures.begin(), pictures.end());
  std::ranges::stable_sort(items, {}, &ZoneItem::first);
  std::optional<ReadingZones> columns;
  if (!isShuffled) {
    columns = ColumnsOf(page, items, lines, isRightToLeft);
    if (!columns->LeaveWhole(lines)) columns.reset();
    // Names and labels have no sentences that could tell which order is better.
    const bool isDoubtful = tooEarly > 0 && IsRunningText(HeardTextsOf(lines));
    if (columns && (columns->zones_.size() < 2 || !isDoubtful)) {
      *this = *std::move(columns);
      return;
    }
  }
  // Columns that cannot be parted without tearing a sentence were painted in pieces.
  isShuffled_ = true;
  for (ZoneItem& item : items) item.isRunning = true;
  zones_ = CutZones(std::move(items), {}, isShuffled_, isRightToLeft);
  // If columns were painted out of order, and texts within them, too, the places say more than the content.
  if (columns) {
    if (CountWholeAround(lines) < columns->CountWholeAround(lines)) *this = *columns;
    return;
  }
  const std::vector<HeardText> painted = isShuffled ? HeardWithGaps(lines) : HeardTextsOf(lines);
  // Steps and cards with headings of their own are read as they were painted.
  if (CountWholeIn(lines) < CountWhole(painted) + (!isShuffled && AreCards(lines))) *this = {};
}

ReadingZones ReadingZones::ColumnsOf(const PagePieces& page, std::vector<ZoneItem> items,
                                     const std::vector<LayoutLine>& lines, bool isRightToLeft) {
  const FloatRect panel = FirstPanel(items);
  for (const Rule& rule : page.rules) {
    const auto y = static_cast<float>(rule.position);
    if (rule.isHorizontal)
      items.push_back({{static_cast<float>(rule.from), y, static_cast<float>(rule.to), y}, 0, false});
  }
  ReadingZones columns;
  columns.zones_ = CutZones(items, {}, /*isShuffled=*/false, isRightToLeft);
  if (!HasArea(panel)) return columns;
  // No sentence goes on from the last page of a folded sheet to its front.
  ReadingZones folded;
  folded.zones_ = CutZones(std::move(items), panel, /*isShuffled=*/false, isRightToLeft);
  return folded.CountWholeAround(lines) < columns.CountWholeAround(lines) ? columns : folded;
}

std::vector<LayoutLine> ReadingZones::Sorted(std::vector<LayoutLine> lines) const {
  std::ranges::stable_sort(
      lines, {}, [this](const LayoutLine& line) { return std::pair(Of(line.box), isShuffled_ ? -line.baseline : 0); });
  return lines;
}

bool ReadingZones::LeaveWhole(const std::vector<LayoutLine>& lines) const {
  for (size_t i = 1; i < lines.size(); ++i)
    if (HeardTextOf(lines[i - 1]).GoesOnBelow(HeardTextOf(lines[i])) && Of(lines[i - 1].box) != Of(lines[i].box))
      return false;
  return true;
}

int ReadingZones::CountWholeIn(const std::vector<LayoutLine>& lines) const {
  return CountWhole(HeardTextsOf(Sorted(lines)));
}

int ReadingZones::CountWholeAround(std::vector<LayoutLine> lines) const {
  const int whole = CountWholeIn(lines);
  std::erase_if(lines, [](const LayoutLine& line) { return line.isFramed; });
  return whole + CountWholeIn(lines);
}

size_t ReadingZones::Of(const FloatRect& box) const {
  const auto holds = [&box](const FloatRect& zone) { return HoldsCenter(zone, box); };
  return std::ranges::find_if(zones_, holds) - zones_.begin();
}

}  // namespace host
