// Several changes that are undone as one.
#pragma once

#include <memory>
#include <vector>

#include "engine/document/undo_item.h"

namespace lumarch {

/// Undoes its items from the last to the first and redoes them from the first to the last. May hold other groups.
class CGroupUndoItem : public IUndoItem {
 public:
  explicit CGroupUndoItem(QPD_Document* document) : document_(document) {}
  ~CGroupUndoItem() override;
  CGroupUndoItem(const CGroupUndoItem&) = delete;
  CGroupUndoItem& operator=(const CGroupUndoItem&) = delete;

  void AddItem(std::unique_ptr<IUndoItem> item);
  int GetCount() const { return static_cast<int>(items_.size()); }
  /// Moves the items from that index on into a new group.
  std::unique_ptr<CGroupUndoItem> SplitOff(int first);

  void Undo() override;
  void Redo() override;
  void Release() override;

 private:
  QPD_Document* document_;
  std::vector<std::unique_ptr<IUndoItem>> items_;
};

}  // namespace lumarch
