#include "platform/host/recognition/shown_box.h"

#include "platform/host/content/page_geometry.h"

namespace host {

ShownBox::ShownBox(QPD_Document& document, QPD_Dictionary* page) {
  const FloatRect box = VisibleBox(document, page);
  const double width = box.right - box.left;
  const double height = box.top - box.bottom;
  QPD_Object* rotate = document.PageEntry(page, "Rotate");
  // Callers turn the boxes back by the entry as it is written, and take a negative one for no turn.
  switch ((rotate ? rotate->Integer() : 0) / 90 % 4) {
    case 1:
      matrix_ = {0, -1, 1, 0, 0, width};
      break;
    case 2:
      matrix_ = {-1, 0, 0, -1, width, height};
      break;
    case 3:
      matrix_ = {0, 1, -1, 0, height, 0};
      break;
    default:
      break;
  }
}

}  // namespace host
