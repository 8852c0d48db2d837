// Editing, undoing, saving and closing a document, through the operations that plug-ins call.

#include "platform/interface/document.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "platform/host/content/page.h"
#include "platform/host/pdf/metadata.h"
#include "platform/interface/application.h"
#include "platform/interface/application_extension.h"
#include "platform/interface/string_helpers.h"
#include "platform/text/paths.h"
#include "platform/text/text.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"
#include "tests/support/outlined_pdf.h"

namespace {

using Lines = std::vector<std::string>;

// The strings become objects 1, 2 and 3 in this order, which is why the catalog can name 2 0 R and
// the page tree 3 0 R. Keep the catalog first: a test below asks qpdf for object 1 and looks for
// its /Lang there.
const std::string kOnePage = test::Pdf({
    "<< /Type /Catalog /Pages 2 0 R /Lang (old) >>",
    "<< /Type /Pages /Kids [3 0 R] /Count 1 >>",
    "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 200 300] >>",
});

/// An undo step that writes down what becomes of it.
struct Step {
  std::string name;
  Lines* log;
  // Kept so that the release callback can ask whether the document still has its PDF at that
  // moment.
  QN_Document* document;

  // The record is a local that is gone when this returns, while the callbacks run later with the
  // heap-allocated Step as their item. Nothing here deletes the Step except the release callback,
  // so a step that is never released leaks. The log must outlive the document's undo history.
  static void Push(QN_Document* document, const std::string& name, Lines* log) {
    HostUndoRecord record{
        .item = new Step{name, log, document},
        .undo = [](void* item) { static_cast<Step*>(item)->Log("undo "); },
        .redo = [](void* item) { static_cast<Step*>(item)->Log("redo "); },
        .release =
            [](void* item) {
              auto* step = static_cast<Step*>(item);
              // Releasing has to come before the PDF is taken from the document. If the order were
              // reversed, the log would hold "release too late 1" instead of "release 1" and the
              // comparison would fail.
              step->Log(DocumentGetPDFDocument(step->document) ? "release " : "release too late ");
              delete step;
            },
    };
    AppAddUndoItem(u"", document, 0, &record);
  }
  void Log(const char* what) const { log->push_back(what + name); }
};

// The order of the members matters. The path is made from the folder, and the constructor body
// opens that path once the editor exists. On the way out the editor goes before the folder, so the
// file is still there while the editor shuts down.
class Document : public testing::Test {
 protected:
  Document() { document_ = editor_.Open(path_); }

  // Edits the catalog directly, without an undo step or a document operation. The document must
  // notice such a change too, since plug-ins can reach the PDF's objects in the same way.
  void SetLanguage(const char* language) { document_->Pdf()->Catalog()->Set("Lang", host::NewString(language)); }

  test::TemporaryFolder folder_;
  const std::string path_ = folder_.Write("a.pdf", kOnePage);
  test::Editor editor_{nullptr};
  QN_Document* document_ = nullptr;
};

TEST_F(Document, IsWrittenOnlyWhenItWasChanged) {
  const std::string before = folder_.Path("before.pdf");
  // A hard link is a second name for the same file. If saving puts a new file under the old name,
  // the two names part; if it wrote in place, the content under both would change. That tells an
  // untouched file, a replaced one and an overwritten one apart.
  std::filesystem::create_hard_link(path_, before);
  EXPECT_TRUE(DocumentSave(document_, 0, 0, 0, 1));
  EXPECT_TRUE(std::filesystem::equivalent(path_, before));

  SetLanguage("new");
  EXPECT_TRUE(DocumentIsModified(document_));
  EXPECT_TRUE(DocumentSave(document_, 0, 0, 0, 1));
  EXPECT_FALSE(DocumentIsModified(document_));
  // The new file took the name; the old one was never written to.
  EXPECT_EQ(test::Read(before), kOnePage);
  int status = 0;
  // The && makes the status cover both commands: it is zero only if the check passes and object 1
  // can be shown.
  const std::string written = test::Output("qpdf --check " + path_ + " && qpdf --show-object=1 " + path_, &status);
  EXPECT_EQ(status, 0);
  EXPECT_NE(written.find("/Lang (new)"), std::string::npos) << written;
}

TEST_F(Document, SaysOnlyWhatItKeepsOnceItIsChanged) {
  // Such an archive is PDF 2.0.
  document_->Pdf()->Part<QPD_Metadata>().Create();
  document_->Pdf()
      ->Catalog()
      ->GetStream("Metadata")
      ->SetData(
          "<rdf:RDF xmlns:rdf='http://www.w3.org/1999/02/22-rdf-syntax-ns#'><rdf:Description rdf:about='' "
          "xmlns:pdfaid='http://www.aiim.org/pdfa/ns/id/' pdfaid:part='4'/></rdf:RDF>");
  // Written through the PDF itself, so that the claim is in the file before the document saves.
  // The save that follows has no further change to deal with, and must keep the claim and stay
  // silent.
  ASSERT_TRUE(document_->Pdf()->Save(path_));
  EXPECT_TRUE(document_->SaveAs(path_));
  EXPECT_NE(test::Read(path_).find("pdfaid:part"), std::string::npos);
  EXPECT_TRUE(editor_.messages.empty());

  // Any edit will do here: after it the claim can no longer be vouched for, so saving drops it and
  // tells the user once.
  SetLanguage("new");
  EXPECT_TRUE(document_->Save());
  EXPECT_EQ(test::Read(path_).find("pdfaid:part"), std::string::npos);
  // An assertion rather than an expectation, because the next line reads the first message.
  ASSERT_EQ(editor_.messages.size(), 1u);
  EXPECT_NE(editor_.messages[0].find(u"PDF/A"), std::u16string::npos);
}

TEST_F(Document, TellsItsFullPath) {
  const std::string relative = std::filesystem::relative(path_).string();
  // Three characters are compared: the drive letter, the colon and one backslash. A relative name
  // must come back as an absolute Windows path.
  EXPECT_EQ(HostText(DocumentGetFilePath, editor_.Open(relative)).substr(0, 3), u"Z:\\");
}

TEST_F(Document, KeepsItsFileWhenSavingFails) {
  SetLanguage("new");
  std::string message;
  EXPECT_FALSE(document_->SaveAs(folder_.Path("a.pdf/b.pdf"), &message));  // no folder
  EXPECT_FALSE(message.empty());
  // A failed save may cost neither the bytes on disk nor the modified mark; without the mark, the
  // next save would take the document for unchanged and skip writing.
  EXPECT_EQ(test::Read(path_), kOnePage);
  EXPECT_TRUE(DocumentIsModified(document_));
}

TEST_F(Document, UndoesAndRedoesSteps) {
  Lines log;
  Step::Push(document_, "1", &log);
  Step::Push(document_, "2", &log);
  EXPECT_TRUE(DocumentIsModified(document_));

  EXPECT_TRUE(document_->Undo().Undo());
  EXPECT_TRUE(document_->Undo().Redo());
  EXPECT_TRUE(document_->Undo().Undo());
  EXPECT_TRUE(document_->Undo().Undo());
  EXPECT_FALSE(document_->Undo().Undo());
  // The exchange empties the log while comparing it, so the next check sees just the lines added
  // since.
  EXPECT_EQ(std::exchange(log, {}), (Lines{"undo 2", "redo 2", "undo 2", "undo 1"}));

  document_->Undo().Redo();
  // Step 1 has been redone and step 2 still waits to be redone. A new step cuts that branch off,
  // so 2 is released at once and there is nothing left to redo.
  Step::Push(document_, "3", &log);
  EXPECT_FALSE(document_->Undo().Redo());
  EXPECT_EQ(std::exchange(log, {}), (Lines{"redo 1", "release 2"}));

  DocumentClose(document_, 0, 0, 0);
  // Closing releases what is left, oldest first: 1, then 3. Step 2 is missing because it was
  // released before, and a second release would delete it twice.
  EXPECT_EQ(log, (Lines{"release 1", "release 3"}));
}

TEST_F(Document, RefusesStepsWhileOneIsRunning) {
  // Static because the undo callback is a plain function pointer, and a lambda that captures a
  // local could not be converted to one.
  static Lines log;
  HostUndoRecord record{
      .item = document_,
      .undo = [](void* document) { Step::Push(static_cast<QN_Document*>(document), "inner", &log); },
  };
  AppAddUndoItem(u"", document_, 0, &record);
  std::u16string problem;
  editor_.Script().OnProblem([&](const std::u16string& text) { problem = text; });
  EXPECT_TRUE(document_->Undo().Undo());
  EXPECT_FALSE(problem.empty());
  // The refused step never enters the history, yet its item is still released: the caller handed
  // it over and has no other moment to free it.
  EXPECT_EQ(log, Lines{"release inner"});
  EXPECT_EQ(document_->Undo().CountUndo(), 0);
  // The outer step moves to the redo side as usual, although its record names no redo callback.
  EXPECT_EQ(document_->Undo().CountRedo(), 1);
}

TEST_F(Document, AnswersNeutrallyOnceItIsClosed) {
  QPD_Document* pdf = DocumentGetPDFDocument(document_);
  QN_DocView* view = DocumentGetCurrentView(document_);
  QN_PageView* pageView = view->PageView(0);
  QN_Page* page = DocumentGetPage(document_, 0);
  DocumentClose(document_, 0, 0, 0);

  EXPECT_EQ(DocumentFromPDFDocument(pdf), nullptr);
  EXPECT_EQ(DocumentGetPDFDocument(document_), nullptr);
  EXPECT_EQ(DocumentGetCurrentView(document_), nullptr);
  // The old handles are still used after closing, so the objects behind them must stay in memory
  // and give neutral answers, such as -1 for the page's index.
  EXPECT_FALSE(view->Owns(pageView));
  EXPECT_FALSE(pageView->IsVisible());
  EXPECT_EQ(page->Index(), -1);
  EXPECT_FALSE(DocumentSave(document_, 0, 0, 0, 1));
  EXPECT_EQ(AppGetActiveDocument(), nullptr);
  // The next document takes the handles over: no other one shows who kept them as keys for too long.
  QN_Document* next = editor_.Open(path_);
  EXPECT_EQ(next, document_);
  EXPECT_EQ(DocumentGetPDFDocument(next), pdf);
  EXPECT_EQ(DocumentGetPage(next, 0), page);
  EXPECT_EQ(DocumentGetCurrentView(next), view);
  EXPECT_EQ(view->PageView(0), pageView);
}

TEST_F(Document, ReadsContentAgainOnlyWhereItWasReplaced) {
  QN_Page* page = DocumentGetPage(document_, 0);
  QPD_Stream* stream = host::NewStream("0 0 10 10 re f");
  document_->Pdf()->Add(stream);
  page->dictionary->Set("Contents", stream);
  // Parsed before any reload, so that there are objects which a needless second reading would
  // replace.
  page->Content()->Parse();
  QPD_PageObjectHolder* content = page->Content()->Content();
  QPD_PageObject* object = content->At(0);
  ASSERT_TRUE(object);

  // The stream is unchanged, so the same object must still be at index 0. Pointers that a plug-in
  // holds would otherwise dangle after a reload that changed nothing.
  DocumentReloadPage(document_, -1, 1);
  EXPECT_EQ(content->At(0), object);
  stream->SetData("0 0 10 10 re f 20 0 10 10 re f");
  DocumentReloadPage(document_, 0, 1);
  // The second rectangle raises the count from 1 to 2, while the holder keeps its address: new
  // content goes into the holder that callers already have.
  EXPECT_EQ(content->Count(), 2);
  EXPECT_EQ(page->Content()->Content(), content);
}

TEST_F(Document, HoldsAttachedFiles) {
  // The ü takes two bytes in UTF-8 and one unit in UTF-16, so a mix-up between the path's and the
  // name's encoding would show.
  const std::string name = text::ToUtf8(u"Pr\u00FCfung.html");
  const std::string report = folder_.Write(name, "first");
  EXPECT_FALSE(AppExtHasAttachment(name.c_str()));
  EXPECT_TRUE(AppExtAttachFile(text::WindowsPath(report).c_str(), u"", 0));
  // Same name, new content: attaching again must replace the first entry, not add a second.
  folder_.Write(name, "second");
  EXPECT_TRUE(AppExtAttachFile(text::WindowsPath(report).c_str(), u"Report", 0));
  EXPECT_TRUE(AppExtHasAttachment(name.c_str()));
  // Absent, a folder, and a file that cannot be read to its end.
  for (const char16_t* unreadable : {u"Z:\\no such file", u"Z:\\tmp", u"Z:\\proc\\self\\mem"})
    EXPECT_FALSE(AppExtAttachFile(unreadable, u"", 0));
  ASSERT_TRUE(document_->Save());
  const std::string list = test::Output("qpdf --list-attachments " + path_);
  EXPECT_EQ(list.find(name), 0u) << list;
  // The first line break is also the last character, so the list has exactly one line.
  EXPECT_EQ(list.find('\n'), list.size() - 1) << list;
  EXPECT_EQ(test::Output("qpdf --show-attachment=" + name + " " + path_), "second");
  EXPECT_EQ(document_->Pdf()->Catalog()->GetArray("AF")->Count(), 1);
}

TEST_F(Document, ADeletedPageTakesItsTagsAlong) {
  // A bar marks the page break, and page 0 is the one deleted. A tag goes when its content went
  // with the page, and a paragraph that spans the break keeps its rest. An emptied cell stays if
  // its row survives, or the cells after it would move to another column. The P() that was empty
  // from the start stays too.
  const std::pair<const char*, const char*> cases[] = {
      {"H1(a) P(b) | P(c)", "P(c)"},
      {"P(a | b) P(c)", "P(b) P(c)"},
      {"Table(TR(TD(a) TD(b)) | TR(TD(c)))", "Table(TR(TD(c)))"},
      {"Table(TR(TD(a) TD(b | c)))", "Table(TR(TD() TD(c)))"},
      {"P(a) P() | P(b)", "P() P(b)"},
  };
  for (const auto& [before, after] : cases) {
    SCOPED_TRACE(before);
    const std::string file = folder_.Write("tagged.pdf", test::OutlinedPdf(before));
    QN_Document* document = editor_.Open(file);
    document->DeletePages({0});
    ASSERT_TRUE(document->Save());
    EXPECT_EQ(test::ToOutline(test::Output("pdfinfo -struct-text " + file)), after);
    // The next case writes to the same file name, so this document must not stay open on it.
    document->Close();
  }
}

}  // namespace
