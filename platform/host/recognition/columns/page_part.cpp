#include "platform/host/recognition/columns/page_part.h"

#include <algorithm>

#include "platform/host/base/boxes.h"

namespace host {

bool PagePart::IsAbove(const PagePart& lower) const {
  return box.bottom > lower.box.top && ShareColumn(reach, lower.box);
}

bool AreBeside(const FloatRect& a, const FloatRect& b) {
  const float common = std::min(a.top, b.top) - std::max(a.bottom, b.bottom);
  return 2 * common > std::min(a.top - a.bottom, b.top - b.bottom);
}

bool IsReadFirst(const FloatRect& a, const FloatRect& b) {
  const bool areBeside = AreBeside(a, b);
  return areBeside && a.right <= b.left ? true : areBeside && b.right <= a.left ? false : a.top > b.top;
}

}  // namespace host
