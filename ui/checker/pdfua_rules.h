// The rules of PDF/UA that the report of a conversion lists.
#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "platform/interface/pdfua_conditions.h"

namespace accessibility_plugin {

struct PDFUAFIXRULE {
  /// The numbers of the checkpoint and the condition: 1003 stands for 01-003.
  uint32_t ruleId;
  /// What is found when the rule fails.
  std::u16string description;
  /// True when a conversion can repair it.
  bool isFixable;
};

/// The texts are in the language of the first call.
const std::map<PdfUaCondition, PDFUAFIXRULE>& GetPdfUaFixRules();

/// The text of a rule, by its number.
std::u16string GetPdfUaRuleText(uint32_t ruleId);

}  // namespace accessibility_plugin
