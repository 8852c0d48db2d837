/*
 * Turns a framed region of a page into a tagged table, or puts chosen rows back into the table
 * around them. A plan of rows and cells comes first; BuildTable then makes the elements, moves the
 * content out of its former tags and clears up what is left of those. Scopes, IDs and texts of the
 * old table must be read before the content moves, since the old cells are found through it. The
 * methods share tree_, which both entry points set before they call the others.
 */
#include "engine/order/table_tagger.h"

#include <algorithm>
#include <map>
#include <ranges>
#include <utility>

#include "engine/content/rects.h"
#include "engine/order/annotation_tagger.h"
#include "engine/order/chosen_rows.h"
#include "engine/order/emptied_elements.h"
#include "engine/order/field_place.h"
#include "engine/order/former_cells.h"
#include "engine/order/former_places.h"
#include "engine/order/free_rows.h"
#include "engine/order/heads_beside.h"
#include "engine/order/known_rows.h"
#include "engine/order/link_tagger.h"
#include "engine/order/link_taker.h"
#include "engine/order/order_tagger.h"
#include "engine/order/page_references.h"
#include "engine/order/planned_columns.h"
#include "engine/order/printed_fields.h"
#include "engine/order/returned_rows.h"
#include "engine/order/structure_place.h"
#include "engine/order/table_place.h"
#include "engine/order/table_rest.h"
#include "engine/order/table_rows.h"
#include "engine/order/text_parter.h"
#include "engine/order/whole_elements.h"
#include "engine/table/cell_element.h"
#include "engine/table/table_editor.h"
#include "engine/tagtree/element_ids.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/places_behind.h"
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

/// What is said of a table, and of the one that takes its place.
class TableTexts {
 public:
  TableTexts() = default;
  explicit TableTexts(ITagTreeNode& table) : summary_(GetTableSummaryText(table)) {
    for (const uint32_t kind : {kStructTitle, kStructLanguage, kStructAlternateText})
      texts_[kind] = table.GetText(kind);
  }

  void WriteTo(ITagTreeNode& table) const {
    for (const auto& [kind, text] : texts_)
      if (!text.empty()) table.SetText(kind, text);
    if (!summary_.empty()) table.SetAttribute(kTableOwner, "Summary", PDFStringNew(summary_.c_str()));
  }

 private:
  std::map<uint32_t, std::u16string> texts_;
  std::u16string summary_;
};

/// Browsers have a table in a figure with its caption. One with a text of its own would silence the new table.
ITagTree::Node FindTableInFigure(CTagTree& tree, const WholeElements::Objects& objects) {
  const ITagTree::Nodes references = tree.GetNodesOfContentItem(objects);
  const auto table = references.empty() ? nullptr : FindAround(references.front(), {u"Table"});
  const auto figure = table ? FindAround(table, {u"Figure"}) : nullptr;
  const bool isHeard =
      figure && figure->GetText(kStructAlternateText).empty() && figure->GetText(kStructActualText).empty();
  return isHeard ? table : nullptr;
}

using CellPairs = std::vector<std::pair<ITagTree::Node, ITagTree::Node>>;

/// Each new cell that takes the content of a former one, with that.
CellPairs FindFormerCells(CTagTree& tree, const std::vector<PlannedRow>& rows, const ITagTree::Nodes& cells,
                          const std::vector<WholeElements::Objects>& shares) {
  CellPairs pairs;
  auto element = cells.begin();
  auto share = shares.begin();
  for (const PlannedRow& row : rows) {
    for (const PlannedCell& planned : row.cells) {
      const ITagTree::Node& cell = *element++;
      if (const ITagTree::Node former = FindCellOf(tree, *share)) pairs.emplace_back(cell, former);
      // Skips the shares of the pictures too: a cell with two figures moves on by three.
      share += 1 + std::ssize(planned.figures);
    }
  }
  return pairs;
}

/// As long as the same cells are headers, they head what somebody, or a program, has said before.
std::vector<std::pair<ITagTree::Node, std::string>> FindFormerScopes(const CellPairs& formerCells) {
  std::vector<std::pair<ITagTree::Node, std::string>> said;
  for (const auto& [cell, former] : formerCells) {
    if (GetCellType(*cell) != GetCellType(*former)) return {};
    if (const std::string scope = ReadScope(*former); !scope.empty()) said.emplace_back(cell, scope);
  }
  return said;
}

/// The IDs of header cells, and which of them each cell names.
void TakeHeaderIds(const CellPairs& formerCells) {
  for (const auto& [cell, former] : formerCells) {
    if (GetCellType(*cell) == kHeaderCell && GetCellType(*former) == kHeaderCell) MoveId(*former, *cell);
    if (const std::vector<std::string> ids = ReadHeaderIds(*former); !ids.empty()) WriteHeaderIds(*cell, ids);
  }
}

/// Those of the headers in a row, by cell. Empty ones say nothing.
void WriteScopes(const ITagTree::Node& row, const std::vector<std::string>& scopes) {
  const ITagTree::Nodes cells = GetCells(row);
  for (size_t i = 0; i < std::min(cells.size(), scopes.size()); ++i)
    if (GetCellType(*cells[i]) == kHeaderCell && !scopes[i].empty())
      cells[i]->SetAttribute(kTableOwner, "Scope", PDFNameNew(scopes[i].c_str()));
}

}  // namespace

// False means that nothing was planned, that there is no structure to tag in, or that no element
// came out of it.
bool CPDFOrder_LayoutOper::TagRegionFromLayout(const ContentPieces& pieces, const Node& parent) {
  const std::optional<FramedTable> framed = PlanFramedTable(document_, page_, pieces);
  if (!framed) return false;
  // Counts as done although nothing is tagged; the structure is not even fetched.
  if (framed->isColumn) return true;
  tree_ = GetStructureForTagging(document_);
  if (!tree_) return false;
  // With a given parent a new table is built there in any case. Otherwise a table that is already
  // tagged the same way is kept, and only its row names are brought up to date.
  Node table = parent ? nullptr : FindSameTable(*tree_, page_, framed->rows, pieces);
  if (table) {
    NameRows(framed->rows);
  } else {
    table = framed->picture.empty() ? BuildTable(*framed, parent) : TagPicture(framed->picture, parent);
  }
  if (!table) return false;
  // The last one stands next to the table.
  TagBeside(table, framed->notes.above, kTagAsParagraph, /*isAbove=*/true);
  TagBeside(table, framed->notes.below, kTagAsParagraph, /*isAbove=*/false);
  // Comes after the notes since each call puts its element right next to the table. A caption
  // above gives note, caption, table; one below gives table, caption, note.
  TagBeside(table, framed->caption, kTagAsCaption, framed->isCaptionAbove);
  // The other pages of a table stay with it.
  if (!framed->isPageOfTable) PutBehindCaption(table, pieces);
  return true;
}

// Everything that can refuse stands before tree_ is set, and nothing is built until then. False
// leaves it to the caller to tag the pieces in another way.
bool CPDFOrder_LayoutOper::ReturnRows(const ContentPieces& pieces, uint32_t type) {
  const auto known = FindTagTree(document_);
  // Cells of a table that is no more are no rows of the one beside it.
  const auto wasInCell = [&](const ContentPiece& piece) { return WasInCell(*known, page_, piece); };
  // The order matters: wasInCell uses the tree, so the check for a missing one must come first.
  if (!known || std::ranges::any_of(pieces, wasInCell)) return false;
  const auto around = FindRowsAround(*known, page_, pieces);
  const TagNodeInsertPos place =
      type == kTagAsParagraph && around.areAtEnd ? TagNodeInsertPos() : FindPlaceOfRow(around);
  std::optional<FramedTable> framed = place.parent ? PlanFramedTable(document_, page_, pieces) : std::nullopt;
  if (!framed || framed->rows.empty()) return false;
  // A place with a parent means that there is a row on at least one side. The one below is
  // preferred, as its cells also give the scopes.
  const Node rowBeside = around.below ? around.below : around.above;
  const HeadsBeside heads(*known, page_, FindTableOfRow(rowBeside), pieces);
  // Several rows that start with a head, behind the last row of a table, are a table of their own
  // and are not added to this one.
  const bool isNextTable = around.areAtEnd && !around.below && framed->rows.size() > 1 && IsHead(framed->rows.front());
  if (isNextTable || !TakeColumnsAround(*known, page_, around, framed->rows)) return false;
  // With a row above them the pieces are in the middle or at the end, so none of them can be the
  // head.
  const auto isHead = [&](const PlannedRow& row) { return !around.above && heads.Contain(row); };
  const auto firstData = std::ranges::find_if_not(framed->rows, isHead);
  const auto headRows = std::ranges::subrange(framed->rows.begin(), firstData);
  for (PlannedRow& row : headRows)
    for (PlannedCell& cell : row.cells) cell.shape.type = u"TH";
  tree_ = known;
  // The table only serves to build the rows. They are moved out one behind the other, and the
  // empty shell is deleted.
  const Node table = BuildTable(*framed, nullptr);
  std::vector<std::string> scopes;
  for (const Node& cell : GetCells(rowBeside)) scopes.push_back(ReadScope(*cell));
  Node last = place.anchor;
  for (size_t i = 0; const Node& row : CollectRows(table)) {
    // With one head row and the scopes "Row" and "" beside it, the header cells of the first row
    // get "Column"; in later rows a header in the first cell gets "Row" and the second cell gets
    // nothing.
    WriteScopes(row, i++ < headRows.size() ? std::vector<std::string>(scopes.size(), "Column") : scopes);
    tree_->MoveNode(row, place.parent, last);
    last = row;
  }
  tree_->DeleteWhenEmpty(table);
  return true;
}

// Turns data cells of a kept table into row headers where the plan has headers outside of the
// head. A single row is left alone, and so are cells that are headers already, with the scope that
// they have.
void CPDFOrder_LayoutOper::NameRows(const std::vector<PlannedRow>& rows) {
  ITagTree::Nodes names;
  for (const PlannedRow& row : rows) {
    if (rows.size() == 1 || IsHead(row)) continue;
    for (const PlannedCell& cell : row.cells)
      if (const Node known = cell.shape.type == u"TH" ? FindFormerCell(*tree_, page_, cell) : nullptr;
          known && GetCellType(*known) != kHeaderCell)
        names.push_back(known);
  }
  for (const Node& name : names) {
    name->SetType(u"TH");
    name->SetAttribute(kTableOwner, "Scope", PDFNameNew("Row"));
  }
  NameSequences(document_, page_, names);
}

// Empty when nothing was tagged, which makes TagRegionFromLayout fail.
ITagTree::Node CPDFOrder_LayoutOper::TagPicture(const ContentPieces& picture, const Node& parent) {
  OrderTagger tagger(*tree_, page_, pageIndex_, parent);
  tagger.TagItemsAsType(picture, kTagAsFigure);
  return tagger.GetTagged().empty() ? nullptr : tagger.GetTagged().back();
}

void CPDFOrder_LayoutOper::TagBeside(const Node& table, const ContentPieces& pieces, uint32_t type, bool isAbove) {
  if (pieces.empty()) return;
  OrderTagger tagger(*tree_, page_, pageIndex_, nullptr);
  tagger.TagItemsAsType(pieces, type);
  // If tagging gave several elements, only the last is moved to the table.
  if (!tagger.GetTagged().empty()) PutBeside(table, tagger.GetTagged().back(), isAbove);
}

void CPDFOrder_LayoutOper::PutBeside(const Node& table, const Node& caption, bool isAbove) {
  if (caption == (isAbove ? table->GetPrevSibling() : GetNextSibling(table))) return;
  // Must be read before the move, for afterwards the parent is the new one.
  const Node former = caption->GetParentNode();
  tree_->MoveNode(caption, table->GetParentNode(), isAbove ? table->GetPrevSibling() : table);
  tree_->DeleteWhenEmpty(former);
}

// Looks back past elements that stand wholly to the left or right of the table. With a table from
// 200 to 500, one from 50 to 190 is passed and one from 150 to 250 ends the search. The table
// moves only if at least one element was passed and the search ends at a caption with content from
// the frame.
void CPDFOrder_LayoutOper::PutBehindCaption(const Node& table, const ContentPieces& framed) {
  const auto measure = [this](const Node& node) { return Unite(node->GetPageIndexes()[pageIndex_]); };
  const FloatRect box = measure(table);
  const auto isBeside = [&](const FloatRect& other) {
    return HasExtent(other) && (other.right <= box.left || other.left >= box.right);
  };
  Node before = table->GetPrevSibling();
  while (before && isBeside(measure(before))) before = before->GetPrevSibling();
  if (!before || before == table->GetPrevSibling() || !IsOfType(before, {u"Caption"})) return;
  const ITagTree::Nodes references = FindReferencesTo(*tree_, page_, framed);
  const auto isFramed = [&](const Node& one) { return std::ranges::count(references, one) > 0; };
  if (FindReference(before, isFramed)) tree_->MoveNode(table, table->GetParentNode(), before);
}

// The steps depend on their order: read the old structure, create the cells, move the content,
// then deal with the remains. The result stays valid when a former table is joined, since that
// one's rows go into the new table.
ITagTree::Node CPDFOrder_LayoutOper::BuildTable(const FramedTable& framed, const Node& parent) {
  std::vector<PlannedRow> rows = framed.rows;
  // Before the groups are made, as these point into the rows.
  AddPrintedFields(*tree_, page_, rows);
  EmptiedElements emptied(*tree_, page_);
  ContentPieces content, annotations;
  const std::vector<const ContentPieces*> groups = GetGroups(rows);
  for (const ContentPieces* group : groups) std::ranges::copy(*group, std::back_inserter(content));
  ChosenRows inTable(*tree_, page_, content);
  const auto isAnnotation = [](const ContentPiece& piece) { return piece.annotation != nullptr; };
  std::ranges::copy_if(content, std::back_inserter(annotations), isAnnotation);
  // Leaves just the pieces that get objects, still in the order of the groups, as ShareOut needs
  // them. Annotations are tagged cell by cell instead.
  std::erase_if(content, isAnnotation);
  for (const ContentPiece& piece : annotations) emptied.Watch(piece.annotation);
  FormerPlace formerPlace(*tree_, page_, pageIndex_, content);
  // Texts are cut once for all cells.
  const Objects objects = MakeOwnSequences(*tree_, page_, content);
  emptied.Watch(objects);
  const std::vector<Objects> shares = ShareOut(objects, groups);
  // For a further page of a table: the table that it continues. A given parent takes precedence.
  const Node over = framed.isPageOfTable && !parent ? FindTableOver(*tree_, pageIndex_) : nullptr;
  TagNodeInsertPos place = parent            ? GetEnd(parent)
                           : over            ? TagNodeInsertPos{over->GetParentNode(), over, nullptr}
                           : objects.empty() ? TagNodeInsertPos()
                                             : formerPlace.Open(u"Table", objects.front());
  if (!place.parent) place = FindPlace(objects, rows);
  // A part of a cell may have been all that it says on the page.
  if (const Node table = inTable.GetTable(); table && IsWithin(place.parent, table))
    place = {table->GetParentNode(), table, nullptr};
  WholeElements whole(*tree_, page_, shares);

  ITagTree::Nodes references = tree_->GetNodesOfContentItem(objects);
  std::ranges::copy(FindReferencesTo(*tree_, page_, annotations), std::back_inserter(references));
  // Finds the former rows and cells through the references, so it must be made before the content
  // moves.
  TableRest rest(*tree_, page_, references, over);
  const FreeRows freeRows(*tree_, PageReferences(*tree_, page_), references);
  const Node former = references.empty() ? nullptr : FindTableOrList(references.front());
  // Read now, as the old table may be gone by the time they are written.
  const TableTexts texts = former ? TableTexts(*former) : TableTexts();
  const Node table = tree_->CreateNode({{place.parent, place.anchor, PDFPageGetDict(page_)}, u"", u"Table"});
  const ITagTree::Nodes cells = BuildCells(rows, table);
  const auto formerCells = FindFormerCells(*tree_, rows, cells, shares);
  const auto scopes = FindFormerScopes(formerCells);
  TakeHeaderIds(formerCells);
  {
    ContentTagger tagger(*tree_);
    // Both iterators run in step with the plan: one element for each cell, one share for its text
    // and one for each figure. Skipping any would put content into the wrong cell.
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
  freeRows.PutInto(table, formerCells);
  // Only a former cell that has lost all its content gives away what is spoken for it. That can be
  // told only after the move.
  for (const auto& [cell, formerCell] : formerCells)
    if (!HasContent(formerCell)) TakeWhatIsSpoken(tree_->GetDocument(), *cell, *formerCell);
  // An empty cell is no data, so the cells must have their content.
  StructElementWriteScopes(StructNodeGetElement(table->GetHostNode()));
  // After the general scopes, so that those said before win over them.
  for (const auto& [header, scope] : scopes) header->SetAttribute(kTableOwner, "Scope", PDFNameNew(scope.c_str()));
  TakeLinks(*tree_, page_, cells.back(), framed.links);
  // The links are looked for before Delete, while the emptied elements are still there. Those
  // without a cell of their own go to the last one, so the plan needs at least one cell.
  TakeLinks(*tree_, page_, cells.back(), emptied.FindLinksWithoutText());
  emptied.Delete();
  PutFieldsBesideTexts(rows);
  ITagTree::Nodes changed = cells;
  inTable.FindRowsAround(table->GetPrevSibling());
  // What is left of the old table below the new one is handled apart from the part above. Either
  // may be joined, stay a table or become paragraphs, and the paragraphs need names like the
  // cells.
  if (const Node below = inTable.PutRestBehind(table))
    std::ranges::copy(rest.TurnIntoText(table, below), std::back_inserter(changed));
  // Without a table here, TurnIntoText falls back on the one that rest knows: that of the first
  // former row, or else the one that this page continues.
  std::ranges::copy(rest.TurnIntoText(table, inTable.GetTable()), std::back_inserter(changed));
  // A former table that is still there keeps its texts for itself.
  if (former && !tree_->ContainsNode(former)) texts.WriteTo(*table);
  NameSequences(document_, page_, changed);
  return table;
}

// Returns the cells in one flat list in the order of the plan, which the callers pair with the
// shares. THead, TBody, TBody gives two groups; a type that returns after another one opens a new
// group.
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

// Without objects there is nothing to take a place from, so the table goes to the end of the page.
// A table in a figure is followed directly, which keeps the new one in that figure.
TagNodeInsertPos CPDFOrder_LayoutOper::FindPlace(const Objects& objects, const std::vector<PlannedRow>& rows) {
  if (objects.empty()) return OpenPlace(*tree_, FindEndOfPage(*tree_, pageIndex_));
  if (const Node former = FindTableInFigure(*tree_, objects)) return {former->GetParentNode(), former, nullptr};
  FloatRect box;
  for (const PlannedRow& row : rows) box = FloatRectUnion(box, row.rect);
  const TagNodeInsertPos place = FindPlaceForContent(*tree_, pageIndex_, objects, NewElement::kBlock);
  return OpenTextAround(*tree_, OpenPlace(*tree_, place), objects, box);
}

ITagTree::Node CPDFOrder_LayoutOper::BuildCell(const PlannedCell& cell, const Node& row) {
  const auto& [type, rowSpan, columnSpan] = cell.shape;
  const Node element = Append(row, type);
  // A span of 1 is the default in PDF and is not written.
  if (rowSpan > 1) element->SetAttribute("Table", "RowSpan", PDFNumberNewInteger(rowSpan));
  if (columnSpan > 1) element->SetAttribute("Table", "ColSpan", PDFNumberNewInteger(columnSpan));
  return element;
}

// Each annotation goes behind the last child of the moment, so they keep the order of the pieces.
void CPDFOrder_LayoutOper::TagAnnotations(const PlannedCell& cell, const Node& element) {
  AnnotationTagger tagger(*tree_, page_, pageIndex_);
  for (const ContentPiece& piece : cell.pieces)
    if (piece.annotation) tagger.PutAt({element, element->GetLastChild(), nullptr}, piece.annotation);
}

// Covers only fields whose cell also has text: one beside a label is passed on, one alone in its
// cell is not.
void CPDFOrder_LayoutOper::PutFieldsBesideTexts(const std::vector<PlannedRow>& rows) {
  std::vector<QPD_Dictionary*> fields;
  for (const PlannedRow& row : rows)
    for (const PlannedCell& cell : row.cells)
      for (const ContentPiece& piece : cell.pieces)
        if (IsWidgetAnnotation(piece.annotation) && std::ranges::any_of(cell.pieces, &ContentPiece::IsText))
          fields.push_back(piece.annotation);
  // Needs the namespace, as the method of the same name would hide the function.
  lumarch::PutFieldsBesideTexts(*tree_, page_, fields);
}

// Takes the last child anew at each call, so that repeated calls keep their order.
ITagTree::Node CPDFOrder_LayoutOper::Append(const Node& parent, const std::u16string& type) {
  return tree_->CreateNode({{parent, parent->GetLastChild(), PDFPageGetDict(page_)}, u"", type});
}

}  // namespace lumarch
