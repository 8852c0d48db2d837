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

/// False, and nothing done, for letters that make no words.
bool JoinWords(std::span<TextPiece> letters) {
  constexpr size_t kFewest = 4;
  constexpr double kWidest = 0.5;  // of the size: columns stand further apart
  if (letters.size() < kFewest || IsEnumeration(letters)) return false;
  std::vector<double> gaps;
  for (size_t i = 1; i < letters.size(); ++i) gaps.push_back(GapBetween(letters[i - 1], letters[i]));
  const double usual = UsualGap(gaps);
  const auto isInWord = [&](double gap) { return gap < kWidestInWord * usual; };
  if (usual > kWidest || 2 * std::ranges::count_if(gaps, isInWord) < std::ssize(letters)) return false;
  for (size_t i = 0; i < gaps.size(); ++i) {
    if (!isInWord(gaps[i])) continue;
    letters[i].box.right = letters[i + 1].box.left;
    letters[i].hasBlankBehind = false;
    letters[i].isSpacedOut = true;
  }
  return true;
}

/// True for a letter that stands right below the other one.
bool GoesOnBelow(const TextPiece& letter, const TextPiece& next) {
  constexpr double kOneAxis = 0.05;  // of the size, as the other two
  constexpr double kNearest = 0.7;
  constexpr double kFarthest = 3;
  const double step = (letter.baseline - next.baseline) / letter.size;
  const double shift = (letter.box.left + letter.box.right - next.box.left - next.box.right) / 2 / letter.size;
  return IsOneLetter(next) && next.font == letter.font && next.size == letter.size && step > kNearest &&
         step < kFarthest && std::abs(shift) < kOneAxis;
}

/// True where most letters share their baseline with other text: they stand in the rows of a table.
bool StandInRows(std::span<const TextPiece> letters, const std::vector<double>& baselines) {
  constexpr double kOneBaseline = 0.05;  // of the size
  const auto isInRow = [&](const TextPiece& letter) {
    const double reach = kOneBaseline * letter.size;
    return std::ranges::upper_bound(baselines, letter.baseline + reach) -
               std::ranges::lower_bound(baselines, letter.baseline - reach) >
           1;
  };
  return 2 * std::ranges::count_if(letters, isInRow) > std::ssize(letters);
}

/// Turns the letters so that they run down the page.
void JoinStack(std::span<TextPiece> letters) {
  constexpr int kDown = 3;
  std::vector<TextPiece> word(letters.begin(), letters.end());
  for (TextPiece& letter : word) {
    letter.box = TurnBack(kDown).Box(letter.box);
    letter.baseline = letters.front().box.left;
  }
  if (!JoinWords(word)) return;
  for (TextPiece& letter : word) {
    letter.box = TurnBack(-kDown).Box(letter.box);
    letter.turn = kDown;
  }
  std::ranges::move(word, letters.begin());
}

void JoinStacks(std::vector<TextPiece>* texts) {
  constexpr std::ptrdiff_t kFewest = 4;
  std::vector<double> baselines;
  for (auto first = texts->begin(), end = first; first != texts->end(); first = end) {
    end = first + 1;
    if (!IsOneLetter(*first)) continue;
    while (end != texts->end() && GoesOnBelow(*(end - 1), *end)) ++end;
    if (end - first < kFewest) continue;
    if (baselines.empty()) {
      for (const TextPiece& piece : *texts)
        if (piece.turn == 0) baselines.push_back(piece.baseline);
      std::ranges::sort(baselines);
    }
    if (!StandInRows({first, end}, baselines)) JoinStack({first, end});
  }
}

void JoinRows(std::vector<TextPiece>* texts) {
  for (auto first = texts->begin(), end = first; first != texts->end(); first = end) {
    end = first + 1;
    if (!IsOneLetter(*first)) continue;
    while (end != texts->end() && GoesOn(*(end - 1), *end)) ++end;
    const bool endsWord = first != texts->begin() && Touch(*(first - 1), *first);
    const bool beginsWord = end != texts->end() && Touch(*(end - 1), *end);
    if (end - first > endsWord + beginsWord) JoinWords({first + endsWord, end - beginsWord});
  }
}

}  // namespace

double UsualGap(std::vector<double> gaps) {
  const auto middle = gaps.begin() + (gaps.size() - 1) / 2;
  std::ranges::nth_element(gaps, middle);
  return *middle;
}

void JoinSpacedLetters(std::vector<TextPiece>* texts) {
  JoinStacks(texts);
  JoinRows(texts);
}

}  // namespace host
