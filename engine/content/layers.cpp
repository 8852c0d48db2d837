#include "engine/content/layers.h"

#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/string_helpers.h"

namespace lumarch {

namespace {

bool Has(QPD_Array* array, QPD_Dictionary* layer) {
  for (int i = 0; i < PDFArrayGetCount(array); ++i)
    if (PDFArrayGetDict(array, i) == layer) return true;
  return false;
}

bool IsShown(QPD_Document* document, QPD_Dictionary* layer) {
  // One that goes by a single other layer does as that one.
  QPD_Dictionary* group = PDFDictionaryKeyExist(layer, "OCGs") ? PDFDictionaryGetDict(layer, "OCGs") : layer;
  const bool isReversed = HostBytes(PDFDictionaryGetString, layer, "P").ends_with("Off");
  if (!group || isReversed || PDFDictionaryKeyExist(layer, "VE")) return false;
  QPD_Dictionary* layers = PDFDictionaryGetDict(PDFDocumentGetRoot(document), "OCProperties");
  QPD_Dictionary* state = PDFDictionaryGetDict(layers, "D");
  const bool isOff = HostBytes(PDFDictionaryGetString, state, "BaseState") == "OFF";
  return isOff ? Has(PDFDictionaryGetArray(state, "ON"), group) : !Has(PDFDictionaryGetArray(state, "OFF"), group);
}

}  // namespace

std::vector<QPD_Dictionary*> GetHidingLayers(ContentItem item) {
  std::vector<QPD_Dictionary*> layers;
  for (; item; item = item->GetParentItem()) {
    QPD_Dictionary* layer = item->IsLayer() ? item->GetMarkPropertyDict() : nullptr;
    if (layer && !IsShown(item->GetDocument(), layer)) layers.push_back(layer);
  }
  return layers;
}

}  // namespace lumarch
