/*
 * Works out which rows of a tagged table the chosen pieces cover, and splits that table after
 * those rows have been tagged anew. The constructor goes from pieces to references, cells and
 * rows, and stores the table with its rows above, chosen and below only if they pass its tests.
 * The other methods read that state, so the split has to come once the new table stands right
 * behind the old one.
 */
#include "engine/order/tables/chosen_rows.h"

#include <algorithm>

#include "engine/order/pieces/page_references.h"
#include "engine/order/pieces/text_cutter.h"
#include "engine/order/places/cell_contents.h"
#include "engine/tagtree/element_kinds.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;

/// Returns the node and all siblings behind it. The last one comes first, as `MoveNodes` wants it.
Nodes GetFrom(const Node& first) {
  Nodes nodes;
  for (Node node = first; node; node = GetNextSibling(node)) nodes.insert(nodes.begin(), node);
  return nodes;
}

bool HasColumns(const Node& row) { return std::ranges::count_if(GetCells(row), HasContent) > 1; }

}  // namespace

ChosenRows::ChosenRows(const TaggedPage& page, const ContentPieces& pieces)
    : tree_(page.tree), page_(page), pageIndex_(page.index) {
  std::vector<PageObjectLocation> objects;
  for (const ContentPiece& piece : pieces)
    if (!piece.annotation && !IsBlankText(piece)) objects.push_back(piece.GetLocation(page));
  const Nodes nodes = tree_.GetNodesOfContentItem(objects);
  references_ = {nodes.begin(), nodes.end()};
  std::set<Node> chosen, repeated;
  for (const Node& reference : nodes)
    if (const Node cell = FindCellAround(reference)) chosen.insert(cell->GetParentNode());
  // Repeated rows are dropped only while others remain, so a choice of nothing but a repeated head
  // still has rows.
  std::ranges::copy_if(chosen, std::inserter(repeated, repeated.end()), IsRepeated);
  if (repeated.size() < chosen.size()) std::erase_if(chosen, [&](const Node& row) { return repeated.contains(row); });
  if (chosen.empty()) return;
  const Node table = FindTableOfRow(*chosen.begin());
  const Nodes rows = CollectRows(table);
  const auto isChosen = [&](const Node& row) { return chosen.contains(row); };
  const auto top = std::ranges::find_if(rows, isChosen);
  const auto below = std::find_if_not(top, rows.end(), isChosen);
  // The first unbroken run must hold all chosen rows. With 2, 3 and 4 chosen out of five, the run
  // is 3 long and fits; with 2 and 4 it is 1 against 2, and the table stays empty. Rows of a
  // second table fail here too.
  if (below - top != std::ssize(chosen)) return;
  const auto isWhole = [&](const Node& row) { return page_.ConsistsOf(row, references_); };
  // The first and the last row may not be whole, because a cell that reaches over several rows can be cut there.
  const auto first = std::find_if(top, below, isWhole);
  // One cut row may lead the run, and the last row is not tested. A single row must be whole.
  if (first == below || first - top > 1 || !std::all_of(first, below - 1, isWhole)) return;

  table_ = table;
  above_.assign(rows.begin(), first);
  isCut_ = first != top;
  rows_.assign(first, below);
  below_.assign(below, rows.end());
}

bool ChosenRows::PartHeadFromRows() const {
  // A head above implies that there are chosen rows, so the order of these tests keeps both calls
  // of front valid.
  if (!HaveHeadAbove() || below_.empty() || IsHeaderRow(rows_.front()) || IsHeaderRow(below_.front())) return false;
  // Rows with a single cell, such as notes, become text and need no head.
  return std::ranges::any_of(below_, HasColumns) || std::ranges::none_of(rows_, HasColumns);
}

bool ChosenRows::HaveHeadAbove() const { return std::ranges::any_of(above_, IsHeaderRow); }

bool ChosenRows::ArePageOfTable() const {
  const auto staysHere = [this](const Node& row) {
    if (IsRepeated(row)) return false;
    const Node kept = FindReference(row, [this](const Node& reference) {
      return reference->GetPageIndex() == pageIndex_ && page_.IsHeard(reference) && !references_.contains(reference);
    });
    return kept != nullptr;
  };
  const auto isRowHere = [&](const Node& row) {
    // A head may stay above on this page, but not a cut one, whose rest would be left behind.
    const bool isHead = IsHeaderRow(row) && !(isCut_ && row == above_.back());
    return !isHead && staysHere(row);
  };
  return above_.size() + below_.size() > 0 && std::ranges::none_of(above_, isRowHere) &&
         std::ranges::none_of(rows_, staysHere) && std::ranges::none_of(below_, staysHere);
}

Node ChosenRows::PutRestBehind(const Node& newTable) {
  if (above_.empty() || below_.empty() || newTable->GetPrevSibling() != table_) return nullptr;
  // Lines that were not chosen may be left of the rows. They belong to the rest.
  const auto isLeft = [this](const Node& row) { return tree_.ContainsNode(row); };
  // With rows 2 and 3 chosen out of five, the rest begins at 4, or at 3 if that row is still in
  // the tree.
  const auto left = std::ranges::find_if(rows_, isLeft);
  const Node first = left == rows_.end() ? below_.front() : *left;
  const Node rest = tree_.CreateNode({{newTable->GetParentNode(), newTable, nullptr}, u"", table_->GetType()});
  if (const std::u16string language = table_->GetText(kStructLanguage); !language.empty())
    rest->SetText(kStructLanguage, language);
  const Node group = first->GetParentNode();
  if (group == table_) {
    tree_.MoveNodes(GetFrom(first), rest, nullptr);
    return rest;
  }
  // The row group is split: its rows from the first one on move to a new group of the same type,
  // and the later groups follow that one. The old group ends up empty if the rest began with its
  // first row.
  const Nodes groupsBelow = GetFrom(GetNextSibling(group));
  const Node restOfGroup = tree_.CreateNode({{rest, nullptr, nullptr}, u"", group->GetType()});
  tree_.MoveNodes(GetFrom(first), restOfGroup, nullptr);
  if (!groupsBelow.empty()) tree_.MoveNodes(groupsBelow, rest, restOfGroup);
  tree_.DeleteWhenEmpty(group);
  return rest;
}

}  // namespace lumarch
