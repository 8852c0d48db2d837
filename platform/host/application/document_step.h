// Work on a whole document as one undo step.
#pragma once

#include <memory>
#include <string>

#include "platform/host/pdf/change_log.h"

/// Records the changes of a document for as long as it lives. The document may close meanwhile.
struct QN_DocumentStep {
  /// The document must have no other step open.
  QN_DocumentStep(QN_Document* document, std::u16string title);
  /// Puts what was changed on the undo stack.
  ~QN_DocumentStep();
  QN_DocumentStep(const QN_DocumentStep&) = delete;
  QN_DocumentStep& operator=(const QN_DocumentStep&) = delete;

 private:
  QN_Document* document_;
  std::u16string title_;
  /// The record of changes. It belongs to the document, and goes with it.
  std::weak_ptr<host::ChangeLog> log_;
};
