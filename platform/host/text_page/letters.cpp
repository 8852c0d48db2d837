#include "platform/host/text_page/letters.h"

#include <unicode/uchar.h>
#include <unicode/uscript.h>

namespace host {

namespace {

bool HasCategory(char16_t unit, uint32_t categories) { return (U_GET_GC_MASK(unit) & categories) != 0; }

/// True for a sign that is another letter in a shape of its own or raised, as formulas and ordinals have them. No word
/// holds one.
bool IsMadeOfLetter(char16_t unit) {
  const int shape = u_getIntPropertyValue(unit, UCHAR_DECOMPOSITION_TYPE);
  return shape == U_DT_FONT || shape == U_DT_SUPER || shape == U_DT_SUB;
}

/// True for a mark that is made for letters that run from the right.
bool IsForLettersFromRight(char16_t mark) {
  UScriptCode script = USCRIPT_COMMON;
  UErrorCode error = U_ZERO_ERROR;
  uscript_getScriptExtensions(mark, &script, 1, &error);  // the first one of several tells
  return uscript_isRightToLeft(script);
}

}  // namespace

namespace unicode {

bool IsLetter(char16_t unit) {
  // Signs in this range are letters by name, but TeX prints them as accents over letters.
  const bool isAccentAlone = unit >= 0x2C2 && unit < 0x2E0;
  return HasCategory(unit, U_GC_L_MASK | U_GC_M_MASK | U_GC_CS_MASK | U_GC_CO_MASK) && !isAccentAlone &&
         !IsVariationSelector(unit) && !IsMadeOfLetter(unit);
}

bool IsCapital(char16_t unit) { return HasCategory(unit, U_GC_LU_MASK | U_GC_LT_MASK) && !IsMadeOfLetter(unit); }

// True for a small letter. Georgian ones do not count: they have capitals for whole words alone, so that no sentence
// begins with one.
bool IsSmall(char16_t unit) {
  return HasCategory(unit, U_GC_LL_MASK) && (u_toupper(unit) == unit || u_totitle(unit) != unit) &&
         !IsMadeOfLetter(unit);
}

bool IsFromRight(char16_t unit) { return IsLetterFromRight(OrderKindOf(unit)); }

bool EndsSentence(char16_t unit) { return u_hasBinaryProperty(unit, UCHAR_S_TERM); }

int DigitOf(char16_t unit) { return u_charDigitValue(unit); }

}  // namespace unicode

bool IsVariationSelector(char16_t unit) { return u_hasBinaryProperty(unit, UCHAR_VARIATION_SELECTOR); }

bool IsMark(char16_t unit) {
  if (unit < unicode::kFirst) return false;
  constexpr int kStroke = 1;
  return HasCategory(unit, U_GC_MN_MASK) && u_getCombiningClass(unit) != kStroke && !IsVariationSelector(unit) &&
         ublock_getCode(unit) != UBLOCK_COMBINING_MARKS_FOR_SYMBOLS;
}

bool HasAccent(char16_t unit) { return u_getIntPropertyValue(unit, UCHAR_DECOMPOSITION_TYPE) == U_DT_CANONICAL; }

bool IsCaseless(char16_t unit) {
  if (unit < unicode::kFirst) return false;
  return HasCategory(unit, U_GC_L_MASK | U_GC_M_MASK) && unicode::IsLetter(unit) && !unicode::IsCapital(unit) &&
         !unicode::IsSmall(unit);
}

char16_t SmallLetter(char16_t unit) { return static_cast<char16_t>(u_tolower(unit)); }

bool IsStop(char16_t unit) { return u_hasBinaryProperty(unit, UCHAR_TERMINAL_PUNCTUATION) || unit == u'\u2026'; }

bool EndsStatement(char16_t unit) { return EndsSentence(unit) || unit == u':' || unit == u'：'; }

bool KeepsSentenceOpen(char16_t unit) {
  constexpr std::u16string_view kSigns = u",،、，፣-\u00AD\u058A\u2010\u2013";
  return kSigns.find(unit) != kSigns.npos;
}

OrderKind OrderKindOf(char16_t unit) {
  switch (u_charDirection(unit)) {
    case U_LEFT_TO_RIGHT:
      return OrderKind::kFromLeft;
    case U_RIGHT_TO_LEFT:
      return OrderKind::kFromRight;
    case U_RIGHT_TO_LEFT_ARABIC:
      return OrderKind::kArabic;
    case U_EUROPEAN_NUMBER:
      return OrderKind::kDigit;
    case U_ARABIC_NUMBER:
      return OrderKind::kArabicDigit;
    case U_COMMON_NUMBER_SEPARATOR:
      return OrderKind::kPoint;
    case U_EUROPEAN_NUMBER_SEPARATOR:
      return OrderKind::kSign;
    case U_EUROPEAN_NUMBER_TERMINATOR:
      return OrderKind::kUnit;
    case U_DIR_NON_SPACING_MARK:
      return IsForLettersFromRight(unit) ? OrderKind::kArabic : OrderKind::kFromLeft;
    default:
      return unit == u'\t' ? OrderKind::kTab : OrderKind::kOther;
  }
}

bool IsFullWidth(char16_t unit) {
  return IsIdeographic(unit) ||
         (unit >= unicode::kFirst && u_getIntPropertyValue(unit, UCHAR_HANGUL_SYLLABLE_TYPE) != 0);
}

}  // namespace host
