// The texts of check results and of the check report.
#pragma once

#include "engine/check/check_results_provide.h"

namespace accessibility_plugin {

/// Texts in the user's language, the user's name from the host's identity preferences, and links to the help.
class CAccessibilityCheckProvider : public lumarch::IPDF_CheckResultsProvide {
 public:
  std::u16string GetReportText(uint32_t textId) override;
  std::u16string GetCreatorName() override;
  std::u16string GetOrganizationName() override;
  std::u16string GetCategoryName(uint32_t category) override;
  std::u16string GetStatusText(uint32_t state) override;
  std::u16string GetGeneratorLink(const std::u16string& key) override;
  std::vector<lumarch::CheckRuleInfo> GetCategoryRules(uint32_t category) override;
  std::vector<lumarch::CheckRuleTitle> GetCategoryRuleTexts(uint32_t category) override;
};

}  // namespace accessibility_plugin
