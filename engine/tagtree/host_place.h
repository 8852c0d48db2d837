// A place in a structure tree, for undo.
#pragma once

#include "platform/interface/types.h"

namespace lumarch {

class ITagTreeNode;

/// The host's nodes are kept, because they last as long as the document is open. Node objects don't: a tree that is
/// read anew has other ones.
struct HostPlace {
  /// Returns the place that the node has now.
  static HostPlace Of(ITagTreeNode& node);

  /// Null for the root.
  QPD_StructNode* parent;
  /// The kid in front; null for the first place.
  QPD_StructNode* anchor;
};

}  // namespace lumarch
