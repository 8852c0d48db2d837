// What the order of painting says about that of reading. Most programs paint a page as it is read; layout programs,
// office suites and browsers paint frames and corrections whenever they were made.
#pragma once

#include <vector>

#include "platform/host/recognition/order/order_page.h"
#include "platform/host/recognition/order/order_piece.h"
#include "platform/host/recognition/order/piece_places.h"
#include "platform/host/recognition/order/piece_texts.h"

namespace host {

class Painting {
 public:
  /// The pieces go in the order of painting. All must outlive this.
  Painting(const OrderPage& page, const std::vector<OrderPiece>& pieces, const PiecePlaces& places,
           const PieceTexts& texts);

  /// Was something painted plainly behind what is heard after it, for one of the reasons below?
  bool IsOutOfTurn() const;
  /// From 1 to 4: how much more than usual a move must pay, because hardly anything on the page contradicts its
  /// painting.
  double Trust() const;

 private:
  /// Forms are filled in row by row, and a label may have been added to them at any time.
  bool HasLateLabel() const;
  /// Newsletters have several stories, each with its heading. They were laid out one by one, or around a box.
  bool HasLateStory() const;
  /// Manuals name what a text is about in the margin beside it. Slides number their drawings there.
  bool HasLateName() const;
  /// Letterheads, titles and boxes across the page may have been laid out last.
  bool HasLateRow() const;

  /// Half of the page contradicts the rest: the labels of a drawing are best heard as they were painted.
  bool IsDrawing() const;
  bool HasStories() const;
  /// Text runs side by side. A box beside the only column is none.
  bool HasColumns() const;
  /// A picture, or more than a label.
  bool IsLong(size_t piece) const;
  /// Values may be painted behind all names.
  bool IsValue(size_t piece) const;
  /// Pictures behind a text and what stands at the foot of the page are often painted first, and tell nothing.
  bool IsGround(size_t piece) const;
  /// How many pieces were painted behind others that are heard after them. `isPlain` says for the later and the earlier
  /// one, and whether the one stands above the other, if that counts.
  template <typename IsPlain>
  size_t CountLate(IsPlain isPlain) const;

  const OrderPage& page_;
  const std::vector<OrderPiece>& pieces_;
  const PiecePlaces& places_;
  const PieceTexts& texts_;
  /// Letterheads and slides have only short lines.
  bool hasText_ = false;
};

}  // namespace host
