#include "platform/host/recognition/words/joined_words.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "platform/host/base/boxes.h"
#include "platform/host/content/frame.h"
#include "platform/host/text_page/letters.h"
#include "platform/interface/hair.h"

namespace host {

namespace {

/// Returns the clip around the words if it holds the drawing, too; otherwise an empty box.
FloatRect FrameOf(const JoinedWords& words, const FloatRect& drawing) {
  const Frame* frame = words.first->object->state->frame.get();
  return frame && frame->isClipped && HoldsCenter(frame->clipBox, drawing) ? frame->clipBox : FloatRect();
}

template <typename HasBlank>
std::vector<JoinedWords> Join(const std::vector<TextPiece>& texts, double gap, double shift, const HasBlank& hasBlank) {
  std::vector<JoinedWords> all;
  const TextPiece* last = nullptr;
  for (const TextPiece& piece : texts) {
    if (piece.isUnread) continue;
    if (last && last->turn == piece.turn && std::abs(last->baseline - piece.baseline) < shift * piece.size &&
        Distance(last->box, piece.box) < gap * piece.size) {
      all.back().box = Union(all.back().box, piece.box);
      if (hasBlank(*last, piece)) all.back().text += u' ';
      all.back().text += piece.text;
    } else {
      all.push_back({&piece, piece.box, piece.text});
    }
    last = &piece;
  }
  return all;
}

}  // namespace

std::vector<JoinedWords> JoinWords(const std::vector<TextPiece>& texts, double gap, double shift) {
  return Join(texts, gap, shift, [](const TextPiece&, const TextPiece&) { return true; });
}

std::vector<JoinedWords> JoinLetters(const std::vector<TextPiece>& texts, double gap, double shift) {
  return Join(texts, gap, shift, std::not_fn(IsOneWord));
}

bool IsOneWord(const TextPiece& before, const TextPiece& next) {
  constexpr double kLetterGap = 0.12;  // of the size
  return !before.hasBlankBehind && !next.hasBlankBefore && Distance(before.box, next.box) < kLetterGap * next.size;
}

bool IsSentence(const JoinedWords& words) {
  return words.first->turn == 0 && words.box.right - words.box.left > kLongestLabel * words.first->size &&
         HasLetter(words.text);
}

bool AreInOneFrame(const JoinedWords& a, const JoinedWords& b, const FloatRect& drawing) {
  const FloatRect one = FrameOf(a, drawing);
  const FloatRect other = FrameOf(b, drawing);
  return Overhang(one, other) < kHair && Overhang(other, one) < kHair;
}

bool IsNumberOfLine(const JoinedWords& number, const std::vector<JoinedWords>& texts) {
  constexpr double kFarthest = 2;  // of the size
  const double size = number.first->size;
  return std::ranges::any_of(texts, [&](const JoinedWords& text) {
    const double gap = text.box.left - number.box.right;
    return std::abs(text.first->baseline - number.first->baseline) < size / 2 && gap > 0 && gap < kFarthest * size;
  });
}

}  // namespace host
