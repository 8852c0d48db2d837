// What the texts of a page's pieces say about their order: where sentences run, and what heads what.
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "platform/host/recognition/order/order_page.h"
#include "platform/host/recognition/order/order_piece.h"
#include "platform/host/recognition/order/piece_places.h"

namespace host {

class PieceTexts {
 public:
  /// All arguments must outlive this.
  PieceTexts(const OrderPage& page, const std::vector<OrderPiece>& pieces, const PiecePlaces& places);

  /// Whether the piece is running text, or heads such text. All others are names, values, cells or labels.
  bool IsRunning(size_t piece) const { return isRunning_[piece]; }
  /// Whether the first piece is a heading right above the text.
  bool Heads(size_t heading, size_t text) const;
  /// Whether more than notes beside them was painted between the two.
  bool AreParted(size_t heading, size_t text) const;
  /// Whether the piece is a name or a comment beside the only column.
  bool IsInMargin(size_t piece) const { return besides_[piece] != piece; }
  /// Returns the text that a note in the margin stands beside. Any other piece stands for itself.
  size_t TextBeside(size_t piece) const { return besides_[piece]; }
  /// Whether one of them is a name in the margin, and the text beside it stands right above or below the other.
  bool IsAboveByName(size_t upper, size_t lower) const;
  /// Whether the next piece counts on, like "Step 3" after "Step 2", and no other texts have these numbers.
  bool CountsOn(size_t piece, size_t next) const;
  /// Returns how surely a sentence goes on from the one to the other. Right below counts for more.
  double GoesOn(size_t piece, size_t next) const;

 private:
  /// The words before a number, and the number; 0 without one.
  using Numbered = std::pair<std::u16string, int>;

  static Numbered NumberOf(const std::u16string& text);
  /// Whether the piece has several lines with sentences.
  bool HasSentences(const OrderPiece& piece) const;
  /// Whether a sentence goes on from the one piece to the other, as in columns that were painted in turns. Its next
  /// word had no room left in the last line then.
  bool RunsOn(const OrderPiece& above, const OrderPiece& below) const;

  void FindNotes();

  const OrderPage& page_;
  const std::vector<OrderPiece>& pieces_;
  const PiecePlaces& places_;
  std::vector<char> isRunning_;
  std::vector<size_t> besides_;
  Relation byName_;
  std::vector<Numbered> numbers_;
};

}  // namespace host
