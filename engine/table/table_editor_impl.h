// The table editor of one document.
#pragma once

#include <functional>

#include "engine/document/document_record.h"
#include "engine/table/document_tables.h"
#include "engine/table/table_editor.h"

namespace lumarch {

/// No model outlives a change that the editor did not make itself: all are forgotten then, and the editing ends.
class CTableEditor : public IPDF_TableEditor {
 public:
  explicit CTableEditor(QPD_Document* document) : document_(document) {}

  bool OpenTable(QPD_Page* page, const Node& node) override;
  bool OpenTableAt(QPD_Page* page, const FloatPoint& point) override;
  bool CloseTable() override;
  bool IsEditing() override { return open_ != nullptr; }
  bool IsEditableTable(QPD_Page* page, const Node& node) override;
  Node FindTableElement(QPD_Page* page, const FloatPoint& point) override;
  std::u16string GetTableSummary(QPD_Page* page, const Node& node) override;
  bool SetTableSummary(QPD_Page* page, const Node& node, const std::u16string& summary) override;
  std::vector<std::u16string> GetCellIds() override;
  bool HeaderCellsHaveIds() override;
  bool ApplyChanges() override;
  bool IsIdUsed(const std::u16string& id) override;
  std::vector<CPDF_CellAttribute> GetSelectedCellAttributes() override;
  bool SetCellProperties(const CPDF_CellAttribute& wanted, CellWrites writes) override;
  bool DrawTable(QPD_Page* page) override;
  TableHit HitTest(QPD_Page* page, const FloatPoint& point) override;
  TableHit SelectAt(QPD_Page* page, const FloatRect& area, QS_RectRegion* repaint, SelectionMode mode) override;
  TableHit TrackAt(QPD_Page* page, const FloatPoint& point, QS_RectRegion* repaint, SelectionMode mode) override;

  /// Ends the editing and forgets all tables, except while the editor itself writes.
  void ForgetTables();

 private:
  class WriteBorder;

  /// Whether what the user points at touches the rectangle.
  using Touches = std::function<bool(const FloatRect&)>;

  bool Open(CTableEditor_Table* table, QPD_Page* page);
  /// Runs an edit of the open table's cells as one undo step. `write` answers whether it has written anything.
  bool Write(const std::function<bool()>& write);
  void BeginReplay() { isBusy_ = true; }
  void EndReplay();
  /// Reads the open table anew after a change of spans, which moves its cells. The selection stays.
  void ReadOpenTableAgain();
  TableHit Locate(QPD_Page* page, const Touches& touches) const;
  TableHit Select(QPD_Page* page, const Touches& touches, QS_RectRegion* repaint, SelectionMode mode);
  std::vector<Node> GetHeaderCells();
  std::vector<Node> GetSelectedCells() const;

  DocumentReference document_;
  DocumentTables tables_;
  /// The table that is edited, one of `tables_`; null without one.
  CTableEditor_Table* open_ = nullptr;
  /// Whether the changes that are announced now are the editor's own.
  bool isBusy_ = false;
};

}  // namespace lumarch
