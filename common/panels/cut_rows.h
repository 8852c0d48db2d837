// The rows that wait to be pasted.
#pragma once

#include "common/panels/tree_rows.h"

namespace accessibility_plugin {

/// Shows the rows grey. A row that leaves the tree leaves the list.
class CutRows {
 public:
  explicit CutRows(TreeRows& rows) : rows_(rows) {}

  void Set(TreeItems items);
  void Clear() { Set({}); }
  /// The rows in the order of the tree, without those that lie in another of them.
  TreeItems Get() const { return rows_.GetOutermost(items_); }

 private:
  TreeRows& rows_;
  TreeItems items_;
};

}  // namespace accessibility_plugin
