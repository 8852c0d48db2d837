// The undo step of a changed property of an element.
#pragma once

#include <vector>

#include "engine/document/undo_item.h"
#include "engine/tagtree/kept_entry.h"

namespace lumarch {

class ITagTreeNode;

/// Keeps only what the change writes. Whatever else is written into the element meanwhile stays. Make it before the
/// change.
class CModifyTagNodeUndoItem : public IUndoItem {
 public:
  /// The kind is that of the modify events.
  CModifyTagNodeUndoItem(ITagTreeNode& node, QPD_Document* document, uint32_t changeKind);

  void Undo() override { Exchange(); }
  void Redo() override { Exchange(); }
  void Release() override { delete this; }

 private:
  void Exchange();
  /// Exchanges the ID through the host, so that the document's index of IDs follows.
  void ExchangeId();

  QPD_Document* document_;
  QPD_StructNode* node_;
  uint32_t changeKind_;
  std::vector<KeptEntry> entries_;
};

}  // namespace lumarch
