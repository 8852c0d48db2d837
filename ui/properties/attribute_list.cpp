#include "ui/properties/attribute_list.h"

#include <algorithm>

#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

AttributeList::AttributeList(QPD_Dictionary* holder, std::string key) : key_(std::move(key)) {
  QPD_Object* stored = PDFDictionaryGetElement(holder, key_.c_str());
  QPD_Object* value = PDFObjectGetDirect(stored);
  if (!value) return;
  QPD_Array* array = PDFObjectGetArray(value);
  isArray_ = array != nullptr;
  // A value that holds no attributes gives way to the first that are made.
  if (PDFObjectGetDict(value)) elements_.push_back({stored, nullptr});
  const int count = PDFArrayGetCount(array);
  for (int i = 0; i < count; ++i) elements_.push_back({PDFArrayGetElement(array, i), nullptr});
}

void AttributeList::ShowIn(EditedEntry& group) {
  for (Element& element : elements_) {
    const int type = PDFObjectGetDirectType(element.stored);
    if (type != kPDFDictionary && (isArray_ || type != kPDFStream)) continue;
    element.entry = EditedEntry::MakeRoot(element.stored);
    group.Attach(element.entry);
  }
}

bool AttributeList::Write(QPD_Document* document, QPD_Dictionary* holder, EditedEntry& group, bool isElement) {
  bool changed = false, isSame = true;
  std::vector<QPD_Object*> objects;
  const auto& entries = group.GetKids();
  for (const Element& element : elements_) {
    if (element.entry && std::ranges::find(entries, element.entry) == entries.end()) {
      isSame = false;
      continue;
    }
    if (element.entry) changed |= element.entry->WriteChanges(document);
    if (!isElement || PDFObjectGetDirectType(element.stored) != kPDFNumber) objects.push_back(element.stored);
  }
  for (const EditedEntry::Entry& entry : entries) {
    if (entry->GetObject()) continue;
    isSame = false;
    objects.push_back(entry->MakeObject(document));
    PDFDocumentAddIndirectObject(document, objects.back());
  }
  if (isSame && (!changed || objects.size() == elements_.size())) return changed;

  if (objects.empty()) {
    PDFDictionaryRemoveKey(holder, key_.c_str());
  } else if (objects.size() == 1 && (isElement || !isArray_)) {
    PDFDictionarySetDirect(holder, key_.c_str(), objects.front());
  } else {
    QPD_Array* array = PDFArrayNew();
    for (QPD_Object* object : objects) PDFArrayAdd(array, object, document);
    PDFDictionarySetDirect(holder, key_.c_str(), AsObject(array));
  }
  return true;
}

EditedEntry::Entry AddAttributeObject(EditedEntry& group) {
  const EditedEntry::Entry object = group.AddKid({}, kPDFDictionary);
  object->AddKid(u"O", kPDFName, u"Layout");
  return object;
}

}  // namespace accessibility_plugin
