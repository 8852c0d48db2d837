// The page content that a frame or a click takes.
#pragma once

#include "engine/order/pieces/content_piece.h"

namespace lumarch {

/// Which characters of a text a rectangle takes.
enum class TextChoice {
  /// The characters of the words that the rectangle means, see `FramedWords`. Blanks go with the word in front of them.
  kWords,
  /// The characters whose glyphs lie in it, and the blanks beside them.
  kGlyphs,
  /// The characters whose centres lie in it.
  kCentres,
};

/// Returns what lies wholly in the rectangle: page objects in content order, then annotations. Of a text it is the
/// first run of characters.
ContentPieces CollectItemsInRect(QPD_Page* page, QPD_AnnotList* annotations, const FloatRect& rect, TextChoice choice);
/// Returns the topmost image at the point; nothing when there is none.
ContentPieces CollectItemsAtPoint(QPD_Page* page, const FloatPoint& point);

}  // namespace lumarch
