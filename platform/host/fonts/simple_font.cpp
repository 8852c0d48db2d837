#include "platform/host/fonts/simple_font.h"

#include <algorithm>
#include <utility>

#include "platform/host/fonts/glyph_names.h"

namespace host {

namespace {

/// "a65" for the code 65: the writer had no names, and the code means what it usually does.
bool IsNumbered(std::string_view name, uint8_t code) { return !name.empty() && name.substr(1) == std::to_string(code); }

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
  if (!encoding_ && !isEmbedded) encoding_ = &standard_.BuiltIn();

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

std::u16string SimpleFont::Unicode(uint32_t code) const {
  if (code > 0xFF || !dictionary_) return {};
  if (const CMap* map = ToUnicode(); std::exchange(mapOfTexts_, map) != map) hasText_.reset();
  if (!hasText_[code]) {
    hasText_[code] = true;
    texts_[code] = FindText(static_cast<uint8_t>(code));
  }
  return texts_[code];
}

/// Above ASCII a numbered glyph has no usual meaning: 233 is "é" in most such fonts, and "й" in a Cyrillic one.
bool SimpleFont::IsGuessed(uint32_t code) const {
  if (code < 0x80 || code > 0xFF || !IsNumbered(NameOf(code), code)) return false;
  return MappedText(code).empty() && TextOfName(NameOf(code)).empty();
}

std::u16string SimpleFont::TextOfName(std::string_view name) const {
  return &standard_.BuiltIn() == &Encoding::dingbats ? TextOfDingbat(name) : TextOfGlyphName(name);
}

std::u16string SimpleFont::FindText(uint8_t code) const {
  const auto textOf = [](char16_t character) { return character ? std::u16string{character} : std::u16string(); };
  std::u16string text = MappedText(code);
  if (!text.empty()) return text;
  if (IsGuessed(code)) return textOf(Encoding::winAnsi.At(code));
  if (const std::string_view name = NameOf(code); !name.empty()) {
    text = TextOfName(name);
    if (!text.empty() || !IsNumbered(name, code)) return text;
  }
  if (encoding_) return textOf(encoding_->At(code));
  if (!Program()) return textOf(Encoding::standard.At(code));

  text = TextOfName(Program()->NameOf(Program()->GlyphOfCode(code)));
  // TrueType programs often have no names. Their codes are then nearly always those of Windows.
  if (text.empty() && Program()->IsTrueType()) text = textOf(Encoding::winAnsi.At(code));
  return text;
}

float SimpleFont::Width(uint32_t code) const {
  if (code > 0xFF || !dictionary_) return 0;
  if (!widths_.empty()) {
    const size_t place = code - firstWidth_;
    if (place < widths_.size()) return widths_[place];
    return descriptor_ ? static_cast<float>(descriptor_->GetNumber("MissingWidth")) : 0;
  }
  if (const uint32_t glyph = Glyph(code)) return Program()->Advance(glyph);
  const std::u16string text = Unicode(code);
  return text.empty() ? 0 : standard_.Width(text[0]);
}

uint32_t SimpleFont::Glyph(uint32_t code) const {
  const FontProgram* program = code > 0xFF ? nullptr : Program();
  if (!program) return 0;
  uint32_t glyph = 0;
  // The codes of a symbolic TrueType font count, whatever encoding its dictionary names.
  if (program->IsTrueType() && flags_ & kFontSymbolic) glyph = program->GlyphOfCode(code);
  if (const std::string_view name = NameOf(code); glyph == 0 && !name.empty()) {
    glyph = program->GlyphOfName(std::string(name));
    const std::u16string text = TextOfGlyphName(name);
    if (glyph == 0 && text.size() == 1) glyph = program->GlyphOfCharacter(text[0]);
  }
  if (glyph == 0 && encoding_) glyph = program->GlyphOfCharacter(encoding_->At(code));
  return glyph != 0 ? glyph : program->GlyphOfCode(code);
}

}  // namespace host
