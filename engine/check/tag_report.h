// The HTML page that tells how well automatic tagging recognised a document.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/check/check_results.h"
#include "engine/check/report_manager.h"
#include "engine/check/tag_report_provide.h"

namespace lumarch {

/// A recognised thing, with a confidence from 0 (high) to 4 (low).
struct AutoTag_ReportElemRectCon {
  FloatRect rect;
  uint32_t confidence;
};
/// What was recognised on a page, by category. The conversion numbers the categories.
using AutoTagPageReport = std::map<int, std::vector<AutoTag_ReportElemRectCon>>;
/// What was recognised in a document, by page index.
using AutoTagReportMap = std::map<uint32_t, AutoTagPageReport>;

/// Lists what was recognised, page by page, the figures that still lack alternate text, and what to do about each kind.
/// Places are links that the report's panel highlights in the document. Without a recognised thing there is no report.
class CAccTagReportManager : public IReportManager {
 public:
  /// `figures` are the findings about figures without alternate text; it may be empty. All must outlive the writer.
  CAccTagReportManager(QPD_Document* document, const AutoTagReportMap& pages, IPDF_CheckResults* figures,
                       IPDF_ResultsProvide& provider);

  std::u16string BuildReport() override;

 private:
  std::u16string BuildSummary() const;
  std::u16string BuildPages() const;
  std::u16string BuildPageLinks(AutoTagReportMap::const_iterator page) const;
  std::u16string BuildPageItems(uint32_t pageIndex, const AutoTagPageReport& page) const;
  std::u16string BuildFigures() const;
  std::u16string BuildIntroduction() const;
  std::u16string BuildHints() const;
  std::u16string BuildHint(const std::u16string& name, uint32_t hintId) const;

  std::u16string Text(uint32_t textId) const { return provider_.GetReportText(textId); }
  /// Returns the text with the value, a number or a name, put into it.
  template <typename Value>
  std::u16string Text(uint32_t formatId, Value value) const;
  std::u16string PageLabel(uint32_t pageIndex) const { return Text(kTagReportPageOf, pageIndex + 1); }
  /// Returns the text with that number in a row of `count` texts, such as the names of the categories; empty beyond its
  /// end.
  std::u16string Numbered(uint32_t first, uint32_t number, uint32_t count) const;

  QPD_Document* document_;
  const AutoTagReportMap& pages_;
  IPDF_CheckResults* figures_;
  IPDF_ResultsProvide& provider_;
  uint32_t figureCount_;
};

}  // namespace lumarch
