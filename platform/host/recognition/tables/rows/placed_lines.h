// The lines of an area with each chunk placed in the area's columns, and the rules that run through it.
#pragma once

#include <deque>
#include <optional>
#include <vector>

#include "platform/host/recognition/tables/chunks/table_area.h"
#include "platform/host/recognition/tables/chunks/table_columns.h"

namespace host {

/// A chunk and the columns that it stands over.
struct Placed {
  const TextChunk* chunk;
  int first;
  int last;
};

class PlacedLines {
 public:
  /// The area and the rules must outlive this.
  PlacedLines(const TableArea& area, const TableRules& rules);
  PlacedLines(const PlacedLines&) = delete;

  const TableArea& Area() const { return area_; }
  int Columns() const { return static_cast<int>(columns_.size()); }
  const TableColumn& Column(int column) const { return columns_[column]; }
  double Middle(int column) const { return (columns_[column].left + columns_[column].right) / 2; }

  int Lines() const { return static_cast<int>(area_.lines.size()); }
  const ChunkLine& Line(int line) const { return area_.lines[line]; }
  /// The distance from the line above, between baselines.
  double Distance(int line) const { return Line(line - 1).baseline - Line(line).baseline; }
  /// The texts of each line, from left to right. Empty when the columns are too few or too many for a table.
  const std::vector<std::vector<Placed>>& Chunks() const { return placed_; }
  const std::vector<Placed>& Chunks(int line) const { return placed_[line]; }

  /// Joins the words of justified lines in the same column: they may stand so far apart that each is a chunk.
  void JoinWords();

  /// Counts places without text, texts that share theirs with another one, and entries of another kind than most of
  /// their column. The count is the lowest where lines and columns are read as they are meant.
  int Disorder() const;

  /// Whether the table consists of labels, each with its value beside it. Such a table has no head. It must have at
  /// least `fewest` labels.
  bool HasLabels(int fewest = 3) const;

  const std::vector<TableRule>& Horizontal() const { return horizontal_; }
  const std::vector<TableRule>& Vertical() const { return vertical_; }
  /// The width of the widest rule between the line and the next one that runs along all columns: 0 where only a ground
  /// ends, nothing without one.
  std::optional<double> RuleWidthBelow(int line) const { return RuleWidthBetween(line, line + 1, 0, Columns() - 1); }
  bool HasRuleBelow(int line, int first, int last) const { return HasRuleBetween(line, line + 1, first, last); }
  bool HasRuleBelow(int line) const { return RuleWidthBelow(line).has_value(); }
  /// Whether a rule runs along the columns from `first` to `last` anywhere between two lines, which may have others
  /// between them.
  bool HasRuleBetween(int above, int below, int first, int last) const {
    return RuleWidthBetween(above, below, first, last).has_value();
  }
  /// Whether a rule that was drawn in one piece runs below the line along all columns.
  bool HasWholeRuleBelow(int line) const;
  bool HasRuleInside() const;
  /// Whether the text is centred between the rules around the table, but in no column. Such a heading stands over all
  /// columns.
  bool IsInMiddle(const Placed& placed) const;

  /// The colour behind the first and the last text of the line; 0 where these differ, as values may, and without one.
  uint64_t GroundOf(int line) const;

  /// The width from where the text begins to the next column.
  double RoomOf(const Placed& placed) const;
  /// Whether the text below would have had no room behind the one above it in the column.
  bool IsWrapped(const TextChunk& above, const TextChunk& below, int column, double size) const {
    return host::IsWrapped(above, below, columns_[column].right - columns_[column].left, size);
  }

 private:
  /// Places the texts of a spreadsheet, whose columns are known.
  void PlaceCells();
  /// Places the text of one cell of a spreadsheet. `next` is the first column behind the cell before.
  Placed PlaceCell(const TextChunk& chunk, int next) const;
  void PlaceIn(const std::vector<TableColumn>& columns);
  /// Makes one column of check boxes and the words behind them, where a short head stands over the boxes alone. Where
  /// the words have a head, too, the boxes stay a column of their own.
  void JoinCheckBoxes();
  /// Counts the texts that begin in the same column as the one before them in their line.
  int CountShared() const;
  Placed Place(const TextChunk& chunk, double size) const;
  std::optional<double> RuleWidthBetween(int above, int below, int first, int last) const;
  /// Whether the rule runs along the columns from `first` to `last`, between the height `top` and the line `below`.
  bool RunsBetween(const TableRule& rule, double top, int below, int first, int last) const;

  const TableArea& area_;
  const TableRules& rules_;
  std::vector<TableRule> horizontal_;
  std::vector<TableRule> vertical_;
  std::vector<TableColumn> columns_;
  std::vector<std::vector<Placed>> placed_;
  std::deque<TextChunk> joined_;
};

}  // namespace host
