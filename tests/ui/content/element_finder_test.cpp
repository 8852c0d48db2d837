// The element finder, opened from the Content panel, to the saved file.
#include "ui/content/element_finder.h"

#include "common/drawing/page_views.h"
#include "core/application.h"
#include "platform/interface/application.h"
#include "platform/interface/geometry.h"
#include "platform/text/text.h"
#include "platform/windows/desktop.h"
#include "platform/windows/gdi.h"
#include "tests/support/panel_user.h"
#include "tests/ui/content/content_test.h"

namespace accessibility_plugin {
namespace {

// Drives a search dialog through a document and checks the matches, their outline and the tags in
// the saved file. A search begins at the page in view, Find Next moves one step at a time, and the
// current matches are read from the application, not from the dialog. Tagging a match asks for the
// type in a second dialog and then goes on to the next match by itself, so the tests queue both
// the type and the closing message before they click. The later tests change the document, the
// selection or the tool during a search.
constexpr char16_t kFinder[] = u"dlg_elementfinder";
constexpr char16_t kFindNext[] = u"pushButtonFindNext";
constexpr char16_t kTagElement[] = u"pushButtonTagElement";

class ElementFinder : public test::ContentTest {
 protected:
  Kivra::Person Finder() { return editor_.At(kFinder); }
  void Begin(const std::u16string& kind, int page) {
    document_->View().TurnTo(page);
    Choose(u"Find...");
    Finder().Pick(u"comboBoxFind", kind);
  }
  bool IsEnabled(const char16_t* button) { return Finder().GetDialog().GetElementByName(button)->IsEnabled(); }
  std::vector<lumarch::FindInfo> Matches() { return theApp.GetElementFinder()->GetMatches(); }

  /// Presses Find Next until the search ends. For each step the label, the page number and a star for each match.
  std::string FindAll() {
    // Queued first, since the last click brings the message up. It quotes the file name, so a test
    // that opens another document and searches to the end has to set name_.
    editor_.Expect(u"The search has reached the end of \"" + text::FromUtf8(name_) + u'"');
    std::string found;
    for (Finder().Click(kFindNext); !Matches().empty(); Finder().Click(kFindNext)) {
      found += text::ToUtf8(Finder().Read(u"labelElementType")) + ' ' + std::to_string(Matches()[0].pageIndex + 1) +
               std::string(Matches().size(), '*') + ' ';
    }
    return found;
  }
  void ThenNameTag(const std::u16string& type) {
    // Takes a copy of the type, because the lambda runs later, when the tag dialog opens.
    editor_.Script().Then([type](Kivra::Person& person) {
      person.Pick(u"comboBoxType", type);
      person.Click(u"buttonBox:OK");
    });
  }

  std::string name_ = "report.pdf";
};

TEST_F(ElementFinder, GoesOnceThroughTheDocument) {
  Begin(u"Artifacts", 1);
  EXPECT_EQ(FindAll(), "Container 2* ");
  EXPECT_FALSE(IsEnabled(kFindNext) || IsEnabled(kTagElement));
  EXPECT_EQ(Finder().Read(u"labelElementType"), u"None");
  Finder().Click(u"radioButtonSearchDocument");
  // From page 2 the search goes on to page 3 and wraps round to page 1, so no artifact is missed
  // or met twice.
  EXPECT_EQ(FindAll(), "Container 2* Container 3** Container 1* ");
  EXPECT_FALSE(IsEnabled(kFindNext));

  Begin(u"Artifacts", 1);
  Finder().Click(kFindNext);
  Finder().Click(u"radioButtonSearchDocument");
  EXPECT_EQ(FindAll(), "Container 3** Container 1* ") << "it goes on from where it stands";

  Begin(u"Artifacts", 0);
  Finder().Click(kFindNext);
  document_->View().TurnTo(1);
  EXPECT_EQ(FindAll(), "Container 2* ") << "it searches the page that is shown";
}

TEST_F(ElementFinder, IsHiddenWhileTheEditorIsInTheBackground) {
  const auto leaveAndReturn = [&] {
    editor_.Application().SetInFront(false);
    EXPECT_FALSE(editor_.IsShown(kFinder));
    editor_.Application().SetInFront(true);
  };
  Begin(u"Artifacts", 1);
  Finder().Click(kFindNext);
  leaveAndReturn();
  EXPECT_EQ(FindAll(), "Container 2* ") << "the search begins anew";
  Finder().Close();
  leaveAndReturn();
  EXPECT_FALSE(editor_.IsShown(kFinder));
}

TEST_F(ElementFinder, KnowsEveryKind) {
  const auto annotation = [](const std::string& entries) { return "<< /Rect [0 0 9 9] " + entries + " >>"; };
  const std::string box = "0 0 9 9 re f ";
  document_ = editor_.Open(folder_.Write(
      name_ = "kinds.pdf",
      test::Pdf({
          "<< /Type /Catalog /Pages 2 0 R >>",
          "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 99 99] >>",
          "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /Annots [7 0 R 8 0 R 9 0 R 10 0 R 11 0 R] /Resources << "
          "/XObject << "
          "/X 5 0 R >> /Shading << /S << /ShadingType 2 /ColorSpace /DeviceGray /Coords [0 0 1 1] /Function << "
          "/FunctionType 2 /Domain [0 1] /N 1 >> >> >> >> >>",
          test::Stream("/Artifact BMC EMC /S sh /Artifact BMC " + box +
                       "EMC /Artifact BMC /X Do EMC /P << /MCID 0 >> BDC /X Do EMC BI /W 1 /H 1 /CS /G /BPC 8 ID x EI"),
          test::Stream("/Artifact BMC " + box + box + "EMC /Suspect << /MCID 1 >> BDC " + box + "EMC",
                       "/Subtype /Form /BBox [0 0 9 9]"),
          "<< /T <FEFF00FC> /Parent 6 0 R >>",
          annotation("/Subtype /Text"),
          annotation("/Subtype /Popup"),
          annotation("/Subtype /Link"),
          annotation("/Subtype /Widget /T (x) /Parent 6 0 R"),
          annotation("/Subtype /Odd"),
      })));
  // The form X is drawn twice, so its single suspect path is found twice. The two stars belong to
  // the artifact inside it, which holds two boxes. The popup is left out of the annotations, and
  // the form field is listed under its full name, the parent's part first.
  const std::pair<const char16_t*, const char*> cases[] = {
      {u"Artifacts", "Container 1* Container 1* Container 1** "},
      {u"Unmarked Comments", "Text 1* "},
      {u"Unmarked Links", "Link 1* "},
      {u"Unmarked Annotations", "Text 1* Link 1* ü.x 1* Odd 1* "},
      {u"Unmarked Content", "Path 1* Form XObject 1* Path 1* Path 1* Image 1* "},
      {u"OCR Suspects", "Path 1* Path 1* "},
  };
  for (const auto& [kind, found] : cases) {
    Begin(kind, 0);
    EXPECT_EQ(FindAll(), found);
  }
  Begin(u"Artifacts", 0);
  Finder().Click(kFindNext);
  EXPECT_FALSE(IsEnabled(kTagElement)) << "there is no structure";
}

TEST_F(ElementFinder, OutlinesAndTagsTextInNestedForms) {
  QN_DocView& view = document_->View();
  view.Resize(400, 200);
  Begin(u"Unmarked Content", 2);
  // Two lines, the outer form, the inner form, the text.
  for (int i = 0; i < 5; ++i) Finder().Click(kFindNext);
  EXPECT_EQ(Finder().Read(u"labelElementType"), u"Text");
  // The text starts at 20, 100 in the inner form. That gives 60, 160 in the outer one (times 1.5,
  // plus 30 and 10) and 220, 370 on the page (times 2, plus 100 and 50). pdftotext serves as an
  // independent measure of the place.
  FloatRect word;
  ASSERT_EQ(std::sscanf(Saved("pdftotext -bbox -f 3 % - | grep Deep").c_str(),
                        R"( <word xMin="%f" yMin="%f" xMax="%f" yMax="%f")", &word.left, &word.top, &word.right,
                        &word.bottom),
            4);
  const FloatRect found = Matches()[0].rect;
  EXPECT_NEAR(found.left, word.left, 3);
  EXPECT_NEAR(found.right, word.right, 3);
  // pdftotext measures down from the top of the page and the match up from its bottom, hence the
  // 800, the height of the page.
  EXPECT_NEAR(found.top, 800 - word.top, 8);
  EXPECT_NEAR(found.bottom, 800 - word.bottom, 8);

  const HDC screen = CreateCompatibleDC(nullptr);
  const HBITMAP bitmap = CreateCompatibleBitmap(screen, 400, 200);
  SelectObject(screen, bitmap);
  view.PaintOverlays(screen);
  const IntRect place = ToDeviceRect(view.PageView(2), found);
  EXPECT_EQ(windows::PixelAt(screen, place.left + 20, place.bottom), 0xBC4EFFu);
  // The context goes first, since GDI doesn't delete a bitmap that is still selected into one.
  DeleteDC(screen);
  DeleteObject(bitmap);

  ThenNameTag(u"Quote");
  editor_.Expect(u"reached the end");
  Finder().Click(kTagElement);
  EXPECT_EQ(Saved("qpdf --qdf % - | grep -a -B3 Deep | grep -ac MCID"), "1\n");
  // A mark inside a form needs its stream named in the structure, since MCIDs are unique only
  // within one content stream.
  EXPECT_HAS(SavedObjects(), "/Stm ");
  EXPECT_HAS(SavedStructure(), "Quote");
}

TEST_F(ElementFinder, TagsOneMatchAfterTheOther) {
  Begin(u"Unmarked Links", 0);
  Finder().Click(kFindNext);
  EXPECT_EQ(Matches().at(0).rect.top, 690);
  // Cancelling must leave the match in place, as the next click tags that same link. No end of the
  // search is expected here.
  editor_.Script().Then([](Kivra::Person& person) { person.Click(u"buttonBox:Cancel"); });
  Finder().Click(kTagElement);
  ThenNameTag(u"Link");
  editor_.Expect(u"reached the end");
  Finder().Click(kTagElement);
  Begin(u"Unmarked Links", 0);
  EXPECT_EQ(FindAll(), "");

  Begin(u"Unmarked Content", 0);
  Finder().Click(u"radioButtonSearchDocument");
  Finder().Click(kFindNext);
  editor_.Expect(u"reached the end");
  int tagged = 0;
  for (; IsEnabled(kTagElement) && tagged < 10; ++tagged) {
    ThenNameTag(u"Span");
    Finder().Click(kTagElement);
    // The closing message comes only after the last match. In the rounds before, it is left over
    // and has to be dropped, or it would stand ahead of the next type.
    editor_.Script().ForgetLeft();
    editor_.Expect(u"reached the end");
  }
  editor_.Script().ForgetLeft();
  // One text on page 1, an image and a text on page 2, and two lines and the outer form on page 3.
  // The inner form and its text would make 8.
  EXPECT_EQ(tagged, 6) << "what is in a form is tagged with it";
  Begin(u"Unmarked Content", 0);
  Finder().Click(u"radioButtonSearchDocument");
  EXPECT_EQ(FindAll(), "");
  EXPECT_EQ(FindWrongRow(), "");
}

TEST_F(ElementFinder, MissesNothingBehindAMatchThatWasDeleted) {
  // With highlights, another selection would end the search.
  Choose(u"Highlight Content");
  Begin(u"Unmarked Content", 1);
  Finder().Click(kFindNext);
  Select({kImage});
  Panel().Press(Kivra::kKeyDelete);
  // The deleted image was the match the search stood on. The text further down the page must still
  // be found.
  EXPECT_EQ(FindAll(), "Text 2* ");
}

TEST_F(ElementFinder, TagsNothingThatAnEditHasMadeSomethingElse) {
  Choose(u"Highlight Content");
  Begin(u"Artifacts", 0);
  Finder().Click(kFindNext);
  Select({{u"Page 1", u"Page 1"}});
  Choose(u"Remove Artifact");
  EXPECT_TRUE(Matches().empty()) << "other panels don't tag it either";
  editor_.Expect(u"reached the end");
  Finder().Click(kTagElement);
  // Only the removal of the artifact is on the undo list: the click on the tag button moved on
  // without tagging.
  EXPECT_EQ(document_->Undo().CountUndo(), 1);

  Begin(u"Unmarked Content", 2);
  while (Finder().Read(u"labelElementType") != u"Text") Finder().Click(kFindNext);
  Select({{u"Page 3", u"Form"}});
  Panel().Press(Kivra::kKeyDelete);
  EXPECT_TRUE(Matches().empty()) << "the form around it is gone";

  Begin(u"Unmarked Annotations", 0);
  Finder().Click(u"radioButtonSearchDocument");
  Finder().Click(kFindNext);
  const lumarch::FindInfo match = Matches().at(0);
  QN_Page* page = document_->Page(match.pageIndex);
  document_->RemoveAnnotation(*page->Annotation(std::get<lumarch::FindAnnot>(match.element).annotDict));
  EXPECT_TRUE(Matches().empty()) << "the annotation is gone";
}

TEST_F(ElementFinder, GivesWayToSeveralSelectedTags) {
  test::PanelUser tags(editor_, "ShowHideTags");
  // With highlights, another selection would end the search.
  tags.Choose(tags.Row({u"Tags"}), u"Highlight Content");
  theApp.ShowElementFinder();
  Finder().Click(kFindNext);
  tags.Click(tags.Row({u"Tags", u"<P>"}));
  EXPECT_FALSE(Matches().empty());
  // One selected tag leaves the match alone, a second one added with Control clears it.
  tags.Click(tags.Row({u"Tags", u"<Note>"}), Kivra::kModifierControl);
  EXPECT_TRUE(Matches().empty());
}

TEST_F(ElementFinder, TagsIntoTheStructureThatAnUndoHasBroughtBack) {
  editor_.Expect(u"replaces all of them", Kivra::kAnswerYes);
  editor_.Press("Accessibility_AutoTag_AutoDoc");
  editor_.ShowPanel("ShowHideTags");
  Begin(u"Artifacts", 2);
  Finder().Click(kFindNext);
  ASSERT_FALSE(Matches().empty());
  document_->Undo().Undo();
  EXPECT_TRUE(Matches().empty());

  Begin(u"Unmarked Links", 0);
  Finder().Click(kFindNext);
  ThenNameTag(u"Quote");
  editor_.Expect(u"reached the end");
  Finder().Click(kTagElement);
  // Note belongs to the structure from before the automatic tagging, Quote is new. Both in the
  // file means that the new tag went into the restored structure.
  for (const char* type : {"Note", "Quote"}) EXPECT_HAS(SavedStructure(), type);
}

TEST_F(ElementFinder, BringsTheMatchIntoViewHoweverThePageIsTurned) {
  for (const std::string angle : {"0", "90", "180", "270"}) {
    document_ = editor_.Open(
        folder_.Write(angle + ".pdf", test::Pdf({
                                          "<< /Type /Catalog /Pages 2 0 R >>",
                                          "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 2000 2000] >>",
                                          "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /Rotate " + angle + " >>",
                                          test::Stream("1000 1000 50 50 re f"),
                                      })));
    // The view is far smaller than the page of 2000 by 2000, so that the box in the middle is not
    // in view by mere chance.
    document_->View().Resize(400, 200);
    Begin(u"Unmarked Content", 0);
    Finder().Click(kFindNext);
    // The box reaches from 1000 to 1050. Five units are taken off each side, so a small cut at its
    // edge is tolerated.
    EXPECT_TRUE(FloatRectContains(document_->View().PageView(0)->VisiblePart(), {1005, 1005, 1045, 1045})) << angle;
  }
}

TEST_F(ElementFinder, EndsItsSearchWhenThePlacesLoseTheirSense) {
  const auto movePointer = [&] { editor_.MoveTo(*document_->View().PageView(0), 30, 30); };
  // Each event starts by moving the pointer over the page. With the Hand tool that alone keeps the
  // match, with the other tool it already ends the search.
  const struct {
    const char* tool;
    std::function<void()> event;
    bool keepsMatch;
  } cases[] = {
      {"Hand", movePointer, true},
      {"Hand", [&] { movePointer(), document_->View().TurnTo(1); }, false},
      {"PageEditor_SelectTool", movePointer, false},
      {"Hand", [&] { movePointer(), document_->InsertBlankPages(3, 1); }, false},
      {"Hand", [&] { movePointer(), Finder().Click(u"pushButtonClose"); }, false},
      {"Hand", [&] { movePointer(), editor_.Open(folder_.Write("other.pdf", test::ThreePages())); }, false},
  };
  for (const auto& one : cases) {
    Begin(u"Artifacts", 0);
    // Set after the finder has opened and before the search, because Find Next puts its own tool
    // in place and has to give this one back after the event.
    AppSetActiveToolByName(one.tool, 1);
    Finder().Click(kFindNext);
    EXPECT_EQ(AppGetActiveTool(), AppGetToolByName("FinderEle"));
    one.event();
    EXPECT_EQ(AppGetActiveTool(), AppGetToolByName(one.tool));
    EXPECT_EQ(!Matches().empty(), one.keepsMatch) << "case " << &one - cases;
  }
}

TEST_F(ElementFinder, TagsNothingInALockedDocumentAndOutlivesAClosedOne) {
  Begin(u"Unmarked Links", 0);
  Finder().Click(kFindNext);
  document_->editLocked = true;
  // No type is queued, because a locked document mustn't get as far as the tag dialog.
  Finder().Click(kTagElement);
  EXPECT_FALSE(document_->IsChanged());

  const int steps = editor_.CloseAtEveryStep(folder_.Write("closing.pdf", test::ThreePages()), [&] {
    theApp.ShowElementFinder();
    Finder().Pick(u"comboBoxFind", u"Unmarked Links");
    Finder().Click(kFindNext);
    ThenNameTag(u"Link");
    editor_.Expect(u"reached the end");
    Finder().Click(kTagElement);
    EXPECT_TRUE(Matches().empty());
  });
  EXPECT_EQ(steps, 2);
  EXPECT_FALSE(editor_.IsShown(kFinder));
}

}  // namespace
}  // namespace accessibility_plugin
