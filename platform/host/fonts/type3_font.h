// A font whose glyphs are content streams. Its measures stand in a glyph space of its own, which "FontMatrix" leads to
// text space.
#pragma once

#include <optional>
#include <string>
#include <unordered_map>

#include "platform/host/fonts/simple_font.h"

namespace host {

class Type3Font : public SimpleFont {
 public:
  Type3Font(DocumentFonts& fonts, QPD_Dictionary* dictionary);

  float Width(uint32_t code) const override { return SimpleFont::Width(code) * matrix_.a * 1000; }
  uint32_t Glyph(uint32_t) const override { return 0; }
  std::optional<float> GlyphAdvance(uint32_t code) const override;
  FloatRect FontBox() const override;

 protected:
  FloatRect MeasureGlyph(uint32_t code) const override;

 private:
  /// The content that paints the code; null when there is none.
  QPD_Stream* GlyphContent(uint32_t code) const;
  /// The beginning of a glyph's content, with its measures.
  const std::string& MeasuresOf(QPD_Stream& glyph) const;
  FloatRect ToThousandths(const FloatRect& box) const;
  FloatRect UnionOfGlyphs() const;

  FloatMatrix matrix_;
  FloatRect statedBox_;
  /// The box around all glyphs by what they state themselves. The font's own box comes second: many writers leave it
  /// out, or state far too much.
  mutable std::optional<FloatRect> glyphBox_;
  mutable std::unordered_map<const QPD_Stream*, std::string> measures_;
};

}  // namespace host
