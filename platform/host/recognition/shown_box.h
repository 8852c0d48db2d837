// Boxes on a page as it is shown: turned by "Rotate" as it stands there, about a page box whose corner counts as the
// origin. On a page that is not turned they are those of page space.
#pragma once

#include "platform/host/base/matrix.h"
#include "platform/host/pdf/document.h"

namespace host {

class ShownBox {
 public:
  ShownBox(QPD_Document& document, QPD_Dictionary* page);

  FloatRect Of(const FloatRect& box) const { return matrix_.Box(box); }

 private:
  Matrix matrix_;
};

}  // namespace host
