// The property sheet, opened from the Tags panel and from the Content panel, to the saved file.
#include "platform/kivra/button_box.h"
#include "platform/kivra/tree_text.h"
#include "tests/support/expect_text.h"
#include "tests/support/outlined_pdf.h"
#include "tests/ui/properties/dictionary_editing.h"

namespace accessibility_plugin {
namespace {

using Kivra::Person;
using Path = std::vector<std::u16string>;

/// A German and a French paragraph, a red figure that is drawn by a form, and a line that is not marked.
const std::string kTaggedPage = test::Pdf({
    "<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 5 0 R /MarkInfo << /Marked true >> >>",
    "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 300] >>",
    "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /StructParents 0 /Resources << /XObject << /X 9 0 R >> /Font << /F "
    "<< /Subtype /Type1 /BaseFont /Helvetica >> >> >> >>",
    test::Stream("/P << /MCID 0 /Lang (DE) >> BDC BT /F 10 Tf 20 250 Td (Hallo) Tj ET EMC /P << /MCID 1 /Lang (FR) >> "
                 "BDC BT /F 10 Tf 20 200 Td (Salut) Tj ET EMC /Figure << /MCID 2 >> BDC /X Do EMC 0 0 m 9 9 l S"),
    "<< /Type /StructTreeRoot /K [6 0 R 7 0 R 8 0 R] /ParentTree << /Nums [0 [6 0 R 7 0 R 8 0 R]] >> /IDTree << /Names "
    "[(one) 6 0 R (two) 7 0 R] >> >>",
    "<< /S /P /P 5 0 R /Pg 3 0 R /K 0 /T (First) /ID (one) /ActualText (Hello) /Lang (EN-GB) >>",
    "<< /S /P /P 5 0 R /Pg 3 0 R /K 1 /T (Second) /ID (two) /Lang (French) >>",
    "<< /S /Picture /P 5 0 R /Pg 3 0 R /K 2 >>",
    test::Stream("1 0 0 rg 20 20 50 50 re f", "/Subtype /Form /BBox [0 0 200 300]"),
});

constexpr char kTags[] = "ShowHideTags";
constexpr char kContent[] = "ShowHideAccContent";
constexpr char16_t kSheet[] = u"dlg_property_sheet";

// Works the sheet beside the panels of the real editor. Choose selects rows and opens their menu,
// Show goes on to the sheet, and the tests then read its fields, the saved file and the number of
// undo steps. The sheet is not modal: a test may keep one Person for it and go on using that after
// a later Show has changed the selection.
class PropertySheet : public DictionaryEditing {
 protected:
  PropertySheet() : DictionaryEditing(kTaggedPage) {}

  /// Selects the rows, whose paths begin below the root, and opens the menu of the last one.
  void Choose(const char* panel, const std::vector<Path>& rows, const std::u16string& entry) {
    // There must be at least one row, since the menu is opened on the last one that was clicked.
    Person person = editor_.ShowPanel(panel);
    const auto tree = person.GetTree();
    Kivra::TreeItem item = nullptr;
    for (Path path : rows) {
      // The path is a copy, so the text of the root can be put in front without changing what the
      // caller passed.
      path.insert(path.begin(), tree->GetItemText(tree->GetRootItem()));
      // The first click replaces the old selection, and each further one holds Control to add to
      // it.
      const uint32_t modifiers = item ? uint32_t{Kivra::kModifierControl} : 0;
      person.Click(*tree, item = Kivra::FindRow(*tree, path), modifiers);
    }
    // The choice has to be waiting before the right click brings up the menu.
    editor_.Script().Choose(entry);
    person.Click(*tree, item, 0, Kivra::kRightButton);
  }
  Person Show(const char* panel, const std::vector<Path>& rows) {
    Choose(panel, rows, u"Properties...");
    return editor_.At(kSheet);
  }
  // Typing alone writes nothing yet; it is leaving the field with the Tab key that does.
  static void TypeAndLeave(Person& sheet, const char16_t* field, const std::u16string& text) {
    sheet.Type(field, text);
    sheet.Press(Kivra::kKeyTab);
  }
  int Steps() { return document_->Undo().CountUndo(); }

  const Path kHallo = {u"Page 1", u"Hallo"};
  const Path kSalut = {u"Page 1", u"Salut"};
};

TEST_F(PropertySheet, WritesWhatIsChangedToAllSelectedTags) {
  Person sheet = Show(kTags, {{u"First"}, {u"Second"}});
  EXPECT_EQ(sheet.Read(u"comboBoxType"), u"Paragraph");
  // The two titles differ, so the field is empty, while the type that both tags share is shown.
  EXPECT_EQ(sheet.Read(u"lineEditTitle"), u"");
  // An ID must be unique and the dictionary editor works on one tag, so neither is offered for
  // two.
  EXPECT_FALSE(IsEnabled(sheet, u"lineEditID") || IsEnabled(sheet, u"pushButtonEditTag"));
  // Passing through the fields must not write, least of all the empty title, which would wipe out
  // both titles.
  for (int i = 0; i < 8; ++i) sheet.Press(Kivra::kKeyTab);
  EXPECT_FALSE(document_->IsChanged());

  TypeAndLeave(sheet, u"lineEditTitle", u"Intro");
  EXPECT_EQ(Changes(), "  /T (Intro)\n  /T (Intro)\n");
  // Every tag that is changed counts as one step: two for the titles, then two for the types and
  // two for the languages make the six at the end.
  EXPECT_EQ(Steps(), 2);
  sheet.Pick(u"comboBoxType", u"Heading Level 2");
  // The blanks around the code are removed before it is written.
  TypeAndLeave(sheet, u"comboBoxLanguage2", u" de-CH ");
  for (const char* part : {"/S /H2", "/Lang (de-CH)"}) EXPECT_HAS(Changes(), part);
  EXPECT_EQ(Steps(), 6);
}

TEST_F(PropertySheet, LeavesTheCaptionOfADescribedPictureToBeRead) {
  document_ = editor_.Open(folder_.Write("caption.pdf", test::OutlinedPdf("Figure(a Caption(b)) P(c)")));
  // Saves and lets an independent program read the structure back, so the result does not rest on
  // the editor's own view of it.
  const auto outline = [&] {
    document_->Save();
    return test::ToOutline(test::Output("pdfinfo -struct-text " + document_->Path()));
  };
  Person sheet = Show(kTags, {{u"<Document>", u"<Figure>"}});
  // A replacement text or a description stands for all that the figure contains, so the caption
  // would no longer be read. Either field therefore moves it out, to the place behind the figure.
  for (const char16_t* field : {u"plainTextEditAlternateText", u"lineEditActualText"}) {
    TypeAndLeave(sheet, field, u"Sea");
    EXPECT_EQ(outline(), "Figure(a) Caption(b) P(c)");
    // Writing the text and moving the caption form one step, so a single undo takes back both.
    EXPECT_EQ(Steps(), 1);
    document_->Undo().Undo();
    EXPECT_EQ(outline(), "Figure(a Caption(b)) P(c)");
  }
}

TEST_F(PropertySheet, WritesTheValuesThatNamesStandFor) {
  Person sheet = Show(kTags, {{u"Second"}});
  // The file has the name where the code belongs.
  sheet.Pick(u"comboBoxLanguage2", u"French");
  EXPECT_EQ(Changes(), "  /Lang (FR)\n");
  // Names are recognised whatever their case and with blanks around them.
  TypeAndLeave(sheet, u"comboBoxLanguage2", u"danish ");
  EXPECT_EQ(Changes(), "  /Lang (DA)\n");
}

TEST_F(PropertySheet, SaysWhyADamagedPageKeepsWhatItHas) {
  std::string file = kTaggedPage;
  const std::string sound = "/Contents 4 0 R /StructParents 0 ";
  // The new text is padded to the same 33 characters, so that nothing behind it in the file moves.
  file.replace(file.find(sound), sound.size(), "/Contents [4 0 R 10 0 R]         ");
  const size_t end = file.find("xref");
  // This second content stream announces compressed data but holds plain text, so it cannot be
  // decoded and the content of the page is not complete.
  file.insert(end, "10 0 obj " + test::Stream("no data", "/Filter /FlateDecode") + " endobj ");
  document_ = editor_.Open(folder_.Write("damaged.pdf", file));
  Person sheet = Show(kContent, {kHallo});
  for (const auto& [field, shown] :
       {std::pair(u"comboBoxContainerTag", u"Paragraph"), {u"comboBoxLanguage1", u"German"}}) {
    // Each field needs its own expected message, since each attempt is refused separately.
    editor_.Expect(u"content of page 1 cannot be changed");
    TypeAndLeave(sheet, field, u"Other");
    // After the refusal the field returns to what the file has, instead of keeping the text that
    // was not written.
    EXPECT_EQ(sheet.Read(field), shown);
  }
  EXPECT_FALSE(document_->IsChanged());
}

TEST_F(PropertySheet, RemovesEmptiedTextsAndRefusesWhatCannotBe) {
  // The selected row is the content below the tag, and the sheet shows the tag that it belongs to.
  Person sheet = Show(kTags, {{u"First", u"Hallo"}});
  EXPECT_EQ(sheet.Read(u"comboBoxLanguage2"), u"English UK");
  editor_.Expect(u"ID already exists");
  // The other paragraph has this ID already.
  TypeAndLeave(sheet, u"lineEditID", u"two");
  EXPECT_EQ(sheet.Read(u"lineEditID"), u"one");
  editor_.Expect(u"1 to 128");
  // With 129 characters the type is one too long.
  TypeAndLeave(sheet, u"comboBoxType", std::u16string(129, u'x'));
  EXPECT_EQ(sheet.Read(u"comboBoxType"), u"Paragraph");
  // A refused edit must not leave an empty step that the user would have to undo.
  EXPECT_EQ(Steps(), 0);

  // Emptying a text removes its key altogether, which differs from storing an empty string.
  TypeAndLeave(sheet, u"lineEditActualText", u"");
  // Closing the sheet writes too.
  sheet.Type(u"comboBoxLanguage2", u"");
  sheet.Press(Kivra::kKeyEscape);
  EXPECT_FALSE(editor_.IsShown(kSheet));
  for (const char* part : {"/ActualText", "/Lang (EN-GB)", "/Lang ()"}) EXPECT_HAS_NO(Objects(), part);

  // The sheet is opened again so that it can be seen to follow the undoing, and not just the file.
  Show(kTags, {{u"First"}});
  while (Steps() > 0) document_->Undo().Undo();
  // Undoing every step gives the original text back, including the keys that had been removed.
  EXPECT_EQ(Objects(), original_);
  EXPECT_EQ(sheet.Read(u"lineEditActualText"), u"Hello");
}

TEST_F(PropertySheet, EditsTheSequencesAroundSelectedContent) {
  Person sheet = Show(kContent, {kHallo, kSalut});
  EXPECT_EQ(sheet.Read(u"labelType"), u"Container");
  // The languages of the two sequences differ, and here the one selected last is shown.
  EXPECT_EQ(sheet.Read(u"comboBoxLanguage1"), u"French");
  for (int i = 0; i < 8; ++i) sheet.Press(Kivra::kKeyTab);
  EXPECT_FALSE(document_->IsChanged());

  sheet.Pick(u"comboBoxContainerTag", u"Heading Level 1");
  sheet.Pick(u"comboBoxLanguage1", u"English UK");
  // One edit of both sequences on the page is one step, unlike an edit of two tags, which takes
  // one step for each.
  EXPECT_EQ(Steps(), 2);
  // Tag and language have to be on the same line, and on two lines, one for each sequence.
  EXPECT_EQ(test::Output("echo '" + Changes() + "' | grep -c '/H1.*/Lang *(EN-GB)'"), "2\n") << Changes();

  // What lies in a form belongs to the sequence around the form, and to its tag.
  Show(kContent, {{u"Page 1", u"<Figure>", u"XObject", u"Path"}});
  EXPECT_EQ(sheet.Read(u"labelStructureTag"), u"Picture");
  TypeAndLeave(sheet, u"plainTextEditExpansionText", u"Square");
  // The expansion text goes to the sequence in the content, and the alternate text on this page of
  // the sheet goes to the tag.
  sheet.Pick(u"tabWidget", u"Tag");
  TypeAndLeave(sheet, u"plainTextEditAlternateText", u"Red");
  for (const char* part : {"(Square)", "/Alt (Red)"}) EXPECT_HAS(Changes(), part);

  // This line is neither marked nor tagged, so there is nothing that either field could write to.
  Show(kContent, {{u"Page 1", u"Path"}});
  EXPECT_EQ(sheet.Read(u"labelType"), u"Path");
  EXPECT_FALSE(IsEnabled(sheet, u"comboBoxContainerTag") || IsEnabled(sheet, u"lineEditTitle"));
}

TEST_F(PropertySheet, ShowsTheTagThatTheContentOfALayerGets) {
  std::string file = kTaggedPage;
  const std::string marked = "/P << /MCID 1 /Lang (FR) >> ", layer = "/OC /Layer ";
  // Blanks fill the place of the longer text, so that the content stream keeps its length.
  file.replace(file.find(marked), marked.size(), layer + std::string(marked.size() - layer.size(), ' '));
  document_ = editor_.Open(folder_.Write("layer.pdf", file));
  Person sheet = Show(kContent, {kSalut});
  EXPECT_EQ(sheet.Read(u"comboBoxContainerTag"), u"OC");
  // Once a tag is chosen the sheet has to show it and not OC, which still encloses the same text.
  // The second choice checks that the new tag can itself be changed.
  for (const char16_t* tag : {u"Heading Level 1", u"Paragraph"}) {
    sheet.Pick(u"comboBoxContainerTag", tag);
    EXPECT_EQ(sheet.Read(u"comboBoxContainerTag"), tag);
  }
  // A sequence without properties begins with BMC instead of BDC. Exactly one such line may be
  // there after both choices.
  EXPECT_EQ(test::Output("echo '" + Changes() + "' | grep -c '/P BMC'"), "1\n") << Changes();
}

TEST_F(PropertySheet, ShowsTheContentOfATagAndConvertsItsColours) {
  Person sheet = Show(kTags, {{u"<Picture>"}});
  sheet.Pick(u"tabWidget", u"Content");
  // The type in the structure is Picture, but the content itself is marked as Figure, and this
  // page of the sheet shows the latter.
  EXPECT_EQ(sheet.Read(u"comboBoxContainerTag"), u"Figure");
  sheet.Pick(u"tabWidget", u"Color");
  // The red comes from inside the form, so the colours are looked up through it.
  EXPECT_EQ(sheet.Read(u"labelColorSpaceValue"), u"DeviceRGB");
  sheet.Pick(u"comboBoxConvertTo", u"CMYK");
  sheet.Click(u"checkBoxEmbedProfile");
  sheet.Click(u"pushButtonConvertColors");
  EXPECT_NE(sheet.Read(u"labelColorSpaceValue").find(u"CMYK"), std::u16string::npos);
  // An embedded profile makes the colour space ICCBased, with four components for CMYK.
  for (const char* part : {"/ICCBased", "/N 4"}) EXPECT_HAS(Changes(), part);
  EXPECT_EQ(Steps(), 1);

  // The text sets no colour and so has the initial black of DeviceGray, which together with the
  // converted figure makes more than one colour space.
  Show(kTags, {{u"First"}, {u"<Picture>"}}).Pick(u"tabWidget", u"Color");
  EXPECT_EQ(sheet.Read(u"labelColorSpaceValue"), u"Several color spaces");
}

TEST_F(PropertySheet, OpensEveryEditorAlsoWhereNothingMayBeChanged) {
  const std::pair<const char16_t*, const char16_t*> editors[] = {{u"pushButtonEditTag", u"dlg_editdictionary"},
                                                                 {u"pushButtonEditAttrObj", u"dlg_editdictionary"},
                                                                 {u"pushButtonEditAttrClass", u"dlg_editdictionary"},
                                                                 {u"pushButtonEditAF", u"dlg_associatedfilestags"},
                                                                 {u"pushButtonEditDict", u"dlg_editdictionary"}};
  // Both rounds open the same editors. A locked document leaves them available for viewing, with
  // the fields and the OK button disabled.
  for (const bool isLocked : {false, true}) {
    document_->modifyLocked = isLocked;
    Person sheet = Show(kContent, {kHallo});
    EXPECT_EQ(sheet.Read(u"pushButtonEditDict"), isLocked ? u"View Dictionary..." : u"Edit Dictionary...");
    for (const char16_t* field : {u"comboBoxLanguage1", u"lineEditTitle"}) EXPECT_NE(IsEnabled(sheet, field), isLocked);
    for (const auto& [button, dialog] : editors) {
      // The button has to be visible before it can be clicked. The comparison needs a string
      // object, because comparing two pointers would not compare the text.
      sheet.Pick(u"tabWidget", button == std::u16string(u"pushButtonEditDict") ? u"Content" : u"Tag");
      editor_.Script().Then([&, dialog = dialog](Person& person) {
        EXPECT_EQ(person.GetDialog().GetName(), dialog);
        // The sheet is hidden for as long as an editor is open.
        EXPECT_FALSE(editor_.IsShown(kSheet));
        const auto box = person.GetDialog().GetElement<Kivra::ButtonBox>(u"buttonBox");
        // The state of the OK button is checked just for the dialogs that have a tree.
        if (person.GetTree()) {
          EXPECT_NE(box->GetButton(Kivra::kOKButton)->IsEnabled(), isLocked);
        }
        person.Close();
      });
      sheet.Click(button);
    }
    sheet.Pick(u"tabWidget", u"Color");
    EXPECT_NE(IsEnabled(sheet, u"pushButtonConvertColors"), isLocked);
  }
  EXPECT_FALSE(document_->IsChanged());
}

TEST_F(PropertySheet, WritesToTheDocumentThatItShows) {
  Person sheet = Show(kTags, {{u"First"}});
  // The field is not left, so the text is still pending when the other document comes to the
  // front.
  sheet.Type(u"lineEditTitle", u"Typed");
  QN_Document* other = editor_.Open(folder_.Write("other.pdf", kTaggedPage));
  EXPECT_FALSE(other->IsChanged() || IsEnabled(sheet, u"lineEditTitle"));
  // The pending title went to the document it was typed for, once, and not to the one that is
  // active now.
  EXPECT_EQ(Changes(), "  /T (Typed)\n");
}

TEST_F(PropertySheet, KeepsToTheSelectionWhateverIsEdited) {
  Person sheet = Show(kContent, {kHallo});
  sheet.Pick(u"tabWidget", u"Tag");
  TypeAndLeave(sheet, u"lineEditTitle", u"Intro");
  // Leaves one step to redo, which the loop uses to change the first tag while something else is
  // selected.
  document_->Undo().Undo();
  EXPECT_EQ(sheet.Read(u"lineEditTitle"), u"First");
  for (const auto& [panel, row] : {std::pair(kTags, Path{u"Second"}), {kContent, kSalut}}) {
    Show(panel, {row});
    // Changes the title of the first tag again. The sheet must stay with the second one, whichever
    // panel it was selected in, and the undo below makes the step available for the next round.
    document_->Undo().Redo();
    EXPECT_EQ(sheet.Read(u"lineEditTitle"), u"Second");
    document_->Undo().Undo();
  }
}

TEST_F(PropertySheet, ShowsWhatIsSelectedInThePanelInFront) {
  Show(kContent, {kSalut});
  Person sheet = Show(kTags, {{u"First"}});
  // The content panel still has its own selection, whose tag is the second paragraph, so the sheet
  // turns from the first tag to that one.
  editor_.ShowPanel(kContent);
  EXPECT_EQ(sheet.Read(u"lineEditTitle"), u"Second");
  editor_.Open(folder_.Write("other.pdf", kTaggedPage));
  // Coming back to the document restores what was shown before the other one was opened.
  editor_.Application().Activate(document_);
  EXPECT_EQ(sheet.Read(u"lineEditTitle"), u"Second");
}

TEST_F(PropertySheet, ShowsTheContentThatItsTagHasNow) {
  Person tags = editor_.ShowPanel(kTags);
  Kivra::TreeView& tree = *tags.GetTree();
  tags.Click(tree, Kivra::FindRow(tree, {u"Tags", u"First", u"Hallo"}));
  // The move takes the only content away from the first tag and gives it to the second.
  EXPECT_TRUE(tree.Drag(Kivra::FindRow(tree, {u"Tags", u"Second"}), false));
  Person sheet = Show(kTags, {{u"First"}});
  // The first round finds the tag without content. Undoing the move gives it back, and the open
  // sheet has to notice that by itself.
  for (const bool hasContent : {false, true}) {
    EXPECT_EQ(IsEnabled(sheet, u"comboBoxLanguage1"), hasContent);
    document_->Undo().Undo();
  }
}

TEST_F(PropertySheet, LetsGoOfWhatIsDeleted) {
  Person sheet = Show(kContent, {kHallo});
  // The blank page is added first, so that a page remains when the one with the selected content
  // is deleted.
  document_->InsertBlankPages(1, 1);
  document_->DeletePages({0});
  document_->Save();
  for (const char16_t* field : {u"comboBoxLanguage1", u"lineEditTitle"}) EXPECT_FALSE(IsEnabled(sheet, field));
}

TEST_F(PropertySheet, OutlivesItsDocumentAtAnyStep) {
  // The fixture has this file open already, and each round below has to start by opening it
  // afresh.
  document_->Close();
  const int steps = editor_.CloseAtEveryStep(folder_.Path("odd.pdf"), [&] {
    const auto isOpen = [&] { return editor_.Application().ActiveDocument() != nullptr; };
    Choose(kTags, {{u"First"}}, u"Properties...");
    // If the document closed while the menu was up, there is no sheet to go on with.
    if (!isOpen()) return;
    Person sheet = editor_.At(kSheet);
    editor_.Expect(u"ID already exists");
    TypeAndLeave(sheet, u"lineEditID", u"two");
    editor_.Script().Then([](Person& person) { person.Click(u"buttonBox:OK"); });
    // The document may have closed with the message about the ID, or later with the editor of the
    // tag, so it is asked again before each action.
    if (isOpen()) sheet.Click(u"pushButtonEditTag");
    if (isOpen()) sheet.Type(u"lineEditTitle", u"Typed");
    // The sheet itself outlives the document, but its field may be enabled only while there is
    // something to write to.
    EXPECT_EQ(IsEnabled(sheet, u"lineEditTitle"), isOpen());
  });
  // The menu entry, the expected message and the queued click on OK are the three steps.
  EXPECT_EQ(steps, 3);
}

TEST_F(PropertySheet, TagsPanelFollowsTheRoleMap) {
  editor_.Script().Then([&](Person& roles) {
    Add(roles, {{u"lineEditNewName", u"Picture"}, {u"comboBoxMapRole", u"Figure"}});
    roles.Click(u"buttonBox:OK");
  });
  Choose(kTags, {{u"First"}}, u"Edit Role Map...");
  // The file has no role map at first, so the type appears under its own name. After the mapping
  // the tree has to show the standard type without being reopened.
  EXPECT_HAS(Kivra::PrintTree(*editor_.ShowPanel(kTags).GetTree()), "<Figure>");
}

}  // namespace
}  // namespace accessibility_plugin
