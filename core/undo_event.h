// Takes the engine's finished steps to the editor's undo stack.
#pragma once

#include "engine/document/undo_item.h"

namespace accessibility_plugin {

class CUndoEvent : public lumarch::IUndoEvent {
 public:
  /// The host owns the item from now on. A step of a document that the editor does not show is dropped.
  void PushUndoItem(QPD_Document* document, std::unique_ptr<lumarch::IUndoItem> item) override;
  void NotifyDocumentChanged(QPD_Document* document) override;
};

}  // namespace accessibility_plugin
