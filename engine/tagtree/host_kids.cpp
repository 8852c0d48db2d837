#include "engine/tagtree/host_kids.h"

#include "platform/interface/struct_node.h"
#include "platform/interface/struct_tree.h"

namespace lumarch {

int HostKids::Count() const { return parent_ ? StructElementCountKids(parent_) : StructTreeCountKids(tree_); }

QPD_StructNode* HostKids::At(int index) const {
  if (parent_) return StructElementGetKid(parent_, index);
  QPD_StructElement* element = StructTreeGetKid(tree_, index);
  return element ? StructNodeFromElement(element) : nullptr;
}

int HostKids::IndexOf(QPD_StructNode* node, int expected) const {
  const int count = Count();
  if (expected >= 0 && expected < count && At(expected) == node) return expected;
  for (int i = 0; i < count; ++i)
    if (At(i) == node) return i;
  return -1;
}

void HostKids::Insert(QPD_StructNode* node, int index) const {
  if (parent_) {
    StructTreeInsertKid(tree_, node, parent_, index);
  } else if (QPD_StructElement* element = StructNodeGetElement(node)) {
    StructTreeInsertTopElement(tree_, element, index);
  }
}

}  // namespace lumarch
