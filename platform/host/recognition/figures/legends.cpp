/*
 * Learns colours from the filled boxes that lie in a chart, then takes a later box of the same
 * colour outside the charts as a key if words stand right behind it. Keys and their names add up
 * to one legend box per chart, and the chart is widened to it unless the legend looks like text or
 * other words stand in between. The order of painting matters: a key painted before the bars of
 * its colour is not recognised.
 */
#include "platform/host/recognition/figures/legends.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>
#include <unordered_set>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/words/color_hash.h"

namespace host {

namespace {

struct Legend {
  FloatRect box;
  std::unordered_set<uint64_t> colors;
  /// Whether this is text: bullets of a list, which have one colour, or sentences that explain the chart.
  bool isText = false;
};

struct ColorName {
  FloatRect box;
  double length = 0;  // of the size
};

// The limits grow with the letters: at size 10 the sign must end less than 10 before the words,
// with its middle less than 3 from theirs, and be less than 50 wide and 12 high.
bool IsKeyOf(const FloatRect& sign, const JoinedWords& words) {
  const double size = words.first->size;
  const double gap = words.box.left - sign.right;
  return gap > -1 && gap < size && std::abs((sign.bottom + sign.top) / 2 - words.first->Middle()) < 0.3 * size &&
         sign.right - sign.left < 5 * size && sign.top - sign.bottom < 1.2 * size;
}

/// Returns the words behind the key, which may take several lines. They are empty for a box that is no key.
ColorName NameOf(const PagePieces& page, const FloatRect& key, const std::vector<JoinedWords>& words) {
  constexpr double kNextLine = 1.6;  // of the size
  constexpr float kFlush = 0.5;
  auto line = std::ranges::find_if(words, [&](const JoinedWords& one) { return IsKeyOf(key, one); });
  if (line == words.end()) return {};
  // A next line belongs to the same name only if it has no key of its own. Without that test the
  // entries of a legend would run together into one name.
  const auto goesOn = [&](const JoinedWords& upper, const JoinedWords& lower) {
    const double step = upper.first->baseline - lower.first->baseline;
    return step > 0 && step < kNextLine * upper.first->size && upper.first->size == lower.first->size &&
           std::abs(upper.box.left - lower.box.left) < kFlush && !HasKey(page, lower);
  };
  auto end = line + 1;
  while (end != words.end() && goesOn(end[-1], end[0])) ++end;
  ColorName name;
  for (; line != end; ++line) {
    name.box = Union(name.box, line->box);
    name.length += (line->box.right - line->box.left) / line->first->size;
  }
  return name;
}

/// Returns a legend for each chart, empty without one. A legend is painted behind the bars whose colours it names.
std::vector<Legend> FindLegends(const PagePieces& page, const std::vector<JoinedWords>& words,
                                const std::vector<FloatRect>& charts) {
  // The map below keeps pointers into this vector, so it must not grow after this.
  std::vector<Legend> legends(charts.size());
  std::unordered_map<uint64_t, Legend*> legendOf;
  for (const FilledBox& filled : page.boxes) {
    if (filled.color == HashOfPaper()) continue;
    const auto chart = std::ranges::find_if(charts, [&](const FloatRect& one) { return HoldsCenter(one, filled.box); });
    if (chart != charts.end()) {
      // If several charts use a colour, the one that painted it last gets the keys that follow.
      legendOf[filled.color] = &legends[chart - charts.begin()];
    } else if (const auto known = legendOf.find(filled.color); known != legendOf.end()) {
      const ColorName name = NameOf(page, filled.box, words);
      if (IsEmpty(name.box)) continue;
      Legend& legend = *known->second;
      // The insertion fails for a second key of the same colour, which marks the whole legend as
      // text for good.
      legend.isText |= !legend.colors.insert(filled.color).second || name.length > kLongestLabel;
      legend.box = Union(legend.box, Union(filled.box, name.box));
    }
  }
  return legends;
}

}  // namespace

bool HasKey(const PagePieces& page, const JoinedWords& words) {
  const auto isKey = [&](const FloatRect& sign) { return IsKeyOf(sign, words); };
  return std::ranges::any_of(page.boxes, isKey, &FilledBox::box) ||
         std::ranges::any_of(page.drawings, isKey, &Drawing::box) || std::ranges::any_of(page.rules, isKey, &Rule::Box);
}

void AddLegends(const PagePieces& page, const std::vector<JoinedWords>& words, std::vector<FloatRect>* charts) {
  const std::vector<Legend> legends = FindLegends(page, words, *charts);
  for (size_t i = 0; i < legends.size(); ++i) {
    FloatRect& chart = (*charts)[i];
    const FloatRect& legend = legends[i].box;
    const FloatRect both = Union(chart, legend);
    const auto isBetween = [&](const JoinedWords& one) {
      return HoldsCenter(both, one.box) && !HoldsCenter(chart, one.box) && !HoldsCenter(legend, one.box);
    };
    if (!legends[i].isText && std::ranges::none_of(words, isBetween)) chart = both;
  }
}

}  // namespace host
