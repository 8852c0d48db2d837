// What a figure is made of, and captions that must be heard whatever is said of the picture.
#pragma once

#include "engine/tagtree/tag_tree.h"

namespace lumarch {

class CTagTree;

/// What there is below a figure.
struct FigureParts {
  int figures = 0;
  ITagTree::Nodes captions;
  /// Some of it is in neither.
  bool hasOwnContent = false;

  explicit FigureParts(const ITagTree::Node& figure) { Add(figure, true); }

 private:
  void Add(const ITagTree::Node& element, bool isOwn);
};

/// Captions leave a figure whose text would be heard in place of them, or that is heard no more.
void KeepCaptions(CTagTree& tree, const ITagTree::Node& figure);

}  // namespace lumarch
