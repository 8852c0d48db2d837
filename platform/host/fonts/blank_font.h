// A font with one character: a blank without width. Its glyph stands in the document, so it needs no font program.
#pragma once

#include <cstdint>

#include "platform/host/pdf/document.h"

namespace host {

inline constexpr uint32_t kBlankCode = ' ';

/// Makes the font and returns its dictionary, which belongs to the document.
QPD_Dictionary* AddBlankFont(QPD_Document* document);

}  // namespace host
