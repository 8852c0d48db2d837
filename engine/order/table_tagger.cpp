#include "engine/order/table_tagger.h"

#include <algorithm>

#include "engine/order/emptied_elements.h"
#include "engine/order/order_tagger.h"
#include "engine/order/piece_order.h"
#include "engine/order/structure_place.h"
#include "engine/order/text_cutter.h"
#include "engine/table/table_editor.h"
#include "engine/tagtree/element_kinds.h"
#include "platform/interface/geometry.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

/// The objects of each cell, in the order of the cells.
std::vector<WholeElements::Objects> ShareOut(const WholeElements::Objects& objects,
                                             const std::vector<PlannedRow>& rows) {
  std::vector<WholeElements::Objects> byCell;
  auto next = objects.begin();
  for (const PlannedRow& row : rows) {
    for (const PlannedCell& cell : row.cells) {
      const auto first = next;
      next += std::ranges::count(cell.pieces, nullptr, &ContentPiece::annotation);
      byCell.emplace_back(first, next);
    }
  }
  return byCell;
}

}  // namespace

bool CPDFOrder_LayoutOper::TagRegionFromLayout(const ContentPieces& pieces, const Node& parent) {
  ContentPieces chosen = SortByContent(page_, pieces);
  SeparatePathObjects(chosen);
  std::vector<QPD_Dictionary*> links;
  for (const ContentPiece& piece : pieces) {
    if (!piece.annotation) continue;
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
  tree_ = GetStructureForTagging(document_);
  if (tree_) BuildTable(CollectRegionContent(chosen, *recognized), links, parent);
  return tree_ != nullptr;
}

void CPDFOrder_LayoutOper::BuildTable(const std::vector<PlannedRow>& rows, const std::vector<QPD_Dictionary*>& links,
                                      const Node& parent) {
  EmptiedElements emptied(*tree_, page_);
  // Texts are cut once for all cells.
  ContentPieces content;
  for (const PlannedRow& row : rows) {
    for (const PlannedCell& cell : row.cells) {
      for (const ContentPiece& piece : cell.pieces)
        piece.annotation ? emptied.Watch(piece.annotation) : content.push_back(piece);
    }
  }
  const Objects objects = SplitTextObjects(document_, page_, content);
  emptied.Watch(objects);
  const std::vector<Objects> byCell = ShareOut(objects, rows);
  WholeElements whole(*tree_, page_, byCell);

  const ITagTree::Nodes references = tree_->GetNodesOfContentItem(objects);
  const Node former = references.empty() ? nullptr : FindTableOrList(references.front());
  const std::u16string summary = former ? GetTableSummaryText(*former) : std::u16string();
  const TagNodeInsertPos place = FindPlace(objects, parent);
  const Node table = tree_->CreateNode({{place.parent, place.anchor, PDFPageGetDict(page_)}, u"", u"Table"});
  Node group = table;
  ITagTree::Nodes cells;
  for (const PlannedRow& row : rows) {
    if (group->GetType() != row.group) group = row.group.empty() ? table : Append(table, row.group);
    const Node rowElement = Append(group, u"TR");
    for (const PlannedCell& cell : row.cells) {
      const Node element = BuildCell(cell, rowElement);
      whole.TagInto(element, byCell[cells.size()]);
      TagAnnotations(cell, element);
      cells.push_back(element);
    }
  }
  for (QPD_Dictionary* link : links) whole.TakeAnnotation(cells.back(), link);
  for (QPD_Dictionary* link : emptied.FindLinksWithoutText()) whole.TakeAnnotation(cells.back(), link);
  emptied.Delete();
  if (!summary.empty() && !tree_->ContainsNode(former))
    table->SetAttribute("Table", "Summary", PDFStringNew(summary.c_str()));
  NameSequences(document_, page_, cells);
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
