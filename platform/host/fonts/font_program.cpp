/*
 * Opens an embedded font program with FreeType and answers glyph numbers, names, boxes and
 * advances from the face it keeps. Load decodes the stream, checks it, opens it and notes its
 * form; for a CID font wrapped in OpenType it then opens the bare CFF table in place of the whole
 * file. Lookups by character or code select a charmap in the shared face first, so they change
 * that face although the methods are const. Box and Advance load into the face's one glyph slot,
 * which the next load overwrites.
 */
#include "platform/host/fonts/font_program.h"

#include FT_BBOX_H
#include FT_FONT_FORMATS_H
#include FT_TRUETYPE_TABLES_H

#include <cstring>
#include <utility>

#include "platform/host/fonts/encoding.h"
#include "platform/host/fonts/program_check.h"
#include "platform/host/pdf/object.h"

namespace host {

namespace {

/// The "CFF " table of an OpenType font; empty when it has none. FreeType finds the glyphs of such a font by CID only
/// when it sees the table alone.
std::string CffTable(FT_Face face) {
  FT_ULong length = 0;
  if (FT_Load_Sfnt_Table(face, FT_MAKE_TAG('C', 'F', 'F', ' '), 0, nullptr, &length)) return {};
  std::string table(length, '\0');
  if (FT_Load_Sfnt_Table(face, FT_MAKE_TAG('C', 'F', 'F', ' '), 0, reinterpret_cast<FT_Byte*>(table.data()), &length))
    return {};
  return table;
}

}  // namespace

std::unique_ptr<FontProgram> FontProgram::Load(FT_Library library, QPD_Stream* stream, bool isCidFont) {
  std::unique_ptr<FontProgram> program(new FontProgram);
  std::string data = stream->Decoded();
  if (HasEndlessGlyphs(data) || !program->Open(library, std::move(data))) return nullptr;
  // The form is taken before the bare table can replace data_, so it describes the program as the
  // document keeps it.
  if (OpensEverywhere(program->data_)) program->form_ = FormOf(program->data_);
  if (isCidFont && FT_IS_SFNT(program->face_)) {
    std::string table = CffTable(program->face_);
    if (!table.empty() && !program->Open(library, std::move(table))) return nullptr;
  }
  return program;
}

bool FontProgram::Open(FT_Library library, std::string data) {
  // The old face reads from data_, so it must be closed before the bytes are replaced.
  Close();
  data_ = std::move(data);
  const auto* bytes = reinterpret_cast<const FT_Byte*>(data_.data());
  if (data_.empty() || FT_New_Memory_Face(library, bytes, static_cast<FT_Long>(data_.size()), 0, &face_)) return false;
  const char* format = FT_Get_Font_Format(face_);
  isTrueType_ = format && std::strcmp(format, "TrueType") == 0;
  return true;
}

void FontProgram::Close() {
  if (face_) FT_Done_Face(face_);
  face_ = nullptr;
}

uint32_t FontProgram::GlyphIn(FT_Encoding encoding, uint32_t character) const {
  return FT_Select_Charmap(face_, encoding) ? 0 : FT_Get_Char_Index(face_, character);
}

uint32_t FontProgram::GlyphOfName(const std::string& name) const {
  return FT_HAS_GLYPH_NAMES(face_) ? FT_Get_Name_Index(face_, name.c_str()) : 0;
}

uint32_t FontProgram::GlyphOfCharacter(char16_t character) const {
  if (const uint32_t glyph = GlyphIn(FT_ENCODING_UNICODE, character)) return glyph;
  const int code = Encoding::macRoman.CodeOf(character);
  return code < 0 ? 0 : GlyphIn(FT_ENCODING_APPLE_ROMAN, code);
}

// A program that is not TrueType tries its custom encoding first, then the Adobe standard, expert
// and Latin-1 ones. For TrueType, code 0x41 is sought at 0xF041, 0x0041, 0xF141 and 0xF241 of the
// symbol charmap, then in the Mac Roman one.
uint32_t FontProgram::GlyphOfCode(uint8_t code) const {
  if (!isTrueType_) {
    for (FT_Encoding encoding :
         {FT_ENCODING_ADOBE_CUSTOM, FT_ENCODING_ADOBE_STANDARD, FT_ENCODING_ADOBE_EXPERT, FT_ENCODING_ADOBE_LATIN_1})
      if (const uint32_t glyph = GlyphIn(encoding, code)) return glyph;
    return 0;
  }
  // Symbol fonts keep their characters in one of these rows.
  for (uint32_t row : {0xF000, 0x0000, 0xF100, 0xF200})
    if (const uint32_t glyph = GlyphIn(FT_ENCODING_MS_SYMBOL, row + code)) return glyph;
  return GlyphIn(FT_ENCODING_APPLE_ROMAN, code);
}

std::string FontProgram::NameOf(uint32_t glyph) const {
  char name[128];
  if (glyph == 0 || !FT_HAS_GLYPH_NAMES(face_) || FT_Get_Glyph_Name(face_, glyph, name, sizeof name)) return {};
  return name;
}

bool FontProgram::LoadOutline(uint32_t glyph) const {
  return FT_Load_Glyph(face_, glyph, FT_LOAD_NO_SCALE) == 0 && face_->units_per_EM > 0 &&
         face_->glyph->format == FT_GLYPH_FORMAT_OUTLINE;
}

FloatRect FontProgram::Box(uint32_t glyph) const {
  FT_BBox box;
  if (!LoadOutline(glyph) || face_->glyph->outline.n_points == 0) return {};
  if (FT_Outline_Get_BBox(&face_->glyph->outline, &box)) return {};
  // Outlines are loaded unscaled, in font units: with 2048 units per em, a coordinate of 1024
  // becomes 500.
  const float scale = 1000.0f / face_->units_per_EM;
  return {box.xMin * scale, box.yMin * scale, box.xMax * scale, box.yMax * scale};
}

std::optional<float> FontProgram::Advance(uint32_t glyph) const {
  if (!LoadOutline(glyph)) return {};
  return face_->glyph->metrics.horiAdvance * 1000.0f / face_->units_per_EM;
}

}  // namespace host
