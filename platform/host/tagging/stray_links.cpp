#include "platform/host/tagging/stray_links.h"

#include "platform/host/pdf/change_log.h"
#include "platform/host/structure/struct_trees.h"

namespace host {

namespace {

/// The page that the content of the node begins on; null when nothing says it.
QPD_Dictionary* FindPage(const QPD_StructNode& node) {
  if (QPD_Dictionary* page = node.Page()) return page;
  if (node.Kind() != kStructElement) return nullptr;
  for (const QPD_StructNode* kid : static_cast<const QPD_StructElement&>(node).Kids())
    if (QPD_Dictionary* page = FindPage(*kid)) return page;
  return nullptr;
}

}  // namespace

void StrayLinks::BeforeSave() {
  const auto& trees = document_->Part<StructTrees>();
  // Nothing can have left a structure that nobody has looked at.
  if (!trees.WereUsed()) return;
  Return();
  const ChangeLog::Pause pause(document_);
  for (const ElementLink& link : FindElementLinks(*document_))
    if (const QPD_StructElement* element = trees.FindLost(link.element)) Remove(link, *element);
}

void StrayLinks::Return() {
  const ChangeLog::Pause pause(document_);
  std::erase_if(removed_, [this](const Removed& removed) {
    const auto& [link, value, destination] = removed;
    if (document_->Part<StructTrees>().FindLost(link.element)) return false;
    if (!link.owner->Has(link.key)) link.owner->Set(link.key, value);
    if (destination && link.owner->GetArray("Dest") == destination) link.owner->Remove("Dest");
    return true;
  });
}

void StrayLinks::Remove(const ElementLink& link, const QPD_StructElement& element) {
  Removed& removed = removed_.emplace_back(link, link.owner->Remove(link.key), nullptr);
  if (!link.IsBookmark() || link.owner->Has("Dest") || link.owner->Has("A")) return;
  QPD_Dictionary* page = FindPage(element);
  if (!page || document_->PageIndex(page->number) < 0) return;
  removed.destination = NewArray();
  removed.destination->Add(page);
  removed.destination->Add(NewName("Fit"));
  link.owner->Set("Dest", removed.destination);
}

}  // namespace host
