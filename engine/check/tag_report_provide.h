// The texts of the tag report, which the engine does not know.
#pragma once

#include <cstdint>
#include <string>

namespace lumarch {

/// Texts whose name ends in "Of" are formats, with a place for a number or a name. Names, hints and confidences follow
/// each other in the order of the numbers that the conversion reports.
enum TagReportText : uint32_t {
  kTagReportPages = 0,
  kTagReportPreviousPage = 1,
  kTagReportNextPage = 2,
  kTagReportPageOf = 3,
  kTagReportFirstCategory = 4,
  kTagReportFirstConfidence = 13,
  kTagReportCategoryOf = 18,
  kTagReportFixOf = 19,
  kTagReportFirstHint = 20,
  kTagReportHints = 29,
  kTagReportReadingOrder = 30,
  kTagReportAlternateText = 31,
  kTagReportAlternateTextHint = 32,
  kTagReportSummary = 33,
  kTagReportIntroduction = 34,
  kTagReportPageCountOf = 35,
  kTagReportFigures = 36,
  kTagReportFigureCountOf = 37,
  kTagReportIntroductionText = 38,
  kTagReportFigureOf = 39,
  kTagReportTitleOf = 40,
  kTagReportBackToTop = 41,
};

class IPDF_ResultsProvide {
 public:
  virtual ~IPDF_ResultsProvide() = default;

  /// Empty for an unknown text.
  virtual std::u16string GetReportText(uint32_t textId) = 0;
};

}  // namespace lumarch
