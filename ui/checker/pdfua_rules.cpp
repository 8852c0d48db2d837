/*
 * Builds the rules from `kPdfUaRules` on the first call, and finds their texts by number.
 */
#include "ui/checker/pdfua_rules.h"

#include "common/translation.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

const std::map<PdfUaCondition, PDFUAFIXRULE>& GetPdfUaFixRules() {
  static const std::map<PdfUaCondition, PDFUAFIXRULE> rules = [] {
    std::map<PdfUaCondition, PDFUAFIXRULE> all;
    // When two rules share a condition, emplace keeps the first.
    for (const PdfUaRule& rule : kPdfUaRules)
      all.emplace(rule.condition, PDFUAFIXRULE{rule.id, GetPdfUaRuleText(rule.id), rule.isFixable});
    return all;
  }();
  return rules;
}

std::u16string GetPdfUaRuleText(uint32_t ruleId) {
  // Rule 17002 gives "17-002": 17002 / 1000 is 17, and the remainder 2 is padded to three digits.
  const std::u16string numbers = FormatWString(u"_STR_FIX_%02d-%03d", ruleId / 1000, ruleId % 1000);
  return Translate((u"IDS" + numbers).c_str());
}

}  // namespace accessibility_plugin
