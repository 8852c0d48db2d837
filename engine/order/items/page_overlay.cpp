/*
 * Paints the reading order over a page: boxes and labels for the order items, and crossed boxes
 * for tables and figures. PreparePageOverlay is the entry; it fills the page's stored overlay once
 * through FindOverlay and hands it to an OverlayPainter on each call. The options are read at
 * every painting, so a change of labels shows without a new overlay. Item numbers on the page are
 * one higher than the places that go to the provider with them.
 */
#include "engine/order/items/page_overlay.h"

#include <algorithm>
#include <set>

#include "engine/content/provider_proxy.h"
#include "engine/content/rects.h"
#include "engine/order/items/item_structure.h"
#include "engine/table/table_editor.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/geometry.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_tree.h"

namespace lumarch {

namespace {

using Overlay = CPDFOrder_DataOper::Overlay;

/// Returns what the document's role map has for the type, or the type itself where it has nothing.
std::u16string MapRole(CTagTree* tree, const std::u16string& type) {
  // The map is applied once: a type that it maps to another custom type isn't looked up again. A
  // role may be a name or a string; anything else leaves the type as it is.
  QPD_Dictionary* root = tree ? StructTreeGetRootDict(tree->GetStructTreeHandle()) : nullptr;
  QPD_Object* role =
      PDFObjectGetDirect(PDFDictionaryGetElement(PDFDictionaryGetDict(root, "RoleMap"), WideToUtf8(type).c_str()));
  const int kind = role ? PDFObjectGetType(role) : 0;
  const std::u16string mapped =
      kind == kPDFName || kind == kPDFString ? HostText(PDFObjectGetUnicodeText, role) : std::u16string();
  return mapped.empty() ? type : mapped;
}

bool IsTableItem(IPDF_ContentItem& item) { return FindAround(GetOrderItemElement(item), {"Table"}); }

bool HasOnlyPaths(IPDF_ContentItem& item) {
  // A container without children counts as having only paths. Items that are no containers must be
  // paths themselves.
  if (item.GetType() != kContentContainer) return item.GetType() == kContentPath;
  for (int i = 0, count = static_cast<int>(item.GetChildCount()); i < count; ++i)
    if (!HasOnlyPaths(*item.GetChild(i))) return false;
  return true;
}

/// Takes out the borders of tables, which can be an item of their own. A click on them is meant for the words between
/// them.
void LeaveOutBorders(std::map<int, FloatRect>& tableItems, const OrderItems& items) {
  // Borders can come before the words of their table, so which tables have words is known only
  // after all items are seen. If items 2 and 5 are in one table and only 2 is all paths, 2 is
  // taken out. A table of nothing but paths keeps its items.
  std::set<QPD_StructElement*> tablesWithWords;
  std::map<int, QPD_StructElement*> borders;
  for (const auto& [i, rect] : tableItems) {
    QPD_StructElement* table = FindAround(GetOrderItemElement(*items[i].front()), {"Table"});
    if (std::ranges::all_of(items[i], [](const auto& content) { return HasOnlyPaths(*content); })) {
      borders[i] = table;
    } else {
      tablesWithWords.insert(table);
    }
  }
  for (const auto& [i, table] : borders)
    if (tablesWithWords.contains(table)) tableItems.erase(i);
}

// Either is enough: the tag as written in the content, or a Table somewhere around the element in
// the structure.
bool IsCellContent(IPDF_ContentItem& item) { return IsOneOf(GetTag(item), {"TH", "TD"}) || IsTableItem(item); }

std::u16string GetAlternateText(ITagTreeNode& figure) { return figure.GetText(kStructAlternateText); }

bool IsOutermostOfItsType(const ITagTree::Node& element, const std::u16string& type) {
  // Only the same type above rules an element out, so a figure in a table is kept, but a table in
  // a table isn't.
  for (auto above = element->GetParentNode(); above; above = above->GetParentNode())
    if (above->GetRoleMappedType() == type) return false;
  return true;
}

Overlay FindOverlay(CPDFOrder_DataOper& data, int pageIndex, CTagTree& tree) {
  Overlay overlay;
  const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(data.GetDocument(), pageIndex);
  for (const auto& node : tree.EnumPageNodes(page.GetPage())) {
    const std::u16string type = node->GetRoleMappedType();
    if ((type != u"Figure" && type != u"Table") || !IsOutermostOfItsType(node, type)) continue;
    FloatRect rect = Unite(node->GetPageIndexes()[pageIndex]);
    // What sticks out of the page is cut off; an element that lies wholly outside is then empty
    // and left out.
    FloatRectIntersect(&rect, PDFPageGetBox(page.GetPage()));
    if (!FloatRectIsEmpty(rect)) (type == u"Figure" ? overlay.figures : overlay.tables).emplace_back(rect, node);
  }
  for (const OrderItem& item : data.GetItems(pageIndex)) {
    for (const auto& content : item) {
      // Each piece of content gets a cell box of its own, even where several form one item.
      const FloatRect rect = data.GetRect(pageIndex, {content});
      if (HasExtent(rect) && IsCellContent(*content)) overlay.cells.push_back(rect);
    }
  }
  return overlay;
}

/// Hands the boxes and labels of one painting of a page to the provider.
class OverlayPainter {
 public:
  OverlayPainter(CPDFOrder_DataOper& data, int pageIndex, CTagTree* tree)
      : data_(data), pageIndex_(pageIndex), tree_(tree) {}

  void DrawItems(const Overlay& overlay) {
    std::list<OverlayRect> boxes;
    std::list<OverlayLabel> labels;
    std::map<int, FloatRect> tableItems;
    const OrderItems& items = data_.GetItems(pageIndex_);
    for (int i = 0; i < static_cast<int>(items.size()); ++i) {
      const FloatRect rect = data_.GetRect(pageIndex_, items[i]);
      // Skipped items still count, so i stays the item's place in the order and the numbers shown
      // can have gaps.
      if (!HasExtent(rect)) continue;
      const std::u16string label = GetLabel(items[i], i);
      // Annotations have no label unless numbers are shown, but their boxes are collected all the
      // same.
      if (!label.empty() || IsAnnotation(items[i])) boxes.push_back({rect, i});
      if (label.empty()) continue;
      labels.push_back({label, rect, i});
      if (data_.GetOptions().showCells && IsTableItem(*items[i][0])) tableItems.emplace(i, rect);
    }
    // Without a single label nothing is drawn, boxes of annotations included, and the order view
    // isn't updated.
    if (labels.empty()) return;
    LeaveOutBorders(tableItems, items);
    if (data_.GetOptions().showCells && !overlay.cells.empty()) {
      std::list<OverlayRect> cells;
      for (const FloatRect& rect : overlay.cells) cells.push_back({rect});
      GetProvider().DrawShapes(data_.GetDocument(), pageIndex_, kOverlayCells, cells);
    }
    GetProvider().DrawShapes(data_.GetDocument(), pageIndex_, kOverlayContent, boxes);
    GetProvider().DrawLabeledRects(data_.GetDocument(), pageIndex_, kOverlayContentLabels, labels);
    GetProvider().UpdateOrderView(data_.GetDocument(), pageIndex_, tableItems);
  }

  /// Draws crossed boxes with texts.
  void DrawLabeled(const Overlay::Elements& elements, std::u16string (*getText)(ITagTreeNode&), OverlayKind kind) {
    std::list<OverlayLabel> labels;
    for (const auto& [rect, element] : elements) {
      const auto& [left, bottom, right, top] = rect;
      GetProvider().DrawLines(data_.GetDocument(), pageIndex_, kOverlayTableAndFigureLines,
                              {{left, top, right, top},
                               {left, top, left, bottom},
                               {right, top, right, bottom},
                               {left, bottom, right, bottom},
                               {left, top, right, bottom},
                               {left, bottom, right, top}});
      labels.push_back({getText(*element), rect});
    }
    if (!labels.empty()) GetProvider().DrawLabeledRects(data_.GetDocument(), pageIndex_, kind, labels);
  }

 private:
  std::u16string GetLabel(const OrderItem& item, int index) const {
    // Numbers are for annotations too, so this comes before the check for them. Place 0 shows as
    // 1.
    if (data_.GetOptions().labels == OrderLabels::kNumbers) return FormatWString(u"%d", index + 1);
    if (IsAnnotation(item)) return {};
    const bool isTagged = item[0]->GetType() == kContentContainer;
    // The first piece of content gives the label for the whole item.
    return isTagged ? MapRole(tree_, item[0]->GetProperty(kContentTag)) : item[0]->GetDisplayText();
  }

  CPDFOrder_DataOper& data_;
  const int pageIndex_;
  CTagTree* tree_;
};

}  // namespace

void PreparePageOverlay(CPDFOrder_DataOper& data, int pageIndex) {
  const auto tree = FindTagTree(data.GetDocument());
  // The overlay lives in the page's entry of the order data, so the reference holds only until the
  // pages are forgotten.
  std::optional<Overlay>& overlay = data.GetOverlay(pageIndex);
  // A document without a tag tree gets an empty overlay, which is stored as well, so that this
  // step runs once for each known page.
  if (!overlay) overlay = tree ? FindOverlay(data, pageIndex, *tree) : Overlay();
  OverlayPainter painter(data, pageIndex, tree.get());
  if (data.GetOptions().labels != OrderLabels::kNone) painter.DrawItems(*overlay);
  if (!data.GetOptions().showTablesAndFigures) return;
  painter.DrawLabeled(overlay->figures, GetAlternateText, kOverlayFigureLabels);
  painter.DrawLabeled(overlay->tables, GetTableSummaryText, kOverlayTableLabels);
}

}  // namespace lumarch
