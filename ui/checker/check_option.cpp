#include "ui/checker/check_option.h"

#include <algorithm>
#include <charconv>

#include "common/preferences.h"
#include "common/text_pieces.h"
#include "platform/interface/document.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

namespace {

/// The bits of the rules that were added later. A set one means that the rule is off, while for all other rules it
/// means "on". So a new rule is on for people who stored their options before it came.
constexpr uint64_t kBitsOfLaterRules = ~0xFFFFFFFFull;

/// False for a text that is no number.
bool ReadNumber(const std::u16string& text, uint64_t& value) {
  const std::string digits = WideToUtf8(text);
  return std::from_chars(digits.data(), digits.data() + digits.size(), value).ec == std::errc();
}

}  // namespace

bool HasAllPages(const CCheckOption& options) {
  return options.document &&
         std::ranges::all_of(options.pages, [&](int page) { return DocumentGetPage(options.document, page); });
}

CCheckOption LoadCheckOptions() {
  const Preferences checker(kCheckerPreferences), report(kReportPreferences);
  CCheckOption options;
  checker.Read(u"bShowDlg", options.showDialog);
  for (const std::u16string& piece : CGeneralUtils::SplitText(checker.ReadText(u"PageRange"), u','))
    if (uint64_t page; ReadNumber(piece, page)) options.pages.push_back(static_cast<int>(page));
  checker.Read(u"bAllPage", options.allPages);
  report.Read(u"bCreate", options.createReport);
  report.Read(u"bAttach", options.attachReport);
  report.Read(u"CreatePath", options.reportFolder);
  if (uint64_t mask; ReadNumber(checker.ReadText(u"CheckRules"), mask))
    options.rules = GetRulesOfMask(mask ^ kBitsOfLaterRules);
  checker.Read(u"LastModifyIndex", options.lastModifiedIndex);
  return options;
}

void SaveCheckOptions(const CCheckOption& options) {
  const Preferences checker(kCheckerPreferences), report(kReportPreferences);
  std::u16string pages;
  for (const int page : options.pages) pages += FormatWString(u"%d,", page);
  uint64_t mask = 0;
  for (const CheckRule& rule : GetRuleCatalogue())
    if (options.rules.contains(rule.id) != ((rule.mask & kBitsOfLaterRules) != 0)) mask |= rule.mask;
  checker.Write(u"bShowDlg", options.showDialog);
  checker.Write(u"PageRange", pages);
  checker.Write(u"bAllPage", options.allPages);
  report.Write(u"bCreate", options.createReport);
  report.Write(u"bAttach", options.attachReport);
  report.Write(u"CreatePath", options.reportFolder);
  checker.Write(u"CheckRules", Utf8ToWide(std::to_string(mask)));
  checker.Write(u"LastModifyIndex", options.lastModifiedIndex);
}

}  // namespace accessibility_plugin
