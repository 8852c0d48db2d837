#include "ui/checker/check_options_dialog.h"

#include <algorithm>
#include <array>
#include <bit>

#include "common/text_pieces.h"
#include "common/translation.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/string_helpers.h"
#include "platform/kivra/edit.h"
#include "platform/kivra/group_box.h"
#include "platform/kivra/label.h"
#include "platform/windows/errors.h"
#include "platform/windows/files.h"
#include "ui/checker/report_file.h"
#include "ui/checker/rule_catalogue.h"

namespace accessibility_plugin {

namespace {

constexpr int kRuleBoxCount = 9;

/// Rules whose option bits follow each other.
struct RuleGroup {
  int firstBit;
  int count;

  uint32_t GetMask() const { return ((1u << count) - 1) << firstBit; }
  uint32_t GetMaskOfBox(int box) const { return box < count ? 1u << (firstBit + box) : 0; }
};

constexpr auto kGroups = std::to_array<RuleGroup>({{0, 8}, {8, 9}, {17, 9}, {26, 6}});

/// A folder that cannot be looked into may be there.
bool IsMissing(const std::u16string& folder) {
  if (PathFileExistsW(folder.c_str())) return false;
  return GetLastError() == ERROR_FILE_NOT_FOUND || GetLastError() == ERROR_PATH_NOT_FOUND;
}

}  // namespace

CKivDlgCheckOption::CKivDlgCheckOption(HWND parent, ActionParameters* step)
    : CModalDialog(u"dlg_checkoption.ui.qx", parent), step_(step) {
  const CheckStep stored = step ? LoadActionParameters(*step) : CheckStep{LoadCheckOptions(), {}};
  options_ = stored.options;
  pageRange_ = stored.pageRange;
  options_.document = AppGetActiveDocument();
  if (options_.reportFolder.empty()) options_.reportFolder = GetDocumentsFolder();
  if (options_.lastModifiedIndex < 0 || options_.lastModifiedIndex >= std::ssize(kGroups))
    options_.lastModifiedIndex = 0;
}

void CKivDlgCheckOption::StartAtRule(uint32_t ruleId) {
  for (int group = 0; group < std::ssize(kGroups); ++group)
    if (kGroups[group].GetMask() & GetRuleMaskBit(ruleId)) options_.lastModifiedIndex = group;
}

void CKivDlgCheckOption::Fill() {
  FillReport();
  FillPages();
  FillRules();
  Get<Kivra::CheckBox>(u"checkBox_ShowDialog").SetCheck(options_.showDialog);
  SetFocusToCtrl(&Get<Kivra::Button>(u"pushButton_OK"));
}

bool CKivDlgCheckOption::Accept() {
  if (!AcceptPages() || !AcceptReport() || !AcceptRules()) return false;
  options_.showDialog = Get<Kivra::CheckBox>(u"checkBox_ShowDialog").GetCheck();
  if (step_) {
    SaveActionParameters({options_, Get<Kivra::ComboBox>(u"comboBox_PageSelect").GetText()}, *step_);
  } else {
    SaveCheckOptions(options_);
  }
  return true;
}

void CKivDlgCheckOption::FillReport() {
  auto& create = Get<Kivra::CheckBox>(u"checkBox_CreateReport");
  create.SetCheck(options_.createReport);
  create.clicked.Connect([this, &create] {
    options_.createReport = create.GetCheck();
    ShowReportFolder();
  });
  Get<Kivra::CheckBox>(u"checkBox_AttachReport").SetCheck(options_.attachReport);
  Get<Kivra::Edit>(u"lineEdit_Folder").SetReadOnly(true);
  Get<Kivra::Button>(u"pushButton_Choose").clicked.Connect([this] { ChooseReportFolder(); });
  ShowReportFolder();
}

void CKivDlgCheckOption::ShowReportFolder() {
  auto& folder = Get<Kivra::Edit>(u"lineEdit_Folder");
  folder.SetText(options_.createReport ? options_.reportFolder : u"");
  folder.Show(options_.createReport);
  Get<Kivra::Button>(u"pushButton_Choose").Enable(options_.createReport);
  Get<Kivra::CheckBox>(u"checkBox_AttachReport").Enable(options_.createReport);
}

void CKivDlgCheckOption::ChooseReportFolder() {
  const std::u16string folder =
      Kivra::FileDialog(GetWndPtr(), Kivra::kChooseFolder, Translate(u"IDS_STR_CHECKER_BROWN"), {}, {});
  if (folder.empty()) return;
  options_.reportFolder = folder;
  ShowReportFolder();
}

bool CKivDlgCheckOption::AcceptReport() {
  options_.attachReport = Get<Kivra::CheckBox>(u"checkBox_AttachReport").GetCheck();
  if (!options_.createReport || !IsMissing(options_.reportFolder)) return true;
  ShowMessage(Translate(u"IDS_STR_FOLDER_CHOOSE"));
  return false;
}

void CKivDlgCheckOption::FillPages() {
  auto& field = Get<Kivra::ComboBox>(u"comboBox_PageSelect");
  Get<Kivra::Edit>(u"lineEdit_PageSelect").Show(false);
  pages_.InitialEdit(GetElement<Kivra::ComboBox>(u"comboBox_PageSelect"));
  if (QPD_Document* document = GetSubjectDocument()) {
    Get<Kivra::Label>(u"label_PageCount").SetText(FormatWString(u"%d", PDFDocumentGetPageCount(document)));
    pages_.SetDocument(document);
    // A step is run on other documents, whose pages have other labels.
    pages_.UseLabels(!step_ && DocumentGetPageNumberMode(options_.document));
  }
  pages_.ShowPages(options_.pages.empty() ? std::vector{0} : options_.pages);
  if (!pageRange_.empty()) field.SetText(pageRange_);
  field.Enable(!options_.allPages);

  auto& sample = Get<Kivra::Label>(u"label_Sample");
  if (AppIsRightToLeftUI()) sample.SetText(WrapWithLtrMarks(sample.GetText(), u"1,5-9,12"));

  auto& all = Get<Kivra::Button>(u"radioButton_AllPages");
  auto& some = Get<Kivra::Button>(u"radioButton_Pages");
  (options_.allPages ? all : some).SetCheck(1);
  all.clicked.Connect([&field] { field.Enable(false); });
  some.clicked.Connect([&field] { field.Enable(true); });
  Get<Kivra::Button>(u"pushButton_PageShowOrHide").clicked.Connect([this, &all] { ShowPageOptions(!all.IsVisible()); });
  ShowPageOptions(false);
}

void CKivDlgCheckOption::ShowPageOptions(bool show) {
  Get<Kivra::Button>(u"pushButton_PageShowOrHide").SetText(Translate(show ? u"IDS_STR_HIDE" : u"IDS_STR_OPTIONS"));
  for (const char16_t* name : {u"groupBox_PageRange", u"radioButton_AllPages", u"radioButton_Pages",
                               u"comboBox_PageSelect", u"label_of", u"label_PageCount", u"label_Sample"})
    if (const auto control = GetElementByName(name)) control->Show(show);
}

bool CKivDlgCheckOption::AcceptPages() {
  options_.allPages = Get<Kivra::Button>(u"radioButton_AllPages").GetCheck();
  options_.pages = pages_.GetPageArray(false);
  const bool isRefused = pages_.TakeRefusal();
  if (options_.allPages) return true;
  if (options_.pages.empty()) {
    PageNumberEdit::ShowPageError(0);
    return false;
  }
  if (!isRefused && (!options_.document || HasAllPages(options_))) return true;
  ShowMessage(Translate(u"IDS_STR_CHECKER_INVALIDPAGERANGE"));
  return false;
}

void CKivDlgCheckOption::FillRules() {
  auto& groups = Get<Kivra::ComboBox>(u"comboBox_Category");
  for (const std::u16string& name : CGeneralUtils::SplitAtEach(Translate(u"IDS_STR_CATEGORY"), u"\\n"))
    groups.AddItem(name);
  groups.SetCurrentIndex(options_.lastModifiedIndex);
  groups.selectionChanged.Connect([this](int group) {
    options_.lastModifiedIndex = std::clamp<int>(group, 0, kGroups.size() - 1);
    ShowRules();
  });
  for (int box = 0; box < kRuleBoxCount; ++box) {
    GetRuleBox(box).clicked.Connect([this, box] {
      SelectRules(kGroups[options_.lastModifiedIndex].GetMaskOfBox(box), GetRuleBox(box).GetCheck());
    });
  }
  for (const auto& [button, select] : {std::pair(u"pushButton_SelectAll", true), {u"pushButton_ClearAll", false}}) {
    Get<Kivra::Button>(button).clicked.Connect(
        [this, select = select] { SelectRules(kGroups[options_.lastModifiedIndex].GetMask(), select); });
  }
  ShowRules();
}

void CKivDlgCheckOption::ShowRules() {
  const std::span<const CheckRule> rules = GetRuleCatalogue();
  for (int index = 0; index < kRuleBoxCount; ++index) {
    const auto rule =
        std::ranges::find(rules, kGroups[options_.lastModifiedIndex].GetMaskOfBox(index), &CheckRule::mask);
    Kivra::CheckBox& box = GetRuleBox(index);
    box.Show(rule != rules.end());
    if (rule == rules.end()) continue;
    box.SetText(Translate(rule->descriptionKey));
    box.SetCheck((options_.ruleMask & rule->mask) != 0);
  }
  Get<Kivra::GroupBox>(u"groupBox_CheckOptions")
      .SetText(FormatWString(Translate(u"IDS_STR_CHECKOPT_COUNT").c_str(), std::popcount(options_.ruleMask),
                             static_cast<int>(rules.size())));
}

void CKivDlgCheckOption::SelectRules(uint32_t mask, bool select) {
  options_.ruleMask = select ? options_.ruleMask | mask : options_.ruleMask & ~mask;
  ShowRules();
}

Kivra::CheckBox& CKivDlgCheckOption::GetRuleBox(int index) {
  return Get<Kivra::CheckBox>(FormatWString(u"checkBox_DOC_%d", index + 1).c_str());
}

bool CKivDlgCheckOption::AcceptRules() {
  if (options_.ruleMask) return true;
  ShowMessage(Translate(u"IDS_STR_CHECKERSELONE"));
  return false;
}

}  // namespace accessibility_plugin
