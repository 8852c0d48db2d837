/*
 * Works out how kinds of heading numbers nest from the order in which they come. `Add` must see
 * the headings in that order and marks kinds that stand between two successive numbers of another.
 * `Finish` turns the marks into depths, which are 0 until then.
 */
#include "platform/host/recognition/text/heading_numbers.h"

#include <algorithm>
#include <string_view>

namespace host {

NumberKind KindOfNumber(const TextBlock& block) {
  std::u16string_view number = std::u16string_view(block.text).substr(0, block.text.find(u' '));
  const size_t first = number.find_first_not_of(u"([");
  number.remove_prefix(std::min(first, number.size()));
  number = number.substr(0, number.find_first_of(u".):]"));
  // Single letters that are Roman numbers, too, are read as such, but for those that stand for hundreds.
  const bool isRoman = block.label.depth == 0 && RomanNumber(number) == block.label.value;
  return {isRoman, block.label.style, block.label.depth};
}

// After "A.", "1)", "2)", the heading "B." follows "A." by one, so the kind of "1)" is marked as
// within. A later "1)" doesn't follow 2, so it marks nothing.
void HeadingNumbers::Add(const NumberKind& kind, int value) {
  Use& use = uses_.try_emplace(kind, Use{.first = static_cast<int>(uses_.size())}).first->second;
  if (value == use.value + 1)
    for (const NumberKind& other : use.since) uses_.at(other).isWithin = true;
  use.value = value;
  use.since.clear();
  for (auto& [other, last] : uses_)
    if (other != kind) last.since.insert(kind);
}

void HeadingNumbers::Finish() {
  for (auto& [kind, use] : uses_) {
    const auto isAround = [&](const auto& other) { return other.second.isWithin && other.second.first < use.first; };
    if (use.isWithin) use.depth = 1 + static_cast<int>(std::ranges::count_if(uses_, isAround));
    // A number of several parts is never ranked higher than its own depth tells: depth 3 gives at
    // least 2.
    use.depth = std::max(use.depth, kind.depth - 1);
  }
}

int HeadingNumbers::DepthOf(const NumberKind& kind) const {
  const auto use = uses_.find(kind);
  return use == uses_.end() ? 0 : use->second.depth;
}

}  // namespace host
