#include "engine/check/alternate_text.h"

#include <algorithm>

#include "engine/content/content_mgr.h"
#include "engine/document/edit_scope.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/figure_parts.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/blank_text.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;

bool IsPartOfFigure(Node node) {
  do node = node->GetParentNode();
  while (node && (!IsOfType(node, {u"Figure"}) || IsPictureFrame(node)));
  return node != nullptr;
}

/// Returns the figure around this one when it is no more than a frame for it, else the figure itself.
Node FindFrameOfOne(const Node& figure) {
  const Node above = FindAround(figure->GetParentNode(), {u"Figure"});
  return above && IsPictureFrame(above) && PartsOf(above).figures == 1 ? above : figure;
}

bool IsForUse(QPD_Dictionary* annotation) { return IsLinkAnnotation(annotation) || IsWidgetAnnotation(annotation); }

bool ShowsAnnotation(const Node& figure) {
  return FindReference(figure, [](const Node& reference) {
           QPD_Dictionary* annotation = reference->GetReferencedObject();
           return annotation && !IsForUse(annotation);
         }) != nullptr;
}

/// Moves links and fields out of the figure to the place behind it: people still use them when the picture is
/// decoration.
void KeepWhatPeopleUse(CTagTree& tree, const Node& figure) {
  Node last = figure;
  for (const Node& reference : CollectContentKids(figure)) {
    QPD_Dictionary* annotation = reference->GetReferencedObject();
    if (!IsForUse(annotation)) continue;
    Node element = reference->GetParentNode();
    if (element == figure) {
      const char16_t* type = IsLinkAnnotation(annotation) ? u"Link" : u"Form";
      element = tree.CreateNode({{figure->GetParentNode(), last, nullptr}, u"", type});
      tree.MoveNode(reference, element, nullptr);
    } else {
      tree.MoveNode(element, figure->GetParentNode(), last);
    }
    last = element;
  }
}

/// Makes the content of a figure an artifact and takes the figure out of the structure. False, with nothing changed,
/// when the page cannot be edited.
bool MakeDecoration(CTagTree& tree, const Node& picture) {
  const Node figure = FindFrameOfOne(picture);
  const ITagTree::Nodes captions = PartsOf(figure).captions;
  ITagTree::Nodes content = CollectContentKids(figure);
  std::erase_if(content, [&](const Node& reference) {
    return reference->GetKind() != kStructMarkedContent ||
           std::ranges::any_of(captions, [&](const Node& caption) { return IsWithin(reference, caption); });
  });
  if (!content.empty() && !tree.RemoveContentMarks(content, kLayoutArtifact, 0)) return false;
  // The figure may have left the structure together with its content.
  if (!tree.ContainsNode(figure)) return true;
  KeepCaptions(tree, figure);
  KeepWhatPeopleUse(tree, figure);
  Node group = figure->GetParentNode();
  while (!IsGrouping(group)) group = group->GetParentNode();
  return tree.DeleteNode(FindOutermostWrapper(figure, group->GetHostNode()), /*recordUndo=*/true);
}

}  // namespace

void GiveText(QPD_Document* document, const Node& element, uint32_t kind, const std::u16string& text) {
  const EditScope edit(document);
  const bool replacesContent = (kind == kStructAlternateText || kind == kStructActualText) && !IsBlank(text);
  const auto tree = FindTagTree(document);
  if (tree && replacesContent && IsOfType(element, {u"Figure", u"Formula"})) KeepCaptions(*tree, element);
  element->SetText(kind, text);
}

bool CAlternateText::Load(bool onlyWithoutText) {
  const auto tree = GetExistingTagTree(document_);
  if (!tree || !tree->GetRoot()) return false;
  CollectFigures(tree->GetRoot());
  if (onlyWithoutText) std::erase_if(figures_, [](const auto& figure) { return !IsBlank(figure->currentText); });
  return !figures_.empty();
}

void CAlternateText::CollectFigures(const std::shared_ptr<ITagTreeNode>& parent) {
  for (int i = 0; const auto node = parent->GetChild(i); ++i) {
    if (node->GetKind() != kStructElement) continue;
    if (IsOfType(node, {u"Figure"})) Add(node);
    CollectFigures(node);
  }
}

void CAlternateText::Add(const std::shared_ptr<ITagTreeNode>& node) {
  const std::u16string text = node->GetText(kStructAlternateText);
  if (IsBlank(text) && (IsPartOfFigure(node) || IsPictureFrame(node))) return;
  const FindingPlace place = places_.LocateElement(StructNodeGetElement(node->GetHostNode()));
  figures_.push_back(
      std::make_unique<FigureRecord>(FigureRecord{node, place, text, text, false, ShowsAnnotation(node)}));
}

void CAlternateText::AddFailedFigure(QPD_StructElement* element) {
  const auto tree = FindTagTree(document_);
  if (const auto node = tree && element ? tree->GetNodeByHandle(StructNodeFromElement(element)) : nullptr) Add(node);
}

const FigureRecord* CAlternateText::Next() { return current_ + 1 < GetCount() ? figures_[++current_].get() : nullptr; }

const FigureRecord* CAlternateText::Previous() { return current_ > 0 ? figures_[--current_].get() : nullptr; }

void CAlternateText::SetAltText(bool decorative, const std::u16string& text) {
  if (current_ < 0 || current_ >= GetCount()) return;
  figures_[current_]->decorative = decorative;
  figures_[current_]->pendingText = text;
}

bool CAlternateText::CommitChanges() {
  const auto tree = FindTagTree(document_);
  if (!tree) return false;
  const EditScope edit(document_);
  bool changed = false;
  for (const auto& figure : figures_) {
    // A figure inside a decoration has left the structure with it.
    if (!tree->ContainsNode(figure->node)) continue;
    if (figure->decorative) {
      const bool isOut = MakeDecoration(*tree, figure->node);
      if (!isOut) refusedPages_.insert(figure->place.pageIndex);
      changed |= isOut;
    } else if (figure->pendingText != figure->currentText) {
      GiveText(document_, figure->node, kStructAlternateText, figure->pendingText);
      changed = true;
    }
    figure->currentText = figure->pendingText;
  }
  return changed;
}

bool CAlternateText::ApplyAltTexts(const std::u16string& text) {
  if (!FindTagTree(document_) || figures_.empty()) return false;
  const EditScope edit(document_);
  for (const auto& figure : figures_)
    if (IsBlank(figure->currentText)) GiveText(document_, figure->node, kStructAlternateText, text);
  return true;
}

}  // namespace lumarch
