// The conversion to PDF/UA as an action command, from the document to its report.
#include <gtest/gtest.h>

#include "platform/interface/preferences.h"
#include "platform/interface/progress_bar.h"
#include "platform/text/text.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"

namespace accessibility_plugin {
namespace {

// Runs the conversion command on small hand-built PDFs and judges it by its status, its messages,
// the saved file and the HTML report. Convert writes the bytes into the temporary folder, opens
// them and runs the command; Saved and Report then read from the disk what it left behind. All
// tests go through document_, which is the document opened last, so a test that converts several
// files closes each before the next. Messages pile up in editor_, and a test that compares them
// more than once has to empty them in between.
constexpr char kCommand[] = "Accessibility_Check_MakePDFUA";

// Goes into the file and is searched in the saved one letter by letter. Its words also tell the
// language: with them the conversion writes English, without them it complains that the language
// of the metadata is not known.
constexpr char kSlope[] = "/Alt (The slope of the road and the river)";

/// A line in a figure on the first page, a blank page behind it. `figure` are entries of the figure, `page` of the
/// first page, which has the number 5 in the structure.
std::string Drawing(const std::string& figure, const std::string& page = "/StructParents 5") {
  // Objects are numbered by their place in the list: 3 and 4 are the pages, 5 the content, 6 the
  // structure root, 7 the figure. Moving an entry breaks the references. The default of `page`
  // fits the 5 in /Nums, which leads from the first page back to the figure.
  return test::Pdf({"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 6 0 R >>",
                    "<< /Type /Pages /Kids [3 0 R 4 0 R] /Count 2 /MediaBox [0 0 200 200] >>",
                    "<< /Type /Page /Parent 2 0 R /Contents 5 0 R " + page + " >>", "<< /Type /Page /Parent 2 0 R >>",
                    test::Stream("/Figure <</MCID 0>> BDC 10 10 m 90 90 l S EMC"),
                    "<< /Type /StructTreeRoot /K [7 0 R] /ParentTree << /Nums [5 [7 0 R]] >> >>",
                    "<< /Type /StructElem /S /Figure /P 6 0 R /Pg 3 0 R /K [0] " + figure + " >>"});
}

class PdfUa : public ::testing::Test {
 protected:
  PdfUa() { PreferencesSetInt(u"plugins\\Travisk", u"PDFUAReport", 1); }

  ActionStatus Convert(const std::string& file) {
    // The space and the angle bracket in the name are there for the report, which has to escape
    // them, and they force Saved to quote the path.
    document_ = editor_.Open(folder_.Write("a < b.pdf", file));
    return editor_.Run(kCommand, false);
  }
  /// Empty without a report.
  std::string Report() const {
    // Every two bytes are taken as one UTF-16 unit and none is skipped, so a byte order mark would
    // stay in front of the text. Searching with find does not mind that.
    const std::string bytes = test::Read(folder_.Path("a < b.htm"));
    return bytes.empty() ? bytes : text::ToUtf8({reinterpret_cast<const char16_t*>(bytes.data()), bytes.size() / 2});
  }
  std::string Saved() {
    // qpdf reads the file on the disk, so the changes have to be saved before it runs.
    EXPECT_TRUE(document_->Save());
    // The QDF form without object streams leaves dictionaries as plain text, which is what lets
    // the tests search for entries such as /Lang (en).
    return test::Output("qpdf --qdf --object-streams=disable '" + document_->Path() + "' -");
  }

  // Declared before the editor and so destroyed after it: the files outlive the editor that has
  // them open.
  test::TemporaryFolder folder_;
  test::Editor editor_;
  QN_Document* document_ = nullptr;
};

TEST_F(PdfUa, IsReached) {
  EXPECT_EQ(Convert(Drawing(kSlope)), kActionDone);
  EXPECT_EQ(editor_.messages, std::vector<std::u16string>{u"The document is PDF/UA now."});
  EXPECT_TRUE(document_->IsChanged());
  const std::string saved = Saved();
  for (const char* part : {"<pdfuaid:part", kSlope, "/Lang (en)", "/Marked true", "/DisplayDocTitle true"})
    EXPECT_NE(saved.find(part), saved.npos) << part;

  const std::string report = Report();
  // Neither the identifier of a text nor an empty cell may reach the reader of the report.
  EXPECT_EQ(report.find("IDS_"), report.npos);
  EXPECT_EQ(report.find("<td></td>"), report.npos);
  // A row tells first what the check found and then what became of it, so 6001 is Failed and then
  // Repaired. The last entry spans two rows and thereby also pins that 19003 follows 17003
  // directly.
  for (const char* part : {"<dd>a &lt; b.pdf</dd>", "<li>Rules checked:87</li>", "<li>Not repaired:0</li>",
                           "<tr><td>6001</td> <td>The document has no XMP metadata.</td> <td>Failed</td> "
                           "<td>Repaired</td> </tr>\r\n",
                           "<tr><td>17003</td> <td>A character of a formula cannot be mapped to Unicode.</td> "
                           "<td>Passed</td> <td>Skipped</td> </tr>\r\n<tr><td>19003</td>"})
    EXPECT_NE(report.find(part), report.npos) << part << report;
}

TEST_F(PdfUa, ClaimsNoLanguageThatTheTextDoesNotTell) {
  const struct {
    const char* text;
    ActionStatus status;
    const char16_t* message;
  } cases[] = {
      {"Lorem ipsum dolor sit amet", kActionFailed,
       u"The document is not PDF/UA yet: The language of text on a page is not known. Pages: 1. The language of "
       u"the metadata is not known."},
      {"Open for all at 9", kActionDone,
       u"The document is PDF/UA now. Little tells the language of its text, so en was assumed."}};
  const std::string font = "/Resources << /Font << /F << /Type /Font /Subtype /Type1 /BaseFont /Helvetica >> >> >> ";
  for (const auto& [text, status, message] : cases) {
    // The whole list of messages is compared below, so the message of the case before must be
    // gone.
    editor_.messages.clear();
    EXPECT_EQ(Convert(test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>",
                                 "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
                                 "<< /Type /Page /Parent 2 0 R /Contents 4 0 R " + font + ">>",
                                 test::Stream("BT /F 10 Tf 20 100 Td (" + std::string(text) + ") Tj ET")})),
              status);
    EXPECT_EQ(editor_.messages, std::vector<std::u16string>{message});
    document_->Close();
  }
}

// Without the text nothing tells the language either, so one missing entry leads to two complaints
// in one message.
TEST_F(PdfUa, IsNotClaimedWithoutTheTextOfAPicture) {
  EXPECT_EQ(Convert(Drawing("")), kActionFailed);
  EXPECT_EQ(editor_.messages,
            std::vector<std::u16string>{u"The document is not PDF/UA yet: The language of the metadata is not known. A "
                                        u"figure has neither an alternate text nor a "
                                        u"replacement text. Pages: 1."});
  // The document can still be saved after the failure, but it must not carry the claim.
  EXPECT_EQ(Saved().find("pdfuaid"), std::string::npos);
  EXPECT_NE(Report().find("replacement text. Pages: 1.</td> <td>Failed</td> <td>Failed</td>"), std::string::npos);
}

// Tags are the work of people. What is missing is only the way from the page back to them.
TEST_F(PdfUa, KeepsTagsThatThePageDoesNotLeadTo) {
  // The first case gives the page no number at all, the second one that /Nums does not list, as it
  // only has 5.
  for (const char* number : {"", "/StructParents 4"}) {
    EXPECT_EQ(Convert(Drawing(kSlope, number)), kActionDone);
    const std::string saved = Saved();
    for (const char* part : {kSlope, "/StructParents "}) EXPECT_NE(saved.find(part), saved.npos) << part;
    document_->Close();
  }
}

TEST_F(PdfUa, KeepsTheOldTagsWhenCancelled) {
  // Cancels at the first sign of progress, and again at each later one.
  editor_.onProgress = [](QN_ProgressBar& bar) { bar.cancelled = true; };
  EXPECT_EQ(Convert(Drawing(kSlope, "")), kActionFailed);
  EXPECT_NE(Saved().find(kSlope), std::string::npos);
  EXPECT_EQ(Report(), "");
}

// Closing the document in the midst of the work must end the command cleanly, both where tags
// exist and where they still have to be made. The count has to exceed 3, so a command that gives
// up at once does not pass.
TEST_F(PdfUa, EndsWhenTheDocumentClosesAtAnyStep) {
  const std::string untagged = test::Pdf(
      {"<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
       "<< /Type /Page /Parent 2 0 R /Contents 4 0 R >>", test::Stream("10 10 m 90 90 l S")});
  for (const std::string& file : {Drawing(kSlope), untagged})
    EXPECT_GT(editor_.CloseAtEveryStep(folder_.Write("c.pdf", file), [&] { editor_.Run(kCommand, false); }), 3);
}

TEST_F(PdfUa, IsRefusedForUnknownAnnotations) {
  EXPECT_EQ(Convert(Drawing("", "/Annots [<< /Type /Annot /Subtype /New /Rect [0 0 9 9] >>]")), kActionFailed);
  // Stops the test here if there is no message, since the next line reads the first one.
  ASSERT_EQ(editor_.messages.size(), 1u);
  EXPECT_NE(editor_.messages[0].find(u"annotations of an unknown type"), std::u16string::npos);
  EXPECT_FALSE(document_->IsChanged());
}

}  // namespace
}  // namespace accessibility_plugin
