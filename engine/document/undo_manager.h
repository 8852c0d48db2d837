// Collects the changes of one user action into one undo step.
#pragma once

#include <memory>

#include "engine/document/undo_item.h"

namespace lumarch {

/// Hands finished steps to the sink. Edits open and close their step with an `EditScope`. Without a sink nothing is
/// recorded.
class CUndoManager {
 public:
  void SetUndoEventSink(std::shared_ptr<IUndoEvent> sink) { sink_ = std::move(sink); }

  /// Adds the item to the undo step of the running edit. Without an edit the item is dropped: its change stays done and
  /// cannot be undone.
  void AddUndoItem(QPD_Document* document, std::unique_ptr<IUndoItem> item);

  /// Announces a change that is about to be made without an undo step.
  void NotifyDocumentChanged(QPD_Document* document);

 private:
  friend class EditScope;

  /// False when nothing is recorded. `EndUndoGroup` must follow only when this was true.
  bool BeginUndoGroup(QPD_Document* document);
  void EndUndoGroup(QPD_Document* document);
  // Both work on the group that is open.
  int CountItems(QPD_Document* document) const;
  void TakeBack(QPD_Document* document, int keptItems);

  std::shared_ptr<IUndoEvent> sink_;
};

/// Returns the one manager, which is made on first use.
CUndoManager& GetUndoManager();

}  // namespace lumarch
