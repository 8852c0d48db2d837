/*
 * Builds the text of two kinds of character maps, codes to text and codes to CIDs, and puts each
 * into a new stream. Both writers assemble a header, the codespace and then one small block for
 * each code, and pass this to the shared step that adds the opening and closing lines. The length
 * stored with each code decides both the digits written for it and the codespace around it, so it
 * must be right for both to match.
 */
#include "platform/host/fonts/map_writer.h"

#include <cstdio>
#include <set>

namespace host {

namespace {

std::string Hex(uint32_t value, int bytes) {
  char text[16];
  // The width is a minimum: 0x41 in 2 bytes becomes "0041", while a value that needs more digits
  // is written in full.
  std::snprintf(text, sizeof text, "%0*X", 2 * bytes, value);
  return text;
}

std::string HexString(std::string_view bytes) {
  std::string text = "<";
  // Without the cast a negative char would be sign-extended, and the byte E9 would come out as
  // FFFFFFE9.
  for (const char byte : bytes) text += Hex(static_cast<uint8_t>(byte), 1);
  return text + ">";
}

/// Writes the codespace. The first byte of a code tells how long it is.
template <typename Entry>
std::string CodeSpace(const std::vector<Entry>& entries) {
  std::set<int> lengths;
  std::set<std::pair<int, uint32_t>> beginnings;
  for (const Entry& entry : entries) {
    lengths.insert(entry.length);
    // Keeps only the first byte: 0x8140 with length 2 gives 0x81. The length must be 1 to 4, or
    // the shift is undefined.
    beginnings.emplace(entry.length, entry.code >> 8 * (entry.length - 1));
  }
  // Each range gets a block of its own, which stays clear of the format's limit of 100 entries in
  // a block.
  const auto range = [](const std::string& first, int rest) {
    return "1 begincodespacerange\n<" + first + std::string(2 * rest, '0') + "> <" + first +
           std::string(2 * rest, 'F') + ">\nendcodespacerange\n";
  };
  // With one length the range can span everything, as <0000> to <FFFF>. With mixed lengths, 0x41
  // and 0x8140 give <41> to <41> and <8100> to <81FF>.
  if (lengths.size() == 1) return range({}, *lengths.begin());
  std::string ranges;
  for (const auto& [length, first] : beginnings) ranges += range(Hex(first, 1), length - 1);
  return ranges;
}

QPD_Stream* NewMap(const std::string& entries) {
  return NewStream("/CIDInit /ProcSet findresource begin 12 dict begin begincmap\n" + entries +
                   "endcmap CMapName currentdict /CMap defineresource pop end end\n");
}

}  // namespace

QPD_Stream* NewUnicodeMap(const std::vector<CodeText>& texts) {
  std::string map =
      "/CIDSystemInfo << /Registry (Adobe) /Ordering (UCS) /Supplement 0 >> def\n"
      "/CMapName /Adobe-Identity-UCS def /CMapType 2 def\n" +
      CodeSpace(texts);
  for (const auto& [code, length, text] : texts) {
    map += "1 beginbfchar\n<" + Hex(code, length) + "> <";
    // The text goes out as UTF-16, high byte first, so a character outside the basic plane becomes
    // two units, or eight digits.
    for (const char16_t unit : text) map += Hex(unit, sizeof unit);
    map += ">\nendbfchar\n";
  }
  return NewMap(map);
}

QPD_Stream* NewCidMap(const std::vector<CodeCid>& cids, QPD_Dictionary& system, bool isVertical) {
  const std::string name = isVertical ? "Used-V" : "Used-H";
  // The strings are written in hexadecimal, so parentheses or backslashes in them need no
  // escaping.
  std::string map = "/CIDSystemInfo << /Registry " + HexString(system.GetBytes("Registry")) + " /Ordering " +
                    HexString(system.GetBytes("Ordering")) + " /Supplement " +
                    std::to_string(system.GetInteger("Supplement")) + " >> def\n/CMapName /" + name +
                    " def /CMapType 1 def /WMode " + std::to_string(isVertical) + " def\n" + CodeSpace(cids);
  for (const auto& [code, length, cid] : cids)
    map += "1 begincidchar\n<" + Hex(code, length) + "> " + std::to_string(cid) + "\nendcidchar\n";
  QPD_Stream* stream = NewMap(map);
  // The dictionary repeats the name, the system and the writing mode that the text of the map
  // states; change both together.
  stream->Dict()->Set("Type", NewName("CMap"));
  stream->Dict()->Set("CMapName", NewName(name));
  stream->Dict()->Set("CIDSystemInfo", system.Clone());
  stream->Dict()->Set("WMode", NewInteger(isVertical));
  return stream;
}

}  // namespace host
