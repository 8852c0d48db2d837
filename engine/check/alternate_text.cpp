#include "engine/check/alternate_text.h"

#include "engine/document/edit_scope.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/blank_text.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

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
    if (node->GetType() == u"Figure") Add(node);
    CollectFigures(node);
  }
}

void CAlternateText::Add(const std::shared_ptr<ITagTreeNode>& node) {
  const std::u16string text = node->GetText(kStructAlternateText);
  const FindingPlace place = places_.LocateElement(StructNodeGetElement(node->GetHostNode()));
  figures_.push_back(std::make_unique<FigureRecord>(FigureRecord{node, place, text, text}));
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
  const EditScope edit(document_);
  bool changed = false;
  for (const auto& figure : figures_) {
    if (figure->decorative) {
      changed |= figure->node->SetType(u"Artifact");
    } else if (figure->pendingText != figure->currentText) {
      figure->node->SetText(kStructAlternateText, figure->pendingText);
      changed = true;
    }
    figure->currentText = figure->pendingText;
  }
  return changed;
}

bool CAlternateText::ApplyAltTexts(const std::u16string& text) {
  const EditScope edit(document_);
  for (const auto& figure : figures_)
    if (IsBlank(figure->currentText)) figure->node->SetText(kStructAlternateText, text);
  return !figures_.empty();
}

}  // namespace lumarch
