#include "ui/checker/check_option.h"

#include <charconv>

#include "common/text_pieces.h"
#include "platform/interface/preferences.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

namespace {

constexpr char16_t kChecker[] = u"Accessibility\\Checker";

void Read(const char16_t* section, const char16_t* key, bool& value) {
  value = PreferencesGetInt(section, key, value) != 0;
}

std::u16string ReadText(const char16_t* section, const char16_t* key) {
  WideStringHolder text(WideStringNew());
  PreferencesGetString(section, key, text.Address(), u"");
  return TextOf(text);
}

/// False, and `value` untouched, for a text that is no number.
bool ReadNumber(const std::u16string& text, uint32_t& value) {
  const std::string digits = WideToUtf8(text);
  return std::from_chars(digits.data(), digits.data() + digits.size(), value).ec == std::errc();
}

}  // namespace

CCheckOption LoadCheckOptions() {
  CCheckOption options;
  Read(kChecker, u"bShowDlg", options.showDialog);
  for (const std::u16string& piece : CGeneralUtils::SplitText(ReadText(kChecker, u"PageRange"), u','))
    if (uint32_t page; ReadNumber(piece, page)) options.pages.push_back(page);
  Read(kChecker, u"bAllPage", options.allPages);
  Read(kReportPreferences, u"bCreate", options.createReport);
  Read(kReportPreferences, u"bAttach", options.attachReport);
  options.reportFolder = ReadText(kReportPreferences, u"CreatePath");
  ReadNumber(ReadText(kChecker, u"CheckRules"), options.ruleMask);
  options.lastModifiedIndex = PreferencesGetInt(kChecker, u"LastModifyIndex", options.lastModifiedIndex);
  return options;
}

void SaveCheckOptions(const CCheckOption& options) {
  std::u16string pages;
  for (const uint32_t page : options.pages) pages += FormatWString(u"%u,", page);
  PreferencesSetInt(kChecker, u"bShowDlg", options.showDialog);
  PreferencesSetString(kChecker, u"PageRange", pages.c_str());
  PreferencesSetInt(kChecker, u"bAllPage", options.allPages);
  PreferencesSetInt(kReportPreferences, u"bCreate", options.createReport);
  PreferencesSetInt(kReportPreferences, u"bAttach", options.attachReport);
  PreferencesSetString(kReportPreferences, u"CreatePath", options.reportFolder.c_str());
  PreferencesSetString(kChecker, u"CheckRules", FormatWString(u"%u", options.ruleMask).c_str());
  PreferencesSetInt(kChecker, u"LastModifyIndex", options.lastModifiedIndex);
}

}  // namespace accessibility_plugin
