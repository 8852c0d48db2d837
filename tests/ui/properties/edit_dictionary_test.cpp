// Editing raw dictionaries: only what the user changed is written.
#include "platform/interface/application.h"
#include "platform/text/text.h"
#include "tests/ui/properties/dictionary_editing.h"
#include "ui/properties/edit_content_dictionary_dialog.h"
#include "ui/properties/edit_role_map_dialog.h"

namespace accessibility_plugin {
namespace {

/// With keys that are no UTF-8, strings that are no text, nulls, and numbers written in unusual ways.
const std::string kOddFile = test::Pdf({
    "<< /Type /Catalog /Pages 2 0 R /Lang (de) /OpenAction [3 0 R /XYZ null null 0] /Old#E9Key << /A#E9 <80FF00> >> "
    "/Numbers [0.50 +7 1.2345678 (\\200\\377) << /Deep [[[/x 4 0 R]]] >>] /StructTreeRoot 4 0 R /Metadata 5 0 R /One 6 "
    "0 R /Same 6 0 R >>",
    "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
    "<< /Type /Page /Parent 2 0 R >>",
    "<< /Type /StructTreeRoot /RoleMap << /Absatz#E9 /P /Body /P /List [/L] >> >>",
    test::Stream(""),
    "[/First /Second]",
});

// Opens the editor on the catalog of a file full of unusual notation. Because the saved text is
// compared line by line with the original, a key, string or number that was rewritten without need
// shows up as a change.
class EditDictionary : public DictionaryEditing {
 protected:
  EditDictionary() : DictionaryEditing(kOddFile) {}

  // The step runs inside Run, so what it captures by reference is still alive. The result tells
  // whether the dialog was confirmed.
  bool EditCatalog(std::function<void(Kivra::Person&)> step) {
    editor_.Script().Then(std::move(step));
    return CDlgEditContentDictionary(document_, CDlgEditContentDictionary::Kind::kCatalog, document_->Pdf()->Catalog(),
                                     false, AppGetMainFrame())
        .Run();
  }
};

TEST_F(EditDictionary, WritesNothingButTheChange) {
  EXPECT_TRUE(EditCatalog([&](Kivra::Person& person) {
    // Opening rows must not count as an edit, even where it brings oddly written values into the
    // tree.
    for (const char16_t* line : {u"/Numbers", u"/OpenAction", u"/Pages"}) Expand(person, line);
    Select(person, u"/Lang    (de)");
    // Queued before the button is clicked, because that click does not return until the inner
    // dialog has closed.
    editor_.Script().Then([](Kivra::Person& value) {
      EXPECT_EQ(value.Read(u"lineEditValue"), u"de");
      value.Type(u"lineEditValue", u"en-GB");
      value.Click(u"buttonBox:OK");
    });
    person.Click(u"pushButtonChangeItem");
    // Serves as a check: Find reports a failure if the tree does not show the new value yet.
    Find(person, u"/Lang    (en-GB)");
    person.Click(u"buttonBox:OK");
  }));
  EXPECT_EQ(Changes(), "  /Lang (en-GB)\n");
}

TEST_F(EditDictionary, AddsAndDeletesElements) {
  EXPECT_TRUE(EditCatalog([&](Kivra::Person& person) {
    Expand(person, u"/Numbers");
    // The tree shows the value in tidy form: +7 in the file appears as 7, and 1.2345678 is rounded
    // to six decimals.
    Delete(person, u"[1]    7");
    Find(person, u"[1]    1.234568");  // those behind it have moved up
    Select(person, u"/Numbers");
    // An integer is rounded, so 12.5 becomes 13.
    Add(person, {{u"comboBoxValueType", u"Integer"}, {u"lineEditValue", u"12.5"}});
    person.Click(u"buttonBox:OK");
  }));
  const std::string changes = Changes();
  // Changes reports new lines only, so the deleted element leaves no trace here. A neighbour such
  // as 0.50 would appear if it had been written anew.
  EXPECT_EQ(changes, "    13\n") << "all other elements are as they were";
}

TEST_F(EditDictionary, KeepsBothEditsOfAnArrayThatTwoKeysName) {
  EXPECT_TRUE(EditCatalog([&](Kivra::Person& person) {
    const auto tree = person.GetTree();
    for (const auto& [key, element] : {std::pair(u"/One", u"/First"), {u"/Same", u"/Second"}}) {
      // The same array appears under two keys, so its elements are found by their path. A search
      // by text alone could not tell the two places apart.
      person.Click(*tree, Kivra::FindRow(*tree, {u"", key, element}));
      editor_.Expect(element, 1);
      person.Click(u"pushButtonDeleteItem");
    }
    person.Click(u"buttonBox:OK");
  }));
  // Were each key to have a copy of its own, the edit saved last would bring back the element
  // deleted through the other key.
  for (const char* element : {"/First", "/Second"})
    EXPECT_EQ(Objects().find(element + std::string("\n")), std::string::npos);
}

TEST_F(EditDictionary, ChangesNothingWhenCancelledOrViewed) {
  EXPECT_FALSE(EditCatalog([&](Kivra::Person& person) {
    Delete(person, u"/Lang");
    person.Click(u"buttonBox:Cancel");
  }));
  editor_.Script().Then([&](Kivra::Person& person) {
    Select(person, u"/Lang");
    for (const char16_t* button : {u"pushButtonNewItem", u"pushButtonChangeItem", u"pushButtonDeleteItem"})
      EXPECT_FALSE(IsEnabled(person, button));
    person.Click(u"buttonBox:Cancel");
  });
  // Here the flag is true, which opens the dialog for viewing only.
  CDlgEditContentDictionary(document_, CDlgEditContentDictionary::Kind::kCatalog, document_->Pdf()->Catalog(), true,
                            AppGetMainFrame())
      .Run();
  EXPECT_EQ(Changes(), "");
}

// Repeats the session and closes the document at a different step each time. The dialogs that are
// open at that moment have to end without touching what is gone.
TEST_F(EditDictionary, EndsWithItsDocument) {
  const std::string path = folder_.Write("closing.pdf", kOddFile);
  const int steps = editor_.CloseAtEveryStep(path, [&] {
    // The file is opened anew for each round, so the pointer has to be fetched again before
    // EditCatalog uses it.
    document_ = editor_.Application().ActiveDocument();
    EditCatalog([&](Kivra::Person& person) {
      // Each action is a step of its own, so that the document can also close between typing and
      // confirming. The first two are for the inner dialog, the other two for the outer one once
      // it is back.
      editor_.Script().Then([](Kivra::Person& value) { value.Type(u"lineEditValue", u"en"); });
      editor_.Script().Then([](Kivra::Person& value) { value.Click(u"buttonBox:OK"); });
      editor_.Script().Then([](Kivra::Person& same) { same.Click(u"pushButtonDeleteItem"); });
      editor_.Script().Then([](Kivra::Person& same) { same.Click(u"buttonBox:OK"); });
      editor_.Expect(u"/Lang", 1);
      Select(person, u"/Lang");
      person.Click(u"pushButtonChangeItem");
    });
  });
  // One step queued by EditCatalog, four queued inside it and one expected message make six.
  EXPECT_EQ(steps, 6);
}

TEST_F(EditDictionary, ProtectsWhatHoldsTheDocumentTogether) {
  EditCatalog([&](Kivra::Person& person) {
    for (const char16_t* line : {u"/Pages", u"/Kids", u"/MediaBox", u"/Metadata"}) Expand(person, line);
    const struct {
      // The rows are found by how they begin. /Type needs its value too, because the page tree has
      // a /Type as well.
      const char16_t* line;
      // Adding needs a row that can hold entries, and changing needs a single value. The array
      // /OpenAction can thus be extended or deleted but not changed, while a number of the
      // /MediaBox can only be changed, so that the box keeps its four.
      bool canAdd, canDelete, canChange;
    } cases[] = {
        {u"/Type    /Catalog", false, false, false},
        {u"/Pages", true, false, false},
        {u"/Lang", false, true, true},
        {u"/Count", false, false, false},
        {u"/Kids", false, false, false},
        {u"[0]    <<", true, false, false},
        {u"Stream data", false, false, false},
        {u"/OpenAction", true, true, false},
        {u"[3]    200", false, false, true},
    };
    for (const auto& [line, canAdd, canDelete, canChange] : cases) {
      Select(person, line);
      EXPECT_EQ(IsEnabled(person, u"pushButtonNewItem"), canAdd) << text::ToUtf8(line);
      EXPECT_EQ(IsEnabled(person, u"pushButtonDeleteItem"), canDelete) << text::ToUtf8(line);
      EXPECT_EQ(IsEnabled(person, u"pushButtonChangeItem"), canChange) << text::ToUtf8(line);
    }
    person.Click(u"buttonBox:Cancel");
  });
}

TEST_F(EditDictionary, KeepsThePagesABox) {
  EXPECT_TRUE(EditCatalog([&](Kivra::Person& person) {
    for (const char16_t* line : {u"/Pages", u"/MediaBox"}) Expand(person, line);
    Select(person, u"/MediaBox");
    // None of these edits is refused with a message; whether they are acceptable shows only in
    // what is saved.
    Add(person, {{u"lineEditValue", u"Fifth"}});
    Select(person, u"[2]    200");
    Change(person, u"2");
    Select(person, u"[3]    200");
    Change(person, u"3");
    Select(person, u"/Pages");
    Add(person, {{u"lineEditKey", u"CropBox"}, {u"comboBoxValueType", u"Array"}});
    person.Click(u"buttonBox:OK");
  }));
  // Of all the edits just the height of 3 reaches the file. The fifth element, the width of 2 and
  // the empty /CropBox are dropped, and the width stays at 200.
  EXPECT_EQ(Changes(), "    3\n");
}

TEST_F(EditDictionary, ChecksAndTidiesWhatIsTyped) {
  // Halves are rounded away from zero, so -12.5 gives -13. The range is checked after rounding:
  // 32767.6 becomes 32768, one above the largest 16-bit integer. A real number may be larger, but
  // exponents are not accepted. An empty string is a value, an empty name is not.
  const struct {
    const char16_t* type;
    std::u16string typed;
    /// Of the row, or of the message.
    const char16_t* text;
    bool isRefused = false;
  } cases[] = {
      {u"Integer", u"-12.5", u"-13"},
      {u"Integer", u"32767.6", u"out of range", true},
      {u"Integer", u"", u"not a number", true},
      {u"Real number", u".25", u"0.250000"},
      {u"Real number", u"2147483648", u"2147483648"},
      {u"Real number", u"1e3", u"not a number", true},
      {u"Name", u"", u"enter a value", true},
      {u"Name", std::u16string(128, u'x'), u"127 characters", true},
      {u"String", u"", u"()"},
  };
  EditCatalog([&](Kivra::Person& person) {
    Add(person, {{u"lineEditValue", u"x"}}, u"enter a key");
    Add(person, {{u"lineEditKey", u"Lang"}, {u"lineEditValue", u"x"}}, u"there already");
    std::u16string key;
    for (const auto& [type, typed, text, isRefused] : cases) {
      // Each case gets a longer key, K, KK and so on, so that none is refused because an earlier
      // one took its key.
      key += u'K';
      Add(person, {{u"lineEditKey", key}, {u"comboBoxValueType", type}, {u"lineEditValue", typed}},
          isRefused ? text : nullptr);
      if (!isRefused) Find(person, u"/" + key + u"    " + text);
    }
    person.Click(u"buttonBox:Cancel");
  });
}

TEST_F(EditDictionary, LeavesAloneWhatWasChangedBackOrHasNoValue) {
  EXPECT_TRUE(EditCatalog([&](Kivra::Person& person) {
    Select(person, u"/Lang");
    // The second value restores the first, so the two edits together amount to nothing.
    for (const char16_t* value : {u"en", u"de"}) Change(person, value);
    Expand(person, u"/Numbers");
    Select(person, u"[0]    0.5");
    // The file has 0.50 and the row shows 0.5. Entering what is shown must leave the written form
    // alone.
    Change(person, u"0.5");
    // This element is null, so there is no value to change.
    person.Click(*person.GetTree(), Kivra::FindRow(*person.GetTree(), {u"", u"/OpenAction", u"[2]"}));
    EXPECT_FALSE(IsEnabled(person, u"pushButtonChangeItem"));
    person.Click(u"buttonBox:OK");
  }));
  // The flag is read directly, because Changes sets it itself before it saves.
  EXPECT_FALSE(document_->IsChanged());
}

TEST_F(EditDictionary, MapsATypeToAnother) {
  editor_.Script().Then([&](Kivra::Person& person) {
    // Types can be entered by their readable names, which are resolved before the checks. H1
    // therefore counts as the mapping made with Heading Level 1, and Paragraph to P as a type
    // mapped to itself.
    const struct {
      const char16_t *role, *type, *refusal;
    } cases[] = {
        {u"MyHead", u"Heading Level 1", nullptr}, {u"MyHead", u"H1", u"there already"},
        {u"MyHead", u"H2", u"another type"},      {u"Paragraph", u"P", u"itself"},
        {u"Old", u"", u"choose an entry"},        {u"Old", u"Absatz#E9", nullptr},
    };
    for (const auto& [role, type, refusal] : cases)
      Add(person, {{u"lineEditNewName", role}, {u"comboBoxMapRole", type}}, refusal);
    Select(person, u"/Body");
    Change(person, u"Body", u"itself");
    Select(person, u"/List");
    // The value of this entry is an array and not a name, so it cannot be changed here.
    EXPECT_FALSE(IsEnabled(person, u"pushButtonChangeItem"));
    person.Click(u"buttonBox:OK");
  });
  EXPECT_TRUE(CDlgEditRoleMap(document_, false, AppGetMainFrame()).Run());
  // The last mapping keeps the odd byte of the type it points to, written as an escape.
  EXPECT_EQ(Changes(), "    /MyHead /H1\n    /Old /Absatz#e9\n");
}

}  // namespace
}  // namespace accessibility_plugin
