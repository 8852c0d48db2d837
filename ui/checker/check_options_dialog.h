// Lets the user choose what the full check examines and what becomes of its report.
#pragma once

#include <span>
#include <string>
#include <vector>

#include "common/dialogs/modal_dialog.h"
#include "common/page_range/page_number_edit.h"
#include "platform/kivra/check_box.h"
#include "ui/checker/check_step.h"

namespace accessibility_plugin {

/// Starts from the stored options and stores them again with OK. The rules are shown in four groups, one at a time.
class CKivDlgCheckOption : public CModalDialog {
 public:
  /// With `step`, which must outlive the dialog, it edits the options of that step instead of the user's preferences.
  explicit CKivDlgCheckOption(HWND parent, ActionParameters* step = nullptr);

  /// Begins with the group of this rule instead of the one that the user saw last.
  void StartAtRule(const CheckRule& rule);
  /// What the user chose, for the active document.
  const CCheckOption& GetOptions() const { return options_; }

 private:
  void Fill() override;
  bool Accept() override;

  void FillReport();
  void ShowReportFolder();
  void ChooseReportFolder();
  bool AcceptReport();

  void FillPages();
  void ShowPageOptions(bool show);
  bool AcceptPages();

  void FillRules();
  void ShowRules();
  void SelectRules(std::span<const CheckRule* const> rules, bool select);
  Kivra::CheckBox& GetRuleBox(int index);
  bool AcceptRules();

  ActionParameters* step_;
  /// The options that are edited. `lastModifiedIndex` is the group that is shown.
  CCheckOption options_;
  /// The rules of the group that is shown, in the order of their check boxes.
  std::vector<const CheckRule*> shownRules_;
  /// The page range of the step, kept until the field shows it.
  std::u16string pageRange_;
  PageNumberEdit pages_;
};

}  // namespace accessibility_plugin
