// Undo steps that a fix of the checker panel has made: the panel follows when they are undone and redone.
#pragma once

#include <memory>

#include "engine/document/document_record.h"
#include "engine/document/undo_item.h"
#include "ui/checker/rule_catalogue.h"

namespace accessibility_plugin {

/// While it lives, the document is being changed by the fix of a rule.
class FixScope {
 public:
  FixScope(QPD_Document* document, const CheckRule& rule);
  ~FixScope();
  FixScope(const FixScope&) = delete;
  FixScope& operator=(const FixScope&) = delete;

 private:
  const lumarch::DocumentReference document_;
};

/// For each step on its way to the editor's undo stack. One that a fix makes checks the rule again after each undo and
/// redo.
std::unique_ptr<lumarch::IUndoItem> FollowFix(QPD_Document* document, std::unique_ptr<lumarch::IUndoItem> item);

/// For the steps of the editor, which tags whole documents. Checks all rules again when a fix has tagged this one.
void CheckAfterReload(QN_Document* document);

}  // namespace accessibility_plugin
