/*
 * Sets aside the texts that a former tagging shows to be no rows of a table, together with the
 * form fields on their lines, and later tags them by their former type again. TakeFrom fills
 * texts_ and fields_ and has to run before Tag, which handles either the captions or the others in
 * one call.
 */
#include "engine/order/texts_beside.h"

#include <algorithm>
#include <iterator>

#include "engine/content/rects.h"
#include "engine/order/former_cells.h"
#include "engine/order/former_places.h"
#include "engine/order/order_tagger.h"
#include "engine/tagtree/element_kinds.h"

namespace lumarch {

namespace {

bool StandsOnLineOf(const ContentPiece& field, const ContentPieces& text) {
  return std::ranges::any_of(text, [&](const ContentPiece& piece) {
    const float height = GetCentre(field.rect).y;
    // Both bounds are strict: a piece from 100 to 112 takes a field whose centre is at 106, but
    // not one at 112.
    return piece.rect.bottom < height && height < piece.rect.top;
  });
}

bool IsCaption(const ITagTree::Node& reference) { return reference && FindAround(reference, {u"Caption"}); }

}  // namespace

void TextsBeside::TakeFrom(ContentPieces& pieces, bool wereCells) {
  std::erase_if(pieces, [&](const ContentPiece& piece) {
    const auto [type, note] = FindFormerText(tree_, page_, piece);
    if (type != u"Caption" && (type.empty() || !wereCells)) return false;
    // A frame may have cut its lines before.
    if (IsCaption(FindReferenceTo(tree_, {page_, piece.list, piece.position}))) return false;
    const auto isSame = [&](const Text& text) { return text.type == type && text.note == note; };
    const auto text = std::ranges::find_if(texts_, isSame);
    text == texts_.end() ? texts_.push_back({type, note, {piece}}) : text->pieces.push_back(piece);
    return true;
  });
  // This needs a second pass: a field may come before its text in the pieces, so texts_ must be
  // complete first.
  std::erase_if(pieces, [&](const ContentPiece& piece) {
    const auto isItsText = [&](const Text& text) { return StandsOnLineOf(piece, text.pieces); };
    const bool isBeside = IsWidgetAnnotation(piece.annotation) && std::ranges::any_of(texts_, isItsText) &&
                          !WasInCell(tree_, page_, piece);
    if (isBeside) fields_.push_back(piece);
    return isBeside;
  });
}

void TextsBeside::Tag(bool areCaptions) {
  for (const Text& text : texts_) {
    if ((text.type == u"Caption") != areCaptions) continue;
    for (ContentPieces part : PartByFormerTexts(text.pieces)) {
      // The copy holds no fields, so an added field cannot draw in further ones, and part can grow
      // while it is compared.
      const ContentPieces words = part;
      std::ranges::copy_if(fields_, std::back_inserter(part),
                           [&](const ContentPiece& field) { return StandsOnLineOf(field, words); });
      OrderTagger(tree_, page_, pageIndex_, nullptr).TagItemsAsType(part, FindTagType(text.type));
    }
  }
}

}  // namespace lumarch
