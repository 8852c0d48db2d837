/*
 * Turns framed page content into the plan of a table: rows with cells and, apart from them, the
 * caption, links and labelled fields. Tagged captions are left out first, then the layout of the
 * area is recognised and the remaining pieces are spread over its rows. Helpers take out what is
 * no row of this table, such as headings and repeated rows. If there is a tag tree, the result is
 * finally compared with the table that the content came from, and may take over its columns.
 */
#include "engine/order/tables/framed_table.h"

#include <algorithm>
#include <map>
#include <utility>

#include "engine/content/object_container.h"
#include "engine/content/rects.h"
#include "engine/order/pieces/page_references.h"
#include "engine/order/pieces/piece_order.h"
#include "engine/order/places/cell_contents.h"
#include "engine/order/tables/chosen_rows.h"
#include "engine/order/tables/labelled_fields.h"
#include "engine/order/tables/planned_columns.h"
#include "engine/order/tagging/picture_parts.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/geometry.h"

namespace lumarch {

namespace {

/// Puts the line of a root or a fraction into the cell with the signs of its formula, which would lose its text without
/// it.
void AddLinesOfFormulas(const TaggedPage& page, const ContentPieces& chosen, std::vector<PlannedRow>& rows) {
  // Only paths within a figure or formula are entered, so looking up null below finds no lines.
  std::map<ITagTree::Node, ContentPieces> lines;
  for (const ContentPiece& piece : chosen)
    if (const auto formula = IsPath(piece) ? FindFigureOrFormula(page, piece) : nullptr)
      lines[formula].push_back(piece);
  if (lines.empty()) return;
  for (PlannedRow& row : rows) {
    for (PlannedCell& cell : row.cells) {
      // The loop runs over a copy because the cell grows meanwhile. The exchange empties the
      // entry, so the lines go once, to the first cell with a sign of their formula.
      for (const ContentPiece& sign : ContentPieces(cell.pieces)) {
        const auto formula = sign.annotation ? nullptr : FindFigureOrFormula(page, sign);
        std::ranges::copy(std::exchange(lines[formula], {}), std::back_inserter(cell.pieces));
      }
    }
  }
}

/// Leaves out a caption that stands above or below all the rest, because it is no row. It may touch the lines around
/// the rows.
ContentPieces LeaveCaptionOut(QPD_Document* document, QPD_Page* page, const ContentPieces& pieces) {
  const auto tree = FindTagTree(document);
  if (!tree) return pieces;
  ContentPieces rest;
  FloatRect caption, table;
  for (const ContentPiece& piece : pieces) {
    const PageObjectLocation location = piece.GetLocation(page);
    const ITagTree::Node reference = piece.annotation ? nullptr : FindReferenceTo(*tree, location);
    const bool isCaption = reference && !FindCellAround(reference) && FindAround(reference, {u"Caption"});
    if (!isCaption) rest.push_back(piece);
    const bool isHeard = piece.annotation ? IsWidgetAnnotation(piece.annotation)
                                          : IsHeardThrough(reference, GetObjectAtLocation(location));
    // Only heard content shapes the two boxes, so a caption that reaches into the outer lines can
    // still count as outside.
    if (!isHeard) continue;
    FloatRect& box = isCaption ? caption : table;
    box = FloatRectUnion(box, piece.rect);
  }
  // The middle of the caption decides, so a slight overlap does no harm. For a table from 100 to
  // 300, a caption from 295 to 315 has its middle at 305 and is left out; one from 280 to 300 has
  // it at 290 and stays. Without a caption, or with nothing else that is heard, all pieces are
  // returned.
  const float middle = GetCentre(caption).y;
  const bool isApart = HasExtent(caption) && HasExtent(table) && (middle >= table.top || middle <= table.bottom);
  return isApart ? rest : pieces;
}

/// Leaves out a heading above the table, which a wide frame takes along.
void LeaveHeadingOut(const TaggedPage& page, std::vector<PlannedRow>& rows) {
  const auto isFilled = [](const PlannedCell& cell) { return !cell.pieces.empty() || !cell.figures.empty(); };
  const auto isInHeading = [&](const ContentPiece& piece) {
    const auto reference = piece.annotation ? nullptr : FindReferenceTo(page.tree, piece.GetLocation(page));
    return reference && !FindCellAround(reference) &&
           FindAround(reference, {u"H", u"H1", u"H2", u"H3", u"H4", u"H5", u"H6"});
  };
  const auto isHeading = [&](const PlannedRow& row) {
    const auto cell = std::ranges::find_if(row.cells, isFilled);
    // A cell that spans several rows is not taken for a heading, because erasing its first row
    // would cut it.
    return cell != row.cells.end() && std::none_of(cell + 1, row.cells.end(), isFilled) && cell->figures.empty() &&
           cell->shape.rowSpan == 1 && std::ranges::all_of(cell->pieces, isInHeading);
  };
  const auto hasColumns = [&](const PlannedRow& row) { return std::ranges::count_if(row.cells, isFilled) > 1; };
  // A row with several filled cells is no heading, so the removal below stops there at the latest
  // and cannot empty the plan.
  if (std::ranges::none_of(rows, hasColumns)) return;
  rows.erase(rows.begin(), std::ranges::find_if_not(rows, isHeading));
}

/// Leaves out rows that are repeated on each page: they are the head and the foot of the whole table.
void LeaveRepeatedRowsOut(const TaggedPage& page, ContentPieces& chosen) {
  std::map<ITagTree::Node, bool> known;
  const auto isInOne = [&](const ContentPiece& piece) {
    const auto reference = piece.annotation ? nullptr : FindReferenceTo(page.tree, piece.GetLocation(page));
    const auto cell = reference ? FindCellAround(reference) : nullptr;
    if (!cell) return false;
    const auto [row, isNew] = known.try_emplace(cell->GetParentNode());
    if (isNew) row->second = IsRepeated(row->first);
    return row->second;
  };
  const auto repeated = std::ranges::stable_partition(chosen, std::not_fn(isInOne));
  // Nothing is erased when all pieces lie in repeated rows, since no table would be left. The
  // partition is stable and so keeps the reading order.
  if (repeated.begin() != chosen.begin()) chosen.erase(repeated.begin(), chosen.end());
}

/// Leaves out a head that word processors print as an artifact on later pages.
void LeavePrintedHeadOut(std::vector<PlannedRow>& rows) {
  const auto isPrinted = [](const PlannedRow& row) {
    return std::ranges::all_of(row.cells, [](const PlannedCell& cell) {
      return cell.figures.empty() && std::ranges::all_of(cell.pieces, IsArtifact);
    });
  };
  // A row without content passes as printed too. If no row has anything else, all of them stay.
  const auto first = std::ranges::find_if_not(rows, isPrinted);
  if (first != rows.end()) rows.erase(rows.begin(), first);
}

}  // namespace

std::optional<FramedTable> PlanFramedTable(QPD_Document* document, QPD_Page* page, const ContentPieces& framed) {
  const auto tree = FindTagTree(document);
  const ContentPieces pieces = LeaveCaptionOut(document, page, framed);
  ContentPieces chosen = SortByReading(tree.get(), page, pieces);
  FramedTable table;
  for (const ContentPiece& piece : pieces) {
    if (!piece.annotation || IsPopupAnnotation(piece.annotation)) continue;
    // A link stands where its text does, so it makes no row.
    const bool hasText = IsLinkAnnotation(piece.annotation) && !chosen.empty();
    hasText ? table.links.push_back(piece.annotation) : chosen.push_back(piece);
  }
  if (chosen.empty()) return std::nullopt;
  // The area includes the lines around the table, which tell where its cells are.
  const auto recognized = RecognizeRegionLayout(page, GetBox(pieces));
  if (!recognized) return std::nullopt;
  const auto isRow = [&](const ContentPiece& piece) { return !recognized->captions.contains(piece.GetPageObject()); };
  const auto firstText = std::ranges::find_if(chosen, &ContentPiece::IsText);
  // This has to be read before the partition, which moves the captions behind the rows.
  table.isCaptionAbove = firstText != chosen.end() && !isRow(*firstText);
  const auto caption = std::ranges::stable_partition(chosen, isRow);
  table.caption.assign(caption.begin(), caption.end());
  chosen.erase(caption.begin(), caption.end());
  if (tree) LeaveRepeatedRowsOut({*tree, page}, chosen);
  // Fields that are read beside their label leave the pieces before the cells are filled, so they
  // get no cell.
  table.fields = TakeLabelledFields(page, recognized->rows, chosen);
  table.rows = CollectRegionContent(page, chosen, recognized->rows);
  if (table.rows.empty()) return std::nullopt;
  if (!tree) return table;
  const TaggedPage tagged(*tree, page);
  LeaveHeadingOut(tagged, table.rows);
  AddLinesOfFormulas(tagged, chosen, table.rows);
  const ChosenRows known(tagged, chosen);
  if (!known.ArePageOfTable()) return table;
  // The tagged head above already serves these rows. Its printed copy goes before the columns are
  // compared, so that it has no part in them.
  if (known.HaveHeadAbove()) LeavePrintedHeadOut(table.rows);
  table.isPageOfTable = TakeColumnsOf(tagged, known.GetTable(), table.rows);
  return table;
}

}  // namespace lumarch
