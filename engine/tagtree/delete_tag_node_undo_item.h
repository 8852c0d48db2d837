// The undo step of a deleted node.
#pragma once

#include "engine/document/undo_item.h"
#include "engine/tagtree/tag_node_snapshot.h"

namespace lumarch {

/// Make it before the node goes.
class CDeleteTagNodeUndoItem : public IUndoItem {
 public:
  CDeleteTagNodeUndoItem(ITagTreeNode& node, QPD_Document* document) : snapshot_(node, document) {}

  void Undo() override { snapshot_.Reinsert(); }
  void Redo() override { snapshot_.Remove(); }
  void Release() override { delete this; }

 private:
  TagNodeSnapshot snapshot_;
};

}  // namespace lumarch
