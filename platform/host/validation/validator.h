// Examines a document by the accessibility rules.
//
// Pages are examined as they come, or all at once; the structure and the document as a whole follow when the results
// are asked for. Everything is walked once, whatever rules take part.
#pragma once

#include <memory>

#include "platform/host/validation/page_rules.h"
#include "platform/host/validation/rules.h"
#include "platform/interface/records.h"

struct QPD_Validator {
  QPD_Validator(QPD_Document* document, std::unique_ptr<QPD_ValidationProfile> profile);

  void ExaminePage(QPD_Dictionary* page) { pages_.Examine(page); }
  void ExamineAllPages();
  /// Examines structure and document, once. `progress`, which may be null, counts up to the number of pages, and may
  /// cancel: then the findings are not all there are.
  void Finish(const _qpd_progress_callbacks_* progress);
  /// Null after the last finding.
  std::unique_ptr<QPD_ValidatorFeedbackItem> Next() { return findings_.Take(); }

 private:
  QPD_Document* document_;
  const QPD_StructTree* tree_;
  host::Findings findings_;
  host::PageRules pages_;
  bool isFinished_ = false;
};
