/*
 * Compares the pieces of a page in pairs by the edges of their boxes, and keeps the answers for
 * later questions about their order. Heights grow upwards, so the higher piece has the greater
 * `top`. The constructor runs four steps whose order matters: the parts help to decide what is
 * above what, `above_` tells which pieces begin and end a band, and both bands and `above_` limit
 * what counts as left. A piece is known by its index in `pieces_`, which the relations and the
 * member vectors share, except for `hasColumns_`, which has an entry for each part.
 */
#include "platform/host/recognition/order/piece_places.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <numeric>

#include "platform/host/base/boxes.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

/// Whether the upper box is above the lower one, and both share more than this part of the narrower one's width.
bool StandsAbove(const FloatRect& upper, const FloatRect& lower, float share = 0.5F) {
  // The boxes may overlap in height by less than half the height of the smaller one: with heights
  // of 12 and 20, an overlap of 5 still counts as above, and one of 6 doesn't.
  return std::min(upper.right, lower.right) - std::max(upper.left, lower.left) >
             share * std::min(upper.right - upper.left, lower.right - lower.left) &&
         upper.bottom > lower.top - std::min(HeightOf(upper), HeightOf(lower)) / 2;
}

}  // namespace

PiecePlaces::PiecePlaces(const OrderPage& page, const std::vector<OrderPiece>& pieces)
    : page_(page),
      pieces_(pieces),
      above_(pieces.size()),
      aboveInFrame_(pieces.size()),
      left_(pieces.size()),
      higherRows_(pieces.size()),
      hasNext_(pieces.size()),
      countsBeside_(pieces.size()) {
  FindParts();
  FindAbove();
  FindBands();
  FindLeft();
}

// Sweeps from the highest piece to the lowest and keeps the lowest bottom met so far. With a body
// size of 10 and that bottom at 500, a piece whose top is at 410 opens a new part, for 90 is more
// than 80; one at 430 doesn't.
void PiecePlaces::FindParts() {
  constexpr double kWhite = 8;  // in font sizes
  std::vector<size_t> byTop(pieces_.size());
  std::iota(byTop.begin(), byTop.end(), 0);
  std::ranges::sort(byTop, std::greater(), [this](size_t piece) { return pieces_[piece].box.top; });
  parts_.resize(pieces_.size());
  float bottom = 0;
  for (auto piece = byTop.begin(); piece != byTop.end(); ++piece) {
    const FloatRect& box = pieces_[*piece].box;
    // The first piece opens a part in any case, so `hasColumns_` has an entry before `back()` is
    // called.
    const bool isNew = piece == byTop.begin() || bottom - box.top > kWhite * page_.BodySize();
    if (isNew) hasColumns_.push_back(false);
    bottom = isNew ? box.bottom : std::min(bottom, box.bottom);
    parts_[*piece] = static_cast<int>(hasColumns_.size()) - 1;
    for (auto other = byTop.begin(); other != piece && !hasColumns_.back(); ++other) {
      const FloatRect& above = pieces_[*other].box;
      // Two single lines, such as a name and the number of the page, are no columns.
      const bool isRow = pieces_[*other].lines.size() == 1 && pieces_[*piece].lines.size() == 1;
      // The other piece comes earlier in the sweep, so its top is at least as high, and this one
      // comparison shows that the two overlap in height.
      hasColumns_.back() =
          !isRow && parts_[*other] == parts_[*piece] && above.bottom < box.top && !AreStacked(above, box);
    }
  }
}

// Looks for a part without columns, from the part of the upper piece down to that of the lower
// one, both included. If parts 0 and 1 have columns and part 2 has none, part 0 is not above part
// 1 here, but it is above part 2.
bool PiecePlaces::IsInPartAbove(size_t upper, size_t lower) const {
  const auto begin = hasColumns_.begin();
  return parts_[upper] < parts_[lower] &&
         std::find(begin + parts_[upper], begin + parts_[lower] + 1, false) != begin + parts_[lower] + 1;
}

// Titles and feet are stretched to the width of the page first, so that they can stand above or
// below pieces in every column. Then each ordered pair is tested by itself; nothing is added to
// `above_` because two other pairs hold.
void PiecePlaces::FindAbove() {
  constexpr float kLongText = 3;     // lines
  constexpr float kOverGap = 0.35F;  // of the width: text that runs over the gap between two columns is below both
  std::vector<FloatRect> reaches;
  std::vector<FloatRect> feet;
  for (const OrderPiece& piece : pieces_) {
    reaches.push_back(IsTitle(piece) ? AcrossPage(piece) : piece.box);
    areAlone_.push_back(IsAlone(piece));
    areFeet_.push_back(IsFoot(piece));
    feet.push_back(areFeet_.back() ? AcrossPage(piece) : piece.box);
  }
  // The last line of the upper piece and the first one of the lower are enough to compare.
  const auto boxOf = [this](size_t piece, bool isFirst) -> const FloatRect& {
    const OrderPiece& one = pieces_[piece];
    if (!one.IsText() || one.hasField || one.isCluster) return one.box;
    return page_.BoxOf(isFirst ? one.lines.front() : one.lines.back());
  };
  // Numbers are no rows, for they may stand a little lower than what they count.
  const auto isRow = [this](size_t piece) {
    const OrderPiece& one = pieces_[piece];
    return areAlone_[piece] && !hasColumns_[parts_[piece]] &&
           (one.lines.empty() || HasLetter(page_.Line(one.lines.front()).text));
  };
  for (size_t a = 0; a < pieces_.size(); ++a)
    for (size_t b = 0; b < pieces_.size(); ++b) {
      if (a == b) continue;
      const bool areLong = pieces_[a].IsText() && pieces_[b].IsText() && pieces_[a].lines.size() >= kLongText &&
                           pieces_[b].lines.size() >= kLongText;
      const bool areRows = isRow(a) && isRow(b) && pieces_[a].box.bottom > pieces_[b].box.top;
      // One of these grounds is enough. The test by lines wants the first line of `a` above the
      // last of `b`, and the last of `a` above the first of `b`, so a wide line in the middle of a
      // piece has no say in it.
      if (!areRows && !IsInPartAbove(a, b) && !StandsAbove(reaches[a], pieces_[b].box) &&
          !StandsAbove(pieces_[a].box, feet[b]) &&
          !(StandsAbove(boxOf(a, true), boxOf(b, false)) && StandsAbove(boxOf(a, false), boxOf(b, true))) &&
          !(areLong && StandsAbove(pieces_[a].box, pieces_[b].box, kOverGap)))
        continue;
      above_.Set(a, b);
      // Kept apart so that a float or a piece of another frame can't count as standing between two
      // pieces of one frame.
      if (AreInOneFrame(a, b)) aboveInFrame_.Set(a, b);
    }
  for (size_t a = 0; a < pieces_.size(); ++a)
    for (size_t b = 0; b < pieces_.size(); ++b) {
      const FloatRect& upper = pieces_[a].box;
      const FloatRect& lower = pieces_[b].box;
      // Rows may overlap a little. A row from 112 down to 100 is higher than one from 104 down to
      // 92: 100 is over the middle of the lower row, 98, and the middle of the upper row, 106, is
      // over 104.
      if (pieces_[a].hasField && pieces_[b].hasField && pieces_[a].frame == pieces_[b].frame &&
          upper.bottom > MiddleOf(lower) && MiddleOf(upper) > lower.top)
        higherRows_.Set(a, b);
    }
}

FloatRect PiecePlaces::AcrossPage(const OrderPiece& piece) const {
  return {page_.All().left, piece.box.bottom, page_.All().right, piece.box.top};
}

// The piece must be an element of `pieces_` itself and not a copy, for it is told from the others
// by its address.
bool PiecePlaces::IsAlone(const OrderPiece& piece) const {
  // Headings of two columns, or the parts of a formula, may stand a little higher and lower and still be beside each
  // other. The rows of a form may touch.
  const double hair = page_.BodySize() / 3;
  const bool isForm = std::ranges::any_of(pieces_, &OrderPiece::hasField);
  const auto isBeside = [&](const OrderPiece& other) {
    // With a body size of 12, a piece whose top is up to 4 below this one's bottom still counts as
    // beside it. On a page with form fields, stacked pieces must really overlap.
    const double reach = isForm && AreStacked(other.box, piece.box) ? 0 : hair;
    return &other != &piece && other.box.top > piece.box.bottom - reach && other.box.bottom < piece.box.top + reach;
  };
  return std::ranges::none_of(pieces_, isBeside);
}

// Tries the cheap signs first: the highest piece with nothing beside it, then a piece across the
// middle of the page that stands alone and is larger, bold or over columns. Very large letters are
// enough even with something beside them.
bool PiecePlaces::IsTitle(const OrderPiece& piece) const {
  constexpr double kLarger = 1.05;
  constexpr double kLarge = 1.5;
  const bool isAlone = IsAlone(piece);
  const auto isHigher = [&piece](const OrderPiece& other) { return other.box.top > piece.box.top; };
  if (isAlone && std::ranges::none_of(pieces_, isHigher)) return true;
  // A heading in a column may stand beside a gap of the other one by chance.
  const float middle = (page_.All().left + page_.All().right) / 2;
  if (piece.box.left > middle || piece.box.right < middle) return false;
  const LayoutLine* line = piece.lines.empty() ? nullptr : &page_.Line(piece.lines.front());
  // The size stays 0 without a line or without a letter in the first one. The later tests read
  // `line` only after a size above 0, so it can't be null there.
  const double size = line && HasLetter(line->text) ? line->look.size : 0;
  if (isAlone && (size > kLarger * page_.BodySize() || (size > 0 && line->look.isBold) || SpansColumns(piece, false)))
    return true;
  // The largest letters name the whole page.
  if (size < kLarge * page_.BodySize()) return false;
  // No line outside the piece may come near its size: a title of 30 is refused if another line has
  // 28, which is more than 27.
  for (int i = 0; i < page_.LineCount(); ++i)
    if (page_.Line(i).look.size > 0.9 * size && std::ranges::find(piece.lines, i) == piece.lines.end()) return false;
  return true;
}

bool PiecePlaces::SpansColumns(const OrderPiece& piece, bool areAbove) const {
  std::vector<const FloatRect*> there;
  for (const OrderPiece& other : pieces_) {
    const bool isThere = areAbove ? other.box.bottom > piece.box.top - 1 : other.box.top < piece.box.bottom + 1;
    if (&other != &piece && isThere && AreStacked(other.box, piece.box)) there.push_back(&other.box);
  }
  // Two pieces are columns if one ends before the other starts and their heights overlap. Both
  // orders of a pair are tried below, so the test needs to look one way only.
  const auto areColumns = [](const FloatRect* left, const FloatRect* right) {
    return left->right < right->left && left->bottom < right->top && right->bottom < left->top;
  };
  for (const FloatRect* left : there)
    if (std::ranges::any_of(there, [&](const FloatRect* right) { return areColumns(left, right); })) return true;
  return false;
}

bool PiecePlaces::IsFoot(const OrderPiece& piece) const {
  if (IsAlone(piece) && SpansColumns(piece, true)) return true;
  // A text in small letters at the bottom of the page is its foot, maybe with a number at its other end.
  constexpr size_t kMostLines = 2;
  constexpr double kSmaller = 0.95;
  if (!piece.IsText() || piece.lines.size() > kMostLines) return false;
  const LayoutLine& line = page_.Line(piece.lines.front());
  if (line.look.size > kSmaller * page_.BodySize() && HasLetter(line.text)) return false;
  // Anything that reaches lower rules the piece out, and so does a longer text beside it, for then
  // it is probably the end of a column.
  return std::ranges::none_of(pieces_, [&](const OrderPiece& other) {
    const bool isBeside = other.box.top > piece.box.bottom + 1 && other.box.bottom < piece.box.top - 1;
    return &other != &piece && (other.box.top < piece.box.bottom + 1 || (isBeside && other.lines.size() > kMostLines));
  });
}

// Needs `above_` and `bands_` complete.
void PiecePlaces::FindLeft() {
  // Two pieces are no neighbours if something stands across both.
  Relation over(pieces_.size());
  Relation overInFrame(pieces_.size());
  for (size_t a = 0; a < pieces_.size(); ++a)
    for (size_t b = 0; b < pieces_.size(); ++b) {
      if (!above_.Has(a, b) || !AreStacked(pieces_[a].box, pieces_[b].box)) continue;
      over.Set(a, b);
      if (pieces_[a].frame == pieces_[b].frame) overInFrame.Set(a, b);
    }
  for (size_t a = 0; a < pieces_.size(); ++a)
    for (size_t b = 0; b < pieces_.size(); ++b) {
      const FloatRect& left = pieces_[a].box;
      const FloatRect& right = pieces_[b].box;
      // The last two tests look for a third piece that is below one of the two and above the
      // other. It must share the frame of `a`, while `b` may be in another one.
      if (a == b || bands_[a] != bands_[b] || left.left >= right.left || ShareColumn(left, right) || above_.Has(a, b) ||
          above_.Has(b, a) || overInFrame.MeetsBetween(a, over, b) || over.MeetsBetween(b, overInFrame, a))
        continue;
      left_.Set(a, b);
      // Left edges that are equal were refused above, so a pair gets here in one order at most and
      // is counted once for each side.
      if (!AreBeside(a, b)) continue;
      ++countsBeside_[a];
      ++countsBeside_[b];
    }
  for (size_t a = 0; a < pieces_.size(); ++a)
    for (size_t b = 0; b < pieces_.size() && !hasNext_[a]; ++b) hasNext_[a] = IsNextInColumn(a, b);
}

// Collects the heights at which rows of cards begin, and then gives each piece the number of
// starts at or above its top.
void PiecePlaces::FindBands() {
  constexpr double kWhite = 3;  // in font sizes
  constexpr float kLevel = 1;
  std::vector<float> starts;
  for (const OrderPiece& piece : pieces_) {
    const float top = piece.box.top;
    if (!BeginsCard(piece)) continue;
    const auto isCut = [top](const OrderPiece& other) {
      return other.box.top > top + kLevel && other.box.bottom < top - kLevel;
    };
    const auto isBeside = [&](const OrderPiece& other) {
      return std::abs(other.box.top - top) < kLevel && !AreStacked(other.box, piece.box) && BeginsCard(other) &&
             other.IsText() == piece.IsText();
    };
    // Starts over the top of the page to mark that nothing was found above. Otherwise it ends as
    // the lowest bottom above the piece. With a body size of 10, a bottom at 450 and a top at 410
    // leave 40 of white, more than the 30 needed.
    float above = page_.All().top + 1;
    for (const OrderPiece& other : pieces_)
      if (other.box.bottom > top - kLevel && AreStacked(other.box, piece.box))
        above = std::min(above, other.box.bottom);
    if (above < page_.All().top && above - top > kWhite * page_.BodySize() && std::ranges::none_of(pieces_, isCut) &&
        std::ranges::any_of(pieces_, isBeside) &&
        std::ranges::none_of(starts, [top](float start) { return std::abs(start - top) < kLevel; }))
      starts.push_back(top);
  }
  hasBands_ = !starts.empty();
  // With starts at 600 and 400, a top at 700 gives band 0, one at 600 gives 1, and one at 300
  // gives 2. The order of the starts doesn't matter.
  for (const OrderPiece& piece : pieces_)
    bands_.push_back(static_cast<int>(
        std::ranges::count_if(starts, [&piece](float start) { return piece.box.top < start + kLevel; })));
  // A piece loses its mark as soon as another one in its own band is above or below it, so several
  // cards side by side can all begin or end a band.
  beginsBand_.assign(pieces_.size(), true);
  endsBand_.assign(pieces_.size(), true);
  for (size_t a = 0; a < pieces_.size(); ++a)
    for (size_t b = 0; b < pieces_.size(); ++b)
      if (bands_[a] == bands_[b] && above_.Has(a, b)) endsBand_[a] = beginsBand_[b] = false;
}

// A piece without text must have at least one object, for the first one is read unchecked.
bool PiecePlaces::BeginsCard(const OrderPiece& piece) const {
  constexpr double kLarger = 1.05;
  constexpr double kAsLarge = 0.95;
  if (!piece.IsText()) return page_.Objects()[piece.objects.front()].isPicture;
  const TextLook& look = page_.Line(piece.lines.front()).look;
  return look.size > kLarger * page_.BodySize() || (look.isBold && look.size > kAsLarge * page_.BodySize());
}

bool PiecePlaces::AreInOneFrame(size_t a, size_t b) const {
  return pieces_[a].frame == pieces_[b].frame && !pieces_[a].IsFloat() && !pieces_[b].IsFloat();
}

bool PiecePlaces::IsRightAbove(size_t upper, size_t lower) const {
  const Relation& above = AreInOneFrame(upper, lower) ? aboveInFrame_ : above_;
  return above.Has(upper, lower) && !above.HasBetween(upper, lower);
}

bool PiecePlaces::IsAboveAll(size_t upper) const {
  return areAlone_[upper] &&
         std::ranges::none_of(pieces_, [&](const OrderPiece& other) { return other.box.top > pieces_[upper].box.top; });
}

bool PiecePlaces::IsSurelyAbove(size_t upper, size_t lower) const {
  return IsInPartAbove(upper, lower) ||
         (areAlone_[lower] && (areAlone_[upper] || areFeet_[lower]) && aboveInFrame_.Has(upper, lower));
}

bool PiecePlaces::AreInRow(size_t a, size_t b) const {
  // With heights of 12 and 30 the tops must be less than 4 apart.
  const float hair = std::min(HeightOf(pieces_[a].box), HeightOf(pieces_[b].box)) / 3;
  return std::abs(pieces_[a].box.top - pieces_[b].box.top) < hair;
}

// Reads `bands_`, so it can't be used before FindBands is done.
bool PiecePlaces::IsNextInColumn(size_t upper, size_t lower) const {
  return aboveInFrame_.Has(upper, lower) && bands_[upper] == bands_[lower] &&
         ShareColumn(pieces_[upper].box, pieces_[lower].box) && !aboveInFrame_.HasBetween(upper, lower);
}

bool PiecePlaces::AreBeside(size_t a, size_t b) const { return host::AreBeside(pieces_[a].box, pieces_[b].box); }

double PiecePlaces::IsBandAbove(size_t upper, size_t lower) const {
  if (bands_[lower] != bands_[upper] + 1 || above_.Has(upper, lower) || !endsBand_[upper] || !beginsBand_[lower])
    return 0;
  // The lower piece passes this test itself, so the count is at least 1 and the division below is
  // valid. With three cards in the row, each gets a third.
  const auto isCard = [&](size_t piece) { return bands_[piece] == bands_[lower] && beginsBand_[piece]; };
  int cards = 0;
  for (size_t i = 0; i < pieces_.size(); ++i) cards += isCard(i);
  return 1.0 / cards;
}

double PiecePlaces::IsInRowAbove(size_t upper, size_t lower) const {
  constexpr double kFar = 0.2;
  // With three rows below each other, the first scores 1 over the second, but 0.2 over the third.
  return !higherRows_.Has(upper, lower) ? 0 : higherRows_.HasBetween(upper, lower) ? kFar : 1;
}

}  // namespace host
