/*
 * Removes elements that an edit has emptied: `Watch` notes the ones around some content before it
 * is moved, and `Delete` looks afterwards which of them have no kids left.
 */
#include "engine/order/emptied_elements.h"

#include <algorithm>

namespace lumarch {

void EmptiedElements::Watch(const ITagTree::Node& reference) {
  for (auto element = reference->GetParentNode(); element && !element->IsRoot(); element = element->GetParentNode()) {
    // What was watched before stands in front of those around it already.
    if (std::ranges::find(elements_, element) != elements_.end()) return;
    elements_.push_back(element);
  }
}

void EmptiedElements::Watch(const std::vector<PageObjectLocation>& objects) {
  for (const auto& reference : tree_.GetNodesOfContentItem(objects)) Watch(reference);
}

void EmptiedElements::Delete() {
  // Deleting an inner element may have taken those above it along, hence the check that the tree
  // still has it.
  for (const auto& element : elements_)
    if (tree_.ContainsNode(element) && element->GetChildCount() == 0) tree_.DeleteWhenEmpty(element);
  elements_.clear();
}

}  // namespace lumarch
