// Which accessibility rules a run is about, and what they find.
#pragma once

#include <bitset>
#include <deque>
#include <memory>
#include <utility>

#include "platform/host/validation/finding.h"
#include "platform/host/validation/validator.h"

namespace host {

struct RuleProfile : QPD_ValidationProfile {
  explicit RuleProfile(bool all) {
    if (all) rules.set();
  }

  bool Has(AccessibilityRule rule) const { return rules[rule - kFirstRule]; }
  bool Set(uint32_t rule, bool on) override {
    if (rule < kFirstRule || rule > kLastRule) return false;
    rules[rule - kFirstRule] = on;
    return true;
  }
  std::unique_ptr<QPD_Validator> NewValidator(QPD_Document* document) const override;

  std::bitset<kRuleCount> rules;
};

/// Takes the findings of the rules that are part of the run.
class Findings {
 public:
  using Item = QPD_ValidatorFeedbackItem;

  explicit Findings(const RuleProfile& profile) : profile_(profile) {}

  bool Wants(AccessibilityRule rule) const { return profile_.Has(rule); }

  template <typename Location = std::monostate>
  void Fail(AccessibilityRule rule, Location location = {}) {
    Add({rule, kFindingFailed, location});
  }
  /// Adds a finding that only a person can judge.
  template <typename Location = std::monostate>
  void Ask(AccessibilityRule rule, Location location = {}) {
    Add({rule, kFindingNeedsManualCheck, location});
  }

  /// The next finding, owned by the caller; null after the last.
  std::unique_ptr<Item> Take();

 private:
  void Add(Item item) {
    if (Wants(static_cast<AccessibilityRule>(item.rule))) items_.push_back(item);
  }

  RuleProfile profile_;
  std::deque<Item> items_;
};

inline std::unique_ptr<Findings::Item> Findings::Take() {
  if (items_.empty()) return nullptr;
  auto item = std::make_unique<Item>(items_.front());
  items_.pop_front();
  return item;
}

}  // namespace host
