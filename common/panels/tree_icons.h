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

  /// Gives the row an icon. Without such an image the row keeps the one that it has.
  void Show(Kivra::TreeItem item, int icon, bool grey);
  /// Selects the theme of the icons that are shown from now on.
  void SetDark(bool dark) { isDark_ = dark; }

 private:
  Kivra::TreeView& tree_;
  IRowSource& source_;
  bool isDark_ = false;
  /// The images in the tree's list, by icon, theme and whether they are grey.
  std::map<std::tuple<int, bool, bool>, int> images_;
};

}  // namespace accessibility_plugin
