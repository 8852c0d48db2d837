/*
 * Runs the automatic tagger on a document or its form fields, with a progress bar for whole
 * documents. Tagging with and without a report meets in Tag(), which creates the tagger, ties it
 * to a share of the bar and names a page that failed. AutotagDoc() adds the question about
 * existing tags, the report file kept with the document's record and the report panel. Dialogs and
 * progress updates can outlast the document, so it is held through a reference that is tested
 * again after them. The form field commands share a state kept by the application, which spares a
 * scan of the fields in some cases.
 */
#include "ui/checker/accessibility_auto_tag.h"

#include <algorithm>
#include <functional>
#include <iterator>

#include "common/dialogs/remembered_question.h"
#include "common/document_access.h"
#include "common/new_files.h"
#include "common/private_file.h"
#include "common/translation.h"
#include "core/application.h"
#include "engine/check/auto_tag.h"
#include "engine/check/auto_tag_form_field.h"
#include "engine/document/document_record.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "platform/interface/document.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/string_helpers.h"
#include "ui/checker/report_panel.h"

namespace accessibility_plugin {

namespace {

constexpr char16_t kPreferences[] = u"Accessibility\\AutoTag";
/// The position of the bar when the document is tagged; the rest of it is for the report.
constexpr int kTaggedPosition = 90;

/// The latest tag report of a document, for as long as the document is open.
struct TagReportFile : PrivateFile {
  // The suffix ends in .html because the file is shown as a report; the path comes from the
  // document's record, so a second run writes to the same place.
  TagReportFile() : PrivateFile(u".accreport.html") {}
};

bool HasTags(QPD_Document* document) { return lumarch::GetExistingTagTree(document) != nullptr; }

/// Tells the user that existing tags will be lost. False when he wants to keep them.
bool ConfirmReplacingTags() {
  return Confirm(
      {.message = {.text = Translate(u"IDS_STR_AUTAGDOC_TIP"), .buttons = kButtonsYesNo, .icon = kIconQuestion},
       .checkBox = u"IDS_STR_AUTAGDOC_SHOWTIP",
       .section = kPreferences,
       .key = u"bShowDlg",
       .meaning = RememberedQuestion::kAsksNoMore,
       .stored = RememberedQuestion::kWithConsent});
}

/// Moves the bar up to `limit` while the pages are tagged.
ProgressBinding BindPages(const ProgressBar& bar, int limit) {
  ProgressBinding pages = bar.Bind(0, limit);
  // The share of the bar that one page is worth: with a limit of 90, 30 pages give 3 each and 200
  // pages give 0.45. The division is done in float because integers would turn the second case
  // into 0, and a document without pages counts as one to avoid dividing by zero.
  pages.factor =
      static_cast<float>(limit) / static_cast<float>(std::max(PDFDocumentGetPageCount(bar.GetDocument()), 1));
  pages.showText = true;
  pages.textFormat = Translate(u"IDS_STR_AUTAG_PROGRESS_TEXT");
  return pages;
}

// Runs one tagging job on the bar's document. The caller's function chooses between tagging alone
// and tagging with a report, and its result is returned unchanged, whether or not a failed page is
// announced.
bool Tag(const ProgressBar& bar, int limit,
         const std::function<bool(lumarch::IPDF_AutoTag&, _qpd_converter_callbacks_*)>& run) {
  ProgressBinding pages = BindPages(bar, limit);
  const auto tagger = lumarch::CreateAutoTag(bar.GetDocument());
  // The callbacks point to the local binding and are themselves a temporary that lives until this
  // statement ends, so the job must not keep them for later.
  const bool done = run(*tagger, MakeConverterCallbacks(&pages).get());
  // A negative number means that no page failed. Page numbers count from zero, so a failure on 0
  // is announced as page 1.
  if (const int page = tagger->GetFailedPage(); page >= 0)
    ShowMessage({.text = FormatWString(Translate(u"IDS_STR_AUTAG_PAGE_FAILED").c_str(), page + 1)});
  return done;
}

void ShowTagReport(QN_Document* document, const std::u16string& path) {
  // The panel is shown before its view is looked up, since showing it may be what creates the
  // view.
  theApp.GetTagReportPanel()->Show(document);
  const auto view = theApp.GetTagReportPanel()->FindView(DocumentGetPDFDocument(document));
  if (view) view->ShowOwnReport(path);
}

}  // namespace

// The id is an index into the table, so the order of the keys is a contract with the code that
// builds the report: id 3 gives IDS_STR_PAGE. Inserting a key in the middle would shift the texts
// after it. An id beyond the end gives an empty text.
std::u16string CAccessibilityAutoTagProvide::GetReportText(uint32_t textId) {
  static constexpr const char16_t* kKeys[] = {u"IDS_STR_REDUCE_CONFIDENCE",
                                              u"IDS_STR_TAGREPORT_PREPAGE",
                                              u"IDS_STR_TAGREPORT_NEXTPAGE",
                                              u"IDS_STR_PAGE",
                                              u"IDS_STR_REGIONS",
                                              u"IDS_STR_ARTIFACTS",
                                              u"IDS_STR_PARAGRAPHS",
                                              u"IDS_STR_LISTITEM",
                                              u"IDS_STR_FIGURES",
                                              u"IDS_STR_TABLES",
                                              u"IDS_STR_TABLEROW",
                                              u"IDS_STR_TABLEHEADER",
                                              u"IDS_STR_TOC",
                                              u"IDS_STR_HIGH_CONFIDENCE",
                                              u"IDS_STR_MEDIUMHIGH_CONFIDENCE",
                                              u"IDS_STR_MEDIUM_CONFIDENCE",
                                              u"IDS_STR_MEDIUMLOW_CONFIDENCE",
                                              u"IDS_STR_LOW_CONFIDENCE",
                                              u"IDS_STR_CHECK_CATEGORY",
                                              u"IDS_STR_FIX_CATEGORY",
                                              u"IDS_STR_HINT_REGION",
                                              u"IDS_STR_HINT_ARTIFACTS",
                                              u"IDS_STR_HINT_PARAGRAPH",
                                              u"IDS_STR_HINT_LIST",
                                              u"IDS_STR_HINT_FIGURE",
                                              u"IDS_STR_HINT_TABLES",
                                              u"IDS_STR_HINT_TABLEROW",
                                              u"IDS_STR_HINT_TABLEHEADER",
                                              u"IDS_STR_HINT_TOC",
                                              u"IDS_STR_HINT_REPAIR",
                                              u"IDS_STR_TOUCHUP_READINGORDER",
                                              u"IDS_STR_ALTTEXT",
                                              u"IDS_STR_HINT_ALTTEXT",
                                              u"IDS_STR_CHECKER_TABLE_5",
                                              u"IDS_STR_INTRODUCTION",
                                              u"IDS_STR_SUM_REDUCE_CONFIDENCE",
                                              u"IDS_STR_RIBBON_CATEGROY",
                                              u"IDS_STR_SUM_AILTEXT_FIGURE",
                                              u"IDS_STR_TAGREP_INTRODUCTION",
                                              u"IDS_STR_MISSFIGURE",
                                              u"IDS_STR_TAGREPORT_FIELNAME",
                                              u"IDS_STR_BACKTOTOP"};
  return textId < std::size(kKeys) ? Translate(kKeys[textId]) : std::u16string();
}

// Both modes tag and write a report, but the ribbon alone asks about existing tags and opens the
// report. A refusal, a closed document or a stopped bar ends the run with false before tagging
// starts.
bool CAccessibilityAutoTag::AutotagDoc(QN_Document* document, AutoTagMode mode) {
  if (!CGeneralUtils::CanEditDocument(document)) return false;
  const lumarch::DocumentReference pdf(DocumentGetPDFDocument(document));
  if (!pdf) return false;
  DocumentPrepare(document);
  DocumentSetState(document, 0);
  const bool isRibbon = mode == AutoTagMode::kRibbon;
  // The reference is tested after the question because the document may be closed while the dialog
  // is open. Swapping the two tests would miss that.
  if (isRibbon && HasTags(pdf.Get()) && (!ConfirmReplacingTags() || !pdf)) return false;

  ProgressBar bar(pdf.Get());
  if (!bar.Update()) return false;
  const std::u16string path = lumarch::DocumentRecord::Of(pdf.Get()).Part<TagReportFile>().GetPath();
  const bool done = TagDocumentWithReport(bar, path);
  if (done && isRibbon) {
    bar.SetText(Translate(u"IDS_STR_PROGRESS_TAGREPORT"));
    bar.Update();
    // Updating the bar can let the document close, so the reference is tested once more. The
    // result stays true either way, as tagging and report are already done.
    if (pdf) ShowTagReport(document, path);
    return true;
  }
  // Reached in action mode and after a ribbon run that did not succeed.
  bar.MoveTo(ProgressBar::kFull);
  return done;
}

bool CAccessibilityAutoTag::TagDocumentWithReport(const ProgressBar& bar, const std::u16string& reportPath) {
  // The report replaces the one of the last run only when this run is not cancelled.
  NewFiles files;
  QS_FileAccess* file = files.Open(reportPath);
  // Without a file the tagger does not start, so a document is not changed when its report has
  // nowhere to go.
  const bool done = file && Tag(bar, kTaggedPosition, [&](lumarch::IPDF_AutoTag& tagger, auto* progress) {
                      return tagger.BuildTagReport(file, provider_, progress);
                    });
  // Success needs both parts: a report that cannot be committed gives false even though the tagger
  // has finished.
  return done && files.Commit();
}

bool CAccessibilityAutoTag::AutoTagWithProgress(QPD_Document* document) {
  if (!document || !CGeneralUtils::CanEditPdfDocument(document)) return false;
  ProgressBar bar(document);
  return bar.Update() && AutoTagWithin(bar, ProgressBar::kFull);
}

// For callers that tag as one step of a longer job on their own bar. It does not ask whether the
// document may be edited, so the caller has to do that first, as AutoTagWithProgress() does.
bool CAccessibilityAutoTag::AutoTagWithin(const ProgressBar& bar, int limit) {
  return Tag(bar, limit, [](lumarch::IPDF_AutoTag& tagger, auto* progress) { return tagger.TagDocument(progress); });
}

bool CAccessibilityAutoTag::AutoTagFormFields(QN_Document* document) {
  if (!CGeneralUtils::CanEditDocument(document)) return false;
  DocumentPrepare(document);
  DocumentSetState(document, 0);
  const bool done = lumarch::CPDF_AutoTagFormField(DocumentGetPDFDocument(document)).TagFormFields();
  if (done) DocumentSetChanged(document);
  // Recorded after failure as well, since CanAutoTagFormFields() reads this state to decide
  // whether the command is offered again.
  theApp.UpdateFormTagState(done ? kFormFieldsTagged : kFormFieldsUntagged, document);
  return done;
}

// Restricted documents and those without tags are ruled out first. Two recorded states then answer
// at once, and the remaining ones lead to a look at the fields themselves.
bool CAccessibilityAutoTag::CanAutoTagFormFields(QN_Document* document) {
  QPD_Document* pdf = CGeneralUtils::CanEditDocument(document) ? DocumentGetPDFDocument(document) : nullptr;
  if (!pdf || PDFDocumentIsRestricted(pdf) || !HasTags(pdf)) return false;
  const FormTagState state = theApp.GetFormTagState(document);
  if (state == kFormFieldsUntagged || state == kFormFieldsChanged) return true;
  // The fields may have lost their tags since: somebody may have deleted, replaced or undone them.
  return lumarch::CPDF_AutoTagFormField(pdf).HasUntaggedFormFields();
}

}  // namespace accessibility_plugin
