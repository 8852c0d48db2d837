/*
 * Finds the tagged elements that stand for printed form fields and adds their drawings to content
 * that is being framed or planned as table rows. `AddCutFields` starts from the pieces of a frame,
 * looks up the text blocks they belong to and appends the drawings at the same height.
 * `AddPrintedFields` starts from planned rows, traces their cells back to the former ones and lets
 * `AddField` insert each drawing among the words. Both gather their candidates with
 * `FindPrintedFields`.
 */
#include "engine/order/printed_fields.h"

#include <algorithm>
#include <iterator>
#include <map>
#include <set>

#include "engine/content/rects.h"
#include "engine/order/chosen_rows.h"
#include "engine/order/page_references.h"
#include "engine/order/planned_columns.h"
#include "engine/table/cell_element.h"
#include "engine/tagtree/element_kinds.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/struct_tree.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;

// Stops at the outermost match, so a field within a printed field is not returned a second time.
Nodes FindPrintedFields(const Node& element) {
  if (IsOnlyPrinted(element)) return {element};
  Nodes fields;
  for (int i = 0; const Node kid = element->GetChild(i); ++i)
    std::ranges::copy(FindPrintedFields(kid), std::back_inserter(fields));
  return fields;
}

/// Its drawing goes into the nearest of the cells, where the former one has it among the words.
void AddField(CTagTree& tree, QPD_Page* page, const Node& former, const Node& field,
              const std::vector<PlannedCell*>& cells) {
  // Only what is not text is added; a field of nothing but words leaves the cell as it is.
  ContentPieces drawing = CollectContent(tree, page, field);
  std::erase_if(drawing, &ContentPiece::IsText);
  if (drawing.empty()) return;
  // Needs at least one cell, as the result of the search is dereferenced at once.
  const auto getGap = [&](const PlannedCell* cell) { return GetGap(GetBox(cell->pieces), GetBox(drawing)); };
  ContentPieces& pieces = (*std::ranges::min_element(cells, {}, getGap))->pieces;
  const Nodes order = CollectContentKids(former);
  // Compares by the order of the references in the former cell. With references A, F, B and the
  // pieces A and B, the drawing of F has place 1 and goes in front of B, which has place 2. A
  // piece without a reference counts as the start, so it never stops the search.
  const auto getPlace = [&](const ContentPiece& piece) {
    const Nodes references = FindReferencesTo(tree, page, {piece});
    return references.empty() ? order.begin() : std::ranges::find(order, references.front());
  };
  const auto place = getPlace(drawing.front());
  const auto next = std::ranges::find_if(pieces, [&](const ContentPiece& piece) { return getPlace(piece) > place; });
  pieces.insert(next, drawing.begin(), drawing.end());
}

}  // namespace

bool IsOnlyPrinted(const Node& element) {
  if (!IsPrintedField(element) || !HasContent(element)) return false;
  // Elsewhere it is the border of a field that is tagged by itself.
  QPD_Document* document = StructTreeGetDocument(StructNodeGetTree(element->GetHostNode()));
  return !PDFDictionaryGetDict(PDFDocumentGetRoot(document), "AcroForm");
}

bool IsDrawnField(const Node& element) {
  return IsOnlyPrinted(element) && !FindReference(element, [](const Node& reference) {
           return !reference->GetContentText(0, -1).value_or(u"").empty();
         });
}

// The first loop learns which blocks the framed words are from and how high the words reach; blank
// text and pieces without a reference count for neither.
void AddCutFields(CTagTree& tree, QPD_Page* page, ContentPieces& pieces) {
  std::set<uint64_t> framed;
  std::set<Node> texts;
  FloatRect words;
  for (const ContentPiece& piece : pieces) {
    if (piece.annotation) continue;
    framed.insert(piece.position);
    const Node reference = piece.IsText() ? FindReferenceTo(tree, {page, piece.list, piece.position}) : nullptr;
    if (!reference || IsBlankText(piece)) continue;
    texts.insert(FindBlockAround(reference->GetParentNode()));
    words = FloatRectUnion(words, piece.rect);
  }
  // The centre decides, not the edges: for words from 100 to 112, a border from 96 to 118 has its
  // centre at 107 and counts.
  const auto isCut = [&](const ContentPiece& piece) {
    const float middle = GetCentre(piece.rect).y;
    return !framed.contains(piece.position) && words.bottom < middle && middle < words.top;
  };
  const auto isCutWord = [&](const ContentPiece& piece) {
    return piece.IsText() && !IsBlankText(piece) && isCut(piece);
  };
  for (const Node& text : texts) {
    ContentPieces fields;
    for (const Node& field : FindPrintedFields(text))
      if (IsDrawnField(field))
        std::ranges::copy_if(CollectContent(tree, page, field), std::back_inserter(fields), isCut);
    // Another word of the block at this height means that only a part of the line was framed. Then
    // none of the block's fields are added.
    if (!fields.empty() && std::ranges::none_of(CollectContent(tree, page, text), isCutWord))
      std::ranges::move(fields, std::back_inserter(pieces));
  }
}

void AddPrintedFields(CTagTree& tree, QPD_Page* page, std::vector<PlannedRow>& rows) {
  std::set<Node> known;
  for (PlannedRow& row : rows) {
    std::map<Node, std::vector<PlannedCell*>> cells;
    for (PlannedCell& cell : row.cells)
      if (const Node former = FindFormerCell(tree, page, cell)) cells[former].push_back(&cell);
    const Node formerRow = cells.empty() ? nullptr : cells.begin()->first->GetParentNode();
    // Where several planned rows come from one former row, only the first gets its fields, so no
    // drawing is added twice.
    if (!formerRow || !known.insert(formerRow).second) continue;
    const Nodes formerOnes = GetCells(formerRow);
    // Has to be counted before the loop, which may fill further cells.
    const bool isNameAlone = row.CountFilledCells() == 1;
    for (size_t i = 0; i < formerOnes.size(); ++i) {
      std::vector<PlannedCell*>& own = cells[formerOnes[i]];
      // A former cell with nothing but a field leads to no planned cell. With three cells in both
      // rows, the second former one is then matched with the second planned one; with different
      // numbers its fields are left out.
      if (own.empty() && formerOnes.size() == row.cells.size()) own.push_back(&row.cells[i]);
      for (const Node& field : own.empty() ? Nodes() : FindPrintedFields(formerOnes[i]))
        AddField(tree, page, formerOnes[i], field, own);
    }
    // Without the fields that it names, a head looked like a line of text.
    if (!isNameAlone || row.CountFilledCells() == 1) continue;
    // The lookup above has made an entry for each former cell, so some may have no planned cell.
    for (const auto& [former, own] : cells)
      if (!own.empty() && GetCellType(*former) == kHeaderCell) own.front()->shape.type = u"TH";
  }
}

}  // namespace lumarch
