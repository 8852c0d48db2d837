// Elements that an edit takes content from.
#pragma once

#include <set>

#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// Deletes those that are left without anything, with the elements above them that held nothing else.
class EmptiedElements {
 public:
  explicit EmptiedElements(CTagTree& tree) : tree_(tree) {}

  /// To be called while the reference is in its place.
  void Watch(const ITagTree::Node& reference);
  void Watch(const std::vector<PageObjectLocation>& objects);
  void Watch(QPD_Page* page, QPD_Dictionary* annotation);
  void Delete();

 private:
  CTagTree& tree_;
  /// Each before those around it.
  ITagTree::Nodes elements_;
  std::set<ITagTree::Node> watched_;
};

}  // namespace lumarch
