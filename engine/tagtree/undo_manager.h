// Collects the changes of one user action into one undo step.
#pragma once

#include <map>
#include <memory>

#include "engine/tagtree/group_undo_item.h"
#include "engine/tagtree/undo_item.h"

namespace lumarch {

/// Keeps the open undo group of each document and hands finished groups to the sink. Actions may call each other: only
/// the end of the outermost one finishes the step. Without a sink nothing is recorded.
class CUndoManager {
 public:
  void SetUndoEventSink(std::shared_ptr<IUndoEvent> sink) { sink_ = std::move(sink); }

  // Each begin needs its end.
  void BeginUndoGroup(QPD_Document* document);
  void EndUndoGroup(QPD_Document* document);

  /// Without an open group the item is dropped: its change stays done and cannot be undone.
  void AddUndoItem(QPD_Document* document, std::unique_ptr<IUndoItem> item);

  /// For a change that is about to be made without an undo step.
  void NotifyDocumentChanged(QPD_Document* document);

 private:
  struct OpenGroup {
    std::unique_ptr<CGroupUndoItem> items = std::make_unique<CGroupUndoItem>();
    int actions = 0;
  };

  std::shared_ptr<IUndoEvent> sink_;
  std::map<QPD_Document*, OpenGroup> openGroups_;
};

/// The one registry, made on first use.
CUndoManager& GetUndoManager();

}  // namespace lumarch
