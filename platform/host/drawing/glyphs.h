// The outlines of characters.
#pragma once

#include <cstdint>

#include "platform/host/content/path.h"
#include "platform/interface/types.h"

namespace host {

/// The outline in text space for a font size of 1, with the character's origin at (0, 0). A font that the document does
/// not carry is drawn with an installed one of its kind, as wide as the document says. Empty for a blank.
Path OutlineOf(const QPD_Font& font, uint32_t code);

}  // namespace host
