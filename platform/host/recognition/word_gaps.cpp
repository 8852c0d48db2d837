#include "platform/host/recognition/word_gaps.h"

#include <algorithm>
#include <cmath>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/letters.h"

namespace host {

namespace {

bool AreOnOneLine(const TextPiece& a, const TextPiece& b) {
  constexpr double kMostRaised = 0.7;  // of the size
  return a.turn == b.turn && std::abs(a.baseline - b.baseline) < kMostRaised * std::max(a.size, b.size);
}

bool AreApart(const TextPiece& a, const TextPiece& b) {
  return !AreOnOneLine(a, b) || Distance(a.box, b.box) > kWordGap * std::max(a.size, b.size);
}

/// A hyphen that stands alone is a dash.
bool EndsInHyphen(const PagePieces& page, int text) {
  constexpr std::u16string_view kHyphens = u"-\u2010";
  const TextPiece& piece = page.texts[text];
  if (piece.text.empty() || kHyphens.find(piece.text.back()) == kHyphens.npos) return false;
  if (piece.text.size() > 1) return HasLetterOrDigit(piece.text);
  return text > 0 && !AreApart(page.texts[text - 1], piece);
}

bool EndsIdeographic(const TextPiece& piece) { return !piece.text.empty() && IsIdeographic(piece.text.back()); }

}  // namespace

bool LacksBlankBetween(const PagePieces& page, int text, int next) {
  const TextPiece& a = page.texts[text];
  const TextPiece& b = page.texts[next];
  if (a.hasBlankBehind || b.hasBlankBefore || !AreApart(a, b)) return false;
  if (EndsIdeographic(a) && !b.text.empty() && IsIdeographic(b.text.front())) return false;
  return AreOnOneLine(a, b) || !EndsInHyphen(page, text);
}

bool LacksBlankAtPageEnd(const PagePieces& page, int text) {
  return !page.texts[text].hasBlankBehind && !EndsIdeographic(page.texts[text]) && !EndsInHyphen(page, text);
}

}  // namespace host
