/*
 * Reads and changes the elements of an array by index. A change is noted in the log of the
 * document, if one is recording, before the elements move, since the log copies them as they
 * stand.
 */
#include <algorithm>

#include "platform/host/pdf/change_log.h"
#include "platform/host/pdf/object.h"

QPD_Object* QPD_Array::At(int index) const { return index >= 0 && index < Count() ? elements_[index] : nullptr; }

QPD_Object* QPD_Array::Value(int index) const {
  QPD_Object* element = At(index);
  return element ? element->Resolve() : nullptr;
}

void QPD_Array::InsertAt(int index, QPD_Object* value) {
  if (!value) return;
  if (host::ChangeLog* log = host::ChangeLog::Of(Document())) log->NoteElements(this);
  // An index out of range is clamped: -1 inserts in front, and 9 in an array of three at the end.
  elements_.insert(elements_.begin() + std::clamp(index, 0, Count()), Take(value));
  Touch();
}

void QPD_Array::SetAt(int index, QPD_Object* value) {
  QPD_Object* old = At(index);
  // The same object must not go further, or it would be released below while still in the array.
  if (!old || !value || old == value) return;
  if (host::ChangeLog* log = host::ChangeLog::Of(Document())) log->NoteElements(this);
  elements_[index] = Take(value);
  old->container = nullptr;
  host::Release(old);
  Touch();
}

QPD_Object* QPD_Array::RemoveAt(int index) {
  QPD_Object* element = At(index);
  if (!element) return nullptr;
  if (host::ChangeLog* log = host::ChangeLog::Of(Document())) log->NoteElements(this);
  elements_.erase(elements_.begin() + index);
  element->container = nullptr;
  Touch();
  return element;
}
