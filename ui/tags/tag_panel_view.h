// One document's structure as the Tags panel shows it.
//
// After anything, by anybody, the rows are those that a fresh reading of the structure gives. Commands therefore change
// only the structure; the rows follow through `CTagEventHandler`. The view keeps no tag tree: whoever has the tree read
// afresh calls `RebuildTree`, and rows stay open and selected as far as their nodes are still there.
#pragma once

#include <map>
#include <memory>
#include <unordered_set>

#include "engine/tagtree/tag_tree.h"
#include "ui/tags/tag_panel_window.h"
#include "ui/tags/tag_rows.h"

namespace accessibility_plugin {

class CTagPanelView : public CTagPanel {
 public:
  CTagPanelView(QPD_Document* document, HWND parent);

  bool ShowInPanel() override;

  /// Empty for a document without structure, one that may not be read, and one that has closed.
  std::shared_ptr<lumarch::ITagTree> GetTagTree() const;
  /// Empty for null, and for the only row of a document without structure.
  TagNode GetItemNode(Kivra::TreeItem item) const { return GetRows().GetData<TagNode>(item); }
  /// Those of the items that have one.
  TagNodes GetItemNodes(const TreeItems& items) const;

  // The selection
  /// In the order in which they were selected. The root may be among them.
  TagNodes GetSelectedTagNodes() const { return GetItemNodes(GetTree().GetSelectedItems()); }
  /// The root's row is the current one.
  bool CheckTreeState() const { return GetTree().GetCurrentItem() == GetTree().GetRootItem(); }
  /// Opens the rows above the node and answers its own; null for a node that is not in the tree.
  Kivra::TreeItem RevealNode(const TagNode& node);
  /// Selects the node and brings the panel up, or tells the user that it cannot be found.
  bool ShowInTagsPanel(const TagNode& node);
  /// After a deletion, which may have taken the item too.
  void SelectOrRoot(Kivra::TreeItem item) { Select({GetTree().HasItem(item) ? item : GetTree().GetRootItem()}); }
  /// Selects and highlights the result of a search, and scrolls to it. The next click replaces it.
  void SelectFoundItems(const TreeItems& items);
  /// Outlines the content of the selected tags, unless the user has turned that off.
  void HighlightSelection(SelectionCause cause);

  /// Tags what the element finder has found, under the selected tag or a new one. True when something was tagged.
  bool TagSelectedContent();
  /// An annotation was added to the page or removed from it. One that is removed loses its tags; a new one gets a tag
  /// while the user has asked for that. False when that was not possible.
  bool AddAnnotationTags(QPD_Dictionary* annotation, bool removed, QPD_Page* page);
  bool AreAnnotationsTagged() const { return tagsAnnotations_; }
  void OnTagAnnotations() { tagsAnnotations_ = !tagsAnnotations_; }

  RoleMapping GetRoleMapping() const { return roleMapping_; }
  /// Turns that mapping on, or off when it was on, also for views that are made later.
  void ToggleRoleMapping(RoleMapping mapping);

  /// A command has changed the document.
  void SetDocumentChanged() const;

  // Following the document
  /// Reads everything anew, and ends a cut.
  void RebuildTree();
  /// The role map has changed.
  void RebuildForRoleMapping() { GetRows().Refill(nullptr); }
  /// The node is new, or has come from that parent.
  void PlaceItemOfNode(const TagNode& node, const TagNode& formerParent);
  /// While the handlers are told of the deletion.
  void RemoveItemOfNode(const TagNode& node);
  /// Its type, one of its texts or its content has changed. False when it has no row.
  bool UpdateItemOfNode(const TagNode& node);
  void UpdateItemsOfPage(int pageIndex);

 private:
  bool InitializeControls() override;
  void OnTreeEvent(const Kivra::Event& event) override;
  bool HasTags() const override { return GetItemNode(GetTree().GetRootItem()) != nullptr; }

  std::vector<PanelRow> GetChildRows(Kivra::TreeItem parent) override;
  Kivra::Image LoadIcon(int icon, bool grey) override { return LoadTagIcon(icon, grey); }
  PanelRow MakeRow(const TagNode& node);
  /// Rebuilds when the rows hold the nodes of a tree that was released. True when it did.
  bool FollowNewTree();

  void OnSelectionChanged(SelectionCause cause) override;
  /// Rows that are added to a root that nobody has selected begin a selection of their own.
  void LeaveRootOut();
  void FollowSelectionAfterEdit();
  void OnClicked(Kivra::TreeItem item);
  void OnCollapsed(Kivra::TreeItem item);
  bool IsEditLocked() const;

  void ShowContextMenu(Kivra::TreeItem item) override;
  bool CanCut(const TreeItems& items) override;
  bool CanMove(const RowMove& move) override;
  bool Move(const RowMove& move) override;
  bool CanDelete(const TreeItems&) override { return HasTags(); }
  void Delete(const TreeItems& items) override;

  RoleMapping roleMapping_;
  bool tagsAnnotations_ = false;
  bool isSelectionFound_ = false;
  /// The user has selected the root, which is selected anyway where nothing else is.
  bool isRootChosen_ = false;
  /// The document's highlights were made here, unless somebody has replaced them since.
  bool isContentHighlighted_ = false;
  /// The marked content that has got a row, by the dictionary of its page: such a label quotes the page.
  std::map<QPD_Dictionary*, std::unordered_set<QPD_StructNode*>> quotedContent_;
};

}  // namespace accessibility_plugin
