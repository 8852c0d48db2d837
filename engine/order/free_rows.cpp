/*
 * Carries silent rows over when rows of one table become a new table. The constructor walks the
 * old table and notes runs of free rows, together with the chosen row above them. PutInto then
 * finds the new row that took the content of that chosen row and moves the run below it.
 */
#include "engine/order/free_rows.h"

#include <algorithm>
#include <map>
#include <set>

#include "engine/order/row_note.h"
#include "engine/order/table_rows.h"
#include "engine/table/cell_element.h"
#include "engine/tagtree/element_kinds.h"

namespace lumarch {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;

Nodes FindFreeRows(const PageReferences& page, const Node& table) {
  Nodes rows = CollectRows(table);
  const int columns = CountColumns(table);
  std::erase_if(rows, [&](const Node& row) {
    int own = 0;
    for (const Node& cell : GetCells(row)) own += ReadSpan(*cell, kColumnSpan);
    // A cell that reaches in from above leaves the row fewer columns of its own: 3 of 4 means that
    // it is not free.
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
    // A row that speaks but was not chosen drops the run before it, as the old table still needs
    // those rows. With 1 and 4 chosen, 2, 3 and 5 free and 6 not chosen, 2 and 3 go along and 5
    // stays.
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
    // The list was read before any move, so this position stays valid while the tree changes. The
    // new cells must stand in the new table, or the row would not be found here.
    auto next = std::ranges::find(rows, last) + 1;
    for (const Node& row : free) {
      // A new row without former content takes the place of a free one, which is then not moved.
      // With two free rows and one such row, the second free row goes below it.
      if (next != rows.end() && !known.contains(*next)) {
        last = *next++;
        continue;
      }
      tree_.MoveNode(row, last->GetParentNode(), last);
      last = row;
    }
  }
}

}  // namespace lumarch
