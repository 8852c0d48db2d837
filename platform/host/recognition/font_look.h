// What the dictionary of a font tells about its letters, beside their weight.
#pragma once

#include "platform/host/fonts/font.h"

namespace host {

struct FontLook {
  explicit FontLook(const QPD_Font* font);

  bool isBold = false;
  bool isItalic = false;
  /// All letters are equally wide, as in program text.
  bool isFixed = false;
  /// Equal for the sizes and cuts of a typeface that are told apart by nothing but a number.
  size_t face = 0;
  /// How large the letters are at the font size 1. Fonts made of pictures often measure in pixels.
  double em = 1;
};

}  // namespace host
