#include "platform/host/recognition/words/font_look.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <string>

#include "platform/host/fonts/standard_font.h"
#include "platform/host/pdf/object.h"
#include "platform/host/recognition/words/pictured_letters.h"

namespace host {

namespace {

/// Whether the widths of all letters are equal. Fonts made of pictures have no name and no descriptor that could say
/// so.
bool HasEqualLetters(const QPD_Font& font) {
  const QPD_Array* widths = font.Dict()->GetArray("Widths");
  if (!widths) return false;
  const int first = std::clamp(font.Dict()->GetInteger("FirstChar"), 0, 255);
  double width = 0;
  int letters = 0;
  for (int i = 0; i < std::min(widths->Count(), 256); ++i) {
    const std::u16string text = font.Unicode(first + i);
    if (text.size() != 1 || text[0] < u'A' || text[0] > u'z') continue;
    const double own = font.Width(first + i);
    if (own == 0) continue;
    if (width != 0 && std::abs(own - width) > 0.001 * width) return false;
    width = own;
    ++letters;
  }
  constexpr int kEnough = 6;
  return letters >= kEnough;
}

/// Returns the size of the letters, judged by the mean width of the glyphs. That is about half an em in all fonts.
double EmByWidth(const QPD_Font& font) {
  constexpr double kUsualWidth = 500;
  double sum = 0;
  int glyphs = 0;
  for (uint32_t code = 0; code < 256; ++code) {
    sum += std::abs(font.Width(code));
    glyphs += font.Width(code) != 0;
  }
  return glyphs > 0 ? sum / glyphs / kUsualWidth : 1;
}

/// Returns a hash of the font's name without its numbers. Fonts made of pictures have no name and all count as one
/// typeface: programs that make letters bold themselves write them as such fonts.
size_t FaceOf(const QPD_Dictionary& font) {
  std::string name(font.GetBytes("BaseFont"));
  name.erase(0, name.find('+') + 1);
  std::erase_if(name, [](char letter) { return letter >= '0' && letter <= '9'; });
  return std::hash<std::string>()(name);
}

}  // namespace

FontLook::FontLook(QPD_Document* document, const QPD_Font* font) {
  QPD_Dictionary* dictionary = font ? font->Dict() : nullptr;
  if (!dictionary) return;
  isBold = font->IsBold();
  if (dictionary->IsName("Subtype", "Type3")) {
    constexpr double kFarOff = 3;
    const double byWidth = EmByWidth(*font);
    const PicturedLetters letters(*font);
    if (byWidth > kFarOff || byWidth < 1 / kFarOff) em = letters.Em() > 0 ? letters.Em() : byWidth;
    isBold |= letters.AreBold(document);
  }
  const std::string_view name = dictionary->GetBytes("BaseFont");
  face = FaceOf(*dictionary);
  const auto says = [name](std::string_view word) { return name.find(word) != name.npos; };
  isItalic = says("Italic") || says("Oblique") || says("CMTI");
  isFixed = HasEqualLetters(*font) || says("Mono") || says("Courier") || says("Consol") || says("Typewriter") ||
            says("CMTT") || says("Code");
  const QPD_Dictionary* descriptor = DescribedFont(dictionary)->GetDictionary("FontDescriptor");
  if (!descriptor) return;
  const int flags = descriptor->GetInteger("Flags");
  isItalic |= (flags & kFontItalic) != 0 || descriptor->GetNumber("ItalicAngle") != 0;
  isFixed |= (flags & kFontFixedPitch) != 0;
}

const FontLook& FontLooks::Of(const QPD_Font* font) {
  if (document_->HasNewEdits(&edits_)) looks_.clear();
  return looks_.try_emplace(font, document_, font).first->second;
}

}  // namespace host
