#include "platform/host/pdfua/font_embedding.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <iterator>
#include <memory>

#include "platform/host/fonts/glyph_names.h"
#include "platform/host/fonts/standard_font.h"
#include "platform/host/pdf/number_array.h"
#include "platform/host/pdfua/font_repairs.h"
#include "platform/host/pdfua/program_place.h"

namespace host {

namespace {

/// Makes a stream of a font program; null for a file of another kind.
QPD_Stream* NewProgram(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  const std::optional<Type1Program> program = ReadType1File(std::string{std::istreambuf_iterator<char>(file), {}});
  return program ? NewType1Stream(*program) : nullptr;
}

bool HasSigns(const StandardFont& standard) { return &standard.BuiltIn() != &Encoding::standard; }

QPD_Dictionary* NewDescriptor(const QPD_Font& font, const StandardFont& standard, QPD_Stream* program) {
  constexpr int kUsualStem = 80;
  constexpr int kBoldStem = 140;
  QPD_Dictionary* old = font.Dict()->GetDictionary("FontDescriptor");
  QPD_Dictionary* descriptor = old ? old->Clone()->Dictionary() : NewDictionary();
  const auto offer = [descriptor](const char* key, QPD_Object* value) {
    descriptor->Has(key) ? Release(value) : descriptor->Set(key, value);
  };
  offer("Type", NewName("FontDescriptor"));
  offer("FontName", NewName(font.Dict()->GetBytes("BaseFont")));
  offer("FontBBox", NewBox(standard.box));
  offer("ItalicAngle", NewInteger(0));
  offer("Ascent", NewNumber(HasSigns(standard) ? standard.box.top : standard.ascent));
  offer("Descent", NewNumber(HasSigns(standard) ? standard.box.bottom : standard.descent));
  offer("CapHeight", NewNumber(standard.ascent));
  offer("StemV", NewInteger(font.IsBold() ? kBoldStem : kUsualStem));
  const int flags = descriptor->GetInteger("Flags") & ~(kFontSymbolic | kFontNonsymbolic);
  descriptor->Set("Flags", NewInteger(flags | (HasSigns(standard) ? kFontSymbolic : kFontNonsymbolic)));
  for (const char* key : {"FontFile2", "FontFile3", "CharSet"}) Release(descriptor->Remove(key));
  descriptor->Set("FontFile", program);
  return descriptor;
}

/// True when the code has the glyph that the encoding names, and no stand-in.
bool HasGlyph(const QPD_Font& installed, const StandardFont& standard, uint32_t code) {
  char name[128] = "";
  if (installed.Glyph(code) == 0 || FT_Get_Glyph_Name(installed.Face(), installed.Glyph(code), name, sizeof name))
    return false;
  const std::u16string text = &standard.BuiltIn() == &Encoding::dingbats ? TextOfDingbat(name) : TextOfGlyphName(name);
  return text == installed.Unicode(code);
}

/// True when the installed font can take the place of the other one. A few signs have other widths under the other
/// names of a font. They are put right later, like those of any font.
bool Fits(const QPD_Font& installed, const StandardFont& standard, const UsedFont& used) {
  constexpr float kAsWide = 2;
  constexpr double kMostOthers = 0.25;
  const std::set<uint32_t>& codes = used.visibleCodes;
  if (!std::ranges::all_of(codes, [&](uint32_t code) { return HasGlyph(installed, standard, code); })) return false;
  const auto others = std::ranges::count_if(
      codes, [&](uint32_t code) { return std::abs(installed.Width(code) - used.font->Width(code)) > kAsWide; });
  return others <= kMostOthers * codes.size();
}

/// Writes the widths, which only the standard fonts may leave out.
void WriteWidths(const QPD_Font& installed, QPD_Dictionary* font) {
  constexpr uint32_t kLastCode = 255;
  std::vector<double> widths;
  for (uint32_t code = 0; code <= kLastCode; ++code) widths.push_back(installed.Width(code));
  font->Set("FirstChar", NewInteger(0));
  font->Set("LastChar", NewInteger(kLastCode));
  font->Set("Widths", NewNumbers(widths));
}

void Embed(QPD_Document& document, const UsedFont& used, const StandardFont& standard, QPD_Stream* program) {
  QPD_Dictionary* font = used.font->Dict();
  QPD_Dictionary* descriptor = NewDescriptor(*used.font, standard, program);
  document.Add(descriptor);
  // A copy of the font to try it with, made only of its encoding and the program.
  const std::unique_ptr<QPD_Dictionary, void (*)(QPD_Object*)> trial(font->Clone()->Dictionary(), Release);
  trial->Set("FontDescriptor", descriptor);
  for (const char* key : {"Widths", "ToUnicode"}) Release(trial->Remove(key));
  DocumentFonts reader(&document);
  const QPD_Font& installed = *reader.Of(trial.get());
  if (!Fits(installed, standard, used)) return;

  // The texts of signs are written down, since readers know them only as long as the font is one of their own.
  if (HasSigns(standard)) KeepTexts(used);
  if (!font->GetArray("Widths")) WriteWidths(installed, font);
  font->Set("Subtype", NewName("Type1"));
  font->Set("FontDescriptor", descriptor);
}

}  // namespace

void RepairPrograms(QPD_Document& document, const std::vector<Failure>& failures) {
  const UsedFonts fonts(&document);
  std::map<const StandardFont*, QPD_Stream*> programs;
  for (const Failure& failure : failures) {
    const UsedFont& used = fonts.At(failure.subject);
    if (used.font->Face()) {
      PutInPlace(document, *used.font);
      continue;
    }
    if (!failure.subject || used.font->IsComposite()) continue;
    const std::string_view name = failure.subject->GetBytes("BaseFont");
    if (!StandardFont::IsKnown(name)) continue;
    const StandardFont& standard = StandardFont::Find(name, 0);
    const auto [program, isNew] = programs.try_emplace(&standard);
    if (isNew && (program->second = NewProgram(standard.InstalledFile()))) document.Add(program->second);
    if (program->second) Embed(document, used, standard, program->second);
  }
}

}  // namespace host
