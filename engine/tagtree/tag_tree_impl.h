// The engine's own structure tree of one document.
#pragma once

#include <memory>
#include <vector>

#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_node_impl.h"
#include "platform/interface/holders.h"
#include "platform/interface/struct_tree.h"

namespace lumarch {

/// Owns the host's tree handle and the root node, and with it all nodes that were reached so far.
class CTagTree : public IInnerTagTree {
 public:
  explicit CTagTree(HostHolder<StructTreeRelease> hostTree) : hostTree_(std::move(hostTree)) {}
  /// Nodes that somebody still holds are left without a document.
  ~CTagTree() override;

  std::shared_ptr<ITagTreeNode> GetRoot() override;
  QPD_StructTree* GetStructTreeHandle() override { return hostTree_; }
  bool ReloadChildren(const std::shared_ptr<ITagTreeNode>& node) override;

  std::shared_ptr<ITagTreeNode> GetNodeByHandle(QPD_StructNode* handle) override;
  bool ContainsNode(const std::shared_ptr<ITagTreeNode>& node) override;
  std::shared_ptr<ITagTreeNode> FindNodeInSubtree(QPD_StructNode* handle,
                                                  const std::shared_ptr<ITagTreeNode>& start) override;
  std::shared_ptr<ITagTreeNode> CreateNodeWrapper(QPD_StructNode* handle) override;

  QPD_Document* GetDocument() const { return StructTreeGetDocument(hostTree_); }

  /// Gives the node its place below the parent, behind the anchor or as the first kid; in the host's tree too when it
  /// is not linked there yet. A node that is its own anchor stays where it is.
  void InsertChildNode(const std::shared_ptr<CTagTreeNode>& node, const std::shared_ptr<CTagTreeNode>& parent,
                       const std::shared_ptr<CTagTreeNode>& anchor);

 private:
  void LinkHostNode(QPD_StructNode* node, const CTagTreeNode& parent, const CTagTreeNode* anchor);
  /// The indexes that lead from the top to the node; empty for a node outside the tree.
  std::vector<int> GetIndexPath(QPD_StructNode* node);

  HostHolder<StructTreeRelease> hostTree_;
  std::shared_ptr<CTagTreeNode> root_;
};

}  // namespace lumarch
