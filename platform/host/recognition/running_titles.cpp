/*
 * Recognises running titles and page numbers by their return in nearly the same place on several
 * pages. Add files the lines near the upper and lower edges under their text with the numbers
 * masked. Take looks the lines of one page up in these notes and moves those that return, with all
 * on their baselines, into its result. A page added after Take could not have counted in its
 * answer.
 */
#include "platform/host/recognition/running_titles.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <iterator>

namespace host {

namespace {

constexpr double kEdge = 0.13;  // of the height of the page

/// The text with digits taken as equal, and the first number in it, -1 without one.
std::u16string WithoutDigits(std::u16string_view text, int* number) {
  // Small Roman numerals share the key "#" with plain digits; an empty text gets it too.
  const bool isRoman = text.size() < 8 && text.find_first_not_of(u"ivxl") == text.npos;
  if (isRoman) {
    *number = LabelOf(std::u16string(text) + u'.').value;
    return u"#";
  }
  std::u16string out;
  *number = -1;
  bool isInside = false;
  bool isFirst = true;
  for (char16_t unit : text) {
    const bool isDigit = unit >= u'0' && unit <= u'9';
    // "Page 12 of 300" becomes "Page # of #" with number 12. The limit is tested before
    // multiplying, so the number stays below ten million and cannot overflow.
    if (isDigit && isFirst && *number < 1'000'000) *number = std::max(*number, 0) * 10 + unit - u'0';
    if (!isDigit) out += unit;
    if (isDigit && !isInside) out += u'#';
    isFirst &= !(isInside && !isDigit);
    isInside = isDigit;
  }
  return out;
}

}  // namespace

bool RunningTitles::IsNearEdge(const LayoutLine& line, const FloatRect& visible, double* distance) {
  const double height = visible.top - visible.bottom;
  const double fromTop = visible.top - line.baseline;
  // The sign keeps head and foot apart: on a page from 0 to 800, baseline 760 gives 40 and
  // baseline 40 gives -40.
  const double fromBottom = line.baseline - visible.bottom;
  *distance = fromTop < fromBottom ? fromTop : -fromBottom;
  return std::abs(*distance) < kEdge * height;
}

void RunningTitles::Add(int page, const std::vector<LayoutLine>& lines, const FloatRect& visible) {
  pages_ = std::max(pages_, page + 1);
  constexpr int kMost = 100;  // lines near the edges of one page
  int count = 0;
  for (const LayoutLine& line : lines) {
    Place place = {page, 0, -1};
    if (!IsNearEdge(line, visible, &place.distance) || ++count > kMost) continue;
    places_[WithoutDigits(line.text, &place.number)].push_back(place);
  }
}

std::vector<LayoutLine> RunningTitles::Take(int page, const FloatRect& visible, std::vector<LayoutLine>* lines) const {
  std::vector<double> baselines;
  for (const LayoutLine& line : *lines)
    if (Returns(page, line, visible)) baselines.push_back(line.baseline);
  // The title of the chapter changes, but stands beside what does not.
  const auto isTitle = [&](const LayoutLine& line) {
    return std::any_of(baselines.begin(), baselines.end(),
                       [&](double baseline) { return std::abs(baseline - line.baseline) < 1; });
  };
  // Stable, so both the remaining lines and the titles keep their order.
  const auto first = std::stable_partition(lines->begin(), lines->end(), std::not_fn(isTitle));
  std::vector<LayoutLine> titles(std::make_move_iterator(first), std::make_move_iterator(lines->end()));
  lines->erase(first, lines->end());
  return titles;
}

bool RunningTitles::Returns(int page, const LayoutLine& line, const FloatRect& visible) const {
  constexpr double kSamePlace = 3;
  constexpr int kFewPages = 5;
  double distance = 0;
  int number = 0;
  if (!IsNearEdge(line, visible, &distance)) return false;
  const std::u16string text = WithoutDigits(line.text, &number);
  const auto known = places_.find(text);
  if (known == places_.end()) return false;
  // The notes include the page itself if it was added, so 2 means one other page.
  const int enough = pages_ <= kFewPages ? 2 : 3;
  int pages = 0;
  int last = -1;
  for (const Place& place : known->second) {
    if (std::abs(place.distance - distance) > kSamePlace || place.page == last) continue;
    // Numbers alone must count the pages.
    if (text == u"#" && place.number - place.page != number - page) continue;
    last = place.page;
    if (++pages == enough) return true;
  }
  return false;
}

}  // namespace host
