/*
 * Mends the dictionary entries around a font's program, one failure at a time, after looking up
 * the used font that the failure names. Some changes can alter what readers take a code to mean,
 * so the present texts go into "ToUnicode" through KeepTexts as part of them. Encodings are tried
 * out on the dictionary itself and put back if a used code would get another glyph or width.
 * Missing texts come from the font first, then from the characters that its program gives to
 * glyphs.
 */
#include "platform/host/pdfua/font_repairs.h"

#include <algorithm>
#include <array>

#include "platform/host/fonts/code_points.h"
#include "platform/host/fonts/glyph_names.h"
#include "platform/host/fonts/map_writer.h"
#include "platform/host/pdfua/added_codes.h"
#include "platform/host/pdfua/font_conditions.h"
#include "platform/host/pdfua/glyph_lists.h"
#include "platform/host/pdfua/program_place.h"
#include "platform/host/validation/texts.h"

namespace host {

namespace {

// Each call makes its own reader, so the dictionary is read as it stands at that moment. Two calls
// around a change can thus be compared pair by pair, since the set gives the codes in the same
// order.
std::vector<std::pair<uint32_t, float>> GlyphsAndWidths(QPD_Document& document, QPD_Dictionary* dictionary,
                                                        const std::set<uint32_t>& codes) {
  DocumentFonts reader(&document);
  const QPD_Font* font = reader.Of(dictionary);
  std::vector<std::pair<uint32_t, float>> look;
  for (const uint32_t code : codes) look.emplace_back(font->Glyph(code), font->Width(code));
  return look;
}

/// Sets the encoding of a TrueType font, null for none, unless other glyphs would be shown.
void TryEncoding(QPD_Document& document, const UsedFont& used, const char* name) {
  QPD_Dictionary* dictionary = used.font->Dict();
  const auto before = GlyphsAndWidths(document, dictionary, used.codes);
  // The old entry is held here so that a failed try can restore it; null records that there was
  // none.
  QPD_Object* old = dictionary->Has("Encoding") ? dictionary->Remove("Encoding") : nullptr;
  if (name) dictionary->Set("Encoding", NewName(name));
  if (GlyphsAndWidths(document, dictionary, used.codes) == before) return KeepTexts(used);
  if (old) {
    dictionary->Set("Encoding", old);
  } else {
    dictionary->Remove("Encoding");
  }
}

/// Gives a composite font a character map that builds on no other. Does nothing when it is not known what a code leads
/// to.
void MakeMapWhole(const UsedFont& used) {
  const QPD_Font& font = *used.font;
  QPD_Dictionary* system = DescribedFont(font.Dict())->GetDictionary("CIDSystemInfo");
  std::vector<CodeCid> cids;
  for (const uint32_t code : used.codes) cids.push_back({code, font.CodeLength(code), font.Cid(code)});
  // One used code with CID 0 stops the repair of the whole font, since 0 stands for a missing
  // character and would be written down as if it were right. The new map also has to name a
  // collection, so a font without one is left as it is.
  if (!system || cids.empty() || std::ranges::any_of(cids, [](const CodeCid& one) { return one.cid == 0; })) return;
  font.Dict()->Set("Encoding", NewCidMap(cids, *system, font.IsVertical()));
}

void RepairEntry(QPD_Document& document, const UsedFont& used, Condition condition) {
  QPD_Dictionary* dictionary = used.font->Dict();
  QPD_Dictionary* described = DescribedFont(dictionary);
  QPD_Dictionary* descriptor = described->GetDictionary("FontDescriptor");
  // Null when the encoding is a name, so only conditions about an embedded map may lead to a case
  // that reads it.
  QPD_Stream* map = dictionary->GetStream("Encoding");
  switch (condition) {
    case Condition::kFontRegistry:
    case Condition::kFontOrdering:
    case Condition::kFontSupplement:
      // The font takes over the collection that the map names. Only an embedded program allows this: its glyphs are
      // found by number, whatever the collection is called.
      if (!IsEmbedded(descriptor) || !map->Dict()->GetDictionary("CIDSystemInfo")) break;
      // The texts are written before the collection changes, because a reader may derive them from
      // the collection's name.
      KeepTexts(used);
      // A clone, so that the map and the font each own their entry.
      described->Set("CIDSystemInfo", map->Dict()->GetDictionary("CIDSystemInfo")->Clone());
      break;
    case Condition::kUnknownBaseMap:
      MakeMapWhole(used);
      break;
    case Condition::kGlyphMapInvalid:
    case Condition::kGlyphMapMissing:
      // With this name, CID 5 shows glyph 5.
      described->Set("CIDToGIDMap", NewName("Identity"));
      break;
    case Condition::kWritingDirection:
      map->Dict()->Set("WMode", NewInteger(DirectionIn(map->Decoded())));
      break;
    case Condition::kCharacterListShort:
    case Condition::kCharacterListWrong:
      ListGlyphNames(*used.font);
      break;
    case Condition::kNumberListShort:
    case Condition::kNumberListWrong:
      ListGlyphNumbers(*used.font);
      break;
    case Condition::kSymbolEncoding:
      TryEncoding(document, used, nullptr);
      break;
    default:
      TryEncoding(document, used, "WinAnsiEncoding");
      // The second name is tried only if the first try left no encoding in the dictionary.
      if (!dictionary->Has("Encoding")) TryEncoding(document, used, "MacRomanEncoding");
  }
}

/// The characters of the glyphs by the character table of the program, or else by their names.
std::map<uint32_t, char32_t> CharactersOfGlyphs(FT_Face face) {
  // Keyed by glyph, and try_emplace keeps the first entry. FreeType walks a character table
  // upwards, so a glyph shared by U+0020 and U+00A0 is taken as U+0020.
  std::map<uint32_t, char32_t> characters;
  if (!face) return characters;
  FT_UInt glyph = 0;
  // FreeType returns 0 for success, so the loop runs only if the program has a Unicode table.
  if (!FT_Select_Charmap(face, FT_ENCODING_UNICODE))
    for (FT_ULong character = FT_Get_First_Char(face, &glyph); glyph != 0;
         character = FT_Get_Next_Char(face, character, &glyph))
      characters.try_emplace(glyph, static_cast<char32_t>(character));
  // Names only fill the gaps that the table leaves. Glyph 0 is passed over, as it stands for
  // missing characters.
  for (FT_Long i = 1; FT_HAS_GLYPH_NAMES(face) && i < face->num_glyphs; ++i) {
    std::array<char, 64> name = {};
    if (FT_Get_Glyph_Name(face, static_cast<FT_UInt>(i), name.data(), name.size())) continue;
    const std::u16string text = TextOfGlyphName(name.data());
    // A name that yields several UTF-16 units is skipped, since the table holds a single character
    // for each glyph.
    if (text.size() == 1) characters.try_emplace(static_cast<uint32_t>(i), text[0]);
  }
  return characters;
}

std::u16string TextOf(char32_t character) {
  std::u16string text;
  AppendCodePoint(character, &text);
  return text;
}

/// Spells out a ligature. Readers do so when a glyph has its name, but not when a map gives it.
std::u16string SpelledOut(const std::u16string& text) {
  constexpr char16_t kFirst = u'\uFB00';
  constexpr const char16_t* kLetters[] = {u"ff", u"fi", u"fl", u"ffi", u"ffl"};
  // U+FB03 is 3 past the first and becomes "ffi"; U+FB05 is 5 past it, outside the list, and stays
  // as it is.
  const bool isLigature = text.size() == 1 && text[0] >= kFirst && text[0] < kFirst + std::size(kLetters);
  return isLigature ? kLetters[text[0] - kFirst] : text;
}

/// Writes the texts of the codes. `characters` give them, by glyph, when the font does not.
void WriteTexts(const UsedFont& used, const std::map<uint32_t, char32_t>& characters) {
  std::vector<CodeText> texts;
  const bool hasMap = used.font->Dict()->GetStream("ToUnicode") != nullptr;
  for (const uint32_t code : used.codes) {
    std::u16string text = used.font->UnicodeFrom(TextOrigin::kDerived, code);
    const auto character = characters.find(used.font->Glyph(code));
    if (!IsUnicode(text) && character != characters.end()) text = TextOf(character->second);
    // Codes without usable text are left out of the map. If the font already has a map, ligatures
    // stay as they are, so that its texts do not change.
    if (IsUnicode(text)) texts.push_back({code, used.font->CodeLength(code), hasMap ? text : SpelledOut(text)});
  }
  // An empty result must not replace a map that is there.
  if (!texts.empty()) used.font->Dict()->Set("ToUnicode", NewUnicodeMap(texts));
}

}  // namespace

// Without characters by glyph, only texts that the font itself yields are written, and nothing new
// is added.
void KeepTexts(const UsedFont& used) { WriteTexts(used, {}); }

void RepairFontEntries(QPD_Document& document, const std::vector<Failure>& failures) {
  const UsedFonts fonts(&document);
  for (const Failure& failure : failures) RepairEntry(document, fonts.At(failure.subject), failure.condition);
}

void RepairMissingGlyphs(QPD_Document& document, const std::vector<Failure>& failures) {
  const UsedFonts fonts(&document);
  for (const Failure& failure : failures) {
    const UsedFont& used = fonts.At(failure.subject);
    // A single visible use is enough to keep the program.
    if (used.isShown) continue;
    // This has to come before the program goes, since texts may be derived from its glyphs.
    KeepTexts(used);
    TakeProgramOut(*used.font);
  }
}

void RepairUnicode(QPD_Document& document, const std::vector<Failure>& failures) {
  const UsedFonts fonts(&document);
  std::set<QPD_Dictionary*> done;
  for (const Failure& failure : failures) {
    const UsedFont& used = fonts.At(failure.subject);
    // A font can fail for several codes, but one pass covers all of them.
    if (!done.insert(failure.subject).second) continue;
    if (ShowsAddedCodes(used)) NameCodes(used);
    const std::map<uint32_t, char32_t> characters = CharactersOfGlyphs(used.font->Face());
    // True for a code that has no stated text but could get one from the font or from its glyph.
    // One such code causes the whole map to be written again, with the texts of the other codes.
    const auto gainsText = [&](uint32_t code) {
      if (IsUnicode(used.font->UnicodeFrom(TextOrigin::kStated, code))) return false;
      return IsUnicode(used.font->UnicodeFrom(TextOrigin::kDerived, code)) ||
             characters.contains(used.font->Glyph(code));
    };
    if (std::ranges::any_of(used.codes, gainsText)) WriteTexts(used, characters);
  }
}

}  // namespace host
