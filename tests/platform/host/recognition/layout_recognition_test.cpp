// What callers read of a page's layout, through the operations.
#include "tests/platform/host/recognition/layout_page.h"

namespace {

using test::Document, test::Line, test::Recognition, test::Text;

TEST(LayoutRecognition, TurnsBoxesAsThePageIsShown) {
  const struct {
    const char* turn;
    FloatPoint corner;  // of what stands at (100, 700) in page space
  } cases[] = {{"0", {100, 700}}, {"90", {700, 500}}, {"180", {500, 100}}, {"270", {100, 100}}, {"-90", {100, 700}}};
  for (const auto& [turn, corner] : cases) {
    Document document({Line(100, 700, "word")}, std::string("/Rotate ") + turn);
    const FloatRect box = Recognition(document.Page(0)).Boxes().at(0);
    EXPECT_TRUE(box.left <= corner.x + 3 && box.right >= corner.x - 3 && box.bottom <= corner.y + 3 &&
                box.top >= corner.y - 3)
        << turn;
    const auto inPageSpace = [](LROptions* options) { LROptionsSetBool(options, "UsePageMatrix", 0); };
    EXPECT_NEAR(Recognition(document.Page(0), inPageSpace).Boxes().at(0).left, 100, 1) << turn;
  }
}

TEST(LayoutRecognition, ReadsOnlyTheSelection) {
  Document document({Line(72, 700, "above") + Line(72, 600, "inside") + Line(72, 500, "below")});
  const auto select = [](LROptions* options) { LROptionsSetRect(options, "Selection", {50, 590, 300, 620}); };
  EXPECT_EQ(Recognition(document.Page(0), select).Outline(), "P(inside)");

  // No whole line looks like this part of one.
  Document mixed({Text(72, 700, 3) + Line(268, 600, "inside", 10, "F2") + Line(301, 600, "a line of other text")});
  EXPECT_EQ(Recognition(mixed.Page(0), select).Outline(), "P(inside)");
}

}  // namespace
