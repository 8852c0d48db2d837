/*
 * Records a list of page objects and can swap that record with the present state, so a second
 * Exchange takes the first one back.
 */
#include "platform/host/content/list_state.h"

namespace host {
namespace {

MarkList SnapshotOf(const MarkList& marks) {
  if (!marks) return nullptr;
  auto snapshot = std::make_shared<MarkItems>();
  for (const MarkItem& item : *marks) snapshot->push_back(item->Snapshot());
  return snapshot;
}

}  // namespace

ListState::ListState(QPD_PageObjectHolder* list)
    : list_(list), fingerprint_(list->Fingerprint()), objects_(list->Listed()) {
  MarkList snapshot;
  for (ListedObject& entry : objects_) {
    // Neighbouring objects with the same sequence get the same snapshot, so they still share one
    // after the list is restored.
    if (sequences_.empty() || sequences_.back() != entry.marks)
      snapshot = SnapshotOf(sequences_.emplace_back(entry.marks));
    entry.marks = snapshot;
    looks_.push_back(entry.object->Type() == kPageObjectForm ? nullptr : entry.object->Clone());
  }
}

void ListState::Exchange() {
  // Must be taken before the objects are overwritten, or the way back would be lost.
  ListState present(list_);
  for (size_t i = 0; i < objects_.size(); ++i)
    if (looks_[i] && looks_[i]->Look() != objects_[i].object->Look()) objects_[i].object->CopyFrom(*looks_[i]);
  list_->Arrange(objects_);
  *this = std::move(present);
}

}  // namespace host
