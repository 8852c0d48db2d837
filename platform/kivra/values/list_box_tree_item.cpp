#include "platform/kivra/values/list_box_tree_item.h"

namespace Kivra {

ListBoxTreeItem::ListBoxTreeItem() : image_(-1, 0), selectedImage_(-1, 0) {}
ListBoxTreeItem::~ListBoxTreeItem() = default;

}  // namespace Kivra
