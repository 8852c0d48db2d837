#include "platform/host/content/mark_handle.h"

#include <utility>

#include "platform/host/content/page_object_holder.h"
#include "platform/host/pdf/object.h"

using namespace host;

MarkItem QPD_ContentMark::At(int index) const {
  return index >= 0 && index < static_cast<int>(items_.size()) ? items_[index] : nullptr;
}

void QPD_ContentMark::Read(const QPD_PageObject& object) {
  hasList_ = object.marks != nullptr;
  items_ = object.marks ? *object.marks : MarkItems();
  source_ = object.holder ? &object : nullptr;
}

void QPD_ContentMark::ReadCopy(const QPD_PageObject& object, bool writable) {
  Read(object);
  Detach();
  for (MarkItem& item : items_) item = writable ? item->Copy() : item->Snapshot();
}

void QPD_ContentMark::GiveTo(QPD_PageObject* object) const {
  if (object->holder) return object->holder->SetMarks(object, std::make_shared<const MarkItems>(items_));
  auto marks = std::make_shared<MarkItems>();
  for (const MarkItem& item : items_) marks->push_back(item->Revive());
  object->marks = marks->empty() ? nullptr : std::move(marks);
}

void QPD_ContentMark::Clear() { SetItems({}); }

void QPD_ContentMark::SetItems(MarkItems items) {
  Detach();
  items_ = std::move(items);
  hasList_ = true;
}

void QPD_ContentMark::Append(MarkItem item) {
  Detach();
  if (item) items_.push_back(std::move(item));
  hasList_ = true;
}

MarkItem QPD_ContentMark::MakePrivate(int index) {
  if (!At(index)) return nullptr;
  if (items_[index].use_count() > 1) {
    Detach();
    items_[index] = items_[index]->Copy();
  }
  return items_[index];
}

void QPD_ContentMark::RemoveAt(int index) {
  if (!At(index)) return;
  if (source_ && source_->holder) source_->holder->RemoveMark(items_[index]);
  items_.erase(items_.begin() + index);
}

// Of several with that tag the one without properties goes: whoever removes a sequence by its tag has emptied it first.
void QPD_ContentMark::Remove(std::string_view tag) {
  int found = -1;
  for (int i = static_cast<int>(items_.size()) - 1; i >= 0; --i) {
    if (items_[i]->tag != tag) continue;
    found = i;
    const QPD_Dictionary* properties = items_[i]->Properties();
    if (!properties || properties->Count() == 0) break;
  }
  RemoveAt(found);
}

void QPD_ContentMark::RemoveMcids() {
  for (int i = static_cast<int>(items_.size()) - 1; i >= 0; --i)
    if (items_[i]->Mcid() >= 0) RemoveAt(i);
}
