// The rules of the full check: their ids, option bits, names and help.
#pragma once

#include <cstdint>
#include <span>

namespace accessibility_plugin {

enum class RuleCategory : uint32_t { kDocument, kPageContent, kForms, kAlternateText, kTables, kLists, kHeadings };

struct CheckRule {
  uint32_t id;
  RuleCategory category;
  /// The bit that selects the rule among the options.
  uint32_t mask;
  const char16_t* nameKey;
  /// The place of the rule on the help page.
  const char16_t* helpAnchor;
  const char16_t* descriptionKey;
};

/// All rules in the order of their ids.
std::span<const CheckRule> GetRuleCatalogue();
/// Those of one category; empty for a number that is none.
std::span<const CheckRule> GetRulesOf(RuleCategory category);
/// The translation key of a category's name; empty for a number that is none.
const char16_t* GetCategoryNameKey(RuleCategory category);

/// 0 for an unknown rule.
uint32_t GetRuleMaskBit(uint32_t ruleId);

}  // namespace accessibility_plugin
