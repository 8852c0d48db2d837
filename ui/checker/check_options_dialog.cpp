/*
 * Runs the dialog that edits the options of a check, taken either from the stored preferences or
 * from the parameters of a step, and written back to the same place. The constructor loads a
 * working copy into options_, Fill puts it into the controls, and the handlers for the rules, the
 * group and the report folder change the copy at once. The page fields and the remaining check
 * boxes are read in Accept, which saves nothing until pages, report and rules have all passed. One
 * set of check boxes serves all groups, so shownRules_ tells which rule a box stands for at the
 * moment.
 */
#include "ui/checker/check_options_dialog.h"

#include <algorithm>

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

// The boxes are named checkBox_DOC_1 to checkBox_DOC_9. A group must not have more rules than
// this, since the rest would have no box.
constexpr int kRuleBoxCount = 9;

/// The group that shows the rules of each category.
constexpr int kGroups[] = {0, 1, 2, 3, 2, 2, 3};
constexpr int kLastGroup = 3;

// The category's value is the index into kGroups, so a new category needs an entry there. Values
// 2, 4 and 5, for example, share group 2.
int GetGroup(const CheckRule& rule) { return kGroups[static_cast<size_t>(rule.category)]; }

/// The rules of a group, in the order of their check boxes.
std::vector<const CheckRule*> GetRulesOfGroup(int group) {
  std::vector<const CheckRule*> rules;
  // The pointers refer to the catalogue's own entries, which must stay in place while the dialog
  // holds them.
  for (const CheckRule& rule : GetRuleCatalogue())
    if (GetGroup(rule) == group) rules.push_back(&rule);
  std::ranges::sort(rules, {}, &CheckRule::mask);
  return rules;
}

/// True when there is no such folder. False for one that cannot be looked into, since it may be there.
bool IsMissing(const std::u16string& folder) {
  if (PathFileExistsW(folder.c_str())) return false;
  // The code belongs to the failed call above, so no other call may come between them.
  return GetLastError() == ERROR_FILE_NOT_FOUND || GetLastError() == ERROR_PATH_NOT_FOUND;
}

}  // namespace

// Without a step the preferences are loaded and the page range stays empty. A missing report
// folder becomes the documents folder, and a stored group outside 0 to 3 becomes 0, so that the
// later lookups start from a group that exists.
CKivDlgCheckOption::CKivDlgCheckOption(HWND parent, ActionParameters* step)
    : CModalDialog(u"dlg_checkoption.ui.qx", parent), step_(step) {
  const CheckStep stored = step ? LoadActionParameters(*step) : CheckStep{LoadCheckOptions(), {}};
  options_ = stored.options;
  pageRange_ = stored.pageRange;
  options_.document = AppGetActiveDocument();
  if (options_.reportFolder.empty()) options_.reportFolder = GetDocumentsFolder();
  if (options_.lastModifiedIndex < 0 || options_.lastModifiedIndex > kLastGroup) options_.lastModifiedIndex = 0;
}

// Takes effect only before Fill, which selects the group and shows its rules from this index.
void CKivDlgCheckOption::StartAtRule(const CheckRule& rule) { options_.lastModifiedIndex = GetGroup(rule); }

void CKivDlgCheckOption::Fill() {
  FillReport();
  FillPages();
  FillRules();
  Get<Kivra::CheckBox>(u"checkBox_ShowDialog").SetCheck(options_.showDialog);
  SetFocusToCtrl(&Get<Kivra::Button>(u"pushButton_OK"));
}

// The checks stop at the first refusal, so the user sees one message at a time and the dialog's
// options stay unsaved. For a step the text of the page field is stored rather than the page
// numbers in options_.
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
  // Only this box updates options_ when clicked, because the other report controls depend on it.
  // The attach box is read in AcceptReport.
  create.clicked.Connect([this, &create] {
    options_.createReport = create.GetCheck();
    ShowReportFolder();
  });
  Get<Kivra::CheckBox>(u"checkBox_AttachReport").SetCheck(options_.attachReport);
  Get<Kivra::Edit>(u"lineEdit_Folder").SetReadOnly(true);
  Get<Kivra::Button>(u"pushButton_Choose").clicked.Connect([this] { ChooseReportFolder(); });
  ShowReportFolder();
}

// Turning the report off empties and hides the field but leaves options_.reportFolder alone, so
// turning it on again brings the same folder back.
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
  // An empty result means that no folder was chosen, and the earlier one stays.
  if (folder.empty()) return;
  options_.reportFolder = folder;
  ShowReportFolder();
}

// The folder matters only if a report is to be created. With the report turned off, even a missing
// folder does not hold the dialog back.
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
    // The pages of a step are not named by labels, since it runs on other documents, which have other labels.
    pages_.UseLabels(!step_ && DocumentGetPageNumberMode(options_.document));
  }
  // With no stored pages the field starts at index 0, the first page. The range of a step is set
  // afterwards as text, because ShowPages would otherwise replace it.
  pages_.ShowPages(options_.pages.empty() ? std::vector{0} : options_.pages);
  if (!pageRange_.empty()) field.SetText(pageRange_);
  field.Enable(!options_.allPages);

  auto& sample = Get<Kivra::Label>(u"label_Sample");
  // The marks keep the sample in left-to-right order inside right-to-left text.
  if (AppIsRightToLeftUI()) sample.SetText(WrapWithLtrMarks(sample.GetText(), u"1,5-9,12"));

  auto& all = Get<Kivra::Button>(u"radioButton_AllPages");
  auto& some = Get<Kivra::Button>(u"radioButton_Pages");
  (options_.allPages ? all : some).SetCheck(1);
  all.clicked.Connect([&field] { field.Enable(false); });
  some.clicked.Connect([&field] { field.Enable(true); });
  // The visibility of the "all pages" button serves as the state of the whole section, so no
  // separate flag is kept.
  Get<Kivra::Button>(u"pushButton_PageShowOrHide").clicked.Connect([this, &all] { ShowPageOptions(!all.IsVisible()); });
  // The section starts open only when a range is chosen that does not fit the document, so the
  // user sees at once what needs changing.
  ShowPageOptions(!options_.allPages && !HasAllPages(options_));
}

// The button's text names what the next click does: "hide" while the controls are shown. Names
// without a control are passed over.
void CKivDlgCheckOption::ShowPageOptions(bool show) {
  Get<Kivra::Button>(u"pushButton_PageShowOrHide").SetText(Translate(show ? u"IDS_STR_HIDE" : u"IDS_STR_OPTIONS"));
  for (const char16_t* name : {u"groupBox_PageRange", u"radioButton_AllPages", u"radioButton_Pages",
                               u"comboBox_PageSelect", u"label_of", u"label_PageCount", u"label_Sample"})
    if (const auto control = GetElementByName(name)) control->Show(show);
}

bool CKivDlgCheckOption::AcceptPages() {
  options_.allPages = Get<Kivra::Button>(u"radioButton_AllPages").GetCheck();
  // The field is read even when all pages are chosen, but then neither an empty list nor a refusal
  // stops the dialog.
  options_.pages = pages_.GetPageArray(false);
  const bool isRefused = pages_.TakeRefusal();
  if (options_.allPages) return true;
  if (options_.pages.empty()) {
    PageNumberEdit::ShowPageError(0);
    return false;
  }
  // Without a document there is nothing to compare the pages with, so any range that the field
  // accepted will do.
  if (!isRefused && (!options_.document || HasAllPages(options_))) return true;
  ShowMessage(Translate(u"IDS_STR_CHECKER_INVALIDPAGERANGE"));
  return false;
}

void CKivDlgCheckOption::FillRules() {
  auto& groups = Get<Kivra::ComboBox>(u"comboBox_Category");
  // The names arrive as one translated text, separated by a backslash and the letter n, not by a
  // line break. Their order must match the group numbers.
  for (const std::u16string& name : CGeneralUtils::SplitAtEach(Translate(u"IDS_STR_CATEGORY"), u"\\n"))
    groups.AddItem(name);
  groups.SetCurrentIndex(options_.lastModifiedIndex);
  groups.selectionChanged.Connect([this](int group) {
    // A selection of -1, when nothing is selected, becomes group 0.
    options_.lastModifiedIndex = std::clamp(group, 0, kLastGroup);
    ShowRules();
  });
  for (int box = 0; box < kRuleBoxCount; ++box) {
    // The handler looks up shownRules_ at the time of the click, so it suits whichever group is
    // shown. Unused boxes are hidden, which keeps the index within the list.
    GetRuleBox(box).clicked.Connect(
        [this, box] { SelectRules(std::span(shownRules_).subspan(box, 1), GetRuleBox(box).GetCheck()); });
  }
  for (const auto& [button, select] : {std::pair(u"pushButton_SelectAll", true), {u"pushButton_ClearAll", false}}) {
    Get<Kivra::Button>(button).clicked.Connect([this, select = select] { SelectRules(shownRules_, select); });
  }
  ShowRules();
}

void CKivDlgCheckOption::ShowRules() {
  shownRules_ = GetRulesOfGroup(options_.lastModifiedIndex);
  for (int index = 0; index < kRuleBoxCount; ++index) {
    const bool isUsed = index < std::ssize(shownRules_);
    Kivra::CheckBox& box = GetRuleBox(index);
    box.Show(isUsed);
    if (!isUsed) continue;
    box.SetText(Translate(shownRules_[index]->descriptionKey));
    box.SetCheck(options_.rules.contains(shownRules_[index]->id));
  }
  // The count covers the selected rules of all groups, not just those on show.
  Get<Kivra::GroupBox>(u"groupBox_CheckOptions")
      .SetText(FormatWString(Translate(u"IDS_STR_CHECKOPT_COUNT").c_str(), static_cast<int>(options_.rules.size()),
                             static_cast<int>(GetRuleCatalogue().size())));
}

// Erasing first means that an id is held once at most. The span may view shownRules_, which
// ShowRules replaces, so it must not be read after that call.
void CKivDlgCheckOption::SelectRules(std::span<const CheckRule* const> rules, bool select) {
  for (const CheckRule* rule : rules) {
    options_.rules.erase(rule->id);
    if (select) options_.rules.insert(rule->id);
  }
  ShowRules();
}

// Indexes start at 0 and control names at 1: index 0 is checkBox_DOC_1.
Kivra::CheckBox& CKivDlgCheckOption::GetRuleBox(int index) {
  return Get<Kivra::CheckBox>(FormatWString(u"checkBox_DOC_%d", index + 1).c_str());
}

// Rules selected in groups that are not shown count too.
bool CKivDlgCheckOption::AcceptRules() {
  if (!options_.rules.empty()) return true;
  ShowMessage(Translate(u"IDS_STR_CHECKERSELONE"));
  return false;
}

}  // namespace accessibility_plugin
