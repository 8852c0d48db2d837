// Links on their way to another place in the structure.
#pragma once

#include <set>

#include "engine/order/content_piece.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// Serves an edit that gives page content to other elements. A link goes along as a whole when all its text goes to one
/// of them, and otherwise keeps what is left of it.
class WholeLinks {
 public:
  using Objects = std::vector<PageObjectLocation>;

  /// The objects of each group are for one element. They get marked content of their own where they are in links.
  WholeLinks(CTagTree& tree, QPD_Page* page, const std::vector<Objects>& groups = {});

  /// Puts the objects of one group behind what the element holds.
  void TagInto(const ITagTree::Node& element, const Objects& group);
  /// A link that was chosen with content belongs to what it lies on. One that has text of its own stays with that, and
  /// one that lies on nothing stays where it is.
  void TakeAnnotation(const ITagTree::Node& element, QPD_Dictionary* link);

 private:
  /// Empty for an object in no link.
  ITagTree::Node FindLink(const PageObjectLocation& object);
  /// The text that the annotation lies on, or else the picture. All of it is in links when there is nothing else.
  ContentPieces FindContentUnder(QPD_Dictionary* annotation);
  /// The link, a new one without any, takes the content where that stands; in the element when it is not tagged yet.
  ITagTree::Node PutAround(const ContentPieces& content, ITagTree::Node link, const ITagTree::Node& element);

  CTagTree& tree_;
  QPD_Page* page_;
  std::set<ITagTree::Node> whole_;
};

}  // namespace lumarch
