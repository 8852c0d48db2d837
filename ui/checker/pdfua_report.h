// The report of a conversion to PDF/UA: each rule with its result, and whether what failed was repaired.
#pragma once

#include <map>
#include <set>
#include <string>

#include "engine/check/report_manager.h"
#include "platform/interface/pdfua_conditions.h"

namespace accessibility_plugin {

/// What became of a condition that failed at first.
struct PdfUaFinding {
  bool stillFails = false;
  /// True when it was repaired by an assumption.
  bool isAssumed = false;
  /// The indexes of the pages where it still fails, as far as they are known.
  std::set<int> pages;

  /// A text that says what fails, and on which pages.
  std::u16string Describe(const std::u16string& rule) const;
};

/// What a conversion found. Conditions that are not listed were kept all the time.
using PdfUaFindings = std::map<PdfUaCondition, PdfUaFinding>;

/// Takes the findings of a conversion that has ended.
PdfUaFindings TakePdfUaFindings(QPD_Document* document, QPD_PDFUAFixer* fixer);

/// Writes the report of a conversion. The findings must outlive it.
class CPdfUaReport : public lumarch::IReportManager {
 public:
  CPdfUaReport(QN_Document* document, const PdfUaFindings& findings) : document_(document), findings_(findings) {}

  std::u16string BuildReport() override;

 private:
  struct PDFUAREPORTCOUNTS {
    uint32_t total = 0;
    uint32_t passed = 0;
    uint32_t failed = 0;
    uint32_t repaired = 0;
    uint32_t notRepaired = 0;
  };

  std::u16string BuildFileName() const;
  /// Builds the table of the rules, and counts its rows in `counts_`.
  std::u16string BuildTable();
  std::u16string BuildRow(uint32_t ruleId, PdfUaCondition code, bool isFixable, const std::u16string& description);
  std::u16string BuildSummary() const;

  QN_Document* document_;
  const PdfUaFindings& findings_;
  PDFUAREPORTCOUNTS counts_;
};

/// Writes the report beside the document, under its name. Tells the user when that fails.
bool WritePdfUaReport(QN_Document* document, const PdfUaFindings& findings);

}  // namespace accessibility_plugin
