// The field for a range of pages, with a person in front of it.
#include "common/page_range/page_number_edit.h"

#include <gtest/gtest.h>

#include <functional>

#include "platform/text/paths.h"
#include "platform/text/text.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"
#include "tests/support/sibling_plugins.h"

namespace {

using accessibility_plugin::PageNumberEdit;
using Kivra::Person;
using Pages = std::vector<int>;

constexpr char kLayout[] = R"(<dialog><comboBox name="pages"/><edit name="next"/></dialog>)";
constexpr char16_t kHelp[] = u"Please enter page numbers with commas between them, or ranges such as 5-9.";
constexpr char16_t kShared[] = u"Several pages have this label. Only the first one that was found is used.";

std::string Document(int pageCount, const std::string& labels) {
  std::string kids;
  for (int page = 0; page < pageCount; ++page) kids += std::to_string(3 + page) + " 0 R ";
  std::vector<std::string> objects = {
      "<< /Type /Catalog /Pages 2 0 R " + (labels.empty() ? "" : "/PageLabels << /Nums [" + labels + "] >>") + " >>",
      "<< /Type /Pages /MediaBox [0 0 100 100] /Kids [" + kids + "] /Count " + std::to_string(pageCount) + " >>"};
  objects.resize(2 + pageCount, "<< /Type /Page /Parent 2 0 R >>");
  return test::Pdf(objects);
}

struct Case {
  const char* what;
  std::function<void(Person&)> act;
  const char16_t* text;
  Pages pages;
  std::u16string tip = {};
};

class RangeField : public testing::Test {
 protected:
  void Try(int pageCount, const std::string& labels, const std::vector<Case>& cases) {
    const std::string path = folder_.Write("document.pdf", Document(pageCount, labels));
    QPD_Document* document = editor_.Open(path)->Pdf();
    const std::u16string layout = text::WindowsPath(folder_.Write("field.ui.qx", kLayout));
    for (const Case& one : cases) {
      SCOPED_TRACE(one.what);
      Kivra::Dialog dialog(layout, nullptr, Kivra::Dialog::GetDefaultDialogStyle(), 0.95, {});
      dialog.DoModeless(true);
      const auto comboBox = dialog.GetElement<Kivra::ComboBox>(u"pages");
      PageNumberEdit field;
      ASSERT_TRUE(field.InitialEdit(comboBox));
      field.SetDocument(document);
      Person person(dialog);
      person.Type(u"pages", u"");
      one.act(person);
      EXPECT_EQ(text::ToUtf8(comboBox->GetText()), text::ToUtf8(one.text));
      EXPECT_EQ(field.GetPageArray(false), one.pages);
      const std::u16string tip = comboBox->IsBalloonTipDisplayed() ? comboBox->GetBalloonTip().text : u"";
      EXPECT_EQ(text::ToUtf8(tip), text::ToUtf8(one.tip));
    }
  }

  test::Editor editor_;
  test::TemporaryFolder folder_;
};

std::function<void(Person&)> Type(const char16_t* text) {
  return [=](Person& person) { person.Type(text); };
}

/// Then goes on to the next field.
std::function<void(Person&)> Enter(const char16_t* text) {
  return [=](Person& person) {
    person.Type(text);
    person.Press(Kivra::kKeyTab);
  };
}
/// Takes a wrong letter back.
std::function<void(Person&)> Correct(const char16_t* text) {
  return [=](Person& person) {
    person.Type(u"i");
    person.Press(Kivra::kKeyBackspace);
    person.Type(text);
  };
}
std::function<void(Person&)> Paste(const char16_t* text) {
  return [=](Person& person) {
    person.Paste(text);
    person.Press(Kivra::kKeyTab);
  };
}

TEST_F(RangeField, TakesPageNumbers) {
  Try(10, "",
      {{"a list", Enter(u"1-3,5"), u"1-3,5", {0, 1, 2, 4}},
       {"pages named twice, out of order", Enter(u"7,1,6-7"), u"7,1,6-7", {0, 5, 6}},
       {"a comma at the end", Enter(u"1-5,"), u"1-5,", {0, 1, 2, 3, 4}},
       {"a letter", Type(u"1a"), u"1", {0}, kHelp},
       {"a blank", Type(u"1 2"), u"10", {9}, kHelp},
       {"a second comma", Type(u"1,,2"), u"1,2", {0, 1}, kHelp},
       {"more pages than there are", Type(u"15"), u"10", {9}},
       {"page 0", Type(u"0"), u"1", {0}},
       {"a zero in front of a number",
        [](Person& person) {
          person.Type(u"1,5");
          person.Press(Kivra::kKeyLeft);
          person.Type(u"0");
        },
        u"1,5",
        {0, 4}},
       {"zeros that are taken out again",
        [](Person& person) {
          person.Paste(u"007");
          person.Press(Kivra::kKeyLeft);
          person.Press(Kivra::kKeyBackspace);
          person.Press(Kivra::kKeyBackspace);
        },
        u"7",
        {6}},
       {"a correction in the middle",
        [](Person& person) {
          person.Type(u"1-3,5");
          for (int i = 0; i < 2; ++i) person.Press(Kivra::kKeyLeft);
          person.Press(Kivra::kKeyBackspace);
          person.Type(u"4");
          person.Press(Kivra::kKeyTab);
        },
        u"1-4,5",
        {0, 1, 2, 3, 4}},
       {"an open range", Enter(u"3-"), u"3", {2}, kHelp},
       {"a falling range", Enter(u"5-2"), u"5", {4}, kHelp},
       {"a comma in front",
        [](Person& person) {
          person.Type(u"5");
          person.Press(Kivra::kKeyLeft);
          person.Type(u",");
          person.Press(Kivra::kKeyTab);
        },
        u"5",
        {4},
        kHelp},
       {"pasted words", Paste(u"all"), u"", {}, kHelp},
       {"pasted dashes", Paste(u"1-2-3"), u"", {}, kHelp},
       {"pasted numbers that are too high", Paste(u"150,15"), u"10,10", {9}},
       {"pasted ranges that reach too far", Paste(u"0-4,8-20"), u"1-4,8-10", {0, 1, 2, 3, 7, 8, 9}},
       {"a pasted range behind the end", Paste(u"15-20"), u"10-10", {9}},
       {"the same after typing",
        [](Person& person) {
          person.Type(u"1");
          person.Press(Kivra::kKeyBackspace);
          person.Paste(u"15-20");
          person.Press(Kivra::kKeyTab);
        },
        u"10-10",
        {9}},
       {"a number that is corrected beside one that looks like it",
        [](Person& person) {
          person.Type(u"1");
          person.Press(Kivra::kKeyBackspace);
          person.Paste(u"150,1");
          person.Type(u"5");
        },
        u"150,10",
        {9, 149}}});
}

TEST_F(RangeField, TakesPageLabels) {
  const test::SiblingPlugins siblings(editor_.Application());
  const auto noPage = [](const std::u16string& culprit) { return u"There is no such page: " + culprit; };
  const auto pick = [](const char16_t* typed, const char16_t* entry) {
    return [=](Person& person) {
      person.Type(typed);
      person.Pick(u"pages", entry);
    };
  };
  Try(6, "0 << /S /r >> 3 << /S /D >>",
      {{"numbers are places in the document", Enter(u"1-2,4"), u"1-2,4", {0, 1, 3}},
       {"labels stand in quotes", Enter(u"\"ii\"-\"1\", 6,"), u"\"ii\"-\"1\", 6,", {1, 2, 3, 5}},
       {"a falling range", Enter(u"\"2\"-\"iii\""), u"\"2\"-\"iii\"", {2, 3, 4}},
       {"a label without quotes", Enter(u"1,iv"), u"1,iv", {}, noPage(u"iv")},
       {"a label from the list", pick(u"6,i", u"ii (2)"), u"6,\"ii\"", {1, 5}},
       {"a label in capitals from the list", pick(u"II", u"ii (2)"), u"\"ii\"", {1}},
       {"a number from the list", pick(u"3", u"3 (6)"), u"\"3\"", {5}},
       {"a number that looks like a label",
        [](Person& person) {
          person.Type(u"3");
          // The first time for the list, then for the dialog.
          EXPECT_TRUE(person.Press(Kivra::kKeyReturn));
          EXPECT_FALSE(person.Press(Kivra::kKeyReturn));
        },
        u"3",
        {2}},
       {"a label in the middle from the list",
        [](Person& person) {
          person.Type(u"1,i,3");
          for (int i = 0; i < 2; ++i) person.Press(Kivra::kKeyLeft);
          person.Type(u"i");
          person.Pick(u"pages", u"iii (3)");
        },
        u"1,\"iii\",3",
        {0, 2}},
       {"a text that is corrected", Correct(u"5"), u"5", {4}},
       {"an open quote", Enter(u"\"ii"), u"\"ii", {}, noPage(u"\"ii")},
       {"a label that no page has", Enter(u"\"v\""), u"\"v\"", {}, noPage(u"v")},
       {"a stray backslash", Enter(u"\"i\\i\""), u"\"i\\i\"", {}, noPage(u"\"i\\i\"")},
       {"a page that is not there", Enter(u"0"), u"0", {}, noPage(u"0")},
       {"an open range", Enter(u"1-"), u"1-", {}, noPage(u"?")},
       {"two pages without a comma", Enter(u"1 3"), u"1 3", {}, noPage(u"3")},
       {"a range of three", Enter(u"1-2-3"), u"1-2-3", {}, noPage(u"-")},
       {"nothing any more", Correct(u""), u"", {}}});
  Try(4, "0 << /S /r >> 2 << /S /r >>",
      {{"a label that two pages have", Enter(u"\"ii\""), u"\"ii\"", {1}, kShared},
       {"such a label from the list", pick(u"i", u"ii (4)"), u"4", {3}}});
}

}  // namespace
