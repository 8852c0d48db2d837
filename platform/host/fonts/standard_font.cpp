/*
 * Replaces the metrics of fonts that bring none by those of fourteen standard fonts. Find turns a
 * font name and descriptor flags into one entry of a fixed table, and that entry then answers for
 * its widths, its built-in encoding and the path of an installed font file. Widths of text fonts
 * come from rows of characters that share them, those of the two sign fonts from tables by code.
 * The order of the font table carries meaning: Find calculates positions in it, and InstalledFile
 * turns a position back into a file name.
 */
#include "platform/host/fonts/standard_font.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <string>

namespace host {

namespace {

/// Characters of the same widths, in the order of the first values of StandardFont::Widths.
struct WidthRow {
  // Letters with accents mostly stand in the row of their base letter: "A" and "Á" both have 667
  // in the first column.
  std::u16string_view characters;
  // In thousandths of the font size, indexed by the `widths_` of a font. The fixed-pitch font and
  // the two sign fonts have no column here.
  uint16_t widths[6];
};

// Both ways of searching take the first row that holds a character, so a second listing further
// down has no effect.
constexpr WidthRow kRows[] = {
    {u" ,.·", {278, 278, 250, 250, 250, 250}},
    {u"!", {278, 333, 333, 333, 333, 389}},
    {u"\"", {355, 474, 408, 555, 420, 555}},
    {u"#$0123456789_¢£¤¥§«»ƒ–†‡€", {556, 556, 500, 500, 500, 500}},
    {u"%", {889, 889, 833, 1000, 833, 833}},
    {u"&", {667, 722, 778, 833, 778, 778}},
    {u"'", {191, 238, 180, 278, 214, 278}},
    {u"()-`¨¯´¸ˆˇ˘˙˚˛˜˝‹›", {333, 333, 333, 333, 333, 333}},
    {u"*", {389, 389, 500, 500, 500, 500}},
    {u"+<=>±×÷", {584, 584, 564, 570, 675, 570}},
    {u"/\\ìíîïĩīĭı", {278, 278, 278, 278, 278, 278}},
    {u":;", {278, 333, 278, 333, 333, 333}},
    {u"?", {556, 611, 444, 500, 500, 500}},
    {u"@", {1015, 975, 921, 930, 920, 832}},
    {u"AÀÁÂÃÄÅĀĂĄ", {667, 722, 722, 722, 611, 667}},
    {u"B", {667, 722, 667, 667, 611, 667}},
    {u"CÇĆČ", {722, 722, 667, 722, 667, 667}},
    {u"DUÐÙÚÛÜĎĐŨŪŮŰŲ", {722, 722, 722, 722, 722, 722}},
    {u"EÈÉÊËĒĔĖĘĚ", {667, 667, 611, 667, 611, 667}},
    {u"F", {611, 611, 556, 611, 611, 667}},
    {u"GOQÒÓÔÕÖØĞĢŌŎŐ", {778, 778, 722, 778, 722, 722}},
    {u"HĦ", {722, 722, 722, 778, 722, 778}},
    {u"IÌÍÎÏĨĪĬĮİ", {278, 278, 333, 389, 333, 389}},
    {u"J", {500, 556, 389, 500, 444, 500}},
    {u"KĶ", {667, 722, 722, 778, 667, 667}},
    {u"LĹĻĽĿŁ", {556, 611, 611, 667, 556, 611}},
    {u"M", {833, 833, 889, 944, 833, 889}},
    {u"NÑŃŅŇ", {722, 722, 722, 722, 667, 722}},
    {u"PÞ", {667, 667, 556, 611, 611, 611}},
    {u"RŔŖŘ", {722, 722, 667, 722, 611, 667}},
    {u"SŚŞŠȘ", {667, 667, 556, 556, 500, 556}},
    {u"TZŢŤŦŹŻŽ", {611, 611, 611, 667, 556, 611}},
    {u"VX", {667, 667, 722, 722, 611, 667}},
    {u"WŴ", {944, 944, 944, 1000, 833, 889}},
    {u"YÝŶŸ", {667, 667, 722, 722, 556, 611}},
    {u"[]", {278, 333, 333, 333, 389, 333}},
    {u"^", {469, 584, 469, 581, 422, 570}},
    {u"aàáâãäåāăą", {556, 556, 444, 500, 500, 500}},
    {u"bdpqþđ", {556, 611, 500, 556, 500, 500}},
    {u"cçćċč", {500, 556, 444, 444, 444, 444}},
    {u"eèéêëēĕėęě", {556, 556, 444, 444, 444, 444}},
    {u"f", {278, 333, 333, 333, 278, 333}},
    {u"goðòóôõöğģōŏő", {556, 611, 500, 500, 500, 500}},
    {u"hnuñùúûüħńņňũūůűų", {556, 611, 500, 556, 500, 556}},
    {u"ilįĺļł", {222, 278, 278, 278, 278, 278}},
    {u"j", {222, 278, 278, 333, 278, 278}},
    {u"kķĸ", {500, 556, 500, 556, 444, 500}},
    {u"m", {833, 889, 778, 833, 722, 778}},
    {u"rŕŗř", {333, 389, 333, 444, 389, 389}},
    {u"sśŝşšș", {500, 556, 389, 389, 389, 389}},
    {u"tţŧ", {278, 333, 278, 333, 278, 278}},
    {u"vyýÿŷ", {500, 556, 500, 500, 444, 444}},
    {u"wŵ", {722, 778, 722, 722, 667, 667}},
    {u"x", {500, 556, 500, 500, 444, 500}},
    {u"zźżž", {500, 500, 444, 444, 389, 389}},
    {u"{}", {334, 389, 480, 394, 400, 348}},
    {u"|¦", {260, 280, 200, 220, 275, 220}},
    {u"~", {584, 584, 541, 520, 541, 570}},
    {u"¡", {333, 333, 333, 333, 389, 389}},
    {u"©®", {737, 737, 760, 747, 760, 747}},
    {u"ª", {370, 370, 276, 300, 276, 266}},
    {u"¬", {584, 584, 564, 570, 675, 606}},
    {u"°", {400, 400, 400, 400, 400, 400}},
    {u"²³¹", {333, 333, 300, 300, 300, 300}},
    {u"µ", {556, 611, 500, 556, 500, 576}},
    {u"¶", {537, 556, 453, 540, 523, 500}},
    {u"º", {365, 365, 310, 330, 310, 300}},
    {u"¼½¾", {834, 834, 750, 750, 750, 750}},
    {u"¿", {611, 611, 444, 500, 500, 500}},
    {u"Æ", {1000, 1000, 889, 1000, 889, 944}},
    {u"ß", {611, 611, 500, 556, 500, 500}},
    {u"æ", {889, 889, 667, 722, 667, 722}},
    {u"ø", {611, 611, 500, 500, 500, 500}},
    {u"ď", {643, 743, 608, 711, 584, 626}},
    {u"ľ", {299, 400, 378, 425, 320, 406}},
    {u"Œ", {1000, 1000, 889, 1000, 944, 944}},
    {u"œ", {944, 944, 722, 722, 667, 722}},
    {u"ť", {317, 389, 389, 464, 326, 387}},
    {u"—…", {1000, 1000, 1000, 1000, 889, 1000}},
    {u"‘’‚", {222, 278, 333, 333, 333, 333}},
    {u"“”„", {333, 500, 444, 500, 556, 500}},
    {u"•", {350, 350, 350, 350, 350, 350}},
    {u"‰", {1000, 1000, 1000, 1000, 1000, 1000}},
    {u"⁄", {278, 278, 167, 167, 167, 167}},
    {u"™", {1000, 1000, 980, 1000, 980, 1000}},
    {u"∂", {476, 494, 476, 494, 476, 494}},
    {u"∆", {612, 612, 612, 612, 612, 612}},
    {u"∑", {600, 600, 600, 600, 600, 600}},
    {u"√", {453, 549, 453, 549, 453, 549}},
    {u"≠≤≥", {549, 549, 549, 549, 549, 549}},
    {u"◊", {471, 494, 471, 494, 471, 494}},
    {u"ﬁﬂ", {500, 611, 556, 556, 500, 556}},
};

/// The number of the row of each character up to Latin Extended-A, as nearly all text has only these; kNoRow for
/// others.
constexpr uint8_t kNoRow = std::size(kRows);
// Worked out at compile time, so that a lookup is one array access: the entry for "!" holds 1, the
// number of the second row. As the number of rows doubles as the mark for a missing one, the table
// may have at most 255 rows; with 256 the mark would wrap to 0 and be confused with the first row.
constexpr auto kRowsOfLatin = [] {
  // Covers U+0000 to U+017F. Characters beyond it that the rows list, such as "ș" or the dashes,
  // are left out here and found by FindRow's search.
  std::array<uint8_t, 0x180> rows{};
  rows.fill(kNoRow);
  for (size_t row = 0; row < std::size(kRows); ++row)
    for (const char16_t character : kRows[row].characters)
      if (character < rows.size() && rows[character] == kNoRow) rows[character] = static_cast<uint8_t>(row);
  return rows;
}();

// Gives null for a character that no row lists. Below U+0180 the index alone decides; above, the
// rows are searched one after the other.
const WidthRow* FindRow(char16_t character) {
  if (character < kRowsOfLatin.size())
    return kRowsOfLatin[character] == kNoRow ? nullptr : &kRows[kRowsOfLatin[character]];
  const auto row = std::ranges::find_if(
      kRows, [&](const WidthRow& row) { return row.characters.find(character) != std::u16string_view::npos; });
  return row == std::end(kRows) ? nullptr : row;
}

// The widths of the codes 0x20 to 0xFF.
constexpr uint16_t kSymbolWidths[] = {
    250, 333, 713, 500, 549, 833, 778, 439, 333, 333,  500, 549,  250, 549,  250, 278, 500, 500, 500, 500,  500,
    500, 500, 500, 500, 500, 278, 278, 549, 549, 549,  444, 549,  722, 667,  722, 612, 611, 763, 603, 722,  333,
    631, 722, 686, 889, 722, 722, 768, 741, 556, 592,  611, 690,  439, 768,  645, 795, 611, 333, 863, 333,  658,
    500, 500, 631, 549, 549, 494, 439, 521, 411, 603,  329, 603,  549, 549,  576, 521, 549, 549, 521, 549,  603,
    439, 576, 713, 686, 493, 686, 494, 480, 200, 480,  549, 0,    790, 0,    0,   0,   0,   0,   0,   0,    0,
    0,   0,   0,   0,   0,   0,   0,   0,   0,   0,    0,   0,    0,   0,    0,   0,   0,   0,   0,   0,    0,
    0,   0,   750, 620, 247, 549, 167, 713, 500, 753,  753, 753,  753, 1042, 987, 603, 987, 603, 400, 549,  411,
    549, 549, 713, 494, 460, 549, 549, 549, 549, 1000, 603, 1000, 658, 823,  686, 795, 987, 768, 768, 823,  768,
    768, 713, 713, 713, 713, 713, 713, 713, 768, 713,  790, 790,  890, 823,  549, 250, 713, 603, 603, 1042, 987,
    603, 987, 603, 494, 329, 790, 790, 786, 713, 384,  384, 384,  384, 384,  384, 494, 494, 494, 494, 0,    329,
    274, 686, 686, 686, 384, 384, 384, 384, 384, 384,  494, 494,  494, 0};
constexpr uint16_t kDingbatsWidths[] = {
    278, 974, 961, 974, 980, 719, 789, 790, 791, 690, 960, 939, 549, 855, 911, 933, 911, 945, 974, 755, 846, 762,  761,
    571, 677, 763, 760, 759, 754, 494, 552, 537, 577, 692, 786, 788, 788, 790, 793, 794, 816, 823, 789, 841, 823,  833,
    816, 831, 923, 744, 723, 749, 790, 792, 695, 776, 768, 792, 759, 707, 708, 682, 701, 826, 815, 789, 789, 707,  687,
    696, 689, 786, 787, 713, 791, 785, 791, 873, 761, 762, 762, 759, 759, 892, 892, 788, 784, 438, 138, 277, 415,  392,
    392, 668, 668, 0,   390, 390, 317, 317, 276, 276, 509, 509, 410, 410, 234, 234, 334, 334, 0,   0,   0,   0,    0,
    0,   0,   0,   0,   0,   0,   0,   0,   0,   0,   0,   0,   0,   0,   732, 544, 544, 910, 667, 760, 760, 776,  595,
    694, 626, 788, 788, 788, 788, 788, 788, 788, 788, 788, 788, 788, 788, 788, 788, 788, 788, 788, 788, 788, 788,  788,
    788, 788, 788, 788, 788, 788, 788, 788, 788, 788, 788, 788, 788, 788, 788, 788, 788, 788, 788, 894, 838, 1016, 458,
    748, 924, 748, 918, 927, 928, 928, 834, 873, 828, 924, 924, 917, 930, 931, 463, 883, 836, 836, 867, 867, 696,  696,
    874, 0,   874, 760, 946, 771, 865, 771, 888, 967, 888, 831, 873, 927, 970, 918, 0};

// The array size in the parameter, 0x100 - 0x20 = 224, makes a table with a missing or surplus
// entry fail to compile. Code 0x41 reads entry 33, which is 722 for the symbol font. Codes below
// 0x20 give 0, and a code must not exceed 0xFF.
float WidthAt(const uint16_t (&widths)[224], int code) { return code < 0x20 ? 0 : widths[code - 0x20]; }

/// The name in lower case and without the tag of a subset ("ABCDEF+").
std::string PlainName(std::string_view name) {
  // "ABCDEF+Times" loses its first seven characters. Only the place of the plus sign is checked,
  // not the letters, and a name that is nothing but a tag stays whole, so the result is not
  // emptied.
  if (name.size() > 7 && name[6] == '+') name.remove_prefix(7);
  std::string plain(name);
  // The lambda takes an unsigned char because tolower is undefined for negative values, which
  // bytes above 0x7F have where char is signed.
  std::transform(plain.begin(), plain.end(), plain.begin(), [](unsigned char c) { return std::tolower(c); });
  return plain;
}

// Compares case as it stands, so the name must come from PlainName and the parts must be in lower
// case. A part counts wherever it occurs in the name.
bool HasAny(const std::string& name, std::initializer_list<std::string_view> parts) {
  return std::any_of(parts.begin(), parts.end(),
                     [&](std::string_view part) { return name.find(part) != std::string::npos; });
}

}  // namespace

// Judges by the name alone, in any case and with or without a subset tag. Find combines the answer
// with the bold flag.
bool HasBoldName(std::string_view name) {
  const std::string plain = PlainName(name);
  // The part behind the last hyphen or comma. Without either, find_last_of gives npos, adding 1
  // wraps to 0, and the style is the whole name; the comparison with `plain` below then rules it
  // out. So "Futura-Demi" is bold, and "Blackoak" is not.
  const std::string style = plain.substr(plain.find_last_of("-,") + 1);
  // "bx" and "cmb1" are too short to be searched for in every name, so they count only behind a
  // leading "cm", as in "cmbx10" and "cmb10".
  if (HasAny(plain, {"bold", "heavy"}) || (plain.starts_with("cm") && HasAny(plain, {"bx", "cmb1"}))) return true;
  // These letters name a style only behind that of a family, which may begin with them. "Medium" is no heavier than
  // running text.
  return style != plain && (style.starts_with("black") || style.starts_with("demi") ||
                            (style.starts_with("medi") && !style.starts_with("medium")));
}

// The fonts of each family, upright, bold, italic and bold italic, and then those of signs.
const StandardFont StandardFont::kFonts[] = {
    {kSans, {-166, -225, 1000, 931}, 718, -207},        {kSansBold, {-170, -228, 1003, 962}, 718, -207},
    {kSans, {-170, -225, 1116, 931}, 718, -207},        {kSansBold, {-174, -228, 1114, 962}, 718, -207},
    {kSerif, {-168, -218, 1000, 898}, 683, -217},       {kSerifBold, {-168, -218, 1000, 935}, 683, -217},
    {kSerifItalic, {-169, -217, 1010, 883}, 683, -217}, {kSerifBoldItalic, {-200, -218, 996, 921}, 683, -217},
    {kCourier, {-23, -250, 715, 805}, 629, -157},       {kCourier, {-113, -250, 749, 801}, 629, -157},
    {kCourier, {-27, -250, 849, 805}, 629, -157},       {kCourier, {-57, -250, 869, 801}, 629, -157},
    {kSymbol, {-180, -293, 1090, 1010}, 760, -240},     {kDingbats, {-1, -143, 981, 820}, 780, -140},
};

// Always returns an entry of the table: an unknown name without helpful flags gets the upright
// sans font. The constants are positions in `kFonts` and must follow its order.
const StandardFont& StandardFont::Find(std::string_view name, int flags) {
  constexpr int kSansFamily = 0, kSerifFamily = 4, kFixedFamily = 8, kSymbolFont = 12, kDingbatsFont = 13;
  const std::string plain = PlainName(name);
  // The sign fonts return before styles are added, since they have one entry each: 12 + 1 would
  // turn a bold symbol font into the dingbats, and 13 + 1 would lie behind the end.
  if (plain.starts_with("symbol")) return kFonts[kSymbolFont];
  if (HasAny(plain, {"dingbats"})) return kFonts[kDingbatsFont];

  // The flags give a first choice, with fixed pitch ahead of serif. A family found in the name
  // then overrides it, so "Arial" with the serif flag is still sans.
  int font = flags & kFontFixedPitch ? kFixedFamily : flags & kFontSerif ? kSerifFamily : kSansFamily;
  if (HasAny(plain, {"courier"}))
    font = kFixedFamily;
  else if (HasAny(plain, {"times"}))
    font = kSerifFamily;
  else if (HasAny(plain, {"helvetica", "arial"}))
    font = kSansFamily;
  // Bold adds 1 and italic 2, matching the order within each family. "Times-BoldItalic" gives 4 +
  // 1 + 2 = 7, the last serif entry. A style that both the flags and the name state is added once.
  if (flags & kFontBold || HasBoldName(name)) font += 1;
  if (flags & kFontItalic || HasAny(plain, {"italic", "oblique"})) font += 2;
  return kFonts[font];
}

// Tells whether the name itself points to a standard font, where Find would also settle for a
// fallback. SimpleFont uses this to decide if the built-in encoding of a Type 1 font counts as
// known or merely derived. Parts of names are enough, so "Arial-Black" passes too.
bool StandardFont::IsKnown(std::string_view name) {
  const std::string plain = PlainName(name);
  return plain.starts_with("symbol") || HasAny(plain, {"zapfdingbats", "courier", "times", "helvetica", "arial"});
}

std::string StandardFont::InstalledFile() const {
  constexpr const char* kNames[] = {
      "NimbusSans-Regular",   "NimbusSans-Bold",   "NimbusSans-Italic",   "NimbusSans-BoldItalic",
      "NimbusRoman-Regular",  "NimbusRoman-Bold",  "NimbusRoman-Italic",  "NimbusRoman-BoldItalic",
      "NimbusMonoPS-Regular", "NimbusMonoPS-Bold", "NimbusMonoPS-Italic", "NimbusMonoPS-BoldItalic",
      "StandardSymbolsPS",    "D050000L"};
  static_assert(std::size(kNames) == std::size(kFonts));
  // The position comes from the address of this object, so it must be an element of `kFonts`; for
  // a copy the subtraction would be undefined. The assertion above compares only the lengths of
  // the two lists, and their order has to be kept equal by hand. Entry 7 leads to
  // "NimbusRoman-BoldItalic.pfb".
  return std::string("/usr/share/fonts/X11/Type1/") + kNames[this - kFonts] + ".pfb";
}

// Returns the shared object itself, not a copy, because SimpleFont compares its address with that
// of the dingbats encoding to choose how glyph names are read.
const Encoding& StandardFont::BuiltIn() const {
  return widths_ == kSymbol ? Encoding::symbol : widths_ == kDingbats ? Encoding::dingbats : Encoding::standard;
}

float StandardFont::Width(char16_t character) const {
  // Every character gets the fixed pitch, even one that the font has no glyph for.
  if (widths_ == kCourier) return 600;
  // The sign fonts have widths by code, so the character is first taken back to its code in their
  // own encoding.
  if (widths_ == kSymbol) return WidthAt(kSymbolWidths, Encoding::symbol.CodeOf(character));
  if (widths_ == kDingbats) return WidthAt(kDingbatsWidths, Encoding::dingbats.CodeOf(character));
  // The no-break space and the soft hyphen take the widths of their plain counterparts.
  if (character == 0xA0) character = ' ';
  if (character == 0xAD) character = '-';
  const WidthRow* row = FindRow(character);
  // The index stays within the six columns only because the other three kinds have returned above.
  // A character without a row has width 0.
  return row ? row->widths[widths_] : 0;
}

}  // namespace host
