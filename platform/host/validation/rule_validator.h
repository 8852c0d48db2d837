// Examines a document by the accessibility rules. Everything is walked once, whatever rules take part.
#pragma once

#include "platform/host/validation/page_rules.h"
#include "platform/host/validation/rules.h"

namespace host {

class RuleValidator : public QPD_Validator {
 public:
  RuleValidator(QPD_Document* document, const RuleProfile& profile);

  void ExaminePage(QPD_Dictionary* page) override { pages_.Examine(page); }
  void ExamineAllPages() override;
  void Finish(const _qpd_progress_callbacks_* progress) override;
  std::unique_ptr<QPD_ValidatorFeedbackItem> Next() override { return findings_.Take(); }

 private:
  QPD_Document* document_;
  const QPD_StructTree* tree_;
  Findings findings_;
  PageRules pages_;
  bool isFinished_ = false;
};

}  // namespace host
