/*
 * Reads from a font's program which glyph names or CIDs it holds, and writes them to the
 * descriptor as "CharSet" or "CIDSet". The font must have a loaded face and a descriptor, as
 * neither is checked here.
 */
#include "platform/host/pdfua/glyph_lists.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_CID_H

#include <algorithm>

#include "platform/host/pdf/document.h"
#include "platform/host/pdf/stream_filters.h"

namespace host {

std::set<std::string> GlyphNames(const QPD_Font& font) {
  std::set<std::string> names;
  for (FT_UInt glyph = 0; glyph < static_cast<FT_UInt>(font.Face()->num_glyphs); ++glyph) {
    // Emptied for each glyph, so a failed lookup leaves "", which is erased below.
    char name[128] = "";
    FT_Get_Glyph_Name(font.Face(), glyph, name, sizeof name);
    names.insert(name);
  }
  names.erase("");
  names.erase(".notdef");
  return names;
}

std::vector<bool> GlyphNumbers(const QPD_Font& font) {
  FT_Face face = font.Face();
  std::vector<bool> present(kMostNumbers);
  const auto count = static_cast<uint32_t>(face->num_glyphs);
  if (QPD_Stream* map = DescribedFont(font.Dict())->GetStream("CIDToGIDMap")) {
    const std::string glyphs = DecodeBeginning(*map, 2 * kMostNumbers);
    const auto byteAt = [&](size_t at) -> uint32_t { return static_cast<uint8_t>(glyphs[at]); };
    // Each CID takes two bytes, the high one first: 01 02 means glyph 258, present if the program
    // has at least 259 glyphs. CIDs beyond the end of the map stay absent.
    for (size_t cid = 0; cid < std::min(glyphs.size() / 2, kMostNumbers); ++cid)
      present[cid] = (byteAt(2 * cid) << 8 | byteAt(2 * cid + 1)) < count;
    return present;
  }
  for (uint32_t glyph = 0; glyph < count; ++glyph) {
    // Unless the program is keyed by CID, glyph and CID are the same number.
    FT_UInt cid = glyph;
    if (FT_IS_CID_KEYED(face)) FT_Get_CID_From_Glyph_Index(face, glyph, &cid);
    if (cid < kMostNumbers) present[cid] = true;
  }
  return present;
}

bool HasGlyphNumbers(const QPD_Font& font) {
  return FT_IS_CID_KEYED(font.Face()) || !DescribedFont(font.Dict())->IsName("Subtype", "CIDFontType0");
}

void ListGlyphNames(const QPD_Font& font) {
  std::string list;
  for (const std::string& name : GlyphNames(font)) list += "/" + name;
  DescribedFont(font.Dict())->GetDictionary("FontDescriptor")->Set("CharSet", NewString(list));
}

void ListGlyphNumbers(const QPD_Font& font) {
  QPD_Dictionary* descriptor = DescribedFont(font.Dict())->GetDictionary("FontDescriptor");
  if (!HasGlyphNumbers(font)) {
    descriptor->Remove("CIDSet");
    return;
  }
  const std::vector<bool> present = GlyphNumbers(font);
  const auto last = std::find(present.rbegin(), present.rend(), true);
  // Only as many bytes as the last present CID needs: if that is 9, (10 + 7) / 8 gives 2 bytes,
  // and CID 9 sets 0x40 in the second. With no CID present the list is empty.
  std::string bits((present.rend() - last + 7) / 8, '\0');
  for (size_t cid = 0; cid < 8 * bits.size(); ++cid)
    if (present[cid]) bits[cid / 8] = static_cast<char>(bits[cid / 8] | 0x80 >> cid % 8);
  QPD_Stream* list = NewStream(std::move(bits));
  // PDF allows streams only as indirect objects, so the document takes it before the descriptor
  // refers to it.
  font.Dict()->Document()->Add(list);
  descriptor->Set("CIDSet", list);
}

}  // namespace host
