/*
 * Hands the replay the state from before a change at undo and the one after it at redo; the replay
 * finds the object by its path.
 */
#include "engine/content/page_object_oper.h"

#include "engine/content/page_object_replay.h"

namespace lumarch {

void CPageOjbectContentMarkUndo::Undo(PageObjectReplay& replay) { replay.SetMark(path_, before_.Get()); }
void CPageOjbectContentMarkUndo::Redo(PageObjectReplay& replay) { replay.SetMark(path_, after_.Get()); }

void CPageOjbectDeleteOrNewUndo::Apply(PageObjectReplay& replay, bool insert) {
  insert ? replay.Insert(path_, object_, mark_.Get()) : replay.Remove(path_);
}

void CPageObjectUndo::Undo(PageObjectReplay& replay) { replay.SetLook(path_, before_); }
void CPageObjectUndo::Redo(PageObjectReplay& replay) { replay.SetLook(path_, after_); }

// At undo the object still stands at the new index, so a move from 2 to 5 is undone by moving the
// object at 5 to 2.
void CPageOjbectMove::Undo(PageObjectReplay& replay) {
  ObjectPath path = path_;
  path.back() = newIndex_;
  replay.Move(path, path_.back());
}

void CPageOjbectMove::Redo(PageObjectReplay& replay) { replay.Move(path_, newIndex_); }

}  // namespace lumarch
