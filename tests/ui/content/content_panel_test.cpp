// The rows of the Content panel, its selection and its menu.
#include "common/drawing/highlights.h"
#include "common/panels/tree_item_path.h"
#include "common/preferences.h"
#include "platform/interface/application.h"
#include "platform/interface/page.h"
#include "platform/text/paths.h"
#include "platform/text/text.h"
#include "tests/support/panel_user.h"
#include "tests/support/sibling_plugins.h"
#include "tests/ui/content/content_test.h"

namespace accessibility_plugin {
namespace {

// Looks at the rows of a content tree: which pages have been read, where the selection goes, what
// the menu offers and what other parts of the editor get from it. Pages are read on demand, so
// looking up a row is itself a step that changes the state, and some tests depend on which page
// was left alone. The fixture turns the highlight boxes into text and tells read pages from unread
// ones. Commands from the menu act on the rows selected just before.
class ContentPanel : public test::ContentTest {
 protected:
  /// "page:boxes " for each page with highlights.
  std::string Highlighted() {
    std::string pages;
    for (const auto& [page, boxes] : GetHighlights(document_))
      pages += std::to_string(page) + ':' + std::to_string(boxes.size()) + ' ';
    return pages;
  }
  // Counts pages from zero and asks the content itself, so that no row has to be looked up for the
  // answer. Every page of the test document has at least three parts once it is read.
  bool IsRead(int page) { return View().GetContent()->GetRootItem()->GetChild(page)->GetChildCount() > 1; }
};

TEST_F(ContentPanel, ShowsAPageWhenItIsOpened) {
  EXPECT_EQ(Selected(), "report.pdf|");
  // Asking for a row opens the pages above it. Page 2 is never asked for and has to stay without
  // rows below it in the print.
  Row({u"Page 1", u"Annotations", u"Link"});
  Row({u"Page 3", u"Form", u"Form", u"Text", u"Deep"});
  EXPECT_EQ(Kivra::PrintTree(Tree()), R"(report.pdf
  Page 1
    Annotations
      Link
      Link
    Container <P>Hello
    Container <Artifact>Page 1
    Container <P>Foot A
  Page 2
  Page 3
    Annotations
    Container <Artifact>PathPath
    Form XObject (19)Deep
      Form XObject (20)Deep
        TextDeep
          Deep
)");
  EXPECT_EQ(GetViewItemPath(Tree(), Row({u"Page 1", u"Artifact"})), "1012");
  EXPECT_FALSE(IsRead(1));
  EXPECT_FALSE(document_->IsChanged());
}

TEST_F(ContentPanel, KeepsItsPlaceWhileTheEditorChangesThePages) {
  Select({kOneTwo});
  // The order goes from 1 2 3 to 2 1 3, then 2 blank 1 3, then 2 blank 3 1. A number in angle
  // brackets is the one the page had before, shown where it differs from the place.
  document_->MovePages(0, {1});
  document_->InsertBlankPages(1, 1);
  document_->ExchangePages(2, 3);
  document_->ReplaceContent(0, "/Span BMC 0 0 9 9 re f EMC 9 9 9 9 re f");
  EXPECT_EQ(Kivra::PrintTree(Tree()), R"(report.pdf
  Page 1<2>
    Annotations
    Container <Span>Path
    Path
  Page 2
  Page 3
  Page 4<1>
)");
  // The selection is kept by place: the first container of the page was One Two and is now the
  // Span.
  EXPECT_EQ(Selected(), "Container <Span>Path|");
  document_->DeletePages({0, 1});
  EXPECT_EQ(Kivra::PrintTree(Tree()), "report.pdf\n  Page 1<3>\n  Page 2<1>\n");
}

TEST_F(ContentPanel, FollowsAnnotationsAndAutomaticTagging) {
  const auto link = [&](const char16_t* page) { return View().GetContentItem(Row({page, u"Annotations", u"Link"})); };
  Row({u"Page 2", u"Annotations"});
  QN_Annot* annotation = PageGetAnnot(document_->Page(0), link(u"Page 1")->GetAnnotDict());
  document_->MoveAnnotation(*annotation, *document_->Page(1));
  EXPECT_EQ(FindWrongRow(), "");
  EXPECT_TRUE(link(u"Page 2"));

  editor_.Expect(u"replaces all of them", Kivra::kAnswerYes);
  editor_.Press("Accessibility_AutoTag_AutoDoc");
  Select({{u"Page 3", u"Deep"}});
  EXPECT_EQ(FindWrongRow(), "");
  document_->Undo().Undo();
  EXPECT_EQ(FindWrongRow(), "");
}

TEST_F(ContentPanel, DeletedAnnotationLosesItsTagAndKeepsItsRow) {
  const auto link = View().GetContentItem(Row({u"Page 1", u"Annotations", u"Link"}));
  ASSERT_TRUE(link->GetStructNode());
  EXPECT_TRUE(lumarch::GetContentMgr().GetDocContent(document_->Pdf(), false)->DeleteItems({link}));
  EXPECT_FALSE(link->GetStructNode());
  EXPECT_TRUE(document_->IsChanged());
  EXPECT_EQ(View().GetContentItem(Row({u"Page 1", u"Annotations", u"Link"})), link);
}

TEST_F(ContentPanel, HighlightsTheSelectionUnlessThatIsTurnedOff) {
  AppSetActiveToolByName("PageEditor_SelectTool", 0);
  Select({kOneTwo, kHello});
  EXPECT_EQ(AppGetActiveTool(), AppGetToolByName("Hand"));
  // Pages count from zero here. Hello is one text and makes one box, One and Two are separate
  // texts and make two.
  EXPECT_EQ(Highlighted(), "0:1 1:2 ");
  Select({{u"Page 3"}});
  EXPECT_EQ(Highlighted(), "2:3 ");
  EXPECT_EQ(document_->View().Current(), document_->View().PageView(2));

  Choose(u"Highlight Content");
  Select({kHello});
  EXPECT_EQ(Highlighted(), "");
  // Starts with the opposite of the expected value, so that a setting that was never stored fails
  // the test.
  int stored = 1;
  Preferences(u"Accessibility//ContentPanel").Read(u"bShowHighlight", stored);
  EXPECT_EQ(stored, 0);
  Choose(u"Highlight Content");
  EXPECT_EQ(Highlighted(), "0:1 ");
}

TEST_F(ContentPanel, FindsWhatIsSelectedElsewhere) {
  constexpr char16_t kFind[] = u"Find Content from Selection";
  editor_.Expect(u"no tag for the selected content");
  Choose(kFind);

  // Page 3 as a whole and a range on page 2. Finding them selects the rows of the texts One and
  // Deep, uses the text selection up and leaves page 1 unread.
  document_->TextSelection().wholePages = {2};
  document_->TextSelection().ranges[1] = {{0, 1}};
  Choose(kFind);
  EXPECT_EQ(Selected(), "One|Deep|");
  EXPECT_TRUE(document_->TextSelection().IsEmpty());
  EXPECT_FALSE(IsRead(0));

  document_->TextSelection().wholePages = {2};
  // The right click selects Page 1 before the command runs. The text selection must still win.
  // Only without one does the selected row count, as in the next step.
  test::PanelUser(editor_, "ShowHideAccContent").Choose(Row({u"Page 1"}), kFind);
  EXPECT_EQ(Selected(), "Deep|") << "not what the right click has selected";

  Select({{u"Page 1"}});
  Choose(kFind);
  EXPECT_EQ(Selected(), "Link|Link|Container <P>Hello|Container <Artifact>Page 1|Container <P>Foot A|");

  QPD_PageObject* image = View().GetContentItem(Row(kImage))->GetPageObject();
  document_->ObjectSelection() = {document_->View().PageView(1), {image}};
  Choose(kFind);
  EXPECT_EQ(Selected(), "Image (17): w:1 h:1|");
  document_->ObjectSelection() = {};

  Select({kFootA});
  Choose(u"Show in Tags Panel");
  Kivra::Person tags = editor_.At(u"ShowHideTags");
  EXPECT_HAS(text::ToUtf8(tags.GetTree()->GetItemText(tags.GetTree()->GetSelectedItem())), "Foot A");
  // H1 holds MCID 0 of page 2, which is the container One Two.
  tags.Click(*tags.GetTree(), Kivra::FindRow(*tags.GetTree(), {u"Tags", u"<H1>"}));
  Choose(kFind);
  EXPECT_EQ(Selected(), "Container <P>One Two|");
}

TEST_F(ContentPanel, OffersWhatAppliesToTheSelection) {
  const test::SiblingPlugins siblings(editor_.Application());
  const std::string find = "Find Content from Selection|Find...|", save = "Save Selection As...|";
  const std::string tags = "Show in Tags Panel|", highlight = "Highlight Content|";
  // Each case lists rows and the menu up to its two closing commands. With a page among the rows,
  // Cut and Delete are gone. Hello and the image lie on different pages, and Save is missing
  // there.
  const std::pair<std::vector<Path>, std::string> cases[] = {
      {{{}}, find + highlight + "Edit Document Dictionary...|"},
      {{{u"Page 1"}}, "New Container...|" + save + find + highlight + "Edit Page Dictionary...|"},
      {{{u"Page 1", u"Annotations"}}, find + highlight},
      {{{u"Page 1", u"Annotations", u"Link"}}, find + tags + highlight},
      {{kHello},
       "New Container...|Cut|Delete|" + save + find + "Create Artifact...|" + tags + highlight +
           "Edit Container Dictionary...|"},
      {{{u"Page 1", u"Artifact", u"Text"}}, "Cut|Delete|" + save + find + "Remove Artifact|" + tags + highlight},
      {{kImage}, "Cut|Delete|" + save + find + "Create Artifact...|" + tags + highlight + "Show Metadata...|"},
      {{kHello, kImage}, "Cut|Delete|" + find + "Create Artifact...|" + highlight},
      {{{u"Page 1"}, kHello}, save + find + highlight},
  };
  for (const auto& [rows, offered] : cases) {
    Select(rows);
    EXPECT_EQ(Offered(), offered + "Audit Space Usage...|Properties...|") << Selected();
  }
}

TEST_F(ContentPanel, SavesTheSelectionAsADocument) {
  Select({kHello});
  EXPECT_EQ(Offered().find("Save"), std::string::npos) << "it takes the page organiser";
  const test::SiblingPlugins siblings(editor_.Application());
  const auto save = [&](const std::string& name) {
    editor_.Script().AnswerFile(text::WindowsPath(folder_.Path(name)));
    Choose(u"Save Selection As...");
    return test::Output("pdftotext " + folder_.Path(name) + " - | tr -d '\\n'");
  };
  // The second row is a part of the first, and its text must still come out once.
  Select({kHello, {u"Page 1", u"Hello", u"Text"}});
  EXPECT_EQ(save("paragraph.pdf"), "Hello\f");
  EXPECT_TRUE(editor_.Script().GetFileRequests().back().name.ends_with(u"report_Selection.pdf"));

  Choose(u"Highlight Content");
  Select({{u"Page 3"}});
  EXPECT_EQ(save("unread.pdf"), "Deep\f") << "nobody has read that page yet";
  editor_.Expect(u"cannot complete");
  // report.pdf is a file and not a folder, so nothing can be written below it.
  save("report.pdf/page.pdf");
  EXPECT_FALSE(document_->IsChanged());
}

TEST_F(ContentPanel, HandsMetadataAndTheAuditToOtherPlugins) {
  const test::SiblingPlugins siblings(editor_.Application());
  Select({kImage});
  Choose(u"Show Metadata...");
  EXPECT_EQ(siblings.shownMetadata.size(), 1u);

  Choose(u"Audit Space Usage...");
  Choose(u"Delete");
  Choose(u"Audit Space Usage...");
  ASSERT_EQ(siblings.audits.size(), 2u);
  EXPECT_EQ(siblings.audits[0].path, u"");
  // pdfimages prints two heading lines before its list, so 2 means no image: the audit sees the
  // deletion although the document was never saved.
  EXPECT_EQ(test::Output("pdfimages -list " + folder_.Write("copy.pdf", siblings.audits[1].bytes) + " | wc -l"), "2\n");
  EXPECT_EQ(test::Read(text::RealPath(siblings.audits[1].path)), "") << "the copy is deleted";
}

TEST_F(ContentPanel, OutlivesItsDocumentAtAnyStep) {
  const test::SiblingPlugins siblings(editor_.Application());
  const std::string path = folder_.Write("closing.pdf", test::ThreePages());
  const std::pair<Path, const char16_t*> commands[] = {
      {kHello, u"New Container..."},
      {kHello, u"Create Artifact..."},
      {kHello, u"Edit Container Dictionary..."},
      {{u"Page 1"}, u"Edit Page Dictionary..."},
      {{}, u"Edit Document Dictionary..."},
      {kHello, u"Save Selection As..."},
  };
  for (const auto& command : commands) {
    const int steps = editor_.CloseAtEveryStep(path, [&] {
      Select({command.first});
      ThenConfirm();
      editor_.Script().AnswerFile(text::WindowsPath(folder_.Path("saved.pdf")));
      Choose(command.second);
      // Two answers are queued for every command, a confirmation and a file, and a command uses
      // only one of them. What is left would disturb the next run.
      editor_.Script().ForgetLeft();
    });
    EXPECT_EQ(steps, 2) << text::ToUtf8(command.second);
  }
}

}  // namespace
}  // namespace accessibility_plugin
