/*
 * Answers questions about the order items of one page and about content chosen on it. Items are
 * picked anew from `data_` by their number at each call, so an iterator holds no copies that an
 * edit could make stale. Selections gather pieces found in rectangles or at a point. To find the
 * table, figure or form field behind something, items and pieces are first turned into references
 * in the tag tree or into a widget, and then pass the same tests. With items, one that fails ends
 * the search with nothing; with chosen content, the first piece that fits gives the answer.
 */
#include "engine/order/order_iterator.h"

#include <algorithm>
#include <functional>

#include "engine/content/provider_proxy.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "engine/order/selection.h"
#include "engine/table/table_editor.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_form_field.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

using Node = IPDF_OrderDataiterator::Node;

// The cast is unchecked, so a selection must be one that this class has made. Null stays null,
// which callers test for.
CPDF_OrderDataInRect* ToSelection(const IPDF_OrderDataiterator::Selection& selection) {
  return static_cast<CPDF_OrderDataInRect*>(selection.get());
}

// Looks at the direct parent alone, after role mapping: a custom type mapped to Figure counts, but
// a reference in a Span inside a Figure does not.
bool IsInFigure(const Node& reference) { return reference->GetParentNode()->GetRoleMappedType() == u"Figure"; }

/// The first one accepted.
Node Find(const std::vector<Node>& references, const std::function<bool(const Node&)>& accepts) {
  const auto found = std::ranges::find_if(references, accepts);
  return found == references.end() ? nullptr : *found;
}

}  // namespace

uint32_t CPDF_OrderDataiterator::GetItemType(int item) {
  const OrderItems items = data_.PickItems(pageIndex_, {item});
  // Relies on an item that was found having at least one content.
  return items.empty() ? 0 : items[0][0]->GetType();
}

// Takes the page as a parameter because a selection brings its own, which need not be that of the
// iterator.
ContentPieces CPDF_OrderDataiterator::FindInRect(int pageIndex, const FloatRect& rect, TextChoice choice) const {
  const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(data_.GetDocument(), pageIndex);
  const CQPD_AnnotListProxy annotations = GetProviderProxy()->GetAnnotListProxy(data_.GetDocument(), pageIndex);
  return FindPiecesInRect(page.GetPage(), annotations.GetAnnotList(), rect, choice);
}

// `textOnly` goes to the selection and not to the search, which finds the same pieces either way.
IPDF_OrderDataiterator::Selection CPDF_OrderDataiterator::GetItemsInRect(const FloatRect& rect, bool textOnly,
                                                                         bool exactText) {
  const auto selection = std::make_shared<CPDF_OrderDataInRect>(pageIndex_, textOnly);
  selection->Add(FindInRect(pageIndex_, rect, exactText ? TextChoice::kGlyphs : TextChoice::kLines));
  return selection;
}

// The result is never null; with no image at the point it is a selection without pieces.
IPDF_OrderDataiterator::Selection CPDF_OrderDataiterator::GetItemsAtPoint(const FloatPoint& point) {
  const auto selection = std::make_shared<CPDF_OrderDataInRect>(pageIndex_, false);
  const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(data_.GetDocument(), pageIndex_);
  selection->Add(FindImageAt(page.GetPage(), point));
  return selection;
}

// Searches the page of the selection, whatever page the iterator stands for.
void CPDF_OrderDataiterator::CollectObjectInfos(const Selection& selection, const FloatRect& rect) {
  CPDF_OrderDataInRect* chosen = ToSelection(selection);
  if (chosen) chosen->Add(FindInRect(chosen->GetPageIndex(), rect, TextChoice::kLines));
}

// Uses the same search as CollectObjectInfos, so a rectangle finds the same pieces for taking out
// as for adding.
void CPDF_OrderDataiterator::CollectObjectInfosEx(const Selection& selection, const FloatRect& rect) {
  CPDF_OrderDataInRect* chosen = ToSelection(selection);
  if (chosen) chosen->Remove(FindInRect(chosen->GetPageIndex(), rect, TextChoice::kLines));
}

// Content without a node in the tree is skipped, so there may be fewer references than contents,
// and none without a tree.
std::vector<Node> CPDF_OrderDataiterator::GetReferences(const OrderItem& item) const {
  const auto tree = FindTagTree(data_.GetDocument());
  std::vector<Node> references;
  for (const auto& content : item)
    if (const Node reference = tree ? tree->GetNodeByHandle(content->GetStructNode()) : nullptr)
      references.push_back(reference);
  return references;
}

// Searches the iterator's own page, so the piece has to come from there. Annotations are looked up
// by their dictionary, other content by its list and position.
std::vector<Node> CPDF_OrderDataiterator::GetReferences(const ContentPiece& piece) const {
  const auto tree = FindTagTree(data_.GetDocument());
  const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(data_.GetDocument(), pageIndex_);
  if (!tree || !page.GetPage()) return {};
  if (piece.annotation) return tree->GetNodesOfObjects({{piece.annotation, page.GetPage()}});
  return tree->GetNodesOfContentItem({{page.GetPage(), piece.list, piece.position}});
}

// The table editor decides what counts as a table here; the first reference it accepts is
// returned.
Node CPDF_OrderDataiterator::FindInTable(const std::vector<Node>& references) const {
  const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(data_.GetDocument(), pageIndex_);
  const auto editor = GetTableEditorMgr().GetTableEditor(data_.GetDocument());
  return Find(references, [&](const Node& reference) { return editor->IsEditableTable(page.GetPage(), reference); });
}

// Each item has to have a reference in a table, and that of the last one is returned. If the
// second of three items has none, the answer is null although the first had one. It is null as
// well when no items are picked.
Node CPDF_OrderDataiterator::GetItemsElement(const std::vector<int>& items) {
  Node found;
  for (const OrderItem& item : data_.PickItems(pageIndex_, items)) {
    found = FindInTable(GetReferences(item));
    if (!found) return nullptr;
  }
  return found;
}

Node CPDF_OrderDataiterator::GetContentElement(const Selection& selection) {
  // Both branches yield a temporary list, which the loop keeps alive until it ends; a null
  // selection gives an empty one.
  for (const ContentPiece& piece : selection ? ToSelection(selection)->GetPieces() : ContentPieces())
    if (const Node found = FindInTable(GetReferences(piece))) return found;
  return nullptr;
}

QPD_StructElement* CPDF_OrderDataiterator::GetItemsElementHandle(const std::vector<int>& items) {
  Node found;
  for (const OrderItem& item : data_.PickItems(pageIndex_, items)) {
    found = Find(GetReferences(item), IsInFigure);
    if (!found) return nullptr;
  }
  // `found` is the reference to the content; the figure itself is its parent.
  return found ? StructNodeGetParent(found->GetHostNode()) : nullptr;
}

QPD_StructElement* CPDF_OrderDataiterator::GetContentElementHandle(const Selection& selection) {
  for (const ContentPiece& piece : selection ? ToSelection(selection)->GetPieces() : ContentPieces())
    if (const Node found = Find(GetReferences(piece), IsInFigure)) return StructNodeGetParent(found->GetHostNode());
  return nullptr;
}

// The widget is looked for in the last content of an item, whereas GetItemType goes by the first.
// Content that is no annotation has no dictionary, and so ends the search with null.
QPD_FormField* CPDF_OrderDataiterator::GetItemsStructParent(const std::vector<int>& items) {
  QPD_FormField* field = nullptr;
  for (const OrderItem& item : data_.PickItems(pageIndex_, items)) {
    field = GetField(item.back()->GetAnnotDict());
    if (!field) return nullptr;
  }
  return field;
}

QPD_FormField* CPDF_OrderDataiterator::GetContentStructParent(const Selection& selection) {
  for (const ContentPiece& piece : selection ? ToSelection(selection)->GetPieces() : ContentPieces())
    if (QPD_FormField* field = GetField(piece.annotation)) return field;
  return nullptr;
}

// Goes from the widget to its control in the form and from there to the field. Several widgets can
// belong to one field, as with radio buttons, and then give the same answer. Null is accepted, so
// that callers can pass on what is not an annotation.
QPD_FormField* CPDF_OrderDataiterator::GetField(QPD_Dictionary* widget) const {
  // Fields that the structure does not know are none of its business.
  if (!widget || !PDFDictionaryGetElement(widget, "StructParent")) return nullptr;
  QPD_InteractiveForm* form = GetProviderProxy()->GetInteractiveForm(data_.GetDocument(), pageIndex_);
  return PDFFormControlGetField(PDFInteractiveFormGetControl(form, widget));
}

}  // namespace lumarch
