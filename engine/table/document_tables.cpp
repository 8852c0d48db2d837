/*
 * Finds the table that belongs to a tag or lies under a point, and hands out its part on the given
 * page. Both ways end in the same map, keyed by the table's element, where a model is built on
 * first request and then reused. Its entries stay in place while others are added, so the pointers
 * handed out last until the map is cleared.
 */
#include "engine/table/document_tables.h"

#include "engine/document/page_index.h"
#include "engine/table/content_geometry.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/geometry.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

using Node = DocumentTables::Node;

bool IsTableElement(const Node& node) { return node->GetType() == u"Table"; }

// Begins with the node itself, so a table inside another table finds itself and not the outer one.
Node FindTableAround(Node node) {
  while (node && !IsTableElement(node)) node = node->GetParentNode();
  return node;
}

bool IsSmaller(const FloatRect& a, const FloatRect& b) {
  return FloatRectWidth(a) < FloatRectWidth(b) && FloatRectHeight(a) < FloatRectHeight(b);
}

}  // namespace

CTableEditor_Table* DocumentTables::FindTableOfContent(QPD_Document* document, QPD_Page* page, const Node& node) {
  const Node table = document && PDFPageGetDocument(page) == document ? FindTableAround(node) : nullptr;
  // The table itself is accepted, but a structure element below it, such as a row or cell, is not.
  if (!table || (node != table && node->GetKind() == kStructElement)) return nullptr;
  const auto [known, isNew] = tables_.try_emplace(table);
  if (isNew) known->second = BuildTableModel(document, table);
  const auto part = known->second.find(GetIndexOfPage(document, PDFPageGetDict(page)));
  // A table without a part on this page stays in the map, so asking again does not rebuild it.
  return part == known->second.end() ? nullptr : &part->second;
}

CTableEditor_Table* DocumentTables::FindTableAtPoint(QPD_Document* document, QPD_Page* page, const FloatPoint& point) {
  const auto tree = document ? FindTagTree(document) : nullptr;
  if (!tree) return nullptr;
  CTableEditor_Table* best = nullptr;
  for (const Node& node : tree->EnumPageNodes(page)) {
    CTableEditor_Table* table = IsTableElement(node) ? FindTableOfContent(document, page, node) : nullptr;
    if (!table) continue;
    // The rectangle tested next is filled in only by this measurement.
    ComputeContentGeometry(*table, page);
    if (!FloatRectContainsPoint(table->contentRect, point.x, point.y)) continue;
    // A nested table wins whatever its size. Otherwise both sides must be smaller: 150 by 120 does
    // not replace 200 by 100.
    const bool isInner = best && IsWithin(table->element, best->element);
    if (!best || isInner || IsSmaller(table->contentRect, best->contentRect)) best = table;
  }
  return best;
}

}  // namespace lumarch
