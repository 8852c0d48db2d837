/*
 * Turns a set of PDF/UA conditions into a validator. Each validator gets its own copy of the set,
 * so a later Set on the profile does not reach it. The examination runs as a whole in Finish, and
 * Next then hands out its failures one by one; before Finish it returns null.
 */
#include "platform/host/pdfua/profile.h"

#include <algorithm>
#include <utility>

#include "platform/host/pdfua/conditions.h"

namespace host {

namespace {

/// Always examines the whole document, since single pages say little about a structure.
class ConditionValidator : public QPD_Validator {
 public:
  ConditionValidator(QPD_Document* document, std::set<Condition> conditions)
      : document_(document), conditions_(std::move(conditions)) {}

  void ExaminePage(QPD_Dictionary*) override {}
  void ExamineAllPages() override {}
  void Finish(const _qpd_progress_callbacks_*) override {
    failures_ = Examine(document_, conditions_);
    // An index left from an earlier run could lie beyond the end of a shorter list, and Next tests
    // for equality alone.
    next_ = 0;
  }
  std::unique_ptr<QPD_ValidatorFeedbackItem> Next() override {
    if (next_ == failures_.size()) return nullptr;
    const Failure& failure = failures_[next_++];
    return std::make_unique<QPD_ValidatorFeedbackItem>(static_cast<uint32_t>(failure.condition), kFindingFailed,
                                                       failure.place);
  }

 private:
  QPD_Document* document_;
  std::set<Condition> conditions_;
  std::vector<Failure> failures_;
  size_t next_ = 0;
};

}  // namespace

ConditionProfile::ConditionProfile(bool all) {
  if (!all) return;
  for (const ConditionRow& row : Conditions()) conditions.insert(row.condition);
}

bool ConditionProfile::Set(uint32_t code, bool on) {
  const auto condition = static_cast<Condition>(code);
  // The cast accepts numbers that name no condition, so the table decides, and an unknown code
  // leaves the set as it was.
  if (std::ranges::find(Conditions(), condition, &ConditionRow::condition) == Conditions().end()) return false;
  if (on) {
    conditions.insert(condition);
  } else {
    conditions.erase(condition);
  }
  return true;
}

std::unique_ptr<QPD_Validator> ConditionProfile::NewValidator(QPD_Document* document) const {
  return std::make_unique<ConditionValidator>(document, conditions);
}

}  // namespace host
