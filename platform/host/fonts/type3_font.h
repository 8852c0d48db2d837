// A font whose glyphs are content streams. Its measures stand in a glyph space of its own, which "FontMatrix" leads to
// text space.
#pragma once

#include "platform/host/fonts/simple_font.h"

namespace host {

class Type3Font : public SimpleFont {
 public:
  Type3Font(DocumentFonts& fonts, QPD_Dictionary* dictionary);

  float Width(uint32_t code) const override { return SimpleFont::Width(code) * matrix_.a * 1000; }
  uint32_t Glyph(uint32_t) const override { return 0; }

 protected:
  FloatRect MeasureGlyph(uint32_t code) const override;

 private:
  FloatRect ToThousandths(const FloatRect& box) const;

  FloatMatrix matrix_;
};

}  // namespace host
