/*
 * Draws on a small bitmap in memory and reads single pixels back, so lines, fills, text, blending
 * and saved pictures are checked by what is really there. The fixture prepares a white picture for
 * each drawing test. TearDown puts the first bitmap back, deletes its own objects and compares the
 * number of live drawing objects with the count from before, so a test that forgets to delete
 * something fails. The regions need no picture and do their own counting.
 */
#include <gtest/gtest.h>

#include <cstdlib>

#include "platform/windows/desktop.h"
#include "platform/windows/gdi.h"
#include "platform/windows/gdiplus.h"
#include "platform/windows/mfc.h"
#include "tests/support/files.h"

namespace {

/// A white picture to draw on. Afterwards nothing that was drawn with may be left over.
class Drawing : public testing::Test {
 protected:
  Drawing() {
    bitmap_ = CreateCompatibleBitmap(dc, 200, 100);
    first_ = SelectObject(dc, bitmap_);
    const RECT all{0, 0, 200, 100};
    FillRect(dc, &all, GetStockObject(WHITE_BRUSH));
  }

  /// Set PICTURES to a folder to look at what was drawn.
  void TearDown() override {
    if (const char* folder = std::getenv("PICTURES"))
      windows::SavePicture(
          dc, std::string(folder) + "/" + testing::UnitTest::GetInstance()->current_test_info()->name() + ".png");
    // SelectObject returns what was selected until now, so this fails if a test leaves another
    // bitmap in the context. The bitmap has to be out of the context before it can be deleted.
    EXPECT_EQ(SelectObject(dc, first_), bitmap_);
    EXPECT_TRUE(DeleteObject(bitmap_));
    EXPECT_TRUE(DeleteDC(dc));
    EXPECT_EQ(windows::LiveDrawingObjects(), before_);
  }

  /// 0xRRGGBB
  uint32_t Pixel(int x, int y) const { return windows::PixelAt(dc, x, y); }

  /// The box of all pixels that are not white.
  RECT Ink() const {
    // Starts inside out, so the first pixel found sets every edge. An empty picture keeps 200 100
    // 0 0. Right and bottom lie one past the last pixel.
    RECT ink{200, 100, 0, 0};
    for (int y = 0; y < 100; ++y)
      for (int x = 0; x < 200; ++x)
        if (Pixel(x, y) != 0xFFFFFF)
          ink = {std::min(ink.left, x), std::min(ink.top, y), std::max(ink.right, x + 1), std::max(ink.bottom, y + 1)};
    return ink;
  }

 private:
  // Must stay declared before dc: members are initialised in this order, and the count has to be
  // taken before the context exists.
  int before_ = windows::LiveDrawingObjects();

 protected:
  HDC dc = CreateCompatibleDC(nullptr);

 private:
  HGDIOBJ bitmap_;
  HGDIOBJ first_;
};

std::string Text(const RECT& rect) {
  return std::to_string(rect.left) + " " + std::to_string(rect.top) + " " + std::to_string(rect.right) + " " +
         std::to_string(rect.bottom);
}

TEST_F(Drawing, OverlayOfFrameFillLineAndLabel) {
  // A translucent fill with a frame
  const HDC memory = CreateCompatibleDC(dc);
  const HBITMAP fill = CreateCompatibleBitmap(dc, 80, 40);
  const HGDIOBJ first = SelectObject(memory, fill);
  const HBRUSH green = CreateSolidBrush(RGB(0, 255, 0));
  const RECT all{0, 0, 80, 40};
  FillRect(memory, &all, green);
  BLENDFUNCTION blend;
  // 51 of 255 is a fifth: red and blue fall from 255 to 204, which is 0xCC, while green stays
  // full.
  blend.SourceConstantAlpha = 51;
  EXPECT_TRUE(AlphaBlend(dc, 10, 10, 80, 40, memory, 0, 0, 80, 40, blend));
  const RECT box{10, 10, 90, 50};
  FrameRect(dc, &box, GetStockObject(BLACK_BRUSH));
  // The bitmap leaves the memory context first, since a selected object cannot be deleted.
  EXPECT_EQ(SelectObject(memory, first), fill);
  EXPECT_TRUE(DeleteDC(memory));
  EXPECT_TRUE(DeleteObject(fill));
  EXPECT_TRUE(DeleteObject(green));

  EXPECT_EQ(Pixel(50, 30), 0xCCFFCCu);  // a fifth of green over white
  // The box ends before 90 and 50, so its last pixels are at 89 and 49, and the frame lies inside
  // it.
  for (const POINT corner : {POINT{10, 10}, {89, 10}, {10, 49}, {89, 49}}) EXPECT_EQ(Pixel(corner.x, corner.y), 0u);
  EXPECT_EQ(Pixel(9, 9), 0xFFFFFFu);
  EXPECT_EQ(Pixel(90, 50), 0xFFFFFFu);

  // A line of two pixels
  const HPEN pen = CreatePen(PS_SOLID, 2, RGB(255, 0, 0));
  const HGDIOBJ oldPen = SelectObject(dc, pen);
  EXPECT_FALSE(DeleteObject(pen)) << "a selected pen stays";
  MoveToEx(dc, 10, 80, nullptr);
  LineTo(dc, 90, 80);
  SelectObject(dc, oldPen);
  EXPECT_TRUE(DeleteObject(pen));
  EXPECT_FALSE(DeleteObject(pen)) << "deleted only once";
  int thickness = 0;
  for (int y = 70; y < 90; ++y) thickness += Pixel(50, y) == 0xFF0000;
  EXPECT_EQ(thickness, 2);

  // A label in a box of its own size
  CFont font;
  ASSERT_TRUE(font.CreatePointFont(100, u"Any face"));
  const HGDIOBJ oldFont = SelectObject(dc, font);
  const std::u16string label = u"Ébène\uFFFF & 1";
  SIZE size;
  ASSERT_TRUE(GetTextExtentPoint32W(dc, label.data(), static_cast<int>(label.size()), &size));
  RECT labelBox{100, 10, 100 + size.cx + 8, 10 + size.cy + 5};
  Rectangle(dc, labelBox.left, labelBox.top, labelBox.right, labelBox.bottom);
  SetBkMode(dc, TRANSPARENT);
  const COLORREF oldColor = SetTextColor(dc, RGB(0, 0, 255));
  // DT_NOPREFIX draws the & as a character; otherwise it would underline the next one.
  DrawTextW(dc, label.data(), -1, &labelBox, DT_CENTER | DT_VCENTER | DT_SINGLELINE | DT_NOPREFIX);
  EXPECT_EQ(SetTextColor(dc, oldColor), RGB(0, 0, 255));
  // The font must leave the context before the CFont goes at the end of the test.
  SelectObject(dc, oldFont);

  int blue = 0;
  // Counts pixels whose blue is more than 100 above their red. White and black have both equal and
  // never count, while softened edges of the blue letters can.
  for (int y = 10; y < labelBox.bottom; ++y)
    for (int x = 100; x < labelBox.right; ++x) blue += (Pixel(x, y) & 0xFF) > (Pixel(x, y) >> 16) + 100;
  EXPECT_GT(blue, 50) << "the text is there, in its colour";
  EXPECT_EQ(Pixel(102, 12), 0xFFFFFFu) << "and leaves the edge free";
}

TEST_F(Drawing, LinesCoverTheirPixels) {
  struct Case {
    POINT from, to;
    const char* ink;
  };
  // The end point stays free; a line of one pixel has one pixel for each step.
  for (const Case& line : {Case{{10, 20}, {30, 20}, "10 20 30 21"}, Case{{30, 20}, {10, 20}, "11 20 31 21"},
                           Case{{10, 20}, {10, 40}, "10 20 11 40"}, Case{{10, 20}, {30, 40}, "10 20 30 40"},
                           Case{{10, 20}, {10, 20}, "200 100 0 0"}}) {
    const RECT all{0, 0, 200, 100};
    FillRect(dc, &all, GetStockObject(WHITE_BRUSH));
    MoveToEx(dc, line.from.x, line.from.y, nullptr);
    LineTo(dc, line.to.x, line.to.y);
    EXPECT_EQ(Text(Ink()), line.ink);
    int inked = 0;
    for (int y = 0; y < 100; ++y)
      for (int x = 0; x < 200; ++x) inked += Pixel(x, y) == 0;
    EXPECT_EQ(inked, std::max(std::abs(line.to.x - line.from.x), std::abs(line.to.y - line.from.y)));
  }
}

TEST_F(Drawing, GdiPlusBlendsAndPointsArrows) {
  using namespace Gdiplus;
  GpGraphics* graphics;
  GpPen* pen;
  GpBrush* brush;
  GpCustomLineCap* cap;
  ASSERT_EQ(GdipCreateFromHDC(dc, &graphics), Ok);
  ASSERT_EQ(GdipCreateSolidFill(0x80FF0000, &brush), Ok);
  EXPECT_EQ(GdipFillRectangleI(graphics, brush, 10, 10, 20, 10), Ok);
  // An alpha of 0x80 leaves 127 of 255 of the white, so green and blue become 0x7F and red stays
  // full.
  EXPECT_EQ(Pixel(29, 19), 0xFF7F7Fu);
  EXPECT_EQ(Text(Ink()), "10 10 30 20");

  ASSERT_EQ(GdipCreatePen1(0xFF0000FF, 3, UnitWorld, &pen), Ok);
  EXPECT_EQ(GdipDrawLineI(graphics, pen, 40, 50, 60, 50), Ok);
  for (const int y : {49, 50, 51}) EXPECT_EQ(Pixel(50, y), 0x0000FFu);
  EXPECT_EQ(Pixel(50, 48), 0xFFFFFFu);
  EXPECT_EQ(Pixel(50, 52), 0xFFFFFFu);

  ASSERT_EQ(GdipCreateAdjustableArrowCap(5, 5, true, &cap), Ok);
  EXPECT_EQ(GdipSetPenCustomEndCap(pen, cap), Ok);
  EXPECT_EQ(GdipSetSmoothingMode(graphics, SmoothingModeAntiAlias), Ok);
  EXPECT_EQ(GdipDrawLineI(graphics, pen, 100, 90, 160, 30), Ok);
  EXPECT_EQ(Pixel(120, 70), 0x0000FFu) << "the shaft";
  // The line runs where x + y is 190. This point has 184 and so lies about four pixels beside it,
  // too far for a shaft three wide; the point below is on the line but past its end at 160, 30.
  EXPECT_NE(Pixel(149, 35), 0xFFFFFFu) << "the head is wider than the shaft";
  EXPECT_EQ(Pixel(166, 24), 0xFFFFFFu) << "nothing behind the tip";

  EXPECT_EQ(GdipDeleteCustomLineCap(cap), Ok);
  EXPECT_EQ(GdipDeletePen(pen), Ok);
  EXPECT_EQ(GdipDeletePen(pen), InvalidParameter);
  EXPECT_EQ(GdipDeleteBrush(brush), Ok);
  EXPECT_EQ(GdipDeleteGraphics(graphics), Ok);
}

TEST_F(Drawing, PicturesAreSavedAndReadAgain) {
  const test::TemporaryFolder folder;
  Rectangle(dc, 20, 30, 40, 50);
  ASSERT_TRUE(windows::SavePicture(dc, folder.Path("a.png")));
  const HBITMAP page = windows::LoadPicture(folder.Path("a.png"));
  // Pixel reads whatever bitmap is selected, so Ink now measures the loaded picture. The old one
  // must return before TearDown.
  const HGDIOBJ old = SelectObject(dc, page);
  EXPECT_EQ(Text(Ink()), "20 30 40 50");
  SelectObject(dc, old);
  DeleteObject(page);
  EXPECT_FALSE(windows::LoadPicture(folder.Path("none.png")));
}

TEST(Regions, CombineAndCompare) {
  const int before = windows::LiveDrawingObjects();
  const HRGN left = CreateRectRgn(0, 0, 20, 10);
  // The corners are given the wrong way round and are put in order: the region covers 10 0 20 10,
  // the right half of the left one.
  const HRGN right = CreateRectRgn(20, 10, 10, 0);
  const HRGN result = CreateRectRgn(0, 0, 0, 0);
  struct Case {
    int mode, complexity;
    const char* box;
  };
  for (const Case& combination : {Case{RGN_AND, 2, "10 0 20 10"}, Case{RGN_OR, 2, "0 0 20 10"},
                                  Case{RGN_XOR, 2, "0 0 10 10"}, Case{RGN_DIFF, 2, "0 0 10 10"}}) {
    // The result is 1 for an empty region and 2 for a single rectangle. Since one region lies
    // inside the other, XOR and DIFF both leave the left half.
    EXPECT_EQ(CombineRgn(result, left, right, combination.mode), combination.complexity);
    RECT box;
    GetRgnBox(result, &box);
    EXPECT_EQ(Text(box), combination.box) << combination.mode;
  }
  EXPECT_EQ(CombineRgn(result, left, left, RGN_XOR), 1) << "empty";
  EXPECT_EQ(CombineRgn(result, left, nullptr, RGN_COPY), 2);
  EXPECT_TRUE(EqualRgn(result, left));
  EXPECT_FALSE(EqualRgn(result, right));

  const HRGN ellipse = CreateEllipticRgn(0, 0, 40, 20);
  EXPECT_TRUE(PtInRegion(ellipse, 20, 10));
  EXPECT_TRUE(PtInRegion(ellipse, 0, 10));
  // Measured from the centre in half axes, this is 0.9 across and 0.8 down; 0.81 + 0.64 is more
  // than 1, so the point is outside.
  EXPECT_FALSE(PtInRegion(ellipse, 2, 2));
  EXPECT_FALSE(PtInRegion(ellipse, 40, 10));
  for (const HRGN region : {left, right, result, ellipse}) EXPECT_TRUE(DeleteObject(region));
  EXPECT_EQ(GetRgnBox(ellipse, nullptr), 0) << "a deleted region answers neutrally";
  EXPECT_EQ(windows::LiveDrawingObjects(), before);
}

}  // namespace
