#include "platform/host/recognition/tables/chunks/amounts.h"

#include <algorithm>

#include "platform/host/text_page/letters.h"

namespace host {

namespace {

constexpr const char16_t* kDigits = u"0123456789";

}  // namespace

bool PartThousands(const std::u16string& text, size_t end) {
  constexpr const char16_t* kSigns = u".,'";
  for (size_t i = text.find_first_of(kSigns); i < end; i = text.find_first_of(kSigns, i + 1))
    if (text.find_first_of(kSigns, i + 1) != i + 4) return false;
  return true;
}

bool IsAmount(const std::u16string& text) {
  const std::ptrdiff_t letters = std::ranges::count_if(text, IsLetter);
  if (letters > kLongestUnit) return false;
  const size_t first = text.find_first_of(kDigits);
  if (first == text.npos) return letters == 0;
  const std::u16string number = text.substr(first, text.find_last_of(kDigits) - first + 1);
  return PartThousands(number, number.find_last_of(u".,")) &&
         number.find_first_not_of(u"0123456789.,' \u00A0\u202F") == number.npos;
}

int64_t SmallestUnits(const std::u16string& amount) {
  constexpr int64_t kMost = 1'000'000'000'000'000;
  int64_t units = 0;
  for (const char16_t c : amount)
    if (IsDigit(c) && units < kMost) units = 10 * units + DigitOf(c);
  return amount.find_first_of(u"(-\u2212") < amount.find_first_of(kDigits) ? -units : units;
}

}  // namespace host
