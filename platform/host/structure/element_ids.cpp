/*
 * Keeps a map from ids to elements and each element's place in it, so a changed id is moved
 * without a search.
 */
#include "platform/host/structure/element_ids.h"

#include "platform/host/structure/struct_tree.h"

namespace host {

void ElementIds::Note(QPD_StructElement* element) {
  const std::string_view id = element->Id();
  const auto known = places_.find(element);
  if (known != places_.end()) {
    if (known->second->first == id) return;
    elements_.erase(known->second);
    places_.erase(known);
  }
  if (!id.empty()) places_[element] = elements_.emplace(id, element);
}

QPD_StructElement* ElementIds::Find(std::string_view id) const {
  const auto [first, last] = elements_.equal_range(id);
  // Noting an element does not prove that it is in the tree, so duplicates are tried in turn.
  for (auto entry = first; entry != last; ++entry)
    if (entry->second->Tree()->Contains(entry->second)) return entry->second;
  return nullptr;
}

}  // namespace host
