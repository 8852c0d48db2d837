// The box of a page object as far as its own clip lets it be seen.
#pragma once

#include "platform/host/base/boxes.h"
#include "platform/host/content/page_object.h"

namespace host {

/// The visible box in the space of the object's list; turned inside out when nothing is seen.
inline FloatRect ClippedBox(const QPD_PageObject& object) {
  const FloatRect box = object.Box();
  const Frame* frame = object.state->frame.get();
  return frame && frame->isClipped ? Common(box, frame->clipBox) : box;
}

}  // namespace host
