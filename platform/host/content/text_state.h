// The part of the graphics state that text needs. Lengths are in unscaled text-space units.
#pragma once

#include <memory>

#include "platform/host/content/resource.h"

namespace host {

struct TextState {
  /// The font; null before the first Tf.
  QPD_Font* font = nullptr;
  /// The resource behind the font.
  std::shared_ptr<const Resource> resource;
  double size = 0;
  double charSpace = 0;
  double wordSpace = 0;
  double horizontalScale = 1;
  double rise = 0;
  double leading = 0;
  /// The rendering mode. 0 to 3: filled, stroked, both, neither. 4 to 7: the same, and the text clips what follows.
  int renderMode = 0;

  bool operator==(const TextState&) const = default;

  bool IsFilled() const { return renderMode % 2 == 0; }
  bool IsStroked() const { return renderMode % 4 == 1 || renderMode % 4 == 2; }
  bool Clips() const { return renderMode >= 4; }
};

}  // namespace host
