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
  /// The place of an item on its page. As the target of a move, a page stands for its top.
  int index = lumarch::IPDF_Order::kTopOfPage;
};

/// A page is read when its row is opened. Item rows are never patched: after a change those of the page are made anew,
/// so that none stays selected or cut that would stand for other content. The selected item rows are the selection of
/// the reading-order tool.
class COrderPanelView : public CGeneralCtrlPanelView {
 public:
  using CGeneralCtrlPanelView::CGeneralCtrlPanelView;

  bool ShowInPanel() override;
  void HideInPanel() override;

  // What was open stays open.
  void Rebuild();
  void RefreshPage(int pageIndex);
  /// Selects exactly their rows, and opens their pages. The tool is not told.
  void SelectItems(const SelectedItems& items);

  /// Takes all pages out of the structure, under a progress bar. Those done before the user cancels stay cleared.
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
  /// Other rows are passed over.
  SelectedItems GetItems(const TreeItems& rows) const;
  bool IsOnItem() const { return GetData(GetTree().GetCurrentItem()).kind == TREEITEMDATA::kItem; }
  bool IsBuilt() const { return GetTree().GetRootItem(); }
  /// The keyboard goes on from the row that stands there now, else from the one above it.
  void RestoreCurrentRow(const TREEITEMDATA& former);
  /// The pages show the item or the page, if that is all there is.
  void PushSelectionToTool(const TreeItems& rows);
  void FollowShowing();
};

}  // namespace accessibility_plugin
