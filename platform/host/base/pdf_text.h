// PDF text strings: the bytes in which a document stores text that people read.
#pragma once

#include <string>
#include <string_view>

namespace host {

/// UTF-16 of both byte orders and UTF-8, each with its mark, else PDFDocEncoding.
std::u16string DecodePdfText(std::string_view bytes);

/// Bytes of unknown origin, such as a name of a file or of a PDF object: UTF-8 when they are valid as that, else as
/// above.
std::u16string DecodeForeignText(std::string_view bytes);

/// PDFDocEncoding when it can hold the text, else UTF-16BE with mark. Equal texts give equal bytes, and decoding gives
/// the text back.
std::string EncodePdfText(std::u16string_view text);

}  // namespace host
