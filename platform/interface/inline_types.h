// Which structure types stand within a line of text.
#pragma once

#include <algorithm>
#include <string_view>

/// True for spans, links and the like. Browsers write "NonStruct" for such pieces too, but also for boxes around
/// blocks, so it is not among them.
template <typename Text>
bool IsInlineType(const Text& type) {
  constexpr std::string_view kTypes[] = {"Span", "Link", "Em", "Strong", "Sub", "Quote", "Code", "Reference"};
  return std::ranges::any_of(kTypes, [&](std::string_view one) { return std::ranges::equal(one, type); });
}
