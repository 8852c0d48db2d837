// The part of a tagged table that lies on one page: its rows, its cells, and where they are.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/tagtree/tag_tree_node.h"

namespace lumarch {

/// What table, rows and cells have in common. Rectangles are in page space, all zero where there is none.
struct TableElement {
  std::shared_ptr<ITagTreeNode> element;
  /// References to content on this page that belongs to no row or cell below the element.
  std::vector<std::shared_ptr<ITagTreeNode>> references;
  /// The box around all content, also that of the rows and cells below.
  FloatRect contentRect;
};

/// A "TH" or "TD" with content on the page. Its attributes are read when they are needed: they change without notice.
struct CTableEditor_DataItem : TableElement {
  /// The cell's index among all cells of its row, also the empty ones. Spans do not count.
  int columnIndex = 0;
  // Where the cell lies when each takes what it spans: the column where it begins, and the first row below it.
  int gridColumn = 0;
  int endRow = 0;
  FloatRect gridRect;
  std::u16string text;
  bool isSelected = false;
};

/// A "TR" with content on the page.
struct CTableEditor_RowItem : TableElement {
  /// The row's index among all rows of the table, on all pages.
  int rowIndex = 0;
  std::vector<CTableEditor_DataItem> cells;
  FloatRect gridRect;

  bool IsDrawn() const { return gridRect.top > gridRect.bottom; }
};

/// The part of a table that lies on one page. It holds as long as the document's structure and content stay as they
/// are. It is measured when somebody asks where it is, and laid out when it is edited.
struct CTableEditor_Table : TableElement {
  QPD_Dictionary* page = nullptr;
  /// In the order of the structure.
  std::vector<CTableEditor_RowItem> rows;
  /// How far the table is turned on the page, counterclockwise: 0 to 3 quarters.
  int quarterTurns = 0;
  bool isMeasured = false;
  bool isLaidOut = false;
};

/// The parts of one table, by page index.
using TableParts = std::map<int, CTableEditor_Table>;

/// Reads rows, cells and references. What a table within a cell holds is content of that cell.
TableParts BuildTableModel(QPD_Document* document, const std::shared_ptr<ITagTreeNode>& table);

}  // namespace lumarch
