// A picture that was found on a page.
#pragma once

#include <vector>

#include "platform/interface/geometry.h"

namespace host {

struct FoundFigure {
  struct Part {
    FloatRect box;
    QPD_PageObject* object;
  };

  FloatRect box;
  /// Its images, paths and shadings, each once.
  std::vector<Part> parts;
  /// Indexes into `PagePieces::texts`.
  std::vector<int> texts;
  /// How many of the page's texts were painted before the figure.
  int textsBefore = 0;
  /// Its place in the order in which the page is heard, as `PageText::ranks`.
  int rank = -1;
};

}  // namespace host
