// The rows of the Tags panel, and how they follow the structure.
#include "ui/tags/tag_panel_view.h"

#include <utility>

#include "common/document_access.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/struct_node.h"
#include "ui/order/reading_order_tool_handler.h"
#include "ui/tags/tag_rename.h"
#include "ui/tags/tag_sheet.h"

namespace accessibility_plugin {

using Kivra::TreeItem;

// The mapping is read once, before any row is made, since each label depends on it. Toggling it in
// another view does not change this one.
CTagPanelView::CTagPanelView(QPD_Document* document, HWND parent)
    : CTagPanel(document, parent), roleMapping_(LoadRoleMapping()) {}

bool CTagPanelView::InitializeControls() {
  CTagPanel::InitializeControls();
  GetTree().clicked.Connect([this](TreeItem item) { OnClicked(item); });
  GetTree().collapsed.Connect([this](TreeItem item) { OnCollapsed(item); });
  GetTree().labelEdited.Connect([this](TreeItem item, const std::u16string&, const std::u16string& label) {
    isSelectionFound_ = false;
    RenameItem(*this, item, label);
  });
  // Comes last, since the tree must have been set up by the base class before rows can go into it.
  RebuildTree();
  return true;
}

bool CTagPanelView::ShowInPanel() {
  // Done before the base class shows the panel, so that it comes up with current rows.
  FollowNewTree();
  if (!CTagPanel::ShowInPanel()) return false;
  if (AppGetActiveDocument()) theApp.GetReadingOrderTool()->ClearSelection();
  NotifyPropertySheet(PropertySheetRequest::kEnable);
  NotifyPropertySheet(PropertySheetRequest::kUpdate);
  // For a locked document the reset must follow the update, which would otherwise have the last
  // word.
  if (IsEditLocked()) NotifyPropertySheet(PropertySheetRequest::kReset);
  return true;
}

void CTagPanelView::OnTreeEvent(const Kivra::Event& event) {
  if (!GetDocument()) return;
  FollowNewTree();
  // Decided anew at each press, before the base class handles it, since whether editing is allowed
  // can change between two clicks.
  if (event.type == Kivra::kMousePress) GetTree().EnableLabelEditing(CanEdit());
  if (event.type == Kivra::kFocusIn) {
    NotifyPropertySheet(PropertySheetRequest::kEnable);
    NotifyPropertySheet(PropertySheetRequest::kUpdate);
  }
  CTagPanel::OnTreeEvent(event);
}

std::shared_ptr<lumarch::ITagTree> CTagPanelView::GetTagTree() const {
  return lumarch::GetExistingTagTree(GetDocument());
}

TagNodes CTagPanelView::GetItemNodes(const TreeItems& items) const {
  TagNodes nodes;
  for (const TreeItem item : items) {
    // The result can be shorter than `items`, so the two must not be matched by index.
    if (TagNode node = GetItemNode(item)) nodes.push_back(std::move(node));
  }
  return nodes;
}

bool CTagPanelView::IsEditLocked() const { return DocumentIsEditLocked(FindShownDocument(GetDocument())); }

void CTagPanelView::SetDocumentChanged() const { DocumentSetChanged(FindShownDocument(GetDocument())); }

std::vector<PanelRow> CTagPanelView::GetChildRows(TreeItem parent) {
  // A null parent asks for the top level. That is always one row, whose node is null when there is
  // no tree, so the panel has a root even for an untagged document.
  if (!parent) {
    const auto tree = GetTagTree();
    return {MakeRootRow(tree ? tree->GetRoot() : nullptr)};
  }
  const TagNode node = GetItemNode(parent);
  // Once the document has closed, the count is 0 and no child is read.
  const int count = node && GetDocument() ? static_cast<int>(node->GetChildCount()) : 0;
  std::vector<PanelRow> rows;
  rows.reserve(count);
  for (int i = 0; i < count; ++i) rows.push_back(MakeRow(node->GetChild(i)));
  return rows;
}

PanelRow CTagPanelView::MakeRow(const TagNode& node) {
  // Making a row also records marked content under its page. Without this entry,
  // `UpdateItemsOfPage` would not find the row when the page changes.
  if (IsMarkedContent(node)) quotedContent_[StructNodeGetPage(node->GetHostNode())].insert(node->GetHostNode());
  return MakeTagRow(node, roleMapping_);
}

void CTagPanelView::ToggleRoleMapping(RoleMapping mapping) {
  // Only one mapping applies in a view: choosing `kNamespaces` while `kRoleMap` is on switches
  // over, and choosing the same one twice gives `kOff`.
  roleMapping_ = roleMapping_ == mapping ? RoleMapping::kOff : mapping;
  StoreRoleMapping(mapping, roleMapping_ == mapping);
  RebuildForRoleMapping();
}

void CTagPanelView::RebuildTree() {
  const UpdateLock lock(*this);
  ClearCut();
  // Must come before the refill, which fills the map again through `MakeRow`. Cleared later, the
  // new entries would be lost.
  quotedContent_.clear();
  GetRows().Refill(nullptr);
  const TreeItem root = GetTree().GetRootItem();
  GetRows().Open(root);
  GetToolBar().Update();
  NotifyPropertySheet(PropertySheetRequest::kDrop);
  const TreeItems selected = GetTree().GetSelectedItems();
  // What is still selected stays so, otherwise the root is selected. The cause makes the property
  // sheet and outlines follow as after an edit, without scrolling.
  Select(selected.empty() ? TreeItems{root} : selected, SelectionCause::kRowsGone);
}

bool CTagPanelView::FollowNewTree() {
  const auto tree = GetTagTree();
  // A tree that was read afresh has another root object, so comparing the roots is enough. With no
  // structure before or after, both are null and nothing is rebuilt.
  if (GetItemNode(GetTree().GetRootItem()) == (tree ? tree->GetRoot() : nullptr)) return false;
  RebuildTree();
  return true;
}

void CTagPanelView::PlaceItemOfNode(const TagNode& node, const TagNode& formerParent) {
  // A rebuild has read the new structure, this node included, so there is nothing left to place.
  if (FollowNewTree()) return;
  const TagNode parent = node->GetParentNode();
  if (!parent) return RebuildTree();
  const TreeItem parentItem = GetRows().Find(GetRowKey(parent));
  // If the parent's children already have rows, the node goes behind its previous sibling, with
  // null standing for the first place.
  if (GetRows().IsFilled(parentItem)) {
    const TagNode previous = node->GetPrevSibling();
    GetRows().Place(MakeRow(node), parentItem, previous ? GetRows().Find(GetRowKey(previous)) : nullptr);
  } else {
    // The row is made when somebody opens the one above it, since its text may take the reading of a page.
    GetRows().Remove(GetRows().Find(GetRowKey(node)));
    // The parent's own row is updated because it now has a child that can be opened.
    if (parentItem) GetRows().Update(MakeRow(parent));
  }
  // The former parent has lost a child. It is null for a new node, and may have no row when its
  // branch was never opened.
  if (formerParent && GetRows().Find(GetRowKey(formerParent))) GetRows().Update(MakeRow(formerParent));
}

void CTagPanelView::RemoveItemOfNode(const TagNode& node) {
  if (FollowNewTree()) return;
  GetRows().Remove(GetRows().Find(GetRowKey(node)));
  // The node still knows its parent here, since the deletion is only being announced.
  if (const TagNode parent = node->GetParentNode()) GetRows().Update(MakeRow(parent));
}

bool CTagPanelView::UpdateItemOfNode(const TagNode& node) {
  FollowNewTree();
  const TreeItem item = GetRows().Find(GetRowKey(node));
  if (!item) return false;
  // Takes the node of the row, since the caller's may be that of a released tree.
  GetRows().Update(MakeRow(GetItemNode(item)));
  // The outlines and the property sheet may show the old content of a selected reference, so both
  // are refreshed after the edit.
  if (GetTree().IsSelected(item) && IsContentReference(node)) FollowSelectionAfterEdit();
  return true;
}

void CTagPanelView::UpdateItemsOfPage(int pageIndex) {
  const auto page = quotedContent_.find(PDFDocumentGetPage(GetDocument(), pageIndex));
  if (page == quotedContent_.end()) return;
  // The set is taken out of the map first, because each update calls `MakeRow`, which inserts into
  // the same set and would disturb the loop. Entries whose rows are gone are not put back, so the
  // set also sheds them. The pointers serve only as keys for finding rows.
  for (QPD_StructNode* content : std::exchange(page->second, {})) {
    if (const TagNode node = GetItemNode(GetRows().Find(content))) UpdateItemOfNode(node);
  }
}

}  // namespace accessibility_plugin
