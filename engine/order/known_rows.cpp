#include "engine/order/known_rows.h"

#include <algorithm>
#include <map>
#include <set>

#include "engine/document/page_index.h"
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
    for (const auto& [cell, pieces] : pieces_) tables.insert(cell ? FindTableOfRow(cell->GetParentNode()) : nullptr);
    return tables.size() == 1 ? *tables.begin() : nullptr;
  }

  /// Each cell that is known becomes one.
  bool AreWhole() const { return std::ranges::all_of(newCells_, kIsOne); }
  /// Several cells or rows become one, or several rows one.
  bool AreMixed() const {
    return !std::ranges::all_of(oldCells_, kIsOne) || !std::ranges::all_of(newRows_, kIsOne) ||
           !std::ranges::all_of(oldRows_, kIsOne);
  }

  ContentPieces GetPieces(const Node& cell) const {
    const auto known = pieces_.find(cell);
    return known == pieces_.end() ? ContentPieces() : known->second;
  }

 private:
  static constexpr auto kIsOne = [](const auto& entry) { return entry.second.size() == 1; };

  void Add(CTagTree& tree, QPD_Page* page, const PlannedRow& row, const PlannedCell& cell,
           const ContentPieces& pieces) {
    for (const ContentPiece& piece : pieces) {
      const ITagTree::Nodes references = FindReferencesTo(tree, page, {piece});
      const Node known = references.empty() ? nullptr : FindCellAround(references.front());
      pieces_[known].push_back(piece);
      if (!known) continue;
      newCells_[known].insert(&cell);
      oldCells_[&cell].insert(known);
      newRows_[known->GetParentNode()].insert(&row);
      oldRows_[&row].insert(known->GetParentNode());
    }
  }

  std::map<Node, ContentPieces> pieces_;
  std::map<Node, std::set<const PlannedCell*>> newCells_;
  std::map<const PlannedCell*, std::set<Node>> oldCells_;
  std::map<Node, std::set<const PlannedRow*>> newRows_;
  std::map<const PlannedRow*, std::set<Node>> oldRows_;
};

}  // namespace

void KeepKnownRows(CTagTree& tree, QPD_Page* page, std::vector<PlannedRow>& rows) {
  const KnownCells known(tree, page, rows);
  const Node table = known.GetTable();
  if (!table || !known.AreWhole() || !known.AreMixed()) return;
  std::vector<PlannedRow> kept;
  for (const Node& row : CollectRows(table)) {
    PlannedRow planned;
    const Node group = row->GetParentNode();
    if (group != table) planned.group = group->GetRoleMappedType();
    bool isChosen = false;
    for (const Node& cell : GetCells(row)) {
      const CellShape shape = {GetCellType(*cell) == kHeaderCell ? u"TH" : u"TD", ReadSpan(*cell, kRowSpan),
                               ReadSpan(*cell, kColumnSpan)};
      planned.cells.push_back({shape, known.GetPieces(cell)});
      isChosen = isChosen || !planned.cells.back().pieces.empty();
    }
    if (isChosen) kept.push_back(std::move(planned));
  }
  rows = std::move(kept);
}

Node FindSameTable(CTagTree& tree, QPD_Page* page, const std::vector<PlannedRow>& rows, const ContentPieces& framed) {
  const KnownCells known(tree, page, rows);
  const Node table = known.GetTable();
  if (!table || !known.AreWhole() || known.AreMixed()) return nullptr;
  const ITagTree::Nodes tableRows = CollectRows(table);
  if (CountColumns(table) < 2 || std::ranges::none_of(tableRows, IsHeaderRow)) return nullptr;
  if (std::ranges::any_of(framed, IsPartOfText)) return nullptr;
  const ITagTree::Nodes references = FindReferencesTo(tree, page, framed);
  const int pageIndex = GetIndexOfPage(tree.GetDocument(), PDFPageGetDict(page));
  const PageReferences onPage(tree, page);
  const auto isLeftOut = [&](const Node& one) {
    return one->GetPageIndex() == pageIndex && onPage.IsHeard(one) && std::ranges::count(references, one) == 0;
  };
  const auto isCut = [&](const Node& row) { return !IsRepeated(row) && FindReference(row, isLeftOut); };
  return std::ranges::any_of(tableRows, isCut) ? nullptr : table;
}

}  // namespace lumarch
