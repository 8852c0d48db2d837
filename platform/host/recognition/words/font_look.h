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
  /// Whether all letters are equally wide, as in program text.
  bool isFixed = false;
  /// A hash of the typeface. Fonts whose names differ by nothing but a number have the same.
  size_t face = 0;
  /// How large the letters are at font size 1. Fonts made of pictures often measure in pixels.
  double em = 1;
};

/// Keeps the looks of a document's fonts until it is edited, for a font is used on many pages.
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
