// A node of a document tree: a structure node or a piece of page content.
#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace lumarch {

/// What tag nodes and content items share. Nodes hold their kids in document order and know their parent weakly; two
/// nodes are the same thing exactly when they are the same object.
class IPDFTreeNode {
 public:
  virtual ~IPDFTreeNode() = default;

  /// Empty for the root.
  virtual std::shared_ptr<IPDFTreeNode> GetParent() = 0;
  virtual std::shared_ptr<IPDFTreeNode> GetNextSibling() = 0;
  virtual std::shared_ptr<IPDFTreeNode> GetFirstChild() = 0;
  virtual uint32_t GetChildCount() = 0;
  virtual bool IsContentItem() = 0;
  /// One line, for tree views.
  virtual std::u16string GetDisplayText() = 0;
};

}  // namespace lumarch
