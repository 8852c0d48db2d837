// One document's reading order as a tree: the document, its pages, and the order items of each page.
#pragma once

#include <vector>

#include "common/panels/general_ctrl_panel_view.h"
#include "ui/order/order_items.h"

namespace accessibility_plugin {

/// What a row stands for.
struct TREEITEMDATA {
  enum Kind { kNothing, kDocument, kPage, kItem };

  Kind kind = kNothing;
  int page = -1;
  /// The place of an item on its page. For a page that is the target of a move, its top.
  int index = lumarch::IPDF_Order::kTopOfPage;
  /// What an item is known by when its place changes.
  lumarch::IPDF_OrderDataiterator::ContentEnds ends = {};
};

/// A page is read when its row is opened. A row stays the same, and stays cut, for as long as its item is the same one.
/// The selected items are also the selection of the reading-order tool.
class COrderPanelView : public CGeneralCtrlPanelView {
 public:
  using CGeneralCtrlPanelView::CGeneralCtrlPanelView;

  bool ShowInPanel() override;
  void HideInPanel() override;

  /// Makes all rows anew. Open rows stay open.
  void Rebuild();
  void RefreshPage(int pageIndex);
  /// Selects only the rows of these items, and opens their pages. The tool is not told.
  void SelectItems(const SelectedItems& items);

  /// Takes all pages out of the structure, under a progress bar. When the user cancels, the pages that are done stay
  /// so.
  void ClearDocumentStructure();

 private:
  bool InitializeControls() override;
  std::vector<PanelRow> GetChildRows(Kivra::TreeItem parent) override;
  Kivra::Image LoadIcon(int icon, bool grey) override;
  void OnSelectionChanged(SelectionCause cause) override;

  void ShowContextMenu(Kivra::TreeItem row) override;
  bool CanCut(const TreeItems&) override { return IsOnItem(); }
  bool CanMove(const RowMove& move) override;
  bool Move(const RowMove& move) override;
  bool CanDelete(const TreeItems&) override { return IsOnItem(); }
  void Delete(const TreeItems& rows) override;
  void ClearPageStructure();

  TREEITEMDATA GetData(Kivra::TreeItem row) const { return GetRows().GetData<TREEITEMDATA>(row); }
  /// The items of the rows. Rows of pages and of the document are left out.
  SelectedItems GetItems(const TreeItems& rows) const;
  bool IsOnItem() const { return GetData(GetTree().GetCurrentItem()).kind == TREEITEMDATA::kItem; }
  bool IsBuilt() const { return GetTree().GetRootItem(); }
  /// When the current row has gone, makes the one in its place the current one, else the row of its page or of the
  /// document.
  void RestoreCurrentRow(const TREEITEMDATA& former);
  /// Selects the items of the rows in the tool. A single item or page is also shown in the view of the document.
  void PushSelectionToTool(const TreeItems& rows);
  void FollowShowing();
};

}  // namespace accessibility_plugin
