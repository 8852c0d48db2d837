// How much a reader minds an order of the pieces of a page. Everything that speaks for or against an order is a row in
// one of two tables: what it costs to hear one piece anywhere before another, and to hear one right behind another. No
// rule moves anything by itself, so none needs exceptions for the others.
#pragma once

#include <cstddef>
#include <span>
#include <vector>

#include "platform/host/recognition/order/order_page.h"
#include "platform/host/recognition/order/order_piece.h"
#include "platform/host/recognition/order/piece_places.h"
#include "platform/host/recognition/order/piece_texts.h"

namespace host {

class OrderCost {
 public:
  /// The pieces go in the order of painting, and `trust` says how much to believe that. All arguments must outlive
  /// this.
  OrderCost(const OrderPage& page, const std::vector<OrderPiece>& pieces, const PiecePlaces& places,
            const PieceTexts& texts, double trust);

  /// Returns what it costs to hear the piece anywhere before the later one.
  float OfBefore(int piece, int later) const { return before_[piece * count_ + later]; }
  /// Returns what it costs to hear `next` right behind the piece. -1 stands for the beginning of the page and for its
  /// end.
  float OfNext(int piece, int next) const;

 private:
  /// Something that a reader minds, and how much. `share` returns how much of it holds for two pieces.
  struct Term {
    double weight;
    double (OrderCost::*share)(size_t a, size_t b) const;
  };
  static const Term kBefore[];
  static const Term kNext[];

  double Sum(std::span<const Term> terms, size_t a, size_t b) const;

  double IsBelowInFrame(size_t a, size_t b) const;
  double IsFarBelow(size_t a, size_t b) const;
  double IsBelowFrame(size_t a, size_t b) const;
  double IsSurelyBelow(size_t a, size_t b) const;
  double IsRightBeside(size_t a, size_t b) const;
  double IsInColumnBehind(size_t a, size_t b) const;
  double IsBelowByName(size_t a, size_t b) const;
  double IsInRowBelow(size_t a, size_t b) const;
  double IsCardBelow(size_t a, size_t b) const;
  double CountsBack(size_t a, size_t b) const;

  double IsPaintedElsewhere(size_t a, size_t b) const;
  double CrossesFrame(size_t a, size_t b) const;
  double LeavesColumn(size_t a, size_t b) const;
  double GoesOn(size_t a, size_t b) const;
  double Heads(size_t a, size_t b) const;

  /// Returns the lines of the piece as a share of all lines.
  double LengthOf(size_t piece) const;
  /// Returns how much the places of the two pieces say. That is less where no text runs.
  double Places(size_t a, size_t b) const;

  const OrderPage& page_;
  const std::vector<OrderPiece>& pieces_;
  const size_t count_;
  const PiecePlaces& places_;
  const PieceTexts& texts_;
  const double trust_;
  std::vector<float> before_;
  std::vector<float> next_;
};

}  // namespace host
