// What a line of a table tells of the row that it stands in.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/rows/placed_lines.h"

namespace host {

/// Numbers, or signs such as ticks and dashes: no cell holds two of them.
bool AreNumbers(const TextChunk& upper, const TextChunk& lower);

class RowLines {
 public:
  /// The table must outlive this.
  RowLines(const PlacedLines& table, int headLines);

  bool IsWrappedIn(int column, const TextChunk& above, const TextChunk& below, double size) const;
  /// A row has a head or several entries.
  bool MayBeginRow(int line) const { return table_.Chunks(line).front().first == 0 || table_.Chunks(line).size() > 1; }
  /// Had no text of the line above, if it has one below it here, room for more?
  bool IsWrapped(int line) const;
  /// Each column has an entry, and none of them goes on with a small letter.
  bool IsWholeRow(int line) const;
  /// Was all of it painted behind all that stands above?
  bool IsLater(int line) const { return isLater_[line]; }
  /// Was it painted behind the line above, with an entry in each column, too? Then it is a row of its own, unless each
  /// of them goes on: people end the lines of long ones themselves.
  bool IsPaintedAsRow(int line) const;
  /// Of two lines with an entry in each column: does the name of the row go on in the lower one, or a sentence that had
  /// no room above?
  bool IsWithinText(int line) const;
  /// Does it begin with a number of its own, or name fields below those of the row that begins with `first`? Then it is
  /// no further line of that, however full the one above is.
  bool NamesNextRow(int first, int line) const;
  /// Does a cell of the row that begins with `first` go on in the line? Then it was painted on there before the next
  /// cell began beside it. Some programs paint column by column, which shows as no row begins behind another one.
  bool IsPaintedOn(int first, int line) const;
  /// Has the line nothing in the columns of the text?
  bool IsFree(const Placed& placed, int line) const;
  /// The one above a line of lowered letters, as in the names of TeX; else the line itself.
  int FindLineOf(int line) const;
  /// From the line above.
  double DistanceOf(int line) const { return table_.Line(FindLineOf(line - 1)).baseline - table_.Line(line).baseline; }

 private:
  /// Does a small letter say that an entry goes on? Not in a column where none begins with a capital.
  bool TellsByCapitals(int column) const;
  /// Those whose names begin with a number, when each is followed by the next one.
  std::vector<bool> FindNumberedLines() const;
  /// Has it an entry in each column, painted behind the line above, which has one in each, too?
  bool IsPaintedLater(int line) const;
  /// People write several rows into one cell. Does a name begin in the line that would have had room above, with an
  /// entry in each column, or one with a number right below another one?
  bool HasNextEntry(int line) const;

  const PlacedLines& table_;
  const int headLines_;
  // By line.
  const std::vector<bool> isLater_;
  const std::vector<bool> isNumbered_;
  std::vector<double> widths_;  // by column
};

}  // namespace host
