// Has content of a page painted at another place of its order.
#pragma once

#include "engine/content/content_items_edit.h"
#include "engine/order/painted_page.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// Content that stays together.
struct ReadingUnit {
  std::vector<PageObjectLocation> objects;
  std::vector<QPD_Dictionary*> annotations;
};
using ReadingUnits = std::vector<ReadingUnit>;

/// Moves units of one page, one behind the other, in its content. Their references stay where they are in the
/// structure.
class ReadingMover {
 public:
  /// The tree is null for a document without structure.
  ReadingMover(ContentItemsEdit& edit, CTagTree* tree, QPD_Page* page) : edit_(edit), tree_(tree), page_(page) {}

  /// Puts the objects behind the one at the position of the list, or to its front for 0. False, and nothing done, where
  /// the page would look different then.
  bool MoveContent(ReadingUnits& units, QPD_PageObjectHolder* list, uint64_t after);
  /// Gives each unit marked content and references of its own.
  void Separate(const ReadingUnits& units);
  ITagTree::Nodes GetReferences(const ReadingUnit& unit) const;

  bool HasMoved() const { return hasMoved_; }

 private:
  ContentItemsEdit& edit_;
  CTagTree* tree_;
  QPD_Page* page_;
  bool hasMoved_ = false;
};

/// Behind the marked content that the object is in.
uint64_t FindEndOfSequence(QPD_PageObjectHolder* list, uint64_t position);

}  // namespace lumarch
