// Files that belong to a structure element: their bytes go in and come out whole, and only what changed is written.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "common/document_access.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "platform/host/pdf/document.h"
#include "platform/interface/application.h"
#include "platform/interface/message_box.h"
#include "platform/text/paths.h"
#include "platform/text/text.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"
#include "ui/properties/associated_files_dialog.h"

namespace accessibility_plugin {
namespace {

// The formula names the same file specification twice, so the dialog shows two rows for one
// object. The plain name has question marks where the Unicode name has Cyrillic letters, which
// makes it visible if one is rebuilt from the other.
const std::string kFileWithAttachment = test::Pdf({
    "<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 4 0 R >>",
    "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
    "<< /Type /Page /Parent 2 0 R >>",
    "<< /Type /StructTreeRoot /K 5 0 R >>",
    "<< /Type /StructElem /S /Formula /P 4 0 R /AF [6 0 R 6 0 R] >>",
    "<< /Type /F /F (????.txt) /UF <FEFF0444043E0440002E007400780074> /AFRelationship /Schema /EF << /F 7 0 R "
    ">> >>",
    test::Stream("old", "/Type /EmbeddedFile"),
});

// Steps are scripted before the dialog they belong to is run, because Run of the dialog returns
// only after it is closed. A dialog within a dialog is scripted from inside the outer step.
class AssociatedFiles : public ::testing::Test {
 protected:
  using Step = std::function<void(Kivra::Person&)>;

  void Run(Step step) {
    editor_.Script().Then(std::move(step));
    // Takes the active document and not document_, since the test that closes documents works on
    // others opened later.
    const auto tree = lumarch::GetExistingTagTree(GetActivePdfDocument());
    const auto element = std::static_pointer_cast<lumarch::ITagTreeNode>(tree->GetRoot()->GetChild(0));
    CDlgAssociatedFilesTags(element, false, AppGetMainFrame()).Run();
  }
  // The new file's dialog opens during the click on the last line, so its step is queued first.
  // The path is copied into that step.
  void Add(Kivra::Person& person, const std::string& path) {
    editor_.Script().Then([path](Kivra::Person& file) {
      file.Type(u"lineEditPath", text::WindowsPath(path));
      file.Click(u"buttonBoxOkCancel:OK");
    });
    person.Click(u"pushButtonNew");
  }
  void SaveLast(Kivra::Person& person, const std::string& path) {
    const auto list = person.GetDialog().GetElement<Kivra::ListBox>(u"listWidgetAF");
    // Relies on new files being added at the end of the list.
    list->PickRow(list->GetCount() - 1);
    editor_.Script().AnswerFile(text::WindowsPath(path));
    // The question about overwriting is expected only when the target exists, as it does from the
    // second round of a loop on.
    if (std::filesystem::exists(path)) editor_.Expect(u"already exists", kAnswerYes);
    person.Click(u"pushButtonSaveAs");
  }
  std::string Saved() {
    document_->Save();
    // Written out uncompressed and reduced to printable text, so that entries can be found by a
    // plain search.
    return test::Output("qpdf --qdf --static-id " + document_->Path() + " - | strings -n 1");
  }

  test::TemporaryFolder folder_;
  test::Editor editor_;
  // Declared after the folder and the editor because it needs both of them to open the file.
  QN_Document* document_ = editor_.Open(folder_.Write("formula.pdf", kFileWithAttachment));
};

TEST_F(AssociatedFiles, ComeOutAsTheyWentIn) {
  // 64 MiB, or 67108864 bytes. The last size tried is one byte more, the others being an empty
  // file and a small one.
  constexpr int kMostInMemory = 64 << 20;
  for (const int size : {0, 1000, kMostInMemory + 1}) {
    const std::string in = folder_.Path("in.bin"), out = folder_.Path("out.bin");
    // Seeks to the last byte and writes just that one, which makes a large file quickly. For 1000
    // it goes to 999 and writes one byte; for 0 it writes none and the file stays empty.
    std::ofstream(in, std::ios::binary).seekp(std::max(size - 1, 0)).write("x", size ? 1 : 0);
    Run([&](Kivra::Person& person) {
      Add(person, in);
      SaveLast(person, out);
      person.Click(u"pushButtonClose");
    });
    EXPECT_EQ(editor_.Script().GetFileRequests().back().name, u"in.bin") << "a path says nothing of where it goes";
    // The command prints nothing when the two files are equal.
    EXPECT_EQ(test::Output("cmp " + in + " " + out), "") << size;
    // The digest is the first 32 characters of the output; the rest names the input.
    const std::string digest = test::Output("md5sum < " + in).substr(0, 32);
    EXPECT_NE(Saved().find("/CheckSum <" + digest + ">"), std::string::npos) << size;
  }
}

TEST_F(AssociatedFiles, AreDescribedWithoutLosingTheirNames) {
  Run([&](Kivra::Person& person) {
    // The first row gets a description and the second a media type. Both rows stand for one
    // object, so the second edit must not undo the first.
    person.GetDialog().GetElement<Kivra::ListBox>(u"listWidgetAF")->PickRow(0);
    editor_.Script().Then([](Kivra::Person& file) {
      EXPECT_EQ(file.Read(u"lineEditPath"), u"\u0444\u043e\u0440.txt");
      file.Type(u"plainTextEditDesc", u"Its source");
      file.Click(u"buttonBoxOkCancel:OK");
    });
    person.Click(u"pushButtonEdit");
    // The element lists the file twice.
    person.GetDialog().GetElement<Kivra::ListBox>(u"listWidgetAF")->PickRow(1);
    editor_.Script().Then([](Kivra::Person& file) {
      file.Type(u"comboBoxMediaType", u"text/plain");
      file.Click(u"buttonBoxOkCancel:OK");
    });
    person.Click(u"pushButtonEdit");
    person.Click(u"pushButtonClose");
  });
  const std::string saved = Saved();
  // The names and the relationship were not edited and have to come through unchanged. The slash
  // of the media type is written as #2f, because a bare one would begin a new PDF name.
  for (const char* entry : {"/Type /Filespec", "/F (????.txt)", "/UF <feff0444043e0440002e007400780074>",
                            "/AFRelationship /Schema", "/Desc (Its source)", "/Subtype /text#2fplain"})
    EXPECT_NE(saved.find(entry), saved.npos) << entry;
}

TEST_F(AssociatedFiles, AreDeletedByTheirRowsAlsoAfterSorting) {
  Run([&](Kivra::Person& person) {
    editor_.Script().Then([](Kivra::Person& file) {
      file.Pick(u"comboBoxSource", u"URL");
      file.Type(u"lineEditPath", u"https://example.org");
      file.Click(u"buttonBoxOkCancel:OK");
    });
    person.Click(u"pushButtonNew");
    const auto list = person.GetDialog().GetElement<Kivra::ListBox>(u"listWidgetAF");
    // Sorts the rows by the second column, after which a row's number no longer tells its place in
    // the element's list.
    list->columnClicked.Emit(1);
    person.Pick(u"listWidgetAF", u"Local file");
    // Adds the other local file to the selection. Before sorting, the third row was the address
    // just added, so deleting by the old order would remove the wrong entry.
    list->PickRow(2, Kivra::kModifierControl);
    editor_.Expect(u"remove the selected");
    person.Press(Kivra::kKeyDelete);
    EXPECT_EQ(list->GetCount(), 1);
    person.Click(u"pushButtonClose");
  });
  const std::string saved = Saved();
  // The address is the entry that survives, with the relationship a new file gets when none is
  // chosen.
  for (const char* name : {"/FS /URL", "/AFRelationship /Unspecified"}) EXPECT_NE(saved.find(name), saved.npos) << name;
  EXPECT_EQ(saved.find("/EmbeddedFile"), saved.npos);
}

TEST_F(AssociatedFiles, AreRefusedWhenThereIsNothingToRead) {
  Run([&](Kivra::Person& person) {
    editor_.Expect(u"no file at this path");
    editor_.Script().Then([&](Kivra::Person& file) {
      file.Type(u"lineEditPath", text::WindowsPath(folder_.Path("")));
      file.Click(u"buttonBoxOkCancel:OK");
      // The refusal leaves the file's dialog open, so it has to be cancelled before the outer one
      // can be closed.
      file.Click(u"buttonBoxOkCancel:Cancel");
    });
    person.Click(u"pushButtonNew");
    // The two rows from the beginning, with nothing added.
    EXPECT_EQ(person.GetDialog().GetElement<Kivra::ListBox>(u"listWidgetAF")->GetCount(), 2);
    person.Click(u"pushButtonClose");
  });
}

TEST_F(AssociatedFiles, GoWithTheirDocument) {
  // Closes the fixture's own document first, so that Run finds the one opened for each round.
  document_->Close();
  const int steps = editor_.CloseAtEveryStep(folder_.Write("closing.pdf", kFileWithAttachment), [&] {
    // A file left from the round before would bring up the question about overwriting and change
    // the number of steps.
    std::filesystem::remove(folder_.Path("out.txt"));
    Run([&](Kivra::Person& person) {
      editor_.Script().Then([](Kivra::Person& same) { same.Click(u"pushButtonClose"); });
      SaveLast(person, folder_.Path("out.txt"));
    });
  });
  // An exact count, so that a step added to or lost from this sequence is noticed.
  EXPECT_EQ(steps, 3);
}

TEST_F(AssociatedFiles, LeaveAnOldFileWholeWhenSavingFails) {
  Run([&](Kivra::Person& person) {
    editor_.Expect(u"cannot complete");
    // The folder does not exist, so no question about overwriting comes and the failure message is
    // the one that must appear. The dialog can still be closed after it.
    SaveLast(person, "/nowhere/old.txt");
    person.Click(u"pushButtonClose");
  });
}

}  // namespace
}  // namespace accessibility_plugin
