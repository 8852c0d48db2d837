// The HTML page that records a full accessibility check.
#pragma once

#include <array>
#include <memory>
#include <string>

#include "engine/check/check_results.h"
#include "engine/check/report_manager.h"

namespace lumarch {

/// Lists every rule of the catalogue with its state, by category, and counts the states. A rule that was not part of
/// the run is listed as skipped. The findings themselves are not in the report.
class CAccCheckReportManager : public IReportManager {
 public:
  /// The results must outlive the writer. Without a provider there is no report.
  CAccCheckReportManager(QPD_Document* document, const AccessCheckDataMap& results,
                         std::shared_ptr<IPDF_CheckResultsProvide> provider)
      : document_(document), results_(results), provider_(std::move(provider)) {}

  std::u16string BuildReport() override;

 private:
  /// The section that tells who checked which file.
  std::u16string BuildSummary();
  /// One section for each category; counts the states on the way.
  std::u16string BuildDetails();
  std::u16string BuildCategoryRows(uint32_t category);
  std::u16string BuildStatusSummary();
  uint32_t GetRuleState(uint32_t ruleId) const;
  std::u16string GetStatusLabel(uint32_t state);

  QPD_Document* document_;
  const AccessCheckDataMap& results_;
  std::shared_ptr<IPDF_CheckResultsProvide> provider_;
  // How many rules have each state.
  std::array<int, kRuleFailedManually + 1> counts_{};
};

}  // namespace lumarch
