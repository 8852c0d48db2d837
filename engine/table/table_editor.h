// The cells of tagged tables as a grid on the page, and the edits that say which cell heads which.
//
//   const auto editor = GetTableEditorMgr().GetTableEditor(document);
//   if (editor->OpenTableAt(page, point)) editor->ApplyChanges();
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/table/cell_attribute.h"
#include "platform/interface/types.h"

namespace lumarch {

class ITagTreeNode;

/// Where a point or a rectangle lies for the open table.
enum TableHit : int { kOnTable = 0, kNotEditing = 1, kOnOtherPage = 2, kOutsideTable = 4 };

/// Whether cells that are chosen take the place of the selected ones or join them.
enum class SelectionMode { kReplace, kExtend };

/// Edits one table of its document at a time, on one page of that table. Only the types "Table", "TR", "TH" and "TD"
/// count, as they are written. A table is named by its element or by a reference in it; of tables within tables the
/// innermost is meant. Points and rectangles are in page space. Nobody is asked for permission.
///
/// Editing ends by itself when somebody else changes the document's structure or content, and when the document closes.
class IPDF_TableEditor {
 public:
  using Node = std::shared_ptr<ITagTreeNode>;

  virtual ~IPDF_TableEditor() = default;

  // False when there is no such table on the page; none is open then.
  virtual bool OpenTable(QPD_Page* page, const Node& node) = 0;
  virtual bool OpenTableAt(QPD_Page* page, const FloatPoint& point) = 0;
  /// False, and nothing done, while the editor writes.
  virtual bool CloseTable() = 0;
  virtual bool IsEditing() = 0;

  // These leave the open table alone.
  virtual bool IsEditableTable(QPD_Page* page, const Node& node) = 0;
  /// The element of the table at the point; empty when there is none.
  virtual Node FindTableElement(QPD_Page* page, const FloatPoint& point) = 0;
  virtual std::u16string GetTableSummary(QPD_Page* page, const Node& node) = 0;
  /// False when there is no such table. There is no undo step; the caller marks the document as changed.
  virtual bool SetTableSummary(QPD_Page* page, const Node& node, const std::u16string& summary) = 0;

  // The header cells of the open table, on all of its pages.
  /// Returns their IDs, page by page and row by row, with empty texts for cells without one.
  virtual std::vector<std::u16string> GetCellIds() = 0;
  virtual bool HeaderCellsHaveIds() = 0;
  /// Gives an ID to each header cell that has none. True when one was written.
  virtual bool ApplyChanges() = 0;
  /// Whether any element of the document has that ID.
  virtual bool IsIdUsed(const std::u16string& id) = 0;

  // The selected cells, row by row.
  virtual std::vector<CPDF_CellAttribute> GetSelectedCellAttributes() = 0;
  /// True when something was written. The "Headers" of the table's cells follow an ID that is changed or taken away.
  virtual bool SetCellProperties(const CPDF_CellAttribute& wanted, CellWrites writes) = 0;

  /// Draws the grid through the provider, if this is the open table's page. To be called while the page is painted.
  virtual bool DrawTable(QPD_Page* page) = 0;
  virtual TableHit HitTest(QPD_Page* page, const FloatPoint& point) = 0;
  // These select the cells that the rectangle touches, or the one at the point. With `kOnTable` the region, which may
  // be null, gets a rectangle around each selected cell.
  virtual TableHit SelectAt(QPD_Page* page, const FloatRect& area, QS_RectRegion* repaint, SelectionMode mode) = 0;
  virtual TableHit TrackAt(QPD_Page* page, const FloatPoint& point, QS_RectRegion* repaint, SelectionMode mode) = 0;
};

/// The "Summary" of a table's element; empty without one.
std::u16string GetTableSummaryText(ITagTreeNode& table);

class IPDF_TableEditorMgr {
 public:
  virtual ~IPDF_TableEditorMgr() = default;

  /// Returns the document's editor, which is made on first use; empty without a document. An editor that is kept after
  /// its document has closed finds no table.
  virtual std::shared_ptr<IPDF_TableEditor> GetTableEditor(QPD_Document* document) = 0;
  /// Ends the editing in the document and forgets its tables: for changes of its pages, of which the engine hears
  /// nothing.
  virtual void ReleaseDocument(QPD_Document* document) = 0;
};

IPDF_TableEditorMgr& GetTableEditorMgr();

}  // namespace lumarch
