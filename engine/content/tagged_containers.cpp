/*
 * Walks the content tree of a page once and files its containers by MCID, so that Find needs no
 * second walk and only has to pick the entries whose stream is that of the reference.
 */
#include "engine/content/tagged_containers.h"

#include "engine/content/object_container.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

TaggedContainers::TaggedContainers(const ContentItem& pageItem)
    : page_(pageItem ? pageItem->GetPage() : CQPD_PageProxy()), objects_(page_.GetPage()) {
  if (pageItem) AddChildren(*pageItem, PDFPageGetDict(page_.GetPage()));
}

void TaggedContainers::AddChildren(const CPDF_ContentItem& parent, QPD_Dictionary* stream) {
  for (const auto& item : parent.GetChildren()) {
    const int mcid = item->GetType() == kContentContainer ? item->GetContainer()->GetOwnMCID() : -1;
    // A page and a form on it may both use MCID 0, so one entry can hold containers of several
    // streams.
    if (mcid >= 0) byMCID_[mcid].push_back({item, stream});
    const bool isForm = item->GetType() == kContentForm;
    // Below a form the MCIDs count in the form's dictionary; elsewhere the parent's stream is
    // passed on.
    AddChildren(*item, isForm ? ObjectContainerGetDictionary(GetFormObjects(item->GetPageObject())) : stream);
  }
}

std::vector<std::shared_ptr<IPDF_ContentItem>> TaggedContainers::Find(QPD_MarkedContentRef* reference) const {
  std::vector<std::shared_ptr<IPDF_ContentItem>> found;
  const auto containers = byMCID_.find(MarkedContentRefGetMCID(reference));
  if (containers == byMCID_.end()) return found;
  QPD_Dictionary* stream = objects_.FindStream(reference);
  for (const Container& container : containers->second)
    if (container.stream == stream) found.push_back(container.item);
  return found;
}

}  // namespace lumarch
