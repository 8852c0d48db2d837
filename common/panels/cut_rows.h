// The rows that wait to be pasted.
#pragma once

#include "common/panels/tree_rows.h"

namespace accessibility_plugin {

/// Exactly these rows are grey. A row that leaves the tree leaves the list.
class CutRows {
 public:
  explicit CutRows(TreeRows& rows) : rows_(rows) {}

  /// Replaces the former ones.
  void Set(TreeItems items);
  void Clear() { Set({}); }
  /// In the order of the tree, without those that lie in another of them.
  TreeItems Get() const { return rows_.GetOutermost(items_); }

 private:
  TreeRows& rows_;
  TreeItems items_;
};

}  // namespace accessibility_plugin
