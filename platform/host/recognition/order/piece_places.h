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
  /// Both arguments must outlive this.
  PiecePlaces(const OrderPage& page, const std::vector<OrderPiece>& pieces);

  bool IsAbove(size_t upper, size_t lower) const { return above_.Has(upper, lower); }
  /// Whether the upper piece is above the lower one with nothing between them. For two pieces in one frame, only what
  /// stands there counts.
  bool IsRightAbove(size_t upper, size_t lower) const;
  /// Whether the piece is the highest of all, with nothing beside it: the title, or the head of the page.
  bool IsAboveAll(size_t upper) const;
  /// Whether the upper piece is above the lower one, and nothing stands beside them.
  bool IsSurelyAbove(size_t upper, size_t lower) const;
  /// Whether white across the whole page is between the two. Columns may go on below such white, and aren't parted
  /// then.
  bool IsInPartAbove(size_t upper, size_t lower) const;
  /// Whether both begin at one height.
  bool AreInRow(size_t a, size_t b) const;
  /// Whether the lower piece follows right below the upper one, in one column of one frame.
  bool IsNextInColumn(size_t upper, size_t lower) const;
  /// Whether something else follows in its column.
  bool HasNextInColumn(size_t upper) const { return hasNext_[upper]; }
  /// Whether the one is on the left of the other, with nothing between them that stands across both.
  bool IsLeft(size_t left, size_t right) const { return left_.Has(left, right); }
  /// Whether both stand at about one height.
  bool AreBeside(size_t a, size_t b) const;
  /// Returns how many pieces stand on the left or on the right of it.
  int CountBeside(size_t piece) const { return countsBeside_[piece]; }
  /// Whether both stand in one frame. A picture that floats within the text is in none.
  bool AreInOneFrame(size_t a, size_t b) const;
  /// Whether the page has cards in rows: several columns begin anew at one height, with white above.
  bool HasBands() const { return hasBands_; }
  /// Returns 0 unless the one ends a row of cards and the other begins the next row: then 1, shared out among the cards
  /// of that row.
  double IsBandAbove(size_t upper, size_t lower) const;
  /// Returns how much the one stands in a row of a form above the other: 1 for the row right above, less for others.
  double IsInRowAbove(size_t upper, size_t lower) const;

 private:
  /// Finds the parts of the page between which there is white across the whole page.
  void FindParts();
  void FindAbove();
  /// Whether nothing stands beside the piece.
  bool IsAlone(const OrderPiece& piece) const;
  /// Whether several columns end right above the piece, or begin below it.
  bool SpansColumns(const OrderPiece& piece, bool areAbove) const;
  /// Whether the piece belongs to all that stands below it.
  bool IsTitle(const OrderPiece& piece) const;
  /// Whether the piece is heard behind all that stands above it.
  bool IsFoot(const OrderPiece& piece) const;
  FloatRect AcrossPage(const OrderPiece& piece) const;
  void FindLeft();
  void FindBands();
  bool BeginsCard(const OrderPiece& piece) const;

  const OrderPage& page_;
  const std::vector<OrderPiece>& pieces_;
  Relation above_;
  /// Like `above_`, but only between pieces in one frame.
  Relation aboveInFrame_;
  Relation left_;
  /// Pairs of form rows, the first of which is higher.
  Relation higherRows_;
  std::vector<int> parts_;
  /// For each part whether it has columns.
  std::vector<char> hasColumns_;
  std::vector<char> areAlone_;
  std::vector<char> areFeet_;
  std::vector<char> hasNext_;
  std::vector<int> countsBeside_;
  /// For each piece how many rows of cards begin above it or with it.
  std::vector<int> bands_;
  std::vector<char> beginsBand_;
  std::vector<char> endsBand_;
  bool hasBands_ = false;
};

}  // namespace host
