#include "engine/tagtree/places_behind.h"

#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tag_tree_node.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;

/// Whether the element is read as one thing, or will be once it has its text. Nothing else that is put into it is
/// heard.
bool IsReadAsOne(const Node& element) {
  return IsOfType(element, {u"Figure", u"Formula", u"Link", u"Annot", u"Form"}) ||
         !element->GetText(kStructAlternateText).empty() || !element->GetText(kStructActualText).empty();
}

}  // namespace

TagNodeInsertPos GetEnd(const Node& parent) { return {parent, parent->GetLastChild(), nullptr}; }

TagNodeInsertPos GetPlaceBehind(const Node& reference) {
  const Node element = reference->GetParentNode();
  const Node parent = element->GetParentNode();
  const bool canLeave = !IsOfType(element, {u"Document"}) && !HasFixedKids(parent);
  if (element->GetChildCount() < 2 && canLeave) return {parent, element, nullptr};
  return {element, reference, nullptr};
}

TagNodeInsertPos GetEndOfDocument(const Node& root) {
  const Node last = root->GetLastChild();
  return GetEnd(last && IsOfType(last, {u"Document"}) ? last : root);
}

TagNodeInsertPos GetHeardPlaceBehind(const Node& reference) {
  TagNodeInsertPos place = GetPlaceBehind(reference);
  for (Node above = reference->GetParentNode(); !above->IsRoot(); above = above->GetParentNode()) {
    const Node parent = above->GetParentNode();
    if (IsReadAsOne(above) && !HasFixedKids(parent)) place = {parent, above, nullptr};
  }
  return place;
}

bool IsInArtifact(const Node& reference) { return reference->GetParentNode()->GetType() == u"Artifact"; }

}  // namespace lumarch
