#include "engine/content/layers.h"

#include <string>
#include <unordered_map>

#include "engine/content/content_marks.h"
#include "engine/content/object_container.h"
#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/string_helpers.h"

namespace lumarch {

namespace {

/// What the layers of a document show when it is opened.
class LayerStates {
 public:
  explicit LayerStates(QPD_Document* document)
      : states_(PDFDictionaryGetDict(PDFDictionaryGetDict(PDFDocumentGetRoot(document), "OCProperties"), "D")),
        isOnByDefault_(HostBytes(PDFDictionaryGetString, states_, "BaseState") != "OFF") {}

  bool IsShown(QPD_Dictionary* layer) const {
    if (QPD_Array* expression = PDFDictionaryGetArray(layer, "VE")) return IsTrue(expression, 0);
    if (QPD_Dictionary* group = PDFDictionaryGetDict(layer, "OCGs")) return IsOn(group) != IsReversed(layer);
    QPD_Array* groups = PDFDictionaryGetArray(layer, "OCGs");
    if (!groups) return IsOn(layer);
    const std::string policy = HostBytes(PDFDictionaryGetString, layer, "P");
    const bool needsAll = policy.starts_with("All");
    const int count = PDFArrayGetCount(groups);
    for (int i = 0; i < count; ++i)
      if ((IsOn(PDFArrayGetDict(groups, i)) != IsReversed(layer)) != needsAll) return !needsAll;
    return needsAll || count == 0;
  }

 private:
  static bool IsReversed(QPD_Dictionary* layer) {
    return HostBytes(PDFDictionaryGetString, layer, "P").ends_with("Off");
  }

  bool IsOn(QPD_Dictionary* group) const {
    QPD_Array* exceptions = PDFDictionaryGetArray(states_, isOnByDefault_ ? "OFF" : "ON");
    for (int i = 0; i < PDFArrayGetCount(exceptions); ++i)
      if (PDFArrayGetDict(exceptions, i) == group) return !isOnByDefault_;
    return isOnByDefault_;
  }

  /// Groups that are joined by "And", "Or" and "Not".
  bool IsTrue(QPD_Array* expression, int depth) const {
    constexpr int kDeepest = 30;
    const std::string joint = HostBytes(PDFArrayGetString, expression, 0);
    for (int i = 1; i < PDFArrayGetCount(expression) && depth < kDeepest; ++i) {
      QPD_Array* inner = PDFObjectGetArray(PDFArrayGetElementValue(expression, i));
      const bool isTrue = inner ? IsTrue(inner, depth + 1) : IsOn(PDFArrayGetDict(expression, i));
      if (joint == "Not") return !isTrue;
      if (isTrue == (joint == "Or")) return isTrue;
    }
    return joint != "Or";
  }

  QPD_Dictionary* states_;
  bool isOnByDefault_;
};

/// A form can be painted in several places, and be hidden in some of them.
using Visibility = std::unordered_map<QPD_PageObject*, bool>;

void CollectVisibility(QPD_PageObjectHolder* list, const LayerStates& states, bool isHidden, Visibility& isShown) {
  const auto hides = [&](QPD_Dictionary* layer) { return layer && !states.IsShown(layer); };
  isHidden = isHidden || hides(PDFDictionaryGetDict(ObjectContainerGetDictionary(list), "OC"));
  for (const ListedObject& listed : ListObjects(list)) {
    bool isHiddenHere = isHidden;
    for (const MarkItem& item : GetMarkItems(listed.object))
      isHiddenHere = isHiddenHere || (item.IsLayer() && hides(item.GetProperties()));
    isShown[listed.object] |= !isHiddenHere;
    if (QPD_PageObjectHolder* form = GetFormObjects(listed.object))
      CollectVisibility(form, states, isHiddenHere, isShown);
  }
}

}  // namespace

std::vector<QPD_Dictionary*> GetHidingLayers(ContentItem item) {
  std::vector<QPD_Dictionary*> layers;
  for (; item; item = item->GetParentItem()) {
    QPD_Dictionary* layer = item->IsLayer() ? item->GetMarkPropertyDict() : nullptr;
    if (layer && !LayerStates(item->GetDocument()).IsShown(layer)) layers.push_back(layer);
  }
  return layers;
}

std::unordered_set<QPD_PageObject*> FindHiddenObjects(QPD_Page* page) {
  Visibility isShown;
  QPD_Document* document = PDFPageGetDocument(page);
  if (PDFDictionaryKeyExist(PDFDocumentGetRoot(document), "OCProperties"))
    CollectVisibility(PDFPageGetObjectHolder(page), LayerStates(document), false, isShown);
  std::unordered_set<QPD_PageObject*> hidden;
  for (const auto& [object, isObjectShown] : isShown)
    if (!isObjectShown) hidden.insert(object);
  return hidden;
}

}  // namespace lumarch
