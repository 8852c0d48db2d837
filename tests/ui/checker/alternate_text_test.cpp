// Setting alternate texts from the ribbon and as a step of an action sequence.
#include "common/drawing/highlights.h"
#include "tests/support/outlined_pdf.h"
#include "tests/ui/checker/checker.h"

namespace accessibility_plugin {
namespace {

using Kivra::Person;
using Text = QN_ActionDict::Text;

// Starts each test with a document of figures. Tests that need another structure open their own
// over it.
class SetAlternateText : public test::Checker {
 protected:
  SetAlternateText() { Open(test::Figures()); }

  /// Of the saved figures, in their order.
  std::string Texts() {
    // qpdf reads the file on disk, so changes have to be saved first. The sed command prints just
    // the text of each /Alt entry, one a line; a figure without one adds no line.
    document_->Save();
    return test::Output("qpdf --json " + document_->Path() + " | sed -n 's/.*\"\\/Alt\": \"u:\\(.*\\)\".*/\\1/p'");
  }

  // Has no parameters at first; the tests put in the default text that they need.
  host::ActionStep step_{"Edit_Alt_Text", {}};
};

// Makes the same entries twice, leaving by Cancel and then by OK. The check at the top of the
// second round is what proves that Cancel changed nothing.
TEST_F(SetAlternateText, GoesThroughAllFigures) {
  editor_.Expect(u"will look for all figures", Kivra::kAnswerCancel, true);
  editor_.Press("Accessibility_AText_AText");

  for (const char16_t* button : {u"buttonBox:Cancel", u"buttonBox:OK"}) {
    EXPECT_FALSE(document_->IsChanged());
    editor_.Script().Then([&](Person& person) {
      const auto isEnabled = [&](const char16_t* name) {
        return person.GetDialog().GetElementByName(name)->IsEnabled();
      };
      // There is nothing before the first figure to go back to.
      EXPECT_FALSE(isEnabled(u"pushButton_Pre"));
      person.Type(u"textEdit_Atext", u"Logo");
      person.Click(u"pushButton_Next");
      // The highlight has to move along with the figure shown; this is the place of the second
      // one.
      EXPECT_EQ(GetHighlights(document_).at(0).at(0).top, 120);
      person.Type(u"textEdit_Atext", u"Chart");
      person.Click(u"pushButton_Next");
      EXPECT_TRUE(GetHighlights(document_).empty()) << "the third has no place";
      person.Click(u"checkBox_Decorate");
      // The third figure is the last, so there is no next one, and a decoration takes no text.
      EXPECT_FALSE(isEnabled(u"pushButton_Next") || isEnabled(u"textEdit_Atext"));
      person.Click(button);
    });
    editor_.Press("Accessibility_AText_AText");
  }
  // The third figure became a decoration and so adds no line.
  EXPECT_EQ(Texts(), "Logo\nChart\n");
  // All figures of one visit to the dialog are undone in a single step.
  EXPECT_EQ(document_->Undo().CountUndo(), 1);
}

// Compares outlines of the structure before and after the first figure offered becomes a
// decoration. A paragraph left empty goes as well, while an emptied table cell stays, so that its
// row keeps its columns. A link annotation outlives the figure: in the last case it had no Link
// element of its own and gets one.
TEST_F(SetAlternateText, NobodyReadsADecoration) {
  const struct {
    const char* before;
    const char* after;
  } cases[] = {
      {"P(a) Figure{/Alt (Logo)}(b c)", "P(a)"},
      {"P(a) P(Figure(b))", "P(a)"},
      {"Figure(P(a) Figure(b))", ""},
      {"Figure(Figure{/Alt (Logo)}(a) _ Figure{/Alt (Map)}(b))", "Figure(_ Figure(b))"},
      {"Table(TR(TD(Figure(a)) TD(b)))", "Table(TR(TD() TD(b)))"},
      // People use the link all the same.
      {"Figure(a Link(@Link b))", "Link(@)"},
      {"P(a) Figure(@Link b)", "P(a) Link(@)"},
  };
  editor_.Expect(u"will look for all figures", Kivra::kAnswerOK, true);
  for (const auto& [before, after] : cases) {
    Open(test::OutlinedPdf(before));
    // Kept to compare with the structure after undo.
    const std::string original = Saved("pdfinfo -struct-text");
    editor_.Script().Then([](Person& person) {
      person.Click(u"checkBox_Decorate");
      person.Click(u"buttonBox:OK");
    });
    editor_.Press("Accessibility_AText_AText");
    EXPECT_EQ(test::ToOutline(Saved("pdfinfo -struct-text")), after);
    // `sh -c` hands the file's path to the command as `$0`. The --qdf form is uncompressed, so the
    // artifact mark can be found as plain text in the page content.
    EXPECT_HAS(Saved("sh -c 'qpdf --qdf $0 -'"), "/Artifact");
    EXPECT_EQ(document_->Undo().CountUndo(), 1);
    document_->Undo().Undo();
    EXPECT_EQ(Saved("pdfinfo -struct-text"), original);
  }
}

// The box is looked up once and followed across figures: disabled for the stamp, with the reason
// in its own text, and enabled again for the ordinary figure after it.
TEST_F(SetAlternateText, TakesNoStampForDecoration) {
  Open(test::OutlinedPdf("Figure(@Stamp) Figure(a)"));
  editor_.Expect(u"will look for all figures", Kivra::kAnswerOK, true);
  editor_.Script().Then([](Person& person) {
    const auto& box = *person.GetDialog().GetElementByName(u"checkBox_Decorate");
    EXPECT_FALSE(box.IsEnabled());
    EXPECT_HAS(text::ToUtf8(person.Read(u"checkBox_Decorate")), "not for a comment or a stamp");
    person.Click(u"pushButton_Next");
    EXPECT_TRUE(box.IsEnabled());
    person.Click(u"buttonBox:Cancel");
  });
  editor_.Press("Accessibility_AText_AText");
}

// Both pages paint the same form, /Logo, and the tagged content lies inside that form. The single
// Figure element therefore shows on two pages, although its reference names only the first.
TEST_F(SetAlternateText, SaysThatAFigureOfSeveralPagesStays) {
  // Used for objects 3 and 4, which also share the content stream 5.
  const std::string page =
      "<< /Type /Page /Parent 2 0 R /Contents 5 0 R /MediaBox [0 0 99 99] /Resources << /XObject << /Logo 6 0 R >> >> "
      ">>";
  Open(test::Pdf({"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 7 0 R /MarkInfo << /Marked true >> >>",
                  "<< /Type /Pages /Kids [3 0 R 4 0 R] /Count 2 >>", page, page, test::Stream("/Logo Do"),
                  test::Stream("/Figure << /MCID 0 >> BDC 0 0 9 9 re f EMC",
                               "/Type /XObject /Subtype /Form /BBox [0 0 9 9] /StructParents 0"),
                  "<< /Type /StructTreeRoot /K 8 0 R /ParentTree << /Nums [0 [8 0 R]] >> >>",
                  "<< /S /Figure /P 7 0 R /K << /Type /MCR /Pg 3 0 R /Stm 6 0 R /MCID 0 >> >>"}));
  editor_.Expect(u"will look for all figures", Kivra::kAnswerOK, true);
  editor_.Script().Then([](Person& person) {
    person.Click(u"checkBox_Decorate");
    person.Click(u"buttonBox:OK");
  });
  // The message takes the place of the change, and the Figure must still be in the structure
  // afterwards.
  editor_.Expect(u"Page 1 shows tagged content at several places");
  editor_.Press("Accessibility_AText_AText");
  EXPECT_HAS(Saved("pdfinfo -struct"), "Figure");
}

// The first figure gets "Map", and Next offers "Picture" for the second. Going back must not offer
// the default again over "Map". The third is never shown, so it has no text after OK.
TEST_F(SetAlternateText, OffersTheTextOfAStepOnceForEachFigure) {
  step_.Parameters().values["DefaultAltText"] = Text{u"Picture"};
  editor_.Expect(u"will look for all figures", Kivra::kAnswerOK, true);
  editor_.Script().Then([](Person& person) {
    person.Type(u"textEdit_Atext", u"Map");
    person.Click(u"pushButton_Next");
    person.Click(u"pushButton_Pre");
    person.Click(u"buttonBox:OK");
  });
  EXPECT_EQ(editor_.Run(step_), kActionDone);
  EXPECT_EQ(Texts(), "Map\nPicture\n");

  // With nobody to ask the rest gets the default.
  step_.Parameters().values["DefaultAltText"] = 2024;
  // Only the third figure still lacks a text, so it alone gets the default; the number is written
  // as the text "2024". After that no figure is left, which counts as done and not as a failure.
  EXPECT_EQ(editor_.Run(step_, false), kActionDone);
  EXPECT_EQ(Texts(), "Map\nPicture\n2024\n");
  editor_.Expect(u"found no figure");
  EXPECT_EQ(editor_.Run(step_), kActionDone);
}

// Two separate reasons to fail: a locked document, which must stay unchanged, and one without
// tags, where the user is told why.
TEST_F(SetAlternateText, NeedsTagsAndADocumentThatMayBeEdited) {
  step_.Parameters().values["DefaultAltText"] = Text{u"Picture"};
  document_->editLocked = true;
  EXPECT_EQ(editor_.Run(step_, false), kActionFailed);
  EXPECT_FALSE(document_->IsChanged());

  editor_.Open(folder_.Write("untagged.pdf", test::TextPages(1)));
  editor_.Expect(u"will look for all figures");
  editor_.Expect(u"non-tagged PDF");
  EXPECT_EQ(editor_.Run(step_), kActionFailed);
}

TEST_F(SetAlternateText, HasItsDefaultTextEditedAndWarnsOfAnEmptyOne) {
  step_.Parameters().values["DefaultAltText"] = Text{u"Picture"};
  editor_.Script().Then([&](Person& person) {
    EXPECT_EQ(person.Read(u"plainTextEdit_text"), u"Picture");
    person.Type(u"plainTextEdit_text", u"");
    // Answering the warning with Cancel keeps the dialog open, which is why OK is clicked twice.
    // The second click accepts the empty text without another warning being expected.
    editor_.Expect(u"text is empty", Kivra::kAnswerCancel, true);
    person.Click(u"pBt_OK");
    person.Click(u"pBt_OK");
  });
  editor_.Application().actions.Edit(step_, nullptr);
  EXPECT_EQ(step_.Parameters().Get<Text>("DefaultAltText")->text, u"");
}

// Closes the document at a different step in each run; the command has to end cleanly every time.
TEST_F(SetAlternateText, EndsWhenTheDocumentClosesAtAnyStep) {
  document_->Close();
  const int steps = editor_.CloseAtEveryStep(folder_.Path("a.pdf"), [&] {
    editor_.Expect(u"will look for all figures");
    for (const char16_t* button : {u"pushButton_Next", u"buttonBox:OK"})
      editor_.Script().Then([button](Person& person) { person.Click(button); });
    editor_.Press("Accessibility_AText_AText");
  });
  // The question, the click on Next and the click on OK. The two clicks are scripted separately so
  // that each is a step of its own.
  EXPECT_EQ(steps, 3);
}

}  // namespace
}  // namespace accessibility_plugin
