/*
 * Builds the text of a CMap that leads character codes to UTF-16 text, and wraps it in a new
 * stream.
 */
#include "platform/host/fonts/unicode_map.h"

#include <algorithm>
#include <cstdio>

namespace host {

namespace {

std::string Hex(uint32_t value, int bytes) {
  char text[16];
  std::snprintf(text, sizeof text, "%0*X", 2 * bytes, value);
  return text;
}

}  // namespace

QPD_Stream* NewUnicodeMap(const std::vector<CodeText>& texts) {
  // The longest code sets the range: two bytes give <0000> to <FFFF>.
  const size_t digits = 2 * std::ranges::max(texts, {}, &CodeText::length).length;
  std::string map =
      "/CIDInit /ProcSet findresource begin 12 dict begin begincmap\n"
      "/CIDSystemInfo << /Registry (Adobe) /Ordering (UCS) /Supplement 0 >> def\n"
      "/CMapName /Adobe-Identity-UCS def /CMapType 2 def\n1 begincodespacerange\n<" +
      std::string(digits, '0') + "> <" + std::string(digits, 'F') + ">\nendcodespacerange\n";
  for (const auto& [code, length, text] : texts) {
    map += "1 beginbfchar\n<" + Hex(code, length) + "> <";
    // Each unit takes four digits, so a character beyond 16 bits is written as its surrogate pair:
    // U+1F600 gives D83DDE00.
    for (const char16_t unit : text) map += Hex(unit, sizeof unit);
    map += ">\nendbfchar\n";
  }
  return NewStream(map + "endcmap CMapName currentdict /CMap defineresource pop end end\n");
}

}  // namespace host
