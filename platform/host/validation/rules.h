// The accessibility rules, and the findings of a run.
#pragma once

#include <bitset>
#include <deque>
#include <memory>
#include <utility>

#include "platform/host/validation/finding.h"

namespace host {

enum class Rule : uint32_t {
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
constexpr uint32_t kFirstRule = static_cast<uint32_t>(Rule::kExtraction);
constexpr uint32_t kLastRule = static_cast<uint32_t>(Rule::kHeadings);

}  // namespace host

/// Which rules a run is about.
struct QPD_ValidationProfile {
  bool Has(host::Rule rule) const { return rules[static_cast<uint32_t>(rule) - host::kFirstRule]; }

  std::bitset<host::kLastRule - host::kFirstRule + 1> rules;
};

namespace host {

/// Takes the findings of the rules that are part of the run.
class Findings {
 public:
  using Item = QPD_ValidatorFeedbackItem;

  explicit Findings(const QPD_ValidationProfile& profile) : profile_(profile) {}

  bool Wants(Rule rule) const { return profile_.Has(rule); }

  template <typename Location = std::monostate>
  void Fail(Rule rule, Location location = {}) {
    Add({static_cast<uint32_t>(rule), Item::kFailed, location});
  }
  /// Only a person can tell.
  void Ask(Rule rule) { Add({static_cast<uint32_t>(rule), Item::kNeedsManualCheck, {}}); }

  /// The next finding, owned by the caller; null after the last.
  std::unique_ptr<Item> Take();

 private:
  void Add(Item item) {
    if (Wants(static_cast<Rule>(item.rule))) items_.push_back(item);
  }

  QPD_ValidationProfile profile_;
  std::deque<Item> items_;
};

inline std::unique_ptr<Findings::Item> Findings::Take() {
  if (items_.empty()) return nullptr;
  auto item = std::make_unique<Item>(items_.front());
  items_.pop_front();
  return item;
}

}  // namespace host
