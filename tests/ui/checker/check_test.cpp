// The full check, from the ribbon and from the command line, to the report in its file.
#include <gtest/gtest.h>

#include <filesystem>

#include "common/document_access.h"
#include "common/translation.h"
#include "core/application.h"
#include "engine/check/check_results.h"
#include "engine/document/document_record.h"
#include "extension/command_line_check.h"
#include "platform/host/validation/finding.h"
#include "platform/interface/accessibility_rules.h"
#include "platform/interface/application.h"
#include "platform/interface/file.h"
#include "platform/interface/holders.h"
#include "platform/interface/preferences.h"
#include "platform/interface/progress_bar.h"
#include "platform/interface/records.h"
#include "platform/interface/string_helpers.h"
#include "platform/text/paths.h"
#include "platform/text/text.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"
#include "tests/support/host_calls.h"
#include "tests/ui/checker/checker.h"
#include "ui/checker/accessibility_check.h"
#include "ui/checker/check_provider.h"
#include "ui/checker/rule_catalogue.h"

namespace accessibility_plugin {
namespace {

/// Two pages without structure, each with a form field that has no description.
std::string Form() {
  // The objects are numbered by their place in the list, so the pages are 3 and 4 and the fields 5
  // and 6. One field per page lets the number of findings tell which pages were checked: two for
  // both pages, one for a single page.
  return test::Pdf({"<< /Type /Catalog /Pages 2 0 R /AcroForm << /Fields [5 0 R 6 0 R] >> >>",
                    "<< /Type /Pages /Kids [3 0 R 4 0 R] /Count 2 /MediaBox [0 0 200 200] >>",
                    "<< /Type /Page /Parent 2 0 R /Annots [5 0 R] >>",
                    "<< /Type /Page /Parent 2 0 R /Annots [6 0 R] >>",
                    "<< /Subtype /Widget /FT /Tx /T (a) /Rect [10 10 90 30] /P 3 0 R >>",
                    "<< /Subtype /Widget /FT /Tx /T (b) /Rect [10 10 90 30] /P 4 0 R >>"});
}

using test::ReadReport;

// Runs the check on one open document and compares results, report and document state. The members
// depend on their order: the document is written into the folder and opened in the editor, so both
// must exist before it, and the destructors run the other way round. The constructor's body comes
// after that, which is early enough, since the preferences are read when a check starts.
class FullCheck : public ::testing::Test {
 protected:
  FullCheck() {
    std::filesystem::create_directory(folder_.Path("reports"));
    PreferencesSetInt(u"Accessibility\\Checker", u"bShowDlg", 0);
    PreferencesSetString(u"Accessibility\\Checker\\Report", u"CreatePath",
                         text::WindowsPath(folder_.Path("reports")).c_str());
  }

  bool Run() { return editor_.Press("Accessibility_Check_FullCheck"); }
  // The report's name is the document's full name plus a suffix; the ampersand in it is one of the
  // characters the report has to escape.
  std::string Report() const { return folder_.Path("reports/form & more.pdf.accreport.html"); }
  std::shared_ptr<lumarch::IPDF_CheckResults> Results() { return theApp.GetCheck()->GetResults(document_); }

  test::TemporaryFolder folder_;
  test::Editor editor_;
  QN_Document* document_ = editor_.Open(folder_.Write("form & more.pdf", Form()));
};

TEST_F(FullCheck, WritesItsReport) {
  PreferencesSetString(u"Preferences\\Identity", u"csIdentityName", u"Ann <Lee>");
  // Stops here on failure, because the next lines use Results() without asking whether it is
  // empty.
  ASSERT_TRUE(Run());
  EXPECT_EQ(Results()->GetRuleStatus(kTaggedRule), lumarch::kRuleFailed);
  EXPECT_EQ(Results()->GetRuleStatus(kReadingOrderRule), lumarch::kRuleNeedsManualCheck);
  EXPECT_EQ(Results()->GetRuleItemCount(kFieldDescriptionsRule), 2u);

  const std::string report = ReadReport(Report());
  // The ampersand and the angle brackets have to arrive escaped. One rule is off by default, hence
  // "Skipped:1".
  for (const char* part : {"form &amp; more.pdf</dd>", "Ann &lt;Lee&gt;</dd>", "<td>Tagged PDF</td><td> Failed</td>",
                           "Title</td><td> Failed</td>", "Scripts</td><td> Passed</td>", "Skipped:1</li>"})
    EXPECT_NE(report.find(part), report.npos) << part;
  EXPECT_FALSE(document_->IsChanged());
  document_->Close();
  EXPECT_FALSE(theApp.GetCheck()->GetResults(document_));
}

TEST_F(FullCheck, LooksAtTheChosenRulesAndPagesOnly) {
  CCheckOption options = LoadCheckOptions();
  options.rules = {kFieldDescriptionsRule, kNavigationLinksRule};
  options.allPages = false;
  // Counts from zero: this is the second page, with one of the two fields.
  options.pages = {1};
  SaveCheckOptions(options);
  Run();
  EXPECT_EQ(Results()->GetRuleItemCount(kFieldDescriptionsRule), 1u);
  EXPECT_EQ(Results()->GetRuleStatus(kTimedResponsesRule), lumarch::kRuleSkipped);
  EXPECT_EQ(Results()->GetRuleStatus(kNavigationLinksRule), lumarch::kRulePassed);

  options.pages = {};
  SaveCheckOptions(options);
  Run();
  // A rule that was chosen but had no page to look at counts as passed, not as skipped.
  EXPECT_EQ(Results()->GetRuleStatus(kFieldDescriptionsRule), lumarch::kRulePassed);

  options.pages = {1, 7};
  SaveCheckOptions(options);
  editor_.Expect(u"Invalid page range");
  // The stored range does not fit two pages, so the dialog opens although the preferences turn it
  // off, and the choice made there finds both fields again.
  editor_.Script().Then([](Kivra::Person& person) {
    person.Click(u"radioButton_AllPages");
    person.Click(u"pushButton_OK");
  });
  Run();
  EXPECT_EQ(Results()->GetRuleItemCount(kFieldDescriptionsRule), 2u);
}

TEST_F(FullCheck, LeavesNothingWhenCancelled) {
  editor_.onProgress = [](QN_ProgressBar& bar) { bar.cancelled = true; };
  // The action reports the cancellation to its caller; the ribbon in the next line must leave just
  // as little behind.
  EXPECT_EQ(editor_.Run("Accessibility_Check_FullCheck", false), kActionCancelled);
  Run();
  EXPECT_FALSE(Results());
  EXPECT_FALSE(std::filesystem::exists(Report()));
}

TEST_F(FullCheck, EndsWhenTheDocumentClosesAtAnyStep) {
  // With structure on each page, so that collecting the results takes steps too.
  const std::string tagged = test::Pdf({
      "<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 6 0 R >>",
      "<< /Type /Pages /Kids [3 0 R 4 0 R 5 0 R] /Count 3 /MediaBox [0 0 200 200] >>",
      "<< /Type /Page /Parent 2 0 R >>",
      "<< /Type /Page /Parent 2 0 R >>",
      "<< /Type /Page /Parent 2 0 R >>",
      "<< /Type /StructTreeRoot /K [7 0 R 8 0 R 9 0 R] >>",
      "<< /S /P /P 6 0 R /Pg 3 0 R >>",
      "<< /S /P /P 6 0 R /Pg 4 0 R >>",
      "<< /S /P /P 6 0 R /Pg 5 0 R >>",
  });
  // With the fixture's document gone, an active document can only be the one under test.
  document_->Close();
  const int steps = editor_.CloseAtEveryStep(folder_.Write("tagged.pdf", tagged), [&] {
    QPD_Document* pdf = GetActivePdfDocument();
    Run();
    // The record has to live exactly as long as its document: gone when the close came during the
    // check, still there when it did not.
    EXPECT_EQ(lumarch::DocumentRecord::Find(pdf) != nullptr, AppGetActiveDocument() != nullptr);
  });
  EXPECT_GT(steps, 8);
}

TEST_F(FullCheck, ChecksAgainWithinSomebodyElsesProgressBar) {
  Run();
  // A wrong result on purpose, which only a real second check can turn back to failed.
  Results()->SetRuleStatus(kTaggedRule, lumarch::kRulePassed);
  editor_.progress.clear();
  const HostHolder<ProgressBarDestroy> bar(ProgressBarNew(AppGetMainFrame(), 0));
  ProgressBarSetRange(bar, 0, 100);
  // The check gets the upper half of the bar, so apart from the starting 0 no position may be
  // below 50.
  const ProgressBinding range = {.bar = bar, .base = 50, .limit = 100};
  theApp.GetCheck()->CheckAgain(document_, &range);
  EXPECT_EQ(Results()->GetRuleStatus(kTaggedRule), lumarch::kRuleFailed);
  for (const auto& [text, position] : editor_.progress) EXPECT_TRUE(position == 0 || position >= 50) << position;
}

TEST_F(FullCheck, ChecksSingleRulesOnTheSide) {
  const auto check = [&](QPD_Document* document, const std::vector<uint32_t>& rules,
                         const std::shared_ptr<_qpd_progress_callbacks_>& progress = nullptr) {
    return lumarch::CreateCheck(document, std::make_shared<CAccessibilityCheckProvider>())
        ->CheckDocument(rules, progress);
  };
  const auto results = check(document_->Pdf(), {kFieldDescriptionsRule});
  EXPECT_EQ(results->GetRuleItemCount(kFieldDescriptionsRule), 2u);
  EXPECT_EQ(results->GetRuleStatus(kTaggedRule), lumarch::kRuleSkipped);
  // A check created directly leaves the application's results alone.
  EXPECT_FALSE(Results());
  // Without rules or without a document there are no results at all, not an empty set.
  EXPECT_FALSE(check(document_->Pdf(), {}));
  EXPECT_FALSE(check(nullptr, {kTaggedRule}));

  // A cancelled run has not seen everything: no report may say that the rest has passed.
  const auto cancelled = std::make_shared<_qpd_progress_callbacks_>();
  cancelled->isCancelled = [](void*) { return true; };
  // Unlike the full check, which drops its results on cancelling, this returns them marked as
  // incomplete, and WriteCheckReport() refuses them.
  const auto incomplete = check(document_->Pdf(), {kTaggedRule}, cancelled);
  EXPECT_FALSE(incomplete->IsComplete());
  const HostHolder<FileAccessRelease> file(FileAccessNewForPath(text::WindowsPath(Report()).c_str()));
  EXPECT_FALSE(incomplete->WriteCheckReport(file));
  // The same file takes the complete results, so the refusal above was due to the cancelled run.
  EXPECT_TRUE(results->WriteCheckReport(file));
}

TEST_F(FullCheck, KeepsTheOldReportWhenTheNewOneCannotBeWritten) {
  Run();
  const std::string old = test::Read(Report());
  test::HostCalls calls;
  // No file can be opened by its path from here on, so the old report has to outlive the failure.
  calls.Answer(FileAccessNewForPath, [](const char16_t*) -> QS_FileAccess* { return nullptr; });
  CCheckOption options = LoadCheckOptions();
  options.document = document_;
  options.attachReport = true;
  editor_.Expect(u"could not be written");
  EXPECT_FALSE(theApp.GetCheck()->AttachReport(options));
  EXPECT_EQ(test::Read(Report()), old);
  EXPECT_FALSE(document_->IsChanged());
}

TEST_F(FullCheck, AttachesTheReportToItsOwnDocument) {
  CCheckOption options = LoadCheckOptions();
  options.document = document_;
  // These options are not saved: Run() goes by the preferences, and attaching is left to
  // AttachReport().
  options.attachReport = true;
  Run();
  // Opening a second document makes it the active one. AttachReport() must still change the first
  // and leave the second in front.
  QN_Document* other = editor_.Open(folder_.Write("other.pdf", Form()));
  EXPECT_TRUE(theApp.GetCheck()->AttachReport(options));
  EXPECT_TRUE(document_->IsChanged());
  EXPECT_FALSE(other->IsChanged());
  EXPECT_EQ(editor_.Application().ActiveDocument(), other);

  // An attachment of that name is replaced only with the user's consent, until they want to be asked no more.
  editor_.Expect(u"replace it", 7, true);
  EXPECT_TRUE(theApp.GetCheck()->AttachReport(options));
  // One expected message serves both calls: the second has to do its work without asking.
  EXPECT_TRUE(theApp.GetCheck()->AttachReport(options));
  document_->Save();
  EXPECT_NE(test::Output("qpdf --list-attachments '" + document_->Path() + "'").find("accreport.html"),
            std::string::npos);
}

TEST_F(FullCheck, LeavesAnotherDocumentActiveWhenItsOwnClosesOverTheAttachment) {
  PreferencesSetInt(u"Accessibility\\Checker\\Report", u"bAttach", 1);
  // Already attaches a report because of the preference, so the call below finds one and asks.
  Run();
  QN_Document* other = editor_.Open(folder_.Write("other.pdf", Form()));
  editor_.Application().Activate(document_);
  CCheckOption options = LoadCheckOptions();
  options.document = document_;
  editor_.Expect(u"replace it", Kivra::kAnswerYes);
  // Closes the document during the work on the attachment; the other must then be active and
  // unchanged.
  editor_.CloseAtStep(1);
  theApp.GetCheck()->AttachReport(options);
  EXPECT_EQ(editor_.Application().ActiveDocument(), other);
  EXPECT_FALSE(other->IsChanged());
}

TEST_F(FullCheck, RunsFromTheCommandLine) {
  const std::u16string file = text::WindowsPath(folder_.Write("a.pdf", Form()));
  const std::u16string blank = text::WindowsPath(folder_.Write(
      "blank.pdf", test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Kids [] /Count 0 >>"})));
  const std::u16string broken = text::WindowsPath(folder_.Write("broken.pdf", "no PDF"));
  const std::u16string report = text::WindowsPath(folder_.Path("a.html"));
  const std::u16string folder = text::WindowsPath(folder_.Path("none"));
  const struct {
    std::u16string file;
    std::u16string report;
    std::string line;
  } cases[] = {
      {file, report, "Finish Accessibility Checker!"},
      {file + u"x", report, "PDF file does not exist:" + text::ToUtf8(file) + "x"},
      {file, report + u"x", "The suffix of <Report Path> should be \"html\":" + text::ToUtf8(report) + "x"},
      {file, folder + u"\\a.html", "Report folder does not exist:" + text::ToUtf8(folder)},
      {broken, report, "Document cannot be opened!"},
      {blank, report, "Document has no pages!\nFailed Accessibility Checker!"},
      // The folder of the check above is no file.
      {file, text::WindowsPath(folder_.Path("reports")) + u"\\..\\reports.html", "Failed Accessibility Checker!"},
  };
  // Makes the last case's report path a folder, so it passes the checks of suffix and parent
  // folder and fails only when written.
  std::filesystem::create_directory(folder_.Path("reports.html"));
  for (const auto& [pdf, html, line] : cases) {
    testing::internal::CaptureStdout();
    const bool done = RunCommandLineCheck(pdf.c_str(), u"", html.c_str());
    EXPECT_EQ(testing::internal::GetCapturedStdout(), "Start Accessibility Checker!\n" + line + "\n");
    EXPECT_EQ(done, line.starts_with("Finish"));
  }
  // Three of the failing cases name this same report; the one written by the first case has
  // outlasted them.
  EXPECT_NE(ReadReport(folder_.Path("a.html")).find("a.pdf</dd>"), std::string::npos);
}

TEST_F(FullCheck, HasTheTextsOfEachRule) {
  for (const CheckRule& rule : GetRuleCatalogue()) {
    EXPECT_NE(Translate(rule.nameKey), u"") << rule.id;
    EXPECT_NE(Translate(rule.descriptionKey), u"") << rule.id;
    // The name of a finding is optional, but a key that is given must have a text.
    EXPECT_TRUE(!rule.findingNameKey || !Translate(rule.findingNameKey).empty()) << rule.id;
  }
}

TEST_F(FullCheck, OneFailureDecidesARule) {
  using Item = QPD_ValidatorFeedbackItem;
  // Failed and manual findings come in both orders, so neither the first nor the last finding
  // alone decides the state.
  const struct {
    std::vector<FindingStatus> findings;
    uint32_t state;
  } cases[] = {
      {{}, lumarch::kRulePassed},
      {{kFindingNeedsManualCheck}, lumarch::kRuleNeedsManualCheck},
      {{kFindingFailed, kFindingNeedsManualCheck}, lumarch::kRuleFailed},
      {{kFindingNeedsManualCheck, kFindingFailed}, lumarch::kRuleFailed},
  };
  for (const auto& [findings, state] : cases) {
    lumarch::CPDF_CheckResults results(document_->Pdf(), nullptr, {kTaggedRule});
    for (const FindingStatus status : findings) results.Add(std::make_shared<Item>(kTaggedRule, status));
    EXPECT_EQ(results.GetRuleStatus(kTaggedRule), state);
    // Manual findings count as well: a failed and a manual one make two.
    EXPECT_EQ(results.GetRuleItemCount(kTaggedRule), findings.size());
  }
}

}  // namespace
}  // namespace accessibility_plugin
