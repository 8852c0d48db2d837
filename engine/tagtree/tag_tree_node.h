// A node of a document's structure tree.
#pragma once

#include "engine/tagtree/pdf_tree_node.h"
#include "platform/interface/types.h"

namespace lumarch {

/// A structure element, or a reference to content or to an object. The root stands for the structure tree itself and
/// has no host node.
class ITagTreeNode : public IPDFTreeNode {
 public:
  /// A `StructNodeKind`; -1 for the root.
  virtual int GetKind() = 0;
  virtual std::shared_ptr<ITagTreeNode> GetPrevSibling() = 0;
  /// False for a node that a released tree has left behind.
  virtual bool IsRoot() = 0;
  /// The node's own dictionary; null for the root and for a reference that is a plain number.
  virtual QPD_Dictionary* GetNodeDict() = 0;
  /// Loads all kids on the way.
  virtual std::shared_ptr<ITagTreeNode> GetLastChild() = 0;
  /// Null for the root.
  virtual QPD_StructNode* GetHostNode() = 0;
};

}  // namespace lumarch
