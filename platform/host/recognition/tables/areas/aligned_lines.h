// Lines below each other whose texts may stand in columns, as the white between them shows.
#pragma once

#include <cstddef>

#include "platform/host/recognition/tables/chunks/chunk_lines.h"
#include "platform/host/recognition/tables/chunks/white_strips.h"

namespace host {

/// Whether this is a justified line with few words: all its gaps are as wide, which those between columns never are.
bool IsStretched(const ChunkLine& line, size_t fewestWords);

/// Whether the line goes on with the headings that stand in the line above it.
bool BeginsHeadings(const ChunkLine& above, const ChunkLine& line);

/// Successive lines whose white leaves at least one upright strip free between their text.
class AlignedLines {
 public:
  AlignedLines(size_t first, const ChunkLine& line);

  /// Adds the line. Returns false when it cannot belong to the same columns.
  bool Add(size_t number, const ChunkLine& line);
  /// Whether a line with one chunk stands in one column.
  bool IsInColumn(const ChunkLine& line) const { return white_.With(line).Count() >= white_.Count(); }
  /// Whether the line is a part of a long cell beside the names of the rows. Other text may stand outside the columns.
  bool GoesOnBesideNames(const ChunkLine& line) const;
  /// Whether the line is text across the whole width. One of its blanks may lie between the columns, but is far
  /// narrower than the white there.
  bool IsCrossedBy(const ChunkLine& line) const;

  size_t First() const { return first_; }
  size_t Last() const { return last_; }
  int Rows() const { return rows_; }

 private:
  size_t first_;
  size_t last_;
  int rows_;
  double size_;
  WhiteStrips white_;
  FloatRect box_;
};

}  // namespace host
