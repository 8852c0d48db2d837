#include "engine/content/object_container.h"

#include "platform/interface/page_object.h"
#include "platform/interface/pdf_form.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

/// Pages and forms have the same operations under names of their own.
template <typename PageOperation, typename FormOperation, typename... Arguments>
auto Ask(QPD_PageObjectHolder* holder, const PageOperation& ofPage, const FormOperation& ofForm,
         Arguments... arguments) {
  QPD_Form* form = PageObjectHolderGetForm(holder);
  return form ? ofForm(form, arguments...) : ofPage(PageObjectHolderGetPage(holder), arguments...);
}

}  // namespace

uint64_t ObjectContainerGetFirstPosition(QPD_PageObjectHolder* holder) {
  return Ask(holder, PDFPageGetFirstObjectPosition, PDFFormGetFirstObjectPosition);
}

uint64_t ObjectContainerGetLastPosition(QPD_PageObjectHolder* holder) {
  return Ask(holder, PDFPageGetLastObjectPosition, PDFFormGetLastObjectPosition);
}

QPD_PageObject* ObjectContainerGetNext(QPD_PageObjectHolder* holder, uint64_t* position) {
  return Ask(holder, PDFPageGetNextObject, PDFFormGetNextObject, position);
}

QPD_PageObject* ObjectContainerGetPrev(QPD_PageObjectHolder* holder, uint64_t* position) {
  return Ask(holder, PDFPageGetPrevObject, PDFFormGetPrevObject, position);
}

QPD_PageObject* ObjectContainerGetAt(QPD_PageObjectHolder* holder, uint64_t position) {
  return Ask(holder, PDFPageGetObjectAtPosition, PDFFormGetObjectAtPosition, position);
}

QPD_PageObject* ObjectContainerGetByIndex(QPD_PageObjectHolder* holder, int index) {
  return Ask(holder, PDFPageGetObjectByIndex, PDFFormGetObjectByIndex, index);
}

int ObjectContainerIndexOf(QPD_PageObjectHolder* holder, QPD_PageObject* object) {
  return Ask(holder, PDFPageGetObjectIndex, PDFFormGetObjectIndex, object);
}

QPD_Dictionary* ObjectContainerGetDictionary(QPD_PageObjectHolder* holder) {
  return Ask(holder, PDFPageGetDict, PDFFormGetDict);
}

QPD_Stream* ObjectContainerGetFormStream(QPD_PageObjectHolder* holder) {
  return PDFFormGetStream(PageObjectHolderGetForm(holder));
}

uint64_t ObjectContainerInsertAt(QPD_PageObjectHolder* holder, uint64_t after, QPD_PageObject* object) {
  return Ask(holder, PDFPageInsertObject, PDFFormInsertObject, after, object);
}

uint64_t ObjectContainerMoveAfter(QPD_PageObjectHolder* holder, uint64_t position, uint64_t after) {
  return Ask(holder, PDFPageInsertObjectAtPosition, PDFFormInsertObjectAtPosition, position, after);
}

void ObjectContainerRemove(QPD_PageObjectHolder* holder, uint64_t position) {
  Ask(holder, PDFPageRemoveObjectAt, PDFFormRemoveObjectAt, position);
}

std::vector<ListedObject> ListObjects(QPD_PageObjectHolder* holder) {
  std::vector<ListedObject> objects;
  uint64_t position = ObjectContainerGetFirstPosition(holder);
  while (const uint64_t current = position) {
    if (QPD_PageObject* object = ObjectContainerGetNext(holder, &position)) objects.push_back({current, object});
  }
  return objects;
}

QPD_PageObjectHolder* GetFormObjects(QPD_PageObject* object) {
  return PDFFormGetObjectHolder(FormObjectGetForm(object));
}

}  // namespace lumarch
