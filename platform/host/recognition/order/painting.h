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
  /// The pieces go in the order of painting. All arguments must outlive this.
  Painting(const OrderPage& page, const std::vector<OrderPiece>& pieces, const PiecePlaces& places,
           const PieceTexts& texts);

  /// Whether something was plainly painted behind what is heard after it, for one of the reasons below.
  bool IsOutOfTurn() const;
  /// Returns how much more than usual a move must pay, from 1 to 4. It is 4 where nothing on the page contradicts its
  /// painting.
  double Trust() const;

 private:
  /// Whether a label was painted late. Forms are filled in row by row, and labels may have been added at any time.
  bool HasLateLabel() const;
  /// Whether a story was painted late. Newsletters have several, each with its heading, which were laid out one by one
  /// or around a box.
  bool HasLateStory() const;
  /// Whether a name in the margin was painted late. Manuals name there what the text beside it is about, and slides
  /// number their drawings there.
  bool HasLateName() const;
  /// Whether a row across the page was painted late, such as a letterhead, a title or a box that was laid out last.
  bool HasLateRow() const;

  /// Whether half of the pieces were painted late. The page is a drawing then, whose labels are best heard as they were
  /// painted.
  bool IsDrawing() const;
  bool HasStories() const;
  /// Whether texts run side by side. A box beside the only column doesn't count.
  bool HasColumns() const;
  /// Whether the piece is a picture, or has a line that is longer than a label.
  bool IsLong(size_t piece) const;
  /// Whether the piece is a value beside an earlier name. Values may be painted behind all names.
  bool IsValue(size_t piece) const;
  /// Whether the piece is a picture behind a text, or stands at the foot of the page. Such pieces are often painted
  /// first, which tells nothing.
  bool IsGround(size_t piece) const;
  /// Counts the pieces that were painted behind others that are heard after them. `isPlain` decides for the later and
  /// the earlier piece whether this counts; it also learns whether the later one stands above the other.
  template <typename IsPlain>
  size_t CountLate(IsPlain isPlain) const;

  const OrderPage& page_;
  const std::vector<OrderPiece>& pieces_;
  const PiecePlaces& places_;
  const PieceTexts& texts_;
  /// Whether the page has a line of some length. Letterheads and slides have only short ones.
  bool hasText_ = false;
};

}  // namespace host
