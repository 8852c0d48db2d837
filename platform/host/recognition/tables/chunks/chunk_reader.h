// Reads the texts of a page as lines of chunks.
#pragma once

#include <span>
#include <string>
#include <vector>

#include "platform/host/recognition/tables/chunks/chunk_lines.h"

namespace host {

class ChunkReader {
 public:
  /// Both must outlive this.
  ChunkReader(const PagePieces& page, const TableRules& rules) : page_(page), rules_(rules) {}

  /// The pieces `texts` from top to bottom. Upright rules divide too.
  std::vector<ChunkLine> Lines(const std::vector<int>& texts) const;
  /// Some texts of one line, whatever stands between them.
  TextChunk Chunk(std::span<const int> texts) const;

 private:
  ChunkLine MakeLine(std::vector<int> texts) const;
  /// Is the gap between them wider than between words?
  bool EndsBefore(const TextChunk& chunk, const TextPiece& next) const;
  /// In a table that somebody frames, the dots that fill the line up to the next column are no part of the text's
  /// width.
  bool LeadsTo(const TextPiece& next, TextChunk* chunk) const;
  double WidestSpace(const TextChunk& chunk, const TextPiece& next) const;
  void AddText(int text, TextChunk* chunk) const;
  /// Sets what only all texts of the chunk tell.
  void Finish(TextChunk* chunk) const;
  double FirstWordOf(const TextChunk& chunk) const;
  const TextPiece& LongestOf(const std::vector<int>& texts) const;
  bool EndsInFullStop(const TextChunk& chunk) const;
  bool HasSignBetween(double end, const TextPiece& next) const;
  std::vector<std::u16string> Words(const TextChunk& chunk) const;

  const PagePieces& page_;
  const TableRules& rules_;
};

}  // namespace host
