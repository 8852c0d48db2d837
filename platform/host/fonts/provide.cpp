/*
 * Registers the host's answers to font queries in the function tables. Most entries are thin
 * lambdas that forward to a method of the font object and convert the result to the type of the
 * interface, rounding floats to integers.
 */
#include "platform/host/fonts/provide.h"

#include <cmath>

#include "platform/host/base/strings.h"
#include "platform/host/fonts/cid_font.h"
#include "platform/interface/font.h"

/// It is empty, since callers only carry it around: the host measures characters without it.
struct QPD_CharExtent {};

namespace host {

namespace {

// Halves go away from zero, so 277.5 becomes 278 and -0.5 becomes -1; a plain cast would cut the
// fraction off.
int Round(float value) { return static_cast<int>(std::lround(value)); }

IntRect Round(const FloatRect& box) { return {Round(box.left), Round(box.top), Round(box.right), Round(box.bottom)}; }

// Serves two table entries, which therefore give the same text for a code.
void AnswerText(QPD_Font* font, uint32_t code, QS_WideString** out) { Answer(out, font->Unicode(code)); }

void ProvideFontsOfAllKinds(FunctionTables& tables) {
  tables.Provide(PDFFontCanMapUnicode, [](QPD_Font* font) -> int { return font->HasText(); });
  tables.Provide(PDFFontGetUnicode, AnswerText);
  tables.Provide(PDFFontGetCodeText, AnswerText);
  tables.Provide(PDFFontGetCharWidth, [](QPD_Font* font, uint32_t code) { return Round(font->Width(code)); });
  // The cast is unchecked, so it relies on IsComposite being true only for objects of the derived
  // class. Other fonts give null.
  tables.Provide(PDFFontGetCIDFont,
                 [](QPD_Font* font) { return font->IsComposite() ? static_cast<QPD_CIDFont*>(font) : nullptr; });
  tables.Provide(PDFFontGetCharBBox, [](QPD_Font* font, uint32_t code) { return Round(font->GlyphBox(code)); });
  tables.Provide(PDFFontGetFontBBox, [](QPD_Font* font) { return Round(font->FontBox()); });
}

void ProvideCidFonts(FunctionTables& tables) {
  const auto isVertical = [](QPD_CIDFont* font) -> int { return font->IsVertical(); };
  tables.Provide(PDFFontIsVertWriting, isVertical);
  tables.Provide(CIDFontCIDFromCharCode, [](QPD_CIDFont* font, uint32_t code) { return font->Cid(code); });
  // Takes a CID, not a character code as the width query for all fonts does.
  tables.Provide(CIDFontGetVertWidth, [](QPD_CIDFont* font, uint32_t cid) {
    return static_cast<int16_t>(Round(font->VerticalAdvanceOfCid(cid)));
  });
}

}  // namespace

void ProvideFonts(FunctionTables& tables) {
  ProvideFontsOfAllKinds(tables);
  ProvideCidFonts(tables);
  // Each extent made here is owned by the caller until it is handed to the release entry below.
  tables.Provide(CharExtentCreate, [] { return new QPD_CharExtent; });
  tables.Provide(CharExtentRelease, [](QPD_CharExtent* extent) { delete extent; });
}

}  // namespace host
