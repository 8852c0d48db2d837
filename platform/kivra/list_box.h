// A list of rows with one or more columns. Several rows can be selected.
#pragma once

#include <memory>
#include <vector>

#include "platform/kivra/any.h"
#include "platform/kivra/base_gui_object.h"
#include "platform/kivra/signal.h"
#include "platform/kivra/values/list_box_tree_item.h"

namespace Kivra {

class KIVRA_API ListBox : public BaseGUIObject {
 public:
  enum SortMode { kAscending = 0, kDescending = 1 };

  explicit ListBox(KIVObject* parent);
  ~ListBox() override;

  Signal<> selectionChanged;
  /// The user clicked the head of a column.
  Signal<int> columnClicked;

  // Columns. There is one at first.
  void SetColumnsCount(int count);
  int GetColumnsCount() const { return columnsCount_; }
  void SetColumnName(int, const std::u16string&) {}
  void SetColumnWidth(int, int) {}
  /// Makes the column as wide as its longest text.
  void FitColumnWidth(int) {}

  // Rows. A row that is not there has no texts and no data.
  /// Inserts a row in front of `row`, or for -1 at the end. Returns its number; -1 when there is no such place.
  int InsertRow(int row, const std::vector<std::u16string>& texts);
  int AddRow(const std::vector<std::u16string>& texts) { return InsertRow(-1, texts); }
  void RemoveRow(int row);
  int GetCount() const { return static_cast<int>(rows_.size()); }
  std::u16string GetText(int row, int column = 0) const;
  void SetTexts(int row, const std::vector<std::u16string>& texts);
  any GetData(int row) const;
  void SetData(int row, any data);

  bool IsSelected(int row) const;
  void SelectRow(int row, bool select = true);
  void ClearSelection();
  /// The selected rows from the top down.
  std::vector<int> GetSelectedRows() const;

  /// Sorts the rows by a column. They keep their data and their selection, and rows with equal texts keep their order.
  void SortColumn(int column, int mode, bool redraw = true);

  /// Shows a text that is wider than its column when the pointer rests on it. The last argument is 0.
  void EnableItemsAutoTooltip(bool, int) {}

  /// Does what a click on a row does: it selects that row alone. With Control it adds the row to the selection, or
  /// takes it out.
  void PickRow(int row, uint32_t modifiers = 0);

 protected:
  bool OnEvent(Event& event) override;

 private:
  struct ItemDeleter {
    void operator()(ListBoxTreeItem* item) const;
  };
  struct Row {
    std::unique_ptr<ListBoxTreeItem, ItemDeleter> item;
    any data;
    bool isSelected = false;
  };

  bool Has(int row) const { return row >= 0 && row < GetCount(); }
  bool HasColumn(int column) const { return column >= 0 && column < GetColumnsCount(); }

  int columnsCount_ = 1;
  std::vector<Row> rows_;
  int current_ = -1;
};

}  // namespace Kivra
