// The undo steps of one document.
//
// Each item belongs to the stack from the moment it is pushed, and is released exactly once: when its step is dropped
// or the stack ends. While a step is undone or redone, nothing new is taken: an item pushed meanwhile would describe a
// change that the step itself makes.
#pragma once

#include <string>
#include <vector>

#include "platform/interface/records.h"

namespace host {

class UndoStack {
 public:
  UndoStack() = default;
  ~UndoStack() { Clear(); }
  UndoStack(const UndoStack&) = delete;
  UndoStack& operator=(const UndoStack&) = delete;

  /// Adds a step, and drops what could be redone. False when a step is running: the item was released.
  bool Push(std::u16string title, const HostUndoRecord& item);

  /// Undoes a step. False when there is none, or while a step is running.
  bool Undo();
  bool Redo();
  int CountUndo() const { return done_; }
  int CountRedo() const { return static_cast<int>(steps_.size()) - done_; }
  /// The title of the next step to undo; empty without one.
  std::u16string Title() const { return done_ ? steps_[done_ - 1].title : std::u16string(); }

  void Clear() { DropFrom(0); }

 private:
  struct Step {
    std::u16string title;
    HostUndoRecord item;
  };

  void DropFrom(int first);

  std::vector<Step> steps_;
  int done_ = 0;  // steps_[done_] is the next one to redo
  bool running_ = false;
};

}  // namespace host
