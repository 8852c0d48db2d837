/*
 * Builds the tags of a table from planned rows and moves the page content into them. BuildTable
 * cuts the texts, notes where the content stood, creates empty cells and only then fills them,
 * because the place, the former cells, their scopes and the old table's texts can be read only
 * while the old tags exist. Clean-up comes last: links are rescued, emptied elements go and
 * TableRest deals with what remains of the old table. Cells and shares are parallel lists, walked
 * in the order of GetGroups: a cell first, then its pictures.
 */
#include "engine/order/tables/table_tagger.h"

#include <algorithm>
#include <map>
#include <utility>

#include "engine/order/places/cell_contents.h"
#include "engine/order/places/structure_place.h"
#include "engine/order/tables/chosen_rows.h"
#include "engine/order/tables/table_rest.h"
#include "engine/order/tagging/emptied_elements.h"
#include "engine/order/tagging/link_tagger.h"
#include "engine/order/tagging/link_taker.h"
#include "engine/order/tagging/new_elements.h"
#include "engine/order/tagging/order_tagger.h"
#include "engine/table/cell_element.h"
#include "engine/table/table_editor.h"
#include "engine/tagtree/element_ids.h"
#include "engine/tagtree/element_kinds.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

/// Returns the content of each cell, followed by that of each of its pictures, in the order of the cells.
std::vector<const ContentPieces*> GetGroups(const std::vector<PlannedRow>& rows) {
  // The groups point into the rows, which must stay unchanged as long as the groups are used.
  std::vector<const ContentPieces*> groups;
  for (const PlannedRow& row : rows) {
    for (const PlannedCell& cell : row.cells) {
      groups.push_back(&cell.pieces);
      for (const ContentPieces& figure : cell.figures) groups.push_back(&figure);
    }
  }
  return groups;
}

/// Shares the objects out among the groups that they were taken from.
std::vector<WholeElements::Objects> ShareOut(const WholeElements::Objects& objects,
                                             const std::vector<const ContentPieces*>& groups) {
  std::vector<WholeElements::Objects> shares;
  auto next = objects.begin();
  for (const ContentPieces* group : groups) {
    const auto first = next;
    // Annotations have no object in the list, so they are not counted. Two texts with an
    // annotation, then one picture, split three objects into two and one. The objects must follow
    // the order of the groups, one for each piece without an annotation.
    next += std::ranges::count(*group, nullptr, &ContentPiece::annotation);
    shares.emplace_back(first, next);
  }
  return shares;
}

/// The title, summary and other texts of a table, for the one that takes its place.
class TableTexts {
 public:
  TableTexts() = default;
  // The texts are copied at once, because the table may be deleted before they are written to the
  // new one.
  explicit TableTexts(ITagTreeNode& table) : summary_(GetTableSummaryText(table)) {
    for (const uint32_t kind : {kStructTitle, kStructLanguage, kStructAlternateText})
      texts_[kind] = table.GetText(kind);
  }

  void WriteTo(ITagTreeNode& table) const {
    for (const auto& [kind, text] : texts_)
      if (!text.empty()) table.SetText(kind, text);
    // Empty texts are skipped, so the new table gets no blank entries.
    if (!summary_.empty()) table.SetAttribute(kTableOwner, "Summary", PDFStringNew(summary_.c_str()));
  }

 private:
  std::map<uint32_t, std::u16string> texts_;
  std::u16string summary_;
};

using CellPairs = std::vector<std::pair<ITagTree::Node, ITagTree::Node>>;

/// Finds the new cells that take the content of former ones. Returns each with its former cell.
CellPairs FindFormerCells(CTagTree& tree, const std::vector<PlannedRow>& rows, const ITagTree::Nodes& cells,
                          const std::vector<WholeElements::Objects>& shares) {
  CellPairs pairs;
  auto element = cells.begin();
  auto share = shares.begin();
  for (const PlannedRow& row : rows) {
    for (const PlannedCell& planned : row.cells) {
      const ITagTree::Node& cell = *element++;
      // This has to run before the content moves, while it still leads to its old cell. A new cell
      // without a former one gets no pair.
      if (const ITagTree::Node former = FindCellOf(tree, *share)) pairs.emplace_back(cell, former);
      // Steps over the cell's own share and one for each picture: a cell with two pictures moves
      // on by three.
      share += 1 + std::ssize(planned.figures);
    }
  }
  return pairs;
}

/// Returns the scopes that headers had before. None when other cells are headers now, because the old scopes would be
/// wrong.
std::vector<std::pair<ITagTree::Node, std::string>> FindFormerScopes(const CellPairs& formerCells) {
  std::vector<std::pair<ITagTree::Node, std::string>> said;
  for (const auto& [cell, former] : formerCells) {
    // A single cell whose type has changed discards all scopes, including those found so far.
    if (GetCellType(*cell) != GetCellType(*former)) return {};
    if (const std::string scope = ReadScope(*former); !scope.empty()) said.emplace_back(cell, scope);
  }
  return said;
}

/// Gives new headers the IDs of the former ones, by which cells on other pages name them.
void TakeHeaderIds(const CellPairs& formerCells) {
  for (const auto& [cell, former] : formerCells)
    if (GetCellType(*cell) == kHeaderCell && GetCellType(*former) == kHeaderCell) MoveId(*former, *cell);
}

}  // namespace

void CPDFOrder_LayoutOper::TagRegionFromLayout(const FramedTable& framed, const Node& parent) {
  // The table comes first, because the caption is placed beside it afterwards.
  const Node table = BuildTable(framed, parent);
  if (framed.caption.empty()) return;
  OrderTagger tagger(page_, nullptr);
  tagger.TagItemsAsType(framed.caption, kTagAsCaption);
  if (!tagger.GetTagged().empty()) PutBeside(table, tagger.GetTagged().back(), framed.isCaptionAbove);
}

void CPDFOrder_LayoutOper::PutBeside(const Node& table, const Node& caption, bool isAbove) {
  // A caption that is in its place already is not moved.
  if (caption == (isAbove ? table->GetPrevSibling() : GetNextSibling(table))) return;
  // The parent is noted before the move, as it may be left empty by it.
  const Node former = caption->GetParentNode();
  tree_.MoveNode(caption, table->GetParentNode(), isAbove ? table->GetPrevSibling() : table);
  tree_.DeleteWhenEmpty(former);
}

ITagTree::Node CPDFOrder_LayoutOper::BuildTable(const FramedTable& framed, const Node& parent) {
  const std::vector<PlannedRow>& rows = framed.rows;
  // Elements have to be watched before anything leaves them.
  EmptiedElements emptied(page_);
  // The texts are cut once for all cells.
  ContentPieces content;
  const std::vector<const ContentPieces*> groups = GetGroups(rows);
  // Annotations can't be cut like texts, so they are only watched here and get their tags in
  // TagAnnotations.
  for (const ContentPieces* group : groups)
    for (const ContentPiece& piece : *group)
      piece.annotation ? emptied.Watch(piece.annotation) : content.push_back(piece);
  ChosenRows inTable(page_, content);
  const Objects objects = MakeOwnSequences(page_, content);
  emptied.Watch(objects);
  const std::vector<Objects> shares = ShareOut(objects, groups);
  WholeElements whole(page_, shares);

  // The old tags are looked up after the cutting, by the objects that came out of it, and before
  // these are tagged anew.
  const ITagTree::Nodes references = tree_.GetNodesOfContentItem(objects);
  TableRest rest(page_, references);
  // The first reference alone decides which table or list is the former one.
  const Node former = references.empty() ? nullptr : FindTableOrList(references.front());
  const TableTexts texts = former ? TableTexts(*former) : TableTexts();
  const TagNodeInsertPos place = FindPlace(objects, parent);
  const Node table = tree_.CreateNode({{place.parent, place.anchor, PDFPageGetDict(page_)}, u"", u"Table"});
  const ITagTree::Nodes cells = BuildCells(rows, table);
  const auto formerCells = FindFormerCells(tree_, rows, cells, shares);
  // The scopes are read here, while the former cells still exist.
  const auto scopes = FindFormerScopes(formerCells);
  // Only a table that goes on across pages has cells elsewhere that name its headers.
  if (framed.isPageOfTable) TakeHeaderIds(formerCells);
  {
    ContentTagger tagger(tree_);
    auto element = cells.begin();
    auto share = shares.begin();
    for (const PlannedRow& row : rows) {
      for (const PlannedCell& cell : row.cells) {
        // The share moves on with each cell and each picture, but the cell only once, so both stay
        // in step with GetGroups.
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
    // The content is moved in one go, after all cells and pictures have been given theirs.
    tagger.MoveTogether();
  }
  OrderTagger(page_, nullptr).PutBesideTexts(framed.fields);
  // The scopes are written last, because an empty cell doesn't count as data.
  StructElementWriteScopes(StructNodeGetElement(table->GetHostNode()));
  // The former scopes come after the computed ones and replace them where a header had one.
  for (const auto& [header, scope] : scopes) header->SetAttribute(kTableOwner, "Scope", PDFNameNew(scope.c_str()));
  // The last cell is asked for, so the plan must have at least one cell.
  TakeLinks(page_, cells.back(), framed.links);
  // The links without text are collected before the emptied elements go.
  TakeLinks(page_, cells.back(), emptied.FindLinksWithoutText());
  emptied.Delete();
  ITagTree::Nodes changed = cells;
  // Old rows that were split off below the new table are checked first, as a table of their own;
  // the old table follows.
  if (const Node below = inTable.PutRestBehind(table))
    std::ranges::copy(rest.TurnIntoText(table, below), std::back_inserter(changed));
  std::ranges::copy(rest.TurnIntoText(table), std::back_inserter(changed));
  // If the old table still exists, it keeps its title and summary. Only when it is gone does the
  // new one take its place.
  if (former && !tree_.ContainsNode(former)) texts.WriteTo(*table);
  NameSequences(tree_.GetDocument(), page_, changed);
  return table;
}

ITagTree::Nodes CPDFOrder_LayoutOper::BuildCells(const std::vector<PlannedRow>& rows, const Node& table) {
  ITagTree::Nodes cells;
  Node group = table;
  for (const PlannedRow& row : rows) {
    // Neighbouring rows of the same group share one element. THead, TBody, TBody give one head and
    // one body, and a row without a group after them goes into the table itself. A group that
    // comes back later gets a new element.
    if (group->GetType() != row.group) group = row.group.empty() ? table : Append(table, row.group);
    const Node rowElement = Append(group, u"TR");
    // The cells come out as one flat list, row by row, which the callers walk in parallel with the
    // plan.
    for (const PlannedCell& cell : row.cells) cells.push_back(BuildCell(cell, rowElement));
  }
  return cells;
}

TagNodeInsertPos CPDFOrder_LayoutOper::FindPlace(const Objects& objects, const Node& parent) {
  // A given parent settles the place: the table becomes its last kid.
  if (parent) return {parent, parent->GetLastChild(), nullptr};
  return OpenPlace(tree_,
                   objects.empty() ? FindEndOfPage(page_) : FindPlaceForContent(page_, objects, NewElement::kBlock));
}

ITagTree::Node CPDFOrder_LayoutOper::BuildCell(const PlannedCell& cell, const Node& row) {
  const auto& [type, rowSpan, columnSpan] = cell.shape;
  const Node element = Append(row, type);
  // A span of 1 is the default in PDF and is not written.
  if (rowSpan > 1) element->SetAttribute("Table", "RowSpan", PDFNumberNewInteger(rowSpan));
  if (columnSpan > 1) element->SetAttribute("Table", "ColSpan", PDFNumberNewInteger(columnSpan));
  return element;
}

void CPDFOrder_LayoutOper::TagAnnotations(const PlannedCell& cell, const Node& element) {
  for (const ContentPiece& piece : cell.pieces)
    if (piece.annotation)
      tree_.AddContentItems({{piece.annotation, page_}}, Append(element, GetTypeOfAnnotation(piece.annotation)),
                            nullptr);
}

ITagTree::Node CPDFOrder_LayoutOper::Append(const Node& parent, const std::u16string& type) {
  // New kids go to the end, so elements have to be appended in reading order.
  return tree_.CreateNode({{parent, parent->GetLastChild(), PDFPageGetDict(page_)}, u"", type});
}

}  // namespace lumarch
