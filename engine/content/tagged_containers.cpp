#include "engine/content/tagged_containers.h"

#include "engine/content/object_container.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

TaggedContainers::TaggedContainers(const std::shared_ptr<CPDF_ContentItem>& pageItem, QPD_Dictionary* page)
    : page_(page) {
  if (pageItem) AddChildren(*pageItem, page);
}

void TaggedContainers::AddChildren(const CPDF_ContentItem& parent, QPD_Dictionary* stream) {
  for (const auto& item : parent.GetChildren()) {
    const int mcid = item->GetType() == kContentContainer ? item->GetContainer()->GetOwnMCID() : -1;
    if (mcid >= 0) byMCID_[mcid].push_back({item, stream});
    const bool isForm = item->GetType() == kContentForm;
    AddChildren(*item, isForm ? ObjectContainerGetDictionary(GetFormObjects(item->GetPageObject())) : stream);
  }
}

std::vector<std::shared_ptr<IPDF_ContentItem>> TaggedContainers::Find(QPD_MarkedContentRef* reference) const {
  std::vector<std::shared_ptr<IPDF_ContentItem>> found;
  const auto containers = byMCID_.find(MarkedContentRefGetMCID(reference));
  if (containers == byMCID_.end()) return found;
  QPD_Dictionary* stream = MarkedContentRefGetStream(reference);
  for (const Container& container : containers->second)
    if (!stream || container.stream == stream) found.push_back(container.item);
  if (!found.empty() || stream != page_) return found;
  // Some files don't say that the content is in a form.
  for (const Container& container : containers->second) found.push_back(container.item);
  return found;
}

}  // namespace lumarch
