// What a line of a table tells of the row that it stands in.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/rows/placed_lines.h"

namespace host {

/// Whether both texts are numbers, or signs such as ticks and dashes. No cell holds two of them.
bool AreNumbers(const TextChunk& upper, const TextChunk& lower);

class RowLines {
 public:
  /// The table must outlive this.
  RowLines(const PlacedLines& table, int headLines);

  bool IsWrappedIn(int column, const TextChunk& above, const TextChunk& below, double size) const;
  /// Whether the line has the name of a row, or several entries.
  bool MayBeginRow(int line) const { return table_.Chunks(line).front().first == 0 || table_.Chunks(line).size() > 1; }
  /// Whether each text that has one right above it in its column would have had no room there.
  bool IsWrapped(int line) const;
  /// Whether each column has an entry in the line, and none of them goes on with a small letter.
  bool IsWholeRow(int line) const;
  /// Whether the whole line was painted behind all that stands above it.
  bool IsLater(int line) const { return isLater_[line]; }
  /// Whether the painting tells that the line is a row of its own: it was painted behind the line above, and both have
  /// an entry in each column. It is none if all its entries go on from above, for people end the lines of long entries
  /// themselves.
  bool IsPaintedAsRow(int line) const;
  /// Whether the line goes on with the name of the row above it, or with a sentence that had no room there, though both
  /// lines have an entry in each column.
  bool IsWithinText(int line) const;
  /// Whether the line begins with a number of its own, or names fields below those of the row that begins with `first`.
  /// It begins the next row then, however full the line above is.
  bool NamesNextRow(int first, int line) const;
  /// Whether a cell of the row that begins with `first` goes on in the line: it was painted on there before the next
  /// cell of the row began. That tells nothing where a program paints column by column, so some rows must have been
  /// painted behind others.
  bool IsPaintedOn(int first, int line) const;
  /// Whether the line has no text in the columns of this one.
  bool IsFree(const Placed& placed, int line) const;
  /// Returns the line above if the line holds only lowered letters of it, as in the names of TeX; else the line itself.
  int FindLineOf(int line) const;
  /// The distance from the line above, whose lowered letters don't count.
  double DistanceOf(int line) const { return table_.Line(FindLineOf(line - 1)).baseline - table_.Line(line).baseline; }

 private:
  /// Whether a small letter tells that an entry of the column goes on. It does if some entry there begins with a
  /// capital.
  bool TellsByCapitals(int column) const;
  /// Tells for each line whether its name begins with a number. No line has one unless each number follows the one
  /// before.
  std::vector<bool> FindNumberedLines() const;
  /// Whether the line was painted behind all that stands above it, and both it and the line above have an entry in each
  /// column.
  bool IsPaintedLater(int line) const;
  /// Whether the line begins another one of several rows that people wrote into the same cells. Its name would have had
  /// room above, with an entry in each column, or has a number beside it that stands right below another one.
  bool HasNextEntry(int line) const;

  const PlacedLines& table_;
  const int headLines_;
  // By line.
  const std::vector<bool> isLater_;
  const std::vector<bool> isNumbered_;
  std::vector<double> widths_;  // by column
};

}  // namespace host
