/*
 * Splits the rows of a table around a selection on a page, so that the chosen rows can become a
 * table of their own. The constructor of ChosenRows traces the pieces to their tags and sorts the
 * rows into those above, those chosen and those below; it leaves these lists empty when the
 * selection is no unbroken run of rows. The questions about heads, parts of rows and the rest of
 * the page are answered from these lists and the remembered references. PutRestBehind comes last,
 * once the new table stands in the tree, and uses PartTable to move the remaining rows behind it.
 */
#include "engine/order/chosen_rows.h"

#include <algorithm>
#include <functional>

#include "engine/content/marked_objects.h"
#include "engine/content/provider_proxy.h"
#include "engine/content/rects.h"
#include "engine/document/page_index.h"
#include "engine/order/bare_figures.h"
#include "engine/order/page_references.h"
#include "engine/order/table_rows.h"
#include "engine/order/text_cutter.h"
#include "engine/table/cell_element.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/table_rows.h"
#include "platform/interface/geometry.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;

/// With all that stands behind it. The last one comes first, as `MoveNodes` wants it.
Nodes GetFrom(const Node& first) {
  Nodes nodes;
  // Inserting at the front turns the order round: from the second of four rows on, the result is
  // the fourth, the third and the second. An empty start gives an empty list.
  for (Node node = first; node; node = GetNextSibling(node)) nodes.insert(nodes.begin(), node);
  return nodes;
}

/// Finds rows that say something which only the head of its column explains.
class HeadsOfTable {
 public:
  HeadsOfTable(CTagTree& tree, const Node& table, const Node& head)
      : columns_(FindColumnsOfCells(tree, table)), width_(CountColumns(table)) {
    // Head cells without content explain nothing and are not counted.
    for (const Node& cell : GetCells(head))
      if (HasContent(cell)) heads_.push_back(cell);
  }

  /// The first cell names the row, and what reaches over several heads has no other name.
  bool Explain(const Node& row) const {
    Nodes cells = GetCells(row);
    std::erase_if(cells, std::not_fn(HasContent));
    // The others of a printed form are to be filled in. Browsers leave them out.
    if (cells.size() == 1 && ReadSpan(*cells.front(), kColumnSpan) < width_) return true;
    // In a table of several columns the first filled cell is skipped as the name of the row. A
    // further one needs the head when it shares columns with fewer than two head cells. With heads
    // over columns 1 and 2, a cell over both of them counts two and does not need it.
    return std::any_of(cells.begin() + (width_ > 1 && !cells.empty()), cells.end(), [&](const Node& cell) {
      return std::ranges::count_if(heads_, [&](const Node& head) { return ShareColumn(cell, head); }) < 2;
    });
  }

 private:
  bool ShareColumn(const Node& a, const Node& b) const {
    // The ranges are half open. A cell in column 1 over two columns ends at 3, so it shares column
    // 2 but not column 3. Both cells must be in the map, as at() throws for others.
    const auto endOf = [this](const Node& cell) { return columns_.at(cell) + ReadSpan(*cell, kColumnSpan); };
    return columns_.at(a) < endOf(b) && columns_.at(b) < endOf(a);
  }

  const std::map<Node, int> columns_;
  /// In columns. With several, the first names its row.
  const int width_;
  Nodes heads_;
};

void AddContent(const Node& element, int pageIndex, const MarkedObjects& marked, ContentPieces& pieces) {
  // An annotation gives a piece with its rectangle, and marked content gives one for each of its
  // objects. The page index and the marked objects have to be of the same page.
  for (const Node& reference : CollectContentKids(element)) {
    if (reference->GetPageIndex() != pageIndex) continue;
    if (QPD_Dictionary* annotation = reference->GetReferencedObject())
      pieces.push_back({.rect = GetKidRect(StructNodeGetObjectRef(reference->GetHostNode())),
                        .annotation = annotation,
                        .matrix = {}});
    for (const PlacedObject& placed : marked.FindListed(StructNodeGetMCR(reference->GetHostNode())))
      pieces.push_back(MakePiece(placed.location, placed.matrix));
  }
}

/// Those that have some of the content, and their rows.
struct TouchedCells {
  explicit TouchedCells(const Nodes& references) {
    std::set<Node> tables;
    for (const Node& reference : references) {
      // References outside of cells are passed over, so they neither add a row nor make the table
      // ambiguous.
      const Node cell = FindCellAround(reference);
      if (!cell) continue;
      cells.insert(cell);
      rows.insert(cell->GetParentNode());
      tables.insert(FindTableOfRow(cell->GetParentNode()));
    }
    // Without a touched cell the table stays empty as well, so a table that is set means at least
    // one cell and one row.
    if (tables.size() == 1) table = *tables.begin();
  }

  /// Empty where they are in several.
  Node table;
  std::set<Node> cells, rows;
};

}  // namespace

Node PartTable(CTagTree& tree, const Node& first, const Node& anchor) {
  // Both are read before anything moves, as the row has another parent afterwards.
  const Node table = FindTableOfRow(first), group = first->GetParentNode();
  const Node rest = tree.CreateNode({{anchor->GetParentNode(), anchor, nullptr}, u"", table->GetType()});
  if (const std::u16string language = table->GetText(kStructLanguage); !language.empty())
    rest->SetText(kStructLanguage, language);
  if (group == table) {
    tree.MoveNodes(GetFrom(first), rest, nullptr);
    return rest;
  }
  // With rows in groups, the group is divided as well. Dividing at the second row of a body that
  // has a foot behind it leaves the first row in the old body; the new table gets a body of the
  // same type with the other rows, and then the foot.
  const Nodes groupsBelow = GetFrom(GetNextSibling(group));
  const Node restOfGroup = tree.CreateNode({{rest, nullptr, nullptr}, u"", group->GetType()});
  tree.MoveNodes(GetFrom(first), restOfGroup, nullptr);
  if (!groupsBelow.empty()) tree.MoveNodes(groupsBelow, rest, restOfGroup);
  // Nothing is left of the old group when the row was its first.
  tree.DeleteWhenEmpty(group);
  return rest;
}

ContentPieces CollectContent(CTagTree& tree, QPD_Page* page, const Node& element) {
  ContentPieces pieces;
  AddContent(element, GetIndexOfPage(tree.GetDocument(), PDFPageGetDict(page)), MarkedObjects(page), pieces);
  return pieces;
}

ContentPieces AddCutColumns(CTagTree& tree, QPD_Page* page, const ContentPieces& pieces) {
  const auto& [table, cells, rows] = TouchedCells(FindReferencesTo(tree, page, pieces));
  // A frame within one row, or over several tables, has no column to complete and keeps its
  // pieces.
  if (rows.size() < 2 || !table) return pieces;
  const std::map<Node, int> columns = FindColumnsOfCells(tree, table);
  std::set<int> chosen;
  // A cell over several columns chooses none, or it would draw in columns that the frame does not
  // run through.
  for (const Node& cell : cells)
    if (columns.contains(cell) && ReadSpan(*cell, kColumnSpan) == 1) chosen.insert(columns.at(cell));
  ContentPieces all = pieces;
  const MarkedObjects marked(page);
  const int pageIndex = GetIndexOfPage(tree.GetDocument(), PDFPageGetDict(page));
  // Only rows that the frame touches are completed, and cells that have some of the pieces stay as
  // they were chosen. If column 2 is touched in rows 1 and 3 and row 2 only in column 1, the cell
  // of column 2 in row 2 is added.
  for (const auto& [cell, column] : columns)
    if (chosen.contains(column) && rows.contains(cell->GetParentNode()) && !cells.contains(cell))
      AddContent(cell, pageIndex, marked, all);
  return all;
}

Node FindTableOver(CTagTree& tree, int pageIndex) {
  const CQPD_PageProxy before = GetProviderProxy()->GetPageProxy(tree.GetDocument(), pageIndex - 1);
  for (const Node& table : before.GetPage() ? tree.EnumPageNodes(before.GetPage()) : Nodes()) {
    if (!IsOfType(table, {u"Table"})) continue;
    const auto pages = table->GetPageIndexes();
    // The page indexes are in order, so the last one is the highest. For page index 4, a table on
    // 3 and 5 is found, while one on 3, 4 and 5 or one on 2 and 3 is not.
    if (!pages.contains(pageIndex) && pages.rbegin()->first > pageIndex) return table;
  }
  return nullptr;
}

ChosenRows::ChosenRows(CTagTree& tree, QPD_Page* page, const ContentPieces& pieces)
    : tree_(tree), page_(tree, page), pageIndex_(GetIndexOfPage(tree.GetDocument(), PDFPageGetDict(page))) {
  const Nodes nodes = FindReferencesTo(tree, page, pieces);
  // The references and the pictures beside the frame have to be there before IsWhole is asked
  // further down, as it reads both.
  references_ = {nodes.begin(), nodes.end()};
  const FloatRect area = GetBox(pieces);
  for (const auto& [figure, box] : BareFigures(tree, page).GetAll())
    if (const auto [x, y] = GetCentre(box); !FloatRectContainsPoint(area, x, y)) picturesBeside_.push_back(figure);
  std::set<Node> chosen, repeated;
  for (const Node& reference : nodes)
    if (const Node cell = FindCellAround(reference)) chosen.insert(cell->GetParentNode());
  std::ranges::copy_if(chosen, std::inserter(repeated, repeated.end()), IsRepeated);
  // Repeated rows are dropped when others are chosen too. A selection of nothing but repeated rows
  // keeps them.
  if (repeated.size() < chosen.size()) std::erase_if(chosen, [&](const Node& row) { return repeated.contains(row); });
  if (chosen.empty()) return;
  const Node table = FindTableOfRow(*chosen.begin());
  const Nodes rows = CollectRows(table);
  const auto isChosen = [&](const Node& row) { return chosen.contains(row); };
  const auto top = std::ranges::find_if(rows, isChosen);
  const auto below = std::find_if_not(top, rows.end(), isChosen);
  // The run from the first chosen row must have as many rows as were chosen. With rows 2, 3 and 5
  // it ends after two of three, so nothing is set. Chosen rows of another table fail the same way.
  if (below - top != std::ssize(chosen)) return;
  const auto isWhole = [this](const Node& row) { return IsWhole(row); };
  // A cell that reaches over several rows may be cut at either end.
  const auto first = std::find_if(top, below, isWhole);
  // One cut row is allowed at the top and one at the bottom, but at least one row must be whole.
  // If rows 2 to 4 are chosen and 2 and 4 are cut, row 2 goes to those above and rows 3 and 4 are
  // the chosen ones.
  if (first == below || first - top > 1 || !std::all_of(first, below - 1, isWhole)) return;

  table_ = table;
  above_.assign(rows.begin(), first);
  isCut_ = first != top;
  rows_.assign(first, below);
  below_.assign(below, rows.end());
}

bool ChosenRows::IsWhole(const Node& row) const {
  const auto isIn = [&](const Node& picture) { return IsWithin(picture, row); };
  // A picture without tagged content does not show up among the references, so one in the row that
  // lies outside the frame has to be asked for separately.
  return page_.ConsistsOf(row, references_) && std::ranges::none_of(picturesBeside_, isIn);
}

bool ChosenRows::TakeHeaders() const {
  Nodes upper = above_;
  std::ranges::copy(rows_, std::back_inserter(upper));
  const auto head = std::find_if(upper.rbegin(), upper.rend(), IsHeaderRow);
  if (head == upper.rend()) return false;
  const HeadsOfTable heads(tree_, table_, *head);
  // The nearest head in or above the chosen rows counts, and only for the rows before the next
  // head below, since the rows behind that one have a head of their own.
  return std::any_of(below_.begin(), std::ranges::find_if(below_, IsHeaderRow),
                     [&](const Node& row) { return heads.Explain(row); });
}

bool ChosenRows::NeedHeadAbove() const {
  auto [table, cells, touched] = TouchedCells({references_.begin(), references_.end()});
  if (!table) return false;
  if (!std::ranges::all_of(touched, IsRepeated)) std::erase_if(touched, IsRepeated);
  const Nodes rows = CollectRows(table);
  const auto first = std::ranges::find_if(rows, [&](const Node& row) { return touched.contains(row); });
  // The reversed search begins with the row right above the first touched one, so a touched row is
  // never taken for the head.
  const auto head = std::find_if(std::reverse_iterator(first), rows.rend(), IsHeaderRow);
  if (head == rows.rend() || IsHeaderRow(*first)) return false;
  const HeadsOfTable heads(tree_, table, *head);
  return std::ranges::any_of(touched, [&](const Node& row) { return !IsWhole(row) || heads.Explain(row); });
}

bool ChosenRows::AreInOneCell() const {
  return ArePartsOfRows() && TouchedCells({references_.begin(), references_.end()}).cells.size() == 1;
}

bool ChosenRows::ArePartsOfRows() const {
  const auto [table, cells, rows] = TouchedCells({references_.begin(), references_.end()});
  const auto isInTable = [&table = table](const Node& reference) { return IsWithin(reference, table); };
  const auto isWhole = [this](const Node& row) { return IsWhole(row); };
  // Whole rows alone give false, even when a row has just one cell. AreInOneCell depends on this.
  return table && std::ranges::all_of(references_, isInTable) && !std::ranges::all_of(rows, isWhole);
}

bool ChosenRows::HaveHeadAbove() const { return std::ranges::any_of(above_, IsHeaderRow); }

bool ChosenRows::AreHeads() const { return !rows_.empty() && std::ranges::all_of(rows_, IsHeaderRow); }

ContentPieces ChosenRows::FindOwnHead(QPD_Page* page) const {
  // One that is printed on each page is no row of the frame, nor does it become one with it.
  const auto isOwn = [](const Node& row) { return IsHeaderRow(row) && !IsRepeated(row); };
  // Another row above, or a head that rows below still need, leaves the result empty.
  if (TakeHeaders() || !std::ranges::all_of(above_, isOwn)) return {};
  ContentPieces pieces;
  const MarkedObjects marked(page);
  for (const Node& row : above_) AddContent(row, pageIndex_, marked, pieces);
  return pieces;
}

bool ChosenRows::StaysHere(const Node& row) const {
  if (IsRepeated(row)) return false;
  const Node kept = FindReference(row, [this](const Node& reference) {
    // Looks for something on this page that is read out and is not among the pieces. Repeated rows
    // never count as staying.
    return reference->GetPageIndex() == pageIndex_ && page_.IsHeard(reference) && !references_.contains(reference);
  });
  return kept != nullptr;
}

bool ChosenRows::BeginWithinGroup() const { return !rows_.empty() && IsSpannedFromAbove(rows_.front()->GetHostNode()); }

bool ChosenRows::ArePageOfTable() const {
  const auto staysHere = [this](const Node& row) { return StaysHere(row); };
  const auto isRowHere = [&](const Node& row) {
    // A head above may remain on the page. The cut row is the last of those above, and it counts
    // as a row even if it is a head, since a part of it was chosen.
    const bool isHead = IsHeaderRow(row) && !(isCut_ && row == above_.back());
    return !isHead && staysHere(row);
  };
  return above_.size() + below_.size() > 0 && std::ranges::none_of(above_, isRowHere) &&
         std::ranges::none_of(rows_, staysHere) && std::ranges::none_of(below_, staysHere);
}

void ChosenRows::FindRowsAround(const Node& table) {
  // Does nothing when the constructor has found rows already.
  if (table_ || !table || !IsOfType(table, {u"Table"})) return;
  const Nodes rows = CollectRows(table);
  const auto getPage = [](const Node& row) {
    const auto pages = row->GetPageIndexes();
    // A row without content gets -1 and so counts as earlier than this page.
    return pages.empty() ? -1 : pages.begin()->first;
  };
  const auto isEarlier = [&](const Node& row) { return !IsRepeated(row) && getPage(row) < pageIndex_; };
  const auto isLater = [&](const Node& row) { return !IsRepeated(row) && getPage(row) > pageIndex_; };
  const auto below = std::ranges::find_if(rows, isLater);
  if (below == rows.end() || std::ranges::any_of(rows, [this](const Node& row) { return StaysHere(row); })) return;
  table_ = table;
  // For page index 3, rows on pages 2, 2, 4 and 4 are divided after the second one. Without an
  // earlier row the list above stays empty, and PutRestBehind then has nothing to do.
  if (std::any_of(rows.begin(), below, isEarlier)) above_.assign(rows.begin(), below);
  below_.assign(below, rows.end());
}

Node ChosenRows::PutRestBehind(const Node& newTable) {
  // Rows that are still to be filled in may be in the new table by now.
  const auto isLeft = [this](const Node& row) { return tree_.ContainsNode(row) && IsWithin(row, table_); };
  // The test whether the tree still has the row comes first, because tagging may have removed it
  // altogether.
  std::erase_if(below_, std::not_fn(isLeft));
  if (above_.empty() || newTable->GetPrevSibling() != table_) return nullptr;
  // Lines that were not chosen may be left of the rows, and what the last one says on the next page.
  const auto left = std::ranges::find_if(rows_, isLeft);
  // A foot that is printed on each page stays with the rows of the others.
  if (left == rows_.end() && std::ranges::all_of(below_, IsRepeated)) return nullptr;
  const Node first = left == rows_.end() ? below_.front() : *left;
  return PartTable(tree_, first, newTable);
}

}  // namespace lumarch
