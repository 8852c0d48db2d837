#include "platform/host/recognition/words/watermarks.h"

#include <algorithm>
#include <cmath>
#include <set>
#include <tuple>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/content/path_object.h"
#include "platform/host/recognition/words/color_hash.h"
#include "platform/host/recognition/words/outlines.h"

namespace host {

namespace {

/// Whether the larger text, which lies aslant, crosses the middle of the other.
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

/// A side of a shape, from one end to the other.
using PathSide = std::pair<FloatPoint, FloatPoint>;

/// Returns the sides of a filled shape. There are none for a line or for a shape with a line around it.
std::vector<PathSide> SidesOf(const Drawing& drawing) {
  std::vector<PathSide> sides;
  const auto* path = dynamic_cast<const PathObject*>(drawing.object);
  if (!path || !path->IsFilled() || path->IsStroked()) return sides;
  const Matrix matrix = path->state->UserMatrix() * drawing.placement;
  for (const Outline& outline : OutlinesOf(path->Outline(), matrix))
    for (size_t i = 1; i < outline.points.size(); ++i) sides.emplace_back(outline.points[i - 1], outline.points[i]);
  return sides;
}

/// Whether a side of the shape runs through the word.
bool IsCut(const FloatRect& word, const std::vector<PathSide>& sides) {
  return std::ranges::any_of(sides, [&](const PathSide& side) { return RunsThrough(side.first, side.second, word); });
}

/// The boxes of the words in a line of text or a row of a table.
using TextRow = std::vector<FloatRect>;

std::vector<TextRow> RowsOf(const std::vector<TextPiece>& texts) {
  constexpr size_t kFewestWords = 4;
  std::vector<TextRow> rows;
  const TextPiece* last = nullptr;
  for (const TextPiece& piece : texts) {
    if (piece.turn != 0 || piece.isUnread) continue;
    if (!last || std::abs(last->baseline - piece.baseline) > piece.size / 2) rows.emplace_back();
    rows.back().push_back(piece.box);
    last = &piece;
  }
  std::erase_if(rows, [](const TextRow& row) { return row.size() < kFewestWords; });
  return rows;
}

/// Whether the edges of the drawing run through the words of several rows. A label stands on a shape or beside it
/// instead.
bool LiesAcross(const Drawing& drawing, const std::vector<TextRow>& rows) {
  const auto isNear = [&drawing](const FloatRect& word) { return Gap(drawing.box, word) < 0; };
  const auto count = [&](auto isMet) {
    return std::ranges::count_if(rows, [&](const TextRow& row) {
      const bool isBeside = row.front().bottom < drawing.box.top && row.front().top > drawing.box.bottom;
      return isBeside && std::ranges::any_of(row, isMet);
    });
  };
  if (count(isNear) < std::ptrdiff_t{kFewestLines}) return false;
  const std::vector<PathSide> sides = SidesOf(drawing);
  return count([&](const FloatRect& word) { return isNear(word) && IsCut(word, sides); }) >=
         std::ptrdiff_t{kFewestLines};
}

bool ArePaintedInOneGo(const Drawing& drawing, const Drawing& next) {
  return !drawing.isImage && !next.isImage && drawing.textsBefore == next.textsBefore;
}

/// Whether both drawings may be letters of one word: they have one colour. An emblem has one, too, but for the white of
/// the paper in it.
bool AreLetters(const Drawing& first, const Drawing& next) {
  const uint64_t color = ColorOf(*next.object);
  return ArePaintedInOneGo(first, next) && (color == ColorOf(*first.object) || color == HashOfPaper());
}

/// Whether both drawings are parts of a picture, which has several that touch.
bool ArePicture(const Drawing& drawing, const Drawing& next) {
  return ArePaintedInOneGo(drawing, next) && Gap(drawing.box, next.box) < 0;
}

}  // namespace

void MarkWatermarks(std::vector<TextPiece>* texts) {
  // Words that look like a watermark belong to it even where they lie beside the text.
  const auto lookOf = [](const TextPiece& piece) { return std::tuple(piece.aslant, piece.size, piece.color); };
  std::set<std::tuple<int, double, uint64_t>> watermarks;
  for (const TextPiece& piece : *texts)
    if (piece.aslant != 0 && LiesAcross(piece, *texts)) watermarks.insert(lookOf(piece));
  for (TextPiece& piece : *texts) piece.isUnread |= watermarks.contains(lookOf(piece));
}

void DropWatermarks(const std::vector<Drawing>& watermarks, PagePieces* page) {
  if (watermarks.empty()) return;
  std::set<const QPD_PageObject*> dropped;
  FloatRect word;
  for (const Drawing& letters : watermarks) {
    dropped.insert(letters.object);
    word = Union(word, letters.box);
  }
  const auto isDropped = [&dropped](const auto& piece) { return dropped.contains(piece.object); };
  // Letters of straight lines alone, such as an L, count as boxes.
  const auto isStraightLetter = [&word, &first = watermarks.front()](const FilledBox& box) {
    const float common = std::min(word.top, box.box.top) - std::max(word.bottom, box.box.bottom);
    return 2 * common > word.top - word.bottom && box.textsBefore == first.textsBefore &&
           box.color == ColorOf(*first.object);
  };
  std::erase_if(page->drawings, isDropped);
  std::erase_if(page->rules, isDropped);
  std::erase_if(page->boxes, [&](const FilledBox& box) { return isDropped(box) || isStraightLetter(box); });
}

void DropDrawnWatermarks(PagePieces* page) {
  const std::vector<Drawing>& drawings = page->drawings;
  if (drawings.empty()) return;
  const std::vector<TextRow> rows = RowsOf(page->texts);
  for (auto first = drawings.begin(), end = first; first != drawings.end(); first = end) {
    for (end = first + 1; end != drawings.end() && AreLetters(*first, *end);) ++end;
    const bool isPicture = (first != drawings.begin() && ArePicture(first[-1], *first)) ||
                           (end != drawings.end() && ArePicture(end[-1], *end));
    if (!isPicture && std::any_of(first, end, [&](const Drawing& drawing) { return LiesAcross(drawing, rows); }))
      page->watermarks.insert(page->watermarks.end(), first, end);
  }
  DropWatermarks(page->watermarks, page);
}

}  // namespace host
