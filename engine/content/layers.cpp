/*
 * Finds what layers hide, in two directions: from one item up through its parents, and from a
 * page's list down through its forms. Both ask the document whether it shows a layer. The way down
 * hands the hidden state on to nested forms and gathers the result in one map for the whole page.
 */
#include "engine/content/layers.h"

#include <unordered_map>

#include "engine/content/content_marks.h"
#include "engine/content/object_container.h"
#include "platform/interface/content_mark.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

/// Whether each object is shown anywhere. A form can be painted in several places, and be hidden in some of them.
using Visibility = std::unordered_map<QPD_PageObject*, bool>;

void CollectVisibility(QPD_PageObjectHolder* list, QPD_Document* document, bool isHidden, Visibility& isShown) {
  const auto hides = [&](QPD_Dictionary* layer) { return !PDFDocumentShowsLayer(document, layer); };
  // A form is hidden by its own "OC" entry or by anything around it. Once hidden, nothing further
  // in can show it again.
  isHidden = isHidden || hides(PDFDictionaryGetDict(ObjectContainerGetDictionary(list), "OC"));
  for (const ListedObject& listed : ListObjects(list)) {
    bool isHiddenHere = isHidden;
    for (const MarkItem& item : GetMarkItems(listed.object))
      isHiddenHere = isHiddenHere || (item.IsLayer() && hides(item.GetProperties()));
    // A new entry starts as false, and one visible painting is enough to set it for good. An
    // object painted once hidden and once shown ends as shown.
    isShown[listed.object] |= !isHiddenHere;
    if (QPD_PageObjectHolder* form = GetFormObjects(listed.object))
      CollectVisibility(form, document, isHiddenHere, isShown);
  }
}

}  // namespace

std::vector<QPD_Dictionary*> GetHidingLayers(ContentItem item) {
  std::vector<QPD_Dictionary*> layers;
  for (; item; item = item->GetParentItem()) {
    QPD_Dictionary* layer = item->IsLayer() ? item->GetMarkPropertyDict() : nullptr;
    if (layer && !PDFDocumentShowsLayer(item->GetDocument(), layer)) layers.push_back(layer);
  }
  return layers;
}

std::unordered_set<QPD_PageObject*> FindHiddenObjects(QPD_Page* page) {
  Visibility isShown;
  QPD_Document* document = PDFPageGetDocument(page);
  // Without "OCProperties" the document has no layers, so the walk is spared and the result is
  // empty.
  if (PDFDictionaryKeyExist(PDFDocumentGetRoot(document), "OCProperties"))
    CollectVisibility(PDFPageGetObjectHolder(page), document, false, isShown);
  std::unordered_set<QPD_PageObject*> hidden;
  for (const auto& [object, isObjectShown] : isShown)
    if (!isObjectShown) hidden.insert(object);
  return hidden;
}

}  // namespace lumarch
