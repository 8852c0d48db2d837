// The accessibility rules, and the findings of a run.
#pragma once

#include <bitset>
#include <deque>
#include <memory>
#include <utility>

#include "platform/host/validation/finding.h"
#include "platform/host/validation/validator.h"

namespace host {

enum class RuleId : uint32_t {
  kExtraction = 257,
  kImageOnly,
  kTagged,
  kReadingOrder,
  kLanguage,
  kTitle,
  kBookmarks,
  kColorContrast,
  kContentTagged,
  kAnnotationsTagged,
  kTabOrder,
  kCharacterEncoding,
  kMultimediaTagged,
  kFlicker,
  kScripts,
  kTimedResponses,
  kNavigationLinks,
  kFieldsTagged,
  kFieldDescriptions,
  kTableRows,
  kTableCells,
  kTableHeaders,
  kTableRegularity,
  kTableSummary,
  kListItems,
  kListItemParts,
  kFigures,
  kNestedAlternateText,
  kAlternateTextWithoutContent,
  kHiddenAnnotation,
  kOtherAlternateText,
  kHeadings,
};
constexpr uint32_t kFirstRule = static_cast<uint32_t>(RuleId::kExtraction);
constexpr uint32_t kLastRule = static_cast<uint32_t>(RuleId::kHeadings);

/// Which rules a run is about.
struct RuleProfile : QPD_ValidationProfile {
  explicit RuleProfile(bool all) {
    if (all) rules.set();
  }

  bool Has(RuleId rule) const { return rules[static_cast<uint32_t>(rule) - kFirstRule]; }
  bool Set(uint32_t rule, bool on) override {
    if (rule < kFirstRule || rule > kLastRule) return false;
    rules[rule - kFirstRule] = on;
    return true;
  }
  std::unique_ptr<QPD_Validator> NewValidator(QPD_Document* document) const override;

  std::bitset<kLastRule - kFirstRule + 1> rules;
};

/// Takes the findings of the rules that are part of the run.
class Findings {
 public:
  using Item = QPD_ValidatorFeedbackItem;

  explicit Findings(const RuleProfile& profile) : profile_(profile) {}

  bool Wants(RuleId rule) const { return profile_.Has(rule); }

  template <typename Location = std::monostate>
  void Fail(RuleId rule, Location location = {}) {
    Add({static_cast<uint32_t>(rule), Item::kFailed, location});
  }
  /// Only a person can tell.
  void Ask(RuleId rule) { Add({static_cast<uint32_t>(rule), Item::kNeedsManualCheck, {}}); }

  /// The next finding, owned by the caller; null after the last.
  std::unique_ptr<Item> Take();

 private:
  void Add(Item item) {
    if (Wants(static_cast<RuleId>(item.rule))) items_.push_back(item);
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
