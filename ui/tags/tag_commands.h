// Commands of the Tags panel's menu.
#pragma once

#include "ui/tags/tag_panel_view.h"

namespace accessibility_plugin {

/// Runs what the user picks; the menu offers only what applies. The commands change the structure, and the rows follow
/// by themselves.
class TagCommands {
 public:
  /// `item` is the row that the menu was opened on.
  TagCommands(CTagPanelView& view, Kivra::TreeItem item) : view_(view), node_(view.GetItemNode(item)) {}

  // These work on the selected tags.
  void OnDeleteEmptyTags();
  void OnChangeToArtifact();

  // These work on the row of the menu.
  /// Copies what is highlighted, or without highlights the row's content.
  void OnCopyContents();
  void OnTableEditor();
  void OnShowInContentPanel();

  // These work on the document.
  void OnClassMap();
  void OnRoleMap();
  /// Marks the document as tagged in its catalog, or takes the mark away. There is no undo step.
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
  /// Turns the content of the selected references into artifacts. False when the references have stayed.
  bool ChangeNodesToArtifacts(uint32_t type, uint32_t edges);
  template <typename Editor>
  void RunMapEditor();

  CTagPanelView& view_;
  const TagNode node_;
};

}  // namespace accessibility_plugin
