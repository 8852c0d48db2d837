/*
 * Decides for each chosen form field whether it keeps its recognised cell or is read beside its
 * label. Only a field whose label was chosen too can lose its cell, and the words in and around
 * that cell then settle it. Such fields are collected, taken out of the pieces and returned to the
 * caller.
 */
#include "engine/order/tables/labelled_fields.h"

#include <algorithm>
#include <iterator>

#include "engine/content/object_container.h"
#include "engine/content/reading_order.h"
#include "engine/tagtree/element_kinds.h"
#include "platform/interface/page_object.h"

namespace lumarch {

namespace {

bool IsField(const ContentPiece& piece) { return IsWidgetAnnotation(piece.annotation); }

bool HasWords(const RecognizedCell& cell) {
  return std::ranges::any_of(cell.objects,
                             [](const auto& object) { return PageObjectGetType(object.first) == kPageObjectText; });
}

bool HasWordsInRow(const RecognizedRow& row) { return std::ranges::any_of(row.cells, HasWords); }

/// Whether the field stays in the cell where it was recognised.
bool KeepsCell(const std::vector<RecognizedRow>& rows, const ReadingOrder& order, QPD_Dictionary* field,
               const PageObjectLocation& label) {
  const auto holdsField = [field](const RecognizedCell& cell) { return cell.annotations.contains(field); };
  const auto holdsLabel = [text = GetObjectAtLocation(label)](const auto& cell) { return cell.objects.contains(text); };
  const auto row =
      std::ranges::find_if(rows, [&](const RecognizedRow& one) { return std::ranges::any_of(one.cells, holdsField); });
  if (row == rows.end()) return false;
  const std::vector<RecognizedCell>& cells = row->cells;
  const auto own = std::ranges::find_if(cells, holdsField);
  if (HasWords(*own)) return false;
  if (std::ranges::any_of(cells, holdsLabel)) {
    // Searches from the field towards its label, where the first cell with words must be that of
    // the label. In a row of Name, Date and a field labelled Name, the search meets Date first, so
    // the field loses its cell.
    const auto isNext = [&](auto first, auto end) {
      const auto next = std::find_if(first, end, HasWords);
      return next != end && holdsLabel(*next);
    };
    return order.PrecedesLabel(field) ? isNext(own, cells.end()) : isNext(std::reverse_iterator(own), cells.rend());
  }
  if (HasWordsInRow(*row)) return true;
  // A row of fields may stand below heads or below labels. Only the page's own tables have heads further down.
  const PlaceInTables shown = order.GetPlaceInTables(field), ofLabel = order.GetPart(label).inTables;
  // Skipping the first row is valid because the row of the field was found, so there is at least
  // one. Words in a later row make the field lose its cell here.
  return shown.cell > 0 ? shown.row != ofLabel.row || shown.cell != ofLabel.cell
                        : std::none_of(rows.begin() + 1, rows.end(), HasWordsInRow);
}

}  // namespace

std::vector<QPD_Dictionary*> TakeLabelledFields(QPD_Page* page, const std::vector<RecognizedRow>& rows,
                                                ContentPieces& chosen) {
  std::vector<QPD_Dictionary*> fields;
  if (std::ranges::none_of(chosen, IsField)) return fields;
  const ReadingOrder order(page);
  for (const ContentPiece& piece : chosen) {
    const auto label = IsField(piece) ? order.FindLabel(piece.annotation) : std::nullopt;
    if (!label || !std::ranges::count(chosen, label->position, &ContentPiece::position)) continue;
    if (!KeepsCell(rows, order, piece.annotation, *label)) fields.push_back(piece.annotation);
  }
  // Erasing waits until the loop is over, because the loop walks the same list.
  std::erase_if(chosen, [&](const ContentPiece& piece) { return std::ranges::count(fields, piece.annotation) > 0; });
  return fields;
}

}  // namespace lumarch
