#include "platform/host/recognition/text/page_copies.h"

#include <algorithm>
#include <functional>
#include <set>
#include <string>

#include "platform/host/recognition/text/edge_lines.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

/// Returns the letters of the line in the order of the alphabet, with `kAnyNumber` for each number. In another font a
/// raised sign may be read at another place of its word, or apart.
std::u16string SortedLetters(std::u16string_view line) {
  std::vector<int> numbers;
  std::u16string letters = SortedWords(line, &numbers);
  std::erase(letters, u' ');
  std::ranges::sort(letters);
  return letters;
}

}  // namespace

void PageCopies::Add(const std::vector<const LayoutLine*>& text) {
  constexpr std::ptrdiff_t kFewest = 5;  // lines: fewer say too little
  const int page = static_cast<int>(pages_.size());
  std::set<size_t> lines;
  for (const LayoutLine* line : text)
    if (HasLetter(line->text)) lines.insert(std::hash<std::u16string>()(SortedLetters(line->text)));
  pages_.push_back({page, std::ssize(lines)});
  std::map<int, std::ptrdiff_t> common;
  for (const size_t line : lines) ++common[firstPages_.try_emplace(line, page).first->second];
  for (const auto& [other, count] : common)
    if (count >= kFewest && 2 * count > std::max(pages_[page].lines, pages_[other].lines))
      pages_[page].original = pages_[other].original;
}

}  // namespace host
