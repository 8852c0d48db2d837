/*
 * Answers questions about table rows and cells from the references to page content in them.
 * Content leads up to its cell through its reference, while the checks of rows go down from the
 * row to its cells or references. LieInSeveralCells gathers the cells of all pieces in a set, so
 * several pieces in one cell count once.
 */
#include "engine/order/places/cell_contents.h"

#include <algorithm>
#include <map>
#include <set>

#include "engine/content/object_container.h"
#include "engine/order/pieces/page_references.h"
#include "engine/order/pieces/text_cutter.h"
#include "engine/table/cell_element.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;

/// Collects the cells in which the object says something.
void CollectCells(CTagTree& tree, const PageObjectLocation& location, std::set<Node>& cells) {
  QPD_PageObject* object = GetObjectAtLocation(location);
  // A tagged object decides for all that is in it, even when it is not heard. Only an untagged one
  // is searched further, since the objects inside a form may have tags of their own.
  if (const Node reference = FindReferenceTo(tree, location)) {
    if (IsHeardThrough(reference, object)) cells.insert(FindCellAround(reference));
    return;
  }
  QPD_PageObjectHolder* form = GetFormObjects(object);
  for (const ListedObject& listed : ListObjects(form))
    CollectCells(tree, {location.page, form, listed.position}, cells);
}

}  // namespace

Node FindCellOf(CTagTree& tree, const std::vector<PageObjectLocation>& objects) {
  for (const Node& reference : tree.GetNodesOfContentItem(objects))
    if (const Node cell = FindCellAround(reference)) return cell;
  return nullptr;
}

int CountColumns(const Node& table) {
  int most = 0;
  for (const Node& row : CollectRows(table)) {
    int columns = 0;
    // A row with spans of 2 and 1 counts as 3 columns. Cells that reach down from a row above are
    // not added, but the widest row decides. Without rows the result is 0.
    for (const Node& cell : GetCells(row)) columns += ReadSpan(*cell, kColumnSpan);
    most = std::max(most, columns);
  }
  return most;
}

bool IsHeaderRow(const Node& row) {
  const Nodes cells = GetCells(row);
  if (cells.size() == 1 && ReadSpan(*cells.front(), kColumnSpan) > 1) return false;
  bool hasHeaders = false;
  for (const Node& cell : cells) {
    // Empty cells neither make nor prevent a header row, but a row with nothing but empty cells is
    // none.
    if (!HasContent(cell)) continue;
    if (GetCellType(*cell) != kHeaderCell || ReadScope(*cell) == "Row") return false;
    hasHeaders = true;
  }
  return hasHeaders;
}

bool IsRepeated(const Node& row) {
  std::map<int, Nodes> pages;
  for (const Node& reference : CollectContentKids(row)) pages[reference->GetPageIndex()].push_back(reference);
  if (pages.size() < 2) return false;
  std::set<std::u16string> texts;
  for (const auto& [page, references] : pages) {
    std::u16string text;
    // References without text add nothing, so a row of pictures alone on two pages counts as
    // repeated. A row that a page break cuts into "Total" and "42" gives two texts and does not.
    for (const Node& reference : references) text += reference->GetContentText(0, -1).value_or(u"");
    texts.insert(text);
  }
  return texts.size() == 1;
}

bool LieInSeveralCells(QPD_Document* document, QPD_Page* page, const ContentPieces& pieces) {
  const auto tree = FindTagTree(document);
  if (!tree) return false;
  std::set<Node> cells;
  for (const ContentPiece& piece : pieces) {
    if (!piece.annotation && !IsBlankText(piece)) CollectCells(*tree, piece.GetLocation(page), cells);
    if (!piece.annotation || IsLinkAnnotation(piece.annotation)) continue;
    const Node reference = tree->FindAnnotRefRaw(PDFPageGetDict(page), piece.annotation);
    if (reference) cells.insert(FindCellAround(reference));
  }
  // Content outside of tables leaves an empty node in the set. Without this step, one cell and a
  // paragraph beside the table would count as two cells.
  cells.erase(nullptr);
  return cells.size() > 1;
}

}  // namespace lumarch
