// The texts of the check report, which the engine does not know.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace lumarch {

/// Where the help on a rule is, and what the rule demands.
struct CheckRuleInfo {
  std::u16string key;
  std::u16string description;
};

struct CheckRuleTitle {
  uint32_t ruleId;
  std::u16string name;
};

/// Fixed texts of the check report.
enum CheckReportText : uint32_t {
  kCheckReportTitle = 0,
  kCheckReportCreator = 1,
  kCheckReportOrganization = 2,
  kCheckReportTipWithoutNames = 3,
  kCheckReportTip = 4,
  kCheckReportDetails = 5,
  kCheckReportRuleColumn = 6,
  kCheckReportStatusColumn = 7,
  kCheckReportDescriptionColumn = 8,
  kCheckReportNoneFailed = 9,
  kCheckReportSomeFailed = 10,
  kCheckReportBackToTop = 11,
  kCheckReportSummary = 12,
  kCheckReportFileName = 13,
};

/// Categories are numbered 0 to 6: document, page content, forms, alternate text, tables, lists, headings.
inline constexpr uint32_t kCheckCategories = 7;

class IPDF_CheckResultsProvide {
 public:
  virtual ~IPDF_CheckResultsProvide() = default;

  virtual std::u16string GetReportText(uint32_t textId) = 0;
  /// The person who runs the check, and where they work; both may be empty.
  virtual std::u16string GetCreatorName() = 0;
  virtual std::u16string GetOrganizationName() = 0;
  virtual std::u16string GetCategoryName(uint32_t category) = 0;
  /// The text of a `RuleState`, with a blank and a dash in front.
  virtual std::u16string GetStatusText(uint32_t state) = 0;
  /// The address of the help on a rule, with an empty key that of the report as a whole; empty without any help.
  virtual std::u16string GetGeneratorLink(const std::u16string& key) = 0;
  // The rules of a category. Both lists have the same order.
  virtual std::vector<CheckRuleInfo> GetCategoryRules(uint32_t category) = 0;
  virtual std::vector<CheckRuleTitle> GetCategoryRuleTexts(uint32_t category) = 0;
};

}  // namespace lumarch
