// Which conditions of PDF/UA an examination is about, and the examination.
#pragma once

#include <set>

#include "platform/host/pdfua/condition.h"
#include "platform/host/validation/validator.h"

namespace host {

struct ConditionProfile : QPD_ValidationProfile {
  /// Makes a profile with all conditions, or with none.
  explicit ConditionProfile(bool all);

  bool Set(uint32_t code, bool on) override;
  std::unique_ptr<QPD_Validator> NewValidator(QPD_Document* document) const override;

  std::set<Condition> conditions;
};

}  // namespace host
