#include "ui/checker/accessible_fix.h"

#include <functional>
#include <optional>
#include <set>

#include "common/dialogs/messages.h"
#include "common/dialogs/progress_bar.h"
#include "common/document_access.h"
#include "common/preferences.h"
#include "common/translation.h"
#include "core/application.h"
#include "engine/content/content_mgr.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "platform/interface/document_step.h"
#include "platform/interface/holders.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdfua_fixer.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/validation.h"
#include "ui/checker/pdfua_report.h"
#include "ui/checker/pdfua_rules.h"
#include "ui/content/content_panel.h"
#include "ui/order/order_panel.h"
#include "ui/tags/tag_panel.h"

namespace accessibility_plugin {

namespace {

/// What the host's conversion answers when it ends without success. Refused conversions answer this, too.
constexpr int kNotReached = 4;

/// The conditions that the document breaks and that stop a conversion.
std::set<PdfUaCondition> FindObstacles(QPD_Document* document) {
  QPD_ValidationProfile* profile = ValidationProfileNewCustom(0);
  for (const PdfUaRule& rule : kPdfUaRules)
    if (rule.stopsConversion) ValidationProfileSetRule(profile, static_cast<uint32_t>(rule.condition), 1);
  const HostHolder<ValidatorRelease> validator(ValidatorCreate(document, profile));
  ValidatorRun(validator);
  ValidatorPrepare(validator, 0);
  ValidatorBeginResults(validator, nullptr);
  std::set<PdfUaCondition> obstacles;
  QPD_ValidatorFeedbackItem* next = nullptr;
  while (ValidatorNextResult(validator, &next), next) {
    const HostHolder<ValidatorFeedbackItemRelease> item(next);
    obstacles.insert(PdfUaCondition{ValidatorFeedbackItemGetRuleId(item)});
  }
  return obstacles;
}

/// False when the conversion could not make the document accessible. The reason is logged for those who read it later.
bool MakePdfUaPrecheck(QPD_Document* document) {
  using enum PdfUaCondition;
  const std::set<PdfUaCondition> obstacles = FindObstacles(document);
  if (obstacles.contains(kNoPermissions) || obstacles.contains(kNoAccess))
    LogMessage(Translate(u"IDS_STR_CONVERTPDFUAFAIL_LOG"));
  if (obstacles.contains(kUnknownAnnotation)) LogMessage(Translate(u"IDS_STR_CONVERTPDFUAFAIL_ANNOTATION_LOG"));
  return obstacles.empty();
}

// The host names no document when it calls these: it converts the active one.
bool OnFixerPageChanged(uint32_t page) {
  QN_Document* document = AppGetActiveDocument();
  if (document) DocumentReloadPage(document, static_cast<int>(page), 0);
  return document != nullptr;
}

bool OnFixerStructureChanged() {
  QN_Document* document = AppGetActiveDocument();
  if (document) theApp.GetTagPanel()->RefreshDocument(document);
  return document != nullptr;
}

/// Refreshes all views that show pages or structure.
void RefreshViews(QN_Document* document) {
  lumarch::ReloadContentItems(DocumentGetPDFDocument(document));
  theApp.GetContentPanel()->RefreshDocument(document);
  theApp.GetOrderPanel()->RefreshDocument(document);
  theApp.GetTagPanel()->RefreshDocument(document);
}

/// The language that the conversion assumed, as a sentence behind the outcome. Empty when the language was known.
std::u16string AssumedLanguage(QPD_Document* document, const PdfUaFindings& findings) {
  const auto finding = findings.find(PdfUaCondition::kLanguageOfText);
  if (finding == findings.end() || !finding->second.isAssumed) return {};
  const std::u16string language = HostText(PDFDictionaryGetUnicodeText, PDFDocumentGetRoot(document), "Lang");
  return u" " + FormatWString(Translate(u"IDS_STR_PDFUA_LANGUAGE").c_str(), language.c_str());
}

/// One line that says whether the document keeps the standard now, or else what is in the way.
std::u16string Outcome(int status, const PdfUaFindings& findings) {
  if (status == kPdfUaFinished) return Translate(u"IDS_STR_PDFUA_REACHED");
  std::u16string line = Translate(u"IDS_STR_PDFUA_NOTREACHED");
  for (const auto& [code, finding] : findings) {
    const auto rule = GetPdfUaFixRules().find(code);
    // The document rightly does not say that it is PDF/UA, so this condition is not listed.
    if (finding.stillFails && code != PdfUaCondition::kNoIdentification && rule != GetPdfUaFixRules().end())
      line += u" " + finding.Describe(rule->second.description);
  }
  return line;
}

bool IsReportWanted() {
  int report = 0;
  Preferences(u"plugins\\Travisk").Read(u"PDFUAReport", report);
  return report == 1;
}

/// Runs the fixer until it can do no more. Nothing when the user has ended it.
std::optional<int> RunFixer(QPD_PDFUAFixer* fixer, ProgressBar& bar) {
  if (!PDFUAFixerStart(fixer)) return kNotReached;
  ProgressBinding binding = bar.Bind(0, ProgressBar::kFull);
  const auto progress = MakeProgressCallbacks(&binding);
  const _qpd_Oprerate_callbacks_ record{.pageChanged = OnFixerPageChanged, .structureChanged = OnFixerStructureChanged};
  const HostHolder<FixCallbacksHandlerDestroy> handler(FixCallbacksHandlerNew(&record));
  PDFUAFixerSetCallbacks(fixer, handler);

  QPD_ProgressHandler* progressHandler = ProgressHandlerNew(progress.get());
  int status = 0;
  while (status != kNotReached && status != kPdfUaFinished) {
    if (!bar.Update()) return std::nullopt;
    status = PDFUAFixerContinue(fixer, progressHandler);
  }
  return bar.GetDocument() ? std::optional(status) : std::nullopt;
}

/// Runs the work as one undo step. False when the document has closed meanwhile.
bool RunAsOneStep(QN_Document* document, const char16_t* titleKey, const std::function<void()>& work) {
  const lumarch::DocumentReference open(DocumentGetPDFDocument(document));
  {
    const HostHolder<DocumentStepEnd> step(DocumentStepBegin(document, Translate(titleKey).c_str()));
    lumarch::GetTagTreeManager().ReleaseTagTree(open.Get());
    work();
  }
  if (!open) return false;
  RefreshViews(document);
  DocumentSetChanged(document);
  return true;
}

}  // namespace

int CAccessibility_AccessibleFix::MakePdfUa() {
  QN_Document* document = AppGetActiveDocument();
  QPD_Document* pdf = DocumentGetPDFDocument(document);
  if (!pdf) return kNotReached;
  if (!CGeneralUtils::CanEditDocument(document)) {
    LogMessage(Translate(u"IDS_STR_PDFUA_LOCKED"));
    return kNotReached;
  }
  if (!MakePdfUaPrecheck(pdf)) return kNotReached;
  int status = kNotReached;
  const bool isOpen = RunAsOneStep(document, u"IDS_STR_MAKE_PDFUA_TITLE", [&] { status = Convert(document); });
  return isOpen ? status : kNotReached;
}

int CAccessibility_AccessibleFix::Convert(QN_Document* document) {
  QPD_Document* pdf = DocumentGetPDFDocument(document);
  ProgressBar bar(pdf, ProgressBar::kConversion);
  if (!bar.GetDocument()) return kNotReached;
  bar.SetText(Translate(u"IDS_STR_MAKE_PDFUA_TITLE"));
  const HostHolder<PDFUAFixerDestroy> fixer(PDFUAFixerNew(pdf, ValidationProfileNewStandard(1)));
  const std::optional<int> status = RunFixer(fixer, bar);
  if (!status) {
    LogMessage(Translate(u"IDS_STR_PDFUA_CANCELLED"));
    return kNotReached;
  }
  const PdfUaFindings findings = TakePdfUaFindings(pdf, fixer);
  LogMessage(Outcome(*status, findings) + AssumedLanguage(pdf, findings));
  if (IsReportWanted()) WritePdfUaReport(document, findings);
  return *status;
}

bool CAccessibility_AccessibleFix::TagRest(QN_Document* document) {
  QPD_Document* pdf = DocumentGetPDFDocument(document);
  std::optional<int> status;
  const bool isOpen = RunAsOneStep(document, u"IDS_STR_TAGDOC_RIBBON_TITTLE", [&] {
    ProgressBar bar(pdf);
    if (!bar.GetDocument()) return;
    QPD_ValidationProfile* profile = ValidationProfileNewCustom(0);
    ValidationProfileSetRule(profile, static_cast<uint32_t>(PdfUaCondition::kUntaggedContent), 1);
    const HostHolder<PDFUAFixerDestroy> fixer(PDFUAFixerNew(pdf, profile));
    status = RunFixer(fixer, bar);
  });
  return isOpen && status;
}

}  // namespace accessibility_plugin
