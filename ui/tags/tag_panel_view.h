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

  /// The document's tag tree. Empty for a document without structure, one that may not be read, and one that has
  /// closed.
  std::shared_ptr<lumarch::ITagTree> GetTagTree() const;
  /// The node of the row; empty for null, and for the only row of a document without structure.
  TagNode GetItemNode(Kivra::TreeItem item) const { return GetRows().GetData<TagNode>(item); }
  /// The nodes of the rows. Rows without one are left out.
  TagNodes GetItemNodes(const TreeItems& items) const;

  // The selection
  /// The nodes of the selected rows, in the order in which they were selected. The root may be among them.
  TagNodes GetSelectedTagNodes() const { return GetItemNodes(GetTree().GetSelectedItems()); }
  /// True when the root's row is the current one.
  bool CheckTreeState() const { return GetTree().GetCurrentItem() == GetTree().GetRootItem(); }
  /// Opens the rows above the node and returns its own; null for a node that is not in the tree.
  Kivra::TreeItem RevealNode(const TagNode& node);
  /// Selects the node and brings the panel up, or tells the user that it cannot be found.
  bool ShowInTagsPanel(const TagNode& node);
  /// Selects the row, or the root when a deletion has taken the row too.
  void SelectOrRoot(Kivra::TreeItem item) { Select({GetTree().HasItem(item) ? item : GetTree().GetRootItem()}); }
  /// Selects and highlights the result of a search, and scrolls to it. The next click replaces it.
  void SelectFoundItems(const TreeItems& items);
  /// Outlines the content of the selected tags, unless the user has turned that off.
  void HighlightSelection(SelectionCause cause);

  /// Tags what the element finder has found, under the selected tag or a new one. True when something was tagged.
  bool TagSelectedContent();
  /// Called when an annotation was added to the page or removed from it. A removed one loses its tags. A new one gets a
  /// tag if the user has asked for that. False when that was not possible.
  bool AddAnnotationTags(QPD_Dictionary* annotation, bool removed, QPD_Page* page);
  bool AreAnnotationsTagged() const { return tagsAnnotations_; }
  void OnTagAnnotations() { tagsAnnotations_ = !tagsAnnotations_; }

  RoleMapping GetRoleMapping() const { return roleMapping_; }
  /// Turns the mapping on, or off when it was on. Views that are made later have it, too.
  void ToggleRoleMapping(RoleMapping mapping);

  /// Marks the document as changed by a command.
  void SetDocumentChanged() const;

  // Following the document
  /// Makes all rows match the structure, and ends a cut.
  void RebuildTree();
  /// Gives all rows their new types after a change of the role map.
  void RebuildForRoleMapping() { GetRows().Refill(nullptr); }
  /// Puts the row of a node in its place. The node is new, or has come from `formerParent`.
  void PlaceItemOfNode(const TagNode& node, const TagNode& formerParent);
  /// Removes the row. Called while the handlers are told that the node is deleted.
  void RemoveItemOfNode(const TagNode& node);
  /// Updates the row after a change of the node's type, texts or content. False when the node has no row.
  bool UpdateItemOfNode(const TagNode& node);
  void UpdateItemsOfPage(int pageIndex);

 private:
  bool InitializeControls() override;
  void OnTreeEvent(const Kivra::Event& event) override;
  bool HasTags() const override { return GetItemNode(GetTree().GetRootItem()) != nullptr; }

  std::vector<PanelRow> GetChildRows(Kivra::TreeItem parent) override;
  Kivra::Image LoadIcon(int icon, bool grey) override { return LoadTagIcon(icon, grey); }
  PanelRow MakeRow(const TagNode& node);
  /// Calls `RebuildTree` when the rows hold the nodes of a tree that was released. True when they did.
  bool FollowNewTree();

  void OnSelectionChanged(SelectionCause cause) override;
  /// Takes the root out of the selection when the user has not selected it himself, so that new rows are selected
  /// alone.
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
  /// True when the user has selected the root. It is also selected when nothing else is.
  bool isRootChosen_ = false;
  /// True when this panel has made the document's highlights, unless somebody has replaced them since.
  bool isContentHighlighted_ = false;
  /// The marked content that has a row, by the dictionary of its page. The texts of these rows quote the page.
  std::map<QPD_Dictionary*, std::unordered_set<QPD_StructNode*>> quotedContent_;
};

}  // namespace accessibility_plugin
