// One document's pages and their content as the Content panel shows them.
//
// After any edit, by anybody, the rows are those that a fresh reading of the content model gives. Commands therefore
// change only the model; the rows follow through `ContentFollower`, and stay open, selected and cut for as long as
// their items are there. A page is read when its row is opened or its content is asked for, never on the way to
// another.
#pragma once

#include <memory>

#include "common/dialogs/command_menu.h"
#include "common/panels/tree_panel_view.h"
#include "engine/content/content_mgr.h"
#include "ui/content/content_follower.h"
#include "ui/content/content_rows.h"

namespace accessibility_plugin {

class CContentPanelView : public CTreePanelView {
 public:
  CContentPanelView(QPD_Document* document, HWND parent);

  bool ShowInPanel() override;
  /// Makes all rows anew, with the pages closed and the document's row selected.
  void RebuildTree();

  /// The document's content; empty once the document has closed.
  std::shared_ptr<lumarch::IPDF_DocContent> GetContent() const;
  /// The item of the row; empty for null.
  ContentItem GetContentItem(Kivra::TreeItem row) const { return GetRows().GetData<ContentItem>(row); }
  ContentItems GetContentItems(const TreeItems& rows) const;

  // The selection
  /// The selected items, in the order in which they were selected.
  ContentItems GetSelectedContentItems() const { return GetContentItems(GetTree().GetSelectedItems()); }
  /// The objects and annotations in and below the rows, in the order of the tree. A form stands for what is in it.
  ContentItems GetObjectItems(const TreeItems& rows) const;
  bool IsRootSelected() const { return GetTree().IsSelected(GetTree().GetRootItem()); }
  /// Selects only these items, opens the rows above them and shows the first on its page. False when none of them is in
  /// the tree; the selection stays as it was then.
  bool SelectContentItems(const ContentItems& items);
  /// Selects what a finding of the validator is about; false when that is no content.
  bool ShowCheckResultContent(int pageIndex, QPD_ValidatorFeedbackItem* finding);
  void ClearSelection() { Select({}); }

 private:
  bool InitializeControls() override;
  void OnTreeEvent(const Kivra::Event& event) override;
  void OnKeyDown(const Kivra::KeyEvent& event) override;

  std::vector<PanelRow> GetChildRows(Kivra::TreeItem parent) override;
  Kivra::Image LoadIcon(int icon, bool grey) override;
  bool IsBuilt() const { return GetTree().GetRootItem() != nullptr; }
  void FollowChanges(const ContentItems& changed);
  bool HasSeveralSelected() const { return GetTree().GetSelectedCount() > 1; }

  // content_panel_selection.cpp
  Kivra::TreeItem RevealItem(const ContentItem& item);
  void OnSelectionChanged(SelectionCause cause) override;
  void HighlightSelection(SelectionCause cause);
  static bool LoadShowHighlight();
  void ToggleHighlight();
  /// Selects the content that is selected on the pages, else that of the selected tags, else what lies in the selected
  /// rows.
  void FindSelection();
  bool ExpandSelectedGroups();

  // content_panel_edits.cpp
  bool CanCut(const TreeItems& rows) override;
  bool CanMove(const RowMove& move) override;
  bool Move(const RowMove& move) override;
  bool CanDelete(const TreeItems& rows) override { return CanCut(rows); }
  void Delete(const TreeItems& rows) override;
  void NewContainer(const ContentItem& target);
  void CreateArtifact();
  void RemoveArtifact();
  /// Selects the row after an edit. When the edit has removed it, the selection stays as it is.
  void SelectOrKeep(Kivra::TreeItem row);

  // content_panel_menu.cpp
  void ShowContextMenu(Kivra::TreeItem row) override;
  void AddEditEntries(MenuEntries& menu, const ContentItem& clicked);
  void AddArtifactEntries(MenuEntries& menu);
  void AddShowEntries(MenuEntries& menu, const ContentItem& clicked);
  void AddDictionaryEntries(MenuEntries& menu, const ContentItem& clicked);
  void SaveSelectionAsDocument();

  ContentFollower follower_;
  bool showHighlight_ = LoadShowHighlight();
  /// True when this panel has made the document's highlights, unless somebody has replaced them since.
  bool isContentHighlighted_ = false;
  /// False once the panel has come up for a locked document. Nothing is highlighted or moved from then on.
  bool interactive_ = true;
};

}  // namespace accessibility_plugin
