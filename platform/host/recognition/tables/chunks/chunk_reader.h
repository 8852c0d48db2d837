// Reads the texts of a page as lines of chunks.
#pragma once

#include <span>
#include <string>
#include <vector>

#include "platform/host/recognition/tables/chunks/chunk_lines.h"

namespace host {

class ChunkReader {
 public:
  /// The page and the rules must outlive this.
  ChunkReader(const PagePieces& page, const TableRules& rules) : page_(page), rules_(rules) {}

  /// Returns the lines of the pieces `texts`, from top to bottom. Upright rules divide them into chunks, too.
  std::vector<ChunkLine> Lines(const std::vector<int>& texts) const;
  /// The two halves of `Lines`. What the words of a chunk say takes longest to find out, and not all need it.
  std::vector<ChunkLine> PartedLines(const std::vector<int>& texts) const;
  void ReadWords(ChunkLine* line) const;
  /// Returns one chunk of some texts of a line, whatever stands between them.
  TextChunk Chunk(std::span<const int> texts) const;

 private:
  ChunkLine PartedLine(std::vector<int> texts) const;
  /// Whether the gap between the two is wider than between words.
  bool EndsBefore(const TextChunk& chunk, const TextPiece& next) const;
  /// Whether dots at the end of the chunk lead to the next text, which begins a column. The chunk then ends at its last
  /// word, for the dots are no part of its width. Only tables that somebody frames are read so.
  bool LeadsTo(const TextPiece& next, TextChunk* chunk) const;
  double WidestSpace(const TextChunk& chunk, const TextPiece& next) const;
  void AddText(int text, TextChunk* chunk) const;
  /// Sets those members that depend on all texts of the chunk.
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
