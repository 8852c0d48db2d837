/*
 * Groups pieces into lines in the order they are given, then measures each line. A piece is
 * compared only with the last one of the current line, so a line that was left is never taken up
 * again.
 */
#include "platform/host/recognition/layout_line.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

// At 10 points the baselines may differ by less than 4.5, and the gap must lie between -5 and 15.
bool GoesOn(const TextPiece& last, const TextPiece& next) {
  const double em = std::max(last.size, next.size);
  const double gap = next.box.left - last.box.right;
  return std::abs(next.baseline - last.baseline) < 0.45 * em && gap > -0.5 * em && gap < 1.5 * em;
}

/// Measures the line by its pieces.
void Measure(const PagePieces& page, LayoutLine* line) {
  std::map<std::pair<long, bool>, size_t> letters;  // by size in tenths, and weight
  std::pair<long, bool> most;
  for (int index : line->pieces) {
    const TextPiece& piece = page.texts[index];
    line->box = Union(line->box, piece.box);
    const std::pair style(std::lround(piece.size * 10), piece.isBold);
    letters[style] += piece.text.size();
    // Only a style that overtakes the leading one goes on, so a tie keeps the earlier style. The
    // baseline stays that of the piece with which the winner took the lead.
    if (letters[style] <= letters[most]) continue;
    most = style;
    line->baseline = piece.baseline;
  }
  line->size = most.first / 10.0;
  line->isBold = most.second;
}

}  // namespace

std::vector<LayoutLine> MakeLines(const PagePieces& page, const std::vector<int>& texts) {
  std::vector<LayoutLine> lines;
  for (int index : texts) {
    if (lines.empty() || !GoesOn(page.texts[lines.back().pieces.back()], page.texts[index])) lines.emplace_back();
    lines.back().pieces.push_back(index);
  }
  for (LayoutLine& line : lines) Measure(page, &line);
  return lines;
}

}  // namespace host
