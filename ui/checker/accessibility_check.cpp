/*
 * Checks a document against the selected accessibility rules and keeps the outcome with the
 * document. Examine() does the work and hands back results without storing them; RunCheck() stores
 * them in the document's LastCheck, while CheckRulesAgain() merges chosen rules into the results
 * already there. Panel and report are then brought up to date, the report of a repeated check only
 * when some rule's state has changed. The methods that repeat a check or set a state need an
 * earlier check, because they use its record without testing for it. The document can close during
 * dialogs and progress, so several steps test for it before going on.
 */
#include "ui/checker/accessibility_check.h"

#include <numeric>
#include <optional>
#include <set>

#include "common/dialogs/messages.h"
#include "common/dialogs/wait_cursor.h"
#include "common/translation.h"
#include "core/application.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "platform/interface/accessibility_rules.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "platform/interface/page.h"
#include "platform/interface/pdf_annotation.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/validation.h"
#include "platform/kivra/file_dialog.h"
#include "ui/checker/check_options_dialog.h"
#include "ui/checker/check_panel.h"
#include "ui/checker/check_progress.h"
#include "ui/checker/check_provider.h"
#include "ui/checker/last_check.h"
#include "ui/checker/report_panel.h"
#include "ui/checker/rule_catalogue.h"

namespace accessibility_plugin {

using lumarch::IPDF_CheckResults;

namespace {

/// The position of the bar when the check is done; the rest of it is for showing the results.
constexpr int kCheckedPosition = 80;

LastCheck* FindLastCheck(QN_Document* document) {
  return lumarch::FindDocumentPart<LastCheck>(DocumentGetPDFDocument(document));
}

// A range is tested against the document only when one is set; a check of the whole document takes
// its pages from the document later.
bool HasValidPages(const CCheckOption& options) { return options.allPages || HasAllPages(options); }

/// The options of the step, or those of the user. Empty when the active document lacks a page of their range.
std::optional<CCheckOption> LoadValidOptions(const ActionParameters* parameters) {
  CCheckOption options = LoadCheckOptions();
  if (parameters) {
    const CheckStep step = LoadActionParameters(*parameters);
    options = step.options;
    options.pages = step.GetPages();
    // A step that names a range but yields no pages is refused here, before an empty list could
    // pass as a valid range.
    if (!options.allPages && options.pages.empty()) return std::nullopt;
  }
  // The loaded options do not decide which document is checked, so the active one is filled in
  // before the range is tested against it.
  options.document = AppGetActiveDocument();
  return HasValidPages(options) ? std::optional(options) : std::nullopt;
}

// Keeps the given rules that the user has selected, then adds companions for the annotation rule.
// If that rule alone is given and the user has selected it and the content rule but not the field
// rule, the annotation and content rules run. It does not work the other way: asking for the
// content rule alone adds nothing.
RuleIds GetRulesToRun(const RuleIds& selected, std::span<const CheckRule> rules) {
  RuleIds ids;
  for (const CheckRule& rule : rules)
    if (selected.contains(rule.id)) ids.insert(rule.id);
  // Validators examine these three rules together.
  if (ids.contains(kTaggedAnnotationsRule))
    for (const uint32_t id : {kTaggedContentRule, kTaggedFieldsRule})
      if (selected.contains(id)) ids.insert(id);
  return ids;
}

// Carries a manual verdict over only where the new check again leaves the decision to a person. A
// rule passed by hand that now fails by itself stays failed.
void KeepManualDecisions(IPDF_CheckResults& former, IPDF_CheckResults& results) {
  for (const CheckRule& rule : GetRuleCatalogue()) {
    const uint32_t state = former.GetRuleStatus(rule.id);
    const bool isDecided = state == lumarch::kRulePassedManually || state == lumarch::kRuleFailedManually;
    if (isDecided && results.GetRuleStatus(rule.id) == lumarch::kRuleNeedsManualCheck)
      results.SetRuleStatus(rule.id, state);
  }
}

// The states come in catalogue order, so two such lists can be compared directly to see whether a
// check changed anything. A rule that fails with different findings than before counts as
// unchanged.
std::vector<uint32_t> GetStates(IPDF_CheckResults& results) {
  std::vector<uint32_t> states;
  for (const CheckRule& rule : GetRuleCatalogue()) states.push_back(results.GetRuleStatus(rule.id));
  return states;
}

/// Shows the results in the document's panel. A view that is made later reads them by itself.
void ShowCheckResults(QPD_Document* document) {
  if (const auto view = theApp.GetCheckPanel()->FindView(document)) view->ShowResults();
}

/// The annotations of the pages that are not checked.
std::set<QPD_Dictionary*> CollectOtherAnnotations(const CCheckOption& options) {
  const std::set<int> checked(options.pages.begin(), options.pages.end());
  const int pageCount = PDFDocumentGetPageCount(DocumentGetPDFDocument(options.document));
  std::set<QPD_Dictionary*> annotations;
  for (int i = 0; i < pageCount; ++i) {
    // A page that is checked becomes null, and the loop relies on the list calls giving it no
    // annotations.
    QN_Page* page = checked.contains(i) ? nullptr : DocumentGetPage(options.document, i);
    QPD_AnnotList* list = PageGetAnnotList(page);
    const int count = PDFAnnotListCount(list);
    // Dictionaries are collected by address, because a finding leads back to the same dictionary
    // through GetWidget().
    for (int k = 0; k < count; ++k) annotations.insert(PDFAnnotGetDict(PDFAnnotListGetAt(list, k)));
  }
  return annotations;
}

/// The form field that the finding is about; null when it is about something else.
QPD_Dictionary* GetWidget(QPD_ValidatorFeedbackItem* item) {
  return PDFObjectGetDict(ValidatorOtherLocationGetObject(ValidatorFeedbackItemGetOtherLocation(item)));
}

/// Removes the findings of the rule that are about these annotations.
void PruneRuleResultToPages(const std::set<QPD_Dictionary*>& annotations, IPDF_CheckResults& results, uint32_t ruleId) {
  if (results.GetRuleStatus(ruleId) != lumarch::kRuleFailed) return;
  // Runs from the last finding to the first, so a removal does not shift those still to be
  // visited: three findings are visited as 2, 1, 0. The index is unsigned, which is why it is
  // tested before it is lowered.
  for (uint32_t i = results.GetRuleItemCount(ruleId); i-- > 0;)
    if (annotations.contains(GetWidget(results.GetRuleItem(ruleId, i).get()))) results.RemoveRuleItem(ruleId, i);
  // A rule that failed solely because of fields on other pages has nothing left against it and
  // passes.
  if (results.GetRuleItemCount(ruleId) == 0) results.SetRuleStatus(ruleId, lumarch::kRulePassed);
}

/// Removes findings on pages that are not checked, since the validator looks at the form fields of all pages.
void PruneFormResultsToPages(const CCheckOption& options, IPDF_CheckResults& results) {
  if (options.allPages) return;
  const std::set<QPD_Dictionary*> others = CollectOtherAnnotations(options);
  for (const CheckRule& rule : GetRulesOf(RuleCategory::kForms)) PruneRuleResultToPages(others, results, rule.id);
}

/// False when the user cancelled or closed the document.
bool CheckPages(const CCheckOption& options, lumarch::IPDF_Check& checker, CheckProgress& progress) {
  QPD_Document* pdf = DocumentGetPDFDocument(options.document);
  size_t done = 0;
  for (const int index : options.pages) {
    if (!progress.ShowPages(done++)) return false;
    if (QN_Page* page = DocumentGetPage(options.document, index)) {
      // The checker receives the page's content, so a page that has not been parsed yet is parsed
      // first.
      if (!PageIsContentParsed(page)) PageParseContent(page);
      checker.CheckPage(PDFDocumentGetPage(pdf, index), PageGetPDFPage(page));
    }
  }
  return progress.ShowPages(done);
}

}  // namespace

CAccessibilityCheck::CAccessibilityCheck() : provider_(std::make_shared<CAccessibilityCheckProvider>()) {}

CheckResult CAccessibilityCheck::Check(bool showDialog, ActionParameters* step) {
  QN_Document* document = AppGetActiveDocument();
  if (document && PDFDocumentGetPageCount(DocumentGetPDFDocument(document)) == 0) {
    ShowMessage({.text = Translate(u"IDS_STR_CHECK_NOPAGES")});
    return kCheckFailed;
  }
  const auto askFirst = [&] {
    CKivDlgCheckOption dialog(AppGetMainFrame(), step);
    return dialog.Run() ? CheckAndShow(dialog.GetOptions()) : kCheckCancelled;
  };
  // The dialog appears only when the caller allows it and the options of the step, or else of the
  // user, still ask for it.
  if (showDialog && (step ? LoadActionParameters(*step).options : LoadCheckOptions()).showDialog) return askFirst();
  if (const std::optional<CCheckOption> options = LoadValidOptions(step)) return CheckAndShow(*options);
  ShowMessage({.text = Translate(u"IDS_STR_CHECKER_INVALIDPAGERANGE") + u" " + Translate(u"IDS_STR_CHECK_SETINGTIP")});
  // After a bad page range the user gets the dialog to correct it, even if it was switched off in
  // the options. A caller that allows no dialog gets a failure.
  return showDialog ? askFirst() : kCheckFailed;
}

CheckResult CAccessibilityCheck::CheckAndShow(const CCheckOption& options) {
  if (!options.document) return kCheckFailed;
  ProgressBar bar(DocumentGetPDFDocument(options.document));
  if (!bar.GoesOn()) return kCheckCancelled;
  // The check fills the bar up to 80; the remainder is used up when the results are shown.
  const ProgressBinding range = bar.Bind(0, kCheckedPosition);
  const CheckResult result = RunCheck(options, &range);
  if (result == kCheckCancelled) return result;
  // A report is attached only to a finished check. If attaching fails, the panel still opens with
  // the stored results, but the outcome is a failure.
  const bool isReported = result == kCheckDone && AttachReport(options);
  // The document may have closed in the meantime, so this comes before the panel uses it.
  if (!bar.GetDocument()) return kCheckCancelled;
  theApp.GetCheckPanel()->Show(options.document);
  bar.SetText(Translate(u"IDS_STR_CHECKING"));
  bar.MoveTo(ProgressBar::kFull);
  return isReported ? kCheckDone : kCheckFailed;
}

CheckResult CAccessibilityCheck::RunCheck(const CCheckOption& options, const ProgressBinding* range) {
  std::shared_ptr<IPDF_CheckResults> results;
  const CheckResult result = Examine(options, range, results);
  // Leaves before the record is touched, so a cancelled or failed check keeps the former results.
  if (result != kCheckDone) return result;
  QPD_Document* pdf = DocumentGetPDFDocument(options.document);
  auto& last = lumarch::DocumentRecord::Of(pdf).Part<LastCheck>();
  // Results, options and tag tree are stored together before the panel is told, because a view
  // reads what belongs to the last check from here.
  last.results = results;
  last.options = options;
  last.tagTree = lumarch::GetExistingTagTree(pdf);
  ShowCheckResults(pdf);
  return kCheckDone;
}

// Takes its own copy of the options, since it fills in the page list. The results are handed out
// only at the very end, so a cancelled run leaves the caller's pointer as it was.
CheckResult CAccessibilityCheck::Examine(CCheckOption options, const ProgressBinding* range,
                                         std::shared_ptr<IPDF_CheckResults>& results) {
  QPD_Document* pdf = options.document ? DocumentGetPDFDocument(options.document) : nullptr;
  // Checks nothing in a damaged file without pages, where every rule would pass.
  if (!pdf || PDFDocumentGetPageCount(pdf) == 0) return kCheckFailed;
  DocumentPrepare(options.document);
  DocumentSetState(options.document, 0);
  const std::unique_ptr<lumarch::IPDF_Check> checker = lumarch::CreateCheck(pdf, provider_);
  if (!checker->Prepare({options.rules.begin(), options.rules.end()})) return kCheckFailed;
  if (options.allPages) {
    options.pages.resize(PDFDocumentGetPageCount(pdf));
    // Three pages become 0, 1, 2. This has to happen before the progress is created, which needs
    // the number of pages.
    std::iota(options.pages.begin(), options.pages.end(), 0);
  }
  CheckProgress progress(pdf, options.showProgress, range, options.pages.size());
  if (!CheckPages(options, *checker, progress) || !progress.BeginCollecting()) return kCheckCancelled;
  const std::shared_ptr<IPDF_CheckResults> found = checker->CollectResults(progress.MakeCollectingCallbacks());
  if (!found->IsComplete() || !progress.Finish()) return kCheckCancelled;
  PruneFormResultsToPages(options, *found);
  // The record still holds the former check here, as RunCheck() replaces it only after this method
  // returns.
  if (const auto former = GetResults(options.document)) KeepManualDecisions(*former, *found);
  results = found;
  return kCheckDone;
}

void CAccessibilityCheck::CheckAgain(QN_Document* document, const ProgressBinding* range) {
  const WaitCursor cursor;
  const LastCheck& last = *FindLastCheck(document);
  // A copy is needed because RunCheck() writes to the options in the same record.
  CCheckOption options = last.options;
  options.showProgress = range != nullptr;
  // Repeats the rules that have a result now, which may differ from those first chosen, since
  // CheckRulesAgain() can set a rule to skipped.
  options.rules.clear();
  for (const CheckRule& rule : GetRuleCatalogue())
    if (last.results->GetRuleStatus(rule.id) != lumarch::kRuleSkipped) options.rules.insert(rule.id);
  // Taken before the run, because afterwards last.results refers to the new results.
  const std::vector<uint32_t> before = GetStates(*last.results);
  const lumarch::DocumentReference open(DocumentGetPDFDocument(document));
  // The test for an open document has to come before the next line, which reads a record that
  // belongs to the document.
  if (!HasValidPages(options) || RunCheck(options, range) != kCheckDone || !open) return;
  if (GetStates(*last.results) != before) RenewReport(document);
}

// Examines a few rules apart from the stored results and merges them rule by rule, so the others
// keep their state. Pages come from the last check, but the selection of rules comes from the
// user's current options.
void CAccessibilityCheck::CheckRulesAgain(QN_Document* document, std::span<const CheckRule> rules) {
  CCheckOption options = FindLastCheck(document)->options;
  options.showProgress = true;
  options.rules = GetRulesToRun(LoadCheckOptions().rules, rules);
  std::shared_ptr<IPDF_CheckResults> found;
  if (!HasValidPages(options) || Examine(options, nullptr, found) != kCheckDone) return;
  const auto results = GetResults(document);
  const std::vector<uint32_t> before = GetStates(*results);
  for (const CheckRule& rule : rules) {
    const uint32_t state = found->GetRuleStatus(rule.id);
    // A rule the user has deselected since the last check was not run, and loses its old result
    // here. Companion rules that ran along are not copied unless they were asked for.
    if (state == lumarch::kRuleSkipped) {
      results->SetRuleStatus(rule.id, state);
    } else {
      results->CopyRuleResult(rule.id, found);
    }
  }
  ShowCheckResults(DocumentGetPDFDocument(document));
  if (GetStates(*results) != before) RenewReport(document);
}

// Applies a state directly to the stored results, so the document must have been checked. The
// report is renewed without comparing states.
void CAccessibilityCheck::SetRuleState(QN_Document* document, const CheckRule& rule, uint32_t state) {
  GetResults(document)->SetRuleStatus(rule.id, state);
  ShowCheckResults(DocumentGetPDFDocument(document));
  RenewReport(document);
}

void CAccessibilityCheck::ShowReport() {
  QN_Document* document = AppGetActiveDocument();
  if (!document) return;
  CCheckReportPanelToolHandler& panel = *theApp.GetCheckReportPanel();
  // Results of this session take precedence; the file dialog is for a document that has none.
  if (GetResults(document)) return panel.Show(document);
  const lumarch::DocumentReference open(DocumentGetPDFDocument(document));
  const std::u16string path = Kivra::FileDialog(nullptr, Kivra::kOpenFile, u"", u"",
                                                Translate(u"IDS_STR_HTMLFILE") + u"(*.html;*htm)|*.html;*htm||");
  // The dialog may end without a choice or outlast the document, and in both cases no panel is
  // opened.
  if (path.empty() || !open) return;
  panel.Show(document);
  if (const auto view = panel.FindView(open.Get())) view->ShowFile(path);
}

std::shared_ptr<IPDF_CheckResults> CAccessibilityCheck::GetResults(QN_Document* document) const {
  const LastCheck* last = FindLastCheck(document);
  return last ? last->results : nullptr;
}

bool CAccessibilityCheck::HasCheckedTagTree(QN_Document* document) const {
  const LastCheck* last = FindLastCheck(document);
  const auto tree = lumarch::GetExistingTagTree(DocumentGetPDFDocument(document));
  // Compares the trees themselves, not their contents. Without the test of tree, an untagged
  // document would match a record whose tree is gone, as both would be null.
  return last && tree && last->tagTree.lock() == tree;
}

}  // namespace accessibility_plugin
