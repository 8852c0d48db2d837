// Commands of the Tags panel's menu.
#pragma once

#include "ui/tags/tag_panel_view.h"

namespace accessibility_plugin {

/// The menu decides which of them apply. They change the structure only; the rows follow by themselves.
class TagCommands {
 public:
  /// `item` is the row that the menu was opened on.
  TagCommands(CTagPanelView& view, Kivra::TreeItem item) : view_(view), node_(view.GetItemNode(item)) {}

  // For the selected tags
  void OnDeleteEmptyTags();
  void OnChangeToArtifact();

  // For the row
  /// What is highlighted, or without highlights the row's content.
  void OnCopyContents();
  void OnTableEditor();
  void OnShowInContentPanel();

  // For the document
  void OnClassMap();
  void OnRoleMap();
  /// Turns the mark in the catalog on or off; there is no undo step.
  void OnDocumentIsTagged();
  void OnCreateTagsRoot();
  void OnAddTagsToDocument();

  void OnFind();
  void OnHighlightContent();
  void OnProperties();

 private:
  QN_Document* GetShownDocument() const;
  /// The row to select once the selected ones are gone.
  Kivra::TreeItem GetItemAfterSelection() const;
  /// False when the selected references have stayed.
  bool ChangeNodesToArtifacts(uint32_t type, uint32_t edges);
  template <typename Editor>
  void RunMapEditor();

  CTagPanelView& view_;
  const TagNode node_;
};

}  // namespace accessibility_plugin
