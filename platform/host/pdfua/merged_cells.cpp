/*
 * Finds how wide tagged cells are by looking up their boxes among the tables recognized on their
 * page. FindShown picks the shown cell that holds the center of such a box, and SpansOf collects
 * the column spans for a row.
 */
#include "platform/host/pdfua/merged_cells.h"

#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/page/page_text.h"

namespace host {

namespace {

QPD_Dictionary* PageOfContent(const QPD_StructElement& element) {
  for (QPD_StructNode* kid : element.Kids())
    if (QPD_Dictionary* page = kid->Element() ? PageOfContent(*kid->Element()) : kid->Page()) return page;
  return nullptr;
}

}  // namespace

std::vector<size_t> MergedCells::SpansOf(std::span<const TableCell> row) {
  std::vector<size_t> spans;
  const FoundCell* last = nullptr;
  for (const TableCell& cell : row) {
    const FoundCell* shown = FindShown(*cell.element);
    if (shown && shown == last) return {};
    // A cell that is not found counts as one column, so spans of 2, none and 1 give 2, 1, 1.
    spans.push_back(shown ? shown->columnSpan : 1);
    last = shown;
  }
  return spans;
}

const FoundCell* MergedCells::FindShown(const QPD_StructElement& cell) {
  const FloatRect box = boxes_.Around(cell);
  QPD_Dictionary* page = IsEmpty(box) ? nullptr : PageOfContent(cell);
  if (!page) return nullptr;
  const auto [known, isNew] = pages_.try_emplace(page);
  // Pointers into these tables stay valid when pages_ grows, which the comparison in SpansOf
  // needs.
  auto& [turn, tables] = known->second;
  if (isNew) {
    PageText text(&document_, page, nullptr);
    turn = text.pieces.turn;
    tables = std::move(text.tables);
  }
  for (const FoundTable& table : tables)
    for (const FoundCell& shown : table.cells)
      if (HoldsCenter(shown.box, turn.Box(box))) return &shown;
  return nullptr;
}

}  // namespace host
