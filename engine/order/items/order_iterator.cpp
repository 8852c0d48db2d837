/*
 * Answers what is chosen on one page: which content lies in a rectangle or at a point, and which
 * table, figure or form field the chosen items or pieces belong to. Items come from the shared
 * order data, while selections are gathered from the page itself and hold pieces of content. For
 * tables and figures, GetReferences turns both into tag tree nodes, from which FindInTable and
 * FindFigure pick. Of items all must match, of a selection one piece is enough.
 */
#include "engine/order/items/order_iterator.h"

#include <type_traits>

#include "engine/content/provider_proxy.h"
#include "engine/order/frame/selection.h"
#include "engine/table/table_editor.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_form_field.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

using Node = IPDF_OrderDataiterator::Node;

// The cast is unchecked, so a selection must be one that GetItemsInRect or GetItemsAtPoint made.
// Null stays null.
CPDF_OrderDataInRect* ToSelection(const IPDF_OrderDataiterator::Selection& selection) {
  return static_cast<CPDF_OrderDataInRect*>(selection.get());
}

/// Returns the first figure that is the parent of one of the references.
QPD_StructElement* FindFigure(const std::vector<Node>& references) {
  // Only the direct parent counts: a reference in a Span within a Figure doesn't lead to the
  // figure.
  for (const Node& reference : references)
    if (IsOfType(reference->GetParentNode(), {u"Figure"})) return StructNodeGetParent(reference->GetHostNode());
  return nullptr;
}

/// Returns what `find` finds for the last item; null when it finds nothing for one of them.
template <typename Find>
auto FindForAll(const OrderItems& items, Find find) {
  // Starting with null makes an empty choice find nothing.
  std::invoke_result_t<Find, const OrderItem&> found = nullptr;
  for (const OrderItem& item : items) {
    found = find(item);
    // The null that ends the loop is also the result, so one item without a match outweighs the
    // matches before it.
    if (!found) break;
  }
  return found;
}

/// Returns what `find` finds first for a piece of the selection.
template <typename Find>
auto FindForAny(const IPDF_OrderDataiterator::Selection& selection, Find find) {
  std::invoke_result_t<Find, const ContentPiece&> found = nullptr;
  // A null selection counts as one without pieces.
  for (const ContentPiece& piece : selection ? ToSelection(selection)->GetPieces() : ContentPieces()) {
    found = find(piece);
    if (found) break;
  }
  return found;
}

}  // namespace

uint32_t CPDF_OrderDataiterator::GetItemType(int item) {
  const OrderItems items = data_.PickItems(pageIndex_, {item});
  // An order item has at least one piece of content, and the first one gives the type for the
  // whole. 0 means that there is no such item.
  return items.empty() ? 0 : items[0][0]->GetType();
}

IPDF_OrderDataiterator::ContentEnds CPDF_OrderDataiterator::GetItemEnds(int item) {
  const OrderItems items = data_.PickItems(pageIndex_, {item});
  return items.empty() ? ContentEnds() : ContentEnds(items[0].front(), items[0].back());
}

ContentPieces CPDF_OrderDataiterator::FindInRect(int pageIndex, const FloatRect& rect, TextChoice choice) const {
  const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(data_.GetDocument(), pageIndex);
  const CQPD_AnnotListProxy annotations = GetProviderProxy()->GetAnnotListProxy(data_.GetDocument(), pageIndex);
  return CollectItemsInRect(page.GetPage(), annotations.GetAnnotList(), rect, choice);
}

IPDF_OrderDataiterator::Selection CPDF_OrderDataiterator::GetItemsInRect(const FloatRect& rect, bool textOnly,
                                                                         bool exactText) {
  const auto selection = std::make_shared<CPDF_OrderDataInRect>(pageIndex_, textOnly);
  // With exactText the choice goes by glyphs, otherwise by words. Later changes through
  // CollectObjectInfos and CollectObjectInfosEx go by words in either case.
  selection->Add(FindInRect(pageIndex_, rect, exactText ? TextChoice::kGlyphs : TextChoice::kWords));
  return selection;
}

IPDF_OrderDataiterator::Selection CPDF_OrderDataiterator::GetItemsAtPoint(const FloatPoint& point) {
  const auto selection = std::make_shared<CPDF_OrderDataInRect>(pageIndex_, false);
  const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(data_.GetDocument(), pageIndex_);
  selection->Add(CollectItemsAtPoint(page.GetPage(), point));
  return selection;
}

void CPDF_OrderDataiterator::CollectObjectInfos(const Selection& selection, const FloatRect& rect) {
  CPDF_OrderDataInRect* chosen = ToSelection(selection);
  // The selection's own page is searched, which needn't be the page of this iterator.
  if (chosen) chosen->Add(FindInRect(chosen->GetPageIndex(), rect, TextChoice::kWords));
}

void CPDF_OrderDataiterator::CollectObjectInfosEx(const Selection& selection, const FloatRect& rect) {
  CPDF_OrderDataInRect* chosen = ToSelection(selection);
  if (chosen) chosen->Remove(FindInRect(chosen->GetPageIndex(), rect, TextChoice::kWords));
}

std::vector<Node> CPDF_OrderDataiterator::GetReferences(const OrderItem& item) const {
  const auto tree = FindTagTree(data_.GetDocument());
  std::vector<Node> references;
  // Content without a node in the tag tree is passed over, so the result can be shorter than the
  // item, and it is empty when there is no tree.
  for (const auto& content : item)
    if (const Node reference = tree ? tree->GetNodeByHandle(content->GetStructNode()) : nullptr)
      references.push_back(reference);
  return references;
}

std::vector<Node> CPDF_OrderDataiterator::GetReferences(const ContentPiece& piece) const {
  const auto tree = FindTagTree(data_.GetDocument());
  const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(data_.GetDocument(), pageIndex_);
  if (!tree || !page.GetPage()) return {};
  // An annotation is looked up as an object of the page, other content by its location there.
  if (piece.annotation) return tree->GetNodesOfObjects({{piece.annotation, page.GetPage()}});
  return tree->GetNodesOfContentItem({piece.GetLocation(page.GetPage())});
}

Node CPDF_OrderDataiterator::FindInTable(const std::vector<Node>& references) const {
  const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(data_.GetDocument(), pageIndex_);
  const auto editor = GetTableEditorMgr().GetTableEditor(data_.GetDocument());
  for (const Node& reference : references)
    if (editor->IsEditableTable(page.GetPage(), reference)) return reference;
  return nullptr;
}

Node CPDF_OrderDataiterator::GetItemsElement(const std::vector<int>& items) {
  // PickItems puts the places in ascending order, so for {5, 2} the reference found for item 5 is
  // returned, even if item 2 is in another table. Places without an item are dropped and don't
  // spoil the match.
  return FindForAll(data_.PickItems(pageIndex_, items),
                    [&](const auto& item) { return FindInTable(GetReferences(item)); });
}

Node CPDF_OrderDataiterator::GetContentElement(const Selection& selection) {
  return FindForAny(selection, [&](const auto& piece) { return FindInTable(GetReferences(piece)); });
}

QPD_StructElement* CPDF_OrderDataiterator::GetItemsElementHandle(const std::vector<int>& items) {
  return FindForAll(data_.PickItems(pageIndex_, items),
                    [&](const auto& item) { return FindFigure(GetReferences(item)); });
}

QPD_StructElement* CPDF_OrderDataiterator::GetContentElementHandle(const Selection& selection) {
  return FindForAny(selection, [&](const auto& piece) { return FindFigure(GetReferences(piece)); });
}

QPD_FormField* CPDF_OrderDataiterator::GetItemsStructParent(const std::vector<int>& items) {
  // The first piece of content is enough, since an annotation is an item of its own.
  return FindForAll(data_.PickItems(pageIndex_, items),
                    [&](const auto& item) { return GetFormFieldOfDict(item[0]->GetAnnotDict()); });
}

QPD_FormField* CPDF_OrderDataiterator::GetContentStructParent(const Selection& selection) {
  // Pieces that are no annotations have a null dictionary here and are passed over.
  return FindForAny(selection, [&](const auto& piece) { return GetFormFieldOfDict(piece.annotation); });
}

QPD_FormField* CPDF_OrderDataiterator::GetFormFieldOfDict(QPD_Dictionary* widget) const {
  // Fields that the structure doesn't know are left out.
  if (!widget || !PDFDictionaryGetElement(widget, "StructParent")) return nullptr;
  QPD_InteractiveForm* form = GetProvider().GetInteractiveForm(data_.GetDocument(), pageIndex_);
  return PDFFormControlGetField(PDFInteractiveFormGetControl(form, widget));
}

}  // namespace lumarch
