#include "engine/content/form_use.h"

#include <algorithm>
#include <set>

#include "engine/content/marked_content.h"
#include "engine/content/object_container.h"
#include "engine/content/provider_proxy.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_form.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/string_helpers.h"

namespace lumarch {

namespace {

/// Whether content with these resources can paint the form, itself or through other forms. Each dictionary is visited
/// once: forms often have the resources of their page.
bool Names(QPD_Dictionary* resources, QPD_Dictionary* form, std::set<QPD_Dictionary*>& visited) {
  if (!resources || !visited.insert(resources).second) return false;
  QPD_Dictionary* objects = PDFDictionaryGetDict(resources, "XObject");
  uint64_t position = PDFDictionaryGetStartPosition(objects);
  while (position) {
    ByteStringHolder key(ByteStringNew());
    QPD_Object* value = PDFDictionaryGetNextElement(objects, &position, key.Address());
    QPD_Dictionary* object = PDFObjectGetDict(PDFObjectGetDirect(value));
    if (object == form || Names(PDFDictionaryGetDict(object, "Resources"), form, visited)) return true;
  }
  return false;
}

}  // namespace

bool IsPaintedOnce(QPD_Document* document, QPD_Form* form) {
  if (!form) return true;
  int paintings = 0;
  const int count = PDFDocumentGetPageCount(document);
  for (int i = 0; i < count && paintings < 2; ++i) {
    const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(document, i);
    std::set<QPD_Dictionary*> visited;
    QPD_Object* resources = PDFPageGetInheritableAttribute(page.GetPage(), "Resources");
    if (!Names(PDFObjectGetDict(resources), PDFFormGetDict(form), visited)) continue;
    ForEachObjectList(page.GetPage(), [&](QPD_PageObjectHolder* list, const FloatMatrix&) {
      paintings += ObjectContainerGetDictionary(list) == PDFFormGetDict(form);
    });
  }
  return paintings == 1;
}

bool Paints(QPD_PageObjectHolder* list, QPD_PageObjectHolder* other) {
  if (ObjectContainerGetDictionary(list) == ObjectContainerGetDictionary(other)) return true;
  return std::ranges::any_of(ListObjects(list), [&](const ListedObject& listed) {
    QPD_PageObjectHolder* inner = GetFormObjects(listed.object);
    return inner && Paints(inner, other);
  });
}

}  // namespace lumarch
