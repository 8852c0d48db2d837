// The part of the graphics state that text needs. Lengths are in unscaled text-space units.
#pragma once

#include <memory>

#include "platform/host/content/resource.h"

namespace host {

struct TextState {
  /// Null before the first Tf.
  QPD_Font* font = nullptr;
  /// The resource behind the font.
  std::shared_ptr<const Resource> resource;
  double size = 0;
  double charSpace = 0;
  double wordSpace = 0;
  double horizontalScale = 1;
  double rise = 0;
  double leading = 0;
  int renderMode = 0;
};

}  // namespace host
