// Editing the structure in the Tags panel.
#include "platform/interface/accessibility_rules.h"
#include "platform/interface/struct_node.h"
#include "platform/text/text.h"
#include "tests/support/content_panel_user.h"
#include "tests/support/other_plugin.h"
#include "tests/support/outlined_pdf.h"
#include "tests/ui/tags/tags_test.h"

namespace test {
namespace {

using namespace accessibility_plugin;
using Kivra::kModifierControl;
using Kivra::TreeItem;
using TagEdits = TagsTest;

// Drives the Tags panel through clicks, keys, menus, label edits and drags, then compares the
// resulting structure with one written as a short outline. Structure() and the rows show the state
// in memory, while Saved() passes the written file through qpdf or pdfinfo, so both sides of an
// edit get checked. Several tests then undo their edits and expect FindStaleTagRows to return an
// empty string, which means the rows still match the document. Answers to dialogs and messages are
// queued with Script(), Expect() or AnswerNewTag before the action that opens them. In an outline
// such as H1(0 1@2), a number is a piece of content and @2 puts it on the second page.
constexpr char16_t kCreateTag[] = u"Create Tag from Selection";

bool Has(const std::string& text, const std::string& part) { return text.find(part) != std::string::npos; }

// A type is taken over only where it differs from the one the label showed. The role map turns
// MyPara into P, so the row shows P: typing P again keeps MyPara, while typing H1 replaces it.
TEST_F(TagEdits, RenameWhatWasChangedInTheLabel) {
  // 128 characters are the longest type that is accepted. With one more x, both type and title
  // stay as they were.
  const std::u16string longest(128, u'x');
  // The type and title here are those of the element afterwards, not those the row shows. The
  // first closing bracket ends the type, so a later one, as in "a > b", stays in the title. Text
  // in front of the opening bracket makes the whole input the title, though the type is still
  // taken from it. 255 characters pass as a title alone, but the same title behind H1 in brackets,
  // 260 in all, changes nothing.
  const struct {
    std::u16string typed, type, title;
  } cases[] = {
      {u"<P> Start", u"MyPara", u"Start"},
      {u"<H1> Intro", u"H1", u"Intro"},
      {u"<H1>  Start ", u"H1", u"Start"},
      {u"< H1 > Intro", u"H1", u"Intro"},
      {u"Start", u"MyPara", u"Start"},
      {u"", u"MyPara", u""},
      {u"<> Start", u"MyPara", u"Start"},
      {u"<P> a > b", u"MyPara", u"a > b"},
      {u"See <H2> here", u"H2", u"See <H2> here"},
      {u"H1> Start", u"MyPara", u"Intro"},
      {u"<" + longest + u"> Intro", longest, u"Intro"},
      {u"<" + longest + u"x> Start", u"MyPara", u"Intro"},
      {u"<H1> " + std::u16string(255, u'x'), u"MyPara", u"Intro"},
      {std::u16string(255, u'x'), u"MyPara", std::u16string(255, u'x')},
  };
  Open(WithHeading("/RoleMap << /MyPara /P >>", "/S /MyPara /T (Intro)"));
  const TreeItem row = Row({u"<P> Intro"});
  const TagNode node = View().GetItemNode(row);
  // Queued once for the whole table, for the type of 129 characters.
  editor_.Expect(u"1 to 128 characters");
  for (const auto& one : cases) {
    SCOPED_TRACE(text::ToUtf8(one.typed));
    // Rename returns true even for input that changes nothing. False is kept for rows that cannot
    // be renamed at all, such as the root and the content rows tried below.
    EXPECT_TRUE(tags_->Rename(row, one.typed));
    EXPECT_EQ(node->GetType(), one.type);
    EXPECT_EQ(node->GetText(kStructTitle), one.title);
    EXPECT_EQ(FindStaleTagRows(*document_), "");
    // Undo returns false if there is no step to take back, so input that was refused or changed
    // nothing must not leave one. It also brings the row back to P Intro for the next case.
    EXPECT_EQ(document_->Undo().Undo(), one.type != u"MyPara" || one.title != u"Intro");
    EXPECT_EQ(tags_->Tree().GetItemText(row), u"<P> Intro");
  }
  EXPECT_FALSE(tags_->Rename(Root(), u"<P>"));
  EXPECT_FALSE(tags_->Rename(Row({u"<P> Intro", u"One"}), u"<P>"));

  tags_->Click(Row({u"<Sect>"}));
  // Two rows are now selected, and F2 edits the label of the one clicked last. Only that row may
  // become H1; if Sect were renamed with it, the structure would differ from the usual one.
  tags_->Click(row, kModifierControl);
  tags_->Press(Kivra::kKeyF2);
  tags_->Tree().FinishEditLabel(u"<H1> Start");
  EXPECT_EQ(Structure(), kUsual) << "the other selected tag is left alone";
  // The new type must also reach the marked content in the page stream, not just the element. The
  // spaces are stripped so that the match does not depend on how the operators are spaced.
  EXPECT_TRUE(Has(Saved("qpdf --qdf", "- | tr -d ' '"), "/H1<</MCID0>>"));
}

TEST_F(TagEdits, MoveOpenSectionsWhole) {
  // P has moved behind Sect with its content, form and Link still inside it and in their old
  // order.
  const std::string moved = "Document(H1(0) Sect(P(0@2) P(1@2)) P(1 form:0 Link))";
  for (const bool byDragging : {false, true}) {
    Open();
    tags_->Click(Row({u"<P>"}));
    // The range reaches from P to its own child Link, so parent and children are selected
    // together. The children must travel inside P and not be moved a second time on their own.
    tags_->Click(Row({u"<P>", u"Link"}), Kivra::kModifierShift);
    if (byDragging) {
      EXPECT_FALSE(tags_->Tree().Drag(Row({u"<P>", u"Two"}), true)) << "into itself";
      EXPECT_TRUE(tags_->Tree().Drag(Row({u"<Sect>"}), true));
    } else {
      // Cutting leaves the tag in place and marks its row with another icon until the paste. After
      // the paste the usual icon is back and Paste is no longer offered, so a cut can be pasted
      // once.
      const int usualIcon = tags_->Tree().GetItemImage(Row({u"<P>"}));
      tags_->Press(Kivra::kKeyX, kModifierControl);
      EXPECT_NE(tags_->Tree().GetItemImage(Row({u"<P>"})), usualIcon);
      tags_->Click(Row({u"<Sect>"}));
      tags_->Press(Kivra::kKeyV, kModifierControl);
      EXPECT_EQ(tags_->Tree().GetItemImage(Row({u"<P>"})), usualIcon);
      EXPECT_FALSE(tags_->Offers(Row({u"<H1>"}), u"Paste"));
    }
    EXPECT_EQ(Structure(), moved);
    EXPECT_TRUE(document_->IsChanged());
    // A single undo must take back the whole move, and a single redo must repeat it, for dragging
    // and pasting alike.
    document_->Undo().Undo();
    EXPECT_EQ(Structure(), kUsual);
    document_->Undo().Redo();
    EXPECT_EQ(Structure(), moved);
  }
}

// Paste Child finds the place among the children by where the page has the content, not simply at
// the end. H1(a), cut and pasted into the tag above P(b) and the table, comes first again.
TEST_F(TagEdits, PasteWhereThePageReadsTheContent) {
  using Path = std::vector<std::u16string>;
  // An empty path stands for the row that Row() gives without arguments. The drawing is added to
  // the page content; in the last case it gives the Link a second piece under the same MCID 1, and
  // the paragraph must still land behind P(a).
  const struct {
    const char* before;
    Path cut, into;
    const char* after;
    const char* drawing = "";
  } cases[] = {
      {"P(name @Widget) P(below) P(next)", {u"<P>#3", u"next"}, {u"<P>"}, "P(name  @ next) P(below) P()"},
      {"L(LI(Lbl(#) LBody(a)))", {u"<L>", u"<LI>", u"<LBody>"}, {u"<L>", u"<LI>"}, "L(LI(Lbl() LBody(a)))"},
      {"H1(a) P(b) Table(# TR(TH(c) TD(d)))", {u"<H1>"}, {}, "H1(a) P(b) Table(TR(TH(c) TD(d)))"},
      {"Sect(H1(a)) Table(# TR(TH(c) TD(d)))", {u"<Table>"}, {u"<Sect>"}, "Sect(H1(a) Table(TR(TH(c) TD(d))))"},
      {"P(a) P(Link(b))", {u"<P>#2"}, {}, "P(a) P(Link(b))", "/Link <</MCID 1>> BDC 20 150 60 1 re f EMC\n"},
  };
  for (const auto& [before, cut, into, after, drawing] : cases) {
    Open(OutlinedPdf(before, "", drawing));
    tags_->Choose(Row(cut), u"Cut");
    tags_->Choose(Row(into), u"Paste Child");
    EXPECT_EQ(ToOutline(Saved("pdfinfo -struct-text")), after);
  }
  // What is read last stands in front of the others, as a picture beside them may.
  Open(OutlinedPdf("H1(a) P(b) P(c) H2(d)"));
  tags_->Choose(Row({u"<P>#2"}), u"Cut");
  // Paste puts the tag behind the chosen row, so the siblings now run a, c, b, d while the page
  // has a, b, c, d. H2(d) comes after them all on the page and must still go to the end, although
  // its siblings are out of page order.
  tags_->Choose(Row({u"<H1>"}), u"Paste");
  tags_->Choose(Row({u"<H2>"}), u"Cut");
  tags_->Choose(Row(), u"Paste Child");
  EXPECT_EQ(ToOutline(Saved("pdfinfo -struct-text")), "H1(a) P(c) P(b) H2(d)");
}

TEST_F(TagEdits, PasteInOrderAndNoContentAtTheTop) {
  Open();
  tags_->Click(Row({u"<Sect>", u"<P>#2"}));
  // The later row is clicked first. The paste must follow the order of the document: content 1
  // comes before P(1@2) in H1.
  tags_->Click(Row({u"<P>", u"Two"}), kModifierControl);
  tags_->Choose(Row({u"<P>", u"Two"}), u"Cut");
  tags_->Click(Row());
  // Pasting behind Document would put both cut items at the top level. Content cannot stand there
  // without a tag, so nothing is pasted, not even the P that could.
  tags_->Press(Kivra::kKeyV, kModifierControl);
  EXPECT_EQ(Structure(), kUsual);
  EXPECT_FALSE(tags_->Offers(Root(), u"Paste Child"));
  // A content row cannot have children, so it offers no Paste Child even while something is cut.
  EXPECT_FALSE(tags_->Offers(Row({u"<H1>", u"One"}), u"Paste Child"));
  tags_->Choose(Row({u"<H1>"}), u"Paste Child");
  EXPECT_EQ(Structure(), "Document(H1(0 1 P(1@2)) P(form:0 Link) Sect(P(0@2)))");
  tags_->Choose(Row({u"<H1>", u"<P>"}), u"Cut");
  // With only an element cut, the same place is allowed, and P becomes a second tag beside
  // Document.
  tags_->Choose(Row(), u"Paste");
  EXPECT_EQ(Structure(), "Document(H1(0 1) P(form:0 Link) Sect(P(0@2))) P(1@2)");
}

TEST_F(TagEdits, TakeTheRootAlongOnlyWhenItWasChosen) {
  Open();
  // There is no plain click first, so whatever row the panel selected on opening could still be
  // part of the selection. Delete must take H1 and P only; the root goes once it has been clicked
  // itself.
  tags_->Click(Row({u"<H1>"}), kModifierControl);
  tags_->Click(Row({u"<P>"}), kModifierControl);
  tags_->Press(Kivra::kKeyDelete);
  EXPECT_EQ(Structure(), "Document(Sect(P(0@2) P(1@2)))");
  tags_->Click(Root(), kModifierControl);
  tags_->Press(Kivra::kKeyDelete);
  EXPECT_EQ(Structure(), "no structure");
}

TEST_F(TagEdits, DeleteAndSelectWhatIsNext) {
  Open();
  tags_->Click(Row({u"<Sect>", u"<P>", u"Three"}));
  tags_->Press(Kivra::kKeyDelete);
  // Deleting the last content of a tag leaves the tag, here the first P in Sect. Delete Empty Tags
  // is what removes it.
  EXPECT_EQ(Structure(), "Document(H1(0) P(1 form:0 Link) Sect(P P(1@2)))");
  tags_->Choose(Root(), u"Delete Empty Tags");
  EXPECT_EQ(Structure(), "Document(H1(0) P(1 form:0 Link) Sect(P(1@2)))");
  tags_->Choose(Row({u"<P>"}), u"Delete Tag");
  // After a deletion the next sibling is selected, so that pressing Delete or an arrow key goes on
  // from there.
  EXPECT_EQ(tags_->Selection(), "<Sect> |");

  // The dialog opens inside Choose, so its answers have to be queued before. The layout choice
  // made here must show up in the saved file as /Layout.
  editor_.Script().Then([](Kivra::Person& person) {
    person.Click(u"radioButtonLayout");
    person.Click(u"buttonBox:OK");
  });
  tags_->Choose(Row({u"<H1>", u"One"}), u"Change Tag to Artifact");
  EXPECT_EQ(Structure(), "Document(H1 Sect(P(1@2)))");
  EXPECT_TRUE(Has(Saved("qpdf --qdf", "-"), "/Layout"));

  tags_->Click(Root());
  tags_->Press(Kivra::kKeyDelete);
  EXPECT_EQ(tags_->Print(), "No tags available\n");
  while (document_->Undo().Undo()) EXPECT_EQ(FindStaleTagRows(*document_), "");
  EXPECT_EQ(Structure(), kUsual);
}

// A bookmark's SE entry and an element's Ref entry both point at structure elements. When an
// element is deleted these entries have to go with it, or the saved file would still hold the
// deleted element through them.
TEST_F(TagEdits, SaveNoLinkToADeletedTag) {
  Open();
  QPD_Document* pdf = document_->Pdf();
  QPD_Dictionary* bookmark = host::NewDictionary();
  bookmark->Set("SE", QPD_StructTree::Of(pdf)->Kids()[0]->Element()->Kids()[0]->Dict());
  pdf->Add(bookmark);
  QPD_Dictionary* outlines = host::NewDictionary();
  outlines->Set("First", bookmark);
  pdf->Catalog()->Set("Outlines", outlines);
  const std::vector<QPD_StructNode*>& elements = QPD_StructTree::Of(pdf)->Kids()[0]->Element()->Kids();
  QPD_Array* references = host::NewArray();
  for (const int index : {0, 2}) references->Add(elements[index]->Dict());
  references->Add(host::NewNull());  // as files have it for what they have lost
  // P now refers to H1, to Sect and to a null. Deleting H1 must keep the array for the sake of
  // Sect; deleting the whole structure must leave no such array.
  elements[1]->Dict()->Set("Ref", references);

  const std::string before = Saved("qpdf --qdf", "-");
  EXPECT_TRUE(Has(before, "/SE"));
  for (const bool isWholeStructure : {false, true}) {
    tags_->Click(isWholeStructure ? Root() : Row({u"<H1>"}));
    tags_->Press(Kivra::kKeyDelete);
    const std::string after = Saved("qpdf --qdf", "-");
    // Neither the bookmark nor the marked content on the page may keep the name or the element of
    // the deleted H1.
    EXPECT_FALSE(Has(after, "/SE") || Has(after, "/H1")) << isWholeStructure;
    // Without its element the bookmark gets a plain page destination, so it still leads somewhere.
    EXPECT_TRUE(Has(after, "/Fit")) << "the page is left";
    EXPECT_EQ(Has(after, "/Ref ["), !isWholeStructure) << "the other element is left";
    document_->Undo().Undo();
    const std::string undone = Saved("qpdf --qdf", "-");
    // Undo has to swap the page destination for the old SE entry again, not keep both.
    EXPECT_TRUE(Has(undone, "/SE") && !Has(undone, "/Fit")) << isWholeStructure;
  }
}

// An empty cell holds its column: without it the cells behind it would move one column to the
// left. It stays while its row is still needed, and empty tags within it may go.
TEST_F(TagEdits, LeaveEmptyCellsInTheirRows) {
  const auto deleteEmpty = [&] { tags_->Choose(Root(), u"Delete Empty Tags"); };
  const auto takeText = [&] {
    for (const auto& open : {Row({u"<Table>"}), Row({u"<Table>", u"<TR>#2"}), Row({u"<Table>", u"<TR>#2", u"<TD>"})})
      tags_->Tree().ExpandItem(open);
    tags_->Click(Row({u"<Table>", u"<TR>#2", u"<TD>", u"c"}));
    tags_->Click(Row({u"<P>"}), kModifierControl);
    tags_->Choose(Row({u"<P>"}), kCreateTag);
  };
  // The same rule has to hold when the text is deleted from the Content panel and the cell is
  // emptied from outside the Tags panel.
  const auto deleteText = [&] {
    ContentPanelUser content(editor_);
    content.Select({{u"Page 1", u"c"}});
    content.Choose(u"Delete");
  };
  // The first header cell spans two rows and so reaches into the second, whose only own cell is
  // empty. That row must stay, or the span would cover the row with c and d.
  const std::string spanned = "Table(TR(TH{/A << /O /Table /RowSpan 2 >>}(a) TH(b)) TR(TD()) TR(TD(c) TD(d)))";
  // A row goes when all its cells are empty, as the third row of the first case. In the last case
  // the cell with RowSpan 2 is emptied itself, so its span no longer keeps the rows below the
  // header, and both go.
  const struct {
    std::string before;
    std::function<void()> edit;
    std::string after;
  } cases[] = {
      {"P() Table(TR(TD() TH(a)) TR(TD(P()) TD(b)) TR(TD() TD(P())))", deleteEmpty,
       "Table(TR(TD() TH(a)) TR(TD() TD(b)))"},
      {spanned, deleteEmpty, "Table(TR(TH(a) TH(b)) TR(TD()) TR(TD(c) TD(d)))"},
      {"P(x) Table(TR(TH(a) TH(b)) TR(TD(c) TD(d)))", takeText, "P(x  c) Table(TR(TH(a) TH(b)) TR(TD() TD(d)))"},
      {"Table(TR(TH(a) TH(b)) TR(TD(c) TD(d)))", deleteText, "Table(TR(TH(a) TH(b)) TR(TD() TD(d)))"},
      {"P(x) Table(TR(TH(a) TH(b)) TR(TD(c) TD()))", takeText, "P(x  c) Table(TR(TH(a) TH(b)))"},
      {"P(x) Table(TR(TH(a) TH(b)) TR(TD{/A << /O /Table /RowSpan 2 >>}(c) TD()) TR(TD()))", takeText,
       "P(x  c) Table(TR(TH(a) TH(b)))"},
  };
  for (const auto& [before, edit, after] : cases) {
    Open(OutlinedPdf(before));
    const std::string original = Saved("pdfinfo -struct-text");
    edit();
    EXPECT_EQ(ToOutline(Saved("pdfinfo -struct-text")), after);
    while (document_->Undo().Undo()) EXPECT_EQ(FindStaleTagRows(*document_), "");
    // Undoing every step must give back the very text and structure that pdfinfo read before the
    // edit.
    EXPECT_EQ(Saved("pdfinfo -struct-text"), original);
  }
}

TEST_F(TagEdits, MakeNewTags) {
  Open();
  AnswerNewTag(u"Heading Level 2", u"Title");
  // On a tag, New Tag puts the new one behind it as a sibling; on the root, further below, it
  // becomes the last tag at the top level.
  tags_->Choose(Row({u"<H1>"}), u"New Tag...");
  EXPECT_TRUE(Row({u"<H2> Title"}));

  // One opening of the dialog uses up all that is queued here: it starts with the type chosen
  // last, the name of 129 characters brings the message, and Mine is then accepted.
  editor_.Script().Then([](Kivra::Person& person) { EXPECT_EQ(person.Read(u"comboBoxType"), u"Heading Level 2"); });
  editor_.Expect(u"1 to 128 characters");
  AnswerNewTag(std::u16string(129, u'x'));
  AnswerNewTag(u"Mine");
  tags_->Choose(Root(), u"New Tag...");
  EXPECT_EQ(Structure(), "Document(H1(0) H2 P(1 form:0 Link) Sect(P(0@2) P(1@2))) Mine");
}

TEST_F(TagEdits, TagSelectedTextPageByPage) {
  Open();
  tags_->Click(Row({u"<Sect>"}));
  // The selection reaches over two pages, counted from 0. Each page is tagged as a step of its
  // own, so two undo steps are expected below.
  document_->TextSelection().ranges = {{0, {{0, 2}}}, {1, {{0, 2}}}};
  tags_->Choose(Row({u"<Sect>"}), kCreateTag);
  EXPECT_TRUE(document_->TextSelection().IsEmpty());
  tags_->Tree().ExpandItem(Row({u"<Sect>"}));
  EXPECT_TRUE(Has(tags_->Print(), "<Sect> \n      One\n      Three\n      <P>")) << tags_->Print();
  EXPECT_TRUE(Has(Saved("pdfinfo -struct-text"), "\"One \"")) << "Its sentence goes on on the next page.";
  EXPECT_EQ(document_->Undo().CountUndo(), 2);
  while (document_->Undo().Undo()) EXPECT_EQ(FindStaleTagRows(*document_), "");
  EXPECT_EQ(Structure(), kUsual);

  tags_->Click(Root());
  document_->TextSelection().ranges = {{0, {{0, 2}}}};
  // Cancel must leave both the structure and the text selection alone: the next Choose tags the
  // same text without its being selected again.
  editor_.Script().Then([](Kivra::Person& person) { person.Click(u"buttonBox:Cancel"); });
  tags_->Choose(Root(), kCreateTag);
  EXPECT_EQ(Structure(), kUsual);
  AnswerNewTag(u"Note");
  tags_->Choose(Root(), kCreateTag);
  EXPECT_TRUE(tags_->Row({u"Tags", u"<Note>", u"One"}));
}

TEST_F(TagEdits, AMenuIsForTheTextThatIsSelectedOnThePage) {
  Open();
  tags_->Click(Row({u"<H1>"}));
  // This has to come after the click on H1, since a plain click on a row clears the text
  // selection, as the end of the test shows. Opening a menu on another row does not clear it.
  document_->TextSelection().wholePages = {1};
  tags_->Choose(Row({u"<P>"}), u"Find Tag from Selection");
  EXPECT_EQ(tags_->Selection(), "Three|Four|");

  document_->TextSelection().ranges = {{1, {{0, 2}}}};
  tags_->Choose(Row({u"<H1>"}), kCreateTag);
  EXPECT_EQ(Structure(), "Document(H1(0 0@2) P(1 form:0 Link) Sect(P P(1@2)))");

  document_->TextSelection().wholePages = {0};
  tags_->Click(Row({u"<P>"}));
  EXPECT_TRUE(document_->TextSelection().IsEmpty());
}

// Text moved out of a Link brings its Link tag and annotation along, since text without them would
// no longer be a link. Text selected on the page and content selected in the Content panel must
// both behave so.
TEST_F(TagEdits, SelectedTextTakesItsLinkAlong) {
  Open(OutlinedPdf("H1(a) P(see Link(@Link here) now)"));
  tags_->Click(Row({u"<H1>"}));
  document_->TextSelection().ranges = {{0, {{1, 9}}}};
  tags_->Choose(Row({u"<H1>"}), kCreateTag);
  EXPECT_EQ(ToOutline(Saved("pdfinfo -struct-text")), "H1(a  see  Link(@ here)) P(now)");

  Open(OutlinedPdf("H1(a) P(see Link(@Link here) now)"));
  tags_->Choose(Row({u"<P>", u"<Link>", u"here"}), u"Show in Content Panel");
  tags_.emplace(editor_, "ShowHideTags");
  tags_->Choose(Row({u"<H1>"}), kCreateTag);
  EXPECT_EQ(ToOutline(Saved("pdfinfo -struct-text")), "H1(a  Link(@ here)) P(see  now)");
}

TEST_F(TagEdits, TagAndFindWhatTheContentPanelHasSelected) {
  Open();
  // Leaves Four selected in the Content panel and then returns to the Tags panel, where the
  // commands have to pick that selection up.
  const auto selectInContentPanel = [&] {
    tags_->Choose(Row({u"<Sect>", u"<P>#2", u"Four"}), u"Show in Content Panel");
    EXPECT_TRUE(Has(PanelUser(editor_, "ShowHideAccContent").Selection(), "Four"));
    tags_.emplace(editor_, "ShowHideTags");
  };
  selectInContentPanel();
  tags_->Choose(Root(), u"Find Tag from Selection");
  EXPECT_EQ(tags_->Selection(), "Four|");

  selectInContentPanel();
  tags_->Click(Row({u"<P>"}));
  tags_->Click(Row({u"<H1>"}), kModifierControl);
  // Two tags are selected, so their own content is gathered and Four in the Content panel is
  // ignored. P loses all it has to H1 and disappears.
  tags_->Choose(Row({u"<H1>"}), kCreateTag);
  EXPECT_EQ(Structure(), "Document(H1(0 1 form:0 Link) Sect(P(0@2) P(1@2)))") << "Several selected tags are meant.";
  document_->Undo().Undo();

  selectInContentPanel();
  // With a single row, the content selected in the other panel counts. Four goes behind One in H1,
  // and the P it came from stays as an empty tag.
  tags_->Choose(Row({u"<H1>", u"One"}), kCreateTag);
  EXPECT_EQ(Structure(), "Document(H1(0 1@2) P(1 form:0 Link) Sect(P(0@2) P))");

  Open(OutlinedPdf("H1(a) P(b) Table(# TR(TH(c) TD(d)))"));
  ContentPanelUser content(editor_);
  content.Select({{u"Page 1", u"Path"}, {u"Page 1", u"c"}});
  tags_.emplace(editor_, "ShowHideTags");
  tags_->Choose(Row(), kCreateTag);
  // Content placed directly in the parent stands where the page reads it, between P(b) and the
  // table. The emptied header cell stays, as d still needs its column.
  EXPECT_EQ(ToOutline(Saved("pdfinfo -struct-text")), "H1(a) P(b)  c Table(TR(TH() TD(d)))");
}

TEST_F(TagEdits, TakeNoPageThatIsLeftSelectedWhereAnArtifactHasGone) {
  Open();
  ContentPanelUser content(editor_);
  content.Select({{u"Page 1", u"One"}});
  editor_.Script().Then([](Kivra::Person& person) { person.Click(u"buttonBox:OK"); });
  content.Choose(u"Create Artifact...");
  content.Select({{u"Page 1", u"One"}});
  content.Choose(u"Remove Artifact");
  // With the artifact gone, the Content panel falls back to the row of the page. Create Tag must
  // not take this as a wish to tag everything on Page 1, so the structure has to stay the same.
  EXPECT_EQ(content.Selected(), "Page 1|");
  const std::string structure = Structure();
  tags_.emplace(editor_, "ShowHideTags");
  tags_->Choose(Row({u"<P>"}), kCreateTag);
  EXPECT_EQ(Structure(), structure);
}

// A Figure's alternative text is read in place of what is inside it. Once the star is background,
// the Figure has to go and its Caption move up beside P, from either panel.
TEST_F(TagEdits, LeaveACaptionToBeReadWhenItsPictureBecomesBackground) {
  for (const bool isInContentPanel : {false, true}) {
    Open(OutlinedPdf("Figure{/Alt (A star)}(star Caption(sun)) P(a)"));
    editor_.Script().Then([](Kivra::Person& person) { person.Click(u"buttonBox:OK"); });
    if (isInContentPanel) {
      ContentPanelUser content(editor_);
      content.Select({{u"Page 1", u"star"}});
      content.Choose(u"Create Artifact...");
    } else {
      tags_->Choose(Row({u"<Figure>", u"star"}), u"Change Tag to Artifact");
    }
    EXPECT_EQ(ToOutline(Saved("pdfinfo -struct-text")), "Caption(sun) P(a)");
  }
}

// Here the star is deleted or moved, not made background. A Figure with alternative text then
// stays, empty, and the Caption moves out behind it; a Figure without such text goes. If the star
// is only moved within the Figure, the Caption stays inside.
TEST_F(TagEdits, LeaveACaptionToBeReadWhenItsPictureGoesFromTheFigure) {
  constexpr char kInFrame[] = "Figure{/Alt (A star)}(Figure(star) Caption(sun)) P(a)";
  constexpr char kInFigure[] = "Figure{/Alt (A star)}(star Caption(sun)) P(a)";
  using Path = std::vector<std::u16string>;
  const struct {
    const char* before;
    Path row;
    /// The tag is deleted where there is none.
    Path behind;
    const char* after;
  } cases[] = {
      {kInFrame, {u"<Figure>", u"<Figure>"}, {}, "Figure() Caption(sun) P(a)"},
      {kInFigure, {u"<Figure>", u"star"}, {}, "Figure() Caption(sun) P(a)"},
      {"Figure(star Caption(sun)) P(a)", {u"<Figure>", u"star"}, {}, "Caption(sun) P(a)"},
      {kInFrame, {u"<Figure>", u"<Figure>"}, {u"<P>"}, "Figure() Caption(sun) P(a) Figure(star)"},
      {kInFigure, {u"<Figure>", u"star"}, {u"<P>", u"a"}, "Figure() Caption(sun) P(a  star)"},
      {kInFigure, {u"<Figure>", u"star"}, {u"<Figure>", u"<Caption>"}, "Figure(Caption(sun) star) P(a)"},
  };
  for (const auto& [before, row, behind, after] : cases) {
    Open(OutlinedPdf(before));
    if (behind.empty()) {
      tags_->Choose(Row(row), u"Delete Tag");
    } else {
      tags_->Click(Row(row));
      EXPECT_TRUE(tags_->Tree().Drag(Row(behind), true));
    }
    EXPECT_EQ(ToOutline(Saved("pdfinfo -struct-text")), after);
  }
}

TEST_F(TagEdits, AreRefusedAloudOnADamagedPage) {
  // The first page has a second stream, which cannot be read.
  std::vector<std::string> structure = UsualStructure();
  // These bytes are not valid Flate data, so decoding the stream fails. It becomes object 18,
  // which the page is made to refer to below.
  structure.push_back(Stream("no data", "/Filter /FlateDecode"));
  std::string file = TaggedFile(structure);
  const std::string sound = "/Contents 5 0 R /Annots [8 0 R] /StructParents 0 >>";
  // The replacement is padded with spaces to the length of the old text, so that the byte offsets
  // of the objects behind it stay right.
  file.replace(file.find(sound), sound.size(), "/Contents[5 0 R 18 0 R]/Annots[8 0 R]            >>");
  Open(file);
  const auto tagAutomatically = [&] {
    return Call(lumarch_extension::kApplyFix, document_->Pdf(), kTaggedRule, nullptr);
  };
  EXPECT_FALSE(tagAutomatically());
  EXPECT_EQ(Structure(), kUsual) << "The rows are still those of the structure.";
  document_->Panels().Hide("ShowHideTags");
  // Tried once with the panel open and once with it hidden: a refused fix must neither leave wrong
  // rows nor bring a hidden panel back.
  EXPECT_FALSE(tagAutomatically());
  EXPECT_FALSE(editor_.IsShown(u"ShowHideTags"));
  tags_.emplace(editor_, "ShowHideTags");

  constexpr char16_t kRefusal[] = u"content of page 1 cannot be changed";

  editor_.Script().Then([](Kivra::Person& person) { person.Click(u"buttonBox:OK"); });
  editor_.Expect(kRefusal);
  tags_->Choose(Row({u"<H1>", u"One"}), u"Change Tag to Artifact");

  tags_->Choose(Row({u"<H1>", u"One"}), u"Show in Content Panel");
  tags_.emplace(editor_, "ShowHideTags");
  editor_.Expect(kRefusal);
  tags_->Choose(Row({u"<Sect>"}), kCreateTag);
  EXPECT_FALSE(document_->IsChanged());

  // The refusal covers only the first page. The second is still tagged, so One stays in H1 while
  // Three moves into Sect.
  document_->TextSelection().ranges = {{0, {{0, 2}}}, {1, {{0, 2}}}};
  editor_.Expect(kRefusal);
  tags_->Choose(Row({u"<Sect>"}), kCreateTag);
  EXPECT_EQ(Structure(), "Document(H1(0) P(1 form:0 Link) Sect(0@2 P P(1@2)))") << "the sound page is tagged";
}

TEST_F(TagEdits, GatherTheContentOfSelectedTags) {
  Open();
  // On a tag alone, its content is lifted out of the tags within it and these disappear:
  // Sect(P(0@2) P(1@2)) becomes Sect(0@2 1@2).
  tags_->Choose(Row({u"<Sect>"}), kCreateTag);
  EXPECT_EQ(Structure(), "Document(H1(0) P(1 form:0 Link) Sect(0@2 1@2))") << "out of what is in the tag";
  document_->Undo().Undo();
  EXPECT_EQ(Structure(), kUsual);

  tags_->Click(Row({u"<Sect>"}));
  tags_->Click(Row({u"<H1>"}), kModifierControl);
  // The row whose menu is used receives the content of all the selected tags. Sect gives
  // everything to H1 and is gone.
  tags_->Choose(Row({u"<H1>"}), kCreateTag);
  EXPECT_EQ(Structure(), "Document(H1(0 0@2 1@2) P(1 form:0 Link))");

  tags_->Click(Row({u"<P>", u"Two"}));
  tags_->Click(Row({u"<H1>", u"Three"}), kModifierControl);
  // Used on a content row, the target is the tag around it, and Two is placed right behind Three
  // there.
  tags_->Choose(Row({u"<H1>", u"Three"}), kCreateTag);
  EXPECT_EQ(Structure(), "Document(H1(0 0@2 1 1@2) P(form:0 Link))") << "beside the content of the menu";
}

TEST_F(TagEdits, MarkTheDocumentAsTaggedOrNot) {
  Open();
  tags_->Choose(Root(), u"Document is Tagged PDF");
  // A checked entry has a star in front of its name. Finding the name straight after the separator
  // therefore proves that the mark has been taken away.
  EXPECT_TRUE(Has(tags_->Menu(Root()), "|Document is Tagged PDF"));
  EXPECT_TRUE(Has(Saved("qpdf --qdf", "-"), "/Marked false"));
}

TEST_F(TagEdits, HaveTheReadingOrderDialogOutOfTheWayOfTheClassMap) {
  Open();
  tags_->Choose(Root(), u"Reading Order...");
  // The check runs while the class map dialog is open: the reading order dialog must be hidden
  // then, and shown again once the other has closed.
  editor_.Script().Then([&](Kivra::Person& person) {
    EXPECT_FALSE(editor_.IsShown(u"dlg_readingorder"));
    person.Close();
  });
  tags_->Choose(Root(), u"Edit Class Map...");
  EXPECT_TRUE(editor_.IsShown(u"dlg_readingorder"));
}

// Menu() ends each entry with a bar, writes a separator as a dash and puts a star before a checked
// entry. The parts are shared, so each row below shows just what its kind adds or lacks.
TEST_F(TagEdits, AreOfferedWhereTheyApply) {
  const std::string end = "Edit Class Map...|Edit Role Map...|-|Tag Annotations|*Document is Tagged PDF|-|";
  const std::string view =
      "*Apply Role Mapping to Tags|Apply Role Mapping to Tags (PDF 2.0)|*Highlight Content|Properties...|";
  const std::string start = "New Tag...|-|Cut|Delete Tag|Delete Empty Tags|-|Reading Order...|-|";
  const std::string find = "Find Tag from Selection|Create Tag from Selection|Find...|-|";
  Open(WithHeading("", "/S /Table"));
  EXPECT_EQ(tags_->Menu(Root()),
            "New Tag...|-|Delete Tag|Delete Empty Tags|-|Reading Order...|-|Find...|-|" + end + view);
  EXPECT_EQ(tags_->Menu(Row({u"<Table>"})),
            start + "Table Editor|-|" + find + "Copy Contents to Clipboard|-|" + end + view);
  EXPECT_EQ(tags_->Menu(Row({u"<P>", u"Two"})), start + find + "Change Tag to Artifact|Copy Contents to Clipboard|-|" +
                                                    end + "Show in Content Panel|" + view);
  EXPECT_EQ(tags_->Menu(Row({u"<P>", u"Link"})), start + find + end + "Show in Content Panel|" + view);
  // With this restriction the maps can only be viewed, and every entry that would change the tags
  // is gone, while finding and copying remain.
  document_->restrictionState = 2;
  EXPECT_EQ(tags_->Menu(Row({u"<Table>"})),
            "Find Tag from Selection|-|Copy Contents to Clipboard|-|View Class Map...|View Role Map...|-|" + view);
}

TEST_F(TagEdits, LeaveADocumentAloneThatMayNotBeEdited) {
  for (const bool isLocked : {false, true}) {
    Open();
    tags_->Click(Row({u"<H1>"}));
    // The cut and the label edit begin while editing is still allowed. Each must check again when
    // it is finished, as the right to edit may be lost in between.
    tags_->Press(Kivra::kKeyX, kModifierControl);
    tags_->Press(Kivra::kKeyF2);
    document_->editLocked = isLocked;
    // Each of the two states has to be enough by itself, so only one is set at a time.
    document_->restrictionState = isLocked ? 0 : 2;
    tags_->Tree().FinishEditLabel(u"<H2> Too late");
    EXPECT_FALSE(tags_->Rename(Row({u"<P>"}), u"<H2>"));
    tags_->Press(Kivra::kKeyV, kModifierControl);
    tags_->Press(Kivra::kKeyDelete);
    EXPECT_FALSE(tags_->Tree().Drag(Row({u"<Sect>"}), false));
    EXPECT_EQ(Structure(), kUsual);
    EXPECT_FALSE(document_->IsChanged());
  }
}

TEST_F(TagEdits, EndWhenTheDocumentCloses) {
  const auto accept = [](Kivra::Person& person) { person.Click(u"buttonBox:OK"); };
  const std::string tagged = folder_.Write("closing.pdf", TaggedFile(UsualStructure()));
  for (const char16_t* entry :
       {u"New Tag...", kCreateTag + 0, u"Change Tag to Artifact", u"Edit Role Map...", u"Delete Tag"}) {
    // Runs the action again and again and closes the document at a later step each time. The
    // panel, its menus and its dialogs must survive this; the returned count shows that there were
    // steps at which to close.
    const int steps = editor_.CloseAtEveryStep(tagged, [&] {
      tags_.emplace(editor_, "ShowHideTags");
      editor_.Application().ActiveDocument()->TextSelection().wholePages = {0};
      editor_.Script().Then(accept);
      // Create Tag is used on the root, where it asks for the type in a dialog. The string view
      // compares the characters, not the addresses.
      tags_->Choose(entry == std::u16string_view(kCreateTag) ? Root() : Row({u"<H1>", u"One"}), entry);
      // An entry may open no dialog, or the document may close before it does. The answer left
      // over must not reach the next run.
      editor_.Script().ForgetLeft();
    });
    EXPECT_GT(steps, 0);
  }
  editor_.CloseAtEveryStep(tagged, [&] {
    tags_.emplace(editor_, "ShowHideTags");
    editor_.Expect(u"1 to 128 characters");
    tags_->Rename(Row(), u"<" + std::u16string(129, u'x') + u">");
  });
  const int steps = editor_.CloseAtEveryStep(tagged, [&] {
    tags_.emplace(editor_, "ShowHideTags");
    tags_->Press(Kivra::kKeyDelete);
    tags_->Choose(Root(), u"Add Tags to Document");
  });
  EXPECT_GT(steps, 1);
}

}  // namespace
}  // namespace test
