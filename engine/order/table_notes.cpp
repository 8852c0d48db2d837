#include "engine/order/table_notes.h"

#include <algorithm>
#include <iterator>

#include "engine/content/object_container.h"
#include "engine/content/rects.h"
#include "engine/order/page_references.h"
#include "engine/order/table_rows.h"
#include "platform/interface/geometry.h"

namespace lumarch {

namespace {

/// Around the texts of the rows.
FloatRect GetBoxOfRows(const std::vector<RecognizedRow>& rows, const ContentPieces& pieces) {
  std::set<const QPD_PageObject*> texts;
  for (const RecognizedRow& row : rows)
    for (const RecognizedCell& cell : row.cells)
      for (const auto& [object, entries] : cell.objects) texts.insert(object);
  FloatRect box;
  for (const ContentPiece& piece : pieces)
    if (piece.IsText() && texts.contains(ObjectContainerGetAt(piece.list, piece.position)))
      box = FloatRectUnion(box, piece.rect);
  return box;
}

}  // namespace

TableNotes TakeNotesOut(CTagTree* tree, QPD_Page* page, const RecognizedTable& table, ContentPieces& pieces) {
  // Letters reach a little over the rules around them.
  constexpr float kHair = 2;
  const FloatRect box = GetBoxOfRows(table.rows, pieces);
  ContentPieces rules;
  std::ranges::copy_if(pieces, std::back_inserter(rules), [&](const ContentPiece& piece) {
    constexpr float kMost = 0.8;
    constexpr float kThickest = 3;  // grounds are higher
    const FloatRect& rect = piece.rect;
    return !piece.annotation && IsPath(piece) && rect.top - rect.bottom < kThickest &&
           rect.right - rect.left > kMost * (box.right - box.left);
  });
  const auto hasRuleBetween = [&rules](float bottom, float top) {
    return std::ranges::any_of(rules, [&](const ContentPiece& rule) {
      const float height = GetCentre(rule.rect).y;
      return height > bottom && height < top;
    });
  };
  TableNotes notes;
  std::erase_if(pieces, [&](const ContentPiece& piece) {
    const float height = GetCentre(piece.rect).y;
    const bool isAbove = hasRuleBetween(box.top - kHair, height);
    if (!HasExtent(box) || !piece.IsText() || (!isAbove && !hasRuleBetween(height, box.bottom + kHair))) return false;
    if (table.captions.contains(ObjectContainerGetAt(piece.list, piece.position))) return false;
    const ITagTree::Node reference = tree ? FindReferenceTo(*tree, {page, piece.list, piece.position}) : nullptr;
    if (reference && FindCellAround(reference)) return false;
    if (!reference && !IsArtifact(piece)) (isAbove ? notes.above : notes.below).push_back(piece);
    return true;
  });
  return notes;
}

}  // namespace lumarch
