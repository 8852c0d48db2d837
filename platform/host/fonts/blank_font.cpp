/*
 * Builds a Type 3 font in a document whose single glyph paints nothing and has no width. The code
 * leads through Differences to a glyph name, and the name leads through CharProcs to the glyph's
 * stream, while ToUnicode gives the code the text of a space.
 */
#include "platform/host/fonts/blank_font.h"

#include "platform/host/fonts/map_writer.h"
#include "platform/host/fonts/standard_font.h"
#include "platform/host/pdf/number_array.h"

namespace host {

namespace {

// Must be the same in Differences and CharProcs, or the code finds no glyph.
constexpr char kGlyph[] = "space";

QPD_Dictionary* NewDescriptor() {
  QPD_Dictionary* descriptor = NewDictionary();
  descriptor->Set("Type", NewName("FontDescriptor"));
  descriptor->Set("FontName", NewName("Blank"));
  descriptor->Set("Flags", NewInteger(kFontNonsymbolic));
  descriptor->Set("ItalicAngle", NewInteger(0));
  return descriptor;
}

QPD_Dictionary* NewEncoding() {
  QPD_Array* differences = NewNumbers({kBlankCode});
  differences->Add(NewName(kGlyph));
  QPD_Dictionary* encoding = NewDictionary();
  encoding->Set("Differences", differences);
  return encoding;
}

}  // namespace

// Each call adds a new font, so a caller that wants to share one must keep the result.
QPD_Dictionary* AddBlankFont(QPD_Document* document) {
  // Returns what it adds, with its own type, so that it can wrap a value on its way into Set.
  const auto added = [document](auto* object) {
    document->Add(object);
    return object;
  };
  QPD_Dictionary* font = added(NewDictionary());
  font->Set("Type", NewName("Font"));
  font->Set("Subtype", NewName("Type3"));
  font->Set("FontBBox", NewNumbers({0, 0, 0, 0}));
  font->Set("FontMatrix", NewNumbers({0.001, 0, 0, 0.001, 0, 0}));
  font->Set("FirstChar", NewInteger(kBlankCode));
  font->Set("LastChar", NewInteger(kBlankCode));
  // One width for each code from FirstChar to LastChar, so exactly one here.
  font->Set("Widths", NewNumbers({0}));
  font->Set("Encoding", NewEncoding());
  font->Set("FontDescriptor", added(NewDescriptor()));
  font->Set("Resources", NewDictionary());
  font->Set("CharProcs", NewDictionary());
  font->GetDictionary("CharProcs")->Set(kGlyph, added(NewStream("0 0 d0\n")));
  font->Set("ToUnicode", added(NewUnicodeMap({{kBlankCode, 1, u" "}})));
  return font;
}

}  // namespace host
