// The rules of the full check. One row of the catalogue is all that the plug-in knows of a rule.
#pragma once

#include <cstdint>
#include <set>
#include <span>

namespace accessibility_plugin {

enum class RuleCategory : uint32_t { kDocument, kPageContent, kForms, kAlternateText, kTables, kLists, kHeadings };

struct RuleFix;

/// What the panel offers for the findings of a rule.
enum FindingUse : uint32_t {
  kNone = 0,
  /// The panel shows how many findings there are, and lists only some of them.
  kCounted = 1,
  kInTags = 2,
  kInContent = 4,
};

struct CheckRule {
  uint32_t id;
  RuleCategory category;
  /// The bit that stands for the rule where the options are stored, and its place in their dialog.
  uint64_t mask;
  /// The name of the rule in a step of an action sequence.
  const char* stepKey;
  const char16_t* nameKey;
  /// The place of the rule on the help page.
  const char16_t* helpAnchor;
  const char16_t* descriptionKey;
  /// The translation key of a finding's name; null for a rule that lists none.
  const char16_t* findingNameKey = nullptr;
  uint32_t findingUse = kNone;
  const RuleFix* fix = nullptr;
};

using RuleIds = std::set<uint32_t>;

/// All rules, category by category.
std::span<const CheckRule> GetRuleCatalogue();
/// The rules of one category; empty for a number that is none.
std::span<const CheckRule> GetRulesOf(RuleCategory category);
/// The translation key of a category's name; empty for a number that is none.
const char16_t* GetCategoryNameKey(RuleCategory category);

/// The rules whose bits are set.
RuleIds GetRulesOfMask(uint64_t mask);

}  // namespace accessibility_plugin
