#include "platform/host/recognition/spaced_letters.h"

#include <algorithm>
#include <cmath>
#include <span>

#include "platform/host/recognition/letters.h"
#include "platform/host/text_page/reading_direction.h"

namespace host {

namespace {

bool IsOneLetter(const TextPiece& piece) {
  return piece.text.size() == 1 && piece.turn == 0 && IsLetter(piece.text.front()) &&
         !IsFullWidth(piece.text.front()) && !IsRightToLeft(piece.text);
}

/// Of the size.
double GapBetween(const TextPiece& letter, const TextPiece& next) {
  return (next.box.left - letter.box.right) / letter.size;
}

constexpr double kNarrowest = 0.1;

/// Parts of one word that is not spaced out.
bool Touch(const TextPiece& piece, const TextPiece& next) {
  return piece.turn == next.turn && std::abs(next.baseline - piece.baseline) < piece.size / 2 &&
         std::abs(GapBetween(piece, next)) <= kNarrowest;
}

bool GoesOn(const TextPiece& letter, const TextPiece& next) {
  constexpr double kWidest = 2;  // between two words
  constexpr double kOneBaseline = 0.01;
  const double gap = GapBetween(letter, next);
  return IsOneLetter(next) && next.font == letter.font && next.size == letter.size && !next.hasBlankBefore &&
         std::abs(next.baseline - letter.baseline) < kOneBaseline * letter.size && gap > kNarrowest && gap < kWidest;
}

/// With an accent, an accent alone, or out of use: a word has few of them, a sample of a typeface many.
bool IsRareLetter(char16_t unit) {
  return (unit >= 0xC0 && unit < 0x391) || (unit >= 0x3AA && unit < 0x3B1) || (unit >= 0x3CA && unit < 0x3E2) ||
         (unit >= 0x1E00 && unit < 0x2000);
}

/// Letters that are meant one by one: those of an alphabet, samples, and marks that return.
bool IsEnumeration(std::span<const TextPiece> letters) {
  constexpr std::ptrdiff_t kLongestRise = 5;  // in a word, such as "below"
  int steps = 0, rises = 0;
  for (size_t i = 1; i < letters.size(); ++i) {
    const int step = letters[i].text.front() - letters[i - 1].text.front();
    steps += step == 0 || step == 1;
    rises += step > 0;
  }
  const auto rare =
      std::ranges::count_if(letters, [](const auto& letter) { return IsRareLetter(letter.text.front()); });
  return 2 * steps >= std::ssize(letters) - 1 || 2 * rare >= std::ssize(letters) ||
         (rises == std::ssize(letters) - 1 && rises >= kLongestRise);
}

void JoinWords(std::span<TextPiece> letters) {
  constexpr size_t kFewest = 4;
  constexpr double kWidest = 0.5;   // of the size: columns stand further apart
  constexpr double kWordGap = 1.6;  // of the gap between letters
  if (letters.size() < kFewest || IsEnumeration(letters)) return;
  double narrowest = kWidest;
  for (size_t i = 1; i < letters.size(); ++i) narrowest = std::min(narrowest, GapBetween(letters[i - 1], letters[i]));
  const auto isInWord = [&](size_t i) { return GapBetween(letters[i - 1], letters[i]) < kWordGap * narrowest; };
  size_t inWords = 0;
  for (size_t i = 1; i < letters.size(); ++i) inWords += isInWord(i);
  if (narrowest == kWidest || 2 * inWords < letters.size()) return;
  for (size_t i = 1; i < letters.size(); ++i) {
    if (!isInWord(i)) continue;
    TextPiece& letter = letters[i - 1];
    letter.box.right = letters[i].box.left;
    letter.hasBlankBehind = false;
    letter.isSpacedOut = true;
  }
}

}  // namespace

void JoinSpacedLetters(std::vector<TextPiece>* texts) {
  for (auto first = texts->begin(), end = first; first != texts->end(); first = end) {
    end = first + 1;
    if (!IsOneLetter(*first)) continue;
    while (end != texts->end() && GoesOn(*(end - 1), *end)) ++end;
    const bool endsWord = first != texts->begin() && Touch(*(first - 1), *first);
    const bool beginsWord = end != texts->end() && Touch(*(end - 1), *end);
    if (end - first > endsWord + beginsWord) JoinWords({first + endsWord, end - beginsWord});
  }
}

}  // namespace host
