#include "platform/host/recognition/lines/line_label.h"

#include <algorithm>

#include "platform/host/text_page/letters.h"

namespace host {

namespace {

bool IsLatin(char16_t unit) { return (unit >= u'a' && unit <= u'z') || (unit >= u'A' && unit <= u'Z'); }

int PlaceInAlphabet(char16_t letter) { return (letter | 0x20) - u'a' + 1; }

/// Returns the place of a letter among those that Arabic and Hebrew lists count by, from 1; 0 for all others. The
/// letters are as they are written alone.
int LetterOf(char16_t unit) {
  constexpr std::u16string_view kAlphabets[] = {
      u"\u0623\u0628\u062C\u062F\u0647\u0648\u0632\u062D\u0637\u064A",
      u"\uFE83\uFE8F\uFE9D\uFEA9\uFEE9\uFEED\uFEAF\uFEA1\uFEC1\uFEF1",  // the same letters, as shapes
      u"\u05D0\u05D1\u05D2\u05D3\u05D4\u05D5\u05D6\u05D7\u05D8\u05D9",
  };
  for (const std::u16string_view alphabet : kAlphabets)
    if (const size_t place = alphabet.find(unit); place != alphabet.npos) return static_cast<int>(place) + 1;
  return 0;
}

/// Whether lists come to this number, among those that are one letter in Roman numbers.
bool IsShortRoman(int number) { return number == 1 || number == 5 || number == 10; }

/// Whether the digits are a year, as behind the authors of a reference: "(2008a)".
bool IsYear(std::u16string_view text) {
  return text.size() == 4 && (text.starts_with(u"18") || text.starts_with(u"19") || text.starts_with(u"20"));
}

LineLabel BulletOf(char16_t unit) {
  constexpr std::u16string_view kBullets = u"•‣⁃∙·◦▪▫■□●○◆◇◊►▶▸▹➢➤➔➜✓✔✗✘❖⦁⁌⁍∗★☆☐☑※";
  constexpr std::u16string_view kDashes = u"-*–—−+»>";
  // Signs of symbol fonts, and the square and the diamond of OpenSymbol.
  const bool isPrivate = (unit >= 0xF000 && unit < 0xF100) || unit == 0xE00A || unit == 0xE00C;
  if (isPrivate || kBullets.find(unit) != kBullets.npos) return {LineLabel::kBullet, 0, 0, unit};
  if (kDashes.find(unit) != kDashes.npos) return {LineLabel::kDash, 0, 0, unit};
  return {};
}

/// A number or a letter, and what stands around it.
struct MarkedNumber {
  std::u16string_view number;
  bool isOpened = false;
  /// The sign behind the number; 0 when there is none.
  char16_t end = 0;

  /// Returns the style of a label with such a number. `letters` tells of which kind its letters are; 0 for digits.
  int Style(int letters) const { return end * 8 + isOpened * LineLabel::kOpened + letters; }
};

MarkedNumber TakeSignsOff(std::u16string_view word) {
  // Brackets in right-to-left text may keep the shape that they are seen in.
  const bool isMirrored = word.front() == u')' && word.back() == u'(';
  const bool isOpened = isMirrored || word.front() == u'(' || word.front() == u'[' || word.front() == u'（';
  if (isOpened) word.remove_prefix(1);
  constexpr std::u16string_view kBehindNumber = u".)]:-、．）";
  const char16_t end =
      isMirrored || (!word.empty() && kBehindNumber.find(word.back()) != kBehindNumber.npos) ? word.back() : 0;
  if (end) word.remove_suffix(1);
  return {word, isOpened, end};
}

/// Returns the label that letters are. They need a sign behind them, or every "I" and "A" would be one.
LineLabel LabelOfLetters(const MarkedNumber& marked) {
  const std::u16string_view letters = marked.number;
  if (!marked.end || marked.end == u':') return {};
  const int roman = RomanNumber(letters);
  const bool isRoman = roman > 0 && (letters.size() == 1 ? IsShortRoman(roman) : letters.size() <= 5);
  // "aa)" counts within "a)". Nobody counts to 200 by "cc)".
  const bool isDouble = marked.end == u')' && letters.size() == 2 && letters[0] == letters[1] &&
                        !IsShortRoman(RomanNumber(letters.substr(1)));
  if (letters.size() > 1 && !isRoman && !isDouble) return {};
  const int value = isRoman && !isDouble ? roman : PlaceInAlphabet(letters[0]);
  return {LineLabel::kNumber, value, 0, marked.Style(isDouble ? 3 : 1 + (letters[0] < u'a'))};
}

/// Whether a letter stands behind the digits, as in the number of what a law got later.
bool IsInserted(const MarkedNumber& marked) {
  constexpr std::u16string_view kEndsOfItem = u".)]";
  const std::u16string_view number = marked.number;
  return number.size() > 1 && DigitOf(number.front()) >= 0 && IsLatin(number.back()) &&
         !IsYear(number.substr(0, number.size() - 1)) && kEndsOfItem.find(marked.end) != kEndsOfItem.npos;
}

/// Returns the label of an item, or that of a section, where points part several numbers.
LineLabel LabelOfDigits(const MarkedNumber& marked) {
  std::u16string_view number = marked.number;
  LineLabel label;
  label.style = marked.Style(0);
  if (IsInserted(marked)) {
    label.inserted = PlaceInAlphabet(number.back());
    number.remove_suffix(1);
  }
  size_t at = 0;
  if (IsLatin(number[0]) && number.size() > 2 && number[1] == u'.') {  // sections of an appendix
    at = 2;
    label.depth = 1;
  }
  while (at < number.size()) {
    int digits = 0;
    label.value = 0;
    for (; at < number.size() && DigitOf(number[at]) >= 0; ++at, ++digits)
      if (digits < 4) label.value = 10 * label.value + DigitOf(number[at]);
    if (!digits || digits > 4) return {};
    ++label.depth;
    if (at == number.size()) break;
    if (number[at++] != u'.' || at == number.size()) return {};
  }
  label.kind = label.depth > 1 ? LineLabel::kSection : LineLabel::kNumber;
  return label;
}

}  // namespace

bool LineLabel::IsFollowedBy(const LineLabel& next) const {
  LineLabel alike = next;
  alike.value = value;
  alike.inserted = inserted;
  if (!IsNumbering() && !IsBareNumber()) return false;
  return alike == *this &&
         (next.value == value ? next.inserted == inserted + 1 : next.value == value + 1 && next.inserted <= 1);
}

int RomanNumber(std::u16string_view text) {
  constexpr std::u16string_view kSigns = u"ivxlcdm";
  constexpr int kValues[] = {1, 5, 10, 50, 100, 500, 1000};
  int total = 0;
  int last = 0;
  for (char16_t unit : text) {
    const size_t sign = kSigns.find(static_cast<char16_t>(unit | 0x20));
    if (!IsLatin(unit) || sign == kSigns.npos) return 0;
    const int value = kValues[sign];
    total += value > last && last ? value - 2 * last : value;
    last = value;
  }
  return total;
}

bool HasYear(std::u16string_view text) {
  constexpr std::u16string_view kDigits = u"0123456789";
  for (size_t first = text.find_first_of(kDigits); first != text.npos; first = text.find_first_of(kDigits)) {
    text.remove_prefix(first);
    const size_t digits = std::min(text.find_first_not_of(kDigits), text.size());
    if (IsYear(text.substr(0, digits))) return true;
    text.remove_prefix(digits);
  }
  return false;
}

LineLabel LabelOf(std::u16string_view word) {
  constexpr size_t kLongest = 16;
  if (word.empty() || word.size() > kLongest) return {};
  if (word.size() == 1)
    if (const LineLabel bullet = BulletOf(word[0]); bullet.kind != LineLabel::kNone) return bullet;

  const MarkedNumber marked = TakeSignsOff(word);
  if (marked.number.empty() || (marked.isOpened && !marked.end)) return {};  // as "(2" of "(2 marks)"
  if (std::ranges::all_of(marked.number, IsLatin)) return LabelOfLetters(marked);
  if (marked.number.size() == 1 && marked.end)
    if (const int letter = LetterOf(marked.number[0])) return {LineLabel::kNumber, letter, 0, marked.Style(1)};
  return LabelOfDigits(marked);
}

}  // namespace host
