// What a panel says about the rows of its tree.
#pragma once

#include <any>
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "platform/kivra/tree_view.h"

namespace accessibility_plugin {

using TreeItems = std::vector<Kivra::TreeItem>;

/// Names what a row stands for: a thing by its address, a run of things by those of its ends, or a place by two
/// numbers. No two rows of a tree have the same.
struct RowKey {
  // The things must stay at their addresses for as long as the row is there.
  RowKey(const void* thing) : first(reinterpret_cast<intptr_t>(thing)) {}
  RowKey(const void* begin, const void* end)
      : first(reinterpret_cast<intptr_t>(begin)), second(reinterpret_cast<intptr_t>(end)) {}
  RowKey(int group, int index) : first(group), second(index) {}

  bool operator==(const RowKey&) const = default;

  struct Hash {
    size_t operator()(const RowKey& key) const {
      constexpr size_t kSpread = 1000003;
      return static_cast<size_t>(key.first) * kSpread + static_cast<size_t>(key.second);
    }
  };

  intptr_t first;
  int64_t second = INT64_MIN;
};

struct PanelRow {
  RowKey key;
  std::u16string text;
  /// The panel's own number for the icon, which `IRowSource::LoadIcon` gets.
  int icon = 0;
  /// Gives the row an expander. The children are asked for when it is opened.
  bool hasChildren = false;
  bool canRename = false;
  bool isBold = false;
  /// Any value that the panel keeps with the row, see `TreeRows::GetData`.
  std::any data = {};
};

/// What the rows ask of their panel.
class IRowSource {
 public:
  /// The rows right below one that is opened or filled anew, as they should be now; those at the top for null.
  virtual std::vector<PanelRow> GetChildRows(Kivra::TreeItem parent) = 0;
  /// Loads the image of an icon, once for each theme. `grey` is for rows that were cut.
  virtual Kivra::Image LoadIcon(int icon, bool grey) = 0;
  /// Called when selected rows have gone and the tree is whole again.
  virtual void OnSelectedRowsGone() = 0;

 protected:
  ~IRowSource() = default;
};

}  // namespace accessibility_plugin
