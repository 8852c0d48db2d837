/*
 * Keeps the steps in one list that done_ splits: those before it can be undone, those from it on
 * redone. Undo and Redo move done_ by one and set running_ around the callback, which makes Push
 * refuse items meanwhile.
 */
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
  // With five steps and done_ at 3, steps 3 and 4 are dropped; the new one becomes step 3 and
  // done_ 4.
  DropFrom(done_);
  steps_.push_back({std::move(title), item});
  ++done_;
  return true;
}

bool UndoStack::Undo() {
  if (running_ || done_ == 0) return false;
  running_ = true;
  const HostUndoRecord& item = steps_[--done_].item;
  if (item.undo) item.undo(item.item);
  running_ = false;
  return true;
}

bool UndoStack::Redo() {
  if (running_ || CountRedo() == 0) return false;
  running_ = true;
  const HostUndoRecord& item = steps_[done_].item;
  if (item.redo) item.redo(item.item);
  ++done_;
  running_ = false;
  return true;
}

void UndoStack::DropFrom(int first) {
  // The steps are taken out before they are released, since a release may look at the stack.
  const std::vector<Step> dropped(std::make_move_iterator(steps_.begin() + first),
                                  std::make_move_iterator(steps_.end()));
  steps_.resize(first);
  // Needed when done steps go too, as in Clear.
  if (done_ > first) done_ = first;
  for (const Step& step : dropped) Release(step.item);
}

}  // namespace host
