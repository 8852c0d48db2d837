// The undo step of a changed property of an element.
#pragma once

#include "engine/document/undo_item.h"
#include "platform/interface/holders.h"
#include "platform/interface/pdf_object.h"

namespace lumarch {

class ITagTreeNode;

/// Keeps the one entry that changes; whatever else was written into the element meanwhile stays. Made before the
/// change.
class CModifyTagNodeUndoItem : public IUndoItem {
 public:
  /// The kind is that of the modify events.
  CModifyTagNodeUndoItem(ITagTreeNode& node, QPD_Document* document, uint32_t changeKind);

  void Undo() override { Exchange(); }
  void Redo() override { Exchange(); }
  void Release() override { delete this; }

 private:
  using Value = HostHolder<PDFObjectRelease>;

  /// Writes the kept value and keeps the present one.
  void Exchange();
  Value CopyPresentValue() const;

  QPD_Document* document_;
  QPD_StructNode* node_;
  uint32_t changeKind_;
  /// Null when the element did not have the entry.
  Value value_;
};

}  // namespace lumarch
