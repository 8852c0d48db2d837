/*
 * Keeps a table readable from top to bottom when rows from its middle are tagged as a table of
 * their own. The constructor looks at the tagged rows before anything is changed and remembers the
 * table and the rows from the first whole one to the one below the pieces. `PutRestBehind` is for
 * afterwards, once the new table stands right behind the old one, and moves what is left below
 * into a third table. Pieces that do not fit leave `table_` empty, and then it does nothing.
 */
#include "engine/order/middle_rows.h"

#include <algorithm>
#include <set>

#include "engine/order/page_references.h"
#include "engine/order/table_rows.h"
#include "engine/order/text_cutter.h"
#include "engine/table/cell_element.h"
#include "engine/tagtree/element_kinds.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;

/// With all that stands behind it. The last one comes first, as `MoveNodes` wants it.
Nodes GetFrom(const Node& first) {
  Nodes nodes;
  // Each one is put in front of those before it, which turns the order round. Null gives an empty
  // list.
  for (Node node = first; node; node = GetNextSibling(node)) nodes.insert(nodes.begin(), node);
  return nodes;
}

}  // namespace

MiddleRows::MiddleRows(CTagTree& tree, QPD_Page* page, const ContentPieces& pieces) : tree_(tree) {
  std::vector<PageObjectLocation> objects;
  for (const ContentPiece& piece : pieces)
    if (!piece.annotation && !IsBlankText(piece)) objects.push_back({page, piece.list, piece.position});
  const Nodes nodes = tree.GetNodesOfContentItem(objects);
  std::set<Node> chosen;
  for (const Node& reference : nodes) {
    const Node cell = FindCellAround(reference);
    if (!cell) return;
    chosen.insert(cell->GetParentNode());
  }
  if (chosen.empty()) return;
  const Node table = FindTableOfRow(*chosen.begin());
  const Nodes rows = CollectRows(table);
  const auto isChosen = [&](const Node& row) { return chosen.contains(row); };
  const auto top = std::ranges::find_if(rows, isChosen);
  const auto below = std::find_if_not(top, rows.end(), isChosen);
  // The chosen rows have to follow each other, with one more below. For rows 2, 3 and 5, the run
  // from 2 ends at 4 and has two rows instead of three.
  if (below == rows.end() || below - top != std::ssize(chosen)) return;
  const PageReferences content(tree, page);
  const std::set<Node> references(nodes.begin(), nodes.end());
  const auto isWhole = [&](const Node& row) { return content.ConsistsOf(row, references); };
  // A cell that reaches over several rows may be cut at either end.
  const auto first = std::find_if(top, below, isWhole);
  // Some row has to stay above. If rows 3 to 6 are chosen, 3 may be cut, 4 and 5 must be whole,
  // and 6 is not checked.
  if (first == rows.begin() || first == below || first - top > 1 || !std::all_of(first, below - 1, isWhole)) return;

  table_ = table;
  rows_.assign(first, below + 1);
  // All that the table has on this page can be tagged anew: it stays one with the rest.
  const auto isElsewhere = [&](const Node& row) {
    const auto places = row->GetPageIndexes(), chosenPlaces = (*first)->GetPageIndexes();
    return !places.empty() && !chosenPlaces.empty() && !places.contains(chosenPlaces.begin()->first);
  };
  needHeadersAbove_ = std::any_of(rows.begin(), first, IsHeaderRow) && !IsHeaderRow(*first) && !IsHeaderRow(*below) &&
                      !(isElsewhere(*(first - 1)) && isElsewhere(*below));
}

Node MiddleRows::PutRestBehind(const Node& newTable) {
  // Anywhere else, the rest would not be read right behind the new table.
  if (!table_ || newTable->GetPrevSibling() != table_) return nullptr;
  // Lines that were not chosen may be left of the rows.
  const Node first = *std::ranges::find_if(rows_, [&](const Node& row) { return tree_.ContainsNode(row); });
  const Node rest = tree_.CreateNode({{newTable->GetParentNode(), newTable, nullptr}, u"", table_->GetType()});
  const Node group = first->GetParentNode();
  if (group == table_) {
    tree_.MoveNodes(GetFrom(first), rest, nullptr);
    return rest;
  }
  // The rest of a row group gets a new group of the same type, and the groups below follow it in
  // their old order.
  const Nodes groupsBelow = GetFrom(GetNextSibling(group));
  const Node restOfGroup = tree_.CreateNode({{rest, nullptr, nullptr}, u"", group->GetType()});
  tree_.MoveNodes(GetFrom(first), restOfGroup, nullptr);
  if (!groupsBelow.empty()) tree_.MoveNodes(groupsBelow, rest, restOfGroup);
  // Nothing is left in the old group if the rest began with its first row.
  tree_.DeleteWhenEmpty(group);
  return rest;
}

}  // namespace lumarch
