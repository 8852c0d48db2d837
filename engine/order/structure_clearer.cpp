#include "engine/order/structure_clearer.h"

#include <set>

#include "engine/content/marked_content.h"
#include "engine/content/object_container.h"
#include "engine/content/page_content_edit.h"
#include "engine/content/provider_proxy.h"
#include "engine/order/emptied_elements.h"
#include "platform/interface/pdf_annotation.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

/// Answers the MCIDs that were there.
std::set<int> RemoveMCIDs(PageContentEdit& edit, QPD_Page* page, QPD_PageObjectHolder* list) {
  std::set<int> removed;
  for (const ListedObject& listed : ListObjects(list)) {
    MarkItems items = GetMarkItems(listed.object);
    const auto isTagged = [&](const MarkItem& item) {
      return item.GetMCID() >= 0 && (removed.insert(item.GetMCID()), true);
    };
    if (std::erase_if(items, isTagged)) edit.SetMarks({page, list, listed.position}, items);
  }
  return removed;
}

}  // namespace

void ClearPageStructure(QPD_Document* document, CTagTree* tree, int pageIndex) {
  const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(document, pageIndex);
  const CQPD_AnnotListProxy annotations = GetProviderProxy()->GetAnnotListProxy(document, pageIndex);
  QPD_Dictionary* pageDict = PDFPageGetDict(page.GetPage());
  PageContentEdit edit(document);
  ITagTree::Nodes references;
  const auto add = [&](const ITagTree::Node& reference) {
    if (reference) references.push_back(reference);
  };
  ForEachObjectList(page.GetPage(), [&](QPD_PageObjectHolder* list, const FloatMatrix&) {
    for (const int mcid : RemoveMCIDs(edit, page.GetPage(), list))
      if (tree) add(tree->FindMarkedContentRaw(pageDict, list, mcid));
  });
  if (!tree) return;
  const int count = PDFAnnotListCount(annotations.GetAnnotList());
  for (int i = 0; i < count; ++i)
    add(tree->FindAnnotRefRaw(pageDict, PDFAnnotGetDict(PDFAnnotListGetAt(annotations.GetAnnotList(), i))));
  EmptiedElements emptied(*tree);
  for (const auto& reference : references) emptied.Watch(reference);
  for (const auto& reference : references) tree->DeleteNode(reference, true);
  emptied.Delete();
}

}  // namespace lumarch
