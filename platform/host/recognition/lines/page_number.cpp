/*
 * Reads the last word of an entry as a page, giving numbers that compare in page order, and checks
 * that leaders or further pages stand before it.
 */
#include "platform/host/recognition/lines/page_number.h"

#include <algorithm>
#include <string>

#include "platform/host/recognition/lines/line_label.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

constexpr std::u16string_view kHyphens = u"-\u2010\u2011\u2013";
constexpr size_t kMostDigits = 4;  // between two hyphens

/// Returns the value of a part; 0 when it is no number.
int NumberOf(std::u16string_view part) {
  if (part.empty() || part.size() > kMostDigits) return 0;
  int number = 0;
  for (const char16_t unit : part) {
    if (!IsDigit(unit)) return 0;
    number = 10 * number + DigitOf(unit);
  }
  return number;
}

}  // namespace

std::vector<int> PageNumberOf(std::u16string_view word) {
  constexpr int kBeforeTheFirst = -10'000;
  const bool isSmall = std::ranges::all_of(word, [](char16_t unit) { return unit >= u'a' && unit <= u'z'; });
  // "iv" gives -9996, below any part read from digits.
  if (const int roman = isSmall ? RomanNumber(word) : 0) return {kBeforeTheFirst + roman};
  std::vector<int> parts;
  while (!word.empty()) {
    // The search spans one unit more than the digits, so the hyphen in "1234-5" is still found.
    const size_t end = std::min(word.substr(0, kMostDigits + 1).find_first_of(kHyphens), word.size());
    const std::u16string_view part = word.substr(0, end);
    const bool isAppendix =
        parts.empty() && part.size() == 1 && part[0] >= u'A' && part[0] <= u'Z' && end < word.size();
    constexpr int kBehindTheChapters = 10'000;
    // "B-2" gives 10066 and 2, behind 9999, the highest chapter.
    const int number = isAppendix ? kBehindTheChapters + part[0] : NumberOf(part);
    // A 0 or an empty part, as in "-3", rejects the whole word.
    if (number == 0) return {};
    parts.push_back(number);
    word.remove_prefix(std::min(end + 1, word.size()));
  }
  return parts;
}

size_t LeadersBehind(std::u16string_view title) {
  size_t leaders = 0;
  // Blanks between leaders are passed over but not counted.
  for (; !title.empty() && (title.back() == u' ' || IsLeader(title.substr(title.size() - 1))); title.remove_suffix(1))
    leaders += title.back() != u' ';
  return leaders;
}

bool LeadsToPage(std::u16string_view text) {
  // With no blank or leader, npos + 1 wraps to 0 and the title is empty.
  const size_t page = text.find_last_of(std::u16string(kLeaders) + u' ') + 1;
  const std::u16string_view title = text.substr(0, page);
  // For "Index ... 12, 14" this tests "Index ... 12" in turn, so each page must be a number.
  const bool isLed =
      title.ends_with(u", ") ? LeadsToPage(title.substr(0, page - 2)) : LeadersBehind(title) >= kFewestLeaders;
  return isLed && !PageNumberOf(text.substr(page)).empty();
}

}  // namespace host
