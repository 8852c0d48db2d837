#include "extension/page_region.h"

#include <map>
#include <optional>
#include <set>

#include "common/document_access.h"
#include "core/application.h"
#include "engine/document/edit_scope.h"
#include "engine/order/order.h"
#include "engine/order/tagging/new_elements.h"
#include "extension/elements.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_object.h"

namespace accessibility_plugin {

using lumarch::DocumentRecord;

namespace {

struct PagePartCache {
  /// The "Part" of each page, by the object number of the page.
  std::map<uint32_t, QPD_StructNode*> parts;
};

TagNode GetOrCreatePagePart(lumarch::IInnerTagTree& tree, QPD_Document* document, int pageIndex) {
  const uint32_t page = PDFObjectGetObjNum(AsObject(PDFDocumentGetPage(document, pageIndex)));
  if (const TagNode known = tree.GetNodeByHandle(DocumentRecord::Of(document).Part<PagePartCache>().parts[page]))
    return known;
  const TagNode part = AppendElement(tree, tree.GetRoot(), u"Part");
  if (part) DocumentRecord::Of(document).Part<PagePartCache>().parts[page] = part->GetHostNode();
  return part;
}

uint32_t GetTagType(int32_t kind) {
  if (kind == kTableRegion) return lumarch::kTagAsTable;
  return kind == kFigureRegion ? lumarch::kTagAsFigure : lumarch::kTagAsParagraph;
}

/// Tags the selection at the end of the structure and returns the new elements, or nothing. The reading order makes
/// elements with all that they need, such as the box of a figure, only there.
std::optional<TagNodes> TagBelowRoot(lumarch::IPDF_Order& order, uint32_t type,
                                     const lumarch::IPDF_Order::Selection& selection, const TagNode& root) {
  const TagNodes before = GetKids(*root);
  if (selection->GetItems().empty() || !order.TagContentAs(type, selection, root, {})) return {};
  TagNodes made = GetKids(*root);
  std::erase_if(made,
                [known = std::set(before.begin(), before.end())](const TagNode& kid) { return known.contains(kid); });
  return made;
}

}  // namespace

bool ExtTagPageRegion(QPD_Document* document, const TemplateTagRegion* region) {
  lumarch::IPDF_Order* order = region && FindShownDocument(document) ? GetDocumentOrder(document) : nullptr;
  const auto page = order ? order->GetPageIterator(region->pageIndex) : nullptr;
  if (!page) return false;
  const lumarch::EditScope edit(document);
  const std::shared_ptr<lumarch::IInnerTagTree> tree = lumarch::GetStructureForTagging(document);
  if (!tree) return false;

  const auto selection = page->GetItemsInRect(region->rect, false, false);
  const auto made = TagBelowRoot(*order, GetTagType(region->kind), selection, tree->GetRoot());
  // The part is looked up last, because an older one goes when all its content is taken.
  const TagNode part = GetOrCreatePagePart(*tree, document, region->pageIndex);
  if (!part || !made) return false;
  for (const TagNode& element : *made) tree->MoveNode(element, part, part->GetLastChild());
  return true;
}

void ForgetPageParts(QPD_Document* document) { DocumentRecord::Of(document).RemovePart<PagePartCache>(); }

}  // namespace accessibility_plugin
