// The page content that a frame or a click takes.
#pragma once

#include "engine/order/pieces/content_piece.h"

namespace lumarch {

/// Which characters of a text a rectangle takes.
enum class TextChoice {
  /// Those of the words that it means, see `FramedWords`. Blanks go with the word in front of them.
  kWords,
  /// Those whose glyphs lie in it, and the blanks beside them.
  kGlyphs,
  /// Those whose centres lie in it.
  kCentres,
};

/// What lies wholly in the rectangle: page objects in content order, then annotations. Of a text it is the first run of
/// characters.
ContentPieces CollectItemsInRect(QPD_Page* page, QPD_AnnotList* annotations, const FloatRect& rect, TextChoice choice);
/// The topmost image at the point; nothing when there is none.
ContentPieces CollectItemsAtPoint(QPD_Page* page, const FloatPoint& point);

}  // namespace lumarch
