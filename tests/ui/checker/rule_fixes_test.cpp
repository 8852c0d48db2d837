// Fixing failed rules from the checker panel, to the saved file.
#include "common/drawing/highlights.h"
#include "common/sibling_tables.h"
#include "platform/interface/accessibility_rules.h"
#include "tests/support/other_plugin.h"
#include "tests/support/outlined_pdf.h"
#include "tests/support/sibling_plugins.h"
#include "tests/ui/checker/checker.h"

namespace accessibility_plugin {
namespace {

// Runs the check, picks an entry from the menu of a rule's row and follows the effect through the
// row, the report, undo and the saved file. A test opens a document, checks it, and only then
// fixes, since the rows come from the check. Whatever a fix will ask has to be prepared
// beforehand: dialogs through the editor's script, answers of other plug-ins through the fields of
// siblings_. The row is read again after each step, because it has to follow the document and not
// the claim of whoever changed it.
class RuleFixes : public test::Checker {
 protected:
  // Runs after siblings_ has been constructed, so the lookup happens when the other plug-ins are
  // already there.
  RuleFixes() { FindSiblingTables(); }

  /// Answers what the row says afterwards.
  std::string Fix(const Path& path) {
    // Choose queues the entry and then opens the menu with a right click. A dialog that the entry
    // brings up is answered within this call, so its script must be queued earlier.
    Choose(path, u"Fix");
    return Row(path);
  }
  // The file gets an empty user password and the owner password "owner": opened with the former,
  // the permissions bind; with the latter, the reader is the owner. The unsigned number has the
  // same 32 bits as the signed one, 4294967296 - 532 = 4294966764.
  void OpenEncrypted(const std::string& permissions, const std::string& password) {
    const std::string plain = folder_.Write("plain.pdf", test::TextPages(1));
    // Some write the permissions as a number without sign.
    test::Output("qpdf --allow-weak-crypto --encrypt '' owner 128 " + permissions + " -- " + plain + " " +
                 folder_.Path("a.pdf") + " && sed -i 's|/P -532 |/P 4294966764 |' " + folder_.Path("a.pdf"));
    // Open would write a new file over the encrypted one. The name has to be a.pdf, because Report
    // looks for the report of that name.
    document_ = editor_.Open(folder_.Path("a.pdf"), password);
  }

  // Paths run from the section to the rule and need only the beginning of a row's text: "Primary"
  // finds "Primary language - Failed". That is why they still fit after the result behind the name
  // has changed.
  const Path kTagged = {u"Document", u"Tagged PDF"};
  const Path kTitle = {u"Document", u"Title"};
  const Path kFigures = {u"Alternate Text", u"Alternate text of figures"};
  test::SiblingPlugins siblings_{editor_.Application()};
};

TEST_F(RuleFixes, MakeAnUntaggedDocumentPass) {
  Open(test::TextPages(21));
  Check();
  EXPECT_EQ(Fix(kTagged), "Tagged PDF - Passed");
  // Undo and redo must move the row along without a new check.
  document_->Undo().Undo();
  EXPECT_EQ(Row(kTagged), "Tagged PDF - Failed");
  document_->Undo().Redo();
  EXPECT_EQ(Row(kTagged), "Tagged PDF - Passed");
  EXPECT_EQ(Row({u"Page Content"}), "Page Content");
  EXPECT_EQ(Fix(kTitle), "Title - Failed") << "cancelled";
  siblings_.title = u"Library";
  EXPECT_EQ(Fix(kTitle), "Title - Passed");
  // The other plug-in reports a language, but the row is judged by what the document holds
  // afterwards.
  siblings_.language = u"not a language";
  EXPECT_EQ(Fix({u"Document", u"Primary"}), "Primary language - Failed") << "whatever the other plug-in claims";
  siblings_.language = u"en-GB";
  Fix({u"Document", u"Primary"});
  // Bookmarks are made from the headings, so the title of the last chapter is expected among them
  // below.
  siblings_.bookmarkType = u"H1";
  Fix({u"Document", u"Bookmarks"});
  EXPECT_HAS(Report(), "Failed:0<");

  const std::string structure = Saved("pdfinfo -struct-text");
  // The word behind the number keeps "page 1" from matching "page 10" to "page 19".
  EXPECT_LT(structure.find("page 1 has"), structure.find("page 2 has"));
  EXPECT_HAS(structure, "page 21 has");
  const std::string objects = Saved("qpdf --json");
  for (const char* part : {"\"/Marked\": true", "\"u:Library\"", "\"u:en-GB\"", "\"title\": \"Chapter 21\""})
    EXPECT_HAS(objects, part);
}

// The document gets its tags from another command after the check, so the row still says Failed
// when the fix starts. The fix has to notice the tags: a single undo step, that of the tagging,
// proves that it added nothing of its own.
TEST_F(RuleFixes, LeaveTagsThatTheDocumentHasGotSinceTheCheck) {
  Open(test::TextPages(1));
  Check();
  editor_.Run("Accessibility_AutoTag_AutoDoc");
  editor_.ShowPanel("ShowHideAccChecker");
  EXPECT_EQ(Fix(kTagged), "Tagged PDF - Passed");
  EXPECT_EQ(document_->Undo().CountUndo(), 1);
}

TEST_F(RuleFixes, ShowTheFiguresThatTheDocumentHasGotSinceTheCheck) {
  // The inline image gives the tagging a figure that did not exist at the time of the check.
  Open(test::OutlinedPdf("Figure(a)", "", "q 60 0 0 60 50 50 cm BI /W 1 /H 1 /CS /G /BPC 8 ID x EI Q\n"));
  Check();
  editor_.Run("Accessibility_AutoTag_AutoDoc");
  editor_.ShowPanel("ShowHideAccChecker");
  // The script needs a dialog to press Cancel in, so the fix has to find the new figure first.
  // What the row says afterwards is not compared.
  editor_.Script().Then([](Kivra::Person& person) { person.Click(u"buttonBox:Cancel"); });
  Fix(kFigures);
}

TEST_F(RuleFixes, KeepTheTagsOfADocumentThatOnlyLacksTheMark) {
  std::string file = test::Figures();
  // Both texts have 12 characters, so the offsets in the file's cross-reference table stay right.
  file.replace(file.find("/Marked true"), 12, "/Other  true");
  Open(file);
  Check();
  EXPECT_EQ(Fix(kTagged), "Tagged PDF - Passed");
  const std::string objects = Saved("qpdf --json");
  EXPECT_HAS(objects, "\"/Marked\": true");
  // The text belongs to an old tag; had the fix built new tags instead of setting the mark, it
  // would be gone.
  EXPECT_HAS(objects, "\"/Alt\"");
}

TEST_F(RuleFixes, TagWhatAScrapOfAStructureLeavesOut) {
  const std::string text = "BT /F 10 Tf 50 300 Td (The library is closed at night.) Tj ET ";
  // The first case has a tagged heading but no mark, and a sentence outside the tags. The second
  // has the mark, but its only tag has no content. Both must end with the sentence tagged, and in
  // the first the heading must survive.
  const struct {
    const char* what;
    const char* marking;
    std::string content;
    const char* kids;
    const char* kept;
  } cases[] = {
      {"a heading that somebody has tagged", "",
       "/H1 << /MCID 0 >> BDC BT /F 20 Tf 50 350 Td (Books) Tj ET EMC " + text, "<< /S /H1 /Pg 3 0 R /K 0 >>", "H1"},
      {"a figure without content", "/MarkInfo << /Marked true >>", text, "<< /S /Figure /Alt (Map) >>", ""},
  };
  for (const auto& [what, marking, content, kids, kept] : cases) {
    // All cases are written to the same path, so the document before has to let go of it.
    if (document_) document_->Close();
    Open(test::Pdf({"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 5 0 R " + std::string(marking) + " >>",
                    "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 400 400] >>",
                    "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /StructParents 0 /Resources << /Font << /F << "
                    "/Subtype /Type1 /BaseFont /Helvetica >> >> >> >>",
                    test::Stream(content), "<< /Type /StructTreeRoot /K [" + std::string(kids) + "] >>"}));
    Check();
    EXPECT_EQ(Row(kTagged), "Tagged PDF - Failed") << what;
    EXPECT_EQ(Fix(kTagged), "Tagged PDF - Passed") << what;
    EXPECT_EQ(Row({u"Page Content", u"Tagged content"}), "Tagged content - Passed") << what;
    const std::string structure = Saved("pdfinfo -struct-text");
    EXPECT_HAS(structure, "closed at night");
    EXPECT_HAS(structure, kept);
    EXPECT_EQ(Saved("qpdf --json").find("pdfuaid"), std::string::npos) << "nobody has converted it";
    // One undo takes back the whole fix: no step is left, and the row fails again.
    document_->Undo().Undo();
    EXPECT_EQ(document_->Undo().CountUndo(), 0) << what;
    EXPECT_EQ(Row(kTagged), "Tagged PDF - Failed") << what;
  }
}

TEST_F(RuleFixes, GiveFiguresTheirTexts) {
  Open(test::Figures());
  Check();
  // The dialog starts at the figure whose row was clicked, yet counts all three. The second figure
  // becomes decoration, and the third gets only blanks, which do not count as a text.
  editor_.Script().Then([](Kivra::Person& person) {
    EXPECT_EQ(person.Read(u"labelImage_Range"), u"Figure 2 of 3");
    person.Click(u"checkBox_Decorate");
    person.Click(u"pushButton_Next");
    person.Type(u"textEdit_Atext", u"  ");
    person.Click(u"buttonBox:OK");
  });
  Choose({kFigures[0], kFigures[1], u"Figure 2"}, u"Fix");
  EXPECT_EQ(Row(kFigures), "Alternate text of figures - Failed");
  // The second figure has left the list, so the third has moved up and is now called Figure 2. The
  // first still fails for its blank text, which leaves two rows and no Figure 3.
  EXPECT_EQ(Tree().GetItemText(Tree().GetSelectedItem()), u"Figure 2");
  EXPECT_EQ(Row({kFigures[0], kFigures[1], u"Figure 3"}), "");

  // Two figures are left: the first gets a text and the other becomes decoration, so nothing fails
  // any more.
  editor_.Script().Then([](Kivra::Person& person) {
    person.Type(u"textEdit_Atext", u"Logo");
    person.Click(u"pushButton_Next");
    person.Click(u"checkBox_Decorate");
    person.Click(u"buttonBox:OK");
  });
  EXPECT_EQ(Fix(kFigures), "Alternate text of figures - Passed");
  EXPECT_FALSE(Tree().HasChildren(Kivra::FindRow(Tree(), kFigures)));
  document_->Undo().Undo();
  EXPECT_EQ(Row(kFigures), "Alternate text of figures - Failed");
  document_->Undo().Redo();
  EXPECT_EQ(Row(kFigures), "Alternate text of figures - Passed");
  Choose(kFigures, u"Skip Rule");
  // Undo takes back the text of the figure but not the skipping, which is no change to the
  // document. The redo below brings the text back before saving.
  document_->Undo().Undo();
  EXPECT_EQ(Row(kFigures), "Alternate text of figures - Skipped");
  document_->Undo().Redo();
  EXPECT_HAS(Saved("qpdf --json"), "\"/Alt\": \"u:Logo\"");
}

TEST_F(RuleFixes, BringAllThatIsSaidUpToDateTogether) {
  const Path orphans = {u"Alternate Text", u"Alternate text without content"};
  // Has to be set before the check, so that the report also goes into the document as an
  // attachment.
  PreferencesSetInt(u"Accessibility\\Checker\\Report", u"bAttach", 1);
  Open(test::Figures());
  Check();
  const std::string before = Report();
  // Saves first, because qpdf takes the attachment out of the file on the disk. The copy then goes
  // through the same reader as the report beside the document, so the two can be compared.
  const auto attached = [&] {
    document_->Save();
    test::Output("qpdf --show-attachment=a.pdf.accreport.html " + document_->Path() + " > " + folder_.Path("copy"));
    return test::ReadReport(folder_.Path("copy"));
  };
  // The third figure shows nothing, so that its text has nothing to describe.
  editor_.Script().Then([](Kivra::Person& person) {
    // Three texts need only two steps forward, as the last figure has none behind it.
    for (int i = 0; i < 3; ++i) {
      person.Type(u"textEdit_Atext", u"Logo");
      if (i < 2) person.Click(u"pushButton_Next");
    }
    person.Click(u"buttonBox:OK");
  });
  EXPECT_EQ(Fix(kFigures), "Alternate text of figures - Passed");
  // Fixing one rule has broken another. Row, report and attachment must all tell so, although only
  // the first rule was fixed.
  EXPECT_EQ(Row(orphans), "Alternate text without content - Failed");
  EXPECT_HAS(Report(), "Alternate text without content</td><td> Failed");
  EXPECT_EQ(attached(), Report());
  document_->Undo().Undo();
  EXPECT_EQ(Row(orphans), "Alternate text without content - Passed");
  EXPECT_EQ(Report(), before);
  EXPECT_EQ(attached(), before);
  // It stays one report, whatever the document is called by then.
  ASSERT_TRUE(document_->SaveAs(folder_.Path("b.pdf")));
  // The document is b.pdf by now, while Report and the attachment still go by the name a.pdf.
  document_->Undo().Redo();
  EXPECT_HAS(Report(), "Alternate text without content</td><td> Failed");
  EXPECT_EQ(attached(), Report());
}

// Each page has a figure without a text, but the check is limited to a part of the pages. The
// dialog is closed after one text without going on to a next figure, and the rule passes all the
// same.
TEST_F(RuleFixes, LookAtThePagesOfTheCheckOnly) {
  Open(test::Pdf({"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 5 0 R /MarkInfo << /Marked true >> >>",
                  "<< /Type /Pages /Kids [3 0 R 4 0 R] /Count 2 /MediaBox [0 0 200 300] >>",
                  "<< /Type /Page /Parent 2 0 R /Contents 6 0 R >>", "<< /Type /Page /Parent 2 0 R /Contents 6 0 R >>",
                  "<< /Type /StructTreeRoot /K [<< /S /Figure /Pg 3 0 R /K 0 >> << /S /Figure /Pg 4 0 R /K 0 >>] >>",
                  test::Stream("/Figure << /MCID 0 >> BDC 10 200 50 20 re f EMC")}));
  PreferencesSetInt(u"Accessibility\\Checker", u"bAllPage", 0);
  PreferencesSetString(u"Accessibility\\Checker", u"PageRange", u"0,");
  Check();
  editor_.Script().Then([](Kivra::Person& person) {
    person.Type(u"textEdit_Atext", u"Logo");
    person.Click(u"buttonBox:OK");
  });
  EXPECT_EQ(Fix(kFigures), "Alternate text of figures - Passed");
}

TEST_F(RuleFixes, MakeAFormPass) {
  // Object 10 comes first among the pages, so the fields lie on the second one, object 3. The text
  // field names object 10 as its page and gives its upper corner first, 70 before 50.
  Open(test::Pdf({"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 4 0 R /AcroForm << /Fields [6 0 R 9 0 R] >> >>",
                  "<< /Type /Pages /Kids [10 0 R 3 0 R] /Count 2 /MediaBox [0 0 200 200] >>",
                  "<< /Type /Page /Parent 2 0 R /Annots [7 0 R 8 0 R 9 0 R] >>", "<< /Type /StructTreeRoot /K 5 0 R >>",
                  "<< /S /Sect /P 4 0 R >>", "<< /FT /Btn /Ff 32768 /T (size) /Kids [7 0 R 8 0 R] >>",
                  "<< /Subtype /Widget /Parent 6 0 R /Rect [10 150 30 170] >>",
                  "<< /Subtype /Widget /Parent 6 0 R /Rect [10 50 30 70] >>",
                  "<< /Subtype /Widget /FT /Tx /T (name) /Rect [50 70 150 50] /P 10 0 R >>",
                  "<< /Type /Page /Parent 2 0 R >>"}));
  Check();
  // The two buttons of the group "size" count as fields of their own, which makes the text field
  // the third.
  Click({u"Forms", u"Tagged form fields", u"Field 3"});
  // Highlights count pages from 0, so 1 is the second page, where the field really is. The top is
  // the larger of 70 and 50.
  EXPECT_EQ(GetHighlights(document_).at(1).at(0).top, 70) << "whichever corners and page the field names";
  EXPECT_EQ(Fix({u"Forms", u"Tagged form fields"}), "Tagged form fields - Passed");
  // Once the fix has tagged the fields, the command for the same work has nothing to offer.
  EXPECT_FALSE(editor_.Press("Accessibility_AutoTag_AutoForm"));
  siblings_.fieldDescription = u"Please fill in";
  Fix({u"Forms", u"Field descriptions"});
  EXPECT_EQ(Row({u"Forms"}), "Forms");

  EXPECT_EQ(Row({u"Page Content", u"Tab order", u"Page"}), "Page 2");
  editor_.Expect(u"Tab order set");
  EXPECT_EQ(Fix({u"Page Content", u"Tab order"}), "Tab order - Passed");
  EXPECT_HAS(Saved("qpdf --json"), "\"/Tabs\": \"/S\"");
  // grep counts lines, one for each reference from the structure to a widget: two buttons and one
  // text field.
  EXPECT_EQ(test::Output("qpdf --json " + document_->Path() + " | grep -c /OBJR"), "3\n");
}

TEST_F(RuleFixes, HaveTheTextOfAScanRecognised) {
  const std::string scan = "q 99 0 0 99 0 0 cm /I Do Q ";
  Open(
      test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 99 99] >>",
                 "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /Resources << /XObject << /I 5 0 R >> /Font << /F << "
                 "/Subtype /Type1 /BaseFont /Helvetica >> >> >> >>",
                 test::Stream(scan),
                 test::Stream("a", "/Subtype /Image /Width 1 /Height 1 /ColorSpace /DeviceGray /BitsPerComponent 8")}));
  Check();
  // The recognition hands back the scan without any text, so running it is not enough to pass.
  siblings_.recognisedContent = scan;
  EXPECT_EQ(Fix({u"Document", u"Image-only"}), "Image-only PDF - Failed");
  // The rendering mode 3 draws nothing: the text lies unseen over the picture and still counts.
  siblings_.recognisedContent += "BT 3 Tr /F 9 Tf 9 9 Td (Read) Tj ET";
  EXPECT_EQ(Fix({u"Document", u"Image-only"}), "Image-only PDF - Passed");
}

TEST_F(RuleFixes, FollowTheOwnerWhoTakesTheProtectionOff) {
  const Path permission = {u"Document", u"Accessibility permission"};
  OpenEncrypted("--extract=n --accessibility=n", "owner");
  Check();
  EXPECT_HAS(Report(), "permission flag</td><td> Failed");
  EXPECT_EQ(Fix(permission), "Accessibility permission flag - Failed");
  // The fix only leads to the security page of the properties; taking the protection off is left
  // to the person.
  EXPECT_EQ(editor_.properties, std::vector<std::u16string>{u"Security"});
  test::Call(lumarch_extension::kRefreshCheckRule, document_->Pdf(), kExtractionRule);
  EXPECT_EQ(Row(permission), "Accessibility permission flag - Failed") << "though the owner may do all";
  // No refresh is asked for here: the row has to notice the removal by itself.
  document_->RemoveProtection();
  EXPECT_EQ(Row(permission), "Accessibility permission flag - Passed");
}

TEST_F(RuleFixes, FollowAnotherPlugInThatTakesTheProtectionOff) {
  const Path permission = {u"Document", u"Accessibility permission"};
  OpenEncrypted("--extract=n --accessibility=n", "owner");
  Check();
  Fix(permission);
  // Goes past the editor's document straight to the PDF, so the row does not learn of it until
  // somebody asks for its rule. Asking for the title rule leaves it as it was.
  document_->Pdf()->RemoveEncryption();
  test::Call(lumarch_extension::kRefreshCheckRule, document_->Pdf(), kTitleRule);
  EXPECT_EQ(Row(permission), "Accessibility permission flag - Failed");
  test::Call(lumarch_extension::kRefreshCheckRule, document_->Pdf(), kExtractionRule);
  EXPECT_EQ(Row(permission), "Accessibility permission flag - Passed");
}

TEST_F(RuleFixes, AreRefusedWhereNothingMayBeChanged) {
  // The empty password opens the file as a mere user, so the ban on changes holds. As owner, the
  // fixes would be allowed.
  OpenEncrypted("--modify=none --extract=n --accessibility=n", "");
  Check();
  EXPECT_EQ(Row({u"Document", u"Accessibility permission"}), "Accessibility permission flag - Failed");
  // With a title at hand, the fix of the title can only fail because of the ban, and not for lack
  // of an answer.
  siblings_.title = u"Library";
  for (const Path& rule : {kTagged, kTitle}) {
    editor_.Expect(u"does not allow changes");
    EXPECT_TRUE(Fix(rule).ends_with("Failed"));
  }
  EXPECT_FALSE(document_->IsChanged());
}

TEST_F(RuleFixes, EndWhenTheDocumentClosesAtAnyStep) {
  const auto press = [](const char16_t* button) { return [button](Kivra::Person& person) { person.Click(button); }; };
  // Each case takes another way through the panel: tagging, the dialog for figures, a new check
  // and the options. Without a button no dialog is answered.
  const struct {
    std::string pdf;
    Path row;
    const char16_t* entry;
    const char16_t* button = nullptr;
  } cases[] = {
      {test::TextPages(2), kTagged, u"Fix"},
      {test::Figures(), {kFigures[0], kFigures[1], u"Figure 2"}, u"Fix", u"buttonBox:OK"},
      {test::Figures(), {u"Document"}, u"Check Again"},
      {test::Figures(), kTitle, u"Options", u"pushButton_OK"},
  };
  for (const auto& [pdf, row, entry, button] : cases) {
    const int steps =
        editor_.CloseAtEveryStep(folder_.Write("a.pdf", pdf), [&, &row = row, entry = entry, button = button] {
          Check();
          // The document may close during the check already, and then there is no row left to
          // click.
          if (!editor_.Application().ActiveDocument()) return;
          if (button) editor_.Script().Then(press(button));
          Choose(row, entry);
        });
    // The number of steps must show that closing struck within the work and not only at its start.
    EXPECT_GT(steps, 8);
  }
}

}  // namespace
}  // namespace accessibility_plugin
