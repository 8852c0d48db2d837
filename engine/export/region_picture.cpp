#include "engine/export/region_picture.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/content/rects.h"
#include "platform/interface/drawing.h"
#include "platform/interface/geometry.h"
#include "platform/interface/pdf_annotation.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

constexpr uint32_t kWhite = 0xFFFFFFFF;
constexpr int kBytesPerPixel = 3;

/// The width and height of the page as it is shown, in points.
std::pair<double, double> GetShownSize(QPD_Page* page) {
  const FloatRect box = PDFPageGetBox(page);
  const std::pair<double, double> size(box.right - box.left, box.top - box.bottom);
  return GetQuarterTurns(page) % 2 != 0 ? std::pair(size.second, size.first) : size;
}

/// Returns the place as a whole number from 0 to `end`. What is drawn may reach farther than an int.
int PlaceWithin(double place, int end) { return static_cast<int>(std::min<double>(std::max(0.0, place), end)); }

/// Returns the options for drawing. They are made once, because the host has no way to release them.
QPD_RenderOptions* GetRenderOptions() {
  constexpr uint32_t kUsualFlags = 0x11000101;
  static QPD_RenderOptions* const options = [] {
    QPD_RenderOptions* made = PDFRenderOptionsNew();
    PDFRenderOptionsSetFlags(made, kUsualFlags);
    PDFRenderOptionsSetBackColor(made, kWhite);
    PDFRenderOptionsSetColorMode(made, 0);
    return made;
  }();
  return options;
}

}  // namespace

BitmapHolder NewWhiteBitmap(int width, int height) {
  constexpr int kColored = 24;
  BitmapHolder bitmap(BitmapNew());
  if (width <= 0 || height <= 0 || !BitmapCreate(bitmap, width, height, kColored, 0, 0)) return {};
  BitmapClear(bitmap, kWhite);
  return bitmap;
}

RegionPicture::RegionPicture(QPD_Page* page, const FloatRect& box, double scaleX, double scaleY) : page_(page) {
  const auto [pageWidth, pageHeight] = GetShownSize(page);
  const int shownWidth = static_cast<int>(std::lround(pageWidth * scaleX));
  const int shownHeight = static_cast<int>(std::lround(pageHeight * scaleY));
  const FloatRect part = MatrixTransformRect(PDFPageGetDisplayMatrix(page, 0, 0, shownWidth, shownHeight, 0), box);
  const int left = PlaceWithin(std::floor(part.left), shownWidth);
  const int top = PlaceWithin(std::floor(part.bottom), shownHeight);
  width_ = PlaceWithin(std::ceil(part.right), shownWidth) - left;
  height_ = PlaceWithin(std::ceil(part.top), shownHeight) - top;
  matrix_ = PDFPageGetDisplayMatrix(page, -left, -top, shownWidth, shownHeight, 0);
}

BitmapHolder RegionPicture::Draw(QPD_Pause* pause) const {
  BitmapHolder bitmap = NewWhiteBitmap(width_, height_);
  if (!bitmap) return {};
  const HostHolder<RenderDeviceDestroy> device(RenderDeviceNew());
  if (!BitmapDeviceAttach(device, bitmap, 0)) return {};

  // The host has no way to release a context either, but empties it with each drawing.
  static QPD_RenderContext* const context = PDFRenderContextNew(page_, 1);
  QPD_RenderOptions* options = GetRenderOptions();
  PDFRenderOptionsSetPause(options, PauseGetHandle(pause));
  PDFRenderContextAddPage(context, page_, matrix_);
  const HostHolder<PDFAnnotListRelease> annotations(PDFAnnotListNew(page_));
  PDFAnnotListDisplay(annotations, page_, context, 0, matrix_, 1, options);
  PDFRenderContextRender(context, device, options, 0);
  PDFRenderOptionsSetPause(options, nullptr);
  return bitmap;
}

bool RegionPicture::IsGray(QS_Bitmap* drawn) const {
  for (int y = 0; y < height_; ++y) {
    const uint8_t* pixel = BitmapGetBuffer(drawn) + ptrdiff_t{BitmapGetPitch(drawn)} * y;
    for (int x = 0; x < width_; ++x, pixel += kBytesPerPixel)
      if (pixel[0] != pixel[1] || pixel[1] != pixel[2]) return false;
  }
  return true;
}

}  // namespace lumarch
