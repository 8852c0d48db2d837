// The report of a conversion to PDF/UA: each rule with its result, and whether what failed was repaired.
#pragma once

#include <map>
#include <set>
#include <string>

#include "engine/check/report_manager.h"
#include "platform/interface/pdfua_conditions.h"

namespace accessibility_plugin {

/// A condition that failed at first.
struct PdfUaFinding {
  bool stillFails = false;
  /// It was repaired by an assumption.
  bool isAssumed = false;
  /// Where it still does, as far as that is known: indexes.
  std::set<int> pages;

  /// What fails, and on which pages.
  std::u16string Describe(const std::u16string& rule) const;
};

/// What a conversion found. Conditions that are not listed were kept all the time.
using PdfUaFindings = std::map<PdfUaCondition, PdfUaFinding>;

/// Takes the findings of a conversion that has ended.
PdfUaFindings TakePdfUaFindings(QPD_Document* document, QPD_PDFUAFixer* fixer);

/// The findings must outlive the writer.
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
  /// Fills the counts, too.
  std::u16string BuildTable();
  std::u16string BuildRow(uint32_t ruleId, PdfUaCondition code, bool isFixable, const std::u16string& description);
  std::u16string BuildSummary() const;

  QN_Document* document_;
  const PdfUaFindings& findings_;
  PDFUAREPORTCOUNTS counts_;
};

/// Writes the report beside the document, under its name. The user hears of a failure.
bool WritePdfUaReport(QN_Document* document, const PdfUaFindings& findings);

}  // namespace accessibility_plugin
