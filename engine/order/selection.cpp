/*
 * Keeps a list of selected pieces while others are added or taken away. Change first drops the
 * pieces that are no longer current. Other objects are then either in or out as a whole, while
 * ChangeText selects text by single characters.
 */
#include "engine/order/selection.h"

#include <algorithm>
#include <set>

#include "engine/content/object_container.h"
#include "engine/order/text_measures.h"

namespace lumarch {

std::vector<FloatRect> CPDF_OrderDataInRect::GetItems() {
  std::vector<FloatRect> rects;
  for (const ContentPiece& piece : pieces_) rects.push_back(piece.rect);
  return rects;
}

void CPDF_OrderDataInRect::Change(const ContentPieces& pieces, bool isAdded) {
  std::erase_if(pieces_, [](const ContentPiece& known) { return !known.IsCurrent(); });
  for (const ContentPiece& piece : pieces) {
    if (piece.IsText()) {
      ChangeText(piece, isAdded);
      continue;
    }
    if (textOnly_) continue;
    const auto known = std::ranges::find_if(pieces_, [&](const auto& one) { return one.IsOfSameContent(piece); });
    // Adding what is there already, or removing what is not, changes nothing.
    if (known == pieces_.end() && isAdded) pieces_.push_back(piece);
    if (known != pieces_.end() && !isAdded) pieces_.erase(known);
  }
}

void CPDF_OrderDataInRect::ChangeText(const ContentPiece& piece, bool isAdded) {
  std::set<int> chosen;
  auto place = pieces_.end();
  for (auto known = pieces_.begin(); known != pieces_.end(); ++known) {
    if (!known->IsOfSameContent(piece)) continue;
    if (place == pieces_.end()) place = known;
    // All pieces of this text go into one set of character indexes, so overlapping and adjoining
    // ones become one.
    for (int i = known->first; i <= known->last; ++i) chosen.insert(i);
  }
  if (place == pieces_.end() && isAdded) {
    pieces_.push_back(piece);
    return;
  }
  for (int i = piece.first; i <= piece.last; ++i) isAdded ? (void)chosen.insert(i) : (void)chosen.erase(i);

  QPD_PageObject* text = ObjectContainerGetAt(piece.list, piece.position);
  ContentPieces parts;
  for (auto next = chosen.begin(); next != chosen.end();) {
    ContentPiece part = piece;
    // Each unbroken run becomes a piece: taking 4 to 6 out of 0 to 9 leaves 0 to 3 and 7 to 9.
    part.first = part.last = *next;
    while (++next != chosen.end() && *next == part.last + 1) part.last = *next;
    if (HoldsOnlyKerning(text, part.first, part.last)) continue;
    part.rect = MeasureCharacters(text, part.first, part.last, part.matrix, CharacterBox::kFont);
    parts.push_back(part);
  }
  // An index outlasts the erasing, an iterator does not. No piece before it is of this text, so it
  // still points to the old place.
  const auto index = place - pieces_.begin();
  std::erase_if(pieces_, [&](const ContentPiece& known) { return known.IsOfSameContent(piece); });
  pieces_.insert(pieces_.begin() + index, parts.begin(), parts.end());
}

}  // namespace lumarch
