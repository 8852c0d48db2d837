#include "platform/host/pdfua/font_conditions.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <functional>
#include <sstream>
#include <string_view>

#include "platform/host/fonts/code_points.h"
#include "platform/host/fonts/glyph_names.h"
#include "platform/host/fonts/standard_font.h"
#include "platform/host/pdfua/used_fonts.h"

namespace host {

namespace {

/// The dictionary with "FontDescriptor" and the widths: of a composite font that of its CID font.
QPD_Dictionary* DescribedFont(QPD_Dictionary* font) {
  const QPD_Array* descendants = font->GetArray("DescendantFonts");
  QPD_Object* descendant = descendants ? descendants->Value(0) : nullptr;
  return descendant && descendant->Dictionary() ? descendant->Dictionary() : font;
}

bool IsEmbedded(const QPD_Dictionary* descriptor) {
  return descriptor && (descriptor->Has("FontFile") || descriptor->Has("FontFile2") || descriptor->Has("FontFile3"));
}

/// The maps that every reader knows; those that end in "-H" and "-V" stand here without their end.
bool IsKnownMap(std::string_view name) {
  static const std::set<std::string_view> kNames{
      "Identity",     "GB-EUC",      "GBpc-EUC",       "GBK-EUC",      "GBKp-EUC",  "GBK2K",     "UniGB-UCS2",
      "UniGB-UTF16",  "B5pc",        "HKscs-B5",       "ETen-B5",      "ETenms-B5", "CNS-EUC",   "UniCNS-UCS2",
      "UniCNS-UTF16", "83pv-RKSJ",   "90ms-RKSJ",      "90msp-RKSJ",   "90pv-RKSJ", "Add-RKSJ",  "EUC",
      "Ext-RKSJ",     "UniJIS-UCS2", "UniJIS-UCS2-HW", "UniJIS-UTF16", "KSC-EUC",   "KSCms-UHC", "KSCms-UHC-HW",
      "KSCpc-EUC",    "UniKS-UCS2",  "UniKS-UTF16"};
  if (name == "H" || name == "V") return true;
  const bool hasDirection = name.ends_with("-H") || name.ends_with("-V");
  return hasDirection && kNames.contains(name.substr(0, name.size() - 2));
}

/// The writing direction that a character map sets itself; -1 when it sets none.
int DirectionIn(std::string_view map) {
  const size_t at = map.find("/WMode");
  return at == map.npos ? -1 : std::atoi(std::string(map.substr(at + 6, 8)).c_str());
}

/// The character tables of a TrueType program.
struct CharacterTables {
  explicit CharacterTables(FT_Face face) {
    for (int i = 0; i < face->num_charmaps; ++i) {
      const FT_CharMap table = face->charmaps[i];
      ++count;
      hasSymbols |= table->platform_id == 3 && table->encoding_id == 0;
      hasUnicode |= table->platform_id == 3 && table->encoding_id == 1;
    }
  }
  int count = 0;
  bool hasSymbols = false;
  bool hasUnicode = false;
};

bool IsUsualEncoding(std::string_view name) { return name == "WinAnsiEncoding" || name == "MacRomanEncoding"; }

class FontExamination {
 public:
  FontExamination(Examination& examination, const UsedFont& used)
      : examination_(examination),
        used_(used),
        font_(*used.font),
        dictionary_(font_.Dict()),
        described_(DescribedFont(dictionary_)),
        descriptor_(described_->GetDictionary("FontDescriptor")) {}

  void Run() {
    ExamineText();
    if (font_.IsComposite()) ExamineMaps();
    if (dictionary_->IsName("Subtype", "Type3")) return;
    if (!IsEmbedded(descriptor_)) {
      if (!used_.visibleCodes.empty()) Fail(Condition::kFontNotEmbedded);
      return;
    }
    if (!font_.Face()) return;
    ExamineGlyphs();
    ExamineLists();
    if (dictionary_->IsName("Subtype", "TrueType")) ExamineTrueType();
  }

 private:
  void Fail(Condition condition) { examination_.Fail(condition, dictionary_, used_.place); }

  /// The first code decides for its condition; others would say the same.
  void FailIfAny(Condition condition, const std::set<uint32_t>& codes, const std::function<bool(uint32_t)>& isWrong) {
    if (std::ranges::any_of(codes, isWrong)) Fail(condition);
  }

  void ExamineText() {
    const auto isUnknown = [&](uint32_t code) { return font_.Unicode(code).empty(); };
    FailIfAny(Condition::kNoUnicode, used_.codes, isUnknown);
    FailIfAny(Condition::kNoUnicodeOfFont, used_.codes, isUnknown);
    FailIfAny(Condition::kUnicodeZero, used_.codes,
              [&](uint32_t code) { return font_.Unicode(code).find(u'\0') != std::u16string::npos; });
    FailIfAny(Condition::kUnicodeMark, used_.codes, [&](uint32_t code) {
      return font_.Unicode(code).find_first_of(u"\uFEFF\uFFFE") != std::u16string::npos;
    });
  }

  void ExamineMaps() {
    QPD_Object* encoding = dictionary_->Value("Encoding");
    if (!encoding) return;
    if (QPD_Stream* map = encoding->Stream()) {
      ExamineEmbeddedMap(*map);
    } else if (!IsKnownMap(encoding->Bytes())) {
      Fail(Condition::kUnknownCharacterMap);
    }
    if (!described_->IsName("Subtype", "CIDFontType2") || !IsEmbedded(descriptor_)) return;
    QPD_Object* glyphs = described_->Value("CIDToGIDMap");
    if (!glyphs) {
      Fail(Condition::kGlyphMapMissing);
    } else if (!glyphs->Stream() && !glyphs->IsName("Identity")) {
      Fail(Condition::kGlyphMapInvalid);
    }
  }

  void ExamineEmbeddedMap(QPD_Stream& map) {
    const QPD_Dictionary* ofMap = map.Dict()->GetDictionary("CIDSystemInfo");
    const QPD_Dictionary* ofFont = described_->GetDictionary("CIDSystemInfo");
    if (ofMap && ofFont) {
      if (ofMap->GetBytes("Registry") != ofFont->GetBytes("Registry")) Fail(Condition::kFontRegistry);
      if (ofMap->GetBytes("Ordering") != ofFont->GetBytes("Ordering")) Fail(Condition::kFontOrdering);
      if (ofMap->GetInteger("Supplement") > ofFont->GetInteger("Supplement")) Fail(Condition::kFontSupplement);
    }
    const int direction = DirectionIn(map.Decoded());
    if (direction >= 0 && direction != map.Dict()->GetInteger("WMode")) Fail(Condition::kWritingDirection);
    QPD_Object* base = map.Dict()->Value("UseCMap");
    if (base && !base->Stream() && !IsKnownMap(base->Bytes())) Fail(Condition::kUnknownBaseMap);
  }

  void ExamineGlyphs() {
    FT_Face face = font_.Face();
    FailIfAny(Condition::kMissingGlyphShown, used_.visibleCodes, [&](uint32_t code) { return font_.Glyph(code) == 0; });
    FailIfAny(Condition::kMissingGlyphs, used_.visibleCodes,
              [&](uint32_t code) { return font_.Glyph(code) >= static_cast<uint32_t>(face->num_glyphs); });
    FailIfAny(Condition::kWidthDiffers, used_.visibleCodes, [&](uint32_t code) {
      const uint32_t glyph = font_.Glyph(code);
      if (glyph == 0 || !face->units_per_EM || FT_Load_Glyph(face, glyph, FT_LOAD_NO_SCALE)) return false;
      const double width = face->glyph->metrics.horiAdvance * 1000.0 / face->units_per_EM;
      return std::abs(width - font_.Width(code)) > 1.5;
    });
  }

  /// The lists of what a program holds are not needed, but must be right when they are there.
  void ExamineLists() {
    FT_Face face = font_.Face();
    if (descriptor_->Has("CharSet") && FT_HAS_GLYPH_NAMES(face)) ExamineCharSet(face);
    if (QPD_Stream* numbers = descriptor_->GetStream("CIDSet")) {
      const std::string bits = numbers->Decoded();
      const auto isListed = [&](uint32_t cid) {
        return cid / 8 < bits.size() && static_cast<uint8_t>(bits[cid / 8]) & 0x80 >> cid % 8;
      };
      FailIfAny(Condition::kNumberListShort, used_.codes, [&](uint32_t code) { return !isListed(font_.Cid(code)); });
      if (!described_->GetStream("CIDToGIDMap") && bits.size() > static_cast<size_t>(face->num_glyphs + 7) / 8)
        Fail(Condition::kNumberListWrong);
    }
  }

  void ExamineCharSet(FT_Face face) {
    std::set<std::string> listed;
    std::stringstream list{std::string(descriptor_->GetBytes("CharSet"))};
    for (std::string name; std::getline(list, name, '/');)
      if (!name.empty()) listed.insert(name);
    std::set<std::string> present;
    for (FT_UInt glyph = 0; glyph < static_cast<FT_UInt>(face->num_glyphs); ++glyph) {
      char name[128] = "";
      FT_Get_Glyph_Name(face, glyph, name, sizeof name);
      present.insert(name);
    }
    // Every program has the glyph for missing characters, listed or not.
    listed.erase(".notdef");
    present.erase(".notdef");
    if (!std::ranges::includes(listed, present)) Fail(Condition::kCharacterListShort);
    if (!std::ranges::includes(present, listed)) Fail(Condition::kCharacterListWrong);
  }

  void ExamineTrueType() {
    const CharacterTables tables(font_.Face());
    QPD_Object* encoding = dictionary_->Value("Encoding");
    if (descriptor_->GetInteger("Flags") & kFontSymbolic) {
      if (encoding) Fail(Condition::kSymbolEncoding);
      if (tables.count == 0) Fail(Condition::kNoSymbolTable);
      if (tables.count > 1 && !tables.hasSymbols) Fail(Condition::kSeveralSymbolTables);
      return;
    }
    if (tables.count == 1 && tables.hasSymbols) Fail(Condition::kOnlySymbolTables);
    FailIfAny(Condition::kGlyphNotFound, used_.visibleCodes, [&](uint32_t code) { return font_.Glyph(code) == 0; });
    if (!encoding) return Fail(Condition::kNoEncoding);
    const QPD_Dictionary* own = encoding->Dictionary();
    if (own && !own->Has("BaseEncoding")) return Fail(Condition::kNoBaseEncoding);
    if (!IsUsualEncoding(own ? own->GetBytes("BaseEncoding") : encoding->Bytes())) Fail(Condition::kOtherEncoding);
    const QPD_Array* differences = own ? own->GetArray("Differences") : nullptr;
    if (!differences) return;
    if (!tables.hasUnicode) Fail(Condition::kNoUnicodeTable);
    for (int i = 0; i < differences->Count(); ++i) {
      QPD_Object* name = differences->Value(i);
      if (name && name->type == kPDFName && TextOfGlyphName(name->Bytes()).empty())
        return Fail(Condition::kUnlistedGlyphName);
    }
  }

  Examination& examination_;
  const UsedFont& used_;
  const QPD_Font& font_;
  QPD_Dictionary* dictionary_;
  QPD_Dictionary* described_;
  QPD_Dictionary* descriptor_;
};

/// What the font shows for its codes: glyphs and widths.
std::vector<std::pair<uint32_t, float>> Look(QPD_Document& document, QPD_Dictionary* dictionary,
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
  const auto before = Look(document, dictionary, used.codes);
  QPD_Object* old = dictionary->Has("Encoding") ? dictionary->Remove("Encoding") : nullptr;
  if (name) dictionary->Set("Encoding", NewName(name));
  if (Look(document, dictionary, used.codes) == before) return;
  if (old) {
    dictionary->Set("Encoding", old);
  } else {
    dictionary->Remove("Encoding");
  }
}

void RepairEntry(QPD_Document& document, const UsedFont& used, Condition condition) {
  QPD_Dictionary* dictionary = used.font->Dict();
  QPD_Dictionary* described = DescribedFont(dictionary);
  QPD_Dictionary* descriptor = described->GetDictionary("FontDescriptor");
  QPD_Stream* map = dictionary->GetStream("Encoding");
  switch (condition) {
    case Condition::kFontRegistry:
    case Condition::kFontOrdering:
    case Condition::kFontSupplement:
      // The glyphs of an embedded program are found by number, whatever the collection is called.
      if (IsEmbedded(descriptor)) described->Set("CIDSystemInfo", map->Dict()->GetDictionary("CIDSystemInfo")->Clone());
      break;
    case Condition::kGlyphMapInvalid:
    case Condition::kGlyphMapMissing:
      described->Set("CIDToGIDMap", NewName("Identity"));
      break;
    case Condition::kWritingDirection:
      map->Dict()->Set("WMode", NewInteger(DirectionIn(map->Decoded())));
      break;
    case Condition::kCharacterListShort:
    case Condition::kCharacterListWrong:
      if (descriptor->Has("CharSet")) descriptor->Remove("CharSet");
      break;
    case Condition::kNumberListShort:
    case Condition::kNumberListWrong:
      if (descriptor->Has("CIDSet")) descriptor->Remove("CIDSet");
      break;
    case Condition::kSymbolEncoding:
      TryEncoding(document, used, nullptr);
      break;
    default:
      TryEncoding(document, used, "WinAnsiEncoding");
      if (!dictionary->Has("Encoding")) TryEncoding(document, used, "MacRomanEncoding");
  }
}

std::string Hex(uint32_t value, int digits) {
  char text[16];
  std::snprintf(text, sizeof text, "%0*X", digits, value);
  return text;
}

/// What the character table of the program says about each glyph.
std::map<uint32_t, char32_t> CharactersOfGlyphs(FT_Face face) {
  std::map<uint32_t, char32_t> characters;
  if (!face || FT_Select_Charmap(face, FT_ENCODING_UNICODE)) return characters;
  FT_UInt glyph = 0;
  for (FT_ULong character = FT_Get_First_Char(face, &glyph); glyph != 0;
       character = FT_Get_Next_Char(face, character, &glyph))
    characters.try_emplace(glyph, static_cast<char32_t>(character));
  return characters;
}

std::u16string TextOf(char32_t character) {
  std::u16string text;
  AppendCodePoint(character, &text);
  return text;
}

bool IsText(const std::u16string& text) {
  return !text.empty() && text.find_first_of(std::u16string_view(u"\0\uFEFF\uFFFE", 3)) == text.npos;
}

}  // namespace

void ExamineFonts(Examination& examination) {
  const UsedFonts fonts(&examination.Document());
  for (const auto& [dictionary, used] : fonts.All()) FontExamination(examination, used).Run();
}

void RepairFontEntries(QPD_Document& document, const std::vector<Failure>& failures) {
  const UsedFonts fonts(&document);
  for (const Failure& failure : failures) RepairEntry(document, fonts.All().at(failure.subject), failure.condition);
}

void RepairUnicode(QPD_Document& document, const std::vector<Failure>& failures) {
  const UsedFonts fonts(&document);
  std::set<QPD_Dictionary*> dictionaries;
  for (const Failure& failure : failures) dictionaries.insert(failure.subject);
  for (QPD_Dictionary* dictionary : dictionaries) {
    const UsedFont& used = fonts.All().at(dictionary);
    const std::map<uint32_t, char32_t> characters = CharactersOfGlyphs(used.font->Face());
    std::string entries;
    int count = 0;
    for (const uint32_t code : used.codes) {
      std::u16string text = used.font->Unicode(code);
      const auto character = characters.find(used.font->Glyph(code));
      if (!IsText(text)) text = character == characters.end() ? std::u16string() : TextOf(character->second);
      if (!IsText(text)) continue;
      const int digits = 2 * used.font->CodeLength(code);
      entries += "1 beginbfchar\n<" + Hex(code, digits) + "> <";
      for (const char16_t unit : text) entries += Hex(unit, 4);
      entries += ">\nendbfchar\n";
      ++count;
    }
    if (count == 0) continue;
    const int length = used.font->IsComposite() ? 4 : 2;
    dictionary->Set("ToUnicode",
                    NewStream("/CIDInit /ProcSet findresource begin 12 dict begin begincmap\n"
                              "/CIDSystemInfo << /Registry (Adobe) /Ordering (UCS) /Supplement 0 >> def\n"
                              "/CMapName /Adobe-Identity-UCS def /CMapType 2 def\n1 begincodespacerange\n<" +
                              std::string(length, '0') + "> <" + std::string(length, 'F') + ">\nendcodespacerange\n" +
                              entries + "endcmap CMapName currentdict /CMap defineresource pop end end\n"));
  }
}

}  // namespace host
