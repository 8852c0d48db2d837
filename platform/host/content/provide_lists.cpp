/*
 * Steps through the objects of a list by position and writes the list out, in the same way for
 * pages and forms.
 */
#include "platform/host/content/provide_lists.h"

#include "platform/host/content/page_contents.h"

namespace host {

QPD_PageObject* TakeNext(const QPD_PageObjectHolder* list, uint64_t* position) {
  if (!position) return nullptr;
  // Fetched before the position moves on. At the last object the position becomes 0, and a further
  // call answers null.
  QPD_PageObject* object = list->AtPosition(*position);
  *position = list->Next(*position);
  return object;
}

QPD_PageObject* TakePrevious(const QPD_PageObjectHolder* list, uint64_t* position) {
  if (!position) return nullptr;
  QPD_PageObject* object = list->AtPosition(*position);
  *position = list->Previous(*position);
  return object;
}

int Generate(QPD_ContentGenerator* generator) {
  auto* list = reinterpret_cast<QPD_PageObjectHolder*>(generator);
  list->IsPage() ? WriteWithForms(list) : list->Write();
  // A list that was not read whole is left unwritten by Write, so if it was changed the answer is
  // 0.
  return !list->IsChanged();
}

}  // namespace host
