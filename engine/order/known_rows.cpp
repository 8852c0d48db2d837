/*
 * Compares the rows planned for a page with the cells that the structure already has around the
 * same content. `KnownCells` looks up the tagged cell around every piece and cross-indexes planned
 * cells and rows with tagged ones. Both public functions build it first and go on only when all
 * pieces stand in one table. `KeepKnownRows` then replaces a plan that mixes the tagged rows,
 * while `FindSameTable` checks that plan and table agree row by row and that the plan leaves
 * nothing out.
 */
#include "engine/order/known_rows.h"

#include <algorithm>
#include <map>
#include <set>

#include "engine/content/rects.h"
#include "engine/document/page_index.h"
#include "engine/order/framed_table.h"
#include "engine/order/page_references.h"
#include "engine/order/table_rows.h"
#include "engine/order/text_cutter.h"
#include "engine/table/cell_element.h"
#include "engine/tagtree/element_kinds.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;

/// Where each piece of the recognised cells stands now.
class KnownCells {
 public:
  // The maps keep the addresses of these rows and cells, so the vector must not change while they
  // are still asked.
  KnownCells(CTagTree& tree, QPD_Page* page, const std::vector<PlannedRow>& rows) {
    for (const PlannedRow& row : rows) {
      for (const PlannedCell& cell : row.cells) {
        Add(tree, page, row, cell, cell.pieces);
        for (const ContentPieces& figure : cell.figures) Add(tree, page, row, cell, figure);
      }
    }
  }

  /// Empty when some of them stand in none, or in another one.
  Node GetTable() const {
    std::set<Node> tables;
    // A piece in no cell is filed under a null cell and counts as a null table here. One such
    // piece is enough for an empty answer, and so is a plan without pieces.
    for (const auto& [cell, pieces] : pieces_) tables.insert(cell ? FindTableOfRow(cell->GetParentNode()) : nullptr);
    return tables.size() == 1 ? *tables.begin() : nullptr;
  }

  // Nothing is mixed when each planned cell meets one tagged cell, and planned and tagged rows
  // meet one to one. A planned cell over two tagged ones gives an entry of size two in
  // `oldCells_`.
  bool AreMixed() const {
    return HaveOneLineEach() && !(std::ranges::all_of(oldCells_, kIsOne) && std::ranges::all_of(newRows_, kIsOne) &&
                                  std::ranges::all_of(oldRows_, kIsOne));
  }

  ContentPieces GetPieces(const Node& cell) const {
    const auto known = pieces_.find(cell);
    return known == pieces_.end() ? ContentPieces() : known->second;
  }

 private:
  static constexpr auto kIsOne = [](const auto& entry) { return entry.second.size() == 1; };

  /// Where all cells of a row are parted, it is several rows. Else some only have more lines than others.
  bool HaveOneLineEach() const {
    // A tagged row is in `whole` when one of its cells went to a single planned cell, and in
    // `parted` when one went to several. Take a row of two cells that is planned as three rows:
    // with one line in the first cell and three in the second, it is in both sets and counts as
    // one row. With three lines in each it is only in `parted`, and the answer is false.
    std::set<Node> whole, parted;
    for (const auto& [cell, parts] : newCells_) {
      std::set<const PlannedRow*> lines;
      for (const PlannedCell* part : parts) lines.insert(rows_.at(part));
      // Two parts of one tagged cell share a planned row, so the cell was parted side by side and
      // not by lines.
      if (lines.size() < parts.size()) return false;
      (parts.size() == 1 ? whole : parted).insert(cell->GetParentNode());
    }
    return std::ranges::includes(whole, parted);
  }

  void Add(CTagTree& tree, QPD_Page* page, const PlannedRow& row, const PlannedCell& cell,
           const ContentPieces& pieces) {
    for (const ContentPiece& piece : pieces) {
      const ITagTree::Nodes references = FindReferencesTo(tree, page, {piece});
      const Node known = references.empty() ? nullptr : FindCellAround(references.front());
      // Done before the check for a cell, so that `GetTable` also learns of pieces that have none.
      pieces_[known].push_back(piece);
      if (!known) continue;
      // Has to be filled for each cell that enters `newCells_`, since `HaveOneLineEach` looks it
      // up with `at`, which throws for a missing key.
      rows_[&cell] = &row;
      // A picture beside the words of its cell may look like a part of another one.
      if (piece.IsText() || piece.annotation) newCells_[known].insert(&cell);
      oldCells_[&cell].insert(known);
      newRows_[known->GetParentNode()].insert(&row);
      oldRows_[&row].insert(known->GetParentNode());
    }
  }

  std::map<Node, ContentPieces> pieces_;
  std::map<const PlannedCell*, const PlannedRow*> rows_;
  std::map<Node, std::set<const PlannedCell*>> newCells_;
  std::map<const PlannedCell*, std::set<Node>> oldCells_;
  std::map<Node, std::set<const PlannedRow*>> newRows_;
  std::map<const PlannedRow*, std::set<Node>> oldRows_;
};

/// A wrong button may have made more of its words than a text.
bool IsText(const Node& reference) {
  const Node other = FindAround(reference, {u"TD", u"TH", u"Figure", u"Formula", u"Form", u"Note", u"Reference",
                                            u"Caption", u"H", u"H1", u"H2", u"H3", u"H4", u"H5", u"H6"});
  return IsOfType(other, {u"TD", u"TH"});
}

bool IsSameCell(CTagTree& tree, QPD_Page* page, const PlannedCell& planned, const Node& cell) {
  // A piece without references passes. `FindSameTable` comes here only after `GetTable` has shown
  // that each piece has a cell.
  const auto isIn = [&](const ContentPiece& piece) {
    const ITagTree::Nodes references = FindReferencesTo(tree, page, {piece});
    return std::ranges::all_of(references, [&](const Node& reference) {
      return IsWithin(reference, cell) && (!piece.IsText() || IsText(reference));
    });
  };
  return planned.shape.rowSpan == ReadSpan(*cell, kRowSpan) &&
         planned.shape.columnSpan == ReadSpan(*cell, kColumnSpan) && std::ranges::all_of(planned.pieces, isIn) &&
         std::ranges::all_of(planned.figures,
                             [&](const ContentPieces& figure) { return std::ranges::all_of(figure, isIn); });
}

bool IsSameRow(CTagTree& tree, QPD_Page* page, const PlannedRow& planned, const Node& row) {
  const auto isSame = [&](const PlannedCell& one, const Node& cell) { return IsSameCell(tree, page, one, cell); };
  // Also false when the numbers of cells differ.
  return std::ranges::equal(planned.cells, GetCells(row), isSame);
}

}  // namespace

void KeepKnownRows(CTagTree& tree, QPD_Page* page, std::vector<PlannedRow>& rows) {
  const KnownCells known(tree, page, rows);
  const Node table = known.GetTable();
  if (!table || !known.AreMixed()) return;
  std::vector<PlannedRow> kept;
  for (const Node& row : CollectRows(table)) {
    PlannedRow planned;
    const Node group = row->GetParentNode();
    if (group != table) planned.group = group->GetRoleMappedType();
    bool isChosen = false;
    for (const Node& cell : GetCells(row)) {
      const CellShape shape = {GetCellType(*cell) == kHeaderCell ? u"TH" : u"TD", ReadSpan(*cell, kRowSpan),
                               ReadSpan(*cell, kColumnSpan)};
      // Empty cells are planned too, so that the row keeps all its columns. The pieces of figures
      // were filed under the cell like the others and come back among them.
      planned.cells.push_back({shape, known.GetPieces(cell)});
      isChosen = isChosen || !planned.cells.back().pieces.empty();
    }
    // A row that holds none of the pieces is not part of the plan.
    if (isChosen) kept.push_back(std::move(planned));
  }
  // Only now may the rows be replaced, because `known` still points into them until the loop is
  // done.
  rows = std::move(kept);
}

Node FindSameTable(CTagTree& tree, QPD_Page* page, const std::vector<PlannedRow>& rows, const ContentPieces& framed) {
  const Node table = KnownCells(tree, page, rows).GetTable();
  if (!table || std::ranges::any_of(framed, IsPartOfText)) return nullptr;
  const ITagTree::Nodes known = CollectRows(table);
  const auto isData = [](const Node& cell) { return GetCellType(*cell) != kHeaderCell; };
  const auto holdsData = [&](const Node& row) { return std::ranges::any_of(GetCells(row), isData); };
  if (CountColumns(table) < 2 || std::ranges::none_of(known, IsHeaderRow) || std::ranges::none_of(known, holdsData))
    return nullptr;
  // The search only goes forward, so the plan has to follow the order of the table but may skip
  // rows. With rows A, B, C and a plan of A and C, B is passed over here, and `isCut` decides
  // later whether that matters.
  auto next = known.begin();
  bool isAtTop = true;
  for (const PlannedRow& row : rows) {
    next = std::find_if(next, known.end(), [&](const Node& one) { return IsSameRow(tree, page, row, one); });
    if (next == known.end()) return nullptr;
    // In the midst of a table, data may look like heads.
    if (isAtTop && IsHead(row) && !IsHeaderRow(*next)) return nullptr;
    // Stays true only through the unbroken run of heads that the plan begins with.
    isAtTop = isAtTop && IsHead(row);
    ++next;
  }
  const ITagTree::Nodes references = FindReferencesTo(tree, page, framed);
  const std::set<Node> chosen(references.begin(), references.end());
  const int pageIndex = GetIndexOfPage(tree.GetDocument(), PDFPageGetDict(page));
  const PageReferences onPage(tree, page);
  // Nobody can frame a table as one that goes on in the next column of the page.
  const FloatRect area = GetBox(framed);
  // Something on this page that is heard, was not framed and shares a column with the frame. One
  // such reference in a row that is not a repeated one means that the frame cuts the table.
  const auto isLeftOut = [&](const Node& one) {
    return one->GetPageIndex() == pageIndex && onPage.IsHeard(one) && !chosen.contains(one) &&
           ShareColumn(Unite(one->GetPageIndexes()[pageIndex]), area);
  };
  const auto isCut = [&](const Node& row) { return !IsRepeated(row) && FindReference(row, isLeftOut); };
  return std::ranges::any_of(known, isCut) ? nullptr : table;
}

}  // namespace lumarch
