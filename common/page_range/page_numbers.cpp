/*
 * Turns texts such as "1-3,5" into page lists and checks or corrects them while they are edited.
 * Commas split a text into pieces and dashes split a piece into its ends; `ValueOfDigits` gives
 * the numbers behind nearly every decision. Reading is lenient and skips bad pieces, whereas
 * `ValidateNumberText` refuses the whole text for one of them. Numbers become zero-based only in
 * `AddPages`.
 */
#include "common/page_range/page_numbers.h"

#include <algorithm>
#include <climits>

#include "common/page_range/page_collector.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

namespace {

using View = std::u16string_view;

constexpr View kDelimiters = u",-";

/// Splits the text at each separator. Empty pieces are kept, so there is one more than there are separators.
std::vector<View> Split(View text, char16_t separator) {
  std::vector<View> pieces;
  for (size_t end; (end = text.find(separator)) != text.npos; text.remove_prefix(end + 1)) {
    pieces.push_back(text.substr(0, end));
  }
  // The rest after the last separator is added even when empty, so the result is never empty and
  // `front()` and `back()` are valid for callers.
  pieces.push_back(text);
  return pieces;
}

bool IsNumber(View text) { return !text.empty() && std::ranges::all_of(text, IsDigit); }

/// The value of a page number; 0 for a text that is no number.
int ReadPageNumber(View text) {
  constexpr size_t kDigitsThatCount = 5;
  return IsNumber(text) ? ValueOfDigits(text.substr(0, kDigitsThatCount)) : 0;
}

void AddPages(View piece, PageCollector& pages, int maximum) {
  const std::vector<View> ends = Split(piece, u'-');
  const int first = ReadPageNumber(ends.front());
  const int last = ReadPageNumber(ends.back());
  // 0 stands for an unreadable end as well as for a typed 0, so "3-", "0-4" and "1-2-3" add
  // nothing.
  if (!first || !last || ends.size() > 2) return;
  // "5-2" with a maximum of 4 gives first 5, last 2 and highest 4, so indices 1 to 3 are added.
  const int highest = ends.size() == 1 ? first : std::min(std::max(first, last), maximum);
  pages.Add(std::min(first, last) - 1, highest - 1);
}

bool IsSound(View piece) {
  const std::vector<View> ends = Split(piece, u'-');
  // `ValueOfDigits` stops at INT_MAX, so a value that reaches it may have been cut and is refused.
  const auto isSound = [](View number) { return IsNumber(number) && ValueOfDigits(number) < INT_MAX; };
  return ends.size() <= 2 && std::ranges::all_of(ends, isSound) &&
         ValueOfDigits(ends.front()) <= ValueOfDigits(ends.back());
}

/// Replaces a number outside the bounds by the nearest bound. A text that is no number stays as it is.
std::u16string BringWithin(View number, const PageBounds& bounds) {
  if (!IsNumber(number)) return std::u16string(number);
  const int value = ValueOfDigits(number);
  const int nearest = std::clamp(value, bounds.minimum, bounds.maximum);
  // A number within the bounds keeps its spelling: "007" stays "007".
  return nearest == value ? std::u16string(number) : FormatWString(u"%d", nearest);
}

/// The beginning and the end of the piece around the caret, between two delimiters.
std::pair<size_t, size_t> FindNumber(View text, size_t caret) {
  // At caret 0, `caret - 1` would wrap round and search the whole text. When no delimiter is
  // found, npos + 1 gives 0. For "12,34" and caret 4 the result is 3 and 5.
  const size_t begin = caret == 0 ? 0 : text.find_last_of(kDelimiters, caret - 1) + 1;
  return {begin, std::min(text.find_first_of(kDelimiters, caret), text.size())};
}

}  // namespace

int ValueOfDigits(View digits) {
  int64_t value = 0;
  // The 64-bit value is capped after each digit, so the next multiplication cannot overflow.
  // Characters other than digits are not checked here.
  for (const char16_t digit : digits) value = std::min<int64_t>(value * 10 + digit - u'0', INT_MAX);
  return static_cast<int>(value);
}

void AddPagesFromText(View text, std::vector<int>& pages, int maximum) {
  PageCollector collector(pages);
  for (const View piece : Split(text, u',')) AddPages(piece, collector, maximum);
}

bool ValidateNumberText(View text) {
  // Splitting an empty text gives one empty piece, which `IsSound` would refuse. A lone comma is
  // refused for that reason.
  if (text.empty()) return true;
  if (text.ends_with(u',')) text.remove_suffix(1);
  return std::ranges::all_of(Split(text, u','), IsSound);
}

std::u16string BringNumbersWithin(View text, const PageBounds& bounds) {
  const View list = text.ends_with(u',') ? text.substr(0, text.size() - 1) : text;
  std::u16string result;
  // With `<=`, an empty piece behind a last dash is visited too; the step past the end then stops
  // the loop.
  for (size_t begin = 0; begin <= list.size();) {
    const size_t end = std::min(list.find_first_of(kDelimiters, begin), list.size());
    result += BringWithin(list.substr(begin, end - begin), bounds);
    if (end < list.size()) result += list[end];
    begin = end + 1;
  }
  // With bounds 1 to 99, "0,5-200," becomes "1,5-99", while "1,5," comes back whole with its
  // comma.
  return result == list ? std::u16string(text) : result;
}

std::u16string BringNumberWithin(View text, int caret, const PageBounds& bounds) {
  const auto [begin, end] = FindNumber(text, caret);
  std::u16string result(text.substr(0, begin));
  return result.append(BringWithin(text.substr(begin, end - begin), bounds)).append(text.substr(end));
}

bool IsBehindLeadingZeros(View text, int caret) {
  const auto [begin, end] = FindNumber(text, caret);
  const View before = text.substr(begin, caret - begin);
  const View behind = text.substr(caret, end - caret);
  // In "007" with the caret at 2, "00" is worth 0 and "7" more, so the answer is true. At caret 0
  // nothing stands before it, and the answer is false.
  return IsNumber(before) && IsNumber(behind) && ValueOfDigits(before) == 0 && ValueOfDigits(behind) > 0;
}

}  // namespace accessibility_plugin
