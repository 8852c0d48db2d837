// Figures without content: word processors leave them so, and say by the box alone which picture they describe.
#pragma once

#include <utility>
#include <vector>

#include "engine/order/content_piece.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// Those of one page. Holds as long as the structure stays as it is.
class BareFigures {
 public:
  BareFigures(CTagTree& tree, QPD_Page* page);

  /// The one that describes what the page shows there; empty when none does.
  ITagTree::Node Find(const FloatRect& box) const;
  /// The one whose picture the object is, or is a part of.
  ITagTree::Node FindAround(const PageObjectLocation& object) const;
  /// With their boxes.
  std::vector<std::pair<ITagTree::Node, FloatRect>> GetAll() const;

 private:
  void Collect(QPD_StructNode* node, QPD_Dictionary* page);

  CTagTree& tree_;
  std::vector<std::pair<QPD_StructNode*, FloatRect>> figures_;
};

/// Gives those the content that they describe and the pieces hold, so that it stands in the structure like any other.
void FillBareFigures(CTagTree& tree, QPD_Page* page, const ContentPieces& pieces);
/// Deletes those that describe a picture among the pieces.
void DeleteBareFigures(CTagTree& tree, QPD_Page* page, const ContentPieces& pieces);

}  // namespace lumarch
