// One edit of a document, from its first change to its last.
#pragma once

#include <functional>
#include <memory>

#include "engine/document/document_record.h"
#include "engine/document/running_edit.h"
#include "engine/document/undo_item.h"

namespace lumarch {

/// What is recorded while the scope lives becomes one undo step, handed to the editor when the scope is left, on
/// whatever way. Scopes nest: the outermost one makes the step.
///
///   EditScope edit(document);
///   ... tell the handlers, change the document through the host, tell them that it is done ...
///   edit.Record(std::make_unique<CAddTagNodeUndoItem>(...));
///
/// An undo item keeps only what the edit changed. When the document closes within the scope, its step is gone with it.
class EditScope {
 public:
  explicit EditScope(QPD_Document* document);
  ~EditScope();
  EditScope(const EditScope&) = delete;
  EditScope& operator=(const EditScope&) = delete;

  void Record(std::unique_ptr<IUndoItem> item);
  /// Undoes and forgets what was recorded within this scope, for an edit that cannot be finished.
  void TakeBack();
  /// Null once the document has closed: ask after everything that lets the user act.
  QPD_Document* GetDocument() const { return document_.Get(); }

 private:
  void DoLastWork();

  DocumentReference document_;
  RunningEdit running_;
  bool opened_;
  /// How many items the scopes around this one had recorded before.
  int earlierItems_;
};

/// Runs the work at the end of the running edit, when all else stands where it should, but still within its undo step.
/// Without an edit it runs at once. Work that waits under the same `key` already is not added again.
void RunAtEndOfEdit(QPD_Document* document, const void* key, std::function<void()> work);

}  // namespace lumarch
