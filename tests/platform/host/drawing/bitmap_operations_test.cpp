/*
 * Calls the platform's bitmap, image, icon and drawing functions and compares the pixels they
 * leave behind with worked-out values. The fixture calls ProvideOperations once before the first
 * test, then hands out filled bitmaps and reads single pixels back as 0xAARRGGBB whatever the
 * storage format. Objects arrive as raw pointers and go back through the matching release or
 * destroy call, while encoded data and converted pixels are freed with HostUtilityFreeMemory.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "platform/host/content/image.h"
#include "platform/host/drawing/jpeg.h"
#include "platform/host/pdf/document.h"
#include "platform/interface/bitmap.h"
#include "platform/interface/drawing.h"
#include "platform/interface/image.h"
#include "platform/interface/text.h"
#include "platform/windows/desktop.h"
#include "platform/windows/gdi.h"
#include "tests/platform/host/drawing/operations.h"
#include "tests/support/files.h"

namespace {

class Bitmaps : public testing::Test {
 protected:
  static void SetUpTestSuite() { test::ProvideOperations(); }

  // The caller owns the result and must release it with BitmapRelease.
  static QS_Bitmap* New(int width, int height, int format, uint32_t color) {
    QS_Bitmap* bitmap = BitmapNew();
    EXPECT_TRUE(BitmapCreate(bitmap, width, height, format, 0, 0));
    BitmapClear(bitmap, color);
    return bitmap;
  }
  // ReadRow fills a whole row, so the buffer is as wide as the bitmap. Neither x nor y is checked
  // here.
  static uint32_t Pixel(QS_Bitmap* bitmap, int x, int y) {
    std::vector<uint32_t> row(bitmap->width);
    bitmap->ReadRow(y, row.data());
    return row[x];
  }
};

TEST_F(Bitmaps, HaveTheFormatsThatCallersReadPixelsIn) {
  struct Case {
    int format, pitch;
    uint8_t firstByte;
    uint32_t read;
  };
  // The fill colour has alpha 0x80, red 0xFF, green 0xA0 and blue 0x40. The 8-bit formats store
  // its gray, 0.3 * 255 + 0.59 * 160 + 0.11 * 64 = 177 = 0xB1, and the 1-bit formats set three
  // leading bits, 0xE0. Of these formats, 0x220 alone gives the alpha back.
  for (const Case& bitmap :
       {Case{1, 4, 0xE0, 0xFFFFFFFF}, Case{0x101, 4, 0xE0, 0xFFFFFFFF}, Case{8, 4, 0xB1, 0xFFB1B1B1},
        Case{0x108, 4, 0xB1, 0xFFB1B1B1}, Case{24, 12, 0x40, 0xFFFFA040}, Case{32, 12, 0x40, 0xFFFFA040},
        Case{0x220, 12, 0x40, 0x80FFA040}}) {
    QS_Bitmap* made = New(3, 2, bitmap.format, 0x80FFA040);
    EXPECT_EQ(BitmapGetPitch(made), bitmap.pitch) << bitmap.format;
    // Indexing by the pitch reaches the start of the second row, so a wrong row length shows up
    // here. Rows are padded to four bytes: three 24-bit pixels take 9 bytes and occupy 12.
    EXPECT_EQ(BitmapGetBuffer(made)[bitmap.pitch], bitmap.firstByte) << bitmap.format;
    EXPECT_EQ(Pixel(made, 2, 1), bitmap.read) << bitmap.format;
    BitmapRelease(made);
  }
  QS_Bitmap* bitmap = BitmapNew();
  // Refused are an empty width, an unknown format and a size that would need about 3 * 2^40 bytes.
  // The bitmap must stay without a buffer after these failures.
  for (const auto& [width, height, format] : {std::array{0, 5, 24}, {5, 5, 23}, {1 << 20, 1 << 20, 24}})
    EXPECT_FALSE(BitmapCreate(bitmap, width, height, format, 0, 0));
  EXPECT_EQ(BitmapGetBuffer(bitmap), nullptr);
  BitmapRelease(bitmap);
}

TEST_F(Bitmaps, AreLaidOverEachOtherAndScaled) {
  QS_Bitmap* ground = New(10, 10, 24, 0xFFFFFFFF);
  QS_Bitmap* glass = New(4, 4, 0x220, 0x80FF0000);
  // The 4 by 4 glass starts at (8, -2), so just columns 8 and 9 of rows 0 and 1 meet the ground.
  // Red at alpha 0x80 over white leaves 127 = 0x7F in green and blue.
  EXPECT_TRUE(BitmapTransfer(ground, 8, -2, 4, 4, glass, 0, 0, 0));
  EXPECT_EQ(Pixel(ground, 8, 1), 0xFFFF7F7Fu);
  EXPECT_EQ(Pixel(ground, 7, 1), 0xFFFFFFFFu);
  EXPECT_EQ(Pixel(ground, 8, 2), 0xFFFFFFFFu);

  // Top and bottom are swapped and the right edge lies outside. What remains is columns 7 to 9 of
  // rows 0 and 1, enlarged tenfold: white on the left, blended red on the right.
  QS_Bitmap scaled = host::Scale(host::Cut(*ground, {.left = 7, .top = 2, .right = 50, .bottom = 0}), 30, 20);
  EXPECT_EQ(Pixel(&scaled, 0, 0), 0xFFFFFFFFu);
  EXPECT_EQ(Pixel(&scaled, 29, 19), 0xFFFF7F7Fu) << "edges do not fade";
  for (QS_Bitmap* bitmap : {ground, glass}) BitmapRelease(bitmap);
}

TEST_F(Bitmaps, APictureOfAPageBecomesAFile) {
  const test::TemporaryFolder folder;
  // Object 3 is a single reddish pixel whose soft mask is object 4. The mask's bits are 1, which
  // /Decode [1 0] turns into 0, so the picture is wholly transparent.
  const auto document = QPD_Document::Open(
      folder.Write("a.pdf", test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Kids [] /Count 0 >>",
                                       test::Stream("\xE0\x20\x20",
                                                    "/Subtype /Image /Width 1 /Height 1 /ColorSpace /DeviceRGB"
                                                    " /BitsPerComponent 8 /SMask 4 0 R"),
                                       test::Stream("\xFF",
                                                    "/Subtype /Image /Width 2 /Height 1 /ColorSpace /DeviceGray"
                                                    " /BitsPerComponent 1 /Decode [1 0]")})),
      "");
  QPD_Image image;
  image.stream = document->Object(3)->Stream();

  ASSERT_TRUE(PDFImageLoadBitmap(&image, 0, nullptr, 0, 0, 0));
  QS_BitmapSource* source = PDFImageGetBitmap(&image);
  // The mask passes to the caller, so a second request yields null. Source and mask are both
  // released below, once the bitmap has taken what it needs.
  QS_BitmapSource* mask = PDFImageGetMask(&image);
  EXPECT_EQ(PDFImageGetMask(&image), nullptr) << "given away once";
  ASSERT_TRUE(source && mask);
  EXPECT_TRUE(BitmapSourceIsMask(mask));
  QS_Bitmap* bitmap = BitmapNew();
  ASSERT_TRUE(BitmapLoadFromSource(bitmap, source));
  ASSERT_TRUE(BitmapSetMask(bitmap, mask));
  BitmapSourceRelease(source);
  BitmapSourceRelease(mask);

  QS_ImageEncoder* encoder = ImageEncoderNew();
  uint8_t* data = nullptr;
  uint32_t size = 0;
  ASSERT_TRUE(ImageEncoderEncode(encoder, BitmapGetSource(bitmap), &data, &size, 84, 0, 0, 0, 0, 0, 0));
  host::Samples jpeg;
  ASSERT_TRUE(host::ReadJpeg({reinterpret_cast<char*>(data), size}, false, &jpeg));
  EXPECT_EQ(jpeg.components, 3);
  EXPECT_GT(static_cast<uint8_t>(jpeg.data[1]), 0xF0) << "what the mask leaves out is white";
  // A refused format number must leave data alone, since the buffer from the first call is freed
  // through it afterwards.
  EXPECT_FALSE(ImageEncoderEncode(encoder, BitmapGetSource(bitmap), &data, &size, 7, 0, 0, 0, 0, 0, 0));
  HostUtilityFreeMemory(data);
  ImageEncoderRelease(encoder);
  BitmapRelease(bitmap);
}

TEST_F(Bitmaps, IconsAreDrawnForTheirNames) {
  std::set<std::string> seen;
  for (const char16_t* name : {u"left_panel_pdf_16", u"left_panel_path_16", u"left_panel_path_gray_16",
                               u"left_panel_tags_32", u"Dialog_accessibility_warning_16", u"Dialog_nocolor_19"}) {
    // The requested 24 by 20 decides the size, not the number at the end of the name.
    QS_Bitmap* icon = ImageLoaderLoad(name, 24, 20, 0xFFFFFFFF);
    ASSERT_TRUE(icon);
    EXPECT_EQ(icon->width, 24);
    EXPECT_EQ(icon->height, 20);
    EXPECT_TRUE(seen.emplace(icon->pixels.begin(), icon->pixels.end()).second) << "each icon looks different";
    BitmapRelease(icon);
  }
  // An empty name, one without its size and an unknown one give null, as does a width of zero
  // below.
  for (const char16_t* name : {u"", u"left_panel_pdf", u"left_panel_nothing_16"})
    EXPECT_FALSE(ImageLoaderLoad(name, 16, 16, 0xFFFFFFFF));
  EXPECT_FALSE(ImageLoaderLoad(u"left_panel_pdf_16", 0, 16, 0xFFFFFFFF));

  QS_Bitmap* red = ImageLoaderLoad(u"left_panel_pdf_16", 16, 16, RGB(250, 10, 20));
  void* platform = nullptr;
  uint32_t bits = 0;
  ASSERT_TRUE(HostUtilityImageToBitmap(red, &platform, &bits, 0, 0));
  const auto* pixels = static_cast<const uint32_t*>(platform);
  // RGB puts red in the lowest byte, while the pixels have it above green and blue: 250, 10, 20
  // becomes 0xFFFA0A14. Equal counts mean that no fully opaque pixel has another colour; 256 is 16
  // * 16.
  EXPECT_EQ(std::count(pixels, pixels + 256, 0xFFFA0A14u),
            std::count_if(pixels, pixels + 256, [](uint32_t color) { return color >> 24 == 0xFF; }));
  EXPECT_GT(std::count(pixels, pixels + 256, 0xFFFA0A14u), 10);
  HostUtilityFreeMemory(platform);
  BitmapRelease(red);
}

TEST_F(Bitmaps, PathsAreDrawnOnContextsAndBitmaps) {
  QPD_Path* path = PathNew();
  PathAppendRect(path, 1, 1, 3, 2);
  QPD_GraphState* state = GraphStateNew();
  EXPECT_EQ(GraphStateGetLineWidth(state), 1);
  GraphStateSetLineWidth(state, 0.4f);
  // Ten pixels for a unit, y downwards
  const FloatMatrix matrix{10, 0, 0, -10, 0, 40};

  // The context gets a white picture of the same size as the bitmap, so both targets can be held
  // to the same expected pixels.
  const HDC dc = CreateCompatibleDC(nullptr);
  const HBITMAP picture = CreateCompatibleBitmap(dc, 40, 40);
  const HGDIOBJ first = SelectObject(dc, picture);
  const RECT all{0, 0, 40, 40};
  FillRect(dc, &all, GetStockObject(WHITE_BRUSH));
  QS_Bitmap* bitmap = New(40, 40, 24, 0xFFFFFFFF);
  QPD_RenderDevice* onContext = DCRenderDeviceNew(dc);
  QPD_RenderDevice* onBitmap = RenderDeviceNew();
  EXPECT_FALSE(RenderDeviceDrawPath(onBitmap, path, matrix, state, 1, 1, 2, 1, 0, 0)) << "no target yet";
  BitmapDeviceAttach(onBitmap, bitmap, 0);
  for (QPD_RenderDevice* device : {onContext, onBitmap})
    EXPECT_TRUE(RenderDeviceDrawPath(device, path, matrix, state, 0x80FF0000, 0xFF0000FF, 2, 1, 0, 0));

  struct Case {
    int x, y;
    uint32_t color;
  };
  // The matrix puts the rectangle at x 10 to 30 and y 20 to 30. The line is 0.4 * 10 = 4 pixels
  // wide, two on either side of the edge, so the top edge covers rows 18 to 21. Row 17 is
  // therefore still white, and so is row 32 below the bottom edge.
  for (const Case& pixel : {Case{20, 25, 0xFFFF7F7F}, Case{20, 19, 0xFF0000FF}, Case{11, 25, 0xFF0000FF},
                            Case{20, 17, 0xFFFFFFFF}, Case{20, 32, 0xFFFFFFFF}}) {
    EXPECT_EQ(Pixel(bitmap, pixel.x, pixel.y), pixel.color) << pixel.x << " " << pixel.y;
    // PixelAt gives no alpha, so it is added before comparing.
    EXPECT_EQ(0xFF000000 | windows::PixelAt(dc, pixel.x, pixel.y), pixel.color) << pixel.x << " " << pixel.y;
  }

  RenderDeviceDestroy(onContext);
  RenderDeviceDestroy(onBitmap);
  GraphStateDestroy(state);
  PathDestroy(path);
  BitmapRelease(bitmap);
  // GDI does not delete a bitmap that is selected into a context, so the first object goes back in
  // beforehand.
  SelectObject(dc, first);
  DeleteObject(picture);
  DeleteDC(dc);
}

}  // namespace
