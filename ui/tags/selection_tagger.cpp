/*
 * Turns what the user has selected or found into the content of a tag. A command first settles a
 * target, which is an element and the kid to follow, and stops when there is no element. The
 * target comes from the selected tag or, at the root, from a dialog that makes a new one. The
 * engine then tags the content inside an EditScope, and the document is marked as changed only
 * when something was tagged. Failures with finder matches, text or Content panel items are told by
 * page.
 */
#include "ui/tags/selection_tagger.h"

#include <set>

#include "common/dialogs/damaged_page.h"
#include "common/dialogs/hidden_dialogs.h"
#include "common/document_access.h"
#include "common/drawing/highlights.h"
#include "common/text_selection.h"
#include "core/application.h"
#include "engine/content/content_item.h"
#include "engine/content/object_container.h"
#include "engine/document/edit_scope.h"
#include "engine/order/tagging/whole_elements.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "platform/interface/page.h"
#include "platform/interface/selection.h"
#include "ui/content/element_finder.h"
#include "ui/tags/new_tag_dialog.h"
#include "ui/tags/tag_event_handler.h"

namespace accessibility_plugin {

namespace {

struct FoundContent {
  std::vector<lumarch::PageObjectLocation> objects;
  std::vector<lumarch::ObjectOnPage> annotations;
  /// The pages of the objects.
  std::set<int> pageIndexes;
};

/// Finds the matches again, without those that are gone.
FoundContent Locate(QPD_Document* document, const std::vector<lumarch::FindInfo>& matches) {
  FoundContent found;
  for (const lumarch::FindInfo& match : matches) {
    QPD_Page* page = PageGetPDFPage(DocumentGetPage(FindShownDocument(document), match.pageIndex));
    if (const auto* object = std::get_if<lumarch::FindPageObject>(&match.element)) {
      const lumarch::PageObjectLocation location{page, object->container, object->position};
      // A match is skipped when its page is not available or nothing is left at its position. Its
      // page is then not noted either, so the message about damaged pages does not name it for
      // this match.
      if (!page || !lumarch::GetObjectAtLocation(location)) continue;
      found.objects.push_back(location);
      found.pageIndexes.insert(match.pageIndex);
    } else if (page) {
      found.annotations.push_back({std::get<lumarch::FindAnnot>(match.element).annotDict, page});
    }
  }
  return found;
}

std::set<int> GetPageIndexes(const TreeNodes& contentItems) {
  std::set<int> pages;
  // The cast is unchecked, so the list must hold content items alone. Tags may not be passed here.
  for (const auto& item : contentItems) pages.insert(static_cast<lumarch::IPDF_ContentItem&>(*item).GetPageIndex());
  return pages;
}

}  // namespace

// Gives null when the user cancels, the document may no longer be edited, the tree is gone or the
// engine makes no node. Rights and tree are looked up after the dialog, since both may have
// changed while it was open.
TagNode SelectionTagger::CreateTagFromDialog() {
  CKivDlgTagNew dialog(CKivDlgTagNew::Mode::kTag, AppGetMainFrame());
  if (!dialog.Run() || !view_.CanEdit()) return nullptr;
  const auto tree = view_.GetTagTree();
  if (!tree) return nullptr;
  view_.ClearCut();
  const TagNode selected = view_.GetItemNode(view_.GetTree().GetSelectedItem());
  lumarch::TagNodeInsertPos place{tree->GetRoot(), tree->GetRoot()->GetLastChild()};
  // With the kids A and B below the root and A selected, the new tag comes between them. With the
  // root or nothing selected it comes after B.
  if (selected && !IsStructureRoot(selected)) place = {selected->GetParentNode(), selected};
  const TagNode node = tree->CreateNode({place, dialog.GetTitle(), dialog.GetType()});
  if (!node) return nullptr;
  view_.RevealNode(node);
  view_.SetDocumentChanged();
  return node;
}

void SelectionTagger::OnNewTag() {
  // This runs before the dialog, so a pending cut ends even when the user cancels.
  view_.ClearCut();
  CreateTagFromDialog();
}

// For an element P the target is {P, empty}, the first place in P. For the first of two references
// in P it is {P, first}, so new content lands between them. The root must be ruled out by the
// caller, as a node that is no element needs a parent here.
SelectionTagger::TagTarget SelectionTagger::GetTargetAt(const TagNode& node) {
  return IsElement(node) ? TagTarget{node, nullptr} : TagTarget{node->GetParentNode(), node};
}

SelectionTagger::TagTarget SelectionTagger::GetTagTarget() {
  const TagNode selected = view_.GetItemNode(view_.GetTree().GetSelectedItem());
  if (view_.CheckTreeState() || !selected || IsStructureRoot(selected)) {
    const HiddenDialogs hidden({theApp.GetElementFinder()}, view_.GetDocument());
    return {CreateTagFromDialog(), nullptr};
  }
  return GetTargetAt(selected);
}

bool SelectionTagger::HasContentToTag() const {
  QPD_Document* document = view_.GetDocument();
  // Highlights count too. When they are all there is, OnCreateTagFromSelection comes to its last
  // branch and works on the selected tags.
  return !GetFinderMatches(document).empty() || HasContentPanelItems(document, SelectedPages::kAreIgnored) ||
         HasSelectedText(document) || !GetHighlights(FindShownDocument(document)).empty();
}

void SelectionTagger::OnCreateTagFromSelection() {
  view_.ClearCut();
  QPD_Document* document = view_.GetDocument();
  if (!GetFinderMatches(document).empty()) {
    TagSelectedContent();
  } else if (HasSelectedText(document)) {
    TagSelectedText();
  } else if (HasContentPanelItems(document, SelectedPages::kAreIgnored)) {
    TagContentPanelSelection();
  } else {
    TagSelectedTreeItems();
  }
}

bool SelectionTagger::TagSelectedContent() {
  const std::vector<lumarch::FindInfo> matches = GetFinderMatches(view_.GetDocument());
  // These checks come before GetTagTarget, which may open a dialog and make a tag that would then
  // stay without content.
  if (matches.empty() || !view_.CanEdit() || !view_.GetTagTree()) return false;
  const auto [element, anchor] = GetTagTarget();
  if (!element) return false;
  // The matches were copied before the dialog could open, but are located after it, since the
  // document may have changed in between.
  const FoundContent found = Locate(view_.GetDocument(), matches);
  const auto tree = view_.GetTagTree();
  bool isTagged = false;
  {
    // Objects and annotations share one edit, and success with either is enough. The block closes
    // the edit before any message appears.
    const lumarch::EditScope edit(view_.GetDocument());
    isTagged = lumarch::TagWithWholeElements(view_.GetDocument(), found.objects, element, anchor) != nullptr;
    for (const TagNode& reference : tree->AddContentItems(found.annotations, element, anchor)) isTagged |= !!reference;
  }
  if (const auto finder = theApp.GetElementFinder()) finder->ClearSearchForTagging();
  if (!isTagged) {
    TellOfDamagedPage(view_.GetDocument(), found.pageIndexes);
    return false;
  }
  view_.SetDocumentChanged();
  view_.ExpandItemTree(view_.RevealNode(element), false);
  return true;
}

void SelectionTagger::TagSelectedText() {
  auto [element, anchor] = GetTagTarget();
  if (!element) return;
  QPD_Document* document = view_.GetDocument();
  QN_Document* shown = FindShownDocument(document);
  const auto texts = CTextObjMgr::CollectSelectedTextObjects(shown);
  std::set<int> unchangedPages;
  // Each page gets an edit scope of its own, so the batch keeps the Order panel waiting until the
  // last one is done. Nothing may return before EndBatchUpdate, or the panel would go on waiting.
  theApp.GetTagEventHandler()->BeginBatchUpdate();
  for (const auto& [page, objects] : texts) {
    const lumarch::EditScope edit(document);
    if (const TagNode last = lumarch::TagWithWholeElements(document, objects, element, anchor)) {
      // The next page continues behind what this one added. If page 3 of the pages 2, 3 and 4
      // fails, the content of page 4 follows that of page 2, the selection is cleared because 1 <
      // 3, and the message names page 3.
      anchor = last;
    } else {
      unchangedPages.insert(page);
    }
  }
  theApp.GetTagEventHandler()->EndBatchUpdate(document);
  if (unchangedPages.size() < texts.size()) {
    TextSelectionClear(DocumentGetTextSelection(shown));
    view_.SetDocumentChanged();
  }
  TellOfDamagedPage(document, unchangedPages);
}

void SelectionTagger::TagContentPanelSelection() {
  const auto [element, anchor] = GetTagTarget();
  if (!element) return;
  // Taking the items ends the selection, so it waits until the target is certain. After a
  // cancelled dialog the rows are still selected.
  const TreeNodes items = TakeContentPanelSelection(view_.GetDocument(), SelectedPages::kAreIgnored);
  if (!TagItems(items, {element, anchor})) return TellOfDamagedPage(view_.GetDocument(), GetPageIndexes(items));
  view_.SetDocumentChanged();
}

void SelectionTagger::TagSelectedTreeItems() {
  const Kivra::TreeView& tree = view_.GetTree();
  // The current row need not be a selected one; without that the command has no target.
  if (!tree.IsSelected(tree.GetCurrentItem())) return;
  TagNodes nodes = view_.GetItemNodes(view_.GetRows().GetOutermost(tree.GetSelectedItems()));
  const TagNode clicked = view_.GetItemNode(tree.GetCurrentItem());
  if (!clicked || IsStructureRoot(clicked)) return;
  const TagTarget target = GetTargetAt(clicked);
  // What stands beside clicked content already stays in its order.
  std::erase_if(nodes, [&](const TagNode& node) { return node != clicked && node->GetParentNode() == target.element; });
  // What is left is the clicked reference, which already stands at its target. For a clicked
  // element the anchor is empty, so this does not apply.
  if (nodes == TagNodes{target.anchor}) return;
  const CTagPanelView::UpdateLock lock(view_);
  if (TagItems({nodes.begin(), nodes.end()}, target)) view_.SetDocumentChanged();
}

bool SelectionTagger::TagItems(const TreeNodes& items, const TagTarget& target) {
  const lumarch::EditScope edit(view_.GetDocument());
  return lumarch::TagItemsWithWholeElements(view_.GetDocument(), items, target.element, target.anchor);
}

}  // namespace accessibility_plugin
