#include "engine/order/framed_table.h"

#include <algorithm>
#include <map>
#include <utility>

#include "engine/content/object_container.h"
#include "engine/content/rects.h"
#include "engine/document/page_index.h"
#include "engine/order/chosen_rows.h"
#include "engine/order/former_cells.h"
#include "engine/order/item_structure.h"
#include "engine/order/known_rows.h"
#include "engine/order/page_references.h"
#include "engine/order/picture_parts.h"
#include "engine/order/piece_order.h"
#include "engine/order/planned_columns.h"
#include "engine/order/table_rows.h"
#include "engine/order/text_cutter.h"
#include "engine/table/cell_element.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/geometry.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

/// That of a root or a fraction goes with the signs of its formula, which would lose its text without it.
void AddLinesOfFormulas(CTagTree& tree, QPD_Page* page, const ContentPieces& chosen, std::vector<PlannedRow>& rows) {
  std::map<ITagTree::Node, ContentPieces> lines;
  for (const ContentPiece& piece : chosen)
    if (const auto formula = IsPath(piece) ? FindFigureOrFormula(tree, page, piece) : nullptr)
      lines[formula].push_back(piece);
  if (lines.empty()) return;
  for (PlannedRow& row : rows) {
    for (PlannedCell& cell : row.cells) {
      for (const ContentPiece& sign : ContentPieces(cell.pieces)) {
        const auto formula = sign.annotation ? nullptr : FindFigureOrFormula(tree, page, sign);
        std::ranges::copy(std::exchange(lines[formula], {}), std::back_inserter(cell.pieces));
      }
    }
  }
}

/// Some programs have no type for it.
bool IsInCaption(const ITagTree::Node& reference, const ContentPiece& piece) {
  return reference && !FindCellAround(reference) &&
         (FindAround(reference, {u"Caption"}) || (piece.IsText() && FindAround(reference, {u"Table"})));
}

/// The caption above or below all the rest is no row of the table. It may touch the lines around the rows.
ContentPieces LeaveCaptionOut(QPD_Document* document, QPD_Page* page, const ContentPieces& pieces) {
  const auto tree = FindTagTree(document);
  if (!tree) return pieces;
  ContentPieces rest;
  FloatRect caption, table;
  for (const ContentPiece& piece : pieces) {
    const PageObjectLocation location = {page, piece.list, piece.position};
    const ITagTree::Node reference = piece.annotation ? nullptr : FindReferenceTo(*tree, location);
    const bool isCaption = IsInCaption(reference, piece) && !WasInCell(*tree, page, piece);
    if (!isCaption) rest.push_back(piece);
    const bool isHeard = piece.annotation ? IsWidgetAnnotation(piece.annotation)
                                          : IsHeardThrough(reference, GetObjectAtLocation(location));
    if (!isHeard) continue;
    FloatRect& box = isCaption ? caption : table;
    box = FloatRectUnion(box, piece.rect);
  }
  const float middle = GetCentre(caption).y;
  const bool isApart = HasExtent(caption) && HasExtent(table) && (middle >= table.top || middle <= table.bottom);
  return isApart ? rest : pieces;
}

bool HasColumns(const PlannedRow& row) { return row.CountFilledCells() > 1; }

/// Headings above and below the table, which a wide frame takes along, are no rows either, and nor is a part of a text
/// that goes on outside of the frame.
void LeaveTextsOut(CTagTree& tree, QPD_Page* page, const ContentPieces& chosen, std::vector<PlannedRow>& rows) {
  const ITagTree::Nodes references = FindReferencesTo(tree, page, chosen);
  const PageReferences all(tree, page);
  const auto isOutside = [&](const ITagTree::Node& one) {
    return all.IsHeard(one) && std::ranges::count(references, one) == 0;
  };
  const auto staysText = [&](const ContentPiece& piece) {
    const auto reference = piece.annotation ? nullptr : FindReferenceTo(tree, {page, piece.list, piece.position});
    if (!reference || FindCellAround(reference)) return false;
    const ITagTree::Node text = FindBlockAround(reference->GetParentNode());
    return IsPartOfText(piece) || IsInHeading(StructNodeGetParent(reference->GetHostNode())) ||
           (IsTextType(text->GetRoleMappedType()) && FindReference(text, isOutside));
  };
  const auto isText = [&](const PlannedRow& row) {
    const auto cell = std::ranges::find_if(row.cells, &PlannedCell::IsFilled);
    return cell != row.cells.end() && cell->figures.empty() && cell->shape.rowSpan == 1 &&
           std::ranges::all_of(cell->pieces, staysText);
  };
  // Where all rows are in one, that was a mistake.
  const auto withColumns = std::ranges::find_if(rows, HasColumns);
  if (withColumns == rows.end() || isText(*withColumns)) return;
  const auto isBeside = [&](const PlannedRow& row) { return !HasColumns(row) && isText(row); };
  rows.erase(rows.begin(), std::ranges::find_if_not(rows, isBeside));
  rows.erase(std::find_if_not(rows.rbegin(), rows.rend(), isBeside).base(), rows.end());
}

/// Those are the head and the foot of the whole table.
void LeaveRepeatedRowsOut(CTagTree& tree, QPD_Page* page, ContentPieces& chosen) {
  std::map<ITagTree::Node, bool> known;
  const auto isInOne = [&](const ContentPiece& piece) {
    const auto reference = piece.annotation ? nullptr : FindReferenceTo(tree, {page, piece.list, piece.position});
    const auto cell = reference ? FindCellAround(reference) : nullptr;
    if (!cell) return false;
    const auto [row, isNew] = known.try_emplace(cell->GetParentNode());
    if (isNew) row->second = IsRepeated(row->first);
    return row->second;
  };
  const auto repeated = std::ranges::stable_partition(chosen, std::not_fn(isInOne));
  if (repeated.empty()) return;
  chosen.erase(repeated.begin(), chosen.end());
  // Their rules and grounds are no rows either.
  if (std::ranges::all_of(chosen, IsPath)) chosen.clear();
}

/// Word processors print it as an artifact on later pages. False without one. Rows that somebody has sent to the
/// background are none, unless they say what the head does.
bool LeavePrintedHeadOut(CTagTree& tree, QPD_Page* page, const ITagTree::Node& table, std::vector<PlannedRow>& rows) {
  const int pageIndex = GetIndexOfPage(tree.GetDocument(), PDFPageGetDict(page));
  const auto isOfRow = [&](const ContentPiece& piece) {
    return piece.IsText() && !IsBlankText(piece) && WasInCell(tree, page, piece) &&
           !RepeatsHead(table, pageIndex, piece);
  };
  const auto isPrinted = [&](const PlannedRow& row) {
    return std::ranges::all_of(row.cells, [&](const PlannedCell& cell) {
      return cell.figures.empty() && std::ranges::all_of(cell.pieces, IsArtifact) &&
             std::ranges::none_of(cell.pieces, isOfRow);
    });
  };
  const auto first = std::ranges::find_if_not(rows, isPrinted);
  if (first == rows.end() || first == rows.begin()) return false;
  rows.erase(rows.begin(), first);
  return true;
}

/// The page may have been put in later, with a table of its own.
bool HasOtherHead(const PlannedRow& row, const ITagTree::Node& table, int pageIndex) {
  const auto isOther = [&](const ContentPiece& piece) {
    return piece.IsText() && !RepeatsHead(table, pageIndex, piece);
  };
  return IsHead(row) && std::ranges::any_of(row.cells, [&](const PlannedCell& cell) {
           return std::ranges::any_of(cell.pieces, isOther);
         });
}

/// Rows that need the head above them may look as if the first of them were one.
void KeepCellTypes(CTagTree& tree, QPD_Page* page, std::vector<PlannedRow>& rows) {
  for (PlannedRow& row : rows) {
    row.group.clear();
    for (PlannedCell& cell : row.cells) {
      const ITagTree::Node former = FindFormerCell(tree, page, cell);
      // A field heads nothing, though it may have been put into a head.
      const bool isHead = former && GetCellType(*former) == kHeaderCell && !cell.HoldsOnlyFields();
      cell.shape.type = isHead ? u"TH" : u"TD";
    }
  }
}

/// One picture or drawing, and nothing else.
bool IsPicture(const ContentPieces& pieces) {
  const auto isImage = [](const ContentPiece& piece) { return !piece.annotation && !piece.IsText() && !IsPath(piece); };
  const auto isDrawn = [&](const ContentPiece& piece) { return isImage(piece) || IsPath(piece) || IsBlankText(piece); };
  return std::ranges::all_of(pieces, isDrawn) && std::ranges::count_if(pieces, isImage) <= 1;
}

}  // namespace

bool IsHead(const PlannedRow& row) {
  return std::ranges::all_of(row.cells, [](const PlannedCell& cell) { return cell.shape.type == u"TH"; });
}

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
  // With the lines around the table, which tell where its cells are.
  const FloatRect area = GetBox(pieces);
  const auto recognized = RecognizeRegionLayout(page, area);
  if (!recognized) return std::nullopt;
  table.notes = TakeNotesOut(tree.get(), page, *recognized, chosen);
  const auto isRow = [&](const ContentPiece& piece) {
    return piece.annotation || !recognized->captions.contains(ObjectContainerGetAt(piece.list, piece.position));
  };
  const auto firstText = std::ranges::find_if(chosen, &ContentPiece::IsText);
  table.isCaptionAbove = firstText != chosen.end() && !isRow(*firstText);
  const auto caption = std::ranges::stable_partition(chosen, isRow);
  table.caption.assign(caption.begin(), caption.end());
  chosen.erase(caption.begin(), caption.end());
  if (recognized->rows.empty() && IsPicture(chosen)) {
    table.picture = std::move(chosen);
    table.isCaptionAbove = !table.caption.empty() && GetCentre(table.caption[0].rect).y > GetCentre(area).y;
    return table;
  }
  if (tree) LeaveRepeatedRowsOut(*tree, page, chosen);
  table.rows = CollectRegionContent(page, chosen, recognized->rows);
  if (table.rows.empty()) return std::nullopt;
  if (!tree) return table;
  LeaveTextsOut(*tree, page, chosen, table.rows);
  KeepKnownRows(*tree, page, table.rows);
  AddLinesOfFormulas(*tree, page, chosen, table.rows);
  ChosenRows known(*tree, page, chosen);
  const int pageIndex = GetIndexOfPage(document, PDFPageGetDict(page));
  if (const auto over = FindTableOver(*tree, pageIndex); over && !HasOtherHead(table.rows.front(), over, pageIndex))
    known.FindRowsAround(over);
  table.isColumn = known.ArePartsOfRows() && std::ranges::none_of(table.rows, HasColumns);
  if (known.ArePageOfTable()) {
    const bool isHeadLeft = known.HaveHeadAbove() && LeavePrintedHeadOut(*tree, page, known.GetTable(), table.rows);
    table.isPageOfTable = TakeColumnsOf(*tree, known.GetTable(), page, table.rows);
    if (isHeadLeft && table.isPageOfTable && IsHead(table.rows.front())) KeepCellTypes(*tree, page, table.rows);
  } else if (known.AreWholeTable()) {
    // Fields that a browser has only drawn look like more columns.
    const int columns = CountColumns(known.GetTable());
    const auto hasMore = [&](const PlannedRow& row) { return CountColumns(row) > columns; };
    if (std::ranges::any_of(table.rows, hasMore)) TakeColumnsOf(*tree, known.GetTable(), page, table.rows);
  }
  // With nothing below them, they look like data.
  if (table.isPageOfTable && known.AreHeads()) KeepCellTypes(*tree, page, table.rows);
  // Without their head the rows may seem to have other columns, or the first of them looks like one.
  if (table.isPageOfTable && !IsHead(table.rows.front())) return table;
  ContentPieces withHead = known.FindOwnHead(page);
  std::erase_if(withHead, [&](const ContentPiece& piece) {
    const auto isSame = [&](const ContentPiece& other) {
      return other.annotation == piece.annotation && other.position == piece.position;
    };
    return std::ranges::any_of(framed, isSame);
  });
  if (withHead.empty()) {
    if (table.isPageOfTable && known.NeedHeadAbove()) KeepCellTypes(*tree, page, table.rows);
    return table;
  }
  std::ranges::copy(framed, std::back_inserter(withHead));
  return PlanFramedTable(document, page, withHead);
}

}  // namespace lumarch
