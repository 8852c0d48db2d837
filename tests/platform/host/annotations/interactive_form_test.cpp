/*
 * Opens a form with text, choice, button and signature fields and checks what is read from it and
 * what setting a value changes. The fixture writes the file anew for each test, and the tests
 * reach fields by name and widgets by object number. Changes are judged in the open document or,
 * for appearances, in a saved copy that other programs check and turn into text. Refused values
 * must leave no trace, and accepted ones must reach the value, the button states and the drawn
 * text.
 */
#include "platform/host/annotations/interactive_form.h"

#include <gtest/gtest.h>

#include "tests/support/files.h"

namespace test {
namespace {

/// A form with a field of each kind on one page.
class InteractiveForm : public testing::Test {
 protected:
  void SetUp() override {
    const std::string widget = "/Type /Annot /Subtype /Widget /P 3 0 R ";
    // Both states share one empty picture, so only /AS tells them apart.
    const std::string states = "/AP << /N << /Yes 16 0 R /Off 16 0 R >> >> ";
    // An object's number is its place in this list, counted from 1: the page is 3, "agree" is 8,
    // the buttons of "size" are 10 and 11. References and tests rely on that, so new objects
    // belong at the end. /Ff makes the difference between fields of one /FT: a /Btn is a check box
    // without it, a radio button with 32768 and a push button with 65536.
    const std::vector<std::string> objects = {
        "<< /Type /Catalog /Pages 2 0 R /AcroForm << /Fields [5 0 R 8 0 R 9 0 R 12 0 R 13 0 R 14 0 R 15 0 R] /DA "
        "(/Helv 0 "
        "Tf 0 g) /DR << /Font << /Helv 4 0 R >> >> >> >>",
        "<< /Type /Pages /Kids [3 0 R] /Count 1 >>",
        "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 400 400] /Annots [6 0 R 7 0 R 8 0 R 10 0 R 11 0 R 12 0 R 13 0 R "
        "14 0 R "
        "15 0 R] >>",
        "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>",
        "<< /T (address) /FT /Tx /TU (Where you live) /Kids [6 0 R 7 0 R] >>",
        "<< " + widget + "/Parent 5 0 R /T (street) /V (Old Road) /Rect [10 370 200 390] /AP << /N 17 0 R >> >>",
        "<< " + widget + "/Parent 5 0 R /T (note) /Ff 4096 /Rect [10 300 110 360] /DA (/Helv 10 Tf 0 g) >>",
        "<< " + widget + "/T (agree) /FT /Btn /V /Off /AS /Off /Rect [10 280 20 290] " + states + ">>",
        "<< /T (size) /FT /Btn /Ff 32768 /Kids [10 0 R 11 0 R] >>",
        "<< " + widget + "/Parent 9 0 R /Rect [10 260 20 270] /AS /Off /AP << /N << /Small 16 0 R >> >> >>",
        "<< " + widget + "/Parent 9 0 R /Rect [30 260 40 270] /AS /Large /AP << /N << /Large 16 0 R >> >> >>",
        "<< " + widget +
            "/T (land) /FT /Ch /Ff 131072 /Opt [[(at) (Austria)] [(ch) (Switzerland)]] /V (at) /Rect [10 230 200 "
            "250] >>",
        "<< " + widget +
            "/T (days) /FT /Ch /Opt [(Monday) (Tuesday) (Friday)] /V [(Monday) (Friday)] /TI 1 /Rect [10 180 "
            "200 220] >>",
        "<< " + widget + "/T (send) /FT /Btn /Ff 65536 /MK << /CA (Send now) >> /Rect [10 150 60 170] >>",
        "<< " + widget + "/T (sign) /FT /Sig /Rect [10 100 60 140] >>",
        Stream("", "/Type /XObject /Subtype /Form /BBox [0 0 10 10]"),
        Stream("0.9 g 0 0 190 20 re f /Tx BMC BT /Helv 9 Tf (Old Road) Tj ET EMC",
               "/Type /XObject /Subtype /Form /BBox [0 0 190 20]"),
    };
    path_ = folder_.Write("form.pdf", Pdf(objects));
    document_ = QPD_Document::Open(path_, "");
    form_ = QPD_InteractiveForm::Of(document_.get());
  }

  // A parent's name finds all fields below it, of which this gives the first. A name that finds
  // none throws and so fails the test.
  QPD_FormField* Field(std::u16string_view name) { return form_->Fields(name).at(0); }
  // Takes the object number of a widget, not of its field.
  bool IsShown(int widget) { return form_->Control(document_->Object(widget)->Dictionary())->IsChecked(); }

  /// The saved file as text and as another program shows it.
  std::string SavedText() {
    path_ = folder_.Path("saved.pdf");
    EXPECT_TRUE(document_->Save(path_));
    int status = 0;
    // The comma makes sure that the command has run and set the status before the status is
    // compared.
    EXPECT_EQ((Output("qpdf --check " + path_, &status), status), 0);
    return Output("pdftotext -layout " + path_ + " -");
  }

  TemporaryFolder folder_;
  std::string path_;
  std::unique_ptr<QPD_Document> document_;
  QPD_InteractiveForm* form_ = nullptr;
};

TEST_F(InteractiveForm, KnowsItsFields) {
  const struct {
    const char16_t* name;
    FormFieldType type;
    int controls;
    const char16_t* value;
    // Indices into /Opt. "days" has Monday and Friday selected, thus 0 and 2, and with two
    // selected its value is empty.
    std::vector<int> selected;
  } expected[] = {
      {u"address.street", kFieldText, 1, u"Old Road", {}},
      {u"address.note", kFieldText, 1, u"", {}},
      {u"agree", kFieldCheckBox, 1, u"Off", {}},
      {u"size", kFieldRadioButton, 2, u"", {}},
      {u"land", kFieldComboBox, 1, u"at", {0}},
      {u"days", kFieldListBox, 1, u"", {0, 2}},
      {u"send", kFieldPushButton, 1, u"", {}},
      {u"sign", kFieldSignature, 1, u"", {}},
  };
  // Stops the test on a mismatch, because the loop indexes both lists by the same number.
  ASSERT_EQ(form_->Fields().size(), std::size(expected));
  for (size_t i = 0; i < std::size(expected); ++i) {
    const QPD_FormField& field = *form_->Fields()[i];
    EXPECT_EQ(field.FullName(), expected[i].name);
    EXPECT_EQ(field.Type(), expected[i].type) << i;
    EXPECT_EQ(field.Controls().size(), static_cast<size_t>(expected[i].controls)) << i;
    EXPECT_EQ(field.Value(), expected[i].value) << i;
    EXPECT_EQ(field.SelectedOptions(), expected[i].selected) << i;
  }
  EXPECT_EQ(form_->Fields(u"address").size(), 2u);
  EXPECT_EQ(Field(u"address.street")->AlternateName(), u"Where you live");
  EXPECT_EQ(Field(u"send")->Controls()[0]->Caption(), u"Send now");
  EXPECT_EQ(Field(u"land")->OptionLabel(1), u"Switzerland");

  // A widget that is its field's own dictionary, one of several, and one of a deleted field.
  EXPECT_EQ(form_->Control(document_->Object(8)->Dictionary())->Field()->Dict(), document_->Object(8));
  QPD_Dictionary* radio = document_->Object(11)->Dictionary();
  QPD_FormControl* control = form_->Control(radio);
  EXPECT_EQ(control->Field(), Field(u"size"));
  EXPECT_TRUE(control->IsChecked());
  // The widget still names its parent, but the field no longer lists it, and that decides. The
  // control found earlier stays usable and merely answers that it has no field.
  document_->Object(9)->Dictionary()->GetArray("Kids")->RemoveAt(1);
  EXPECT_EQ(form_->Control(radio), nullptr);
  EXPECT_EQ(control->Field(), nullptr);
  // A page's dictionary is not a widget.
  EXPECT_EQ(form_->Control(document_->Page(0)), nullptr);
}

TEST_F(InteractiveForm, ShowsWhatWasWritten) {
  EXPECT_TRUE(Field(u"address.street")->SetValue(u"Straße 7 (left)"));
  EXPECT_TRUE(Field(u"address.note")->SetValue(u"Ring twice and wait at the gate\nThank you"));
  EXPECT_TRUE(Field(u"land")->SetValue(u"Switzerland"));
  // The value was given by its label and is stored as the export value that /Opt pairs with it.
  EXPECT_EQ(Field(u"land")->Value(), u"ch");
  EXPECT_TRUE(Field(u"days")->SetValue(u"Tuesday"));

  const std::string text = SavedText();
  for (const char* part :
       {"Straße 7 (left)", "Ring twice and wait", "at the gate", "Thank you", "Switzerland", "Tuesday"})
    EXPECT_NE(text.find(part), std::string::npos) << part << " in\n" << text;
  EXPECT_EQ(text.find("Old Road"), std::string::npos) << text;
  EXPECT_EQ(text.find("Monday"), std::string::npos) << "the list begins with its second option";
  // What the old appearance drew around the text is still there.
  EXPECT_NE(document_->Object(6)->Dictionary()->GetDictionary("AP")->GetStream("N")->Decoded().find("190 20 re f"),
            std::string::npos);
}

TEST_F(InteractiveForm, KeepsNoXfaDataWithAnOldValue) {
  QPD_Dictionary* form = document_->Catalog()->GetDictionary("AcroForm");
  form->Set("XFA", host::NewStream("<street>Old Road</street>"));
  // A refused value must come first: it shows that the XFA data goes because a value was really
  // changed, not because somebody tried.
  EXPECT_FALSE(Field(u"land")->SetValue(u"Atlantis"));
  EXPECT_TRUE(form->Has("XFA"));
  EXPECT_TRUE(Field(u"address.street")->SetValue(u"New Road"));
  EXPECT_FALSE(form->Has("XFA"));
}

TEST_F(InteractiveForm, SwitchesButtons) {
  EXPECT_TRUE(Field(u"agree")->SetValue(u"Yes"));
  EXPECT_TRUE(IsShown(8));
  // "Large" is the one shown at the start, so choosing "Small" has to switch one widget on and the
  // other off.
  EXPECT_TRUE(Field(u"size")->SetValue(u"Small"));
  EXPECT_TRUE(IsShown(10));
  EXPECT_FALSE(IsShown(11));
  EXPECT_TRUE(Field(u"size")->SetValue(u"Off"));
  EXPECT_FALSE(IsShown(10));
}

TEST_F(InteractiveForm, RefusesValuesThatAFieldCannotHold) {
  const std::pair<const char16_t*, const char16_t*> cases[] = {
      {u"agree", u"Maybe"}, {u"land", u"Atlantis"}, {u"days", u"Sunday"}, {u"send", u"x"}, {u"sign", u"x"}};
  for (const auto& [name, value] : cases) EXPECT_FALSE(Field(name)->SetValue(value));
  // A refusal has to come before anything is written, or the document would count as changed.
  EXPECT_FALSE(document_->IsChanged());
}

TEST_F(InteractiveForm, AsksViewersToDrawWhatTheFontLacks) {
  // Two Chinese characters, which Helvetica in WinAnsiEncoding cannot show. The value is kept all
  // the same, and the form asks the viewer to make the appearance.
  EXPECT_TRUE(Field(u"address.street")->SetValue(u"\u6771\u4EAC"));
  EXPECT_EQ(Field(u"address.street")->Value(), u"\u6771\u4EAC");
  EXPECT_TRUE(document_->Catalog()->GetDictionary("AcroForm")->GetBoolean("NeedAppearances"));
}

}  // namespace
}  // namespace test
