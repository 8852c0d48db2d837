// Has content of a page painted at another place of its order.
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
  /// In their new order, with the untagged ones that have to go along.
  std::vector<PaintedObject> objects;
  ListPlace place;
  /// From the list of the place to the page.
  FloatMatrix matrix;
};

/// How the units get to the place, one behind the other. Without a value where the page would look different then.
std::optional<ContentMove> PlanContentMove(QPD_Page* page, const PaintedPage& painted, const ReadingUnits& units,
                                           ListPlace place);

/// Moves units of one page in its content. Their references stay where they are in the structure.
class ReadingMover {
 public:
  /// The tree is null for a document without structure.
  ReadingMover(ContentItemsEdit& edit, CTagTree* tree, QPD_Page* page) : edit_(edit), tree_(tree), page_(page) {}

  /// Gives each unit marked content and references of its own.
  void Separate(const ReadingUnits& units);
  /// For units that were separated; they learn where their objects are then. False when all stood there already.
  bool MoveContent(const ContentMove& move, ReadingUnits& units);

 private:
  /// Answers the position of the object then.
  uint64_t MoveInList(const PageObjectLocation& object, uint64_t after);

  ContentItemsEdit& edit_;
  CTagTree* tree_;
  QPD_Page* page_;
};

}  // namespace lumarch
