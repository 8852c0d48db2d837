// What a font tells about its letters.
#pragma once

#include <unordered_map>

#include "platform/host/fonts/font.h"
#include "platform/host/pdf/document.h"

namespace host {

struct FontLook {
  FontLook(QPD_Document* document, const QPD_Font* font);

  bool isBold = false;
  bool isItalic = false;
  /// All letters are equally wide, as in program text.
  bool isFixed = false;
  /// Equal for the sizes and cuts of a typeface that are told apart by nothing but a number.
  size_t face = 0;
  /// How large the letters are at the font size 1. Fonts made of pictures often measure in pixels.
  double em = 1;
};

/// Those of a document, until it is edited: a font is used on many pages.
class FontLooks final : public DocumentPart {
 public:
  explicit FontLooks(QPD_Document* document) : document_(document) {}

  const FontLook& Of(const QPD_Font* font);

 private:
  QPD_Document* document_;
  uint64_t edits_ = 0;
  std::unordered_map<const QPD_Font*, FontLook> looks_;
};

}  // namespace host
