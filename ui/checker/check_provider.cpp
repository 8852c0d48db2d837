/*
 * Supplies the check engine with translated texts, names from the identity preferences and help
 * links. Texts are looked up by number: a report text by its place in a table, a status by its
 * rule state, and categories and rules through the rule catalogue. Nothing is cached, so each call
 * reads the current translation or preference.
 */
#include "ui/checker/check_provider.h"

#include "common/help_links.h"
#include "common/preferences.h"
#include "common/translation.h"
#include "engine/check/check.h"
#include "platform/interface/application.h"
#include "platform/interface/application_extension.h"
#include "platform/interface/string_helpers.h"
#include "ui/checker/rule_catalogue.h"

namespace accessibility_plugin {

// The id is the position in kKeys, so the order of the entries must not change: id 1, for example,
// is IDS_STR_CREATOR. An id past the end gives an empty text.
std::u16string CAccessibilityCheckProvider::GetReportText(uint32_t textId) {
  static constexpr const char16_t* kKeys[] = {u"IDS_STR_ACCREPORT_RIBBON_TITTLE",
                                              u"IDS_STR_CREATOR",
                                              u"IDS_STR_ORGANIZATION",
                                              u"IDS_STR_TIPINFO1",
                                              u"IDS_STR_TIPINFO",
                                              u"IDS_STR_DETAIL",
                                              u"IDS_STR_RULENAME",
                                              u"IDS_STR_STATUS",
                                              u"IDS_STR_DESCRIPTION",
                                              u"IDS_STR_CHECKREPORT_SUMTIP2",
                                              u"IDS_STR_CHECKREPORT_SUMTIP1",
                                              u"IDS_STR_BACKTOTOP",
                                              u"IDS_STR_CHECKER_TABLE_5",
                                              u"IDS_STR_FILENAME"};
  return textId < std::size(kKeys) ? Translate(kKeys[textId]) : std::u16string();
}

// The first and last names take precedence. The single name field is read only when both are
// empty.
std::u16string CAccessibilityCheckProvider::GetCreatorName() {
  const Preferences identity(kIdentityPreferences);
  const std::u16string first = identity.ReadText(u"csIdentityFirstName");
  const std::u16string last = identity.ReadText(u"csIdentityLastName");
  return first.empty() && last.empty() ? identity.ReadText(u"csIdentityName") : first + u" " + last;
}

std::u16string CAccessibilityCheckProvider::GetOrganizationName() {
  return Preferences(kIdentityPreferences).ReadText(u"csOrganizationName");
}

std::u16string CAccessibilityCheckProvider::GetCategoryName(uint32_t category) {
  const std::u16string key = GetCategoryNameKey(static_cast<RuleCategory>(category));
  // A category without a name key gives an empty text and is not sent to the translation.
  return key.empty() ? key : Translate(key.c_str());
}

std::u16string CAccessibilityCheckProvider::GetStatusText(uint32_t state) {
  switch (state) {
    case lumarch::kRulePassed:
      return Translate(u"IDS_STR_CHECKER_PASSED");
    case lumarch::kRuleFailed:
      return Translate(u"IDS_STR_CHECKER_FAILED");
    case lumarch::kRuleNeedsManualCheck:
      return Translate(u"IDS_STR_CHECKER_MANCHECK");
    case lumarch::kRulePassedManually:
      return Translate(u"IDS_STR_CHECKER_MANPASSED");
    case lumarch::kRuleFailedManually:
      return Translate(u"IDS_STR_CHECKER_MANFAILED");
    // Any number that is not one of the states above reads as skipped, too.
    default:
      return Translate(u"IDS_STR_CHECKER_SKIPPED");
  }
}

// Opens the link as well as returning it, so a call has a visible effect. Without a base address
// it returns an empty text and opens nothing. The key, if there is one, becomes the last part of
// the path, after the version.
std::u16string CAccessibilityCheckProvider::GetGeneratorLink(const std::u16string& key) {
  const std::u16string base = HostText(AppExtGetLinkBase, u"csh");
  if (base.empty()) return {};
  const std::u16string language = HostText(LocaleGetLanguageName);
  std::u16string link = base + u"/csh/q/product/" + GetHelpProduct() + u"/id/Accessibility_Check_Report/language/" +
                        language + u"/version/" + GetHelpVersion();
  if (!key.empty()) link += u"/" + key;
  AppExtOpenLink(link.c_str(), u"Lumarch->CheckProvider::GetGeneratorLink");
  return link;
}

// Pairs each rule's help anchor with its description, in catalogue order.
std::vector<lumarch::CheckRuleInfo> CAccessibilityCheckProvider::GetCategoryRules(uint32_t category) {
  std::vector<lumarch::CheckRuleInfo> rules;
  for (const CheckRule& rule : GetRulesOf(static_cast<RuleCategory>(category)))
    rules.push_back({rule.helpAnchor, Translate(rule.descriptionKey)});
  return rules;
}

// Unlike GetCategoryRules, this pairs the rule's id with its short name, so that a caller can
// match a title to a result.
std::vector<lumarch::CheckRuleTitle> CAccessibilityCheckProvider::GetCategoryRuleTexts(uint32_t category) {
  std::vector<lumarch::CheckRuleTitle> rules;
  for (const CheckRule& rule : GetRulesOf(static_cast<RuleCategory>(category)))
    rules.push_back({rule.id, Translate(rule.nameKey)});
  return rules;
}

}  // namespace accessibility_plugin
