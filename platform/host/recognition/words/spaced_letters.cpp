#include "platform/host/recognition/words/spaced_letters.h"

#include <algorithm>
#include <cmath>
#include <span>

#include "platform/host/text_page/letters.h"
#include "platform/host/text_page/reading_direction.h"
#include "platform/host/text_page/spaced_words.h"

namespace host {

namespace {

bool IsOneLetter(const TextPiece& piece) {
  return piece.text.size() == 1 && piece.turn == 0 && IsLetter(piece.text.front()) &&
         !IsFullWidth(piece.text.front()) && !IsRightToLeft(piece.text);
}

PaintedSign SignOf(const TextPiece& piece, const TextPiece& before) {
  PaintedSign sign;
  if (IsOneLetter(piece)) sign.letter = piece.text.front();
  const double shift = std::abs(piece.baseline - before.baseline);
  sign.isAlike = piece.font == before.font && piece.size == before.size && shift < 0.01 * piece.size;
  if (piece.turn == before.turn && shift < before.size / 2 && !piece.hasBlankBefore)
    sign.gap = (piece.box.left - before.box.right) / before.size;
  return sign;
}

/// Joins the letters of spaced words. Returns false, and does nothing, if they make no words.
bool JoinWords(std::span<TextPiece> texts) {
  std::vector<PaintedSign> signs(texts.size());
  for (size_t i = 0; i < texts.size(); ++i) signs[i] = SignOf(texts[i], texts[i > 0 ? i - 1 : 0]);
  const std::vector<bool> goOn = FindSpacedWords(signs);
  if (std::ranges::find(goOn, true) == goOn.end()) return false;
  for (size_t i = 0; i < goOn.size(); ++i) {
    if (!goOn[i]) continue;
    texts[i].box.right = texts[i + 1].box.left;
    texts[i].hasBlankBehind = false;
    texts[i].isSpacedOut = true;
  }
  return true;
}

/// Whether the next text is a letter right below the first one.
bool GoesOnBelow(const TextPiece& letter, const TextPiece& next) {
  constexpr double kOneAxis = 0.05;  // All three are parts of the letter size.
  constexpr double kNearest = 0.7;
  constexpr double kFarthest = 3;
  const double step = (letter.baseline - next.baseline) / letter.size;
  const double shift = (letter.box.left + letter.box.right - next.box.left - next.box.right) / 2 / letter.size;
  return IsOneLetter(next) && next.font == letter.font && next.size == letter.size && step > kNearest &&
         step < kFarthest && std::abs(shift) < kOneAxis;
}

/// Whether most letters share their baseline with other text. They stand in the rows of a table then.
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

/// Joins the letters if they make a word, which then runs down the page.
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

}  // namespace

void JoinSpacedLetters(std::vector<TextPiece>* texts) {
  JoinStacks(texts);
  JoinWords(*texts);
}

}  // namespace host
