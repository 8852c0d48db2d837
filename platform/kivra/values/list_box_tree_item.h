// A row of a list box.
#pragma once

#include <cstdint>
#include <list>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "platform/kivra/values/api.h"

namespace Kivra {

class KIVRA_API ListBoxTreeItem {
 public:
  ListBoxTreeItem(const ListBoxTreeItem&) = delete;
  ListBoxTreeItem& operator=(const ListBoxTreeItem&) = delete;

 private:
  friend class ListBox;

  ListBoxTreeItem();
  ~ListBoxTreeItem();

  /// The rows below this one; a list box has none.
  std::list<ListBoxTreeItem*> children_;
  /// The texts of the row, one for each column.
  std::vector<std::u16string> texts_;
  std::set<int32_t> selectedColumns_;
  // The image and the state of the row, and those of the selected row.
  std::pair<int32_t, int32_t> image_;
  std::pair<int32_t, int32_t> selectedImage_;
};

}  // namespace Kivra
