#include "platform/host/pdf/syntax.h"

namespace host {
int HexValue(char byte) {
  if (IsDigit(byte)) return byte - '0';
  const char lower = static_cast<char>(byte | 0x20);
  return lower >= 'a' && lower <= 'f' ? lower - 'a' + 10 : -1;
}

std::string UnescapeName(std::string_view text) {
  std::string name;
  name.reserve(text.size());
  for (size_t i = 0; i < text.size(); ++i) {
    const int high = text[i] == '#' && i + 2 < text.size() ? HexValue(text[i + 1]) : -1;
    const int low = high >= 0 ? HexValue(text[i + 2]) : -1;
    if (low >= 0) {
      name += static_cast<char>(high * 16 + low);
      i += 2;
    } else {
      name += text[i];
    }
  }
  return name;
}

std::string UnescapeString(std::string_view text) {
  std::string bytes;
  bytes.reserve(text.size());
  for (size_t i = 0; i < text.size(); ++i) {
    if (text[i] == '\r') {
      bytes += '\n';
      if (i + 1 < text.size() && text[i + 1] == '\n') ++i;
      continue;
    }
    if (text[i] != '\\') {
      bytes += text[i];
      continue;
    }
    if (++i == text.size()) break;
    const char escaped = text[i];
    constexpr std::string_view kLetters = "nrtbf";
    constexpr std::string_view kControls = "\n\r\t\b\f";
    if (const size_t letter = kLetters.find(escaped); letter != std::string_view::npos) {
      bytes += kControls[letter];
    } else if (escaped >= '0' && escaped <= '7') {
      int code = 0;
      size_t last = i;
      for (; last < text.size() && last < i + 3 && text[last] >= '0' && text[last] <= '7'; ++last)
        code = code * 8 + (text[last] - '0');
      bytes += static_cast<char>(code);
      i = last - 1;
    } else if (escaped == '\r') {
      if (i + 1 < text.size() && text[i + 1] == '\n') ++i;
    } else if (escaped != '\n') {
      bytes += escaped;
    }
  }
  return bytes;
}

std::string UnescapeHexString(std::string_view text) {
  std::string bytes;
  bytes.reserve(text.size() / 2 + 1);
  int high = -1;
  for (const char digit : text) {
    const int value = HexValue(digit);
    if (value < 0) continue;
    if (high < 0) {
      high = value;
    } else {
      bytes += static_cast<char>(high * 16 + value);
      high = -1;
    }
  }
  if (high >= 0) bytes += static_cast<char>(high * 16);
  return bytes;
}

}  // namespace host
