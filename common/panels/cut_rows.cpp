/*
 * Replaces the grey rows; the old ones are reset first, so a row in both lists ends up grey.
 */
#include "common/panels/cut_rows.h"

#include <utility>

namespace accessibility_plugin {

void CutRows::Set(TreeItems items) {
  for (const Kivra::TreeItem item : items_) rows_.SetGrey(item, false);
  items_ = std::move(items);
  for (const Kivra::TreeItem item : items_) rows_.SetGrey(item, true);
}

}  // namespace accessibility_plugin
