/*
 * Learns at which height lines end in a page number and how far that number runs ahead of the page
 * index, then tests other lines against this. A 47 on page 46 is kept under 1, and so is a 48 on
 * page 47. A test knows just the lines added before it.
 */
#include "platform/host/recognition/text/page_counts.h"

#include <cmath>
#include <set>

#include "platform/host/recognition/lines/line_label.h"

namespace host {

namespace {

/// Returns the value of the word; 0 when it is no number.
int NumberIn(std::u16string_view word) {
  const LineLabel label = LabelOf(word);
  return label.IsBareNumber() ? label.value : 0;
}

int LastNumber(std::u16string_view line) {
  const size_t blank = line.rfind(u' ');
  return blank == line.npos ? 0 : NumberIn(line.substr(blank + 1));
}

}  // namespace

void PageCounts::Add(int page, double distance, std::u16string_view line) {
  if (const int number = LastNumber(line)) places_[number - page].push_back({page, distance});
}

bool PageCounts::Has(int page, double distance, std::u16string_view line) const {
  constexpr double kSamePlace = 3;
  constexpr size_t kFewest = 3;  // pages
  for (const int number : {LastNumber(line), NumberIn(line.substr(0, line.find(u' ')))}) {
    const auto known = places_.find(number - page);
    if (number == 0 || known == places_.end()) continue;
    // The page asked about counts itself, so two others are enough. The set keeps several lines of
    // one page from counting more than once.
    std::set<int> pages = {page};
    for (const Place& place : known->second)
      if (std::abs(place.distance - distance) <= kSamePlace) pages.insert(place.page);
    if (pages.size() >= kFewest) return true;
  }
  return false;
}

}  // namespace host
