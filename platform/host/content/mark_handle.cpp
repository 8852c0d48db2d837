/*
 * Keeps a list of marks for a handle: a read fills it from a page object, Clear and Append change
 * only this list, and GiveTo carries it to an object.
 */
#include "platform/host/content/mark_handle.h"

#include <utility>

#include "platform/host/content/page_object_holder.h"

using namespace host;

MarkItem QPD_ContentMark::At(int index) const {
  return index >= 0 && index < static_cast<int>(items_.size()) ? items_[index] : nullptr;
}

void QPD_ContentMark::Read(const QPD_PageObject& object) { items_ = object.marks ? *object.marks : MarkItems(); }

void QPD_ContentMark::ReadCopy(const QPD_PageObject& object, bool writable) {
  Read(object);
  for (MarkItem& item : items_) item = writable ? item->Copy() : item->Snapshot();
}

void QPD_ContentMark::GiveTo(QPD_PageObject* object) const {
  // A holder takes the items as they are. Without one the object gets revived items, or null for
  // an empty list, which Read takes as no marks.
  if (object->holder) return object->holder->SetMarks(object, std::make_shared<const MarkItems>(items_));
  auto marks = std::make_shared<MarkItems>();
  for (const MarkItem& item : items_) marks->push_back(item->Revive());
  object->marks = marks->empty() ? nullptr : std::move(marks);
}

void QPD_ContentMark::Append(MarkItem item) {
  if (item) items_.push_back(std::move(item));
}
