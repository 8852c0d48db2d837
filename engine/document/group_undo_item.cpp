/*
 * Bundles undo items into one that owns them and passes undo and redo on to them in opposite
 * orders.
 */
#include "engine/document/group_undo_item.h"

#include <ranges>
#include <utility>

#include "engine/document/running_edit.h"

namespace lumarch {

CGroupUndoItem::~CGroupUndoItem() {
  // Release frees the item, so the unique_ptr has to give it up first or it would be deleted
  // twice.
  for (std::unique_ptr<IUndoItem>& item : items_) item.release()->Release();
}

void CGroupUndoItem::AddItem(std::unique_ptr<IUndoItem> item) {
  if (item) items_.push_back(std::move(item));
}

std::unique_ptr<CGroupUndoItem> CGroupUndoItem::SplitOff(int first) {
  auto rest = std::make_unique<CGroupUndoItem>(document_);
  for (std::unique_ptr<IUndoItem>& item : items_ | std::views::drop(first)) rest->AddItem(std::move(item));
  // Drops the null pointers that the moved items left. With five items and `first` 3, three stay
  // and the new group holds two.
  items_.resize(first);
  return rest;
}

void CGroupUndoItem::Undo() {
  // Holds back the work of RunAfterEdit until the last item is undone.
  const RunningEdit running(document_);
  for (const std::unique_ptr<IUndoItem>& item : items_ | std::views::reverse) item->Undo();
}

void CGroupUndoItem::Redo() {
  const RunningEdit running(document_);
  for (const std::unique_ptr<IUndoItem>& item : items_) item->Redo();
}

void CGroupUndoItem::Release() { delete this; }

}  // namespace lumarch
