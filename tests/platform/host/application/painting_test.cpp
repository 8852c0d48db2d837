// What a plug-in draws over a page stands where the page shows what it means, as another program pictures the page.

#include <gtest/gtest.h>

#include <cmath>
#include <cstdlib>

#include "platform/interface/geometry.h"
#include "platform/interface/view.h"
#include "platform/windows/desktop.h"
#include "platform/windows/gdi.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"

namespace {

constexpr COLORREF kBlue = RGB(0, 0, 255);
constexpr COLORREF kGreen = RGB(0, 255, 0);
// The scale sets both the resolution of pdftoppm and that of the view, so the two share one pixel
// grid. A PDF unit is 1/72 inch, so 72 * 2 = 144 dpi gives two pixels for each unit.
constexpr int kScale = 2;

/// A red box on the page, and the places around it that are marked.
constexpr FloatRect kRedBox{60, 50, 140, 90};
// The frame lies ten units outside the red box on every side, so a strip of paper 20 pixels wide
// parts the two.
constexpr FloatRect kFrame{50, 40, 150, 100};
// This half of the box is painted over and the other half is left alone, so that blended and plain
// red can be compared.
constexpr FloatRect kCovered{60, 50, 100, 90};
constexpr FloatRect kUncovered{100, 50, 140, 90};
// The label begins at 160, right of the frame's edge at 150, so that only letters can leave ink in
// it.
constexpr FloatRect kLabel{160, 60, 230, 80};

// The crop box begins at (20, 10) and not at the origin, so marks that ignore it land beside their
// content. The box drawn by "60 50 80 40 re" runs from 60 to 140 and from 50 to 90, which is
// kRedBox.
std::string Page(int rotation) {
  return test::Pdf({
      "<< /Type /Catalog /Pages 2 0 R >>",
      "<< /Type /Pages /Kids [3 0 R] /Count 1 >>",
      "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 300 200] /CropBox [20 10 280 190] /Rotate " +
          std::to_string(rotation) + " /Contents 4 0 R >>",
      test::Stream("1 0 0 rg 60 50 80 40 re f"),
  });
}

// Pixel rows count downwards, so the smaller y, which a FloatRect calls bottom, becomes the top of
// the IntRect. Unrotated, kRedBox becomes left (60 - 20) * 2 = 80, top (190 - 90) * 2 = 200, right
// 240 and bottom 280.
IntRect OnScreen(QN_PageView* pageView, const FloatRect& box) {
  const FloatRect device = MatrixTransformRect(PageViewGetMatrix(pageView), box);
  return {static_cast<int>(std::lround(device.left)), static_cast<int>(std::lround(device.bottom)),
          static_cast<int>(std::lround(device.right)), static_cast<int>(std::lround(device.top))};
}

// FillRect knows no transparency, so a single pixel of the colour is stretched over the rectangle
// by AlphaBlend with a constant alpha of 128 out of 255.
void FillTranslucent(HDC dc, const IntRect& rect, COLORREF color) {
  HDC memory = CreateCompatibleDC(dc);
  // The bitmap is made to match dc and not memory, because a fresh memory DC holds a monochrome
  // bitmap and would pass that format on.
  HBITMAP pixel = CreateCompatibleBitmap(dc, 1, 1);
  HGDIOBJ old = SelectObject(memory, pixel);
  HBRUSH brush = CreateSolidBrush(color);
  const RECT all{0, 0, 1, 1};
  FillRect(memory, &all, brush);
  AlphaBlend(dc, rect.left, rect.top, rect.right - rect.left, rect.bottom - rect.top, memory, 0, 0, 1, 1,
             {.SourceConstantAlpha = 128});
  // A bitmap must not be selected into a DC when it is deleted, so the old one goes back first.
  SelectObject(memory, old);
  DeleteObject(brush);
  DeleteObject(pixel);
  DeleteDC(memory);
}

/// The overlay of a plug-in.
void DrawMarks(void*, QN_DocView* view, HDC dc) {
  QN_PageView* pageView = DocViewGetPageView(view, 0);
  HBRUSH blue = CreateSolidBrush(kBlue);
  const RECT frame = OnScreen(pageView, kFrame);
  // FrameRect draws its line inside the rectangle, one pixel thick, so the test finds blue at
  // frame.left and at frame.right - 1.
  FrameRect(dc, &frame, blue);
  DeleteObject(blue);
  FillTranslucent(dc, OnScreen(pageView, kCovered), kGreen);
  RECT label = OnScreen(pageView, kLabel);
  SetBkMode(dc, TRANSPARENT);
  // DT_VCENTER takes effect only together with DT_SINGLELINE.
  DrawTextW(dc, u"Figure", -1, &label, DT_CENTER | DT_VCENTER | DT_SINGLELINE);
}

class Painting : public testing::TestWithParam<int> {
 protected:
  // The value has red in its high byte, the reverse of a COLORREF: what is drawn with kBlue is
  // read here as 0x0000FF.
  uint32_t Pixel(int x, int y) const { return windows::PixelAt(dc_, x, y); }
  uint32_t PixelIn(const IntRect& rect) const {
    return Pixel((rect.left + rect.right) / 2, (rect.top + rect.bottom) / 2);
  }

  test::TemporaryFolder folder_;
  test::Editor editor_{nullptr};
  HDC dc_ = CreateCompatibleDC(nullptr);
};

TEST_P(Painting, MarksStandWhereThePageShowsTheirContent) {
  const std::string file = folder_.Write("page.pdf", Page(GetParam()));
  // pdftoppm is silent when it succeeds, so any output counts as a failure and shows up in the
  // test's message.
  ASSERT_EQ(test::Output("pdftoppm -cropbox -png -singlefile -r " + std::to_string(72 * kScale) + " " + file + " " +
                         folder_.Path("page")),
            "");
  HBITMAP picture = windows::LoadPicture(folder_.Path("page.png"));
  ASSERT_TRUE(picture);
  HGDIOBJ old = SelectObject(dc_, picture);

  const _qn_doc_event_callbacks_ record{.viewPainted = DrawMarks};
  editor_.Application().events.documents.Add(&record);
  QN_DocView& view = editor_.Open(file)->View();
  view.SetScale(kScale);
  // The marks go straight onto the picture that pdftoppm made, so they must fit the geometry of a
  // foreign renderer.
  view.PaintOverlays(dc_);
  // With PICTURES set to a folder, the marked page is kept there for a look by eye; the checks do
  // not depend on it.
  if (const char* pictures = std::getenv("PICTURES"))
    windows::SavePicture(dc_, std::string(pictures) + "/page-" + std::to_string(GetParam()) + ".png");

  const IntRect red = OnScreen(view.PageView(0), kRedBox);
  const IntRect frame = OnScreen(view.PageView(0), kFrame);
  const IntRect covered = OnScreen(view.PageView(0), kCovered);
  const IntRect uncovered = OnScreen(view.PageView(0), kUncovered);
  const IntRect label = OnScreen(view.PageView(0), kLabel);
  // Along a line from the left to the right through the middle of the frame: paper, frame, paper, box, paper, frame.
  const int y = (frame.top + frame.bottom) / 2;
  EXPECT_EQ(Pixel(frame.left - 2, y), 0xFFFFFFu);
  EXPECT_EQ(Pixel(frame.left, y), 0x0000FFu);
  EXPECT_EQ(Pixel(red.left - 2, y), 0xFFFFFFu);
  // The rotation decides which half of the box this edge belongs to, so the colour may be plain or
  // blended red, and only paper is ruled out.
  EXPECT_NE(Pixel(red.left + 1, y), 0xFFFFFFu);
  EXPECT_NE(Pixel(red.right - 2, y), 0xFFFFFFu);
  EXPECT_EQ(Pixel(red.right + 1, y), 0xFFFFFFu);
  EXPECT_EQ(Pixel(frame.right - 1, y), 0x0000FFu);
  // Green at alpha 128 leaves 255 * (255 - 128) / 255 = 127 = 0x7F of the red; the tolerance
  // allows for rounding.
  EXPECT_NEAR(PixelIn(covered) >> 16, 0x7F, 2);  // red shines through
  EXPECT_EQ(PixelIn(uncovered), 0xFF0000u);
  int ink = 0;
  // The shape of the letters depends on the font, so the test counts pixels that are not white
  // instead of comparing them.
  for (int row = label.top; row < label.bottom; ++row)
    for (int x = label.left; x < label.right; ++x) ink += Pixel(x, row) != 0xFFFFFF;
  EXPECT_GT(ink, 20);

  // The editor's own picture shows the same.
  ASSERT_TRUE(view.SavePicture(folder_.Path("view.png")));
  HBITMAP own = windows::LoadPicture(folder_.Path("view.png"));
  // The positions measured above are used again, so this picture must have the same size and
  // origin as the one from pdftoppm.
  SelectObject(dc_, own);
  EXPECT_EQ(Pixel(frame.left, y), 0x0000FFu);
  EXPECT_NEAR(PixelIn(covered) >> 16, 0x7F, 2);
  EXPECT_EQ(PixelIn(uncovered), 0xFF0000u);

  // This puts back the DC's first bitmap, which frees both pictures for deletion.
  SelectObject(dc_, old);
  DeleteObject(own);
  DeleteObject(picture);
  DeleteDC(dc_);
}

// At 90 and 270 degrees the sides change places: the crop box of 260 by 180 units is 520 by 360
// pixels upright and 360 by 520 turned.
INSTANTIATE_TEST_SUITE_P(Rotations, Painting, testing::Values(0, 90, 180, 270));

}  // namespace
