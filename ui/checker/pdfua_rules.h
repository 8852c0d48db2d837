// The rules of PDF/UA that the report of a conversion lists.
#pragma once

#include <cstdint>
#include <map>
#include <string>

namespace accessibility_plugin {

struct PDFUAFIXRULE {
  /// Checkpoint and condition: 1003 for 01-003.
  uint32_t ruleId;
  /// What is found when the rule fails.
  std::u16string description;
  /// Whether a conversion can repair it at all.
  bool isFixable;
};

/// By the host's number of each condition. The texts are in the language of the first call.
const std::map<uint32_t, PDFUAFIXRULE>& GetPdfUaFixRules();

/// The text of a rule, by its number.
std::u16string GetPdfUaRuleText(uint32_t ruleId);

}  // namespace accessibility_plugin
