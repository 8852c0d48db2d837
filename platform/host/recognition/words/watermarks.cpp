#include "platform/host/recognition/words/watermarks.h"

#include <algorithm>
#include <cmath>
#include <set>
#include <tuple>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/words/color_hash.h"
#include "platform/host/recognition/words/joined_words.h"

namespace host {

namespace {

/// The larger text crosses the middle of the other.
bool Crosses(const TextPiece& large, const TextPiece& other) {
  const FloatRect& box = large.box;
  const double part = (other.Middle() - box.bottom) / (box.top - box.bottom);
  if (large.size <= other.size || part <= 0 || part >= 1) return false;
  const double place =
      large.aslant > 0 ? box.left + part * (box.right - box.left) : box.right - part * (box.right - box.left);
  return place > other.box.left && place < other.box.right;
}

constexpr size_t kFewestLines = 2;  // a single one may be a word that is crossed out

bool LiesAcross(const TextPiece& aslant, const std::vector<TextPiece>& texts) {
  std::set<long> lines;
  for (const TextPiece& piece : texts)
    if (piece.aslant == 0 && piece.turn == 0 && Crosses(aslant, piece)) lines.insert(std::lround(piece.baseline));
  return lines.size() >= kFewestLines;
}

/// Sentences begin before it and go on behind it, which no label of a drawing does.
bool LiesAcross(const FloatRect& drawn, const std::vector<FloatRect>& sentences) {
  const auto runsAcross = [&](const FloatRect& sentence) {
    const float middle = (sentence.bottom + sentence.top) / 2;
    return sentence.left < drawn.left && sentence.right > drawn.right && middle > drawn.bottom && middle < drawn.top;
  };
  return std::ranges::count_if(sentences, runsAcross) >= std::ptrdiff_t{kFewestLines};
}

bool ArePaintedInOneGo(const Drawing& drawing, const Drawing& next) {
  return !drawing.isImage && !next.isImage && drawing.textsBefore == next.textsBefore;
}

/// Letters have one colour.
bool AreLetters(const Drawing& drawing, const Drawing& next) {
  const auto colorOf = [](const Drawing& one) { return HashOf(one.object->state->fill.get()); };
  return ArePaintedInOneGo(drawing, next) && colorOf(drawing) == colorOf(next);
}

/// A picture has several, which touch.
bool ArePicture(const Drawing& drawing, const Drawing& next) {
  return ArePaintedInOneGo(drawing, next) && Gap(drawing.box, next.box) < 0;
}

}  // namespace

void MarkWatermarks(std::vector<TextPiece>* texts) {
  // The next word of a watermark may lie beside the text.
  const auto lookOf = [](const TextPiece& piece) { return std::tuple(piece.aslant, piece.size, piece.color); };
  std::set<std::tuple<int, double, uint64_t>> watermarks;
  for (const TextPiece& piece : *texts)
    if (piece.aslant != 0 && LiesAcross(piece, *texts)) watermarks.insert(lookOf(piece));
  for (TextPiece& piece : *texts) piece.isUnread |= watermarks.contains(lookOf(piece));
}

void DropDrawnWatermarks(PagePieces* page) {
  // Of the size. Justified lines have wide blanks.
  constexpr double kBlank = 1.1;
  constexpr double kOneRow = 0.5;
  std::vector<Drawing>& drawings = page->drawings;
  if (drawings.empty()) return;
  std::vector<FloatRect> sentences;
  for (const JoinedWords& words : JoinWords(page->texts, kBlank, kOneRow))
    if (IsSentence(words)) sentences.push_back(words.box);
  std::vector<Drawing> kept;
  for (auto first = drawings.begin(), end = first; first != drawings.end(); first = end) {
    for (end = first + 1; end != drawings.end() && AreLetters(end[-1], *end);) ++end;
    const auto liesAcross = [&](const Drawing& drawing) {
      return !drawing.isImage && LiesAcross(drawing.box, sentences);
    };
    const bool isPicture = (first != drawings.begin() && ArePicture(first[-1], *first)) ||
                           (end != drawings.end() && ArePicture(end[-1], *end));
    if (isPicture || std::none_of(first, end, liesAcross)) kept.insert(kept.end(), first, end);
  }
  drawings = std::move(kept);
}

}  // namespace host
