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

/// Returns the undo step that goes onto the editor's stack in place of `item`. When a fix has made the step, the
/// document is checked again after each undo and redo.
std::unique_ptr<lumarch::IUndoItem> FollowFix(QPD_Document* document, std::unique_ptr<lumarch::IUndoItem> item);

/// Checks the document again when it has had a fix. Called when the editor has reloaded the document, as it does when
/// it undoes a step of its own.
void CheckAfterReload(QN_Document* document);

}  // namespace accessibility_plugin
