#include "platform/host/recognition/words/watermarks.h"

#include <cmath>
#include <set>
#include <tuple>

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

bool LiesAcross(const TextPiece& aslant, const std::vector<TextPiece>& texts) {
  constexpr size_t kFewestLines = 2;  // a single one may be a word that is crossed out
  std::set<long> lines;
  for (const TextPiece& piece : texts)
    if (piece.aslant == 0 && piece.turn == 0 && Crosses(aslant, piece)) lines.insert(std::lround(piece.baseline));
  return lines.size() >= kFewestLines;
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

}  // namespace host
