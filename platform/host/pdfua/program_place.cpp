/*
 * Compares where a font keeps its embedded program with a table of fitting places, and moves the
 * program or takes it out. A row of the table ties the form of the program and the kind of font to
 * a key in the font descriptor and a "Subtype" of the stream. IsInPlace accepts any row that fits,
 * while PutInPlace writes the first one for the form and the font. Both need a descriptor that
 * holds a program.
 */
#include "platform/host/pdfua/program_place.h"

#include <algorithm>

#include "platform/host/pdfua/used_fonts.h"

namespace host {

namespace {

struct Place {
  ProgramForm form;
  /// The "Subtype" of the font.
  const char* font;
  // The entry of the font descriptor that refers to the stream.
  const char* key;
  /// The "Subtype" of the program; null for none.
  const char* subtype;
};

/// The places of programs by their form. The first place for a form is the usual one.
constexpr Place kPlaces[] = {
    {ProgramForm::kType1, "Type1", "FontFile", nullptr},
    {ProgramForm::kType1, "MMType1", "FontFile", nullptr},
    {ProgramForm::kCff, "Type1", "FontFile3", "Type1C"},
    {ProgramForm::kCff, "MMType1", "FontFile3", "Type1C"},
    {ProgramForm::kCff, "CIDFontType0", "FontFile3", "CIDFontType0C"},
    {ProgramForm::kTrueType, "TrueType", "FontFile2", nullptr},
    {ProgramForm::kTrueType, "TrueType", "FontFile3", "OpenType"},
    {ProgramForm::kTrueType, "CIDFontType2", "FontFile2", nullptr},
    {ProgramForm::kTrueType, "CIDFontType2", "FontFile3", "OpenType"},
    // This is against the letter of the format, but widespread, and every reader finds the glyphs by number.
    {ProgramForm::kOpenType, "CIDFontType2", "FontFile2", nullptr},
    {ProgramForm::kOpenType, "Type1", "FontFile3", "OpenType"},
    {ProgramForm::kOpenType, "CIDFontType0", "FontFile3", "OpenType"},
};

constexpr const char* kKeys[] = {"FontFile", "FontFile2", "FontFile3"};

/// The key of the font program. When there are several, the one that readers use.
const char* KeyOfProgram(const QPD_Dictionary& descriptor) {
  // At least one key must hold a stream. With both "FontFile2" and "FontFile3" present, the first
  // of them wins.
  return *std::ranges::find_if(kKeys, [&](const char* key) { return descriptor.GetStream(key) != nullptr; });
}

}  // namespace

bool IsInPlace(const QPD_Font& font) {
  const QPD_Dictionary& described = *DescribedFont(font.Dict());
  const QPD_Dictionary& descriptor = *described.GetDictionary("FontDescriptor");
  const std::string_view key = KeyOfProgram(descriptor);
  const QPD_Dictionary& program = *descriptor.GetStream(key)->Dict();
  return std::ranges::any_of(kPlaces, [&](const Place& place) {
    return place.form == font.FormOfProgram() && described.IsName("Subtype", place.font) && key == place.key &&
           (!place.subtype || program.IsName("Subtype", place.subtype));
  });
}

void PutInPlace(QPD_Document& document, const QPD_Font& font) {
  const QPD_Dictionary& described = *DescribedFont(font.Dict());
  // This edits the descriptor itself, so fonts that share it see the program move as well.
  QPD_Dictionary& descriptor = *described.GetDictionary("FontDescriptor");
  QPD_Stream* old = descriptor.GetStream(KeyOfProgram(descriptor));
  // Data that reads as a Type 1 file counts as that form, whatever the font reports, and gets a
  // new stream with its lengths.
  const std::optional<Type1Program> unpacked = ReadType1File(old->Decoded());
  const ProgramForm form = unpacked ? ProgramForm::kType1 : font.FormOfProgram();
  const auto place = std::ranges::find_if(
      kPlaces, [&](const Place& place) { return place.form == form && described.IsName("Subtype", place.font); });
  // Nothing has been changed up to here, so a font without a fitting row stays as it is.
  if (place == std::end(kPlaces)) return;

  QPD_Stream* program = unpacked ? NewType1Stream(*unpacked) : old->Clone()->Stream();
  // A row without a "Subtype" must not inherit the one that the copied stream brought along.
  if (program->Dict()->Has("Subtype")) Release(program->Dict()->Remove("Subtype"));
  if (place->subtype) program->Dict()->Set("Subtype", NewName(place->subtype));
  document.Add(program);
  // All three keys go, or an old entry might be found before the new one.
  for (const char* key : kKeys)
    if (descriptor.Has(key)) descriptor.Remove(key);
  descriptor.Set(place->key, program);
}

void TakeProgramOut(const QPD_Font& font) {
  QPD_Dictionary& described = *DescribedFont(font.Dict());
  // The changes go to a copy, which only this font then refers to.
  QPD_Dictionary* descriptor = described.GetDictionary("FontDescriptor")->Clone()->Dictionary();
  for (const char* key : {kKeys[0], kKeys[1], kKeys[2], "CharSet", "CIDSet"})
    if (descriptor->Has(key)) Release(descriptor->Remove(key));
  described.Set("FontDescriptor", descriptor);
}

QPD_Stream* NewType1Stream(const Type1Program& program) {
  QPD_Stream* stream = NewStream(program.data);
  // The lengths are numbered from one: the first becomes "Length1".
  for (size_t i = 0; i < program.lengths.size(); ++i)
    stream->Dict()->Set("Length" + std::to_string(i + 1), NewInteger(static_cast<int64_t>(program.lengths[i])));
  return stream;
}

}  // namespace host
