// Which structure types are headings. PDF 2.0 counts on behind "H6".
#pragma once

#include <cstddef>

/// The level of a heading: 1 for "H1" and so on. 0 for everything else, also for "H".
template <typename Text>
int HeadingLevel(const Text& type) {
  constexpr size_t kMostDigits = 9;
  if (type.size() < 2 || type.size() > 1 + kMostDigits || type[0] != 'H' || type[1] == '0') return 0;
  int level = 0;
  for (const auto digit : type.substr(1)) {
    if (digit < '0' || digit > '9') return 0;
    level = level * 10 + (digit - '0');
  }
  return level;
}
