// Where new structure goes, and what it is.
#pragma once

#include <memory>
#include <string>

#include "platform/interface/types.h"

namespace lumarch {

class ITagTreeNode;

/// A place among the kids of a node.
struct TagNodeInsertPos {
  std::shared_ptr<ITagTreeNode> parent;
  /// The kid that the new node follows; empty for the first place.
  std::shared_ptr<ITagTreeNode> anchor;
  /// The page dictionary that the new node names; may be null.
  QPD_Dictionary* page = nullptr;
};

/// A new structure element.
struct TagNodeCreateInfo : TagNodeInsertPos {
  /// Written only when it is not empty.
  std::u16string title;
  /// Such as "P".
  std::u16string type;
};

}  // namespace lumarch
