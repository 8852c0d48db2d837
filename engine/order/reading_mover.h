// Has content of a page read at another place.
#pragma once

#include <set>

#include "engine/content/content_items_edit.h"
#include "engine/order/emptied_elements.h"
#include "engine/order/painted_page.h"

namespace lumarch {

/// Content that stays together.
struct ReadingUnit {
  std::vector<PageObjectLocation> objects;
  std::vector<QPD_Dictionary*> annotations;
};
using ReadingUnits = std::vector<ReadingUnit>;

/// Moves units of one page, one behind the other, in its content and in the structure. Each of the two may be done
/// alone.
class ReadingMover {
 public:
  /// The tree is null for a document without structure.
  ReadingMover(ContentItemsEdit& edit, CTagTree* tree, QPD_Page* page, int pageIndex)
      : edit_(edit), tree_(tree), page_(page), pageIndex_(pageIndex) {}

  /// Puts the objects behind the one at the position of the list, or to its front for 0. False, and nothing done, where
  /// the page would look different then.
  bool MoveContent(ReadingUnits& units, QPD_PageObjectHolder* list, uint64_t after);
  /// Puts what refers to the units behind that reference, or to the top of the page for null.
  void MoveStructure(const ReadingUnits& units, const ITagTree::Node& behind);
  /// Puts it behind that of the first unit, which stays.
  void GatherStructure(const ReadingUnits& units);

  bool HasMoved() const { return hasMoved_; }

 private:
  using Node = ITagTree::Node;
  using Nodes = ITagTree::Nodes;

  void Separate(const ReadingUnits& units);
  Nodes GetReferences(const ReadingUnit& unit) const;
  void MoveStructure(const ReadingUnits& units, const Node& behind, bool staysFirst);
  Node Place(const Node& node, TagNodeInsertPos place);

  ContentItemsEdit& edit_;
  CTagTree* tree_;
  QPD_Page* page_;
  const int pageIndex_;
  bool hasMoved_ = false;
};

/// Behind the marked content that the object is in.
uint64_t FindEndOfSequence(QPD_PageObjectHolder* list, uint64_t position);

}  // namespace lumarch
