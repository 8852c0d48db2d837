/*
 * Finds fonts whose embedded program gives a glyph several codes, and writes the codes into the
 * font dictionary: ShowsAddedCodes tells whether the shown text uses such a code, and NameCodes
 * builds an Encoding from the glyph names that FreeType reports.
 */
#include "platform/host/pdfua/added_codes.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include <algorithm>
#include <array>

#include "platform/host/pdf/object.h"

namespace host {

namespace {

/// True for the form of programs that keeps second codes of a glyph apart. All others list the codes of a glyph alike.
bool HasCompactEncoding(const QPD_Font& font) {
  const QPD_Dictionary* descriptor = font.Dict()->GetDictionary("FontDescriptor");
  return font.Dict()->IsName("Subtype", "Type1") && !font.Dict()->Has("Encoding") && descriptor &&
         descriptor->GetStream("FontFile3") && font.Face() && FT_HAS_GLYPH_NAMES(font.Face());
}

}  // namespace

bool ShowsAddedCodes(const UsedFont& used) {
  const QPD_Font& font = *used.font;
  if (!HasCompactEncoding(font)) return false;
  std::array<uint32_t, 256> glyphs;
  for (uint32_t code = 0; code < glyphs.size(); ++code) glyphs[code] = font.Glyph(code);
  return std::ranges::any_of(used.codes, [&](uint32_t code) {
    // The count includes the code itself: if 32 and 160 both give glyph 5, it is 2 for either.
    // Glyph 0 is left out, as it stands for a missing glyph.
    return code < glyphs.size() && glyphs[code] != 0 && std::ranges::count(glyphs, glyphs[code]) > 1;
  });
}

void NameCodes(const UsedFont& used) {
  QPD_Array* names = NewArray();
  for (const uint32_t code : used.codes) {
    std::array<char, 128> name = {};
    const uint32_t glyph = used.font->Glyph(code);
    if (glyph == 0 || FT_Get_Glyph_Name(used.font->Face(), glyph, name.data(), name.size())) continue;
    // Each name follows its own code, as in 32 /space 160 /space, so gaps between the codes need
    // no filling.
    names->Add(NewInteger(static_cast<int>(code)));
    names->Add(NewName(name.data()));
  }
  QPD_Dictionary* encoding = NewDictionary();
  encoding->Set("Type", NewName("Encoding"));
  encoding->Set("Differences", names);
  used.font->Dict()->Set("Encoding", encoding);
}

}  // namespace host
