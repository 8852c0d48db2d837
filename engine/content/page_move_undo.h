// The undo step of a page that was put to another place in the document.
#pragma once

#include "engine/document/undo_item.h"
#include "platform/interface/types.h"

namespace lumarch {

/// Knows the page, and the pages that it stood and stands in front of, by object number: the user may insert, delete
/// and move pages without any undo step.
class CPageMoveUndo : public IUndoItem {
 public:
  CPageMoveUndo(QPD_Document* document, uint32_t page) : document_(document), page_(page) {}

  /// Moves the page in front of the one at the destination, or to the end. False when the editor refuses.
  bool Move(int destination);

  void Undo() override { PutInFrontOf(oldFollower_); }
  void Redo() override { PutInFrontOf(newFollower_); }
  void Release() override { delete this; }

 private:
  /// Returns the object number of the page that follows; 0 for the last page.
  uint32_t GetFollower() const;
  void PutInFrontOf(uint32_t follower) const;

  QPD_Document* document_;
  uint32_t page_;
  uint32_t oldFollower_ = 0;
  uint32_t newFollower_ = 0;
};

}  // namespace lumarch
