// Finds pictures that are made of nothing but little boxes, such as a code for a telephone.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

struct Mosaic {
  FloatRect box;
  int boxes = 0;
  /// How many of the page's texts were painted before the picture.
  int textsBefore = 0;
};

std::vector<Mosaic> FindMosaics(const PagePieces& page);

}  // namespace host
