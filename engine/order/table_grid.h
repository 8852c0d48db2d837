// Which cell of which table a part of a page belongs to.
#pragma once

#include <compare>
#include <optional>
#include <vector>

#include "engine/order/content_piece.h"
#include "engine/table/open_columns.h"
#include "engine/table/table_model.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// The rows and columns of a tagged table as one page has them. A column that says nothing there is where the pages
/// beside have it. Holds as long as structure and content stay as they are.
class TableGrid {
 public:
  using Node = ITagTree::Node;

  TableGrid(QPD_Document* document, QPD_Page* page, const Node& table);

  /// That of the innermost table whose columns the area stands in, among its rows or no further from them than they are
  /// from each other. Without a value elsewhere.
  static std::optional<TableGrid> FindAround(QPD_Document* document, QPD_Page* page, const FloatRect& area);
  /// The same for content that begins with the object. It may stand further out than all that is left of its column.
  static std::optional<TableGrid> FindAround(CTagTree& tree, const PageObjectLocation& object, const FloatRect& area);

  const Node& GetTable() const { return table_; }

  /// That which the area stands beside; empty without one.
  Node FindRow(const FloatRect& area) const;
  /// The nearest cell of the row that the area stands beside. Beside none, an empty cell that reaches over several
  /// rows, or one of a row that has nothing left to stand beside; else empty.
  Node FindCell(const FloatRect& area) const;
  /// Either may be empty: the table ends there, and not with its page.
  struct RowsAround {
    Node above;
    Node below;
    /// Nothing of the table stands beyond. What is there may be its title or a note.
    bool areAtEnd = false;
  };
  /// Those that a row of what is in the area would stand between.
  RowsAround FindRowsAround(const FloatRect& area) const;
  /// All of its columns stand at the left or right of the area: the table goes on in the next column of the page.
  bool HasColumnsBeside(const FloatRect& area) const;
  /// For words of the cell: the one of its row whose column they stand in. It may be the cell itself.
  Node FindCellOfWords(const Node& cell, const FloatRect& words) const;
  bool IsEmptyHere(const Node& cell) const;
  /// Content that comes back may show where columns are that have nothing left.
  void LearnColumns(const ContentPieces& pieces);

  struct ColumnPlace {
    int column;
    /// False for what stands beside the column.
    bool isInside;
  };
  /// The nearest one.
  ColumnPlace FindColumn(const FloatRect& area) const;

 private:
  struct Cell {
    Node element;
    CellSpan span;
    /// Around what it says on the page.
    FloatRect content;
  };
  struct Row {
    Node element;
    /// Also those that reach into it from above.
    std::vector<Cell> cells;
  };
  using Rows = std::vector<Row>;
  /// What stands in one column only.
  struct Content {
    Node cell;
    int column;
    FloatRect box;
  };
  /// First how far something is beside a column, then how little it is in line with what stands there.
  struct Distance {
    float gap;
    float offset;
    auto operator<=>(const Distance&) const = default;
  };

  void PlaceCells(const CTableEditor_Table& part);
  /// Browsers leave empty cells out, so that those behind them seem to stand in other columns: rows that lack some tell
  /// only of columns that no other row does.
  void AddContents(const CTableEditor_Table& part);
  bool IsWhole(const Node& element) const;
  /// For the columns that say nothing on this page.
  void LookOnPagesBeside(QPD_Document* document, TableParts& parts, int pageIndex);
  /// Columns of text that are on both sides of the table are in none of its cells.
  bool StandsInBetween(const FloatRect& area) const;
  FloatRect TurnUpright(FloatRect rect) const;
  /// None for what stands among the rows; without a value for what is no part of the table.
  std::optional<float> GetGapTo(const FloatRect& area) const;
  bool IsKnown(const CellSpan& columns) const;
  /// Of its own cells. Those of several rows may have their words anywhere in them.
  static FloatRect GetExtent(const Row& row);
  /// On a page before this one.
  bool BeginsEarlier(const Row& row) const;
  Rows::const_iterator FindRowBeside(const FloatRect& box) const;
  Rows::const_iterator FindRowBehind(const FloatRect& box) const;
  Distance Measure(const FloatRect& box, const CellSpan& columns, const Node& without) const;
  const Cell* FindBetweenRows(const FloatRect& box) const;
  const Cell* FindNearest(const Row& row, const FloatRect& box, const Node& without = nullptr) const;

  Node table_;
  int pageIndex_ = -1;
  int quarterTurns_ = 0;
  int columns_ = 0;
  Rows rows_;
  std::vector<Content> contents_;
  /// Around all that the table says on the page, and as wide as its columns.
  FloatRect area_;
  float gapBetweenRows_ = 0;
};

}  // namespace lumarch
