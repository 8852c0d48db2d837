// Boxes that a page draws around parts of its text, such as a list of tools beside a recipe.
#pragma once

#include "engine/order/painted_page.h"
#include "engine/tagtree/tag_tree.h"

namespace lumarch {

/// Tells whether a text that is about to get a place is a part of what stands in such a box.
class DrawnBoxes {
 public:
  DrawnBoxes(const PageObjectLocation& text, int pageIndex);

  /// A box is drawn around all of the group, and the text stands outside.
  bool PartFrom(const ITagTree::Node& group) const { return !Find(GetBox(group), text_).empty(); }
  /// The text is in a box that stands below the words, or above them.
  bool PutInColumnOf(const FloatRect& words) const;
  /// The first place in the group that follows the place, when a box holds that and the text, and not what stands
  /// before them; else the place itself.
  TagNodeInsertPos Enter(const TagNodeInsertPos& place) const;

 private:
  FloatRect GetBox(const ITagTree::Node& node) const;
  /// Those that are drawn around the one, and not around the other.
  std::vector<FloatRect> Find(const FloatRect& inside, const FloatRect& outside) const;

  const PaintedPage page_;
  const int pageIndex_;
  FloatRect text_;
};

}  // namespace lumarch
