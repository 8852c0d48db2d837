// Highlighted places come into view and are painted where the page shows their content.
#include "common/drawing/highlights.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "platform/windows/desktop.h"
#include "platform/windows/gdi.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"

namespace {

using namespace accessibility_plugin;

constexpr int kWidth = 320, kHeight = 400;

struct Page {
  const char* name;
  /// Of the page tree, not of the page itself.
  int rotation;
  /// With a black box that lies far down on the screen.
  FloatRect size;
  FloatRect box;
};

std::string File(const Page& page) {
  const auto numbers = [](const FloatRect& rect, float x, float y) {
    char text[80];
    std::snprintf(text, sizeof text, "%g %g %g %g", rect.left, rect.bottom, rect.right - x, rect.top - y);
    return std::string(text);
  };
  return test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>",
                    "<< /Type /Pages /Kids [3 0 R] /Count 1 /Rotate " + std::to_string(page.rotation) + " >>",
                    "<< /Type /Page /Parent 2 0 R /MediaBox [" + numbers(page.size, 0, 0) + "] /Contents 4 0 R >>",
                    test::Stream(numbers(page.box, page.box.left, page.box.bottom) + " re f")});
}

class Highlights : public testing::TestWithParam<Page> {
 protected:
  ~Highlights() override {
    DeleteDC(dc_);
    DeleteObject(bitmap_);
  }

  /// The page as another program draws it, and over it what the plug-in draws.
  void Paint(QN_DocView& view, const std::string& file) {
    if (!page_) {
      test::Output("pdftoppm -png -singlefile -r 72 " + file + " " + folder_.Path("page"));
      page_ = windows::LoadPicture(folder_.Path("page.png"));
    }
    SelectObject(dc_, bitmap_);
    HDC source = CreateCompatibleDC(nullptr);
    HGDIOBJ old = SelectObject(source, page_);
    const IntRect place = view.PageView(0)->Rect();
    const int width = place.right - place.left, height = place.bottom - place.top;
    AlphaBlend(dc_, place.left, place.top, width, height, source, 0, 0, width, height, {.SourceConstantAlpha = 255});
    SelectObject(source, old);
    DeleteDC(source);
    view.PaintOverlays(dc_);
  }

  uint32_t Pixel(int x, int y) const { return windows::PixelAt(dc_, x, y); }

  test::TemporaryFolder folder_;
  test::Editor editor_;
  HDC dc_ = CreateCompatibleDC(nullptr);
  HBITMAP bitmap_ = CreateCompatibleBitmap(dc_, kWidth, kHeight);
  HBITMAP page_ = nullptr;
};

TEST_P(Highlights, ComeIntoViewAndCoverTheirContent) {
  const std::string file = folder_.Write("page.pdf", File(GetParam()));
  QN_Document* document = editor_.Open(file);
  QN_DocView& view = document->View();
  view.Resize(kWidth, kHeight);
  const int top = view.Scrolled().y;

  EXPECT_TRUE(CGeneralUtils::HighlightArea(0, GetParam().box));
  const IntPoint scrolled = view.Scrolled();
  EXPECT_GT(scrolled.y, top + kHeight);
  CGeneralUtils::ShowHighlightInView(0, GetParam().box, true);
  EXPECT_EQ(view.Scrolled().y, scrolled.y) << "what can be seen needs no scrolling";

  Paint(view, file);
  if (const char* pictures = std::getenv("PICTURES"))
    windows::SavePicture(dc_, std::string(pictures) + "/" + GetParam().name + ".png");
  // 80 by 40 pixels, a little above the lower edge and at the left one.
  constexpr uint32_t kWhite = 0xFFFFFF, kTintedBlack = 0x5B7479;
  constexpr int kBottom = kHeight - 50, kTop = kBottom - 40, kRight = 80;
  EXPECT_EQ(Pixel(2, kTop + 2), kTintedBlack);
  EXPECT_EQ(Pixel(kRight - 3, kBottom - 3), kTintedBlack);
  EXPECT_EQ(Pixel(2, kTop - 3), kWhite);
  EXPECT_EQ(Pixel(2, kBottom + 3), kWhite);
  EXPECT_EQ(Pixel(kRight + 3, kTop + 2), kWhite);

  document->editLocked = true;
  Paint(view, file);
  EXPECT_EQ(Pixel(2, kTop + 2), 0u);
  document->editLocked = false;

  CGeneralUtils::HighlightArea(0, {-1e12f, -1e12f, 1e12f, 1e12f});
  Paint(view, file);
  EXPECT_NE(Pixel(200, 200), kWhite) << "files hold shapes that are larger than any page";

  document->Close();
  EXPECT_TRUE(GetHighlights(document).empty()) << "the handle may belong to another document soon";
}

INSTANTIATE_TEST_SUITE_P(Pages, Highlights,
                         testing::Values(Page{"upright", 0, {0, 0, 300, 1500}, {60, 200, 140, 240}},
                                         Page{"turned", 90, {0, 0, 1500, 300}, {1260, 60, 1300, 140}}),
                         [](const auto& info) { return std::string(info.param.name); });

TEST(HighlightedRects, AreKeptByDocumentAndPage) {
  test::TemporaryFolder folder;
  test::Editor editor;
  const FloatRect low{0, 0, 10, 10}, high{0, 50, 10, 60};
  using namespace CGeneralUtils;
  EXPECT_EQ(HighlightItems(0, {low}, false, 1, 2, false), kHighlightNoPage);
  QN_Document* document = editor.Open(folder.Write("page.pdf", File({"", 0, {0, 0, 100, 100}, low})));
  EXPECT_EQ(HighlightItems(0, {}, false, 1, 2, false), kHighlightNothing);
  EXPECT_EQ(HighlightItems(7, {low}, false, 1, 2, false), kHighlightNoPage);
  EXPECT_TRUE(GetHighlights(document).empty());

  EXPECT_EQ(HighlightItems(0, {low, high, low}, false, 1, 2, false), kHighlightDone);
  EXPECT_EQ(RemoveHighlightRect(0, low, true), kHighlightDone);
  EXPECT_EQ(GetHighlights(document).at(0).size(), 2u) << "the same rectangle was stored twice";
  EXPECT_FALSE(HighlightArea(0, {})) << "an empty rectangle must not clear what is highlighted";
  EXPECT_EQ(ReshowHighlights(false, 5), kHighlightDone);
  EXPECT_EQ(highlightColors.outline, 5u);
  ClearHighlightsAndSearch();
  EXPECT_TRUE(GetHighlights(document).empty());
}

}  // namespace
