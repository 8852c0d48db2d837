// The kids of a structure element or of the whole tree, as the host holds them.
#pragma once

#include "platform/interface/types.h"

namespace lumarch {

/// The host lists elements at the top level and nodes below elements; here both are nodes.
class HostKids {
 public:
  /// Without a parent element the kids are those of the tree.
  HostKids(QPD_StructTree* tree, QPD_StructElement* parent) : tree_(tree), parent_(parent) {}
  /// Returns the kids that the node is one of.
  static HostKids Around(QPD_StructNode* node);

  int Count() const;
  /// Null when out of range.
  QPD_StructNode* At(int index) const;
  /// An index behind the last kid means the end. A node that is in the tree is moved; the index counts without it.
  /// False, and nothing done, for a node that cannot be a kid here.
  bool Insert(QPD_StructNode* node, int index) const;

 private:
  QPD_StructTree* tree_;
  QPD_StructElement* parent_;
};

}  // namespace lumarch
