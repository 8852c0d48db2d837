#include "platform/host/recognition/columns/page_part.h"

#include "platform/host/base/boxes.h"

namespace host {

bool PagePart::IsAbove(const PagePart& lower) const {
  return box.bottom > lower.box.top && ShareColumn(reach, lower.box);
}

bool IsReadFirst(const FloatRect& a, const FloatRect& b) {
  const bool areBeside = AreBeside(a, b);
  return areBeside && a.right <= b.left ? true : areBeside && b.right <= a.left ? false : a.top > b.top;
}

}  // namespace host
