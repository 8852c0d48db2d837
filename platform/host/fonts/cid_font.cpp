/*
 * Answers questions about the codes of a composite font. A code is first turned into a CID by the
 * encoding; the CID then finds widths and vertical metrics in the tables of the descendant font, a
 * glyph through CIDToGIDMap, and text through the map of the character collection when the font's
 * own mapping has none. That map and the glyph map are loaded at first use and kept.
 */
#include "platform/host/fonts/cid_font.h"

#include "platform/host/pdf/stream_filters.h"

using host::CMap;
using host::DocumentFonts;

QPD_CIDFont::QPD_CIDFont(DocumentFonts& fonts, QPD_Dictionary* dictionary)
    : DictionaryFont(fonts, dictionary, host::DescribedFont(dictionary)),
      descendant_(host::DescribedFont(dictionary)),
      encoding_(fonts.MapOf(dictionary->Value("Encoding"))),
      widths_(descendant_->GetArray("W"), 1),
      verticals_(descendant_->GetArray("W2"), 3) {
  // The rest of the class uses the encoding unchecked, so a missing or unknown one is replaced.
  if (!encoding_) encoding_ = CMap::Identity(false);
  defaultWidth_ = static_cast<float>(descendant_->GetNumber("DW", defaultWidth_));
  QPD_Array* vertical = descendant_->GetArray("DW2");
  // Both defaults are taken or neither, so a broken pair leaves 880 and -1000.
  if (!vertical || vertical->Count() != 2 || !vertical->Value(0) || !vertical->Value(1)) return;
  defaultOriginY_ = static_cast<float>(vertical->Value(0)->Number());
  defaultAdvance_ = static_cast<float>(vertical->Value(1)->Number());
}

void QPD_CIDFont::AppendCode(uint32_t code, std::string* bytes) const {
  // Writes the highest byte first: 0x8140 with a length of 2 gives 0x81, then 0x40.
  for (int shift = (CodeLength(code) - 1) * 8; shift >= 0; shift -= 8) *bytes += static_cast<char>(code >> shift);
}

const CMap* QPD_CIDFont::CollectionText() const {
  // The optional also remembers a null result, so an unknown collection is looked up only once.
  if (!collectionText_) {
    QPD_Dictionary* system = descendant_->GetDictionary("CIDSystemInfo");
    std::string name;
    if (system) name.append(system->GetBytes("Registry")).append("-").append(system->GetBytes("Ordering"));
    collectionText_ = fonts_.KnownMap(name + "-UCS2");
  }
  return collectionText_->get();
}

bool QPD_CIDFont::HasText() const { return (ToUnicode() && ToUnicode()->HasText()) || CollectionText(); }

std::u16string QPD_CIDFont::Unicode(uint32_t code) const {
  std::u16string text = MappedText(code);
  // CID 0 stands for a missing character and gets no text from the collection.
  const uint32_t cid = text.empty() ? Cid(code) : 0;
  if (cid == 0 || !CollectionText()) return text;
  text = CollectionText()->Text(cid);
  // The selector at the end is left out. With it collections tell variants of one character apart, but readers and
  // searches do not.
  if (text.size() > 2 && text[text.size() - 2] == 0xDB40) text.resize(text.size() - 2);
  return text;
}

host::TextOrigin QPD_CIDFont::OriginOfText(uint32_t code) const {
  return MappedText(code).empty() ? host::TextOrigin::kStated : OriginOfMappedText(code);
}

float QPD_CIDFont::WidthOfCid(uint32_t cid) const {
  const float* width = widths_.Find(cid);
  return width ? *width : defaultWidth_;
}

float QPD_CIDFont::VerticalAdvanceOfCid(uint32_t cid) const {
  const float* values = verticals_.Find(cid);
  // Each CID has three values in "W2": the advance, then x and y of the origin.
  return values ? values[0] : defaultAdvance_;
}

FloatPoint QPD_CIDFont::VerticalOrigin(uint32_t code) const {
  const uint32_t cid = Cid(code);
  const float* values = verticals_.Find(cid);
  // By default the origin lies above the middle of the glyph: a width of 1000 gives (500, 880).
  return values ? FloatPoint{values[1], values[2]} : FloatPoint{WidthOfCid(cid) / 2, defaultOriginY_};
}

uint32_t QPD_CIDFont::Glyph(uint32_t code) const {
  const uint32_t cid = Cid(code);
  if (!Program()) return 0;
  if (!glyphsOfCids_) {
    QPD_Stream* map = Program()->IsTrueType() ? descendant_->GetStream("CIDToGIDMap") : nullptr;
    // Two bytes for each of the 65536 possible CIDs.
    constexpr size_t kMostBytes = size_t{2} << 16;
    glyphsOfCids_ = map ? host::DecodeBeginning(*map, kMostBytes) : std::string();
  }
  // Without a map, the CID itself is the glyph.
  if (glyphsOfCids_->empty()) return cid;
  const size_t at = cid * size_t{2};
  // CIDs past the end of the map get glyph 0. Within it, CID 5 reads bytes 10 and 11, high byte
  // first.
  if (at + 1 >= glyphsOfCids_->size()) return 0;
  return static_cast<uint8_t>((*glyphsOfCids_)[at]) << 8 | static_cast<uint8_t>((*glyphsOfCids_)[at + 1]);
}
