#include "engine/order/free_rows.h"

#include <algorithm>
#include <map>
#include <set>

#include "engine/content/rects.h"
#include "engine/order/chosen_rows.h"
#include "engine/order/field_place.h"
#include "engine/order/planned_columns.h"
#include "engine/order/row_note.h"
#include "engine/order/table_rows.h"
#include "engine/table/cell_element.h"
#include "engine/tagtree/element_kinds.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;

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
  ContentPieces drawing = CollectContent(tree, page, field);
  std::erase_if(drawing, &ContentPiece::IsText);
  if (drawing.empty()) return;
  const auto getGap = [&](const PlannedCell* cell) { return GetGap(GetBox(cell->pieces), GetBox(drawing)); };
  ContentPieces& pieces = (*std::ranges::min_element(cells, {}, getGap))->pieces;
  const Nodes order = CollectContentKids(former);
  const auto getPlace = [&](const ContentPiece& piece) {
    const Nodes references = FindReferencesTo(tree, page, {piece});
    return references.empty() ? order.begin() : std::ranges::find(order, references.front());
  };
  const auto place = getPlace(drawing.front());
  const auto next = std::ranges::find_if(pieces, [&](const ContentPiece& piece) { return getPlace(piece) > place; });
  pieces.insert(next, drawing.begin(), drawing.end());
}

}  // namespace

Nodes FindFreeRows(const PageReferences& page, const Node& table) {
  Nodes rows = CollectRows(table);
  const int columns = CountColumns(table);
  std::erase_if(rows, [&](const Node& row) {
    int own = 0;
    for (const Node& cell : GetCells(row)) own += ReadSpan(*cell, kColumnSpan);
    return own != columns || RowNote::Waits(row) || !page.ConsistsOf(row, {});
  });
  return rows;
}

FreeRows::FreeRows(CTagTree& tree, const PageReferences& page, const Nodes& references) : tree_(tree) {
  std::set<Node> chosen;
  for (const Node& reference : references)
    if (const Node cell = page.IsHeard(reference) ? FindCellAround(reference) : nullptr)
      chosen.insert(cell->GetParentNode());
  if (chosen.empty()) return;
  table_ = FindTableOfRow(*chosen.begin());
  const Nodes free = FindFreeRows(page, table_);
  if (free.empty()) return;
  Run run;
  for (const Node& row : CollectRows(table_)) {
    if (page.ConsistsOf(row, {})) {
      if (run.above && std::ranges::count(free, row) > 0) run.rows.push_back(row);
      continue;
    }
    const bool isChosen = chosen.contains(row);
    if (isChosen && !run.rows.empty()) runs_.push_back(run);
    run = {isChosen ? row : nullptr, {}};
  }
  if (!run.rows.empty()) runs_.push_back(run);
}

void FreeRows::PutInto(const Node& newTable, const std::vector<std::pair<Node, Node>>& formerCells) const {
  if (runs_.empty() || CountColumns(newTable) != CountColumns(table_)) return;
  std::map<Node, Node> newRows;
  std::set<Node> known;
  for (const auto& [cell, former] : formerCells) {
    newRows[former->GetParentNode()] = cell->GetParentNode();
    known.insert(cell->GetParentNode());
  }
  const Nodes rows = CollectRows(newTable);
  for (const auto& [above, free] : runs_) {
    if (!newRows.contains(above)) continue;
    Node last = newRows.at(above);
    auto next = std::ranges::find(rows, last) + 1;
    for (const Node& row : free) {
      if (next != rows.end() && !known.contains(*next)) {
        last = *next++;
        continue;
      }
      tree_.MoveNode(row, last->GetParentNode(), last);
      last = row;
    }
  }
}

void AddPrintedFields(CTagTree& tree, QPD_Page* page, std::vector<PlannedRow>& rows) {
  std::set<Node> known;
  for (PlannedRow& row : rows) {
    std::map<Node, std::vector<PlannedCell*>> cells;
    for (PlannedCell& cell : row.cells)
      if (const Node former = FindFormerCell(tree, page, cell)) cells[former].push_back(&cell);
    const Node formerRow = cells.empty() ? nullptr : cells.begin()->first->GetParentNode();
    if (!formerRow || !known.insert(formerRow).second) continue;
    const Nodes formerOnes = GetCells(formerRow);
    const bool isNameAlone = row.CountFilledCells() == 1;
    for (size_t i = 0; i < formerOnes.size(); ++i) {
      std::vector<PlannedCell*>& own = cells[formerOnes[i]];
      if (own.empty() && formerOnes.size() == row.cells.size()) own.push_back(&row.cells[i]);
      for (const Node& field : own.empty() ? Nodes() : FindPrintedFields(formerOnes[i]))
        AddField(tree, page, formerOnes[i], field, own);
    }
    // Without the fields that it names, a head looked like a line of text.
    if (!isNameAlone || row.CountFilledCells() == 1) continue;
    for (const auto& [former, own] : cells)
      if (!own.empty() && GetCellType(*former) == kHeaderCell) own.front()->shape.type = u"TH";
  }
}

}  // namespace lumarch
