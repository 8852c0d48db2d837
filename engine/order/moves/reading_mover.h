// Moves content of a page to another place in the order of painting.
#pragma once

#include <optional>

#include "engine/content/content_items_edit.h"
#include "engine/order/pieces/painted_page.h"
#include "engine/order/pieces/tagged_page.h"

namespace lumarch {

/// Content that stays together.
struct ReadingUnit {
  std::vector<PageObjectLocation> objects;
  std::vector<QPD_Dictionary*> annotations;

  ITagTree::Nodes GetReferences(const TaggedPage& page) const;
};
using ReadingUnits = std::vector<ReadingUnit>;

/// A move after which the page looks the same.
struct ContentMove {
  /// The objects in their new order, with the untagged ones that have to go along.
  std::vector<PaintedObject> objects;
  ListPlace place;
  /// The way from the list of the place to the page.
  FloatMatrix matrix;
};

/// Plans how the units get to the place, one behind the other. Without a value when the page would then look different.
std::optional<ContentMove> PlanContentMove(QPD_Page* page, const PaintedPage& painted, const ReadingUnits& units,
                                           ListPlace place);

/// Moves units of one page in its content. Their references stay where they are in the structure.
class ReadingMover {
 public:
  /// The tree is null for a document without structure.
  ReadingMover(ContentItemsEdit& edit, CTagTree* tree, QPD_Page* page) : edit_(edit), tree_(tree), page_(page) {}

  /// Gives each unit marked content and references of its own.
  void Separate(const ReadingUnits& units);
  /// Moves units that were separated before, and tells them where their objects are then. False when all stood there
  /// already.
  bool MoveContent(const ContentMove& move, ReadingUnits& units);

 private:
  /// Returns the new position of the object.
  uint64_t MoveInList(const PageObjectLocation& object, uint64_t after);

  ContentItemsEdit& edit_;
  CTagTree* tree_;
  QPD_Page* page_;
};

}  // namespace lumarch
