/*
 * Forwards each operation on a list of page objects to the page or the form that owns it, so that
 * other code need not tell them apart. Ask makes that choice for nearly all functions here.
 * ListObjects builds on them to take a snapshot of a list, and GetFormObjects leads from a form
 * object to the list inside it, which is how callers descend into nested forms.
 */
#include "engine/content/object_container.h"

#include "platform/interface/page_object.h"
#include "platform/interface/pdf_form.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

/// Asks the page or the form that the list belongs to. Both have the same operations under names of their own.
template <typename PageOperation, typename FormOperation, typename... Arguments>
auto Ask(QPD_PageObjectHolder* list, const PageOperation& ofPage, const FormOperation& ofForm, Arguments... arguments) {
  // A list without a form is taken to be a page's. Arguments are passed by value, so a `position`
  // pointer still lets the host move the caller's variable.
  QPD_Form* form = PageObjectHolderGetForm(list);
  return form ? ofForm(form, arguments...) : ofPage(PageObjectHolderGetPage(list), arguments...);
}

}  // namespace

uint64_t ObjectContainerGetFirstPosition(QPD_PageObjectHolder* list) {
  return Ask(list, PDFPageGetFirstObjectPosition, PDFFormGetFirstObjectPosition);
}

uint64_t ObjectContainerGetLastPosition(QPD_PageObjectHolder* list) {
  return Ask(list, PDFPageGetLastObjectPosition, PDFFormGetLastObjectPosition);
}

QPD_PageObject* ObjectContainerGetNext(QPD_PageObjectHolder* list, uint64_t* position) {
  return Ask(list, PDFPageGetNextObject, PDFFormGetNextObject, position);
}

QPD_PageObject* ObjectContainerGetPrev(QPD_PageObjectHolder* list, uint64_t* position) {
  return Ask(list, PDFPageGetPrevObject, PDFFormGetPrevObject, position);
}

QPD_PageObject* ObjectContainerGetAt(QPD_PageObjectHolder* list, uint64_t position) {
  return Ask(list, PDFPageGetObjectAtPosition, PDFFormGetObjectAtPosition, position);
}

QPD_PageObject* ObjectContainerGetByIndex(QPD_PageObjectHolder* list, int index) {
  return Ask(list, PDFPageGetObjectByIndex, PDFFormGetObjectByIndex, index);
}

int ObjectContainerIndexOf(QPD_PageObjectHolder* list, QPD_PageObject* object) {
  return Ask(list, PDFPageGetObjectIndex, PDFFormGetObjectIndex, object);
}

QPD_Dictionary* ObjectContainerGetDictionary(QPD_PageObjectHolder* list) {
  return Ask(list, PDFPageGetDict, PDFFormGetDict);
}

// Does not go through Ask, as a page has no counterpart to the stream of a form.
QPD_Stream* ObjectContainerGetFormStream(QPD_PageObjectHolder* list) {
  return PDFFormGetStream(PageObjectHolderGetForm(list));
}

uint64_t ObjectContainerInsertAt(QPD_PageObjectHolder* list, uint64_t after, QPD_PageObject* object) {
  return Ask(list, PDFPageInsertObject, PDFFormInsertObject, after, object);
}

// Both positions have the same type, so the compiler does not notice when they are swapped: first
// the object to move, then the one it goes behind.
uint64_t ObjectContainerMoveAfter(QPD_PageObjectHolder* list, uint64_t position, uint64_t after) {
  return Ask(list, PDFPageInsertObjectAtPosition, PDFFormInsertObjectAtPosition, position, after);
}

void ObjectContainerRemove(QPD_PageObjectHolder* list, uint64_t position) {
  Ask(list, PDFPageRemoveObjectAt, PDFFormRemoveObjectAt, position);
}

std::vector<ListedObject> ListObjects(QPD_PageObjectHolder* list) {
  std::vector<ListedObject> objects;
  uint64_t position = ObjectContainerGetFirstPosition(list);
  // The position is kept before ObjectContainerGetNext moves it on. With objects at 10 and 20, the
  // first round stores 10 while `position` becomes 20, and the walk ends when it becomes 0.
  while (const uint64_t current = position) {
    // A position without an object is skipped and does not end the walk.
    if (QPD_PageObject* object = ObjectContainerGetNext(list, &position)) objects.push_back({current, object});
  }
  return objects;
}

QPD_PageObjectHolder* GetFormObjects(QPD_PageObject* object) {
  return PDFFormGetObjectHolder(FormObjectGetForm(object));
}

}  // namespace lumarch
