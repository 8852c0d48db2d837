// A place in a structure tree, for undo.
#pragma once

#include "platform/interface/types.h"

namespace lumarch {

class ITagTreeNode;

/// Names host nodes, which last as long as their document is open. Node objects would not do: a tree that is read anew
/// has others.
struct HostPlace {
  /// Where the node hangs now.
  static HostPlace Of(ITagTreeNode& node);

  /// Null for the root.
  QPD_StructNode* parent;
  /// The kid in front; null for the first place.
  QPD_StructNode* anchor;
};

}  // namespace lumarch
