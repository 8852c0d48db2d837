// How the pieces of a page stand to each other: what is above, what is beside, and where a page begins anew below what
// stands side by side.
#pragma once

#include <vector>

#include "platform/host/recognition/order/order_page.h"
#include "platform/host/recognition/order/order_piece.h"
#include "platform/host/recognition/order/relation.h"

namespace host {

class PiecePlaces {
 public:
  /// Both must outlive this.
  PiecePlaces(const OrderPage& page, const std::vector<OrderPiece>& pieces);

  bool IsAbove(size_t upper, size_t lower) const { return above_.Has(upper, lower); }
  /// With nothing between them. Of two in one frame only what is there counts.
  bool IsRightAbove(size_t upper, size_t lower) const;
  /// It is the highest of all, with nothing beside it: the title, or the head of the page.
  bool IsAboveAll(size_t upper) const;
  /// Nothing stands beside the two.
  bool IsSurelyAbove(size_t upper, size_t lower) const;
  /// White across the whole page is between them. Columns may go on below such white, but nothing else does.
  bool IsInPartAbove(size_t upper, size_t lower) const;
  /// Both begin at one height.
  bool AreInRow(size_t a, size_t b) const;
  /// Right above it, for two in one column of one frame.
  bool IsNextInColumn(size_t upper, size_t lower) const;
  /// Does something else follow in its column?
  bool HasNextInColumn(size_t upper) const { return hasNext_[upper]; }
  /// On the left, with nothing between them that stands across both.
  bool IsLeft(size_t left, size_t right) const { return left_.Has(left, right); }
  /// At one height by and large.
  bool AreBeside(size_t a, size_t b) const;
  /// How many pieces stand on the left or on the right of it.
  int CountBeside(size_t piece) const { return countsBeside_[piece]; }
  /// Neither is a picture that floats within the text.
  bool AreInOneFrame(size_t a, size_t b) const;
  /// Several columns that begin anew at one height, with white above, are cards in a row, and no columns that go on.
  bool HasBands() const { return hasBands_; }
  /// The one ends a row of cards, and the other begins the next: shared out among the cards of that.
  double IsBandAbove(size_t upper, size_t lower) const;
  /// Both are labels with fields, and the first one stands in a row above: rather in the next one.
  double IsInRowAbove(size_t upper, size_t lower) const;

 private:
  /// White across the whole page parts it.
  void FindParts();
  void FindAbove();
  /// Nothing stands beside it.
  bool IsAlone(const OrderPiece& piece) const;
  /// Do several columns end right above it, or begin below it?
  bool SpansColumns(const OrderPiece& piece, bool areAbove) const;
  /// It belongs to all that stands below it.
  bool IsTitle(const OrderPiece& piece) const;
  /// It is heard behind all that stands above it.
  bool IsFoot(const OrderPiece& piece) const;
  FloatRect AcrossPage(const OrderPiece& piece) const;
  void FindLeft();
  void FindBands();
  bool BeginsCard(const OrderPiece& piece) const;

  const OrderPage& page_;
  const std::vector<OrderPiece>& pieces_;
  Relation above_;
  /// Only those in one frame.
  Relation aboveInFrame_;
  Relation left_;
  /// Labels of fields only.
  Relation higherRows_;
  std::vector<int> parts_;
  /// Of each part.
  std::vector<char> hasColumns_;
  std::vector<char> areAlone_;
  std::vector<char> areFeet_;
  std::vector<char> hasNext_;
  std::vector<int> countsBeside_;
  /// How many rows of cards begin above the piece or with it.
  std::vector<int> bands_;
  std::vector<char> beginsBand_;
  std::vector<char> endsBand_;
  bool hasBands_ = false;
};

}  // namespace host
