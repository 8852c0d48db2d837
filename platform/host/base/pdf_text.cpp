/*
 * Converts between UTF-16 text and the bytes of PDF text strings. Decoding looks for a mark at the
 * front and otherwise maps byte by byte through `FromPdfDoc`. Encoding tries the reverse,
 * `ToPdfDoc`, for each character and falls back to UTF-16BE for the whole text as soon as one does
 * not fit. Both directions use the same two character runs, so a change there affects reading and
 * writing alike.
 */
#include "platform/host/base/pdf_text.h"

#include <algorithm>
#include <iterator>

#include "platform/text/text.h"

namespace host {
namespace {

using namespace std::string_view_literals;

constexpr std::string_view kBigEndian = "\xFE\xFF";
constexpr std::string_view kLittleEndian = "\xFF\xFE";
constexpr std::string_view kUtf8 = "\xEF\xBB\xBF";

// Two runs of characters in which PDFDocEncoding differs from Latin-1. Bytes without a character stand for themselves,
// so that no byte is lost.
constexpr unsigned char kAccents = 0x18;
constexpr std::u16string_view kAccentCharacters = u"\u02D8\u02C7\u02C6\u02D9\u02DD\u02DB\u02DA\u02DC";
constexpr unsigned char kSymbols = 0x80;
constexpr std::u16string_view kSymbolCharacters =
    u"\u2022\u2020\u2021\u2026\u2014\u2013\u0192\u2044\u2039\u203A\u2212\u2030\u201E\u201C\u201D\u2018"
    u"\u2019\u201A\u2122\uFB01\uFB02\u0141\u0152\u0160\u0178\u017D\u0131\u0142\u0153\u0161\u017E\u009F\u20AC";

char16_t FromPdfDoc(unsigned char byte) {
  // The place in the run is the distance from its first byte: 0xA0 - 0x80 = 32 picks the last
  // symbol, U+20AC.
  if (byte >= kSymbols && byte < kSymbols + kSymbolCharacters.size()) return kSymbolCharacters[byte - kSymbols];
  if (byte >= kAccents && byte < kAccents + kAccentCharacters.size()) return kAccentCharacters[byte - kAccents];
  return byte;
}

/// Finds the byte of the character. False when the encoding does not have it.
bool ToPdfDoc(char16_t character, char* byte) {
  // Characters outside both runs keep their code, but only if that byte also decodes to them.
  // U+00A0 fails, because byte 0xA0 is read as U+20AC.
  size_t code = character;
  if (const size_t symbol = kSymbolCharacters.find(character); symbol != kSymbolCharacters.npos) {
    code = kSymbols + symbol;
  } else if (const size_t accent = kAccentCharacters.find(character); accent != kAccentCharacters.npos) {
    code = kAccents + accent;
  } else if (character > 0xFF || FromPdfDoc(static_cast<unsigned char>(character)) != character) {
    return false;
  }
  // These three codes stand for no character, and other readers show none.
  if (code == 0x7F || code == 0x9F || code == 0xAD) return false;
  *byte = static_cast<char>(code);
  // The byte is written only on success.
  return true;
}

std::u16string DecodeUtf16(std::string_view bytes, int high) {
  // An odd byte at the end is dropped. `high` is the place of the upper byte in each pair: 0 for
  // big endian, 1 for little endian.
  std::u16string text(bytes.size() / 2, u'\0');
  for (size_t i = 0; i < text.size(); ++i) {
    text[i] = static_cast<char16_t>(static_cast<unsigned char>(bytes[2 * i + high]) << 8 |
                                    static_cast<unsigned char>(bytes[2 * i + 1 - high]));
  }
  return text;
}

}  // namespace

std::u16string DecodePdfText(std::string_view bytes) {
  if (bytes.starts_with(kBigEndian)) return DecodeUtf16(bytes.substr(kBigEndian.size()), 0);
  if (bytes.starts_with(kLittleEndian)) return DecodeUtf16(bytes.substr(kLittleEndian.size()), 1);
  if (bytes.starts_with(kUtf8)) return text::FromUtf8(bytes.substr(kUtf8.size()));
  std::u16string text;
  text.reserve(bytes.size());
  std::transform(bytes.begin(), bytes.end(), std::back_inserter(text), FromPdfDoc);
  return text;
}

std::u16string DecodeForeignText(std::string_view bytes) {
  // UTF-16 with its mark still reaches `DecodePdfText`, since 0xFE and 0xFF never occur in valid
  // UTF-8.
  return text::IsUtf8(bytes) ? text::FromUtf8(bytes) : DecodePdfText(bytes);
}

std::string EncodePdfText(std::u16string_view text) {
  std::string bytes(text.size(), '\0');
  size_t done = 0;
  while (done < text.size() && ToPdfDoc(text[done], &bytes[done])) ++done;
  // A text that starts with U+00FE U+00FF would give exactly the bytes of the UTF-16 mark and be
  // misread later, so it is written as UTF-16 although each character fits.
  const bool looksMarked =
      bytes.starts_with(kBigEndian) || bytes.starts_with(kLittleEndian) || bytes.starts_with(kUtf8);
  if (done == text.size() && !looksMarked) return bytes;

  bytes = kBigEndian;
  bytes.reserve(kBigEndian.size() + 2 * text.size());
  for (char16_t unit : text) {
    bytes.push_back(static_cast<char>(unit >> 8));
    bytes.push_back(static_cast<char>(unit));
  }
  return bytes;
}

}  // namespace host
