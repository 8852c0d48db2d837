/*
 * Examines the fonts of a document against the codes that its text uses, and reports each failure
 * with the font dictionary and the place of use. ExamineFonts hands the fonts one by one to a
 * FontExamination. Its Run begins with Unicode text and character maps, which need no font
 * program, and goes on to glyphs, widths, lists and TrueType tables. Type 3 fonts and fonts
 * without a usable program leave Run early, so the later steps use the face without asking for it
 * again.
 */
#include "platform/host/pdfua/font_conditions.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_TRUETYPE_TABLES_H

#include <algorithm>
#include <cmath>
#include <functional>
#include <sstream>
#include <string_view>

#include "platform/host/fonts/glyph_names.h"
#include "platform/host/fonts/simple_font.h"
#include "platform/host/fonts/standard_font.h"
#include "platform/host/pdf/stream_filters.h"
#include "platform/host/pdfua/added_codes.h"
#include "platform/host/pdfua/glyph_lists.h"
#include "platform/host/pdfua/program_place.h"
#include "platform/host/pdfua/used_fonts.h"

namespace host {

namespace {

/// True for a map that every reader knows. Names that end in "-H" and "-V" are listed without their end.
bool IsKnownMap(std::string_view name) {
  static const std::set<std::string_view> kNames{
      "Identity",     "GB-EUC",      "GBpc-EUC",       "GBK-EUC",      "GBKp-EUC",  "GBK2K",     "UniGB-UCS2",
      "UniGB-UTF16",  "B5pc",        "HKscs-B5",       "ETen-B5",      "ETenms-B5", "CNS-EUC",   "UniCNS-UCS2",
      "UniCNS-UTF16", "83pv-RKSJ",   "90ms-RKSJ",      "90msp-RKSJ",   "90pv-RKSJ", "Add-RKSJ",  "EUC",
      "Ext-RKSJ",     "UniJIS-UCS2", "UniJIS-UCS2-HW", "UniJIS-UTF16", "KSC-EUC",   "KSCms-UHC", "KSCms-UHC-HW",
      "KSCpc-EUC",    "UniKS-UCS2",  "UniKS-UTF16"};
  // These two names consist of the direction alone, with no dash to cut at.
  if (name == "H" || name == "V") return true;
  const bool hasDirection = name.ends_with("-H") || name.ends_with("-V");
  // "Identity-H" is looked up as "Identity", while "Identity" without a direction is not a known
  // map.
  return hasDirection && kNames.contains(name.substr(0, name.size() - 2));
}

/// The character tables of a TrueType program.
struct CharacterTables {
  explicit CharacterTables(FT_Face face) {
    for (int i = 0; i < face->num_charmaps; ++i) {
      const FT_CharMap table = face->charmaps[i];
      if (!IsUsual(*table)) continue;
      ++count;
      // Platform 3 is Windows, where encoding 0 marks a table of symbols and encoding 1 one of
      // Unicode.
      hasSymbols |= table->platform_id == 3 && table->encoding_id == 0;
      hasUnicode |= table->platform_id == 3 && table->encoding_id == 1;
    }
  }
  int count = 0;
  bool hasSymbols = false;
  bool hasUnicode = false;

 private:
  static bool IsUsual(const FT_CharMapRec& table) {
    constexpr int kLastShort = 6;
    constexpr int kFirstLong = 10;
    // Format 4 counts in table (3, 1); format 12 does not count there, but does in (3, 10). The
    // cast is needed because FreeType takes a handle that is not const.
    const FT_Long format = FT_Get_CMap_Format(const_cast<FT_CharMap>(&table));
    // A table with formats for long codes must say that it has such codes, or strict readers do not know them.
    const bool hasShortCodes = table.platform_id == 1 || (table.platform_id == 3 && table.encoding_id < kFirstLong);
    // A table without a format is one that FreeType makes up from the names of the glyphs.
    return format >= 0 && (format <= kLastShort || !hasShortCodes);
  }
};

bool IsUsualEncoding(std::string_view name) { return name == "WinAnsiEncoding" || name == "MacRomanEncoding"; }

// Examines one font. It keeps references to the examination and the used font, which must both
// outlive it, and the used font must have a QPD_Font. The descriptor is read directly only in
// steps that Run reaches after finding a program.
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
    if (dictionary_->IsName("Subtype", "Type3")) {
      // AreWidthsInReach reads the highest used code, so it must not be asked when no code is
      // used.
      if (!used_.codes.empty() && !AreWidthsInReach()) Fail(Condition::kWidthDiffers);
      return ExamineMissingGlyphs();
    }
    // A program that cannot be read counts as missing.
    if (!font_.Face() || !IsInPlace(font_)) {
      // The failure is reported only for a font that is shown, but the examination ends either
      // way, since the rest needs the program.
      if (used_.isShown) Fail(Condition::kFontNotEmbedded);
      return;
    }
    ExamineGlyphs();
    ExamineLists();
    if (dictionary_->IsName("Subtype", "TrueType")) ExamineTrueType();
  }

 private:
  void Fail(Condition condition) { examination_.Fail(condition, dictionary_, used_.place); }

  /// Fails the condition for the first wrong code, since the others would say the same.
  void FailIfAny(Condition condition, const std::set<uint32_t>& codes, const std::function<bool(uint32_t)>& isWrong) {
    // An empty set of codes never fails.
    if (std::ranges::any_of(codes, isWrong)) Fail(condition);
  }

  void ExamineText() {
    const auto hasNone = [&](TextOrigin least) {
      // The origin is captured by copy, because the parameter is gone when FailIfAny calls the
      // test.
      return [this, least](uint32_t code) { return font_.UnicodeFrom(least, code).empty(); };
    };
    FailIfAny(Condition::kNoUnicode, used_.codes, hasNone(TextOrigin::kDerived));
    FailIfAny(Condition::kNoUnicodeOfFont, used_.codes, hasNone(TextOrigin::kStated));
    FailIfAny(Condition::kUnicodeZero, used_.codes,
              [&](uint32_t code) { return font_.Unicode(code).find(u'\0') != std::u16string::npos; });
    if (ShowsAddedCodes(used_)) Fail(Condition::kUnicodeZero);
    FailIfAny(Condition::kUnicodeMark, used_.codes, [&](uint32_t code) {
      // U+FEFF is the byte order mark and U+FFFE the same with its bytes swapped; neither stands
      // for a character of the text.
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
    // The map from CIDs to glyphs matters only for an embedded TrueType program, whose glyphs have
    // numbers of their own.
    if (!described_->IsName("Subtype", "CIDFontType2") || !IsEmbedded(descriptor_)) return;
    QPD_Object* glyphs = described_->Value("CIDToGIDMap");
    if (!glyphs) {
      // A missing map and one that is neither a stream nor "Identity" are told apart by their
      // conditions.
      Fail(Condition::kGlyphMapMissing);
    } else if (!glyphs->Stream() && !glyphs->IsName("Identity")) {
      Fail(Condition::kGlyphMapInvalid);
    }
  }

  void ExamineEmbeddedMap(QPD_Stream& map) {
    const QPD_Dictionary* ofMap = map.Dict()->GetDictionary("CIDSystemInfo");
    const QPD_Dictionary* ofFont = described_->GetDictionary("CIDSystemInfo");
    // The collections are compared only when both sides name one, and each of the three entries
    // has its own condition.
    if (ofMap && ofFont) {
      if (ofMap->GetBytes("Registry") != ofFont->GetBytes("Registry")) Fail(Condition::kFontRegistry);
      if (ofMap->GetBytes("Ordering") != ofFont->GetBytes("Ordering")) Fail(Condition::kFontOrdering);
      if (ofMap->GetInteger("Supplement") != ofFont->GetInteger("Supplement")) Fail(Condition::kFontSupplement);
    }
    // The direction stands in the text of the map and in its dictionary. With 1 in the text and 0
    // in the dictionary this fails; a text that says nothing gives -1 and is not compared.
    const int direction = DirectionIn(map.Decoded());
    if (direction >= 0 && direction != map.Dict()->GetInteger("WMode")) Fail(Condition::kWritingDirection);
    QPD_Object* base = map.Dict()->Value("UseCMap");
    // A base map is either a stream, which carries its name in "CMapName", or the name itself.
    if (base && !IsKnownMap(base->Stream() ? base->Dictionary()->GetBytes("CMapName") : base->Bytes()))
      Fail(Condition::kUnknownBaseMap);
  }

  void ExamineMissingGlyphs() {
    // Type 3 fonts come here too. LacksName returns false for a font without a face, so only the
    // advance counts then.
    FailIfAny(Condition::kMissingGlyphs, used_.visibleCodes,
              [&](uint32_t code) { return !font_.GlyphAdvance(code) || LacksName(code); });
  }

  /// True when the program lacks the glyph that "Differences" names for the code. In a program without character tables
  /// readers look for this name, and for nothing else.
  bool LacksName(uint32_t code) const {
    const auto* font = dynamic_cast<const SimpleFont*>(&font_);
    // Leaves simple fonts whose programs have glyph names and no SFNT wrapper, such as Type 1.
    if (!font || !font_.Face() || FT_IS_SFNT(font_.Face()) || !FT_HAS_GLYPH_NAMES(font_.Face())) return false;
    const std::string name(font->NameOf(static_cast<uint8_t>(code)));
    // FreeType answers 0 for a name that the program lacks. An empty name means that there is
    // nothing to look for.
    return !name.empty() && FT_Get_Name_Index(font_.Face(), name.c_str()) == 0;
  }

  /// True when all widths lie between the first and the last code that the font names, since strict readers look
  /// nowhere else.
  bool AreWidthsInReach() const {
    const QPD_Array* widths = dictionary_->GetArray("Widths");
    const int first = dictionary_->GetInteger("FirstChar");
    if (!widths || !dictionary_->Has("FirstChar") || first < 0 || first > 255) return false;
    // Only widths up to the highest used code matter. With FirstChar 32, 95 widths and 65 as the
    // highest code, the end is min(127, 66) = 66, so LastChar must be at least 65. The set of
    // codes must not be empty.
    const int end = std::min(first + widths->Count(), static_cast<int>(*used_.codes.rbegin()) + 1);
    return end <= first || dictionary_->GetInteger("LastChar") >= end - 1;
  }

  void ExamineGlyphs() {
    // Glyph 0 is the one that stands for a missing character.
    FailIfAny(Condition::kMissingGlyphShown, used_.visibleCodes, [&](uint32_t code) { return font_.Glyph(code) == 0; });
    // Invisible text needs no glyphs, but it must not use the one that stands for a missing character.
    if (font_.IsComposite() && !used_.codes.empty()) {
      const std::vector<bool> present = GlyphNumbers(font_);
      FailIfAny(Condition::kMissingGlyphShown, used_.codes, [&](uint32_t code) {
        const uint32_t cid = font_.Cid(code);
        // A CID beyond the end of the list is not judged by it.
        return cid == 0 || font_.Glyph(code) == 0 || (cid < present.size() && !present[cid]);
      });
    }
    ExamineMissingGlyphs();
    // "FirstChar" and "LastChar" belong to simple fonts, so composite ones are left out.
    if (!font_.IsComposite() && !used_.codes.empty() && !AreWidthsInReach()) Fail(Condition::kWidthDiffers);
    FailIfAny(Condition::kWidthDiffers, used_.visibleCodes,
              [&](uint32_t code) { return DifferingWidth(font_, code).has_value(); });
  }

  /// Examines the lists of what a program holds. They may be missing, but when they are there, they must be right.
  void ExamineLists() {
    // Without glyph names in the program there is nothing to compare the list with.
    if (descriptor_->Has("CharSet") && FT_HAS_GLYPH_NAMES(font_.Face())) ExamineCharSet();
    QPD_Stream* numbers = descriptor_->GetStream("CIDSet");
    if (numbers && !HasGlyphNumbers(font_)) return Fail(Condition::kNumberListWrong);
    // Decodes one byte more than the longest proper list has, which is enough for ExamineNumbers
    // to notice one that is too long.
    if (numbers) ExamineNumbers(DecodeBeginning(*numbers, kMostNumbers / 8 + 1), GlyphNumbers(font_));
  }

  /// Compares a list of CIDs with the program. CID 0 may be missing in it, since every program has the glyph for
  /// missing characters.
  void ExamineNumbers(const std::string& bits, const std::vector<bool>& present) {
    const auto isListed = [&](size_t cid) {
      // The highest bit of a byte comes first: CID 10 is in byte 1 under the mask 0x80 >> 2 =
      // 0x20. CIDs after the end of the list count as not listed.
      return cid / 8 < bits.size() && (static_cast<uint8_t>(bits[cid / 8]) & 0x80 >> cid % 8) != 0;
    };
    bool isShort = false;
    bool isWrong = bits.size() > kMostNumbers / 8;
    // The program's list is read without a bounds check, so it must have kMostNumbers entries.
    // Both conditions can fail for the same font.
    for (size_t cid = 1; cid < kMostNumbers; ++cid) {
      isShort |= present[cid] && !isListed(cid);
      isWrong |= !present[cid] && isListed(cid);
    }
    if (isShort) Fail(Condition::kNumberListShort);
    if (isWrong) Fail(Condition::kNumberListWrong);
  }

  void ExamineCharSet() {
    std::set<std::string> listed;
    std::stringstream list{std::string(descriptor_->GetBytes("CharSet"))};
    // The names are written as "/A/B", so the piece in front of the first slash is empty and is
    // skipped.
    for (std::string name; std::getline(list, name, '/');)
      if (!name.empty()) listed.insert(name);
    // Whether the list names this glyph makes no difference to the result.
    listed.erase(".notdef");
    const std::set<std::string> present = GlyphNames(font_);
    // The comparison needs sorted ranges, which the sets provide. A glyph of the program that is
    // not listed makes the list short, and a listed name that the program lacks makes it wrong.
    if (!std::ranges::includes(listed, present)) Fail(Condition::kCharacterListShort);
    if (!std::ranges::includes(present, listed)) Fail(Condition::kCharacterListWrong);
  }

  void ExamineTrueType() {
    const CharacterTables tables(font_.Face());
    QPD_Object* encoding = dictionary_->Value("Encoding");
    // A symbolic font must do without "Encoding" and needs a single table, or the Windows symbol
    // table among several. The checks further down are for the other fonts.
    if (descriptor_->GetInteger("Flags") & kFontSymbolic) {
      if (encoding) Fail(Condition::kSymbolEncoding);
      if (tables.count == 0) Fail(Condition::kNoSymbolTable);
      if (tables.count > 1 && !tables.hasSymbols) Fail(Condition::kSeveralSymbolTables);
      return;
    }
    // The flag counts as 0 or 1, so this holds when there is no table at all and when the only one
    // is the symbol table.
    if (tables.count == tables.hasSymbols) Fail(Condition::kOnlySymbolTables);
    if (!encoding) return Fail(Condition::kNoEncoding);
    const QPD_Dictionary* own = encoding->Dictionary();
    // The checks below need a base encoding, so they end here without one.
    if (own && !own->Has("BaseEncoding")) return Fail(Condition::kNoBaseEncoding);
    // The cast throws std::bad_cast for any other class, so fonts of subtype TrueType must be
    // SimpleFont objects.
    const auto& font = dynamic_cast<const SimpleFont&>(font_);
    FailIfAny(Condition::kGlyphNotFound, used_.visibleCodes,
              [&](uint32_t code) { return font.EncodedGlyph(code) == 0; });
    if (!IsUsualEncoding(own ? own->GetBytes("BaseEncoding") : encoding->Bytes())) Fail(Condition::kOtherEncoding);
    const QPD_Array* differences = own ? own->GetArray("Differences") : nullptr;
    if (!differences) return;
    // Glyphs named in "Differences" are found by way of their Unicode values, which takes the
    // table (3, 1).
    if (!tables.hasUnicode) Fail(Condition::kNoUnicodeTable);
    for (int i = 0; i < differences->Count(); ++i) {
      QPD_Object* name = differences->Value(i);
      // The array mixes codes and names, and only names are tested. The first one without a known
      // text settles it.
      if (name && name->type == kPDFName && TextOfGlyphName(name->Bytes()).empty())
        return Fail(Condition::kUnlistedGlyphName);
    }
  }

  Examination& examination_;
  const UsedFont& used_;
  // Each pointer below is initialised from the member declared before it, so this order must stay.
  const QPD_Font& font_;
  QPD_Dictionary* dictionary_;
  QPD_Dictionary* described_;
  QPD_Dictionary* descriptor_;
};

}  // namespace

int DirectionIn(std::string_view map) {
  const size_t at = map.find("/WMode");
  // Skips the 6 characters of the key and reads the number after it: "/WMode 1 def" gives 1, and a
  // map without the key gives -1. The copy provides the closing null that atoi needs.
  return at == map.npos ? -1 : std::atoi(std::string(map.substr(at + 6, 8)).c_str());
}

std::optional<float> DifferingWidth(const QPD_Font& font, uint32_t code) {
  // The tolerance depends on the program, since FreeType cuts the fractions off the widths of Type 1 and CFF programs.
  const float tolerance = FT_IS_SFNT(font.Face()) ? 1.001F : 0.999F;
  // The missing glyph has no width to compare, and other conditions report it. The font must have
  // a face.
  const std::optional<float> width = font.Glyph(code) == 0 ? std::nullopt : font.GlyphAdvance(code);
  // Returns the width from the program. If the font says 500, an SFNT program with 501 passes and
  // one with 502 differs, while in a Type 1 program 501 differs already.
  return width && std::abs(*width - font.Width(code)) > tolerance ? width : std::nullopt;
}

void ExamineFonts(Examination& examination) {
  const UsedFonts fonts(&examination.Document());
  // The list can hold a null dictionary. If codes are used under it, that counts as a font that is
  // not embedded.
  for (QPD_Dictionary* dictionary : fonts.All()) {
    const UsedFont& used = fonts.At(dictionary);
    if (dictionary)
      FontExamination(examination, used).Run();
    else if (!used.codes.empty())
      examination.Fail(Condition::kFontNotEmbedded, nullptr, used.place);
  }
}

}  // namespace host
