/*
 * Gathers the style of a font from two sources, either of which is enough: words in its base font
 * name and the entries of its font descriptor. A null font, or one without a dictionary, keeps the
 * defaults.
 */
#include "platform/host/recognition/font_look.h"

#include "platform/host/fonts/standard_font.h"
#include "platform/host/pdf/object.h"

namespace host {

FontLook::FontLook(const QPD_Font* font) {
  const QPD_Dictionary* dictionary = font ? font->Dict() : nullptr;
  if (!dictionary) return;
  isBold = font->IsBold();
  const std::string_view name = dictionary->GetBytes("BaseFont");
  const auto says = [name](std::string_view word) { return name.find(word) != name.npos; };
  isItalic = says("Italic") || says("Oblique") || says("CMTI");
  isFixed = says("Mono") || says("Courier") || says("Consol") || says("Typewriter") || says("CMTT");
  // The name is read before this step, since a composite font has its descriptor in its descendant
  // and the lookup moves there.
  if (const QPD_Array* descendants = dictionary->GetArray("DescendantFonts"))
    if (QPD_Object* first = descendants->Value(0); first && first->type == kPDFDictionary)
      dictionary = static_cast<const QPD_Dictionary*>(first);
  const QPD_Dictionary* descriptor = dictionary->GetDictionary("FontDescriptor");
  if (!descriptor) return;
  const int flags = descriptor->GetInteger("Flags");
  // Only adds to what the name told; clear flags don't undo it.
  isItalic |= (flags & kFontItalic) != 0 || descriptor->GetNumber("ItalicAngle") != 0;
  isFixed |= (flags & kFontFixedPitch) != 0;
}

}  // namespace host
