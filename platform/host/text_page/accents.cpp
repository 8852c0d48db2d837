#include "platform/host/text_page/accents.h"

#include "platform/host/fonts/glyph_names.h"

namespace host {

namespace {

/// Returns the end of an accented letter's glyph name, such as "acute"; null for a character that is no accent.
const char* NameOfAccent(char16_t accent) {
  constexpr struct {
    char16_t accent;
    const char* name;
  } kAccents[] = {{u'`', "grave"},    {u'´', "acute"},     {u'ˆ', "circumflex"},   {u'˜', "tilde"},
                  {u'¨', "dieresis"}, {u'˚', "ring"},      {u'ˇ', "caron"},        {u'˘', "breve"},
                  {u'¯', "macron"},   {u'˙', "dotaccent"}, {u'˝', "hungarumlaut"}, {u'¸', "cedilla"},
                  {u'˛', "ogonek"}};
  for (const auto& known : kAccents)
    if (known.accent == accent) return known.name;
  return nullptr;
}

}  // namespace

bool IsAccent(std::u16string_view text) { return text.size() == 1 && NameOfAccent(text[0]); }

std::u16string Accented(std::u16string_view letter, std::u16string_view accent) {
  constexpr char16_t kDotlessI = u'ı';
  if (letter.size() != 1 || accent.size() != 1) return {};
  const char* name = NameOfAccent(accent[0]);
  const char16_t base = letter[0] == kDotlessI ? u'i' : letter[0];
  const bool isLetter = (base >= 'A' && base <= 'Z') || (base >= 'a' && base <= 'z');
  return name && isLetter ? TextOfGlyphName(static_cast<char>(base) + std::string(name)) : std::u16string();
}

}  // namespace host
