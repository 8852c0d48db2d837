/*
 * Measures and classifies the entries of a text object. GetCharRangeBox unites the boxes that
 * GetBox returns for single characters, then takes the result through the text matrix, the
 * outline, the clip and the caller's matrix, in this order. The predicates tell kerning, blanks
 * and visible characters apart by code and Unicode text.
 */
#include "engine/content/text_measures.h"

#include <algorithm>
#include <string>

#include "engine/content/rects.h"
#include "platform/interface/blank_text.h"
#include "platform/interface/drawing.h"
#include "platform/interface/font.h"
#include "platform/interface/geometry.h"
#include "platform/interface/page_object.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/text_object.h"
#include "platform/interface/value_records.h"

namespace lumarch {

namespace {

/// Returns the box of the entry in thousandths of the font size.
FloatRect GetBox(QPD_PageObject* text, int entry, uint32_t code, CharacterBox kind) {
  QPD_Font* font = TextObjectGetFont(text);
  FloatRect box;
  if (kind == CharacterBox::kGlyph) {
    const HostHolder<CharExtentRelease> extent(CharExtentCreate());
    box = TextObjectGetCharBox(text, entry, 1, 0, TextObjectGetTextMatrix(text), extent);
  } else {
    const IntRect glyph = PDFFontGetCharBBox(font, code);
    const IntRect all = PDFFontGetFontBBox(font);
    box = {static_cast<float>(glyph.left), static_cast<float>(all.bottom), static_cast<float>(glyph.right),
           static_cast<float>(all.top)};
  }
  // A blank has no width of its own, so it gets that of its advance.
  QPD_CIDFont* composite = PDFFontGetCIDFont(font);
  if (composite && PDFFontIsVertWriting(composite)) {
    // In vertical writing the advance runs along y, so it is the height that a blank lacks.
    if (box.bottom == box.top) box.bottom += CIDFontGetVertWidth(composite, CIDFontCIDFromCharCode(composite, code));
  } else if (box.left == box.right) {
    box.right += static_cast<float>(PDFFontGetCharWidth(font, code));
  }
  return box;
}

}  // namespace

bool IsKerning(QPD_PageObject* text, int entry) { return TextObjectGetCharPos(text, entry).code == kKerningCode; }

bool IsBlank(QPD_PageObject* text, int entry) {
  const uint32_t code = TextObjectGetCharPos(text, entry).code;
  if (code == kKerningCode) return false;
  const std::u16string character = HostText(PDFFontGetUnicode, TextObjectGetFont(text), code);
  // A character without Unicode text does not count as blank, because its glyph may still paint
  // something.
  return !character.empty() && std::ranges::all_of(character, IsSpace);
}

bool HoldsNothingVisible(QPD_PageObject* text, int first, int end) {
  for (int i = first; i < end; ++i)
    if (!IsKerning(text, i) && !IsBlank(text, i)) return false;
  return true;
}

bool IsCodelessCharRange(QPD_PageObject* text, int first, int last) {
  // `last` is inclusive and may lie beyond the text; it is cut to the last entry.
  last = std::min(last, TextObjectCountChars(text) - 1);
  for (int i = first; i <= last; ++i)
    if (!IsKerning(text, i)) return false;
  return true;
}

bool IsStroked(QPD_PageObject* text) {
  // The modes from 4 on paint like the first four, and clip.
  const int painting = TextStateGetRenderMode(PageObjectGetTextState(text)) % 4;
  // Mode 1 strokes, mode 2 fills and strokes. Mode 6, for instance, gives 6 % 4 = 2 and counts as
  // stroked, while 7 gives 3, which paints nothing.
  return painting == 1 || painting == 2;
}

FloatRect GetCharRangeBox(QPD_PageObject* text, int first, int last, const FloatMatrix& matrix, CharacterBox kind) {
  // Boxes come in thousandths of the font size: at size 12 a width of 500 becomes 500 * 0.012 = 6.
  const float unit = TextObjectGetFontSize(text) / 1000;
  FloatRect box;
  for (int i = first; i <= last; ++i) {
    const TextCharPos place = TextObjectGetCharPos(text, i);
    if (place.code == kKerningCode) continue;
    const FloatRect character = GetBox(text, i, place.code, kind);
    box = FloatRectUnion(box, {character.left * unit + place.x, character.bottom * unit + place.y,
                               character.right * unit + place.x, character.top * unit + place.y});
  }
  if (!HasExtent(box)) return {};
  box = MatrixTransformRect(TextObjectGetTextMatrix(text), box);
  if (IsStroked(text)) {
    // The outline lies half inside and half outside the letter's edge, so a line width of 2 adds 1
    // on each side.
    const float half = GraphStateGetLineWidth(PageObjectGetGraphState(text)) / 2;
    box = FloatRectInflate(box, half, half);
  }
  QPD_ClipPath* clip = PageObjectGetClipPath(text);
  if (ClipPathIsSet(clip)) FloatRectIntersect(&box, ClipPathGetBBox(clip));
  // An empty box is not transformed, since a matrix with an offset would give it a position other
  // than zero.
  return HasExtent(box) ? MatrixTransformRect(matrix, box) : FloatRect();
}

}  // namespace lumarch
