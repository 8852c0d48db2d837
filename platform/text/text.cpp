/*
 * Converts between UTF-8 and UTF-16 one character at a time, with ASCII on a short path of its
 * own. FromUtf8 and IsUtf8 share DecodeSequence, so what one accepts the other decodes without a
 * replacement. Bad input never stops a conversion: it turns into U+FFFD and reading goes on.
 */
#include "platform/text/text.h"

#include <cstddef>

namespace text {
namespace {

constexpr char32_t kReplacement = 0xFFFD;

struct Decoded {
  char32_t character;
  size_t length;
  bool valid;
};

// Reads one character that starts with a byte above 0x7F. A broken sequence ends before the byte that breaks it, so
// that a character which follows a cut one survives.
Decoded DecodeSequence(const unsigned char* bytes, size_t available) {
  const unsigned char first = bytes[0];
  // Bytes 0x80 to 0xBF only continue a character, 0xC0 and 0xC1 could only spell ASCII in two
  // bytes, and those above 0xF4 lie beyond Unicode.
  if (first < 0xC2 || first > 0xF4) return {kReplacement, 1, false};
  const size_t length = first < 0xE0 ? 2 : first < 0xF0 ? 3 : 4;
  // The second byte is limited where it would spell a character too long, a surrogate or one beyond Unicode.
  unsigned char lowest = first == 0xE0 ? 0xA0 : first == 0xF0 ? 0x90 : 0x80;
  unsigned char highest = first == 0xED ? 0x9F : first == 0xF4 ? 0x8F : 0xBF;
  // Keeps the payload bits of the first byte: the mask is 0x1F for two bytes, 0x0F for three and
  // 0x07 for four.
  char32_t character = first & (0x7F >> length);
  for (size_t i = 1; i < length; ++i) {
    // Since i is at least 1 here, the callers' loops move on. E2 82 41 fails at i = 2: the two cut
    // bytes become one U+FFFD, and 41 is then read as "A".
    if (i >= available || bytes[i] < lowest || bytes[i] > highest) return {kReplacement, i, false};
    character = character << 6 | (bytes[i] & 0x3F);
    lowest = 0x80;
    highest = 0xBF;
  }
  return {character, length, true};
}

void AppendUtf16(std::u16string& text, char32_t character) {
  if (character < 0x10000) {
    text.push_back(static_cast<char16_t>(character));
  } else {
    // 0xD7C0 is 0xD800 less 0x10000 >> 10, which saves a subtraction. U+1F600 gives 0xD7C0 + 0x7D
    // = 0xD83D and 0xDC00 + 0x200 = 0xDE00.
    text.push_back(static_cast<char16_t>(0xD7C0 + (character >> 10)));
    text.push_back(static_cast<char16_t>(0xDC00 + (character & 0x3FF)));
  }
}

// Expects a character from 0x80 up, since ToUtf8 writes ASCII itself; a smaller one would come out
// as two bytes.
void AppendUtf8(std::string& utf8, char32_t character) {
  if (character < 0x800) {
    utf8.push_back(static_cast<char>(0xC0 | character >> 6));
  } else {
    if (character < 0x10000) {
      utf8.push_back(static_cast<char>(0xE0 | character >> 12));
    } else {
      utf8.push_back(static_cast<char>(0xF0 | character >> 18));
      utf8.push_back(static_cast<char>(0x80 | (character >> 12 & 0x3F)));
    }
    utf8.push_back(static_cast<char>(0x80 | (character >> 6 & 0x3F)));
  }
  utf8.push_back(static_cast<char>(0x80 | (character & 0x3F)));
}

}  // namespace

std::u16string FromUtf8(std::string_view utf8) {
  std::u16string text;
  // This is enough for any input, as no sequence yields more units than it has bytes.
  text.reserve(utf8.size());
  const auto* bytes = reinterpret_cast<const unsigned char*>(utf8.data());
  for (size_t i = 0; i < utf8.size();) {
    if (bytes[i] < 0x80) {
      text.push_back(bytes[i++]);
      continue;
    }
    const Decoded decoded = DecodeSequence(bytes + i, utf8.size() - i);
    AppendUtf16(text, decoded.character);
    i += decoded.length;
  }
  return text;
}

std::string ToUtf8(std::u16string_view text) {
  std::string utf8;
  utf8.reserve(text.size());
  for (size_t i = 0; i < text.size(); ++i) {
    char32_t character = text[i];
    if (character < 0x80) {
      utf8.push_back(static_cast<char>(character));
      continue;
    }
    if (IsHighSurrogate(character) && i + 1 < text.size() && IsLowSurrogate(text[i + 1])) {
      // The increment also consumes the low surrogate, so that the loop does not meet it again as
      // a lone one.
      character = 0x10000 + ((character - 0xD800) << 10) + (text[++i] - 0xDC00);
    } else if (IsHighSurrogate(character) || IsLowSurrogate(character)) {
      character = kReplacement;
    }
    AppendUtf8(utf8, character);
  }
  return utf8;
}

bool IsUtf8(std::string_view bytes) {
  const auto* data = reinterpret_cast<const unsigned char*>(bytes.data());
  for (size_t i = 0; i < bytes.size();) {
    if (data[i] < 0x80) {
      ++i;
      continue;
    }
    const Decoded decoded = DecodeSequence(data + i, bytes.size() - i);
    if (!decoded.valid) return false;
    i += decoded.length;
  }
  return true;
}

}  // namespace text
