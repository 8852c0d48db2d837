// A font program that a document carries (Type 1, TrueType, CFF, OpenType), read by FreeType: which glyph a character
// has, and how large it is.
#pragma once

#include <ft2build.h>
#include FT_FREETYPE_H

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "platform/host/fonts/program_form.h"
#include "platform/interface/types.h"

namespace host {

class FontProgram {
 public:
  /// Reads a font program. Null when FreeType cannot read it. The library must outlive it.
  static std::unique_ptr<FontProgram> Load(FT_Library library, QPD_Stream* stream, bool isCidFont);
  ~FontProgram() { Close(); }
  FontProgram(const FontProgram&) = delete;
  FontProgram& operator=(const FontProgram&) = delete;

  FT_Face Face() const { return face_; }
  bool IsTrueType() const { return isTrueType_; }
  /// The form in which the document keeps the program.
  ProgramForm Form() const { return form_; }

  // These return the number that FT_Load_Glyph takes; 0 when there is no glyph.
  uint32_t GlyphOfName(const std::string& name) const;
  uint32_t GlyphOfCharacter(char16_t character) const;
  /// The glyph of the code in the program's own encoding.
  uint32_t GlyphOfCode(uint8_t code) const;
  /// The name of the glyph; empty when the program does not name its glyphs.
  std::string NameOf(uint32_t glyph) const;

  // The box of the glyph in thousandths of the font size.
  FloatRect Box(uint32_t glyph) const;
  /// The advance of the glyph; none when it cannot be loaded.
  std::optional<float> Advance(uint32_t glyph) const;

 private:
  FontProgram() = default;

  /// Reads the program anew from the data.
  bool Open(FT_Library library, std::string data);
  void Close();
  uint32_t GlyphIn(FT_Encoding encoding, uint32_t character) const;
  bool LoadOutline(uint32_t glyph) const;

  std::string data_;  // FreeType reads from it as long as the face lives
  FT_Face face_ = nullptr;
  bool isTrueType_ = false;
  ProgramForm form_ = ProgramForm::kUnknown;
};

}  // namespace host
