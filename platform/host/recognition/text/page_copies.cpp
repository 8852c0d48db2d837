#include "platform/host/recognition/text/page_copies.h"

#include <algorithm>
#include <functional>
#include <string>

#include "platform/host/recognition/text/edge_lines.h"
#include "platform/host/text_page/letters.h"

namespace host {

void PageCopies::Add(const std::vector<const LayoutLine*>& text) {
  std::set<size_t>& lines = pages_.emplace_back();
  std::vector<int> numbers;
  for (const LayoutLine* line : text)
    if (HasLetter(line->text)) lines.insert(std::hash<std::u16string>()(SortedWords(line->text, &numbers)));
}

bool PageCopies::Are(int page, int other) const {
  constexpr std::ptrdiff_t kFewest = 5;  // lines: fewer say too little
  const std::set<size_t>& lines = pages_[page];
  const std::set<size_t>& others = pages_[other];
  const std::ptrdiff_t common = std::ranges::count_if(lines, [&](size_t line) { return others.contains(line); });
  return common >= kFewest && 2 * common > std::ssize(lines) && 2 * common > std::ssize(others);
}

}  // namespace host
