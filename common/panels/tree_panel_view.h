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

/// Why the selection is another one. Of several causes that are told as one the last of these counts.
enum class SelectionCause {
  /// Selected rows were deleted, maybe in the middle of somebody's edit.
  kRowsGone,
  /// `Select` was called.
  kCommand,
  /// The menu was asked for. Its commands may be meant for what is selected elsewhere, so that stays.
  kMenu,
  /// A click or a key, also a click on the row that was selected already.
  kUser,
};

inline bool IsOfUser(SelectionCause cause) { return cause >= SelectionCause::kMenu; }

enum class Placement { kBeside, kInto };

/// Rows on their way to another place.
struct RowMove {
  /// At least one, in the order of the tree. None lies in another, and the target lies in none.
  TreeItems rows;
  Kivra::TreeItem target;
  Placement placement;
  /// Else they were dragged.
  bool isPaste;
};

class CTreePanelView : public CGeneralPanelView, protected IRowSource {
 public:
  CTreePanelView(QPD_Document* document, HWND parent);

  Kivra::TreeView& GetTree() const { return tree_; }
  TreeRows& GetRows() { return rows_; }
  const TreeRows& GetRows() const { return rows_; }
  PanelToolBar& GetToolBar() { return toolBar_; }

  /// The document is open, and the plug-in may change it now.
  bool CanEdit() const;

  /// Selects exactly these rows, and tells `OnSelectionChanged` once. The last one becomes the current row, unless that
  /// is among them.
  void Select(const TreeItems& items, SelectionCause cause = SelectionCause::kCommand);

  /// For somebody who was led here from another panel: keys act on the selected rows from now on.
  void TakeFocus() const;

  // Commands on the selected rows. Each does nothing unless it applies. Rows are pasted at the current one.
  bool CanCutSelection();
  void CutSelection();
  void ClearCut() { cut_.Clear(); }
  bool CanPaste(Placement placement);
  void Paste(Placement placement);
  bool CanDeleteSelection();
  void DeleteSelection();

  /// Between false and as many calls with true the tree is not drawn, and changes of the selection are told as one at
  /// the end.
  void EnableUpdates(bool enable);
  /// The same for a scope, which the view must outlive.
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

  /// Marks the rows for pasting without asking `CanCut`. Nothing for none, and in a document that may not be changed.
  void Cut(TreeItems rows);

  virtual void OnSelectionChanged(SelectionCause) {}
  /// For the current row, which is never null.
  virtual void ShowContextMenu(Kivra::TreeItem) {}
  /// Gives the window, the rows and the tool bar the looks of the theme.
  virtual void OnAppearanceChanged(bool dark);

  // The rows are the selected ones, at least one. Moves and deletions run under an `UpdateLock`.
  virtual bool CanCut(const TreeItems&) { return false; }
  virtual bool CanMove(const RowMove&) { return false; }
  /// True when the cut is used up.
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
  /// The press of the click that goes on has changed the selection.
  bool hasPressSelected_ = false;
  bool isRightButtonDown_ = false;
};

}  // namespace accessibility_plugin
