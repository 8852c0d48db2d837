// What a full check does.
#pragma once

#include <string>
#include <vector>

#include "platform/interface/types.h"
#include "ui/checker/rule_catalogue.h"

namespace accessibility_plugin {

/// The options of one check. The user's choices are kept in the preferences; the last three fields are set for each
/// run.
struct CCheckOption {
  /// All rules but the one about summaries of tables.
  RuleIds rules = GetRulesOfMask(~0x800000ull);
  /// The group of rules that the user saw last in the dialog.
  int lastModifiedIndex = 0;
  bool createReport = true;
  bool attachReport = false;
  /// The folder of the reports. When it is empty, they go among the user's documents. In an unattended run it is the
  /// path of the report file itself.
  std::u16string reportFolder;
  bool showDialog = true;
  bool allPages = true;
  /// The indexes of the pages to check, unless all pages are checked.
  std::vector<int> pages;

  bool showProgress = true;
  QN_Document* document = nullptr;
  /// True when nobody is there to read a message or to answer a question.
  bool unattended = false;
};

/// True when the document has every page that the options list.
bool HasAllPages(const CCheckOption& options);

/// The stored options; each one that was never stored has its default.
CCheckOption LoadCheckOptions();
void SaveCheckOptions(const CCheckOption& options);

}  // namespace accessibility_plugin
