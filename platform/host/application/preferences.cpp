/*
 * Keeps settings in memory and mirrors them in a text file with one line for each: kind, section,
 * key and value, parted by tabs. Texts are escaped and bytes written as hex digits, so no tab or
 * line end can occur inside a field. The constructor loads the file, and Set writes it anew when a
 * value is new or differs. If writing fails, the problem is reported and the value stays in
 * memory.
 */
#include "platform/host/application/preferences.h"

#include <charconv>
#include <fstream>
#include <sstream>
#include <vector>

#include "platform/files/replacement_file.h"
#include "platform/kivra/script.h"
#include "platform/text/text.h"

namespace host {
namespace {

constexpr char kHexDigits[] = "0123456789ABCDEF";

/// Writes a text as a field of a line: in UTF-8, with controls, "%" and half characters as % and four digits.
std::string Encode(std::u16string_view text) {
  std::u16string field;
  for (size_t i = 0; i < text.size(); ++i) {
    const char16_t unit = text[i];
    if (text::IsHighSurrogate(unit) && i + 1 < text.size() && text::IsLowSurrogate(text[i + 1])) {
      // Appends both halves of the pair; `i++` passes the position of the first and steps over the
      // second.
      field.append(text, i++, 2);
    } else if (unit < 0x20 || unit == u'%' || text::IsHighSurrogate(unit) || text::IsLowSurrogate(unit)) {
      field += u'%';
      // Takes four bits at a time from the top: "%" (0x25) becomes %0025 and a tab %0009.
      for (int shift = 12; shift >= 0; shift -= 4) field += static_cast<char16_t>(kHexDigits[unit >> shift & 15]);
    } else {
      field += unit;
    }
  }
  return text::ToUtf8(field);
}

int HexDigit(char16_t digit) {
  if (digit >= u'0' && digit <= u'9') return digit - u'0';
  if (digit >= u'A' && digit <= u'F') return digit - u'A' + 10;
  return -1;
}

std::u16string Decode(std::string_view field) {
  const std::u16string source = text::FromUtf8(field);
  std::u16string text;
  for (size_t i = 0; i < source.size(); ++i) {
    // A "%" with fewer than four characters after it is kept as it stands, which also keeps the
    // reads below inside the text.
    if (source[i] != u'%' || i + 4 >= source.size()) {
      text += source[i];
      continue;
    }
    int unit = 0;
    for (int digit = 1; digit <= 4; ++digit) unit = unit << 4 | (HexDigit(source[i + digit]) & 15);
    text += static_cast<char16_t>(unit);
    i += 4;
  }
  return text;
}

std::string EncodeBytes(std::string_view bytes) {
  std::string field;
  // Unsigned, since a negative char would give a negative index after the shift.
  for (const unsigned char byte : bytes) {
    field += kHexDigits[byte >> 4];
    field += kHexDigits[byte & 15];
  }
  return field;
}

std::string DecodeBytes(std::string_view field) {
  std::string bytes;
  for (size_t i = 0; i + 1 < field.size(); i += 2)
    bytes += static_cast<char>((HexDigit(field[i]) & 15) << 4 | (HexDigit(field[i + 1]) & 15));
  return bytes;
}

std::vector<std::string> Fields(const std::string& line) {
  std::vector<std::string> fields;
  std::istringstream stream(line);
  for (std::string field; std::getline(stream, field, '\t');) fields.push_back(field);
  return fields;
}

}  // namespace

Preferences::Preferences(std::string path) : path_(std::move(path)) { Load(); }

void Preferences::Set(std::u16string_view section, std::u16string_view key, Value value) {
  // The value is copied here because it is still needed below: for an existing key, try_emplace
  // changes nothing, and the comparison decides whether the file must be written.
  const auto [stored, isNew] = values_.try_emplace({std::u16string(section), std::u16string(key)}, value);
  if (!isNew && stored->second == value) return;
  stored->second = std::move(value);
  Save();
}

void Preferences::Load() {
  std::ifstream file(path_, std::ios::binary);
  for (std::string line; std::getline(file, line);) {
    std::vector<std::string> fields = Fields(line);
    if (fields.size() < 3) continue;
    fields.resize(4);  // an empty text leaves no fourth field
    Value value;
    if (fields[0] == "number") {
      // Stays 0 when the field holds no number, as from_chars then leaves it alone.
      int number = 0;
      std::from_chars(fields[3].data(), fields[3].data() + fields[3].size(), number);
      value = number;
    } else if (fields[0] == "text") {
      value = Decode(fields[3]);
    } else if (fields[0] == "bytes") {
      value = DecodeBytes(fields[3]);
    } else {
      continue;
    }
    // When two lines carry the same names, the later one wins.
    values_[{Decode(fields[1]), Decode(fields[2])}] = std::move(value);
  }
}

void Preferences::Save() const {
  std::string content;
  for (const auto& [name, value] : values_) {
    const std::string names = '\t' + Encode(name.first) + '\t' + Encode(name.second) + '\t';
    if (const int* number = std::get_if<int>(&value)) {
      content += "number" + names + std::to_string(*number);
    } else if (const std::u16string* text = std::get_if<std::u16string>(&value)) {
      content += "text" + names + Encode(*text);
    } else {
      content += "bytes" + names + EncodeBytes(std::get<std::string>(value));
    }
    content += '\n';
  }
  if (!files::ReplaceFile(path_, content))
    Kivra::Script::Instance().ReportProblem(u"The settings cannot be written to " + text::FromUtf8(path_));
}

}  // namespace host
