#include "ui/checker/accessibility_check.h"

#include <algorithm>
#include <numeric>
#include <set>
#include <utility>

#include "common/dialogs/messages.h"
#include "common/translation.h"
#include "core/application.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "platform/interface/page.h"
#include "platform/interface/panel_manager.h"
#include "platform/interface/pdf_annotation.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/progress_bar.h"
#include "platform/interface/validation.h"
#include "platform/kivra/message_box.h"
#include "ui/checker/check_progress.h"
#include "ui/checker/check_provider.h"
#include "ui/checker/report_panel.h"
#include "ui/checker/rule_catalogue.h"

namespace accessibility_plugin {

using lumarch::IPDF_CheckResults;

namespace {

struct LastResults {
  std::shared_ptr<IPDF_CheckResults> results;
};

/// Where the check leaves the bar; the rest of it is for showing the results.
constexpr int kCheckedPosition = 80;

std::vector<uint32_t> GetRuleIds(uint32_t mask) {
  std::vector<uint32_t> ids;
  for (const CheckRule& rule : GetRuleCatalogue())
    if (rule.mask & mask) ids.push_back(rule.id);
  return ids;
}

bool HasAllPages(const CCheckOption& options) {
  return options.document &&
         std::ranges::all_of(options.pages, [&](int page) { return DocumentGetPage(options.document, page); });
}

/// The annotations of the pages that are not checked.
std::set<QPD_Dictionary*> CollectOtherAnnotations(const CCheckOption& options) {
  const std::set<int> checked(options.pages.begin(), options.pages.end());
  const int pageCount = PDFDocumentGetPageCount(DocumentGetPDFDocument(options.document));
  std::set<QPD_Dictionary*> annotations;
  for (int i = 0; i < pageCount; ++i) {
    QN_Page* page = checked.contains(i) ? nullptr : DocumentGetPage(options.document, i);
    QPD_AnnotList* list = PageGetAnnotList(page);
    const int count = PDFAnnotListCount(list);
    for (int k = 0; k < count; ++k) annotations.insert(PDFAnnotGetDict(PDFAnnotListGetAt(list, k)));
  }
  return annotations;
}

/// Null for a finding about something else.
QPD_Dictionary* GetWidget(QPD_ValidatorFeedbackItem* item) {
  return PDFObjectGetDict(ValidatorOtherLocationGetObject(ValidatorFeedbackItemGetOtherLocation(item)));
}

/// Drops what the rule found at these annotations.
void PruneRuleResult(const std::set<QPD_Dictionary*>& annotations, IPDF_CheckResults& results, uint32_t ruleId) {
  if (results.GetRuleStatus(ruleId) != lumarch::kRuleFailed) return;
  for (uint32_t i = results.GetRuleItemCount(ruleId); i-- > 0;)
    if (annotations.contains(GetWidget(results.GetRuleItem(ruleId, i).get()))) results.RemoveRuleItem(ruleId, i);
  if (results.GetRuleItemCount(ruleId) == 0) results.SetRuleStatus(ruleId, lumarch::kRulePassed);
}

/// The validator looks at the form fields of all pages, whichever are checked.
void PruneFormResultsToPages(const CCheckOption& options, IPDF_CheckResults& results) {
  if (options.allPages) return;
  const std::set<QPD_Dictionary*> others = CollectOtherAnnotations(options);
  for (const CheckRule& rule : GetRulesOf(RuleCategory::kForms)) PruneRuleResult(others, results, rule.id);
}

/// False when the user cancelled or closed the document.
bool CheckPages(const CCheckOption& options, lumarch::IPDF_Check& checker, CheckProgress& progress) {
  QPD_Document* pdf = DocumentGetPDFDocument(options.document);
  size_t done = 0;
  for (const int index : options.pages) {
    if (!progress.ShowPages(done++)) return false;
    if (QN_Page* page = DocumentGetPage(options.document, index)) {
      if (!PageIsContentParsed(page)) PageParseContent(page);
      checker.CheckPage(PDFDocumentGetPage(pdf, index), PageGetPDFPage(page));
    }
  }
  return progress.ShowPages(done);
}

}  // namespace

CAccessibilityCheck::CAccessibilityCheck() : provider_(std::make_shared<CAccessibilityCheckProvider>()) {}

CheckResult CAccessibilityCheck::Check() {
  CCheckOption options = LoadCheckOptions();
  options.document = AppGetActiveDocument();
  if (!options.allPages && !HasAllPages(options)) {
    ShowMessage(
        {.text = Translate(u"IDS_STR_CHECKER_INVALIDPAGERANGE") + u" " + Translate(u"IDS_STR_CHECK_SETINGTIP")});
    return kCheckFailed;
  }
  const ProgressBar bar(DocumentGetPDFDocument(options.document));
  const ProgressBinding range = bar.Bind(0, kCheckedPosition);
  const CheckResult result = RunCheck(options, &range);
  if (result == kCheckDone) AttachReport(options);
  return result;
}

CheckResult CAccessibilityCheck::RunCheck(CCheckOption options, const ProgressBinding* range) {
  QPD_Document* pdf = options.document ? DocumentGetPDFDocument(options.document) : nullptr;
  // Of a damaged file without pages every rule would pass.
  if (!pdf || PDFDocumentGetPageCount(pdf) == 0) return kCheckFailed;
  DocumentPrepare(options.document);
  DocumentSetState(options.document, 0);
  const std::unique_ptr<lumarch::IPDF_Check> checker = lumarch::CreateCheck(pdf, provider_);
  if (!checker->Prepare(GetRuleIds(options.ruleMask))) return kCheckFailed;
  if (options.allPages) {
    options.pages.resize(PDFDocumentGetPageCount(pdf));
    std::iota(options.pages.begin(), options.pages.end(), 0);
  }
  CheckProgress progress(pdf, options.showProgress, range, options.pages.size());
  if (!CheckPages(options, *checker, progress) || !progress.BeginCollecting()) return kCheckCancelled;
  const std::shared_ptr<IPDF_CheckResults> results = checker->CollectResults(progress.MakeCollectingCallbacks());
  if (!results->IsComplete()) return kCheckCancelled;
  PruneFormResultsToPages(options, *results);
  StoreResults(options.document, results);
  return progress.Finish() ? kCheckDone : kCheckCancelled;
}

void CAccessibilityCheck::ReCheck(QN_Document* document, ProgressBinding* progress) {
  CCheckOption options = LoadCheckOptions();
  options.document = document;
  if (!options.allPages && !HasAllPages(options)) return;
  options.attachReport = false;
  options.showProgress = progress != nullptr;
  ProgressBinding range = progress ? *progress : ProgressBinding();
  range.limit = range.base + (range.limit - range.base) * 4 / 5;
  if (RunCheck(options, &range) == kCheckDone) AttachReport(options);
  if (!progress || !progress->bar) return;
  ProgressBarSetPos(progress->bar, range.limit);
  progress->base = ProgressBarGetPos(progress->bar);
  ProgressBarSetText(progress->bar, Translate(u"IDS_STR_CHECKING").c_str());
}

std::shared_ptr<IPDF_CheckResults> CAccessibilityCheck::CheckDocumentRules(
    QN_Document* document, const std::vector<uint32_t>& ruleIds,
    const std::shared_ptr<_qpd_progress_callbacks_>& progress) {
  QPD_Document* pdf = DocumentGetPDFDocument(document);
  return lumarch::CreateCheck(pdf, provider_)->CheckDocument(ruleIds, progress);
}

void CAccessibilityCheck::ShowReport() {
  QN_Document* document = AppGetActiveDocument();
  QN_PanelManager* panels = document ? PanelManagerFromFrame(DocumentGetFrame(document)) : nullptr;
  if (!panels) return;
  if (GetResults(document)) {
    PanelManagerShowPanelEx(panels, CCheckReportPanelToolHandler::kCommand, 1, 1);
    return;
  }
  const std::u16string path = Kivra::FileDialog(nullptr, Kivra::kOpenFile, u"", u"",
                                                Translate(u"IDS_STR_HTMLFILE") + u"(*.html;*htm)|*.html;*htm||");
  if (path.empty()) return;
  PanelManagerShowPanel(panels, CCheckReportPanelToolHandler::kCommand, 1);
  const auto view = theApp.GetCheckReportPanel()->FindView(DocumentGetPDFDocument(document));
  if (view) view->ShowFile(path);
}

std::shared_ptr<IPDF_CheckResults> CAccessibilityCheck::GetResults(QN_Document* document) const {
  const LastResults* last = lumarch::FindDocumentPart<LastResults>(DocumentGetPDFDocument(document));
  return last ? last->results : nullptr;
}

void CAccessibilityCheck::StoreResults(QN_Document* document, std::shared_ptr<IPDF_CheckResults> results) {
  lumarch::DocumentRecord::Of(DocumentGetPDFDocument(document)).Part<LastResults>().results = std::move(results);
}

}  // namespace accessibility_plugin
