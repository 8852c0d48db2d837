// Where a page object, or a part of a text object, belongs in the structure.
#pragma once

#include "platform/host/recognition/region.h"

namespace host {

struct ContentPlace {
  /// The region whose element it belongs to; null when it belongs to none.
  const Region* element = nullptr;
  /// The first and the last content of the page that it stands for, counted in reading order.
  int first = -1;
  int last = -1;
  /// True for a blank, which has no place of its own: it goes along with what is before it, so that spaces stay in
  /// their paragraph.
  bool isBlank = false;
  /// True when its letters are shown against the way that they are read.
  bool isReversed = false;

  /// True when the other is read right behind this one. The parts of a figure have no order.
  bool GoesOnIn(const ContentPlace& next) const {
    return element && element == next.element && (element->type == Region::kFigure || next.first == last + 1);
  }
};

}  // namespace host
