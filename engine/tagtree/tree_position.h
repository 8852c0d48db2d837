// Where nodes stand in a structure tree, and their order.
#pragma once

#include <memory>
#include <vector>

#include "platform/interface/types.h"

namespace lumarch {

class ITagTreeNode;

/// The indexes that lead from the root to the node; empty for the root and for a node that is not in the tree. Compared
/// as such, paths are in document order: a parent comes before its kids.
std::vector<int> GetIndexPath(const std::shared_ptr<ITagTreeNode>& node);
/// Returns the same path for a host node.
std::vector<int> GetElementIndexPath(QPD_StructNode* node);
/// Returns the place of a host node among its siblings; -1 when it is not in the tree.
int GetStructNodeIndex(QPD_StructNode* node);

/// Sorts in document order, or with `descending` the other way round, where every kid comes before its parent.
void SortNodesByPosition(std::vector<std::shared_ptr<ITagTreeNode>>& nodes, bool descending);

}  // namespace lumarch
