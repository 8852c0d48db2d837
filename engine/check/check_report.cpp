/*
 * Builds the report as one HTML string from the states of the rules and the provider's texts.
 * Walking the catalogue for the details also fills the counters that the status summary prints, so
 * the sections are not built in the order in which they are shown. The names of file, creator and
 * organization are escaped here, while the provider's other texts go in unchanged and must already
 * be fit for HTML.
 */
#include "engine/check/check_report.h"

#include "engine/content/provider_proxy.h"
#include "platform/interface/string_helpers.h"

namespace lumarch {

namespace {

/// An empty name becomes a blank, or the next line would slip up beside the label.
std::u16string NameAsHtml(const std::u16string& name) { return name.empty() ? u"&nbsp;" : EscapeHtml(name); }

}  // namespace

std::u16string CAccCheckReportManager::BuildReport() {
  if (!provider_) return {};
  // Without this, a second report from the same object would add to the numbers of the first.
  counts_ = {};
  // This needs a statement of its own before the sum below: the status summary reads the counters
  // filled here, and C++ does not fix the order in which the operands of + are evaluated.
  const std::u16string details = BuildDetails();
  return BuildReportHead(kRuleReportStyle, provider_->GetReportText(kCheckReportTitle)) + BuildSummary() +
         BuildStatusSummary() + details + BuildReportTail(provider_->GetReportText(kCheckReportBackToTop));
}

std::u16string CAccCheckReportManager::BuildSummary() {
  const std::u16string fileName = GetProvider().GetDocumentFileName(document_);
  const std::u16string creator = provider_->GetCreatorName();
  const std::u16string organization = provider_->GetOrganizationName();
  // One of the two names is enough for the usual tip; the other tip appears only when both are
  // empty.
  const bool hasNames = !creator.empty() || !organization.empty();
  return u"<dl>\r\n<dt>" + provider_->GetReportText(kCheckReportFileName) + u":</dt><dd>" + EscapeHtml(fileName) +
         u"</dd>\r\n</dl><dl>\r\n<dt>" + provider_->GetReportText(kCheckReportCreator) + u":</dt><dd>" +
         NameAsHtml(creator) + u"</dd>\r\n<dt>" + provider_->GetReportText(kCheckReportOrganization) + u":</dt><dd>" +
         NameAsHtml(organization) + u"</dd>\r\n</dl><p>[" +
         provider_->GetReportText(hasNames ? kCheckReportTip : kCheckReportTipWithoutNames) + u"]</p>";
}

std::u16string CAccCheckReportManager::BuildStatusSummary() {
  // A failure that the user decided weighs as much as one that was found. Rules that still wait
  // for a manual check do not change the sentence.
  const bool failed = counts_[kRuleFailed] > 0 || counts_[kRuleFailedManually] > 0;
  std::u16string summary = u"<h2>" + provider_->GetReportText(kCheckReportSummary) + u"</h2><p>" +
                           provider_->GetReportText(failed ? kCheckReportSomeFailed : kCheckReportNoneFailed) +
                           u"</p>\r\n<ul>\r\n";
  // This is the order of the lines on the page. Every state of the enumeration is listed, also
  // with a count of 0.
  for (const RuleState state :
       {kRuleNeedsManualCheck, kRulePassedManually, kRuleFailedManually, kRuleSkipped, kRulePassed, kRuleFailed})
    summary += u"<li>" + GetStatusLabel(state) + u":" + FormatWString(u"%d", counts_[state]) + u"</li>\r\n";
  return summary + u"</ul>";
}

std::u16string CAccCheckReportManager::BuildDetails() {
  std::u16string details = u"<h2>" + provider_->GetReportText(kCheckReportDetails) + u"</h2>\r\n<table>\r\n";
  for (uint32_t category = 0; category < kCheckCategories; ++category)
    details += u"<tr><td class=\"cattitle\" colspan=\"3\" ><h3>" + provider_->GetCategoryName(category) +
               u"</h3></td></tr>\r\n" + BuildCategoryRows(category);
  return details + u"</table>\r\n";
}

std::u16string CAccCheckReportManager::BuildCategoryRows(uint32_t category) {
  std::u16string rows = u"<tr><th>" + provider_->GetReportText(kCheckReportRuleColumn) + u"</th><th>" +
                        provider_->GetReportText(kCheckReportStatusColumn) + u"</th><th>" +
                        provider_->GetReportText(kCheckReportDescriptionColumn) + u"</th></tr>\r\n";
  const std::vector<CheckRuleTitle> titles = provider_->GetCategoryRuleTexts(category);
  const std::vector<CheckRuleInfo> infos = provider_->GetCategoryRules(category);
  // Titles and descriptions are paired by position. With unequal lengths the pairs would be wrong,
  // so the category then shows only its column heads and its rules are not counted.
  if (titles.size() != infos.size()) return rows;
  for (size_t i = 0; i < titles.size(); ++i) {
    const uint32_t state = GetRuleState(titles[i].ruleId);
    // The array has the slots 0 to 6. `SetRuleStatus` accepts any number, so a state of 7 or more
    // must be kept out of the array; its row is still listed.
    if (state < counts_.size()) ++counts_[state];
    const std::u16string link = provider_->GetGeneratorLink(infos[i].key);
    const std::u16string anchor = link.empty() ? link : u"<a href=\"" + link + u"\">";
    rows += u"<tr><td>" + anchor + titles[i].name + u"</td><td>" + GetStatusLabel(state) + u"</td><td>" +
            infos[i].description + u"</td></tr>\r\n";
  }
  return rows;
}

uint32_t CAccCheckReportManager::GetRuleState(uint32_t ruleId) const {
  const auto rule = results_.find(ruleId);
  // The map holds just the rules that were run or copied in, so a missing entry means skipped.
  return rule == results_.end() ? kRuleSkipped : rule->second.state;
}

std::u16string CAccCheckReportManager::GetStatusLabel(uint32_t state) {
  const std::u16string text = provider_->GetStatusText(state);
  // Cuts the leading blanks and the first character after them: in " -Passed" the dash is at 1, so
  // the text from 2 on, "Passed", remains. That character is not compared with a dash, so a text
  // without one would lose its first letter. Empty or all blank text gives an empty label.
  const size_t dash = text.find_first_not_of(u' ');
  return dash == text.npos ? std::u16string() : text.substr(dash + 1);
}

}  // namespace lumarch
