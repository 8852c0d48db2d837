#include "platform/host/recognition/lines/line_order.h"

#include <algorithm>
#include <iterator>
#include <span>
#include <string_view>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/lines/layout_line.h"
#include "platform/host/recognition/lines/line_label.h"
#include "platform/host/recognition/lines/stacked_texts.h"
#include "platform/host/text_page/reading_direction.h"

namespace host {

namespace {

/// The pieces are given from left to right.
std::vector<int> InReadingOrder(const PagePieces& page, bool isRightToLeft, std::span<const int> pieces) {
  std::vector<std::u16string_view> texts;
  std::vector<int> pieceOf;
  for (const int index : pieces) {
    const TextPiece& piece = page.texts[index];
    if (!pieceOf.empty()) {
      const double gap = piece.box.left - page.texts[pieceOf.back()].box.right;
      if (gap > piece.wordGap * piece.size) {
        texts.push_back(u" ");
        pieceOf.push_back(index);
      }
    }
    texts.push_back(piece.text);
    pieceOf.push_back(index);
  }
  std::vector<int> ordered;
  for (const int place : ReadingOrder(texts, RunsFromRight(texts, isRightToLeft)))
    if (texts[place] != u" ") ordered.push_back(pieceOf[place]);
  return ordered;
}

/// Returns how many of the pieces, which go from left to right, are the number of a list item at the right end. The
/// words beside it may run from the left, and it is no part of them.
size_t PiecesOfLabelAtRight(const PagePieces& page, std::span<const int> pieces) {
  constexpr size_t kMost = 8;
  size_t count = 1;
  for (; count < std::min(kMost, pieces.size()); ++count) {
    const TextPiece& piece = page.texts[pieces[pieces.size() - count]];
    if (piece.box.left - page.texts[pieces[pieces.size() - count - 1]].box.right > kWordGap * piece.size) break;
  }
  if (count >= pieces.size()) return 0;
  std::u16string text;
  for (int index : InReadingOrder(page, true, pieces.last(count))) text += page.texts[index].text;
  const LineLabel label = LabelOf(text);
  return label.kind == LineLabel::kNumber && label.style != 0 ? count : 0;
}

}  // namespace

void OrderLine(const PagePieces& page, bool isRightToLeft, std::vector<int>* pieces) {
  const auto isLeft = [&](int a, int b) { return page.texts[a].box.left < page.texts[b].box.left; };
  std::stable_sort(pieces->begin(), pieces->end(), isLeft);
  PartStacks(page, pieces);
  // An accent that is painted before its letter begins right of it, and still comes first.
  for (size_t i = 1; i < pieces->size(); ++i) {
    int& letter = (*pieces)[i - 1];
    int& accent = (*pieces)[i];
    if (accent + 1 == letter && page.texts[accent].StandsOver(page.texts[letter])) std::swap(letter, accent);
  }
  const auto runsFromRight = [&](int index) { return IsRightToLeft(page.texts[index].text); };
  if (!isRightToLeft && std::ranges::none_of(*pieces, runsFromRight)) return;
  const std::span<const int> all = *pieces;
  const size_t label = isRightToLeft ? PiecesOfLabelAtRight(page, all) : 0;
  std::vector<int> ordered = InReadingOrder(page, isRightToLeft, all.last(label));
  std::ranges::copy(InReadingOrder(page, isRightToLeft, all.first(all.size() - label)), std::back_inserter(ordered));
  *pieces = std::move(ordered);
}

std::vector<int> OrderFromRight(const PagePieces& page, std::vector<int> texts) {
  std::stable_sort(texts.begin(), texts.end(),
                   [&](int a, int b) { return page.texts[a].baseline > page.texts[b].baseline; });
  std::vector<int> ordered;
  for (auto line = texts.begin(), end = line; line != texts.end(); line = end) {
    const TextPiece& first = page.texts[*line];
    while (end != texts.end() && first.baseline - page.texts[*end].baseline < 0.45 * first.size) ++end;
    std::vector<int> pieces(line, end);
    OrderLine(page, true, &pieces);
    ordered.insert(ordered.end(), pieces.begin(), pieces.end());
  }
  return ordered;
}

std::vector<int> OrderByLines(const PagePieces& page, const std::vector<int>& texts) {
  // Both are in font sizes.
  constexpr double kOneLine = 0.5;
  constexpr double kOneSize = 0.1;
  const auto stepsBack = [&page](int before, int next) {
    const TextPiece& a = page.texts[before];
    const TextPiece& b = page.texts[next];
    const double rise = (b.baseline - a.baseline) / std::max(a.size, b.size);
    return rise > kOneLine || (rise > -kOneLine && b.box.right < a.box.left);
  };
  if (std::ranges::adjacent_find(texts, stepsBack) == texts.end()) return texts;
  std::vector<LayoutLine> lines;
  for (const LayoutLine& line : MakeLines(page, texts, false)) {
    // The smaller signs above an integral or a brace are read where they were painted.
    const auto isBelow = [&line](const LayoutLine& other) {
      const double size = line.look.size;
      return ShareColumn(line.box, other.box) && line.baseline - other.baseline > kOneLine * size &&
             std::abs(other.look.size - size) < kOneSize * size;
    };
    lines.insert(std::ranges::find_if(lines, isBelow), line);
  }
  std::vector<int> ordered;
  for (const LayoutLine& line : lines) ordered.insert(ordered.end(), line.pieces.begin(), line.pieces.end());
  return ordered;
}

}  // namespace host
