/*
 * Counts nested actions per document and passes their collected items to the sink when the
 * outermost one ends.
 */
#include "engine/tagtree/undo_manager.h"

#include <utility>

namespace lumarch {

CUndoManager& GetUndoManager() {
  static CUndoManager manager;
  return manager;
}

void CUndoManager::BeginUndoGroup(QPD_Document* document) {
  // Without a sink no group is opened, so later items and the matching end find none and do
  // nothing.
  if (sink_) ++openGroups_[document].actions;
}

void CUndoManager::EndUndoGroup(QPD_Document* document) {
  const auto open = openGroups_.find(document);
  if (open == openGroups_.end() || --open->second.actions > 0) return;
  std::unique_ptr<CGroupUndoItem> items = std::move(open->second.items);
  // The group is closed before the sink is called, so items added during that call do not join it.
  openGroups_.erase(open);
  if (sink_ && items->GetCount() > 0) sink_->PushUndoItem(document, std::move(items));
}

void CUndoManager::AddUndoItem(QPD_Document* document, std::unique_ptr<IUndoItem> item) {
  const auto open = openGroups_.find(document);
  if (open != openGroups_.end()) open->second.items->AddItem(std::move(item));
}

void CUndoManager::NotifyDocumentChanged(QPD_Document* document) {
  if (sink_) sink_->NotifyDocumentChanged(document);
}

}  // namespace lumarch
