/*
 * Finds the elements without content below the given nodes and deletes them. `NoteOwners` first
 * marks all elements that have something to show; a second walk then lists the topmost unmarked
 * ones, with exceptions for cells, spanned rows and tables. The walk works on host nodes and
 * changes nothing; only `RemoveEmptyElements` deletes, once a list is complete.
 */
#include "engine/tagtree/empty_elements.h"

#include <ranges>
#include <unordered_set>

#include "engine/content/marked_content.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/host_kids.h"
#include "engine/tagtree/row_spans.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "engine/tagtree/tree_position.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

using HostNodes = std::vector<QPD_StructNode*>;
using HostNodeSet = std::unordered_set<QPD_StructNode*>;

/// Collects all elements that hold a reference to content or stand for themselves. True when the node is such an
/// element or a reference.
bool NoteOwners(QPD_StructNode* node, HostNodeSet& owners) {
  QPD_StructElement* element = StructNodeGetElement(node);
  if (!element) return true;
  bool owns = StandsForItself(element);
  const int count = StructElementCountKids(element);
  // The kid is visited even when `owns` is true already. With a short-circuit, owners below the
  // later kids would be missing from the set and be deleted as empty.
  for (int i = 0; i < count; ++i) owns |= NoteOwners(StructElementGetKid(element, i), owners);
  if (owns) owners.insert(node);
  return owns;
}

bool IsTable(QPD_StructElement* element) { return GetMappedType(element) == "Table"; }

void CollectEmpty(QPD_StructNode* node, const HostNodeSet& owners, HostNodes& empty);

void CollectEmptyKids(QPD_StructNode* node, const HostNodeSet& owners, HostNodes& empty) {
  RowSpans spans;
  const HostKids kids(StructNodeGetTree(node), StructNodeGetElement(node));
  for (int i = 0; QPD_StructNode* kid = kids.At(i); ++i) {
    // `Enter` stands first so that it is called for each kid in order. A spanned row of a table
    // with content stays and is only searched; in a table without any it may go.
    const bool isSpanned = spans.Enter(kid) && owners.contains(node);
    isSpanned ? CollectEmptyKids(kid, owners, empty) : CollectEmpty(kid, owners, empty);
  }
}

void CollectEmpty(QPD_StructNode* node, const HostNodeSet& owners, HostNodes& empty) {
  QPD_StructElement* element = StructNodeGetElement(node);
  if (!element) return;
  // A cell goes only with its whole row. An empty table stays, because rows may still come.
  const bool stays =
      owners.contains(node) || IsTableCell(node) || (StructElementCountKids(element) > 1 && IsTable(element));
  // What is listed isn't searched further, so no listed element lies in another. An empty table
  // with two rows lists both rows but not itself; with a single row it lists just the table.
  stays ? CollectEmptyKids(node, owners, empty) : empty.push_back(node);
}

HostNodes FindEmptyElements(QPD_StructNode* top) {
  HostNodeSet owners;
  NoteOwners(top, owners);
  HostNodes empty;
  IsSpannedFromAbove(top) ? CollectEmptyKids(top, owners, empty) : CollectEmpty(top, owners, empty);
  return empty;
}

HostNodes FindEmptyElements(const ITagTree::Node& node) {
  if (!node->IsRoot()) return FindEmptyElements(node->GetHostNode());
  HostNodes empty;
  const int count = static_cast<int>(node->GetChildCount());
  for (int i = 0; i < count; ++i) {
    const HostNodes below = FindEmptyElements(node->GetChild(i)->GetHostNode());
    empty.insert(empty.end(), below.begin(), below.end());
  }
  return empty;
}

/// Whether the tree has no content at all, nor an empty table that would stay.
bool IsAllEmpty(const ITagTree::Node& root) {
  // Each top element must be listed itself, and nothing else. The table with two empty rows gives
  // its rows instead, so it ends the test.
  for (int i = 0; const ITagTree::Node top = root->GetChild(i); ++i)
    if (FindEmptyElements(top) != HostNodes{top->GetHostNode()}) return false;
  return true;
}

}  // namespace

bool RemoveEmptyElements(CTagTree& tree, ITagTree::Nodes nodes) {
  if (nodes == ITagTree::Nodes{tree.GetRoot()} && IsAllEmpty(nodes.front())) return tree.DeleteNodes(nodes);

  SortNodesByPosition(nodes, /*descending=*/true);
  bool removed = false;
  for (const ITagTree::Node& node : nodes) {
    // Searched anew for each node, because the deletions for the nodes before may have changed
    // what is below this one.
    const HostNodes empty = FindEmptyElements(node);
    for (QPD_StructNode* element : empty | std::views::reverse)
      removed |= tree.DeleteNode(tree.GetNode(element), /*recordUndo=*/true);
  }
  return removed;
}

}  // namespace lumarch
