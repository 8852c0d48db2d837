#include "engine/order/texts_beside.h"

#include <algorithm>

#include "engine/order/former_cells.h"
#include "engine/order/former_places.h"
#include "engine/order/order_tagger.h"

namespace lumarch {

void TextsBeside::TakeFrom(ContentPieces& pieces, bool wereCells) {
  std::erase_if(pieces, [&](const ContentPiece& piece) {
    const auto [type, note] = FindFormerText(tree_, page_, piece);
    if (type != u"Caption" && (type.empty() || !wereCells)) return false;
    const auto isSame = [&](const Text& text) { return text.type == type && text.note == note; };
    const auto text = std::ranges::find_if(texts_, isSame);
    text == texts_.end() ? texts_.push_back({type, note, {piece}}) : text->pieces.push_back(piece);
    return true;
  });
}

bool TextsBeside::Tag() {
  for (const Text& text : texts_)
    for (const ContentPieces& part : PartByFormerTexts(text.pieces))
      OrderTagger(tree_, page_, pageIndex_, nullptr).TagItemsAsType(part, FindTagType(text.type));
  return !texts_.empty();
}

}  // namespace lumarch
