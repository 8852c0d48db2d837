#include "platform/host/fonts/simple_font.h"

#include <algorithm>
#include <utility>

#include "platform/host/fonts/glyph_names.h"

namespace host {

namespace {

std::u16string TextOf(char16_t character) { return character ? std::u16string{character} : std::u16string(); }

/// True for a name such as "a65" or "A" for the code 65: the writer had no names, and the code means what it usually
/// does.
bool IsNumbered(std::string_view name, uint8_t code) {
  if (name.size() == 1) return name[0] == code && code > ' ';
  return !name.empty() && name.substr(1) == std::to_string(code);
}

}  // namespace

SimpleFont::SimpleFont(DocumentFonts& fonts, QPD_Dictionary* dictionary)
    : DictionaryFont(fonts, dictionary, dictionary) {
  if (!dictionary) return;
  ReadEncoding();
  ReadWidths();
}

void SimpleFont::ReadEncoding() {
  QPD_Object* entry = dictionary_->Value("Encoding");
  QPD_Dictionary* details = entry ? entry->Dictionary() : nullptr;
  encoding_ = Encoding::Find(details ? details->GetBytes("BaseEncoding") : entry ? entry->Bytes() : std::string_view());

  const bool isEmbedded =
      descriptor_ && (descriptor_->Has("FontFile") || descriptor_->Has("FontFile2") || descriptor_->Has("FontFile3"));
  if (!encoding_ && !isEmbedded) {
    encoding_ = &standard_.BuiltIn();
    const bool isStandard =
        dictionary_->IsName("Subtype", "Type1") && StandardFont::IsKnown(dictionary_->GetBytes("BaseFont"));
    originOfEncoding_ = isStandard ? TextOrigin::kKnown : TextOrigin::kDerived;
  }

  QPD_Array* differences = details ? details->GetArray("Differences") : nullptr;
  int code = 0;
  for (int i = 0; differences && i < differences->Count(); ++i) {
    QPD_Object* element = differences->Value(i);
    if (!element) continue;
    if (element->type == kPDFNumber)
      code = element->Integer();
    else if (element->type == kPDFName && code >= 0 && code < 256)
      differences_[static_cast<uint8_t>(code++)] = element->Bytes();
  }
}

void SimpleFont::ReadWidths() {
  QPD_Array* widths = dictionary_->GetArray("Widths");
  if (!widths) return;
  firstWidth_ = std::clamp(dictionary_->GetInteger("FirstChar"), 0, 255);
  const int count = std::min(widths->Count(), 256 - firstWidth_);
  widths_.reserve(count);
  for (int i = 0; i < count; ++i) {
    QPD_Object* width = widths->Value(i);
    widths_.push_back(width ? static_cast<float>(width->Number()) : 0);
  }
}

uint32_t SimpleFont::NextCode(std::string_view bytes, size_t* at) const { return static_cast<uint8_t>(bytes[(*at)++]); }

std::string_view SimpleFont::NameOf(uint8_t code) const {
  const auto found = differences_.find(code);
  return found == differences_.end() ? std::string_view() : found->second;
}

const SimpleFont::CodeMeaning& SimpleFont::Meaning(uint32_t code) const {
  static const CodeMeaning kNone;
  if (code > 0xFF || !dictionary_) return kNone;
  if (const CMap* map = ToUnicode(); std::exchange(mapOfMeanings_, map) != map) meanings_ = {};
  if (!meanings_[code]) meanings_[code] = FindMeaning(static_cast<uint8_t>(code));
  return *meanings_[code];
}

SimpleFont::CodeMeaning SimpleFont::FindMeaning(uint8_t code) const {
  using enum TextOrigin;
  if (std::u16string text = MappedText(code); !text.empty()) return {std::move(text), OriginOfMappedText(code)};
  const std::string_view name = NameOf(code);
  const bool isNumbered = IsNumbered(name, code);
  if (!name.empty())
    if (CodeMeaning meaning = MeaningOfName(name); !meaning.text.empty() || !isNumbered) return meaning;
  // The code at which TeX has the bullet of lists, where others have an accent that nobody writes alone. Above ASCII a
  // numbered glyph has no usual meaning: 233 is "é" in most such fonts, and "й" in a Cyrillic one.
  constexpr uint8_t kBulletOfTex = 136;
  if (isNumbered && code >= 0x80)
    return {TextOf(code == kBulletOfTex ? u'\u2022' : Encoding::winAnsi.At(code)), kGuessed};
  if (encoding_) return {TextOf(encoding_->At(code)), isNumbered ? kDerived : originOfEncoding_};
  return Program() ? MeaningInProgram(code) : CodeMeaning{TextOf(Encoding::standard.At(code)), kDerived};
}

SimpleFont::CodeMeaning SimpleFont::MeaningOfName(std::string_view name) const {
  const TextOrigin origin = IsListedGlyphName(name) ? TextOrigin::kStated : TextOrigin::kDerived;
  return {&standard_.BuiltIn() == &Encoding::dingbats ? TextOfDingbat(name) : TextOfGlyphName(name), origin};
}

SimpleFont::CodeMeaning SimpleFont::MeaningInProgram(uint8_t code) const {
  CodeMeaning meaning = MeaningOfName(Program()->NameOf(Program()->GlyphOfCode(code)));
  // Code 0 is trusted less: some readers look up no name for it there, where mathematical fonts have the minus sign.
  if (code == 0) meaning.origin = TextOrigin::kDerived;
  if (!Program()->IsTrueType()) return meaning;
  // Programs of this kind often have no names. Their codes are then nearly always those of Windows.
  if (meaning.text.empty()) meaning.text = TextOf(Encoding::winAnsi.At(code));
  meaning.origin = TextOrigin::kDerived;
  return meaning;
}

float SimpleFont::Width(uint32_t code) const {
  if (code > 0xFF || !dictionary_) return 0;
  if (!widths_.empty()) {
    const size_t place = code - firstWidth_;
    if (place < widths_.size()) return widths_[place];
    return descriptor_ ? static_cast<float>(descriptor_->GetNumber("MissingWidth")) : 0;
  }
  if (const uint32_t glyph = Glyph(code)) return Program()->Advance(glyph).value_or(0);
  const std::u16string text = Unicode(code);
  return text.empty() ? 0 : standard_.Width(text[0]);
}

uint32_t SimpleFont::Glyph(uint32_t code) const {
  const FontProgram* program = code > 0xFF ? nullptr : Program();
  if (!program) return 0;
  // A symbolic TrueType font is asked for its own codes, whatever encoding its dictionary names.
  if (program->IsTrueType() && flags_ & kFontSymbolic)
    if (const uint32_t glyph = program->GlyphOfCode(code)) return glyph;
  const uint32_t glyph = EncodedGlyph(code);
  return glyph != 0 ? glyph : program->GlyphOfCode(code);
}

uint32_t SimpleFont::EncodedGlyph(uint32_t code) const {
  const FontProgram* program = code > 0xFF ? nullptr : Program();
  if (!program) return 0;
  if (const std::string_view name = NameOf(code); !name.empty()) {
    if (const uint32_t glyph = program->GlyphOfName(std::string(name))) return glyph;
    const std::u16string text = TextOfGlyphName(name);
    const uint32_t glyph = text.size() == 1 ? program->GlyphOfCharacter(text[0]) : 0;
    if (glyph != 0) return glyph;
  }
  return encoding_ ? program->GlyphOfCharacter(encoding_->At(code)) : 0;
}

}  // namespace host
