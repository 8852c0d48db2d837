/*
 * Gives rows their icons, loading an image only for a new look.
 */
#include "common/panels/tree_icons.h"

namespace accessibility_plugin {

void TreeIcons::Show(Kivra::TreeItem item, int icon, bool grey) {
  const std::tuple look(icon, isDark_, grey);
  auto known = images_.find(look);
  if (known == images_.end()) {
    const int image = tree_.AddImage(source_.LoadIcon(icon, grey));
    // The failure is not remembered, so the next row asks again.
    if (image < 0) return;
    known = images_.emplace(look, image).first;
  }
  tree_.SetItemImage(item, known->second);
}

}  // namespace accessibility_plugin
