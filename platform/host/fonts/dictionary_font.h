// What all kinds of fonts of a document share: their dictionary, "ToUnicode", the measures of the descriptor and the
// embedded program.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <unordered_map>

#include "platform/host/fonts/document_fonts.h"
#include "platform/host/fonts/font.h"
#include "platform/host/fonts/font_program.h"
#include "platform/host/fonts/standard_font.h"

namespace host {

class DictionaryFont : public QPD_Font {
 public:
  QPD_Dictionary* Dict() const override { return dictionary_; }
  FloatRect GlyphBox(uint32_t code) const override;
  FloatRect FontBox() const override { return box_; }
  float Ascent() const override { return ascent_; }
  float Descent() const override { return descent_; }
  bool IsBold() const override;
  FT_FaceRec_* Face() const override;
  std::optional<float> GlyphAdvance(uint32_t code) const override;
  ProgramForm FormOfProgram() const override;

 protected:
  /// `described` is the dictionary with the descriptor: that of the font itself or of its CID font. Both may be null.
  DictionaryFont(DocumentFonts& fonts, QPD_Dictionary* dictionary, QPD_Dictionary* described);

  /// The font program, read when it is first asked for; null when there is none.
  const FontProgram* Program() const;
  /// The map that the dictionary has now, since a repair, or its undo, changes it. Null when there is none.
  const CMap* ToUnicode() const;
  /// The text by "ToUnicode"; empty when it says nothing.
  std::u16string MappedText(uint32_t code) const;
  /// How far that text can be trusted, when there is one.
  TextOrigin OriginOfMappedText(uint32_t code) const;
  virtual FloatRect MeasureGlyph(uint32_t code) const;

  DocumentFonts& fonts_;
  QPD_Dictionary* const dictionary_;
  QPD_Dictionary* const descriptor_;
  const int flags_;
  /// The standard font that stands in for what the dictionary leaves out.
  const StandardFont& standard_;
  FloatRect box_;
  float ascent_;
  float descent_;

 private:
  mutable std::shared_ptr<const CMap> toUnicode_;
  /// The document's count of edits when the map was looked up.
  mutable uint64_t editsAtLookUp_ = ~uint64_t{0};
  mutable std::optional<std::shared_ptr<const FontProgram>> program_;
  mutable std::unordered_map<uint32_t, FloatRect> glyphBoxes_;
};

}  // namespace host
