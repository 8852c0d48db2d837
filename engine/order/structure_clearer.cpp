/*
 * Takes the marks with an MCID off the objects of a page and gathers the references that the tree
 * has for them and for the annotations. Only then are these references deleted, followed by the
 * elements this leaves empty and the StructParents keys of the page and its unshared forms.
 */
#include "engine/order/structure_clearer.h"

#include <set>
#include <vector>

#include "engine/content/marked_content.h"
#include "engine/content/object_container.h"
#include "engine/content/page_content_edit.h"
#include "engine/content/provider_proxy.h"
#include "engine/order/emptied_elements.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_annotation.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

/// Answers their references. What a form says for another page that paints it too stays.
std::set<ITagTree::Node> RemoveMCIDs(PageContentEdit& edit, CTagTree* tree, QPD_Page* page,
                                     QPD_PageObjectHolder* list) {
  QPD_Dictionary* pageDict = PDFPageGetDict(page);
  std::set<ITagTree::Node> references;
  // The test also collects: each reference found goes into the set, which holds it once even if
  // several objects share the MCID.
  const auto isCleared = [&](const MarkItem& item) {
    if (item.GetMCID() < 0) return false;
    const auto reference = tree ? tree->FindMarkedContentRaw(pageDict, list, item.GetMCID()) : nullptr;
    if (reference) references.insert(reference);
    // An item goes if its reference was found, if there is no tree, or if the tree knows no
    // content for it. It stays only when the tree has content for it but no reference was found
    // for this page.
    return reference || !tree || !StructTreeGetMCR(tree->GetStructTreeHandle(), pageDict, list, item.GetMCID(), 0);
  };
  for (const ListedObject& listed : ListObjects(list)) {
    MarkItems items = GetMarkItems(listed.object);
    // Marks are written back only for objects that lost an item.
    if (std::erase_if(items, isCleared)) edit.SetMarks({page, list, listed.position}, items);
  }
  return references;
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
  // The page, and the forms that nothing else paints.
  std::vector<QPD_Dictionary*> cleared{pageDict};
  ForEachObjectList(page.GetPage(), [&](QPD_PageObjectHolder* list, const FloatMatrix&) {
    QPD_Dictionary* dictionary = ObjectContainerGetDictionary(list);
    // A shared form keeps its key, since other places that paint it may still be looked up by it.
    if (PDFDictionaryKeyExist(dictionary, "StructParents") && !PageObjectHolderIsShared(list))
      cleared.push_back(dictionary);
    for (const auto& reference : RemoveMCIDs(edit, tree, page.GetPage(), list)) add(reference);
  });
  if (!tree) return;
  const int count = PDFAnnotListCount(annotations.GetAnnotList());
  for (int i = 0; i < count; ++i)
    add(tree->FindAnnotRefRaw(pageDict, PDFAnnotGetDict(PDFAnnotListGetAt(annotations.GetAnnotList(), i))));
  EmptiedElements emptied(*tree);
  // All references are watched before the first is deleted, while each still has its parent.
  // Emptied elements go last, as one element may hold several of the references.
  for (const auto& reference : references) emptied.Watch(reference);
  for (const auto& reference : references) tree->DeleteNode(reference, true);
  emptied.Delete();
  // The host gives each its number again with the first reference that comes back.
  for (QPD_Dictionary* dictionary : cleared) PDFDictionaryRemoveKey(dictionary, "StructParents");
}

}  // namespace lumarch
