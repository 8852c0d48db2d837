#include "platform/host/recognition/lines/line_points.h"

#include <cmath>

#include "platform/interface/hair.h"

namespace host {

std::vector<int> JoinPoints(const PagePieces& page, const std::vector<int>& points, std::vector<LayoutLine>* lines) {
  constexpr double kOneLine = 0.3;  // of the size
  const auto lineBefore = [lines](const TextPiece& piece) {
    LayoutLine* nearest = nullptr;
    for (LayoutLine& line : *lines)
      if (std::abs(line.baseline - piece.baseline) < kOneLine * piece.size && line.box.right < piece.box.left + kHair &&
          (!nearest || line.box.right > nearest->box.right))
        nearest = &line;
    return nearest;
  };
  std::vector<int> left;
  LayoutLine* line = nullptr;
  const TextPiece* last = nullptr;
  for (const int text : points) {
    const TextPiece& piece = page.texts[text];
    if (!last || &piece != last + 1 || piece.baseline != last->baseline) line = lineBefore(piece);
    last = &piece;
    if (!line) {
      left.push_back(text);
      continue;
    }
    line->pieces.push_back(text);
    ++line->points;
  }
  return left;
}

void MovePoints(const std::vector<int>& question, std::vector<LayoutLine>* lines) {
  LayoutLine& last = (*lines)[question.back()];
  for (const int index : question) {
    LayoutLine& line = (*lines)[index];
    if (line.points == 0 || &line == &last) continue;
    const auto points = line.pieces.end() - line.points;
    last.pieces.insert(last.pieces.end(), points, line.pieces.end());
    last.points += line.points;
    line.pieces.erase(points, line.pieces.end());
    line.points = 0;
  }
}

}  // namespace host
