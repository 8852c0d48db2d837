/*
 * Turns the feedback of a PDF/UA conversion into an HTML report. TakePdfUaFindings reads the
 * fixer's items into a map from condition to finding, and WritePdfUaReport has CPdfUaReport set
 * that map against the list of rules and saves the result beside the document. A condition that is
 * missing from the map counts as passed. The table has to be built before the summary is, since
 * its rows fill the counts that the summary prints.
 */
#include "ui/checker/pdfua_report.h"

#include "common/new_files.h"
#include "common/translation.h"
#include "engine/check/finding_places.h"
#include "platform/interface/accessibility_rules.h"
#include "platform/interface/document.h"
#include "platform/interface/holders.h"
#include "platform/interface/pdfua_fixer.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/validation.h"
#include "platform/windows/files.h"
#include "ui/checker/pdfua_rules.h"
#include "ui/checker/report_file.h"

namespace accessibility_plugin {

namespace {

constexpr uint32_t kFormulaRule = 17002;
/// Has the findings of `kNoUnicode`: characters in formulas are looked at together with all others.
constexpr uint32_t kFormulaCharactersRule = 17003;

/// The texts of states begin with a blank, a dash and a blank.
std::u16string StateText(const char16_t* key) {
  // Turns " - Passed" into "Passed". A text of fewer than three characters is returned whole,
  // since substr throws when it starts behind the end.
  constexpr size_t kSeparator = 3;
  const std::u16string text = Translate(key);
  return text.size() < kSeparator ? text : text.substr(kSeparator);
}

std::u16string Item(const std::u16string& label, uint32_t count, const std::u16string& inner = {}) {
  const std::u16string number = FormatWString(u"%d", count);
  return u"<li>" + label + u":" + number + (inner.empty() ? inner : u"\r\n" + inner) + u"</li>\r\n";
}

// Swaps the extension: "C:\a.b\file.pdf" gives "C:\a.b\file.htm". A dot before the name belongs to
// a folder, so "C:\a.b\file" only gets ".htm" added. Without a backslash, npos + 1 wraps to 0, and
// the whole path is taken as the name.
std::u16string GetPdfUaReportPath(QN_Document* document) {
  const std::u16string path = HostText(DocumentGetFilePath, document);
  const size_t name = path.rfind(u'\\') + 1;
  const size_t dot = path.rfind(u'.');
  return (dot == path.npos || dot < name ? path : path.substr(0, dot)) + u".htm";
}

}  // namespace

// The set holds each page once and in rising order. Indexes start at 0 and are printed from 1, so
// the pages 0 and 4 give "1, 5". Without a known page the rule's text stands alone.
std::u16string PdfUaFinding::Describe(const std::u16string& rule) const {
  constexpr size_t kMostPages = 20;
  std::u16string list;
  size_t count = 0;
  for (const int page : pages) {
    // Only the 21st page writes the dots, so a list of exactly twenty ends without them.
    if (++count > kMostPages) {
      list += u" ...";
      break;
    }
    list += (list.empty() ? u"" : u", ") + FormatWString(u"%d", page + 1);
  }
  return list.empty() ? rule : rule + u" " + FormatWString(Translate(u"IDS_STR_PDFUA_PAGES").c_str(), list.c_str());
}

PdfUaFindings TakePdfUaFindings(QPD_Document* document, QPD_PDFUAFixer* fixer) {
  PdfUaFindings findings;
  lumarch::FindingPlaces places(document);
  while (QPD_ValidatorFeedbackItem* next = PDFUAFixerNextFeedbackItem(fixer)) {
    // Releases the item at the end of its round, also when `continue` cuts the round short.
    const HostHolder<ValidatorFeedbackItemRelease> item(next);
    // Creates the entry even for an item that did not fail in the end; by this the report knows
    // that the condition was not kept from the start.
    PdfUaFinding& finding = findings[PdfUaCondition{ValidatorFeedbackItemGetRuleId(item)}];
    // Several items can name the same condition. The flags only turn from false to true, so the
    // order of the items does not matter.
    finding.isAssumed |= ValidatorFeedbackItemGetStatus(item) == kFindingNeedsManualCheck;
    if (ValidatorFeedbackItemGetStatus(item) != kFindingFailed) continue;
    finding.stillFails = true;
    // A negative index means that no page was found: the condition still fails, but lists no page
    // for this item.
    if (const int page = places.Locate(item).pageIndex; page >= 0) finding.pages.insert(page);
  }
  return findings;
}

std::u16string CPdfUaReport::BuildReport() {
  // Starts from zero, so that a second call does not add to the counts of the first.
  counts_ = {};
  const std::u16string table = BuildTable();
  return lumarch::BuildReportHead(lumarch::kRuleReportStyle, Translate(u"IDS_STR_QPDUA_REPORTTITLE")) +
         BuildFileName() + BuildSummary() + table + u"</body>\r\n</html>\r\n";
}

std::u16string CPdfUaReport::BuildFileName() const {
  const std::u16string path = HostText(DocumentGetFilePath, document_);
  return u"<dl>\r\n<dt>" + Translate(u"IDS_STR_FILENAME") + u":</dt><dd>" +
         lumarch::EscapeHtml(PathFindFileNameW(path.c_str())) + u"</dd>\r\n</dl>";
}

std::u16string CPdfUaReport::BuildTable() {
  std::u16string table = u"<table>\r\n<tr><th>" + Translate(u"IDS_STR_RULEID") + u"</th><th>" +
                         Translate(u"IDS_STR_DESCRIPTION") + u"</th><th>" + Translate(u"IDS_STR_CHECKRESULT") +
                         u"</th><th>" + Translate(u"IDS_STR_ISFIXED") + u"</th></tr>\r\n";
  for (const auto& [code, rule] : GetPdfUaFixRules()) {
    table += BuildRow(rule.ruleId, code, rule.isFixable, rule.description);
    if (rule.ruleId == kFormulaRule)
      table +=
          BuildRow(kFormulaCharactersRule, PdfUaCondition::kNoUnicode, true, GetPdfUaRuleText(kFormulaCharactersRule));
  }
  return table + u"</table>\r\n";
}

// Total is passed plus failed, and failed is repaired plus not repaired. A fixable rule with a
// finding that no longer fails adds one to total, failed and repaired: its result column says
// failed, its repair column fixed. A rule that is not fixable counts as not repaired whenever it
// has a finding.
std::u16string CPdfUaReport::BuildRow(uint32_t ruleId, PdfUaCondition code, bool isFixable,
                                      const std::u16string& description) {
  const auto finding = findings_.find(code);
  const bool passed = finding == findings_.end();
  const bool repaired = !passed && isFixable && !finding->second.stillFails;
  ++counts_.total;
  ++(passed ? counts_.passed : counts_.failed);
  if (!passed) ++(repaired ? counts_.repaired : counts_.notRepaired);
  const std::u16string repair = passed     ? StateText(u"IDS_STR_CHECKER_SKIPPED")
                                : repaired ? Translate(u"IDS_STR_CHECKER_FIXED")
                                           : StateText(u"IDS_STR_CHECKER_FAILED");
  return u"<tr><td>" + FormatWString(u"%d", ruleId) + u"</td> <td>" +
         (passed ? description : finding->second.Describe(description)) + u"</td> <td>" +
         StateText(passed ? u"IDS_STR_CHECKER_PASSED" : u"IDS_STR_CHECKER_FAILED") + u"</td> <td>" + repair +
         u"</td> </tr>\r\n";
}

std::u16string CPdfUaReport::BuildSummary() const {
  const std::u16string repairs = u"<ul>\r\n" + Item(Translate(u"IDS_STR_CHECKER_REPAIR_SUCCESSFUL"), counts_.repaired) +
                                 Item(Translate(u"IDS_STR_CHECKER_REPAIR_FAILED"), counts_.notRepaired) + u"</ul>";
  return u"<h2>" + Translate(u"IDS_STR_CHECKER_TABLE_5") + u"</h2><p>" +
         Translate(counts_.passed == 0 ? u"IDS_STR_CHECKREPORT_SUMTIP2" : u"IDS_STR_CHECKREPORT_SUMTIP3") +
         u"</p>\r\n<ul>\r\n" + Item(Translate(u"IDS_STR_CHECKER_TOTAL"), counts_.total) +
         Item(StateText(u"IDS_STR_CHECKER_PASSED"), counts_.passed) +
         Item(StateText(u"IDS_STR_CHECKER_FAILED"), counts_.failed, repairs) + u"</ul>";
}

bool WritePdfUaReport(QN_Document* document, const PdfUaFindings& findings) {
  const std::u16string path = GetPdfUaReportPath(document);
  NewFiles files;
  // Commit runs only after the whole report has been written, and a failure of either step leads
  // to the message below.
  if (CPdfUaReport(document, findings).WriteReport(files.Open(path)) && files.Commit()) return true;
  TellOfUnwrittenReport(path);
  return false;
}

}  // namespace accessibility_plugin
