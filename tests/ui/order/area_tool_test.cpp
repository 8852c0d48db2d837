// Drawing areas, clicking them in order, and having the page read so.
#include "platform/windows/desktop.h"
#include "platform/windows/user.h"
#include "tests/ui/order/order_test.h"

namespace accessibility_plugin {
namespace {

constexpr char kSetArea[] = "Accessibility_Area_SetArea";
constexpr char kSetOrder[] = "Accessibility_Area_SetOrder";
constexpr char kApply[] = "Accessibility_Area_SetApply";

/// Around the word of `Paragraphs` with that index.
FloatRect Line(int index) { return {5, 160.0f - 40 * index, 100, 190.0f - 40 * index}; }

// The words before and after show that the other pages keep their place.
class AreaTool : public OrderTest {
 protected:
  /// The words are on the second page of three.
  void SetUp() override {
    Open(TaggedPdf({Paragraphs({"before"}), Paragraphs({"a", "b", "c"}), Paragraphs({"after"})}));
    editor_.Expect(u"Draw a rectangle", Kivra::kAnswerOK, true);
    editor_.Press(kSetArea);
  }
  void Draw(const FloatRect& area) { Frame(area, 1); }
  void ClickLine(int index) { editor_.Click(Page(1), 50, Line(index).bottom + 15); }
  std::string Apply() {
    EXPECT_TRUE(editor_.Press(kApply));
    EXPECT_EQ(CurrentTool(), "Hand");
    // Strips tags and quotes, so that P 'b' P 'a' becomes b a and can be compared with plain
    // words.
    return std::regex_replace(Reads(), std::regex("P '|'"), "");
  }
};

// Clicked areas are read first, in the order of the clicks, and the others follow as they were
// drawn. Clicking an area again moves it behind the other clicked ones: 0, 1, 2, 0 gives b c a.
TEST_F(AreaTool, AreasAreReadAsTheyWereClicked) {
  const struct {
    std::vector<int> clicks;
    const char* order;
  } cases[] = {
      {{2, 1}, "before c b a after"},
      {{1, 1}, "before b a c after"},
      {{0, 1, 2, 0}, "before b c a after"},
  };
  for (const auto& [clicks, order] : cases) {
    editor_.Press(kSetArea);
    EXPECT_FALSE(editor_.Press(kSetOrder));
    for (const int line : {0, 1, 2}) Draw(Line(line));
    EXPECT_FALSE(editor_.Press(kApply));
    editor_.Press(kSetOrder);
    for (const int line : clicks) ClickLine(line);
    const int objects = windows::LiveDrawingObjects();
    editor_.Paint();
    EXPECT_EQ(windows::LiveDrawingObjects(), objects);
    EXPECT_EQ(Apply(), order);
    // Applying is one step in the history, so a single undo empties it and restores the order for
    // the next case.
    document_->Undo().Undo();
    EXPECT_EQ(document_->Undo().CountUndo(), 0);
  }
}

TEST_F(AreaTool, AreasAreResizedAndDeleted) {
  editor_.Click(Page(0), 50, 50);
  // Only 3 wide, at the left edge of the first line. Its corner at 8, 160 is dragged to 100, 162
  // below, so that it covers the word a.
  Draw({5, 160, 8, 190});
  Draw(Line(2));
  Draw(Line(1));
  ClickLine(2);
  editor_.PressKey(VK_DELETE);
  editor_.Click(Page(1), 6.5, 175);
  editor_.MoveTo(Page(1), 8, 160);
  EXPECT_EQ(windows::CursorId(GetCursor()), IDC_SIZENWSE);
  editor_.Drag(Page(1), {8, 160}, {100, 162});
  editor_.Press(kSetOrder);
  EXPECT_EQ(Apply(), "before b a c after") << "The resized one has become the last.";
}

TEST_F(AreaTool, AnAreaInAnotherIsDroppedWithAWarning) {
  Draw(Line(2));
  // Surrounds Line(0) and Line(1) but ends above Line(2), whose top is 110. The area for Line(1)
  // is dropped, so a click there picks this one and a b are read together.
  Draw({3, 115, 150, 195});
  Draw(Line(1));
  editor_.Expect(u"overlap");
  editor_.Press(kSetOrder);
  ClickLine(2);
  ClickLine(1);
  EXPECT_EQ(Apply(), "before c a b after");
}

TEST_F(AreaTool, AreasAreForgottenWhenTheyWouldMeanOtherContent) {
  // Each change works on what the one before left. Closing has to come last, since every round
  // needs a page to draw on.
  const std::function<void()> changes[] = {
      [&] { document_->ExchangePages(0, 1); },
      [&] { document_->DeletePages({1}); },
      [&] {
        Open(TaggedPdf({Paragraphs({"x"}), Paragraphs({"y"})}));
      },
      [&] { document_->Close(); },
  };
  for (const auto& change : changes) {
    Draw(Line(0));
    ASSERT_TRUE(editor_.Press(kSetOrder));
    change();
    editor_.Paint();
    EXPECT_FALSE(editor_.Press(kApply));
  }
}

}  // namespace
}  // namespace accessibility_plugin
