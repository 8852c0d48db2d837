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
  /// Everything but the summaries of tables.
  RuleIds rules = GetRulesOfMask(~0x800000ull);
  /// The group of rules that the user saw last in the dialog.
  int lastModifiedIndex = 0;
  bool createReport = true;
  bool attachReport = false;
  /// Where reports are written: without one, among the user's documents. The report file itself in an unattended run.
  std::u16string reportFolder;
  bool showDialog = true;
  bool allPages = true;
  /// Page indexes, read when not all pages are checked.
  std::vector<int> pages;

  bool showProgress = true;
  QN_Document* document = nullptr;
  /// Nobody is there: no message, no question.
  bool unattended = false;
};

/// The options' document has every page of their list.
bool HasAllPages(const CCheckOption& options);

/// The defaults, with what the user has stored in their place.
CCheckOption LoadCheckOptions();
void SaveCheckOptions(const CCheckOption& options);

}  // namespace accessibility_plugin
