#include "engine/tagtree/host_kids.h"

#include "platform/interface/struct_node.h"
#include "platform/interface/struct_tree.h"

namespace lumarch {

HostKids HostKids::Around(QPD_StructNode* node) { return {StructNodeGetTree(node), StructNodeGetParent(node)}; }

int HostKids::Count() const { return parent_ ? StructElementCountKids(parent_) : StructTreeCountKids(tree_); }

QPD_StructNode* HostKids::At(int index) const {
  if (parent_) return StructElementGetKid(parent_, index);
  return StructNodeFromElement(StructTreeGetKid(tree_, index));
}

bool HostKids::Insert(QPD_StructNode* node, int index) const {
  if (parent_) return StructTreeInsertKid(tree_, node, parent_, index);
  QPD_StructElement* element = StructNodeGetElement(node);
  return element && StructTreeInsertTopElement(tree_, element, index);
}

}  // namespace lumarch
