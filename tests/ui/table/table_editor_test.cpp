// The table editor through mouse, menu and dialogs. What was written is read from the saved file.
#include <gtest/gtest.h>

#include <regex>

#include "common/document_access.h"
#include "common/drawing/page_views.h"
#include "common/preferences.h"
#include "core/application.h"
#include "platform/host/application/page.h"
#include "platform/interface/application.h"
#include "platform/kivra/button.h"
#include "platform/kivra/combo_box.h"
#include "platform/windows/desktop.h"
#include "platform/windows/user.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"
#include "tests/support/outlined_pdf.h"
#include "tests/support/panel_user.h"
#include "ui/order/reading_order_tool_handler.h"
#include "ui/table/table_editor_tool_handler.h"
#include "ui/table/table_render_options.h"

namespace accessibility_plugin {
namespace {

using Kivra::Person;
using test::GetOutlinePoint;
using Texts = std::vector<std::string>;

constexpr char16_t kProperties[] = u"Table Cell Properties...";
constexpr char16_t kGenerate[] = u"Generate IDs for Header Cells";
constexpr char16_t kOK[] = u"buttonBox:OK";
// A bar in an outline begins a new page. The table starts on page 1 and its last row stands on
// page 2, so the generated ID of Week is R3C1 although it is first on its page.
constexpr char kTwoPages[] = "P(a) | Table(TR(TH(Day) TH(Tide)) TR(TD(Mon) TD(low)) | TR(TH(Week) TD(high)))";

// The scope goes in as a PDF name, so it must be a plain word such as Row or Column.
std::string Header(const std::string& scope, const std::string& text) {
  return "TH{/A << /O /Table /Scope /" + scope + " >>}(" + text + ")";
}

// The name must belong to a button of the dialog that is open, because the result of the cast is
// used without a check.
bool IsTicked(Person& person, const char16_t* button) {
  return std::dynamic_pointer_cast<Kivra::Button>(person.GetDialog().GetElementByName(button))->GetCheck();
}

// Tests open a table with Edit, act on it through Choose or Change, and read the outcome with
// FindSaved, which saves the document and lets command line tools parse it. Scripted answers go
// into the editor before the click that brings up the menu or dialog they are for.
class TableEditor : public testing::Test {
 protected:
  // The render options live outside the fixture. Without the reset, a test that switches off an
  // overlay would change what the next test sees.
  ~TableEditor() override { *LoadTableRenderOptions() = {}; }

  static CTableEditorToolHandler& Tool() { return *theApp.GetTableEditorToolHandler(); }
  // Follows page_, which Edit sets. A test that turns the page in another way has to keep page_ in
  // step, or its clicks land in the wrong view.
  QN_PageView& View() { return *document_->View().PageView(page_); }
  bool IsEditing() { return lumarch::GetTableEditorMgr().GetTableEditor(document_->Pdf())->IsEditing(); }

  void Open(const std::string& pdf) {
    // Each file gets its own number, 1.pdf, then 2.pdf, so a test can open a second document while
    // the first is still open. document_ then means the newest one.
    document_ = editor_.Open(folder_.Write(std::to_string(++opened_) + ".pdf", pdf));
  }
  /// Opens the table in the first line of the page.
  bool Edit(const std::string& pdf, int page = 0, FloatPoint point = GetOutlinePoint(0, 1)) {
    Open(pdf);
    document_->View().GotoPage(page_ = page);
    // The result tells whether a table was opened, so callers can assert on it before they click.
    return Tool().EditTableAt(document_->Pdf(), document_->Page(page)->Content(), point);
  }
  bool EditOutline(const std::string& outline, int page = 0) { return Edit(test::OutlinedPdf(outline), page); }

  // Rows count from the top of the page on show, not from the start of the table. Row 0 on a later
  // page is the first table row printed there.
  void Click(int row, int column) {
    editor_.Click(View(), GetOutlinePoint(row, column).x, GetOutlinePoint(row, column).y);
  }
  void Choose(int row, int column, const std::u16string& entry) {
    // Queued first, because the right click below is what brings up the menu.
    editor_.Script().Choose(entry);
    editor_.RightClick(View(), GetOutlinePoint(row, column).x, GetOutlinePoint(row, column).y);
  }
  void Change(int row, int column, const std::function<void(Person&)>& step) {
    // The step is copied into the script and queued before Choose, whose click opens the dialog.
    // OK is pressed after each step, so a step that only reads values also sends the dialog
    // through its write path.
    editor_.Script().Then([step](Person& person) {
      step(person);
      person.Click(kOK);
    });
    Choose(row, column, kProperties);
  }

  /// What the saved file has in the places of the pattern's group.
  Texts FindSaved(const std::string& pattern, const std::string& command = "qpdf --json --json-stream-data=none") {
    const std::string path = folder_.Path("saved.pdf");
    EXPECT_TRUE(document_->SaveAs(path));
    int status = 0;
    // Every look at the saved file also checks that its syntax is sound. A failure is reported,
    // but the search goes on.
    const std::string complaints = test::Output("qpdf --check " + path, &status);
    EXPECT_EQ(status, 0) << complaints;
    // Runs of white space become one space, so a pattern can reach across line ends. The path
    // comes last on the command line, which is why the "sh -c" commands take it as $0.
    const std::string text = std::regex_replace(test::Output(command + " " + path), std::regex("\\s+"), " ");
    const std::regex wanted(pattern);
    Texts found;
    // Matches come in the order of the tool's output. The pattern needs a group, since only the
    // first group is kept.
    for (std::sregex_iterator match(text.begin(), text.end(), wanted), end; match != end; ++match)
      found.push_back((*match)[1]);
    return found;
  }
  // The "u:" is how qpdf marks a text string in JSON. Asking for /K right after the ID picks
  // structure elements and passes over the entries of the IDTree.
  Texts GetSavedIds() { return FindSaved("\"/ID\": \"u:(.*?)\", \"/K\""); }

  /// The colour over the white page.
  uint32_t GetFilm(FloatPoint point) {
    // Painting comes first, so that the pixel shows the latest state of the table.
    editor_.Paint();
    IntPoint place;
    CGeneralUtils::PagePointToDevice(&View(), point, &place);
    const HDC screen = GetDC(document_->View().Window());
    const uint32_t color = windows::PixelAt(screen, place.x, place.y);
    ReleaseDC(document_->View().Window(), screen);
    return color;
  }
  uint32_t GetFilm(int row, int column) {
    return GetFilm({GetOutlinePoint(row, column).x + 3, GetOutlinePoint(row).y + 1});
  }
  // These are blends of the film with white paper, so they hold only at points that no text
  // covers.
  static constexpr uint32_t kPaper = 0xFFFFFF, kHeader = 0xFFCDCD, kData = 0xCDCDCD, kNoHeader = 0xFFCDE6;

  // Members are destroyed in reverse order, so the editor goes before the folder whose files it
  // has open.
  test::TemporaryFolder folder_;
  test::Editor editor_;
  // Null until Open is called. View, IsEditing and FindSaved all need it.
  QN_Document* document_ = nullptr;
  int page_ = 0;
  int opened_ = 0;
};

// An ID is made of row, column and the start of the text: "Quarterly" in the third column gives
// R1C3_Quarterl, cut after eight letters. Headers that have an ID keep it.
TEST_F(TableEditor, HeaderCellsGetIdsOnce) {
  // In the third case a data cell already holds R1C1_a, the name the first header would get, so
  // that header becomes R1C1_#1_a instead.
  const struct {
    std::string outline;
    int page;
    Texts ids;
  } kCases[] = {
      {"Table(THead(TR(TH(Station) TH(Level) TH(Quarterly))) TBody(TR(TD(a) TD(b) TD(c))))",
       0,
       {"R1C1_Station", "R1C2_Level", "R1C3_Quarterl"}},
      {"Table(TR(TD() TH(Gr\\366\\337e) TH{/ID (own)}(c)) TR(TD(a) TD(b) TD(c)))", 0, {"R1C2_Größe", "own"}},
      {"Table(TR(TH(a) TH(b) TD{/ID (R1C1_a)}(c)))", 0, {"R1C1_#1_a", "R1C2_b", "R1C1_a"}},
      {kTwoPages, 1, {"R1C1_Day", "R1C2_Tide", "R3C1_Week"}},
  };
  for (const auto& [outline, page, ids] : kCases) {
    ASSERT_TRUE(EditOutline(outline, page)) << outline;
    Choose(0, 1, kGenerate);
    EXPECT_TRUE(document_->IsChanged());
    EXPECT_EQ(GetSavedIds(), ids);
    // In the IDTree an ID is followed by the reference to its element, which tells this match from
    // the /ID entry in the element itself.
    EXPECT_EQ(FindSaved("\"u:(" + ids[0] + ")\", \"\\d+ 0 R\""), Texts{ids[0]}) << "in the IDTree";
    // False means that no change is left to apply: the menu entry has written everything already.
    EXPECT_FALSE(lumarch::GetTableEditorMgr().GetTableEditor(document_->Pdf())->ApplyChanges());
  }
}

TEST_F(TableEditor, CellsKeepWhatTheUserLeavesAlone) {
  // Object 2, the page tree, serves as the attribute object that both headers share.
  ASSERT_TRUE(Edit(test::OutlinedPdf("Table(TR(TH{/A 2 0 R /ID (one)}(a) TH{/A 2 0 R /ID (two)}(b)) TR(TD(c) TD(d)))",
                                     "/O /Table /Scope /Column")));
  // The message appears while OK is being handled, so its answer must be waiting before Change
  // runs.
  editor_.Expect(u"Changing the Span", Kivra::kAnswerOK);
  Change(0, 0, [](Person& person) {
    EXPECT_FALSE(person.GetDialog().GetElementByName(u"groupBox_Warning")->IsVisible());
    person.Pick(u"comboBox_Scope", u"Row");
    person.Type(u"lineEdit_ColumnSpan", u"2");
  });
  // Used after both dialogs. The first header gets a scope and span of its own, while the second
  // still reads Column from the shared object. The same result the second time shows that fields
  // left blank write nothing.
  const auto expectSaved = [&] {
    EXPECT_EQ(FindSaved("/Scope /(\\w+)", "pdfinfo -struct"), (Texts{"Row", "Column"}));
    EXPECT_EQ(FindSaved("/ColSpan (\\d+)", "pdfinfo -struct"), Texts{"2"});
    EXPECT_EQ(GetSavedIds(), (Texts{"one", "two"}));
  };
  expectSaved();

  // Both headers are now selected, with scopes Row and Column and different spans.
  editor_.Drag(View(), GetOutlinePoint(0, 0), GetOutlinePoint(0, 1));
  Change(0, 0, [](Person& person) {
    // Joined, the two texts are empty only if both fields are blank, which is how the dialog shows
    // values that differ.
    EXPECT_EQ(person.Read(u"comboBox_Scope") + person.Read(u"lineEdit_ColumnSpan"), u"");
    EXPECT_TRUE(person.GetDialog().GetElementByName(u"label_WarnIcon_Scope")->IsVisible());
    // An ID must be unique within the document, so it cannot be set for several cells at once.
    EXPECT_FALSE(person.GetDialog().GetElementByName(u"lineEdit_ID")->IsEnabled());
  });
  expectSaved();
}

// With a mixed selection the dialog may change only what the user touches. A scope picked for all
// four cells reaches the single header, so "Row" is found once. Choosing the data type turns all
// four into TD.
TEST_F(TableEditor, CellsOfBothTypesStayWhatTheyAre) {
  const char16_t* const kTypes[] = {u"radioButton_HeaderCell", u"radioButton_DataCell"};
  const struct {
    std::function<void(Person&)> change;
    Texts types, scopes;
  } cases[] = {
      {[](Person&) {}, {"TH", "TD", "TD", "TD"}, {}},
      {[](Person& person) { person.Pick(u"comboBox_Scope", u"Row"); }, {"TH", "TD", "TD", "TD"}, {"Row"}},
      {[&](Person& person) { person.Click(kTypes[1]); }, Texts(4, "TD"), {}},
  };
  for (const auto& [change, types, scopes] : cases) {
    // Each case starts from a fresh document, so no change carries over to the next.
    ASSERT_TRUE(EditOutline("Table(TR(TH(a) TD(b)) TR(TD(c) TD(d)))"));
    editor_.Drag(View(), GetOutlinePoint(0, 0), GetOutlinePoint(1, 1));
    Change(0, 0, [&](Person& person) {
      for (const char16_t* type : kTypes) EXPECT_FALSE(IsTicked(person, type));
      change(person);
    });
    EXPECT_EQ(FindSaved("(T[HD]):? ", "pdfinfo -struct"), types);
    EXPECT_EQ(FindSaved("/Scope /(\\w+)", "pdfinfo -struct"), scopes);
  }
}

TEST_F(TableEditor, DataCellsBecomeHeadersInOneUndoStep) {
  ASSERT_TRUE(EditOutline("Table(TR(TD(a) TD(b)) TR(TD(c) TD(d)))"));
  Click(0, 0);
  // Shift adds the clicked cell to the selection and does not take the range between: only the
  // corners a and d become headers. The key must be up again before the right click in Change.
  windows::SetKeyDown(VK_SHIFT, true);
  Click(1, 1);
  windows::SetKeyDown(VK_SHIFT, false);
  Change(0, 0, [](Person& person) { person.Click(u"radioButton_HeaderCell"); });
  editor_.Paint();
  EXPECT_TRUE(IsEditing());
  const auto expectTypes = [&](const Texts& types) {
    EXPECT_EQ(FindSaved("(T[HD]) ", "pdfinfo -struct"), types);
    // The page content names the type too, in front of each MCID. It has to agree with the
    // structure tree after the change and after the undo.
    EXPECT_EQ(FindSaved("/(T[HD]) ?<< ?/MCID", "sh -c 'qpdf --qdf $0 -'"), types);
  };
  expectTypes({"TH", "TD", "TD", "TH"});
  document_->Undo().Undo();
  EXPECT_TRUE(IsEditing());
  expectTypes({"TD", "TD", "TD", "TD"});
}

// <FEFF0041> is "A" in UTF-16 with a byte order mark. The dialog shows it as A, but /Headers must
// repeat the stored bytes, so <feff0041> is expected and not (A).
TEST_F(TableEditor, HeadersHoldTheBytesOfTheIds) {
  ASSERT_TRUE(EditOutline("Table(TR(TH{/ID <FEFF0041>}(a) TH(b)) TR(TD(c) TD(d)))"));
  editor_.Expect(u"auto-generate", Kivra::kAnswerOK, true);
  editor_.Expect(u"not associated");
  // Scripts are queued in the order in which the dialogs open: the properties first, then one
  // dialog for each click on AddID.
  editor_.Script().Then([](Person& person) {
    for (int i = 0; i < 3; ++i) person.Click(u"pushButton_AddID");
    person.Click(u"pushButton_RemoveID");
    person.Click(kOK);
  });
  // The second header has no ID of its own, so the one generated for row 1, column 2 is offered.
  for (const std::u16string offered : {u"A", u"R1C2_b"}) {
    editor_.Script().Then([offered](Person& person) {
      EXPECT_EQ(person.Read(u"comboBox_HeaderID"), offered);
      person.Click(kOK);
    });
  }
  // An ID that no cell has brings up the "not associated" message. After RemoveID, nothing of it
  // is left in the saved list.
  editor_.Script().Then([](Person& person) {
    person.Type(u"comboBox_HeaderID", u"nobody");
    person.Click(kOK);
  });
  Choose(1, 0, kProperties);
  EXPECT_EQ(FindSaved("/Headers \\[ (.*?) \\]", "sh -c 'qpdf --qdf $0 -'"), Texts{"(R1C2_b) <feff0041>"});
  // Starts as false, so that a preference that was never stored cannot pass.
  bool generates = false;
  Preferences(kTableEditorPreferences).Read(u"AutoHeaders", generates);
  EXPECT_TRUE(generates);
}

TEST_F(TableEditor, HeadersFollowAnIdThatChanges) {
  // The list names b and a, the latter in UTF-16, while the header stores its ID as plain (a). The
  // two must be matched by text, not by bytes.
  const std::string named = "TD{/A << /O /Table /Headers [(b) <FEFF0061>] >>}";
  ASSERT_TRUE(EditOutline("Table(TR(TH{/ID (a)}(a) TH{/ID (b)}(b)) TR(" + named + "()) | TR(" + named + "(c)))"));
  const auto getSavedHeaders = [&] { return FindSaved("/Headers \\[ (.*?) \\]", "sh -c 'qpdf --qdf $0 -'"); };
  // The data cell on the second page refers to the same header, so both lists have to follow. That
  // is why two equal results are expected.
  Change(0, 0, [](Person& person) { person.Type(u"lineEdit_ID", u"new"); });
  EXPECT_EQ(getSavedHeaders(), Texts(2, "(b) (new)"));
  Change(0, 1, [](Person& person) { person.Type(u"lineEdit_ID", u""); });
  EXPECT_EQ(getSavedHeaders(), Texts(2, "(new)"));
  Change(0, 0, [](Person& person) { person.Type(u"lineEdit_ID", u""); });
  // Once the last ID is gone, the key itself disappears and no empty array stays behind.
  EXPECT_EQ(FindSaved("(/Headers)", "sh -c 'qpdf --qdf $0 -'"), Texts());
  while (document_->Undo().Undo()) continue;
  // Undoing every step brings back the original bytes too, not merely the same text.
  EXPECT_EQ(getSavedHeaders(), Texts(2, "(b) <feff0061>"));

  test::PanelUser tags(editor_, "ShowHideTags");
  // The path leads to the first TH, whose ID is a. Deleting it must drop a from the lists and
  // leave b.
  tags.Choose(tags.Row({u"Tags", u"<Document>", u"<Table>", u"<TR>", u"<TH>"}), u"Delete Tag");
  EXPECT_EQ(getSavedHeaders(), Texts(2, "(b)"));
  document_->Undo().Undo();
  EXPECT_EQ(getSavedHeaders(), Texts(2, "(b) <feff0061>"));

  tags.Click(tags.Row({u"Tags", u"<Document>", u"<Table>", u"<TR>", u"<TH>"}));
  tags.Press(Kivra::kKeyX, Kivra::kModifierControl);
  tags.Click(tags.Row({u"Tags", u"<Document>", u"<Table>"}));
  tags.Press(Kivra::kKeyV, Kivra::kModifierControl);
  EXPECT_EQ(getSavedHeaders(), Texts(2, "(b)")) << "moved out of the table";
  // One undo restores the lists, so cut and paste together count as a single step here.
  document_->Undo().Undo();
  EXPECT_EQ(getSavedHeaders(), Texts(2, "(b) <feff0061>"));

  EXPECT_TRUE(tags.Rename(tags.Row({u"Tags", u"<Document>", u"<Table>", u"<TR>", u"<TH>"}), u"<TD>"));
  EXPECT_EQ(getSavedHeaders(), Texts(2, "(b)")) << "a data cell now";
  document_->Undo().Undo();
  EXPECT_EQ(getSavedHeaders(), Texts(2, "(b) <feff0061>"));

  EXPECT_TRUE(tags.Rename(tags.Row({u"Tags", u"<Document>", u"<Table>", u"<TR>", u"<TH>"}), u"<TD>"));
  // The path ends in TD now, because the tag was renamed just above. Turning it back into a header
  // must restore the reference with its old bytes, without any undo.
  EXPECT_TRUE(tags.Rename(tags.Row({u"Tags", u"<Document>", u"<Table>", u"<TR>", u"<TD>"}), u"<TH>"));
  EXPECT_EQ(getSavedHeaders(), Texts(2, "(b) <feff0061>")) << "after a change of mind";
}

TEST_F(TableEditor, OneUndoTakesBackAllThatTheDialogHasWritten) {
  // Object 2, the page tree, serves as the class map too.
  const std::string cell = "{/C /Head /A << /O /Table /RowSpan 1 /Headers [(x)] >>}";
  std::string pdf = test::OutlinedPdf("Table(TR(TH" + cell + "(a) TD(b)) TR(TD(c) TD(d)))",
                                      "/Head << /O /Table /Scope /Column /Summary (kept) >>");
  // The key is put in front of /K in the dictionary of the structure root. The class Head then
  // supplies Scope and Summary, beside the cell's own RowSpan and Headers.
  pdf.insert(pdf.find("/K", pdf.find("/Type /StructTreeRoot")), "/ClassMap 2 0 R ");
  ASSERT_TRUE(Edit(pdf));
  const std::string pattern = "/(Scope /\\w+|ColSpan \\d|Headers|Summary)";
  const Texts before = FindSaved(pattern, "pdfinfo -struct");
  editor_.Expect(u"Changing the Span", Kivra::kAnswerOK);
  Change(0, 0, [](Person& person) {
    person.Pick(u"comboBox_Scope", u"None");
    person.Type(u"lineEdit_ColumnSpan", u"2");
    person.Click(u"pushButton_RemoveID");
  });
  // Scope must vanish although it comes from the class, while Summary from the same class has to
  // survive. Headers is gone because its only entry was removed.
  EXPECT_EQ(FindSaved(pattern, "pdfinfo -struct"), (Texts{"ColSpan 2", "Summary"}));
  document_->Undo().Undo();
  EXPECT_EQ(FindSaved(pattern, "pdfinfo -struct"), before);
  // A second undo finds nothing, so the scope, span and header list were written as one step.
  EXPECT_FALSE(document_->Undo().Undo());
}

TEST_F(TableEditor, UndoAndRedoLeaveTheTableOpen) {
  ASSERT_TRUE(EditOutline("Table(TR(TH(a) TH(b)) TR(TD(c) TD(d)))"));
  Choose(0, 1, kGenerate);
  const Texts ids = GetSavedIds();
  EXPECT_EQ(ids.size(), 2U);
  document_->Undo().Undo();
  EXPECT_EQ(GetSavedIds(), Texts());
  EXPECT_TRUE(IsEditing() && Tool().IsCurrent());
  document_->Undo().Redo();
  EXPECT_EQ(GetSavedIds(), ids);
  EXPECT_TRUE(IsEditing() && Tool().IsCurrent());
}

TEST_F(TableEditor, ChangesNothingWithoutPermission) {
  ASSERT_TRUE(EditOutline("Table(TR(TH(a) TH(b)))"));
  // Set only after the table is open, so that the menu entries are tried on a table that is being
  // edited.
  document_->restrictionState = kRestrictedFromEditing;
  for (const char16_t* entry : {kGenerate, kProperties}) Choose(0, 0, entry);
  EXPECT_FALSE(document_->IsChanged());
  // The table is closed first, so that the refusal below comes from the restriction and not from a
  // table already open.
  Tool().CloseTable();
  EXPECT_FALSE(Tool().EditTableAt(document_->Pdf(), document_->Page(0)->Content(), GetOutlinePoint(0, 1)));
}

TEST_F(TableEditor, WhatCannotBeWrittenKeepsTheDialogOpen) {
  // <FEFF00490044> is "ID" in UTF-16. Typing ID has to clash with it although the bytes differ.
  ASSERT_TRUE(EditOutline("Table(TR(TH{/ID (taken)}(a) TH(b) TH{/ID <FEFF00490044>}(c)))"));
  const std::array<const char16_t*, 3> kRefused[] = {{u"lineEdit_RowSpan", u"0", u"greater than"},
                                                     {u"lineEdit_RowSpan", u"2", u"Changing the Span"},
                                                     {u"lineEdit_ID", u"taken", u"already exists"},
                                                     {u"lineEdit_ID", u"ID", u"already exists"}};
  for (const auto& entry : kRefused) {
    // Cancel turns down the change of span. The other messages report values that are refused.
    editor_.Expect(entry[2], Kivra::kAnswerCancel);
    editor_.Script().Then([entry](Person& person) {
      person.Type(entry[0], entry[1]);
      person.Click(kOK);
    });
    // This step needs the dialog to be still open after the refused OK. Its Cancel then leaves the
    // document unchanged.
    editor_.Script().Then([](Person& person) { person.Click(u"buttonBox:Cancel"); });
    Choose(0, 1, kProperties);
  }
  EXPECT_FALSE(document_->IsChanged());
}

// ddd stands below a header with scope Column and so has one. The header above eee speaks for its
// row only, so eee lacks one. fff is in the same position but names a header in /Headers, which is
// enough for the data colour.
TEST_F(TableEditor, OverlayShowsWhichCellsLackAHeader) {
  const std::string outline = "Table(TR(" + Header("Column", "aaa") + " " + Header("Row", "bbb") + " " +
                              Header("Row", "ccc") +
                              ") TR(TD(ddd) TD(eee) TD{/A << /O /Table /Headers [(x)] >>}(fff)))";
  // The second round turns the page, to show that the film turns with the cells.
  for (const char* page : {"", "/Rotate 90"}) {
    ASSERT_TRUE(Edit(test::OutlinedPdf(outline, page)));
    EXPECT_EQ((std::vector{GetFilm(0, 0), GetFilm(1, 0), GetFilm(1, 1), GetFilm(1, 2), GetFilm(3, 0)}),
              (std::vector{kHeader, kData, kNoHeader, kData, kPaper}));
  }
  const std::string overPages = "Table(TR(" + Header("Column", "aaa") + " TH(bbb)) | TR(TD(ccc) TD(ddd)))";
  ASSERT_TRUE(EditOutline(overPages, 1));
  // ccc finds its column header on the page before. The header above ddd has no scope and does not
  // count.
  EXPECT_EQ((std::vector{GetFilm(0, 0), GetFilm(0, 1)}), (std::vector{kData, kNoHeader}));

  ASSERT_TRUE(EditOutline(outline));
  editor_.Script().Then([](Person& person) {
    person.Click(u"checkBox_ShowCellsMissingHeader");
    EXPECT_FALSE(person.GetDialog().GetElementByName(u"pushButton_MissingHeaderColor")->IsEnabled());
    person.Click(u"pushButton_HeaderCellColor");
    person.Click(kOK);
  });
  // The keys are posted, not sent, so they are handled once the colour list has the focus. Four
  // steps up and a space choose the entry that is stored as -1, after which header cells show bare
  // paper.
  editor_.Script().Then([] {
    for (const int key : {VK_UP, VK_UP, VK_UP, VK_UP, VK_SPACE}) PostMessageW(GetFocus(), WM_KEYDOWN, key, 0);
  });
  Choose(0, 1, u"Table Editor Options...");
  // eee looks like any other data cell now that missing headers are not shown.
  EXPECT_EQ(GetFilm(1, 1), kData);
  EXPECT_EQ(Preferences(kTableEditorPreferences).ReadText(u"HeaderColor"), u"-1");
  EXPECT_EQ(GetFilm(0, 0), kPaper);
}

TEST_F(TableEditor, GridFollowsRulingsOnAPageThatIsTurned) {
  // The matrix turns the drawing together with the text: an upright point (x, y) lands at (200 -
  // y, x), the same sum that turn does below.
  std::string pdf = test::OutlinedPdf("Table(TR(TH(aaa) TH(bbb)) TR(TD(ccc _) TD(ddd)))", "/Rotate 90",
                                      "0 1 -1 0 200 0 cm 40 160 m 40 190 l S\n");
  // Upright, the ruling parts the columns at 40; the text of the second begins at 55.
  const auto turn = [](float x, float y) { return FloatPoint{200 - y, x}; };
  ASSERT_TRUE(Edit(pdf, 0, turn(57, 182)));
  editor_.Script().Then([](Person& person) {
    person.Type(u"lineEdit_ID", u"here");
    person.Click(kOK);
  });
  editor_.Script().Choose(kProperties);
  // Upright, x = 46 lies right of the ruling at 40 but left of the text at 55. The cell is ddd
  // only if the ruling, not the text, sets the border.
  editor_.RightClick(View(), turn(46, 169).x, turn(46, 169).y);
  EXPECT_EQ(FindSaved("<here>[^\"]*\"(\\w+)", "pdfinfo -struct-text"), Texts{"ddd"});
}

TEST_F(TableEditor, RowsMayBeginOnTheRight) {
  const std::regex cells("(/S /TR /P \\d+ 0 R /K \\[)(\\d+ 0 R )(\\d+ 0 R )(\\d+ 0 R )");
  const std::string pdf = test::OutlinedPdf(
      "Table(TR(TH{/ID (left)}(aaa) TH{/ID (middle)}(bbb) TH{/ID (right)}(ccc)) TR(TD(ddd) TD(eee) TD(fff)))");
  // Swapping the first and third child reverses the order of the cells in the tree, while the text
  // stays where it is on the page. The leftmost cell must still be found by its position.
  ASSERT_TRUE(Edit(std::regex_replace(pdf, cells, "$1$4$3$2")));
  const std::vector<std::u16string> ids = {u"left", u"middle", u"right"};
  for (int column = 0; column < 3; ++column)
    Change(0, column, [&](Person& person) { EXPECT_EQ(person.Read(u"lineEdit_ID"), ids[column]); });
}

TEST_F(TableEditor, TheLastColumnReachesAsFarAsTheLinesBetweenTheRows) {
  // The line runs just below the first row, from 0 to 190, far beyond the short text "d".
  const float line = GetOutlinePoint(0, 0).y - 3;
  ASSERT_TRUE(Edit(test::OutlinedPdf("Table(TR(TH(aaa) TH(bbb)) TR(TD(ccc) TD(d)))", "",
                                     "0 " + std::to_string(line) + " m 190 " + std::to_string(line) + " l S\n")));
  editor_.Script().Choose(kProperties);
  editor_.Script().Then([](Person& person) { person.Click(kOK); });
  // At 180 there is no text, but the line still reaches there, so the click belongs to the last
  // column. A click outside the table would end the editing.
  editor_.RightClick(View(), 180, GetOutlinePoint(1, 1).y);
  EXPECT_TRUE(IsEditing());
}

TEST_F(TableEditor, BlankCellsFillTheGapBetweenTheirNeighbours) {
  ASSERT_TRUE(EditOutline("Table(TR(TH(aaa) TH(bbb) TH(ccc)) TR(TD(ddd) TD{/ID (blank)}(_) TD(eee)))"));
  // The cell has no text to click on. Its place follows from ddd and eee on either side.
  Change(1, 1, [](Person& person) { EXPECT_EQ(person.Read(u"lineEdit_ID"), u"blank"); });
}

TEST_F(TableEditor, CellsReachOverTheRowsThatTheySpan) {
  // The empty "Span" leaves the place below the first cell free.
  ASSERT_TRUE(
      EditOutline("Table(TR(TD{/ID (tall) /A << /O /Table /RowSpan 3 >>}(aaa) TD{/ID (b)}(bbb)) "
                  "TR(Span() TD{/ID (c)}(ccc)) TR(Span() TD{/ID (d)}(_) TD{/ID (e)}(eee)))"));
  // Reads the ID in the properties of whichever cell is hit at that place, so it shows how far a
  // cell reaches.
  const auto expectId = [&](int row, int column, const std::u16string& id) {
    Change(row, column, [&](Person& person) { EXPECT_EQ(person.Read(u"lineEdit_ID"), id) << row << " " << column; });
  };
  for (const int row : {0, 1, 2}) expectId(row, 0, u"tall");
  expectId(0, 1, u"b");
  expectId(1, 1, u"c");
  expectId(2, 1, u"d");

  editor_.Expect(u"Changing the Span", Kivra::kAnswerOK);
  Change(0, 0, [](Person& person) { person.Type(u"lineEdit_RowSpan", u"1"); });
  // With the span down to one row, the place below is free. No real cell stands left of c there,
  // so c reaches over it.
  expectId(1, 0, u"c");

  // The row below has a cell of its own there.
  editor_.Expect(u"Changing the Span", Kivra::kAnswerOK);
  Change(0, 1, [](Person& person) { person.Type(u"lineEdit_RowSpan", u"2"); });
  expectId(0, 1, u"b");
  expectId(1, 1, u"c");

  // Nothing stands left of the tall cell, but in the row below.
  ASSERT_TRUE(EditOutline(
      "Table(TR(TD(aaa) TD(bbb) TD(ccc)) TR(TD(ddd) Span() TD{/ID (tall) /A << /O /Table /RowSpan 2 >>}(eee)) "
      "TR(TD(fff) TD{/ID (free)}(ggg)))"));
  expectId(1, 2, u"tall");
  expectId(2, 1, u"free");
}

TEST_F(TableEditor, EditingEndsWithEveryChangeOfItsTable) {
  // The table covers pages 1 and 2, and page 1 is on show. The page changes therefore touch the
  // table's other page, and the last entry clicks far below its rows.
  const std::function<void()> kChanges[] = {
      [&] { document_->DeletePages({2}); },
      [&] { document_->MovePages(0, {2}); },
      [&] { document_->ExchangePages(0, 2); },
      [&] { editor_.Application().events.documents.Tell(&_qn_doc_event_callbacks_::reloaded, document_); },
      [&] {
        test::PanelUser tags(editor_, "ShowHideTags");
        tags.Choose(tags.Row({u"Tags", u"<Document>", u"<Table>"}), u"Delete Tag");
      },
      [&] { Click(8, 0); },
  };
  for (const auto& change : kChanges) {
    // The position in the array names the failing case.
    SCOPED_TRACE(&change - kChanges);
    ASSERT_TRUE(EditOutline(kTwoPages, 1));
    change();
    editor_.Paint();
    EXPECT_FALSE(IsEditing());
    // After such a change the reading order tool takes over, whereas a switch to another document
    // leads to the Hand tool.
    EXPECT_TRUE(theApp.GetReadingOrderTool()->IsCurrent());
  }
}

TEST_F(TableEditor, IsLeftWhenAnotherDocumentComesToTheFront) {
  Open(test::OutlinedPdf("P(other)"));
  // Kept here because the next call makes document_ point to the new file.
  QN_Document* other = document_;
  ASSERT_TRUE(EditOutline("Table(TR(TH(a) TH(b)))"));
  editor_.Application().Activate(other);
  EXPECT_FALSE(IsEditing());
  EXPECT_EQ(AppGetActiveTool(), AppGetToolByName("Hand"));
}

TEST_F(TableEditor, DocumentMayCloseAtAnyTime) {
  Open(test::OutlinedPdf("P(other)"));
  QN_Document* other = document_;
  const std::string path = folder_.Write("table.pdf", test::OutlinedPdf("Table(TR(TH(a) TH(b)))"));
  const int steps = editor_.CloseAtEveryStep(path, [&] {
    // The document is opened from the path by the helper, not by Open, so document_ has to be
    // fetched again in every round.
    document_ = AppGetActiveDocument();
    ASSERT_TRUE(Tool().EditTableAt(document_->Pdf(), document_->Page(0)->Content(), GetOutlinePoint(0, 1)));
    editor_.Expect(u"auto-generate");
    editor_.Script().Then([](Person& person) { person.Click(u"pushButton_AddID"); });
    for (int i = 0; i < 2; ++i) editor_.Script().Then([](Person& person) { person.Click(kOK); });
    Choose(0, 1, kProperties);
  });
  // A run that stopped before it reached the dialogs would count fewer steps and fail here.
  EXPECT_GE(steps, 4);
  if (document_->IsOpen()) document_->Close();
  document_ = other;
  // With the table's document closed, a click and a repaint in the remaining one must work without
  // it.
  Click(0, 0);
  editor_.Paint();
  EXPECT_EQ(AppGetActiveTool(), AppGetToolByName("Hand"));
}

TEST_F(TableEditor, AClickInATableWithinACellMeansTheInnerOne) {
  ASSERT_TRUE(EditOutline("Table(TR(TD(Table(TR(TD(a) TD(b))))) TR(TD(c)))"));
  Change(0, 0, [](Person& person) { person.Click(u"radioButton_HeaderCell"); });
  // In tree order these are the outer cell, a, b and c. Only a, in the inner table, has become a
  // header.
  EXPECT_EQ(FindSaved("(T[HD]) ", "pdfinfo -struct"), (Texts{"TD", "TH", "TD", "TD"}));
}

// The tables have uneven or empty rows, absurd spans, attributes of the wrong type, and stray
// content. Each holds exactly one TH, so one generated ID is expected whatever else is odd.
TEST_F(TableEditor, OddTablesOpenFromTheTagsPanel) {
  for (const char* rows :
       {"TR(TH(a) TD(b) TD(c)) TR() TR(TD(d)) TR(TD(_) TD(_))",
        "TR(TH{/A << /O /Table /RowSpan 2000000000 /ColSpan -7 >>}(a) TD(b))",
        "TR(TH{/A << /O /Table /Headers [(nobody) 5 null] /Scope 3 >>}(a) TD{/A << /O /Table /Headers 1 >>}(b))",
        "TR(TH(a Table(TR(TD(inner)))) stray) TD(loose)"}) {
    SCOPED_TRACE(rows);
    Open(test::OutlinedPdf("Table(" + std::string(rows) + ")"));
    test::PanelUser tags(editor_, "ShowHideTags");
    tags.Choose(tags.Row({u"Tags", u"<Document>", u"<Table>"}), u"Table Editor");
    ASSERT_TRUE(IsEditing());
    Choose(0, 0, kGenerate);
    EXPECT_EQ(GetSavedIds().size(), 1U);
    // The properties must open for such cells too. Cancel closes them without writing.
    editor_.Script().Then([](Person& person) { person.Click(u"buttonBox:Cancel"); });
    Choose(0, 0, kProperties);
  }
}

}  // namespace
}  // namespace accessibility_plugin
