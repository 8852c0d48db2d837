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
using ContentItem = std::shared_ptr<CPDF_ContentItem>;

/// The containers with the MCID in one stream, or in any for null.
void CollectTagged(const ContentItem& parent, QPD_Dictionary* parentStream, QPD_Dictionary* stream, int mcid,
                   Items& found) {
  for (const ContentItem& item : parent->GetChildren()) {
    const bool isInStream = !stream || parentStream == stream;
    if (isInStream && item->GetType() == kContentContainer &&
        static_cast<CPDF_ContainerContentItem&>(*item).GetOwnMCID() == mcid) {
      found.push_back(item);
      continue;
    }
    const bool isForm = item->GetType() == kContentForm;
    CollectTagged(item, isForm ? ObjectContainerGetDictionary(GetFormObjects(item->GetPageObject())) : parentStream,
                  stream, mcid, found);
  }
}

/// The items that show the object: an annotation, or a form by its stream.
void CollectShowing(const ContentItem& parent, QPD_Dictionary* object, Items& found) {
  for (const ContentItem& item : parent->GetChildren()) {
    const bool isForm = item->GetType() == kContentForm;
    if (item->GetAnnotDict() == object ||
        (isForm && ObjectContainerGetDictionary(GetFormObjects(item->GetPageObject())) == object)) {
      found.push_back(item);
    }
    CollectShowing(item, object, found);
  }
}

}  // namespace

std::shared_ptr<ITagTreeNode> CPDF_DocContent::FindTagNodeOfItem(const Item& item) {
  const auto tree =
      std::dynamic_pointer_cast<IInnerTagTree>(GetTagTreeManager().GetTagTree(GetDocument(), false, true));
  QPD_StructNode* node = tree && item ? item->GetStructNode() : nullptr;
  return node ? tree->GetNodeByHandle(node) : nullptr;
}

CPDF_DocContent::PageItem CPDF_DocContent::GetLoadedPageItem(int pageIndex) {
  const PageItem page = GetPageItem(pageIndex);
  LoadPageItems(page);
  return page;
}

Items CPDF_DocContent::FindMarkedContent(QPD_StructNode* reference) {
  QPD_Dictionary* pageDict = StructNodeGetPage(reference);
  const PageItem page = GetLoadedPageItem(GetIndexOfPage(GetDocument(), pageDict));
  QPD_MarkedContentRef* marked = StructNodeGetMCR(reference);
  const int mcid = MarkedContentRefGetMCID(marked);
  Items found;
  if (!page || mcid < 0) return found;
  QPD_Dictionary* stream = MarkedContentRefGetStream(marked);
  CollectTagged(page, pageDict, stream, mcid, found);
  // Some files don't say that the content is in a form.
  if (found.empty() && stream == pageDict) CollectTagged(page, pageDict, nullptr, mcid, found);
  return found;
}

Items CPDF_DocContent::FindObject(int pageIndex, QPD_Dictionary* object) {
  Items found;
  const PageItem page = GetLoadedPageItem(pageIndex);
  if (page && object) CollectShowing(page, object, found);
  return found;
}

Items CPDF_DocContent::CollectItemsOfStructNode(QPD_StructNode* node) {
  switch (StructNodeGetKind(node)) {
    case kStructMarkedContent:
      return FindMarkedContent(node);
    case kStructObjectReference:
      return FindObject(GetIndexOfPage(GetDocument(), StructNodeGetPage(node)),
                        ObjectRefGetObject(StructNodeGetObjectRef(node)));
  }
  Items items;
  QPD_StructElement* element = StructNodeGetElement(node);
  const int count = StructElementCountKids(element);
  for (int i = 0; i < count; ++i) {
    const Items below = CollectItemsOfStructNode(StructElementGetKid(element, i));
    // Callers show the last content first.
    items.insert(items.begin(), below.begin(), below.end());
  }
  return items;
}

Items CPDF_DocContent::FindFeedbackItem(int pageIndex, QPD_ValidatorFeedbackItem* finding) {
  // The place is null unless the finding is of its kind.
  if (auto* place = ValidatorFeedbackItemGetObjectLocation(finding)) {
    return FindObject(pageIndex, PDFObjectGetDict(ValidatorObjectLocationGetObject(place)));
  }
  if (auto* place = ValidatorFeedbackItemGetOtherLocation(finding)) {
    return FindObject(pageIndex, PDFObjectGetDict(ValidatorOtherLocationGetObject(place)));
  }
  if (auto* place = ValidatorFeedbackItemGetElementLocation(finding)) {
    return CollectItemsOfStructNode(StructNodeFromElement(ValidatorElementLocationGetElement(place)));
  }
  return {};
}

}  // namespace lumarch
