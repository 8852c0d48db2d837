// Picking a colour with the mouse, the keyboard and the system's own dialog.
#include "ui/properties/color_panel.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <functional>

#include "platform/interface/application.h"
#include "platform/interface/preferences.h"
#include "platform/windows/color_dialog.h"
#include "platform/windows/desktop.h"
#include "tests/support/editor.h"
#include "ui/properties/custom_colors.h"

namespace accessibility_plugin {
namespace {

// Checks the colour picker from its cell arithmetic up to the finished panel. The first three
// tests call the functions for cells and placement directly, without a window. The panel tests go
// through Show, which queues a step and then opens the panel; the step runs while the panel waits,
// and posts the keys or clicks that end it. What a step posts is handled only after it has
// returned, so a check of its effect goes into a further queued step. kRed is the colour of a
// cell, while kOdd is in none.
constexpr COLORREF kRed = RGB(255, 0, 0), kOdd = RGB(1, 2, 3);

TEST(ColorCells, HoldTheColoursOfTheSystemsDialog) {
  EXPECT_EQ(GetCellColor(4), kRed) << "the middle of the first column";
  EXPECT_EQ(GetCellColor(85), RGB(255, 255, 255));
  EXPECT_EQ(GetCellColor(91), RGB(0, 0, 0));
  EXPECT_EQ(FindCellOfColor(kRed), 4);
  EXPECT_EQ(FindCellOfColor(kOdd), kOtherColorCell);
}

// The cells 1 to 91 run down the columns, seven to a column, with 0 before them and 92 after them.
// Left from 8 is therefore 8 - 7 = 1.
TEST(ColorCells, AreReachedWithTheArrowKeys) {
  using enum CellMove;
  const struct {
    // The last two fields differ just where a move would end on cell 0: without that row, left
    // from 1 wraps to 92, right from 92 goes to 1, and up from 8 stays at 8.
    int from;
    CellMove move;
    int to;
    int toWithoutNoColorRow;
  } cases[] = {
      {0, kLeft, 92, 92}, {92, kLeft, 91, 91}, {1, kLeft, 0, 92},   {2, kLeft, 85, 85},   {7, kLeft, 90, 90},
      {8, kLeft, 1, 1},   {0, kRight, 1, 1},   {92, kRight, 0, 1},  {91, kRight, 92, 92}, {85, kRight, 2, 2},
      {90, kRight, 7, 7}, {1, kRight, 8, 8},   {0, kUp, 0, 0},      {92, kUp, 91, 91},    {8, kUp, 0, 8},
      {9, kUp, 8, 8},     {0, kDown, 1, 1},    {92, kDown, 92, 92}, {14, kDown, 92, 92},  {8, kDown, 9, 9},
  };
  // At the edge of the grid, left and right go on in the neighbouring row: left from 2, in the
  // second row, gives 85, the end of the first row, and right from 85 leads back to 2.
  for (const auto& [from, move, to, toWithout] : cases) {
    SCOPED_TRACE(from);
    EXPECT_EQ(MoveFromCell(from, move, true), to);
    EXPECT_EQ(MoveFromCell(from, move, false), toWithout);
  }
}

// The first anchor has room below it, so the panel starts at its bottom, 30. For the second, 770 +
// 100 exceeds 800 and the panel goes above, at 750 - 100 = 650. The third has no room to the
// right, as 900 + 200 exceeds 1000, so the panel goes to its left, at 700. The fourth lies below
// the screen, and the panel ends at the lower edge, 800 - 100 = 700.
TEST(ColorCells, StayOnTheScreen) {
  const IntRect screen{0, 0, 1000, 800};
  const SIZE size{200, 100};
  const struct {
    IntRect anchor;
    int left;
    int top;
  } cases[] = {
      {{10, 10, 60, 30}, 10, 30},
      {{10, 750, 60, 770}, 10, 650},
      {{900, 10, 950, 30}, 700, 10},
      {{10, 900, 60, 920}, 10, 700},
  };
  for (const auto& [anchor, left, top] : cases) {
    const IntRect place = PlaceBeside(anchor, size, screen);
    EXPECT_EQ(place.left, left);
    EXPECT_EQ(place.top, top);
  }
}

struct ColorPanel : testing::Test {
  // The step must be queued first, because ShowColorPanel returns only with the answer.
  std::optional<ColorChoice> Show(const ColorChoice& current, std::function<void()> step) {
    windows::QueueStep(std::move(step));
    return CGeneralUtils::ShowColorPanel(AppGetMainFrame(), {10, 10, 60, 30}, current, true);
  }
  static void Press(int key) { PostMessageW(GetFocus(), WM_KEYDOWN, key, 0); }
  // The cast is unchecked, so this may be called only from a step, while the panel has the focus.
  static CBV_ColorPanel& Panel() { return static_cast<CBV_ColorPanel&>(*CWnd::FromHandle(GetFocus())); }
  // Aims one pixel inside the corner of the place. No button release is posted: the press alone
  // has to bring the answer.
  static void Click(const IntRect& place) {
    const LPARAM point = MAKELPARAM(place.left + 1, place.top + 1);
    for (const UINT message : {WM_MOUSEMOVE, WM_LBUTTONDOWN}) PostMessageW(GetFocus(), message, 0, point);
  }

  test::Editor editor;
};

TEST_F(ColorPanel, AnswersWhatTheUserPicks) {
  EXPECT_EQ(Show({kRed}, [] { Press(VK_SPACE); }), ColorChoice{kRed});
  EXPECT_EQ(Show({kRed}, [] { Click(Panel().GetLayout().GetCell(85)); }), (ColorChoice{RGB(255, 255, 255)}));
  // Choosing no colour is an answer of its own, white with the flag set, and differs from the
  // empty result of a cancelled panel.
  EXPECT_EQ(Show({kRed}, [] { Click(Panel().GetLayout().GetCell(kNoColorCell)); }),
            (ColorChoice{RGB(255, 255, 255), true}));
  EXPECT_EQ(Show({kRed}, [] { Press(VK_ESCAPE); }), std::nullopt);
  EXPECT_EQ(Show({kRed}, [] { Click({-20, 5, 0, 0}); }), std::nullopt) << "beside the panel";
  // A mouse capture left behind would keep clicks from reaching other windows.
  EXPECT_EQ(GetCapture(), nullptr);
}

TEST_F(ColorPanel, NamesTheHighlightedCell) {
  Show({.isNone = true}, [] {
    EXPECT_EQ(Panel().GetWindowTextW(), u"No Color");
    // From cell 0 the four keys lead over 1, 2 and 3 to 4, which is red.
    for (int i = 0; i < 4; ++i) Press(VK_DOWN);
    windows::QueueStep([] {
      EXPECT_EQ(Panel().GetWindowTextW(), u"Red 255, green 0, blue 0");
      Press(VK_ESCAPE);
    });
  });
}

TEST_F(ColorPanel, OffersTheSystemsDialogAndKeepsItsColours) {
  // The key serves twice: as a recognisable value in the fourth custom colour, and to confirm or
  // cancel the system's dialog. The step for that dialog is queued before the space bar opens it.
  const auto mix = [](int key) {
    return [key] {
      windows::QueueStep([key] {
        auto& dialog = static_cast<CColorDialog&>(*CWnd::FromHandle(GetFocus()));
        dialog.SetCurrentColor(kOdd);
        dialog.m_cc.lpCustColors[3] = key;
        Press(key);
      });
      Press(VK_SPACE);
    };
  };
  // RGB(9, 9, 9) is in no cell, so the panel starts on the cell for other colours and the space
  // bar opens the dialog.
  EXPECT_EQ(Show({RGB(9, 9, 9)}, mix(VK_RETURN)), ColorChoice{kOdd});
  EXPECT_EQ(LoadColorPanelCustomColors()[3], COLORREF{VK_RETURN});
  EXPECT_EQ(Show({RGB(9, 9, 9)}, mix(VK_ESCAPE)), std::nullopt);
  EXPECT_EQ(LoadColorPanelCustomColors()[3], COLORREF{VK_ESCAPE}) << "also when the colour itself was not wanted";

  const CustomColors colors{1, 2, 3};
  // 48 bytes hold twelve colours of four bytes each, while the system's dialog works with sixteen.
  // The incomplete set is ignored, so the first colour is white and not the stored 1.
  PreferencesSetBinary(u"GlobalData", u"ColorPanelCusSave", colors.data(), 48);
  EXPECT_EQ(LoadColorPanelCustomColors()[0], RGB(255, 255, 255)) << "half a set of colours is none";
}

TEST_F(ColorPanel, ShowsWhatCanBePicked) {
  // Counted before and after, so that a brush, pen or bitmap that the panel fails to release shows
  // up.
  const int objects = windows::LiveDrawingObjects();
  Show({kRed}, [] {
    const ColorCellLayout& cells = Panel().GetLayout();
    // Paints at once; otherwise the pixels could be read before the panel has drawn them.
    UpdateWindow(GetFocus());
    const HDC dc = GetDC(GetFocus());
    if (const char* pictures = std::getenv("PICTURES"))
      windows::SavePicture(dc, std::string(pictures) + "/colours.png");
    const auto shown = [&](const IntRect& place) { return windows::PixelAt(dc, place.left + 3, place.top + 3); };
    EXPECT_EQ(shown(cells.GetSwatch(4)), 0xFF0000u);
    // Read at the very corner of the cell, outside the swatch, where the highlight shows.
    EXPECT_EQ(windows::PixelAt(dc, cells.GetCell(4).left, cells.GetCell(4).top), 0x9FAAF2u) << "highlighted";
    ReleaseDC(GetFocus(), dc);
    Press(VK_ESCAPE);
  });
  EXPECT_EQ(windows::LiveDrawingObjects(), objects);
}

}  // namespace
}  // namespace accessibility_plugin
