// The icons of a panel's rows.
#pragma once

#include <map>
#include <tuple>

#include "common/panels/panel_row.h"

namespace accessibility_plugin {

/// Each image enters the tree's list once, whatever the number of rows that show it. Those of both themes stay there.
class TreeIcons {
 public:
  TreeIcons(Kivra::TreeView& tree, IRowSource& source) : tree_(tree), source_(source) {}

  /// Where there is no such image the row keeps the one that it has.
  void Show(Kivra::TreeItem item, int icon, bool grey);
  /// The theme of the icons that are shown from now on.
  void SetDark(bool dark) { isDark_ = dark; }

 private:
  Kivra::TreeView& tree_;
  IRowSource& source_;
  bool isDark_ = false;
  /// By icon, dark and grey.
  std::map<std::tuple<int, bool, bool>, int> images_;
};

}  // namespace accessibility_plugin
