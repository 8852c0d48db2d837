#include "platform/host/application/undo_stack.h"

#include <iterator>
#include <utility>

namespace host {
namespace {

void Release(const HostUndoRecord& item) {
  if (item.release) item.release(item.item);
}

}  // namespace

bool UndoStack::Push(std::u16string title, const HostUndoRecord& item) {
  if (running_) {
    Release(item);
    return false;
  }
  if (openGroups_) {
    group_.items.push_back(item);
    return true;
  }
  DropFrom(done_);
  steps_.push_back({std::move(title), {item}});
  ++done_;
  return true;
}

void UndoStack::BeginGroup(std::u16string title) {
  if (openGroups_++ == 0) group_.title = std::move(title);
}

void UndoStack::EndGroup() {
  if (openGroups_ == 0 || --openGroups_ > 0 || group_.items.empty()) return;
  DropFrom(done_);
  steps_.push_back(std::exchange(group_, {}));
  ++done_;
}

bool UndoStack::Undo() {
  if (running_ || openGroups_ || done_ == 0) return false;
  running_ = true;
  const std::vector<HostUndoRecord>& items = steps_[--done_].items;
  for (auto item = items.rbegin(); item != items.rend(); ++item)
    if (item->undo) item->undo(item->item);
  running_ = false;
  return true;
}

bool UndoStack::Redo() {
  if (running_ || openGroups_ || CountRedo() == 0) return false;
  running_ = true;
  for (const HostUndoRecord& item : steps_[done_].items)
    if (item.redo) item.redo(item.item);
  ++done_;
  running_ = false;
  return true;
}

void UndoStack::Clear() {
  DropFrom(0);
  openGroups_ = 0;
  for (const HostUndoRecord& item : std::exchange(group_, {}).items) Release(item);
}

void UndoStack::DropFrom(int first) {
  // Taken out first: a release may look at the stack.
  const std::vector<Step> dropped(std::make_move_iterator(steps_.begin() + first),
                                  std::make_move_iterator(steps_.end()));
  steps_.resize(first);
  if (done_ > first) done_ = first;
  for (const Step& step : dropped)
    for (const HostUndoRecord& item : step.items) Release(item);
}

}  // namespace host
