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
  /// All must outlive this.
  PieceTexts(const OrderPage& page, const std::vector<OrderPiece>& pieces, const PiecePlaces& places);

  /// Text runs there, or it heads such text. All else are names, values, cells or labels.
  bool IsRunning(size_t piece) const { return isRunning_[piece]; }
  /// A heading right above its text.
  bool Heads(size_t heading, size_t text) const;
  /// Was more painted between the two than notes beside them?
  bool AreParted(size_t heading, size_t text) const;
  /// A name or a comment beside the only column.
  bool IsInMargin(size_t piece) const { return besides_[piece] != piece; }
  /// What such a note stands beside; all else stands for itself.
  size_t TextBeside(size_t piece) const { return besides_[piece]; }
  /// One is a name in the margin, and the text beside it stands right above or below the other.
  bool IsAboveByName(size_t upper, size_t lower) const;
  /// "Step 2" and "Step 3", and no other texts with these.
  bool CountsOn(size_t piece, size_t next) const;
  /// How many sentences go on from the one to the other: right below counts for more.
  double GoesOn(size_t piece, size_t next) const;

 private:
  /// The words before a number, and the number; 0 without one.
  using Numbered = std::pair<std::u16string, int>;

  static Numbered NumberOf(const std::u16string& text);
  /// Several lines with sentences.
  bool HasSentences(const OrderPiece& piece) const;
  /// Lines of two columns that were painted in turns: the sentence goes on right below, and its next word had no room
  /// left in the line.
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
