#include "engine/tagtree/row_nodes.h"

#include <algorithm>
#include <iterator>

#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tag_tree_node.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;

bool IsRowGroup(const Node& node) { return IsOfType(node, {u"THead", u"TBody", u"TFoot"}); }

}  // namespace

Node FindTableOfRow(const Node& row) {
  const Node parent = row->GetParentNode();
  return IsRowGroup(parent) ? parent->GetParentNode() : parent;
}

Nodes CollectRows(const Node& table) {
  Nodes rows;
  for (int i = 0; const Node kid = table->GetChild(i); ++i) {
    if (IsOfType(kid, {u"TR"})) rows.push_back(kid);
    if (IsRowGroup(kid)) std::ranges::copy(CollectRows(kid), std::back_inserter(rows));
  }
  return rows;
}

Nodes GetCells(const Node& row) {
  Nodes cells;
  for (int i = 0; const Node kid = row->GetChild(i); ++i)
    if (kid->GetKind() == kStructElement) cells.push_back(kid);
  return cells;
}

Node FindCellAround(Node node) {
  while (!node->IsRoot() && !IsOfType(node->GetParentNode(), {u"TR"})) node = node->GetParentNode();
  return node->IsRoot() || node->GetKind() != kStructElement ? nullptr : node;
}

}  // namespace lumarch
