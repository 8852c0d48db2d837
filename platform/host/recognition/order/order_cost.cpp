#include "platform/host/recognition/order/order_cost.h"

#include <algorithm>

namespace host {

namespace {

/// How much places say about names, values and labels; about running text they say 1.
constexpr double kOfLabels = 0.2;
/// What it costs to enter or leave a frame. A page seldom begins with one, but may end with one.
constexpr double kFrame = 1.5;

}  // namespace

const OrderCost::Term OrderCost::kBefore[] = {
    // A column is heard from its top. Neighbours say enough: long columns weigh no more than short ones.
    {2, &OrderCost::IsBelowInFrame},
    {0.3, &OrderCost::IsFarBelow},
    // A box may be heard before or behind the text around it, but rather where it stands.
    {1.2, &OrderCost::IsBelowFrame},
    // Where nothing stands beside anything, all is heard from top to bottom, whatever was painted when.
    {4, &OrderCost::IsSurelyBelow},
    // Columns are heard from the left.
    {3, &OrderCost::IsRightBeside},
    {24, &OrderCost::IsInColumnBehind},
    // A name in the margin is heard where its text is.
    {2, &OrderCost::IsBelowByName},
    // Forms are filled in row by row.
    {2.5, &OrderCost::IsInRowBelow},
    // Cards are heard row by row.
    {4, &OrderCost::IsCardBelow},
    // "Step 3" comes behind "Step 2", wherever they stand.
    {2, &OrderCost::CountsBack},
};

const OrderCost::Term OrderCost::kNext[] = {
    // Painting is right unless much speaks against it.
    {0.4, &OrderCost::IsPaintedElsewhere},
    // What stands in a frame is heard in one go.
    {kFrame, &OrderCost::CrossesFrame},
    // A column is heard down to its end.
    {0.7, &OrderCost::LeavesColumn},
    // A sentence is heard whole.
    {-3, &OrderCost::GoesOn},
    // A heading belongs right before its text.
    {-3, &OrderCost::Heads},
};

OrderCost::OrderCost(const OrderPage& page, const std::vector<OrderPiece>& pieces, const PiecePlaces& places,
                     const PieceTexts& texts, double trust)
    : page_(page),
      pieces_(pieces),
      count_(pieces.size()),
      places_(places),
      texts_(texts),
      trust_(trust),
      before_(count_ * count_),
      next_(count_ * count_) {
  for (size_t a = 0; a < count_; ++a)
    for (size_t b = 0; b < count_; ++b) {
      if (a == b) continue;
      before_[a * count_ + b] = static_cast<float>(Sum(kBefore, a, b));
      next_[a * count_ + b] = static_cast<float>(Sum(kNext, a, b));
    }
}

float OrderCost::OfNext(int piece, int next) const {
  if (next < 0) return 0;
  if (piece < 0) return pieces_[next].frame >= 0 ? static_cast<float>(kFrame) : 0;
  return next_[piece * count_ + next];
}

double OrderCost::Sum(std::span<const Term> terms, size_t a, size_t b) const {
  double sum = 0;
  for (const Term& term : terms) sum += term.weight * (this->*term.share)(a, b);
  return sum;
}

double OrderCost::IsBelowInFrame(size_t a, size_t b) const {
  return places_.AreInOneFrame(a, b) && places_.IsRightAbove(b, a);
}

double OrderCost::IsFarBelow(size_t a, size_t b) const { return places_.IsAbove(b, a) && !places_.IsRightAbove(b, a); }

double OrderCost::IsBelowFrame(size_t a, size_t b) const {
  constexpr double kOfFloats = 0.8;  // they stand where they had room
  if (places_.AreInOneFrame(a, b) || !places_.IsRightAbove(b, a)) return 0;
  return pieces_[a].IsFloat() || pieces_[b].IsFloat() ? kOfFloats : 1;
}

double OrderCost::IsSurelyBelow(size_t a, size_t b) const {
  constexpr double kFar = 0.2;
  if (!places_.IsSurelyAbove(b, a) && !places_.IsAboveAll(b)) return 0;
  return places_.IsRightAbove(b, a) || places_.IsInPartAbove(b, a) ? 1 : kFar;
}

double OrderCost::IsRightBeside(size_t a, size_t b) const {
  if (!places_.IsLeft(b, a) || !places_.AreBeside(a, b) || texts_.IsInMargin(a)) return 0;
  // A box beside the text may be heard before it or behind it.
  const double share = (pieces_[a].frame < 0) == (pieces_[b].frame < 0) ? 2 : 1;
  return share * Places(a, b) / (places_.CountBeside(a) + places_.CountBeside(b));
}

double OrderCost::IsInColumnBehind(size_t a, size_t b) const {
  if (!places_.IsLeft(b, a) || places_.AreBeside(a, b) || pieces_[a].hasField || pieces_[b].hasField ||
      texts_.IsInMargin(a) || texts_.IsInMargin(b))
    return 0;
  return Places(a, b) * LengthOf(a) * LengthOf(b);
}

double OrderCost::LengthOf(size_t piece) const {
  return pieces_[piece].lines.empty() ? 0.1 : pieces_[piece].lines.size() / static_cast<double>(page_.LineCount());
}

double OrderCost::Places(size_t a, size_t b) const {
  constexpr double kOfRows = 2;
  if ((pieces_[a].hasField && pieces_[b].hasField) || places_.AreInRow(a, b)) return kOfRows;
  return places_.HasBands() || (texts_.IsRunning(a) && texts_.IsRunning(b)) ? 1 : kOfLabels;
}

double OrderCost::IsBelowByName(size_t a, size_t b) const { return texts_.IsAboveByName(b, a); }

double OrderCost::IsInRowBelow(size_t a, size_t b) const { return places_.IsInRowAbove(b, a); }

double OrderCost::IsCardBelow(size_t a, size_t b) const { return places_.IsBandAbove(b, a); }

double OrderCost::CountsBack(size_t a, size_t b) const { return texts_.CountsOn(b, a); }

double OrderCost::IsPaintedElsewhere(size_t a, size_t b) const {
  // Many programs paint all pictures at once, before or behind the text.
  const auto isText = [](const OrderPiece& piece) { return piece.IsText(); };
  if (b == a + 1 || (b > a && std::none_of(pieces_.begin() + a + 1, pieces_.begin() + b, isText))) return 0;
  return isText(pieces_[a]) && isText(pieces_[b]) ? trust_ : 1;
}

double OrderCost::CrossesFrame(size_t a, size_t b) const {
  // Leaving a frame for a part below, such as the foot of the page, costs nothing: the text has ended there.
  return pieces_[a].frame != pieces_[b].frame && !places_.IsInPartAbove(a, b);
}

double OrderCost::LeavesColumn(size_t a, size_t b) const {
  if (!places_.HasNextInColumn(a) || pieces_[b].IsFloat() || places_.IsNextInColumn(a, b)) return 0;
  return texts_.IsRunning(a) ? 1 : kOfLabels;
}

double OrderCost::GoesOn(size_t a, size_t b) const { return texts_.GoesOn(a, b); }

double OrderCost::Heads(size_t a, size_t b) const {
  return texts_.Heads(a, texts_.TextBeside(b)) && (b == a + 1 || texts_.AreParted(a, b));
}

}  // namespace host
