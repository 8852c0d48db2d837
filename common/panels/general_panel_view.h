// The base of the panels that show one document as a tree.
#pragma once

#include <memory>

#include "common/dialogs/dialog_base.h"
#include "common/panels/panel_tool_handler.h"
#include "engine/document/document_record.h"
#include "platform/kivra/tree_view.h"

namespace accessibility_plugin {

/// The view of one document, a page in the host's panel area. Derived panels set their tree up in `InitializeControls`,
/// after that of this class, and get what happens in the tree through `OnTreeEvent` and `OnKeyDown`.
///
/// A view outlives what the user does in it, but its document may close meanwhile: ask `GetDocument` after every
/// question, dialog and progress bar.
class CGeneralPanelView : public CDialogBase, public IPanelView {
 public:
  CGeneralPanelView(QPD_Document* document, HWND parent);

  void CreateInPanel(const char* command) override;
  HWND GetWindow() override { return GetHandle(); }
  bool ShowInPanel() override { return DoModeless(true); }
  void HideInPanel() override { Show(false); }

  /// Null once the document has closed.
  QPD_Document* GetDocument() const { return document_.Get(); }
  std::shared_ptr<Kivra::TreeView> GetTreeView() const { return GetElement<Kivra::TreeView>(u"treeView"); }

  /// Collapses the item at a point in the tree's own coordinates.
  void CollapseItemAtPoint(Kivra::Point point);

 protected:
  bool InitializeControls() override;

  /// Called for every event of the tree, which acts on it afterwards. This class passes the keys on to `OnKeyDown`.
  virtual void OnTreeEvent(const Kivra::Event& event);
  /// Called for each key. The event tells whether Shift and Control are held.
  virtual void OnKeyDown(const Kivra::KeyEvent&) {}

 private:
  const lumarch::DocumentReference document_;
};

}  // namespace accessibility_plugin
