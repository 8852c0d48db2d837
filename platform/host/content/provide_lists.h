// What pages and forms do alike with their lists, for the operations of both.
#pragma once

#include <cstdint>

#include "platform/host/content/page_object_holder.h"

namespace host {

// Lists may be null.
inline uint64_t FirstPosition(const QPD_PageObjectHolder* list) { return list ? list->FirstPosition() : 0; }
inline uint64_t LastPosition(const QPD_PageObjectHolder* list) { return list ? list->LastPosition() : 0; }
/// The object at the position, which then moves on.
QPD_PageObject* TakeNext(const QPD_PageObjectHolder* list, uint64_t* position);
QPD_PageObject* TakePrevious(const QPD_PageObjectHolder* list, uint64_t* position);
inline QPD_PageObject* AtPosition(const QPD_PageObjectHolder* list, uint64_t position) {
  return list ? list->AtPosition(position) : nullptr;
}
inline int Count(const QPD_PageObjectHolder* list) { return list ? list->Count() : 0; }
inline int IndexOf(const QPD_PageObjectHolder* list, const QPD_PageObject* object) {
  return list ? list->IndexOf(object) : -1;
}
inline QPD_PageObject* At(const QPD_PageObjectHolder* list, int index) { return list ? list->At(index) : nullptr; }
inline uint64_t Insert(QPD_PageObjectHolder* list, uint64_t after, QPD_PageObject* object) {
  return list ? list->Insert(after, object) : 0;
}
inline void Remove(QPD_PageObjectHolder* list, uint64_t position) {
  if (list) list->Remove(position);
}
inline uint64_t Move(QPD_PageObjectHolder* list, uint64_t position, uint64_t after) {
  return list ? list->Move(position, after) : 0;
}
inline FloatRect BoxOf(const QPD_PageObjectHolder* list) { return list ? list->Box() : FloatRect{}; }
inline QPD_Dictionary* ResourcesOf(const QPD_PageObjectHolder* list) { return list ? list->Resources() : nullptr; }
/// The list itself: callers do not always release their generators.
inline QPD_ContentGenerator* GeneratorOf(QPD_PageObjectHolder* list) {
  return reinterpret_cast<QPD_ContentGenerator*>(list);
}
/// Writes the list; non-zero when its content stream says what it says.
int Generate(QPD_ContentGenerator* generator);

}  // namespace host
