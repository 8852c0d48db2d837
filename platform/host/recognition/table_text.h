// The text of a table, or of what may be one, by lines. A line is divided where the gap is wider than between words.
#pragma once

#include <vector>

#include "platform/host/recognition/table_rules.h"

namespace host {

struct TextChunk {
  FloatRect box;
  /// Indexes into the pieces of the page, from left to right.
  std::vector<int> texts;
  int letters = 0;
  int digits = 0;
  /// Its digits read as one number; nothing sensible for more than nine.
  int number = 0;
  double firstWord = 0;
  // Both false for digits, signs and scripts without capitals.
  bool startsWithCapital = false;
  bool startsSmall = false;
  bool isBold = false;
  bool isFixed = false;
  /// Dots lead to the next one.
  bool endsInLeader = false;
  /// An upright rule parts it from the one before.
  bool isParted = false;
  /// Part of a column of running text.
  bool isProse = false;

  double Width() const { return box.right - box.left; }
};

struct ChunkLine {
  double baseline = 0;
  double size = 0;
  double top = 0;
  double bottom = 0;
  /// From left to right; never empty.
  std::vector<TextChunk> chunks;
};

class TableTexts {
 public:
  /// Both must outlive this.
  TableTexts(const PagePieces& page, const TableRules& rules) : page_(page), rules_(rules) {}

  /// The pieces `texts` from top to bottom. Upright rules divide too.
  std::vector<ChunkLine> Lines(std::vector<int> texts) const;

 private:
  ChunkLine MakeLine(std::vector<int> texts) const;
  bool EndsInFullStop(const TextChunk& chunk) const;

  const PagePieces& page_;
  const TableRules& rules_;
};

}  // namespace host
