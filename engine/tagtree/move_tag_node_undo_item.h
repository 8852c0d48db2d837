// The undo step of a moved node.
#pragma once

#include "engine/document/undo_item.h"
#include "engine/tagtree/host_place.h"

namespace lumarch {

/// Make it before the node moves.
class CMoveTagNodeUndoItem : public IUndoItem {
 public:
  /// Without an anchor the node goes to the first place below the parent.
  CMoveTagNodeUndoItem(ITagTreeNode& node, ITagTreeNode& parent, ITagTreeNode* anchor, QPD_Document* document);

  void Undo() override { Move(from_); }
  void Redo() override { Move(to_); }
  void Release() override { delete this; }

 private:
  void Move(const HostPlace& place) const;

  QPD_Document* document_;
  QPD_StructNode* node_;
  HostPlace from_;
  HostPlace to_;
};

}  // namespace lumarch
