// The engine's own node of a structure tree.
#pragma once

#include <memory>

#include "engine/tagtree/tag_tree_node.h"

namespace lumarch {

class CTagTree;

/// Stands for one host node. A node owns its first child and its next sibling, so the kids of a node are a chain in
/// document order. What is loaded of the chain is always the beginning of the host's kids: it grows at its end when
/// somebody walks on. The parent is known weakly.
class CTagTreeNode : public ITagTreeNode, public std::enable_shared_from_this<CTagTreeNode> {
 public:
  explicit CTagTreeNode(QPD_StructNode* hostNode) : hostNode_(hostNode) {}
  /// The root of a document's tree.
  explicit CTagTreeNode(QPD_Document* document) : document_(document) {}
  /// Releases what hangs on the node without recursion, however long the chain is.
  ~CTagTreeNode() override;

  std::shared_ptr<IPDFTreeNode> GetParent() override { return parent_.lock(); }
  std::shared_ptr<IPDFTreeNode> GetNextSibling() override;
  std::shared_ptr<IPDFTreeNode> GetFirstChild() override;
  uint32_t GetChildCount() override;
  bool IsContentItem() override { return false; }

  int GetKind() override;
  std::shared_ptr<ITagTreeNode> GetPrevSibling() override;
  bool IsRoot() override { return document_ != nullptr; }
  QPD_Dictionary* GetNodeDict() override;
  std::shared_ptr<ITagTreeNode> GetLastChild() override;
  QPD_StructNode* GetHostNode() override { return hostNode_; }

 private:
  friend class CTagTree;

  /// The tree that now belongs to the node's document; empty for a node that has none any more.
  std::shared_ptr<CTagTree> GetTree() const;
  /// Null for the root and for references.
  QPD_StructElement* GetElement() const;

  QPD_StructNode* hostNode_ = nullptr;
  QPD_Document* document_ = nullptr;
  std::weak_ptr<CTagTreeNode> parent_;
  std::shared_ptr<CTagTreeNode> nextSibling_;
  std::shared_ptr<CTagTreeNode> firstChild_;
  // Place among the host's kids when the node was linked. Edits in front of it make it wrong: always to be checked.
  int expectedIndex_ = 0;
};

}  // namespace lumarch
