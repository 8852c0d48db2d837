// What the commands of the Content panel do to the saved file.
#include "tests/random/random_content_panel_edits.h"
#include "tests/random/random_content_series.h"
#include "tests/support/outlined_pdf.h"
#include "tests/ui/content/content_test.h"

namespace accessibility_plugin {
namespace {

using ContentCommands = test::ContentTest;

// Edits documents through the rows of a content tree and judges the result twice, by the tree
// itself and by what qpdf, pdfinfo or pdftotext read from the saved file. Answers to a dialog are
// queued in the script before the command that opens it, since the checks right behind the command
// expect the dialog to be over. Several tests then take one undo step and compare again, which
// shows that one command is one step. The last tests turn to damaged, locked and randomly edited
// documents.
TEST_F(ContentCommands, NewContainerEndsThePage) {
  Select({{u"Page 1"}});
  editor_.Script().Then([](Kivra::Person& person) {
    person.Pick(u"comboBoxType", u"Section");
    person.Click(u"buttonBox:OK");
  });
  Choose(u"New Container...");
  // SavedObjects squeezes line breaks and blanks to one blank, so the match can run across lines.
  // With endstream directly behind EMC, the empty container is the last thing in the page's
  // content.
  EXPECT_HAS(SavedObjects(), "/Sect BMC EMC endstream");
  EXPECT_EQ(Selected(), "Page 1|");
  EXPECT_HAS(Kivra::PrintTree(Tree()), "Foot A\n    Container <Sect>\n  Page 2");
  EXPECT_FALSE(Tree().HasChildren(Row({u"Page 1", u"<Sect>"})));

  document_->Undo().Undo();
  EXPECT_HAS_NO(SavedObjects(), "/Sect");
  EXPECT_EQ(FindWrongRow(), "");
}

TEST_F(ContentCommands, FootersOfTwoPagesBecomeArtifactsInOneStep) {
  const std::string structure = SavedStructure();
  Select({kFootA, {u"Page 2", u"Foot B"}});
  editor_.Script().Then([](Kivra::Person& person) {
    for (const char16_t* control : {u"radioButtonPagination", u"checkBoxBottom", u"checkBoxLeft", u"buttonBox:OK"})
      person.Click(control);
  });
  Choose(u"Create Artifact...");
  EXPECT_EQ(Selected(), "Container <Artifact>Foot A|");
  // Counts lines and wants the five names in this order on one line, so one line for each footer
  // makes 2. The plain artifacts of the pages carry no Attached entry and don't count.
  EXPECT_EQ(Saved("qpdf --qdf % - | grep -ac 'Artifact.*Attached.*Left.*Bottom.*Pagination'"), "2\n");
  // Both footers had MCID 1, each on its own page, and each was the only content of its Note. So
  // the marks and the Note elements have to go together.
  EXPECT_HAS_NO(SavedObjects(), "/MCID 1");
  EXPECT_HAS_NO(SavedStructure(), "Note");
  document_->Undo().Undo();
  EXPECT_EQ(SavedStructure(), structure);

  Select({{u"Page 1", u"Artifact"}});
  Choose(u"Remove Artifact");
  EXPECT_EQ(Selected(), "Page 1|");
  EXPECT_HAS(Kivra::PrintTree(Tree()), "Hello\n    TextPage 1\n    Container <P>Foot A");
}

TEST_F(ContentCommands, DeletesAContainerWithTheRowsBelowIt) {
  const std::string structure = SavedStructure();
  const Kivra::TreeItem last = Row({u"Page 2", u"One Two", u"Text", u"Two"});
  Select({kOneTwo});
  Panel().Click(Tree(), last, Kivra::kModifierShift);
  Panel().Press(Kivra::kKeyDelete);
  EXPECT_EQ(Selected(), "Image (17): w:1 h:1|");
  EXPECT_HAS_NO(SavedStructure(), "H1");
  EXPECT_EQ(Saved("qpdf --qdf % - | grep -ac 'MCID 0'"), "1\n");
  document_->Undo().Undo();
  EXPECT_EQ(SavedStructure(), structure);

  Select({{u"Page 1", u"Hello", u"Text", u"Hello"}});
  Panel().Press(Kivra::kKeyDelete);
  EXPECT_EQ(Selected(), "Container <P>|") << "the group has gone with its only text";
  Select({{u"Page 1"}, kFootA});
  Panel().Press(Kivra::kKeyDelete);
  View().ClearSelection();
  Panel().Press(Kivra::kKeyDelete);
  // Only the deletion of Hello is on the list. A selection that includes a page deletes nothing,
  // not even the footer selected with it, and neither does an empty selection.
  EXPECT_EQ(document_->Undo().CountUndo(), 1);
}

TEST_F(ContentCommands, ElementsGoWithTheLastOfTheirContent) {
  const std::string title = "Sect(H1(NonStruct(Title) Span()) P()) ", link = "H2(Link(@ Loans)) ";
  const std::string table = "Table(TR(TD(P(a)) TD(b)))";
  const struct {
    std::u16string row;
    // The outline expected once the row is gone. Taking out Title removes NonStruct and H1,
    // although an empty Span was still in H1, but Sect stays with its empty P. In the table the P
    // goes and its TD stays, empty.
    std::string left;
  } cases[] = {
      {u"Title", "Sect(P()) " + link + table},
      {u"Loans", title + table},
      {u"<P>a", title + link + "Table(TR(TD() TD(b)))"},
  };
  document_ = editor_.Open(folder_.Write("outline.pdf", test::OutlinedPdf(title + "H2(Link(@Link Loans)) " + table)));
  const auto structure = [&] { return test::ToOutline(Saved("pdfinfo -struct-text %")); };
  for (const auto& [row, left] : cases) {
    for (const bool isArtifact : {false, true}) {
      Select({{u"Page 1", row}});
      if (isArtifact) ThenConfirm();
      Choose(isArtifact ? u"Create Artifact..." : u"Delete");
      EXPECT_EQ(structure(), left);
      document_->Undo().Undo();
      EXPECT_EQ(structure(), title + link + table);
    }
  }
}

TEST_F(ContentCommands, MovesWhatWasCutAndIsStillThere) {
  Select({{u"Page 1"}});
  ThenConfirm();
  Choose(u"New Container...");
  // The new container is the fourth on the page. It is cut together with Hello, and the undo below
  // takes it away again, so one of the two cut items no longer exists when pasting.
  Select({{u"Page 1", u"Container#4"}, kHello});
  const int plainIcon = Tree().GetItemImage(Row(kHello));
  Panel().Press(Kivra::kKeyX, Kivra::kModifierControl);
  document_->Undo().Undo();
  EXPECT_NE(Tree().GetItemImage(Row(kHello)), plainIcon);
  Select({kFootA});
  Panel().Press(Kivra::kKeyV, Kivra::kModifierControl);
  EXPECT_EQ(Saved("pdftotext -raw -l 1 % -"), "Page 1\nFoot A\nHello\n\f");
  EXPECT_EQ(Tree().GetItemImage(Row(kHello)), plainIcon);
  EXPECT_HAS_NO(Offered(), "Paste");

  Select({{u"Page 1"}});
  // X without Control cuts too. The page stays cut through the drags below, which move the
  // selected image and not the page.
  Panel().Press(Kivra::kKeyX);
  Select({kImage});
  EXPECT_FALSE(Tree().Drag(Row({u"Page 2", u"One Two", u"Text", u"One"}), false));
  EXPECT_TRUE(Tree().Drag(Row(kOneTwo), false));
  EXPECT_TRUE(Row({u"Page 2", u"Container <P>Image (17): w:1 h:1One Two"}));
  Select({{u"Page 3"}});
  Choose(u"Paste");
  EXPECT_HAS(Saved("pdftotext -f 3 % -"), "Hello");
  EXPECT_TRUE(Row({u"Page 3<1>"}));
}

TEST_F(ContentCommands, NameThePageThatCannotBeWritten) {
  // The second content stream claims to be compressed but holds plain words, so it can't be
  // decoded. The rows come from the first stream and give the commands something to act on.
  const QN_Document* damaged = editor_.Open(folder_.Write(
      "damaged.pdf", test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Kids [3 0 R] /Count 1 >>",
                                "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 99 99] /Contents [4 0 R 5 0 R] >>",
                                test::Stream("/P BMC 0 0 9 9 re f EMC /Artifact BMC 9 9 9 9 re f EMC"),
                                test::Stream("no data", "/Filter /FlateDecode")})));
  const struct {
    std::u16string row, command;
    bool asks;
  } cases[] = {{u"<P>", u"Delete", false},
               {u"<P>", u"New Container...", true},
               {u"<P>", u"Create Artifact...", true},
               {u"<Artifact>", u"Remove Artifact", false}};
  for (const auto& [row, command, asks] : cases) {
    Select({{u"Page 1", row}});
    if (asks) ThenConfirm();
    // Leaves out the first letter, so that the message may write page with a capital or not.
    editor_.Expect(u"age 1");
    Choose(command);
    EXPECT_EQ(editor_.Script().CountLeft(), 0);
  }
  EXPECT_FALSE(damaged->IsChanged());
}

TEST_F(ContentCommands, ChangeNothingWithoutPermission) {
  const auto tryEverything = [&](const QN_Document* document) {
    Select({kHello});
    for (const Kivra::Key key : {Kivra::kKeyX, Kivra::kKeyDelete}) Panel().Press(key);
    EXPECT_FALSE(Tree().Drag(Row(kFootA), true));
    Select({kFootA});
    Panel().Press(Kivra::kKeyV, Kivra::kModifierControl);
    const std::string offered = "Show in Tags Panel|View Container Dictionary...|Audit Space Usage...|Properties...|";
    EXPECT_EQ(Offered(), offered);
    View().ClearSelection();
    EXPECT_EQ(Offered(), offered);
    editor_.Script().Then([](Kivra::Person& person) {
      EXPECT_FALSE(person.GetDialog().GetElementByName(u"pushButtonNewItem")->IsEnabled());
      person.Close();
    });
    Choose(u"View Container Dictionary...");
    EXPECT_FALSE(document->IsChanged());
  };
  // Cut before the lock is set, so that Control+V in the lambda has something it could paste and
  // has to refuse.
  Select({kHello});
  Choose(u"Cut");
  document_->modifyLocked = true;
  tryEverything(document_);

  const std::string path = folder_.Path("protected.pdf");
  test::Output("qpdf --encrypt '' owner 256 --modify=none -- " + document_->Path() + " " + path);
  tryEverything(editor_.Open(path));
}

TEST_F(ContentCommands, RowsFollowRandomEdits) {
  for (unsigned seed = 1; seed <= 3; ++seed) {
    test::RandomContentPanelEdits edits(editor_, *editor_.Open(folder_.Write(std::to_string(seed), test::ThreePages())),
                                        seed);
    EXPECT_EQ(edits.Run(50), std::vector<std::string>()) << "seed " << seed;
    EXPECT_EQ(test::RandomContentSeries(editor_, seed).Run({document_, editor_.Application().ActiveDocument()}, 150),
              "");
  }
}

}  // namespace
}  // namespace accessibility_plugin
