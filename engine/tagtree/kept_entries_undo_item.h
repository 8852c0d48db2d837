// The undo step of changed entries that no handler is told of.
#pragma once

#include <vector>

#include "engine/document/undo_item.h"
#include "engine/tagtree/kept_entry.h"

namespace lumarch {

class KeptEntriesUndoItem : public IUndoItem {
 public:
  explicit KeptEntriesUndoItem(QPD_Document* document) : document_(document) {}

  /// Keeps the entry. Call it before the entry is changed. The key must last.
  void Keep(QPD_Dictionary* owner, const char* key) { entries_.emplace_back(owner, key); }

  void Undo() override {
    for (KeptEntry& entry : entries_) entry.Exchange(document_);
  }
  void Redo() override { Undo(); }
  void Release() override { delete this; }

 private:
  QPD_Document* document_;
  std::vector<KeptEntry> entries_;
};

}  // namespace lumarch
