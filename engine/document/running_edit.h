// Lets whoever hears of the single changes of an edit wait for its end.
#pragma once

#include <functional>

#include "engine/document/document_record.h"

namespace lumarch {

/// While one lives, the document is in the middle of an edit, an undo or a redo. They nest. Every `EditScope` is one.
class RunningEdit {
 public:
  explicit RunningEdit(QPD_Document* document);
  ~RunningEdit();
  RunningEdit(const RunningEdit&) = delete;
  RunningEdit& operator=(const RunningEdit&) = delete;

 private:
  DocumentReference document_;
};

/// Runs the work when structure and content are whole again: at the end of the outermost running edit, or at once
/// without one. It never runs when the document closes before. Work that waits under the same `key` already is not
/// added again.
void RunAfterEdit(QPD_Document* document, const void* key, std::function<void()> work);

}  // namespace lumarch
