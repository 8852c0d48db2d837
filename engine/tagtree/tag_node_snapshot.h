// A node of a structure tree that undo takes out and puts back.
#pragma once

#include "engine/tagtree/host_place.h"

namespace lumarch {

/// The node with the place that it had when the snapshot was made.
class TagNodeSnapshot {
 public:
  /// For the root it keeps the document's whole structure.
  TagNodeSnapshot(ITagTreeNode& node, QPD_Document* document);

  // Both are announced like any other edit, but leave no undo step.
  void Remove() const;
  void Reinsert() const;

 private:
  void ReinsertRoot() const;

  QPD_Document* document_;
  /// Null for the root.
  QPD_StructNode* node_;
  HostPlace place_;
  // The document's whole structure, kept only for the root.
  QPD_Dictionary* structure_ = nullptr;
  bool wasTagged_ = false;
};

}  // namespace lumarch
