#include "engine/order/table_tagger.h"

#include <algorithm>
#include <map>
#include <utility>

#include "engine/content/object_container.h"
#include "engine/content/rects.h"
#include "engine/order/emptied_elements.h"
#include "engine/order/link_tagger.h"
#include "engine/order/link_taker.h"
#include "engine/order/middle_rows.h"
#include "engine/order/order_tagger.h"
#include "engine/order/page_references.h"
#include "engine/order/picture_parts.h"
#include "engine/order/piece_order.h"
#include "engine/order/structure_place.h"
#include "engine/order/table_rest.h"
#include "engine/order/table_rows.h"
#include "engine/table/cell_element.h"
#include "engine/table/table_editor.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/geometry.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

/// What each cell holds, and then each of its pictures, in the order of the cells.
std::vector<const ContentPieces*> GetGroups(const std::vector<PlannedRow>& rows) {
  std::vector<const ContentPieces*> groups;
  for (const PlannedRow& row : rows) {
    for (const PlannedCell& cell : row.cells) {
      groups.push_back(&cell.pieces);
      for (const ContentPieces& figure : cell.figures) groups.push_back(&figure);
    }
  }
  return groups;
}

/// The objects of each group.
std::vector<WholeElements::Objects> ShareOut(const WholeElements::Objects& objects,
                                             const std::vector<const ContentPieces*>& groups) {
  std::vector<WholeElements::Objects> shares;
  auto next = objects.begin();
  for (const ContentPieces* group : groups) {
    const auto first = next;
    next += std::ranges::count(*group, nullptr, &ContentPiece::annotation);
    shares.emplace_back(first, next);
  }
  return shares;
}

/// As long as the same cells are headers, they head what somebody, or a program, has said before.
std::vector<std::pair<ITagTree::Node, std::string>> FindFormerScopes(
    CTagTree& tree, const std::vector<PlannedRow>& rows, const ITagTree::Nodes& cells,
    const std::vector<WholeElements::Objects>& shares) {
  std::vector<std::pair<ITagTree::Node, std::string>> said;
  auto element = cells.begin();
  auto share = shares.begin();
  for (const PlannedRow& row : rows) {
    for (const PlannedCell& planned : row.cells) {
      const ITagTree::Node& cell = *element++;
      const ITagTree::Node former = FindCellOf(tree, *share);
      share += 1 + std::ssize(planned.figures);
      if (!former) continue;
      if (GetCellType(*cell) != GetCellType(*former)) return {};
      if (const std::string scope = ReadScope(*former); !scope.empty()) said.emplace_back(cell, scope);
    }
  }
  return said;
}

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

/// The caption above or below all the rest is no row of the table. It may touch the lines around the rows.
ContentPieces LeaveCaptionOut(QPD_Document* document, QPD_Page* page, const ContentPieces& pieces) {
  const auto tree = FindTagTree(document);
  if (!tree) return pieces;
  ContentPieces rest;
  FloatRect caption, table;
  for (const ContentPiece& piece : pieces) {
    const PageObjectLocation location = {page, piece.list, piece.position};
    const ITagTree::Node reference = piece.annotation ? nullptr : FindReferenceTo(*tree, location);
    const bool isCaption = reference && !FindCellAround(reference) && FindAround(reference, {u"Caption"});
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

/// The heading above the table, which a wide frame takes along, is no row either.
void LeaveHeadingOut(CTagTree& tree, QPD_Page* page, std::vector<PlannedRow>& rows) {
  const auto isFilled = [](const PlannedCell& cell) { return !cell.pieces.empty() || !cell.figures.empty(); };
  const auto isInHeading = [&](const ContentPiece& piece) {
    const auto reference = piece.annotation ? nullptr : FindReferenceTo(tree, {page, piece.list, piece.position});
    return reference && !FindCellAround(reference) &&
           FindAround(reference, {u"H", u"H1", u"H2", u"H3", u"H4", u"H5", u"H6"});
  };
  const auto isHeading = [&](const PlannedRow& row) {
    const auto cell = std::ranges::find_if(row.cells, isFilled);
    return cell != row.cells.end() && std::none_of(cell + 1, row.cells.end(), isFilled) && cell->figures.empty() &&
           cell->shape.rowSpan == 1 && std::ranges::all_of(cell->pieces, isInHeading);
  };
  const auto hasColumns = [&](const PlannedRow& row) { return std::ranges::count_if(row.cells, isFilled) > 1; };
  if (std::ranges::none_of(rows, hasColumns)) return;
  rows.erase(rows.begin(), std::ranges::find_if_not(rows, isHeading));
}

}  // namespace

bool CPDFOrder_LayoutOper::TagRegionFromLayout(const ContentPieces& framed, const Node& parent) {
  const ContentPieces pieces = LeaveCaptionOut(document_, page_, framed);
  ContentPieces chosen = SortByReading(FindTagTree(document_).get(), page_, pieces);
  std::vector<QPD_Dictionary*> links;
  for (const ContentPiece& piece : pieces) {
    if (!piece.annotation || IsPopupAnnotation(piece.annotation)) continue;
    // A link stands where its text does, so it makes no row.
    const bool hasText = IsLinkAnnotation(piece.annotation) && !chosen.empty();
    hasText ? links.push_back(piece.annotation) : chosen.push_back(piece);
  }
  if (chosen.empty()) return false;
  // With the lines around the table, which tell where its cells are.
  FloatRect area;
  for (const ContentPiece& piece : pieces) area = FloatRectUnion(area, piece.rect);
  const auto recognized = RecognizeRegionLayout(page_, area);
  if (!recognized) return false;
  const auto isRow = [&](const ContentPiece& piece) {
    return piece.annotation || !recognized->captions.contains(ObjectContainerGetAt(piece.list, piece.position));
  };
  const auto caption = std::ranges::stable_partition(chosen, isRow);
  const ContentPieces captions(caption.begin(), caption.end());
  chosen.erase(caption.begin(), caption.end());
  std::vector<PlannedRow> rows = CollectRegionContent(page_, chosen, recognized->rows);
  if (rows.empty()) return false;
  if (const auto known = FindTagTree(document_)) {
    LeaveHeadingOut(*known, page_, rows);
    AddLinesOfFormulas(*known, page_, chosen, rows);
  }
  tree_ = GetStructureForTagging(document_);
  if (!tree_) return false;
  BuildTable(rows, links, parent);
  if (!captions.empty()) OrderTagger(*tree_, page_, pageIndex_, nullptr).TagItemsAsType(captions, kTagAsCaption);
  return true;
}

void CPDFOrder_LayoutOper::BuildTable(const std::vector<PlannedRow>& rows, const std::vector<QPD_Dictionary*>& links,
                                      const Node& parent) {
  EmptiedElements emptied(*tree_, page_);
  // Texts are cut once for all cells.
  ContentPieces content;
  const std::vector<const ContentPieces*> groups = GetGroups(rows);
  for (const ContentPieces* group : groups)
    for (const ContentPiece& piece : *group)
      piece.annotation ? emptied.Watch(piece.annotation) : content.push_back(piece);
  MiddleRows inTable(*tree_, page_, content);
  const Objects objects = MakeOwnSequences(*tree_, page_, content);
  emptied.Watch(objects);
  const std::vector<Objects> shares = ShareOut(objects, groups);
  WholeElements whole(*tree_, page_, shares);

  const ITagTree::Nodes references = tree_->GetNodesOfContentItem(objects);
  TableRest rest(*tree_, page_, references);
  const Node former = references.empty() ? nullptr : FindTableOrList(references.front());
  const std::u16string summary = former ? GetTableSummaryText(*former) : std::u16string();
  const TagNodeInsertPos place = FindPlace(objects, parent);
  const Node table = tree_->CreateNode({{place.parent, place.anchor, PDFPageGetDict(page_)}, u"", u"Table"});
  const ITagTree::Nodes cells = BuildCells(rows, table);
  const auto scopes = FindFormerScopes(*tree_, rows, cells, shares);
  {
    ContentTagger tagger(*tree_);
    auto element = cells.begin();
    auto share = shares.begin();
    for (const PlannedRow& row : rows) {
      for (const PlannedCell& cell : row.cells) {
        whole.TagInto(tagger, *element, *share++);
        for (const ContentPieces& pieces : cell.figures) {
          const Node figure = Append(*element, u"Figure");
          whole.TagInto(tagger, figure, *share++);
          whole.PutIntoLink(figure);
          DescribeFigure(*figure, pieces);
        }
        TagAnnotations(cell, *element++);
      }
    }
    tagger.MoveTogether();
  }
  // An empty cell is no data, so the cells must have their content.
  StructElementWriteScopes(StructNodeGetElement(table->GetHostNode()));
  for (const auto& [header, scope] : scopes) header->SetAttribute(kTableOwner, "Scope", PDFNameNew(scope.c_str()));
  TakeLinks(*tree_, page_, cells.back(), links);
  TakeLinks(*tree_, page_, cells.back(), emptied.FindLinksWithoutText());
  emptied.Delete();
  ITagTree::Nodes changed = cells;
  if (const Node below = inTable.PutRestBehind(table))
    std::ranges::copy(rest.TurnIntoText(table, below), std::back_inserter(changed));
  std::ranges::copy(rest.TurnIntoText(table), std::back_inserter(changed));
  if (!summary.empty() && !tree_->ContainsNode(former))
    table->SetAttribute("Table", "Summary", PDFStringNew(summary.c_str()));
  NameSequences(document_, page_, changed);
}

ITagTree::Nodes CPDFOrder_LayoutOper::BuildCells(const std::vector<PlannedRow>& rows, const Node& table) {
  ITagTree::Nodes cells;
  Node group = table;
  for (const PlannedRow& row : rows) {
    if (group->GetType() != row.group) group = row.group.empty() ? table : Append(table, row.group);
    const Node rowElement = Append(group, u"TR");
    for (const PlannedCell& cell : row.cells) cells.push_back(BuildCell(cell, rowElement));
  }
  return cells;
}

TagNodeInsertPos CPDFOrder_LayoutOper::FindPlace(const Objects& objects, const Node& parent) {
  if (parent) return {parent, parent->GetLastChild(), nullptr};
  return OpenPlace(*tree_, objects.empty() ? FindEndOfPage(*tree_, pageIndex_)
                                           : FindPlaceForContent(*tree_, pageIndex_, objects, NewElement::kBlock));
}

ITagTree::Node CPDFOrder_LayoutOper::BuildCell(const PlannedCell& cell, const Node& row) {
  const auto& [type, rowSpan, columnSpan] = cell.shape;
  const Node element = Append(row, type);
  if (rowSpan > 1) element->SetAttribute("Table", "RowSpan", PDFNumberNewInteger(rowSpan));
  if (columnSpan > 1) element->SetAttribute("Table", "ColSpan", PDFNumberNewInteger(columnSpan));
  return element;
}

void CPDFOrder_LayoutOper::TagAnnotations(const PlannedCell& cell, const Node& element) {
  for (const ContentPiece& piece : cell.pieces)
    if (piece.annotation)
      tree_->AddContentItems({{piece.annotation, page_}}, Append(element, GetTypeOfAnnotation(piece.annotation)),
                             nullptr);
}

ITagTree::Node CPDFOrder_LayoutOper::Append(const Node& parent, const std::u16string& type) {
  return tree_->CreateNode({{parent, parent->GetLastChild(), PDFPageGetDict(page_)}, u"", type});
}

}  // namespace lumarch
