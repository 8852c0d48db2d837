#include "platform/host/tagging/element_builder.h"

#include <algorithm>
#include <string>

#include "platform/host/structure/header_scopes.h"
#include "platform/host/tagging/element_attributes.h"
#include "platform/host/tagging/element_type.h"

namespace host {

ElementBuilder::ElementBuilder(QPD_StructTree* tree) : tree_(tree), document_(tree->NewElement("Document")) {
  tree_->Insert(document_, nullptr, 0);
}

void ElementBuilder::Add(QPD_Dictionary* page, const Region& regions, const ContentMarker& marks) {
  page_ = page;
  marks_ = &marks;
  const size_t begin = document_->Kids().size();
  AddKids(regions, document_);
  lastPage_ = begin;
}

void ElementBuilder::Finish() const {
  for (const QPD_StructElement* table : tables_) WriteScopes(*table);
}

void ElementBuilder::AddKids(const Region& region, QPD_StructElement* element) {
  AddContent(region, element);
  for (const Region& kid : region.kids) {
    if (kid.type == Region::kArtifact || !HasContent(kid)) continue;
    if (kid.type == Region::kSpan) {
      AddKids(kid, element);
      continue;
    }
    QPD_StructElement* below = kid.goesOn ? FindOpen(kid, *element) : nullptr;
    if (!below) {
      below = tree_->NewElement(ElementType(kid), page_);
      Append(below, element);
      WriteAttributes(kid, below);
      if (kid.type == Region::kTable) tables_.push_back(below);
      if (kid.type == Region::kNote) below->SetId("Note" + std::to_string(++notes_));
    }
    if (kid.isContinued) continued_ = below;
    AddKids(kid, below);
  }
}

void ElementBuilder::AddContent(const Region& region, QPD_StructElement* element) {
  for (const RegionContent& content : region.content) {
    if (content.annotation) Append(tree_->NewObjectReference(page_, content.annotation), element);
    if (const TaggedSequence* sequence = marks_->Find(content))
      Append(tree_->NewMarkedContent(page_, sequence->list->Dict(), sequence->mcid), element);
  }
}

void ElementBuilder::Append(QPD_StructNode* node, QPD_StructElement* parent) {
  tree_->Insert(node, parent, static_cast<int>(parent->Kids().size()));
}

bool ElementBuilder::HasContent(const Region& region) const {
  const bool isCell = region.type == Region::kHeaderCell || region.type == Region::kDataCell;
  return isCell ||
         std::ranges::any_of(
             region.content,
             [this](const RegionContent& content) { return content.annotation || marks_->Find(content); }) ||
         std::ranges::any_of(region.kids, [this](const Region& kid) { return HasContent(kid); });
}

QPD_StructElement* ElementBuilder::FindOpen(const Region& region, const QPD_StructElement& parent) const {
  if (region.type == Region::kParagraph) return continued_;
  const std::vector<QPD_StructNode*>& kids = parent.Kids();
  const std::string type = ElementType(region);
  const size_t first = &parent == document_ ? lastPage_ : 0;
  for (size_t i = kids.size(); i-- > first;)
    if (QPD_StructElement* element = kids[i]->Element(); element && element->Type() == type) return element;
  return nullptr;
}

}  // namespace host
