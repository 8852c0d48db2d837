// "IDTree", the document's map from ids to structure elements.
#pragma once

#include <vector>

#include "platform/host/pdf/key_tree.h"
#include "platform/host/structure/struct_node.h"

namespace host {

class IdTree {
 public:
  explicit IdTree(QPD_Dictionary* root) : tree_(root, "IDTree") {}

  /// Adds the element under its id, unless another element has it already.
  void Add(const QPD_StructElement& element);
  /// Takes the element out; another element of the same id stays.
  void Remove(const QPD_StructElement& element);
  /// Makes the tree hold the ids of these elements and no others.
  void Write(const std::vector<const QPD_StructElement*>& elements);

 private:
  NameTree tree_;
};

}  // namespace host
