// The body of the panels that show a document as a tree: Tags, Content, Order and the checker's results.
//
// A panel says what its rows and icons are (`IRowSource`), what a selection means, and what may be cut, moved and
// deleted. It fills its tree with `GetRows().Refill(nullptr)`, and follows its document through `GetRows()` too.
//
// The body asks for the permission before each cut, move and deletion, whether it comes from a key, a menu or a drop,
// and calls nothing of the panel once the document has closed. `ui/tags/tag_panel_view.h` is a good one to copy.
#pragma once

#include <optional>

#include "common/panels/cut_rows.h"
#include "common/panels/general_panel_view.h"
#include "common/panels/panel_tool_bar.h"
#include "common/panels/tree_rows.h"
#include "common/theme/theme_listeners.h"

namespace accessibility_plugin {

/// Why the selection has changed. When several changes are told as one, the last of these causes counts.
enum class SelectionCause {
  /// Selected rows were deleted, maybe in the middle of somebody's edit.
  kRowsGone,
  /// `Select` was called.
  kCommand,
  /// The context menu was asked for. Its commands may be meant for a selection outside of the panel, so that one stays.
  kMenu,
  /// The user has clicked a row or pressed a key. The row may have been selected already.
  kUser,
};

inline bool IsOfUser(SelectionCause cause) { return cause >= SelectionCause::kMenu; }

enum class Placement { kBeside, kInto };

/// Rows that the user moves.
struct RowMove {
  /// The rows in the order of the tree, at least one. None lies in another, and the target lies in none.
  TreeItems rows;
  Kivra::TreeItem target;
  Placement placement;
  /// True when the rows were cut and pasted, false when they were dragged.
  bool isPaste;
};

class CTreePanelView : public CGeneralPanelView, protected IRowSource {
 public:
  CTreePanelView(QPD_Document* document, HWND parent);

  Kivra::TreeView& GetTree() const { return tree_; }
  TreeRows& GetRows() { return rows_; }
  const TreeRows& GetRows() const { return rows_; }
  PanelToolBar& GetToolBar() { return toolBar_; }

  /// True while the document is open and the plug-in may change it.
  bool CanEdit() const;

  /// Selects exactly these rows, and tells `OnSelectionChanged` once. The last one becomes the current row, unless that
  /// is among them.
  void Select(const TreeItems& items, SelectionCause cause = SelectionCause::kCommand);

  /// Gives the tree the focus, so that keys act on the selected rows. For users who were led here from another panel.
  void TakeFocus() const;

  // Commands on the selected rows. Each does nothing when it does not apply. Rows are pasted at the current one.
  bool CanCutSelection();
  void CutSelection();
  void ClearCut() { cut_.Clear(); }
  bool CanPaste(Placement placement);
  void Paste(Placement placement);
  bool CanDeleteSelection();
  void DeleteSelection();

  /// `false` stops the drawing of the tree until `true` was called as often. Changes of the selection are then told as
  /// one.
  void EnableUpdates(bool enable);
  /// Stops the drawing for a scope, which the view must outlive.
  class UpdateLock {
   public:
    explicit UpdateLock(CTreePanelView& view) : view_(view) { view_.EnableUpdates(false); }
    ~UpdateLock() { view_.EnableUpdates(true); }
    UpdateLock(const UpdateLock&) = delete;
    UpdateLock& operator=(const UpdateLock&) = delete;

   private:
    CTreePanelView& view_;
  };

 protected:
  bool InitializeControls() override;
  void OnTreeEvent(const Kivra::Event& event) override;
  /// Control and X cuts, Control and V pastes beside the current row, Delete deletes.
  void OnKeyDown(const Kivra::KeyEvent& event) override;

  /// Gives the tool bar the button that opens the context menu.
  void AddOptionsButton(int width);

  /// Marks the rows for pasting without asking `CanCut`. Does nothing without rows, and in a document that may not be
  /// changed.
  void Cut(TreeItems rows);

  virtual void OnSelectionChanged(SelectionCause) {}
  /// Shows the menu of the current row, which is never null.
  virtual void ShowContextMenu(Kivra::TreeItem) {}
  /// Gives the window, the rows and the tool bar the looks of the theme.
  virtual void OnAppearanceChanged(bool dark);

  // These get the selected rows, at least one. Moves and deletions run under an `UpdateLock`.
  virtual bool CanCut(const TreeItems&) { return false; }
  virtual bool CanMove(const RowMove&) { return false; }
  /// Moves the rows. True when a cut ends with it.
  virtual bool Move(const RowMove&) { return false; }
  virtual bool CanDelete(const TreeItems&) { return false; }
  virtual void Delete(const TreeItems&) {}

 private:
  void OnSelectedRowsGone() final { TellOfSelection(SelectionCause::kRowsGone); }
  void TellOfSelection(SelectionCause cause);
  void ConnectTree();
  void OpenMenu();
  int FilterMessage(const MSG& message);

  RowMove MakePaste(Placement placement) const;
  RowMove MakeDrop(Kivra::TreeItem target, const TreeItems& items, bool beside) const;
  bool IsAllowed(const RowMove& move);
  void MoveIfAllowed(const RowMove& move);

  Kivra::TreeView& tree_;
  TreeRows rows_{tree_, *this};
  CutRows cut_{rows_};
  PanelToolBar toolBar_;
  ThemeSubscription theme_;
  int updateLocks_ = 0;
  std::optional<SelectionCause> untoldSelection_;
  /// True when the selection has changed since the mouse button went down.
  bool hasPressSelected_ = false;
  bool isRightButtonDown_ = false;
};

}  // namespace accessibility_plugin
