// From the structure and from findings to content items, and back.
#include "engine/content/doc_content.h"
#include "engine/content/object_container.h"
#include "engine/document/page_index.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "engine/tagtree/tag_tree_node.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/validation.h"

namespace lumarch {

namespace {

using Items = IPDF_DocContent::Items;

/// Collects the items that show the object: an annotation, or a form that is named by its stream.
void CollectShowing(const ContentItem& parent, QPD_Dictionary* object, Items& found) {
  // The walk is depth first, so an item stands in the result before those found within it.
  for (const ContentItem& item : parent->GetChildren()) {
    const bool isForm = item->GetType() == kContentForm;
    // A form is compared by the dictionary of its stream, so several items that paint the same
    // stream are all found.
    if (item->GetAnnotDict() == object ||
        (isForm && ObjectContainerGetDictionary(GetFormObjects(item->GetPageObject())) == object)) {
      found.push_back(item);
    }
    // The search goes on below a match too, since a form can hold further items that show the
    // object.
    CollectShowing(item, object, found);
  }
}

}  // namespace

std::shared_ptr<ITagTreeNode> CPDF_DocContent::FindTagNodeOfItem(const Item& item) {
  const auto tree = GetInnerTagTree(GetDocument());
  QPD_StructNode* node = tree && item ? item->GetStructNode() : nullptr;
  return node ? tree->GetNodeByHandle(node) : nullptr;
}

CPDF_DocContent::PageItem CPDF_DocContent::GetLoadedPageItem(int pageIndex) {
  const PageItem page = GetPageItem(pageIndex);
  // The search in FindObject and the containers in CollectItems work on the page's items, so these
  // are loaded before the page is handed out.
  LoadPageItems(page);
  return page;
}

Items CPDF_DocContent::FindObject(int pageIndex, QPD_Dictionary* object) {
  Items found;
  const PageItem page = GetLoadedPageItem(pageIndex);
  // A null object would equal the missing annotation dictionary of ordinary content and match it,
  // so nothing is searched for then.
  if (page && object) CollectShowing(page, object, found);
  return found;
}

void CPDF_DocContent::CollectItems(QPD_StructNode* node, std::map<int, TaggedContainers>& pages, Items& items) {
  // An element only passes its kids on, last one first at each level. With kids A and B, where B
  // holds C and D, the order is D, C, A. Items found for one single kid keep their own order.
  if (QPD_StructElement* element = StructNodeGetElement(node)) {
    // The last content comes first, as callers want to show it.
    for (int i = StructElementCountKids(element) - 1; i >= 0; --i)
      CollectItems(StructElementGetKid(element, i), pages, items);
    return;
  }
  QPD_Dictionary* page = StructNodeGetPage(node);
  const int pageIndex = GetIndexOfPage(GetDocument(), page);
  // A kid whose page is not in the document adds nothing, and the others are still collected.
  if (pageIndex < 0) return;
  QPD_MarkedContentRef* reference = StructNodeGetMCR(node);
  const Items found = reference
                          ? pages.try_emplace(pageIndex, GetLoadedPageItem(pageIndex)).first->second.Find(reference)
                          : FindObject(pageIndex, ObjectRefGetObject(StructNodeGetObjectRef(node)));
  items.insert(items.end(), found.begin(), found.end());
}

Items CPDF_DocContent::CollectItemsOfStructNode(QPD_StructNode* node) {
  // The containers of a page are set up at its first marked-content reference and reused for later
  // ones. They live for this call only, so edits between calls can't make them stale.
  std::map<int, TaggedContainers> pages;
  Items items;
  CollectItems(node, pages, items);
  return items;
}

Items CPDF_DocContent::FindFeedbackItem(int pageIndex, QPD_ValidatorFeedbackItem* finding) {
  // Each of these places is null unless the finding is of that kind.
  if (auto* place = ValidatorFeedbackItemGetObjectLocation(finding)) {
    return FindObject(pageIndex, PDFObjectGetDict(ValidatorObjectLocationGetObject(place)));
  }
  if (auto* place = ValidatorFeedbackItemGetOtherLocation(finding)) {
    return FindObject(pageIndex, PDFObjectGetDict(ValidatorOtherLocationGetObject(place)));
  }
  if (auto* place = ValidatorFeedbackItemGetElementLocation(finding)) {
    // The page index is not used here, because each kid of the element names its own page.
    return CollectItemsOfStructNode(StructNodeFromElement(ValidatorElementLocationGetElement(place)));
  }
  return {};
}

}  // namespace lumarch
