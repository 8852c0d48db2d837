// Examines a document by a profile: by rules that are switched on one by one. Each kind of profile has its own
// validator.
//
// Pages are examined as they come, or all at once; the rest follows when the results are asked for.
#pragma once

#include <memory>

#include "platform/host/validation/finding.h"
#include "platform/interface/records.h"

struct QPD_Validator {
  virtual ~QPD_Validator() = default;

  virtual void ExaminePage(QPD_Dictionary* page) = 0;
  virtual void ExamineAllPages() = 0;
  /// Examines structure and document, once. `progress`, which may be null, counts up to the number of pages. When it
  /// cancels, findings are missing.
  virtual void Finish(const _qpd_progress_callbacks_* progress) = 0;
  /// The next finding; null after the last.
  virtual std::unique_ptr<QPD_ValidatorFeedbackItem> Next() = 0;
};

struct QPD_ValidationProfile {
  virtual ~QPD_ValidationProfile() = default;

  /// Switches a rule on or off. False for a number that is none of this profile's rules.
  virtual bool Set(uint32_t rule, bool on) = 0;
  virtual std::unique_ptr<QPD_Validator> NewValidator(QPD_Document* document) const = 0;
};
