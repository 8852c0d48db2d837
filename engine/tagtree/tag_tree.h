// A document's structure.
#pragma once

#include <memory>

#include "platform/interface/types.h"

namespace lumarch {

class ITagTreeNode;

/// The structure tree of one document as the system sees it. Nodes are made when they are first reached and stay the
/// same objects until the tree is released, so that callers may compare them.
class ITagTree {
 public:
  virtual ~ITagTree() = default;

  virtual std::shared_ptr<ITagTreeNode> GetRoot() = 0;
  virtual QPD_StructTree* GetStructTreeHandle() = 0;
  /// Reads the kids of the node afresh, as new node objects. False for a node that can have none.
  virtual bool ReloadChildren(const std::shared_ptr<ITagTreeNode>& node) = 0;
};

/// What only the engine may do with a tree.
class IInnerTagTree : public ITagTree {
 public:
  /// The one node object of a host node, loaded with everything on the way to it; empty for a host node outside the
  /// tree.
  virtual std::shared_ptr<ITagTreeNode> GetNodeByHandle(QPD_StructNode* handle) = 0;
  virtual bool ContainsNode(const std::shared_ptr<ITagTreeNode>& node) = 0;
  /// Searches the nodes that are loaded already, below `start` or in the whole tree; loads nothing.
  virtual std::shared_ptr<ITagTreeNode> FindNodeInSubtree(QPD_StructNode* handle,
                                                          const std::shared_ptr<ITagTreeNode>& start) = 0;
  /// A node object that has no place in the tree yet.
  virtual std::shared_ptr<ITagTreeNode> CreateNodeWrapper(QPD_StructNode* handle) = 0;
};

}  // namespace lumarch
