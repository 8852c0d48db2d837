// What plug-ins keep in the editor, through the operations that they call: preferences and parameters of action steps.

#include <gtest/gtest.h>

#include <filesystem>
#include <memory>

#include "platform/interface/action.h"
#include "platform/interface/application.h"
#include "platform/interface/application_extension.h"
#include "platform/interface/arrays.h"
#include "platform/interface/byte_string.h"
#include "platform/interface/preferences.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/wide_string.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"

namespace {

// Each text is hard to store in a file of lines: an empty one, percent signs, one that would turn
// into "A%" if its percent sign were taken for an escape, tabs and line ends, a character beyond
// 16 bits, halves of surrogate pairs on their own, and a byte order mark followed by U+FFFF.
const std::u16string kTexts[] = {
    u"",
    u"100 %",
    u"%41%",
    u"a\tb\nc\r\x1",
    u"Bild \U0001F5BC von M\u00FCller",
    u"\xD800 alone \xDC00",
    u"\uFEFF\uFFFF",
};

class Settings : public testing::Test {
 protected:
  Settings() { Restart(); }

  // The old editor is gone before the new one starts. Assigning alone would create the new one
  // while the old one still had the same folder. The folder stays, so settings can pass from one
  // to the other only through it.
  void Restart() {
    editor_.reset();
    editor_ = std::make_unique<test::Editor>(nullptr, folder_.Path("user"));
  }

  // The copy is made by length and not up to the first NUL, so a text such as "a\0b" comes back
  // whole. A missing key gives "default".
  static std::u16string Text(const char16_t* section, const char16_t* key, int* found = nullptr) {
    QS_WideString* text = WideStringNew();
    const int answer = PreferencesGetString(section, key, &text, u"default");
    if (found) *found = answer;
    const std::u16string copy(WideStringGetCStr(text), WideStringGetLength(text));
    WideStringDestroy(text);
    return copy;
  }

  // Members are destroyed in reverse order, so the editor goes before the folder in which it keeps
  // its settings.
  test::TemporaryFolder folder_;
  std::unique_ptr<test::Editor> editor_;
};

TEST_F(Settings, LastFromRunToRun) {
  const char16_t* const section = u"Accessibility//ContentPanel";
  // The length is stated because the bytes begin with a NUL, at which the string would otherwise
  // end. There are six: NUL, 0xFF, line feed, percent, tab, NUL.
  const std::string bytes("\0\xFF\n%\t\0", 6);
  PreferencesSetInt(section, u"number", -7);
  PreferencesSetInt(section, u"zero", 0);
  PreferencesSetBinary(u"", u"bytes", bytes.data(), static_cast<uint32_t>(bytes.size()));
  // This is written through the application's profile call and read back through the preferences,
  // so both must reach the same store.
  AppSetProfileString(u"Tags", u"TextSizeScale", u"1.25");
  const std::u16string withNul(u"a\0b", 3);
  // The text goes straight to the store, as a NUL-terminated argument would cut it to "a".
  editor_->Application().preferences.Set(section, u"NUL", withNul);
  // Each text is part of the key as well as the value, and the section has a backslash and a tab,
  // so all three places have to survive the file.
  for (const std::u16string& text : kTexts) PreferencesSetString(u"a\\b\tc", (u"key" + text).c_str(), text.c_str());

  Restart();
  EXPECT_EQ(PreferencesGetInt(section, u"number", 888), -7);
  // A stored zero must not be taken for a missing value, which would give 888.
  EXPECT_EQ(PreferencesGetInt(section, u"zero", 888), 0);
  EXPECT_EQ(PreferencesGetInt(section, u"absent", 888), 888);
  for (const std::u16string& text : kTexts) EXPECT_EQ(Text(u"a\\b\tc", (u"key" + text).c_str()), text);
  EXPECT_EQ(Text(section, u"NUL"), withNul);
  EXPECT_EQ(Text(u"Tags", u"TextSizeScale"), u"1.25");
  // It starts at 1, so the 0 expected below shows that the call has answered.
  int found = 1;
  EXPECT_EQ(Text(u"Tags", u"Absent", &found), u"default");
  EXPECT_EQ(found, 0);

  void* buffer = nullptr;
  uint32_t size = 0;
  ASSERT_TRUE(PreferencesGetBinary(u"", u"bytes", &buffer, &size));
  // The caller owns the buffer and has to free it, here with delete[].
  const std::unique_ptr<char[]> owned(static_cast<char*>(buffer));
  EXPECT_EQ(std::string(owned.get(), size), bytes);
}

TEST_F(Settings, SurviveADamagedFile) {
  PreferencesSetInt(u"s", u"a", 1);
  PreferencesSetInt(u"s", u"b", 2);
  // The editor is closed first, so that it cannot write the file while the test reads and replaces
  // it.
  editor_.reset();
  const std::string file = folder_.Path("user/settings");
  const std::string good = test::Read(file);
  // The damage stands before the good lines, so a reader that gave up at the first bad one would
  // lose both numbers. The bad lines have missing fields, invalid UTF-8, a number made of letters,
  // an odd count of hex digits and an escape that is cut short.
  folder_.Write("user/settings",
                "number\n\n\xFF\xFE\t\t\nnumber\ts\ttext\tabc\nbytes\ts\todd\tABC\ntext\ts\tcut\t%12\n" + good);
  Restart();
  EXPECT_EQ(PreferencesGetInt(u"s", u"a", 0), 1);
  EXPECT_EQ(PreferencesGetInt(u"s", u"b", 0), 2);
  // An escape that is cut short is kept as plain text and does not cost the whole entry.
  EXPECT_EQ(Text(u"s", u"cut"), u"%12");
}

TEST_F(Settings, AreMissedAloudWhenTheyCannotBeWritten) {
  std::vector<std::u16string> problems;
  editor_->Script().OnProblem([&](const std::u16string& problem) { problems.push_back(problem); });
  // A folder in the place of the settings file makes writing fail.
  std::filesystem::create_directory(folder_.Path("user/settings"));
  PreferencesSetInt(u"s", u"a", 1);
  // One failed write is reported once, and the value still holds for the running editor, as the
  // next line checks.
  EXPECT_EQ(problems.size(), 1u);
  EXPECT_EQ(PreferencesGetInt(u"s", u"a", 0), 1);
}

/// A command that replaces its parameter "DefaultAltText", and saves it only when asked to.
struct Describe {
  std::u16string text;
  bool save;
  // This is what the parameter held when the last run began, before the command replaced it.
  std::u16string found;

  static int Execute(void* data, void* actionData, int, uint32_t* status) {
    auto& command = *static_cast<Describe*>(data);
    QN_ActionData* store = ActionDataNew();
    ActionDataLoad(store, actionData);
    QS_WideStringArray* path = WideStringArrayNew();
    // The path has a single empty name, which leads to the same parameters that the test sees
    // through step.Parameters().
    WideStringArrayAdd(path, u"");
    QN_ActionDict* parameters = ActionDataGetDict(store, path);
    QS_ByteString* key = ByteStringNewFromText("DefaultAltText", -1);
    QS_WideString* found = WideStringNew();
    // Reading comes before replacing, so the result shows what the previous run left behind.
    ActionDictGetString(parameters, key, u"none", &found);
    command.found.assign(WideStringGetCStr(found), WideStringGetLength(found));
    ActionDictSetText(parameters, key, command.text.c_str(), 5);
    // Until it is saved, the change exists only in this run's own copy and the step keeps its old
    // value.
    if (command.save) ActionDataSave(store, path);

    WideStringDestroy(found);
    ByteStringDestroy(key);
    WideStringArrayDestroy(path);
    *status = kActionDone;
    return 1;
  }
};

TEST_F(Settings, OfAnActionStepAreKeptWhenTheCommandSavesThem) {
  Describe command;
  _qn_action_callbacks_ record{
      .clientData = &command,
      .name = [](void*, QS_ByteString* out) { ByteStringSetText(out, "Describe"); },
      .execute = Describe::Execute,
  };
  AppExtRegisterActionCommand(AppExtNewActionCommand(&record));

  host::ActionStep step{"Describe", {}};
  std::u16string kept(u"a\0b", 3);
  step.Parameters().values["DefaultAltText"] = QN_ActionDict::Text{kept};
  // Each text is run twice. The first run does not save, so the second must still find the old
  // value; the second saves, and the next text finds that. For the first text, which is empty,
  // both runs find "a\0b", and from then on the empty text is kept.
  for (const std::u16string& text : kTexts) {
    command.text = text;
    for (const bool save : {false, true}) {
      command.save = save;
      EXPECT_EQ(editor_->Run(step), kActionDone);
      EXPECT_EQ(command.found, kept);
    }
    kept = text;
  }
  EXPECT_EQ(step.Parameters().Get<QN_ActionDict::Text>("DefaultAltText")->text, kept);
  // Without parameters the command has to get its own default, "none", and not the value saved
  // last.
  step.parameters.clear();
  editor_->Run(step);
  EXPECT_EQ(command.found, u"none");
}

// A link base is an ordinary preference in the section "LinkBases" with the link's name as its
// key. A name without an entry gives an empty text.
TEST_F(Settings, NameWhereLinksToTheHelpBegin) {
  EXPECT_EQ(HostText(AppExtGetLinkBase, u"csh"), u"");
  PreferencesSetString(u"LinkBases", u"csh", u"https://help.example/rules");
  EXPECT_EQ(HostText(AppExtGetLinkBase, u"csh"), u"https://help.example/rules");
}

}  // namespace
