#include "ui/tags/selection_tagger.h"

#include <algorithm>

#include "common/dialogs/hidden_dialogs.h"
#include "common/document_access.h"
#include "common/drawing/highlights.h"
#include "common/text_selection.h"
#include "core/application.h"
#include "engine/content/object_container.h"
#include "engine/document/edit_scope.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "platform/interface/page.h"
#include "platform/interface/selection.h"
#include "ui/content/element_finder.h"
#include "ui/tags/new_tag_dialog.h"
#include "ui/tags/other_selections.h"
#include "ui/tags/tag_event_handler.h"

namespace accessibility_plugin {

namespace {

struct FoundContent {
  std::vector<lumarch::PageObjectLocation> objects;
  std::vector<lumarch::ObjectOnPage> annotations;
};

/// Those of the matches that are still there.
FoundContent Locate(QPD_Document* document, const std::vector<lumarch::FindInfo>& matches) {
  FoundContent found;
  for (const lumarch::FindInfo& match : matches) {
    QPD_Page* page = PageGetPDFPage(DocumentGetPage(FindShownDocument(document), match.pageIndex));
    if (const auto* object = std::get_if<lumarch::FindPageObject>(&match.element)) {
      const lumarch::PageObjectLocation location{page, object->container, object->position};
      if (page && lumarch::GetObjectAtLocation(location)) found.objects.push_back(location);
    } else if (page) {
      found.annotations.push_back({std::get<lumarch::FindAnnot>(match.element).annotDict, page});
    }
  }
  return found;
}

}  // namespace

TagNode SelectionTagger::CreateTagFromDialog() {
  CKivDlgTagNew dialog(CKivDlgTagNew::Mode::kTag, AppGetMainFrame());
  if (!dialog.Run() || !view_.CanEdit()) return nullptr;
  const auto tree = view_.GetTagTree();
  if (!tree) return nullptr;
  view_.ClearCut();
  const TagNode selected = view_.GetItemNode(view_.GetTree().GetSelectedItem());
  lumarch::TagNodeInsertPos place{tree->GetRoot(), tree->GetRoot()->GetLastChild()};
  if (selected && !IsStructureRoot(selected)) place = {selected->GetParentNode(), selected};
  const TagNode node = tree->CreateNode({place, dialog.GetTitle(), dialog.GetType()});
  if (!node) return nullptr;
  view_.RevealNode(node);
  view_.SetDocumentChanged();
  return node;
}

void SelectionTagger::OnNewTag() {
  view_.ClearCut();
  CreateTagFromDialog();
}

const SelectionTagger::TagTarget& SelectionTagger::GetTagTarget() {
  if (target_) return *target_;
  const TagNode selected = view_.GetItemNode(view_.GetTree().GetSelectedItem());
  if (view_.CheckTreeState() || !selected || IsStructureRoot(selected)) {
    const HiddenDialogs hidden({theApp.GetElementFinder()}, view_.GetDocument());
    target_ = {CreateTagFromDialog(), nullptr};
  } else if (IsElement(selected)) {
    target_ = {selected, nullptr};
  } else {
    target_ = {selected->GetParentNode(), selected};
  }
  return *target_;
}

bool SelectionTagger::HasContentToTag() const {
  QPD_Document* document = view_.GetDocument();
  return !GetFinderMatches(document).empty() || HasContentPanelItems(document) || HasSelectedText(document) ||
         !GetHighlights(FindShownDocument(document)).empty();
}

void SelectionTagger::OnCreateTagFromSelection() {
  view_.ClearCut();
  if (TagSelectedContent() || IsCancelled() || TagSelectedText() || TagContentPanelSelection()) return;
  TagSelectedTreeItems();
}

bool SelectionTagger::TagSelectedContent() {
  const std::vector<lumarch::FindInfo> matches = GetFinderMatches(view_.GetDocument());
  if (matches.empty() || !view_.CanEdit() || !view_.GetTagTree()) return false;
  const auto& [element, anchor] = GetTagTarget();
  if (!element) return false;
  const FoundContent found = Locate(view_.GetDocument(), matches);
  const auto tree = view_.GetTagTree();
  bool isTagged = false;
  {
    const lumarch::EditScope edit(view_.GetDocument());
    isTagged = tree->TagPageContent(found.objects, element, anchor) != nullptr;
    for (const TagNode& reference : tree->AddContentItems(found.annotations, element, anchor)) isTagged |= !!reference;
  }
  if (!isTagged) return false;
  view_.SetDocumentChanged();
  view_.ExpandItemTree(view_.RevealNode(element), false);
  if (const auto finder = theApp.GetElementFinder()) finder->ClearSearchForTagging();
  return true;
}

bool SelectionTagger::TagSelectedText() {
  if (!HasSelectedText(view_.GetDocument())) return false;
  auto [element, anchor] = GetTagTarget();
  if (!element) return true;
  QPD_Document* document = view_.GetDocument();
  QN_Document* shown = FindShownDocument(document);
  bool isTagged = false;
  theApp.GetTagEventHandler()->BeginBatchUpdate();
  for (const auto& [page, objects] : CollectSelectedTextObjects(shown)) {
    const TagNode last = view_.GetTagTree()->TagPageContent(objects, element, anchor);
    if (last) anchor = last;
    isTagged |= !!last;
  }
  theApp.GetTagEventHandler()->EndBatchUpdate(document);
  if (!isTagged) return true;
  TextSelectionClear(DocumentGetTextSelection(shown));
  view_.SetDocumentChanged();
  return true;
}

bool SelectionTagger::TagContentPanelSelection() {
  if (!HasContentPanelItems(view_.GetDocument())) return false;
  const auto& [element, anchor] = GetTagTarget();
  if (!element) return true;
  const TreeNodes items = TakeContentPanelSelection(view_.GetDocument());
  if (!view_.GetTagTree()->TagContentItems(items, element, anchor).empty()) view_.SetDocumentChanged();
  return true;
}

void SelectionTagger::TagSelectedTreeItems() {
  const Kivra::TreeView& tree = view_.GetTree();
  if (!tree.IsSelected(tree.GetCurrentItem())) return;
  const TagNodes nodes = view_.GetItemNodes(view_.GetRows().GetOutermost(tree.GetSelectedItems()));
  const TagNode element = view_.GetItemNode(tree.GetCurrentItem());
  if (!IsElement(element)) return;
  const CTagPanelView::UpdateLock lock(view_);
  if (view_.GetTagTree()->TagContentItems({nodes.begin(), nodes.end()}, element, nullptr).empty()) return;
  view_.SetDocumentChanged();
}

}  // namespace accessibility_plugin
