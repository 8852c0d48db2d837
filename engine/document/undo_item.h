// Changes that can be undone, and the way out of the engine for them.
#pragma once

#include <memory>

#include "platform/interface/types.h"

namespace lumarch {

/// One undoable change, owned by exactly one holder at a time. `Release` is the last call that it receives: the item
/// frees itself in it.
class IUndoItem {
 public:
  virtual ~IUndoItem() = default;

  virtual void Undo() = 0;
  virtual void Redo() = 0;
  virtual void Release() = 0;
};

/// Takes finished steps to the editor's undo stack. The plug-in layer installs one.
class IUndoEvent {
 public:
  virtual ~IUndoEvent() = default;

  virtual void PushUndoItem(QPD_Document* document, std::unique_ptr<IUndoItem> item) = 0;
  virtual void NotifyDocumentChanged(QPD_Document* document) = 0;
};

}  // namespace lumarch
