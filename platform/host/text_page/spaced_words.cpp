#include "platform/host/text_page/spaced_words.h"

#include <algorithm>
#include <cmath>

#include "platform/host/text_page/letters.h"

namespace host {

namespace {

using Signs = std::span<const PaintedSign>;

constexpr double kClosest = 0.05;

/// True for a sign that belongs to a word which is not spaced out.
bool Touches(const PaintedSign& sign) { return std::abs(sign.gap) <= kClosest; }

bool StandsApart(const PaintedSign& sign) {
  constexpr double kWidest = 2;  // between two words
  return sign.letter && sign.isAlike && sign.gap > kClosest && sign.gap < kWidest;
}

/// True for a letter of which a word has few, and a sample of a typeface many.
bool IsRareLetter(char16_t unit) { return HasAccent(unit) || IsPrivate(unit); }

bool HasTwoAlphabets(Signs letters) {
  const auto isLatin = [](const PaintedSign& sign) { return sign.letter < 0x370; };
  const auto count = std::ranges::count_if(letters, isLatin);
  return count > 0 && count < std::ssize(letters);
}

/// True for letters that are meant one by one: those of an alphabet, samples, and marks that return.
bool IsEnumeration(Signs letters) {
  constexpr std::ptrdiff_t kLongestRise = 5;  // in a word, such as "below"
  constexpr int kToSmall = u'a' - u'A';
  int steps = 0, rises = 0;
  for (size_t i = 1; i < letters.size(); ++i) {
    const int step = letters[i].letter - letters[i - 1].letter;
    steps += step == 0 || step == 1 || step == kToSmall;
    rises += step > 0;
  }
  return 2 * steps >= std::ssize(letters) - 1 || HasTwoAlphabets(letters) ||
         2 * std::ranges::count_if(letters, IsRareLetter, &PaintedSign::letter) >= std::ssize(letters) ||
         (rises == std::ssize(letters) - 1 && rises >= kLongestRise);
}

/// Returns the gap between the letters of words in a line or less; 0 when they make no words.
double GapInWords(Signs letters) {
  constexpr size_t kFewest = 4;
  constexpr double kWidest = 0.5;  // columns stand further apart
  if (letters.size() < kFewest || IsEnumeration(letters)) return 0;
  std::vector<double> gaps;
  for (const PaintedSign& letter : letters.subspan(1)) gaps.push_back(letter.gap);
  const double usual = UsualGap(gaps);
  const auto isInWord = [&](double gap) { return gap < kWidestInWord * usual; };
  return usual <= kWidest && 2 * std::ranges::count_if(gaps, isInWord) >= std::ssize(letters) ? usual : 0;
}

}  // namespace

std::vector<bool> FindSpacedWords(Signs signs) {
  std::vector<bool> goOn(signs.size());
  for (size_t first = 0, end = 0; first < signs.size(); first = end) {
    end = first + 1;
    if (!signs[first].letter || Touches(signs[first])) continue;
    while (end < signs.size() && StandsApart(signs[end])) ++end;
    const size_t last = end < signs.size() && Touches(signs[end]) ? end - 1 : end;
    const double widest = kWidestInWord * GapInWords(signs.subspan(first, last - first));
    for (size_t i = first + 1; i < last; ++i) goOn[i - 1] = signs[i].gap < widest;
  }
  return goOn;
}

double UsualGap(std::vector<double> gaps) {
  const auto middle = gaps.begin() + (gaps.size() - 1) / 2;
  std::ranges::nth_element(gaps, middle);
  return *middle;
}

}  // namespace host
