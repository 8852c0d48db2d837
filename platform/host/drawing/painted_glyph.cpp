/*
 * Finds the content that draws a glyph of a Type 3 font, by way of the glyph name that the
 * encoding of the font gives to the code.
 */
#include "platform/host/drawing/painted_glyph.h"

#include "platform/host/content/page_contents.h"
#include "platform/host/pdf/object.h"

namespace host {
namespace {

QPD_Stream* GlyphContent(QPD_Dictionary* font, uint32_t code) {
  QPD_Dictionary* encoding = font->GetDictionary("Encoding");
  QPD_Array* differences = encoding ? encoding->GetArray("Differences") : nullptr;
  QPD_Dictionary* glyphs = font->GetDictionary("CharProcs");
  // A number sets the code of the next name, and each name moves it on by one: in [65 /A /B 97
  // /a], code 66 finds B.
  uint32_t next = 0;
  for (int i = 0; glyphs && differences && i < differences->Count(); ++i) {
    QPD_Object* entry = differences->Value(i);
    if (!entry) continue;
    if (entry->type == kPDFNumber)
      next = static_cast<uint32_t>(entry->Integer());
    else if (next++ == code)
      return glyphs->GetStream(entry->Bytes());
  }
  return nullptr;
}

}  // namespace

const QPD_Form* PaintedGlyph(QPD_Document* document, QPD_Dictionary* font, uint32_t code, QPD_Dictionary* resources) {
  QPD_Dictionary* own = font->GetDictionary("Resources");
  return FormContent(document, GlyphContent(font, code), own ? own : resources);
}

}  // namespace host
