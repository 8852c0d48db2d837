// Undo steps that a fix of the checker panel has made: the panel follows when they are undone and redone.
#pragma once

#include <memory>

#include "engine/document/document_record.h"
#include "engine/document/undo_item.h"

namespace accessibility_plugin {

/// While it lives, the document is being changed by a fix.
class FixScope {
 public:
  explicit FixScope(QPD_Document* document);
  ~FixScope();
  FixScope(const FixScope&) = delete;
  FixScope& operator=(const FixScope&) = delete;

 private:
  const lumarch::DocumentReference document_;
};

/// For each step on its way to the editor's undo stack. The document is checked again after each undo and redo of one
/// that a fix makes.
std::unique_ptr<lumarch::IUndoItem> FollowFix(QPD_Document* document, std::unique_ptr<lumarch::IUndoItem> item);

/// For the steps of the editor, which tags whole documents. Checks this one again when there was a fix.
void CheckAfterReload(QN_Document* document);

}  // namespace accessibility_plugin
