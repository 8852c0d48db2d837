// The settings of the reading order from one start of the editor to the next.
#include "platform/windows/user.h"
#include "tests/support/blank_pages.h"
#include "tests/ui/order/order_test.h"

namespace accessibility_plugin {
namespace {

constexpr char kFile[] = "Accessibility/AcessibilityOrder.xml";

// Each helper starts its own editor on the same folder and ends it on return, so only what is in
// the folder carries over from one call to the next.
struct OrderSettings : testing::Test {
  ReadingOrderSettings Load() {
    test::Editor editor(PlugInMain, folder.Path(""));
    return theApp.GetReadingOrderTool()->GetSettings();
  }
  /// Leaves the dialog open at the end. Answers where it came up.
  RECT UseDialog() {
    test::Editor editor(PlugInMain, folder.Path(""));
    editor.Open(folder.Write("a.pdf", test::Pages(1)));
    editor.Press("Accessibility_Setup_ReadOrder");
    editor.At(kDialog).Click(u"checkBox_showTableCells");
    const HWND window = editor.At(kDialog).GetDialog().GetHandle();
    RECT place;
    // Taken before the window is moved, so the answer tells where the dialog came up and not where
    // it is left.
    GetWindowRect(window, &place);
    MoveWindow(window, 120, 45, place.right - place.left, place.bottom - place.top, true);
    return place;
  }
  std::string Read() { return test::Read(folder.Path(kFile)); }

  test::TemporaryFolder folder;
};

TEST_F(OrderSettings, ChangesAreKeptAlsoWhenTheFileWasDamaged) {
  EXPECT_EQ(Load(), ReadingOrderSettings());
  EXPECT_HAS(Read(), R"(<?xml version="1.0" encoding="UTF-8" ?><Accessibi  versions=")");
  UseDialog();
  const std::string whole = Read();
  EXPECT_EQ(std::ranges::count(whole, '<'), 13) << whole;
  EXPECT_EQ(whole.find('\0'), whole.size() - 1);
  const ReadingOrderSettings changed = {.DlgPosition = u"120,45", .bShowCells = false};
  EXPECT_EQ(Load(), changed);
  EXPECT_EQ(UseDialog().left, 120);

  // Load writes a missing file but leaves a damaged one alone and answers the defaults. From
  // these, one use of the dialog turns bShowCells off and moves the window to 120, 45, which gives
  // the same file as before.
  for (const std::string& damaged : {whole.substr(0, whole.size() / 2), std::string(), std::string("\xFF\xFE<<&")}) {
    folder.Write(kFile, damaged);
    EXPECT_EQ(Load(), ReadingOrderSettings());
    EXPECT_EQ(Read(), damaged) << "Nothing was changed.";
    UseDialog();
    EXPECT_EQ(Read(), whole);
  }
}

TEST_F(OrderSettings, AFileOfAnotherHandIsReadAndKept) {
  Load();
  folder.Write(kFile, R"(<A><Other/><ShowType ShowTypeValue="5"/><bShowMsgBox bValue="0"/><CellsColor value="255"/>
      <bShowType value="1"/><bShowType value="0"/><DlgPosition DlgPositionValue="-99999999999,70"/></A>)");
  // Of the two bShowType elements the last one counts. ShowType and bShowMsgBox stay at their
  // defaults, and the position is kept as text although its first number is far off any screen.
  EXPECT_EQ(Load(), (ReadingOrderSettings{.bShowType = false, .DlgPosition = u"-99999999999,70", .CellsColor = 255}));
  {
    test::Editor editor(PlugInMain, folder.Path(""));
    theApp.GetReadingOrderTool()->SetSetting(&ReadingOrderSettings::bShowCells, false);
  }
  EXPECT_HAS(Read(), "<Other");
  folder.Write(kFile, R"(<A><DlgPosition DlgPositionValue="-99999999999,70"/></A>)");
  // The left value does not even fit 32 bits. The dialog comes up at 0 instead, while the usable
  // 70 is kept.
  const RECT place = UseDialog();
  EXPECT_EQ(place.left, 0) << "on the screen";
  EXPECT_EQ(place.top, 70);
}

}  // namespace
}  // namespace accessibility_plugin
