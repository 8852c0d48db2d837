// The undo step of a new node.
#pragma once

#include "engine/document/undo_item.h"
#include "engine/tagtree/tag_node_snapshot.h"

namespace lumarch {

/// Make it when the node has its place.
class CAddTagNodeUndoItem : public IUndoItem {
 public:
  CAddTagNodeUndoItem(ITagTreeNode& node, QPD_Document* document) : snapshot_(node, document) {}

  void Undo() override { snapshot_.Remove(); }
  void Redo() override { snapshot_.Reinsert(); }
  void Release() override { delete this; }

 private:
  TagNodeSnapshot snapshot_;
};

}  // namespace lumarch
