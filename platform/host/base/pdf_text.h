// PDF text strings: the bytes in which a document stores text that people read.
#pragma once

#include <string>
#include <string_view>

namespace host {

/// Reads UTF-16 of both byte orders and UTF-8, each with its mark, else PDFDocEncoding.
std::u16string DecodePdfText(std::string_view bytes);

/// Reads bytes of unknown origin, such as a name of a file or of a PDF object: as UTF-8 when they are valid, else like
/// `DecodePdfText`.
std::u16string DecodeForeignText(std::string_view bytes);

/// Writes PDFDocEncoding when it can hold the text, else UTF-16BE with its mark. Equal texts give equal bytes, and
/// decoding gives the text back.
std::string EncodePdfText(std::u16string_view text);

}  // namespace host
