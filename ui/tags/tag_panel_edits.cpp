// The edits that the Tags panel makes for the tree's own keys and drops, and for those who call it.
#include <algorithm>

#include "common/panels/tree_items.h"
#include "common/translation.h"
#include "engine/order/places/kid_place.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/string_helpers.h"
#include "ui/tags/selection_tagger.h"
#include "ui/tags/tag_menu.h"
#include "ui/tags/tag_panel_view.h"

namespace accessibility_plugin {

using Kivra::TreeItem;

void CTagPanelView::ShowContextMenu(TreeItem) {
  // The rows must hold the nodes of the current tree before the menu reads them. The row passed in
  // is ignored: the menu gets the current row, and opens only while something is selected.
  FollowNewTree();
  isSelectionFound_ = false;
  if (GetTree().GetSelectedCount() > 0) ShowTagMenu(*this, GetTree().GetCurrentItem());
}

bool CTagPanelView::CanCut(const TreeItems& items) {
  // A single root among the rows refuses the whole cut.
  return std::ranges::find(items, GetTree().GetRootItem()) == items.end();
}

bool CTagPanelView::CanMove(const RowMove& move) {
  if (move.isPaste && GetTree().GetSelectedCount() > 1) return false;
  // The future parent decides. A drop into a row makes that row the parent, any other drop the row
  // above it. Dropping beside a top-level tag thus makes the root the parent, which takes the rows
  // only if all of them are elements.
  const TagNode parent =
      GetItemNode(move.placement == Placement::kInto ? move.target : GetTree().GetParentItem(move.target));
  if (IsStructureRoot(parent)) return std::ranges::all_of(GetItemNodes(move.rows), IsElement);
  return IsElement(parent);
}

bool CTagPanelView::Move(const RowMove& move) {
  isSelectionFound_ = false;
  TagNodes nodes = GetItemNodes(move.rows);
  const TagNode target = GetItemNode(move.target);
  const bool isInto = move.placement == Placement::kInto;
  const TagNode anchor = isInto ? lumarch::FindKidBefore(GetDocument(), target, nodes) : target;
  // Reversed, since each node is put right behind the anchor.
  std::ranges::reverse(nodes);
  // Rows A, B and C dropped behind T go in as C, B, A, which leaves T, A, B, C.
  const bool isMoved = GetTagTree()->MoveNodes(nodes, isInto ? target : target->GetParentNode(), anchor);
  if (isMoved) SetDocumentChanged();
  Select(move.isPaste ? TreeItems{move.target} : TreeItems{});
  return true;
}

void CTagPanelView::Delete(const TreeItems& items) {
  isSelectionFound_ = false;
  ClearCut();
  // Worked out while the rows still exist. If the deletion takes this row too, `SelectOrRoot`
  // falls back on the root.
  const TreeItem next = CGeneralUtils::GetNextItemAfterDel(GetTree(), items, GetTree().GetCurrentItem());
  // When a tag and its child are both selected, only the tag is passed on, since the child goes
  // with it.
  TagNodes nodes = GetItemNodes(GetRows().GetOutermost(items));
  std::ranges::reverse(nodes);
  if (GetTagTree()->DeleteNodes(nodes)) SetDocumentChanged();
  SelectOrRoot(next);
}

bool CTagPanelView::TagSelectedContent() {
  const auto self = Hold<CTagPanelView>();
  FollowNewTree();
  return SelectionTagger(*this).TagSelectedContent();
}

bool CTagPanelView::AddAnnotationTags(QPD_Dictionary* annotation, bool removed, QPD_Page* page) {
  FollowNewTree();
  const auto tree = GetTagTree();
  if (!tree || !annotation) return false;
  if (removed) {
    // Removal depends neither on the option nor on the panel being visible. The cut is given up
    // only if the annotation had tags.
    const TagNodes nodes = tree->GetNodesOfObjects({{annotation, page}});
    if (!nodes.empty()) ClearCut();
    return tree->DeleteNodesNoUndo(nodes);
  }
  // True here, since no tag was asked for; false is kept for an annotation that should have got
  // one.
  if (!tagsAnnotations_ || !IsVisible()) return true;
  ClearCut();
  const TreeItem selected = GetTree().GetSelectedItem();
  const TagNode target = GetItemNode(selected ? selected : GetTree().GetCurrentItem());
  if (IsElement(target) || IsContentReference(target)) {
    const TagNode parent = IsElement(target) ? target : target->GetParentNode();
    // Under a selected element the annotation becomes the last child. With a content reference
    // selected, it goes right behind that reference, under the same parent.
    tree->AddContentItemsNoGroup({{annotation, page}}, parent, parent == target ? target->GetLastChild() : target);
    return true;
  }
  // The root holds only elements, so the user is told that the annotation gets no tag. A pop-up comes with another
  // annotation, for which he has been told already.
  if (target && HostBytes(PDFDictionaryGetString, annotation, "Subtype") != "Popup") {
    ShowMessage(Translate(u"IDS_STR_ADD_ANNOT_ROOT"));
  }
  return false;
}

}  // namespace accessibility_plugin
