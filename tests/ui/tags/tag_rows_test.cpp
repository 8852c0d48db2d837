// What the Tags panel shows, and how it follows the document.
#include <set>

#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_dictionary.h"
#include "tests/random/random_order_series.h"
#include "tests/support/blank_pages.h"
#include "tests/ui/tags/tags_test.h"
#include "ui/tags/tag_event_handler.h"

namespace test {
namespace {

using namespace accessibility_plugin;
using TagRows = TagsTest;

// Checks which rows the Tags panel shows and how it keeps up when the document changes elsewhere.
// Tests print the tree or look up rows after an action, and FindStaleTagRows compares the rows
// with the structure and returns an empty string if they agree. Changes come from undo, automatic
// tagging, page edits, annotations, role maps and themes, and the Order panel is read as a second
// view of the same tags. Creating tags_ or another PanelUser again switches panels, so a test that
// has gone to the Order panel must do so before using the Tags panel. The last test runs long
// random series of edits over two open documents.
TEST_F(TagRows, OpenLevelByLevel) {
  Open();
  EXPECT_EQ(tags_->Print(), "Tags\n  <Document> \n");
  Kivra::ToolBar& buttons = View().GetToolBar().GetControl();
  // Each click opens one more level. No content rows are needed for this one, so the second page
  // must not have been parsed yet.
  buttons.ClickItem(1);
  EXPECT_EQ(tags_->Print(), "Tags\n  <Document> \n    <H1> \n    <P> \n    <Sect> \n");
  EXPECT_FALSE(document_->Page(1)->IsParsed());

  {
    // With Control held, Sect opens with everything below it, down to Three and Four. The block
    // ends before P is opened, so that the key is released and P opens by one level only.
    const host::HeldKeys control(Kivra::kModifierControl);
    tags_->Tree().ExpandItem(Row({u"<Sect>"}));
  }
  tags_->Tree().ExpandItem(Row({u"<P>"}));
  EXPECT_EQ(tags_->Print(),
            "Tags\n  <Document> \n    <H1> \n    <P> \n      Two\n      Inside\n      Link - OBJR\n"
            "    <Sect> \n      <P> \n        Three\n      <P> \n        Four\n");
  buttons.ClickItem(2);
  EXPECT_EQ(tags_->Print(), "Tags\n  <Document> \n");
}

TEST_F(TagRows, AreMissingWithoutTagsOrTheRightToReadThem) {
  Open(Pages(1));
  EXPECT_EQ(tags_->Print(), "No tags available\n");
  EXPECT_FALSE(View().GetToolBar().GetControl().IsItemEnabled(1));
  EXPECT_EQ(tags_->Menu(Root()), "Create Tags Root|Add Tags to Document|");
  tags_->Choose(Root(), u"Create Tags Root");
  EXPECT_EQ(tags_->Print(), "Tags\n");
  EXPECT_TRUE(View().GetToolBar().GetControl().IsItemEnabled(1));
  document_->Undo().Undo();
  EXPECT_EQ(tags_->Print(), "No tags available\n");

  // The file has tags, but this restriction forbids reading them. The panel must look as it does
  // without tags, and both entries, in brackets here, are disabled.
  editor_.Open(folder_.Write("secret.pdf", TaggedFile(UsualStructure())))->restrictionState = 1;
  PanelUser secret(editor_, "ShowHideTags");
  EXPECT_EQ(secret.Print(), "No tags available\n");
  EXPECT_EQ(secret.Menu(secret.Tree().GetRootItem()), "(Create Tags Root)|(Add Tags to Document)|");
}

TEST_F(TagRows, NameTypesThroughTheRoleMapUntilThatIsTurnedOff) {
  const std::string file = WithHeading("/RoleMap << /Title /H2 >>", "/S /Title");
  Open(file);
  EXPECT_TRUE(Row({u"<H2>"}));
  // The entry is checked at first, so choosing it turns the mapping off and the row shows the
  // element's own type, Title, and no longer H2.
  tags_->Choose(Root(), u"Apply Role Mapping to Tags");
  EXPECT_TRUE(Row({u"<Title>"}));
  Open(file);
  EXPECT_TRUE(Row({u"<Title>"})) << "the choice is kept";
  tags_->Choose(Root(), u"Apply Role Mapping to Tags (PDF 2.0)");
  EXPECT_TRUE(Row({u"<H2>"}));
}

TEST_F(TagRows, GrowAndShrinkWithinLimits) {
  Open();
  Kivra::ToolBar& buttons = View().GetToolBar().GetControl();
  const double usual = tags_->Tree().GetFont().size;
  for (int i = 0; i < 3; ++i) buttons.ClickItem(4);
  EXPECT_NEAR(tags_->Tree().GetFont().size, usual - 2, 0.01);
  EXPECT_EQ(tags_->Tree().GetItemHeight(), 24);
  // More clicks than are needed to reach the largest size. The button is disabled there, and the
  // next document opens with the same row height of 48.
  for (int i = 0; i < 15; ++i) buttons.ClickItem(3);
  EXPECT_FALSE(buttons.IsItemEnabled(3));
  Open();
  EXPECT_EQ(tags_->Tree().GetItemHeight(), 48);
}

TEST_F(TagRows, FollowWhatReplacesTheStructure) {
  Open();
  // Opens every row first, since rows that were never filled could not be compared with the
  // structure.
  const auto isInStep = [&] {
    View().ExpandItemTree(Root(), true);
    EXPECT_EQ(FindStaleTagRows(*document_), "");
    return tags_->Print();
  };
  const std::string before = isInStep();
  editor_.Run("Accessibility_AutoTag_AutoDoc", false);
  const std::string tagged = isInStep();
  EXPECT_NE(tagged, before);
  document_->Undo().Undo();
  EXPECT_EQ(isInStep(), before);
  document_->Undo().Redo();
  EXPECT_EQ(isInStep(), tagged);
  document_->Undo().Undo();

  // Cancels as soon as there is any progress, so the conversion stops partway. The rows must match
  // whatever structure is left by then, and a tag must still accept a new title.
  editor_.onProgress = [](QN_ProgressBar& bar) { bar.cancelled = bar.position > 0; };
  editor_.Run("Accessibility_Check_MakePDFUA", false);
  isInStep();
  EXPECT_TRUE(tags_->Rename(Row(), u"<Document> Cancelled"));
  editor_.onProgress = nullptr;
  editor_.Run("Accessibility_Check_MakePDFUA", false);
  tags_.emplace(editor_, "ShowHideTags");
  isInStep();
  EXPECT_TRUE(tags_->Rename(Row(), u"<Document> Converted"));
  // The title has to turn up in the saved file. This fails if the panel still holds nodes of the
  // structure that the conversion replaced.
  EXPECT_NE(Saved("qpdf --json").find("Converted"), std::string::npos);
}

TEST_F(TagRows, StayOpenAndSelectedWhenPagesChange) {
  Open();
  tags_->Click(Row({u"<Sect>", u"<P>#2", u"Four"}));
  document_->InsertBlankPages(0, 1);
  EXPECT_EQ(tags_->Selection(), "Four|");
  // The blank page in front has moved the second page to index 2. The new text has the same MCID
  // 1, so the selected row stays and only its label changes from Four to Other.
  document_->ReplaceContent(2, "/P <</MCID 1>> BDC BT /F1 12 Tf 72 650 Td (Other) Tj ET EMC");
  EXPECT_EQ(tags_->Selection(), "Other|");
  document_->DeletePages({2});
  EXPECT_EQ(FindStaleTagRows(*document_), "");
}

TEST_F(TagRows, ChangeTheirIconsWithTheTheme) {
  Open();
  const auto icon = [&](const char16_t* row) { return tags_->Tree().GetItemImage(Row({row})); };
  tags_->Choose(Row({u"<H1>"}), u"Cut");
  const int usual = tags_->Tree().GetItemImage(Row()), grey = icon(u"<H1>");
  // The usual icon, the cut one and those of P and Sect must all differ, or the comparisons below
  // would prove nothing.
  EXPECT_EQ(std::set({usual, grey, icon(u"<P>"), icon(u"<Sect>")}).size(), 4u);
  editor_.Application().SetTheme(QN_Theme::kDark);
  EXPECT_TRUE(View().IsDark());
  // In the dark theme both the usual and the cut icon need an image of their own, which makes four
  // different ones with the two light ones.
  EXPECT_EQ(std::set({usual, grey, tags_->Tree().GetItemImage(Row()), icon(u"<H1>")}).size(), 4u);
  editor_.Application().SetTheme(QN_Theme::kLight);
  EXPECT_EQ(icon(u"<H1>"), grey) << "each image is loaded once";
}

TEST_F(TagRows, AreFollowedByTheOrderPanelAlsoWhereTheyNameNoPage) {
  Open();
  const auto readOrder = [&] {
    const PanelUser order(editor_, "ShowHideOrder");
    for (const char16_t* page : {u"Page 1", u"Page 2"}) order.Tree().ExpandItem(order.Row({u".pdf", page}));
    return order.Print();
  };
  const std::string before = readOrder();
  ASSERT_NE(before.find("Four"), std::string::npos);
  tags_.emplace(editor_, "ShowHideTags");
  // Document has no page of its own, so the change names none. The Order panel must still notice
  // it, because a Table is shown as one block.
  tags_->Rename(Row(), u"<Table>");
  const std::string asTable = readOrder();
  EXPECT_NE(asTable, before) << "a table is one block";
  EXPECT_EQ(FindStaleOrderRows(*document_), "");

  for (const bool isWhole : {false, true}) {
    tags_.emplace(editor_, "ShowHideTags");
    // Row() looks below Document, which is now called Table, so the full path from the root is
    // needed.
    tags_->Choose(isWhole ? Root() : tags_->Row({u"Tags", u"<Table>"}), u"Delete Tag");
    EXPECT_NE(readOrder(), asTable);
    document_->Undo().Undo();
    EXPECT_EQ(readOrder(), asTable) << "the tags are back";
  }
  document_->Undo().Undo();
  EXPECT_EQ(readOrder(), before);

  tags_.emplace(editor_, "ShowHideTags");
  // Grid alone means nothing special, so the order is as before. It becomes a table only when the
  // role map says so.
  tags_->Rename(Row(), u"<Grid>");
  EXPECT_EQ(readOrder(), before);
  editor_.Script().Then([&](Kivra::Person& roles) {
    // Queued from within the outer dialog, because the click on the new item button opens the
    // inner one.
    editor_.Script().Then([](Kivra::Person& role) {
      role.Type(u"lineEditNewName", u"Grid");
      role.Pick(u"comboBoxMapRole", u"Table");
      role.Click(u"buttonBox:OK");
    });
    roles.Click(*roles.GetTree(), roles.GetTree()->GetRootItem());
    roles.Click(u"pushButtonNewItem");
    roles.Click(u"buttonBox:OK");
  });
  tags_.emplace(editor_, "ShowHideTags");
  tags_->Choose(Root(), u"Edit Role Map...");
  EXPECT_EQ(readOrder(), asTable) << "a table by the role map";
}

TEST_F(TagRows, WaitWhileEventsAreSuspended) {
  Open();
  const TagNode heading = View().GetItemNode(Row({u"<H1>"}));
  {
    // While this object lives, the panel is not told about changes, so the row of the deleted
    // heading is still there. After the block the rebuild is announced by hand, and then the row
    // must go.
    const TagEventSuspension suspension(document_->Pdf());
    View().GetTagTree()->DeleteNodes({heading});
    EXPECT_TRUE(Row({u"<H1>"}));
  }
  theApp.GetTagEventHandler()->OnTagTreeRebuilt(document_->Pdf());
  EXPECT_FALSE(Row({u"<H1>"}));
}

TEST_F(TagRows, FollowAnnotations) {
  Open();
  QN_Page& page = *document_->Page(0);
  QPD_Dictionary* link = PDFArrayGetDict(PDFDictionaryGetArray(page.dictionary, "Annots"), 0);
  tags_->Click(Row({u"<P>", u"Two"}));
  // The annotation moves while the panel is hidden. Its Link tag must stay in P and now point to
  // the second page.
  document_->Panels().Hide("ShowHideTags");
  document_->MoveAnnotation(*page.Annotation(link), *document_->Page(1));
  EXPECT_EQ(Structure(), "Document(H1(0) P(1 form:0 Link@2) Sect(P(0@2) P(1@2)))");
  tags_.emplace(editor_, "ShowHideTags");
  document_->RemoveAnnotation(*document_->Page(1)->Annotation(link));
  const std::string without = Structure();
  EXPECT_EQ(without.find("Link"), std::string::npos);

  const auto addAgain = [&] {
    // The link may still be there from the call before. It is removed with its tag first, so each
    // result shows only the latest place.
    if (QN_Annot* there = page.Annotation(link)) document_->RemoveAnnotation(*there);
    document_->AddAnnotation(page, link);
    return Structure();
  };
  EXPECT_EQ(addAgain(), without) << "not asked for";
  tags_->Choose(Root(), u"Tag Annotations");
  editor_.Expect(u"was not tagged");
  EXPECT_EQ(addAgain(), without);
  // The selected row decides where the new Link goes: behind Two within P, or, with H1 selected,
  // at the end of H1.
  tags_->Click(Row({u"<P>", u"Two"}));
  EXPECT_EQ(addAgain(), "Document(H1(0) P(1 Link form:0) Sect(P(0@2) P(1@2)))");
  tags_->Click(Row({u"<H1>"}));
  EXPECT_EQ(addAgain(), "Document(H1(0 Link) P(1 form:0) Sect(P(0@2) P(1@2)))");
}

TEST_F(TagRows, EqualTheStructureAfterAnything) {
  for (unsigned seed = 0; seed < 6; ++seed) {
    Open();
    // Keeps the first document before Open() replaces document_, so that the series can edit both
    // in turn. The seed is part of the message, so a failing series can be run again.
    QN_Document* first = document_;
    Open();
    RandomTagSeries series(editor_, seed);
    series.stepsBetweenPictures = 50;
    EXPECT_EQ(series.Run({first, document_}, 300), "") << "seed " << seed;
  }
}

}  // namespace
}  // namespace test
