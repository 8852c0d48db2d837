/*
 * Reads the attribute objects under one key, shows them as editable entries and writes the result
 * back. The constructor notes the stored objects in elements_, ShowIn attaches entries for those
 * that can be edited, and Write compares these entries with the group. ShowIn therefore comes
 * before Write, with the same group: an element without an entry counts as not shown.
 */
#include "ui/properties/attribute_list.h"

#include <algorithm>

#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_object.h"

namespace accessibility_plugin {

namespace {

bool HoldsAttributes(QPD_Object* object) {
  const int type = PDFObjectGetDirectType(object);
  return type == kPDFDictionary || type == kPDFStream;
}

}  // namespace

AttributeList::AttributeList(Owner owner, QPD_Dictionary* holder, std::string key)
    : owner_(owner), key_(std::move(key)) {
  // The stored object may be a reference and the value its target. The list keeps the stored one,
  // so that a reference is written back as a reference.
  QPD_Object* stored = PDFDictionaryGetElement(holder, key_.c_str());
  QPD_Object* value = PDFObjectGetDirect(stored);
  if (!value) return;
  QPD_Array* array = PDFObjectGetArray(value);
  isArray_ = array != nullptr;
  // Keeps only a value that holds attributes. Any other value gives way to the first attributes that are made.
  if (HoldsAttributes(value)) elements_.push_back({stored, nullptr});
  const int count = PDFArrayGetCount(array);
  for (int i = 0; i < count; ++i) elements_.push_back({PDFArrayGetElement(array, i), nullptr});
}

void AttributeList::ShowIn(EditedEntry& group) {
  for (Element& element : elements_) {
    if (isArray_ && PDFObjectGetDirectType(element.stored) != kPDFDictionary) continue;
    element.entry = EditedEntry::MakeRoot(element.stored);
    group.Attach(element.entry);
  }
}

bool AttributeList::Write(QPD_Document* document, QPD_Dictionary* holder, EditedEntry& group) {
  bool changed = false;
  std::vector<QPD_Object*> stored, objects;
  for (const Element& element : elements_) {
    stored.push_back(element.stored);
    // An entry without a parent was taken out of the group, so its object is left out of the new
    // list.
    if (element.entry && !element.entry->GetParent()) {
      changed = true;
      continue;
    }
    if (element.entry) changed |= element.entry->WriteChanges(document);
    // An element with [dictionary, 0, dictionary, 1] is left with its two dictionaries; a class
    // keeps the four.
    if (owner_ == kOfClass || HoldsAttributes(element.stored)) objects.push_back(element.stored);
  }
  for (const EditedEntry::Entry& entry : group.GetKids()) {
    // Entries with an object were handled in the loop above.
    if (entry->GetObject() || entry->GetKids().empty()) continue;
    changed = true;
    objects.push_back(entry->MakeObject(document));
    PDFDocumentAddIndirectObject(document, objects.back());
  }
  // WriteChanges works on the entries' objects, so the key is stored anew only when the list of
  // objects differs. Dropped revision numbers alone do not count as a change and are not written.
  if (changed && objects != stored) Store(document, holder, objects);
  return changed;
}

void AttributeList::Store(QPD_Document* document, QPD_Dictionary* holder,
                          const std::vector<QPD_Object*>& objects) const {
  if (std::ranges::none_of(objects, HoldsAttributes)) {
    PDFDictionaryRemoveKey(holder, key_.c_str());
  } else if (objects.size() == 1 && (owner_ == kOfElement || !isArray_)) {
    // An element's array that is down to one object becomes that object, while a class keeps its
    // array.
    PDFDictionarySetDirect(holder, key_.c_str(), objects.front());
  } else {
    QPD_Array* array = PDFArrayNew();
    for (QPD_Object* object : objects) PDFArrayAdd(array, object, document);
    PDFDictionarySetDirect(holder, key_.c_str(), AsObject(array));
  }
}

EditedEntry::Entry AddAttributeObject(EditedEntry& group) {
  const EditedEntry::Entry object = group.AddKid({}, kPDFDictionary);
  // This first entry also means that Write does not drop the new object as empty.
  object->AddKid(u"O", kPDFName, u"Layout");
  return object;
}

}  // namespace accessibility_plugin
