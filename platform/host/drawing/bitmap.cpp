/*
 * Stores, converts, cuts, scales and blends pictures of several pixel formats. ReadRow unpacks a
 * row into colours and WriteRow packs it again; Fill, DrawOver and Convert need nothing else to
 * reach the pixels. Cut copies stored bits or bytes instead, Scale paints with cairo, and
 * WithAlpha joins a converted picture with a scaled mask. Create sets size, pitch and pixels
 * together, so it has to succeed before a row is touched.
 */
#include "platform/host/drawing/bitmap.h"

#include <algorithm>
#include <cstring>

#include "platform/host/drawing/surface.h"

namespace {

using namespace host;

constexpr uint32_t kOpaqueBlack = 0xFF000000;

// The factor repeats one byte in all three channels: 0x80 becomes 0xFF808080. The value must not
// exceed 0xFF, or it would carry into the next channel.
uint32_t GrayColor(uint32_t value) { return kOpaqueBlack | value * 0x010101; }

/// The brightness of a colour as people see it.
uint8_t GrayOf(uint32_t color) {
  // The weights add up to 1000, so a gray keeps its value, and the 500 rounds to the nearest. Pure
  // red gives (255 * 299 + 500) / 1000 = 76. Alpha has no influence.
  return static_cast<uint8_t>(((color >> 16 & 0xFF) * 299 + (color >> 8 & 0xFF) * 587 + (color & 0xFF) * 114 + 500) /
                              1000);
}

// Create asks this first, so that a picture it made has 1, 8, 24 or 32 bits per pixel, the sizes
// that the switches in ReadRow and WriteRow handle.
bool IsKnown(int format) {
  for (const int known : {kPalette1, kGray8, kRgb24, kRgb32, kMask1, kMask8, kArgb32})
    if (format == known) return true;
  return false;
}

// The leftmost pixel is the highest bit of its byte: pixel 10 is bit 0x20 of byte 1.
bool IsBit(const uint8_t* row, int x) { return row[x / 8] & 0x80 >> x % 8; }
void SetBit(uint8_t* row, int x, bool on) {
  const int bit = 0x80 >> x % 8;
  row[x / 8] = static_cast<uint8_t>(on ? row[x / 8] | bit : row[x / 8] & ~bit);
}

// Colours are not multiplied by alpha, so each channel is weighted by both alphas and divided by
// their sum. 0x80FFFFFF over opaque black has weights 128 and 127, which gives 0xFF808080. Where
// both are fully transparent the sum is 0, and the division has to be avoided.
uint32_t Blend(uint32_t below, uint32_t above) {
  const uint32_t alpha = above >> 24;
  if (alpha == 0xFF) return above;
  const uint32_t belowAlpha = (below >> 24) * (0xFF - alpha) / 0xFF;
  const uint32_t whole = alpha + belowAlpha;
  if (whole == 0) return 0;
  uint32_t blended = whole << 24;
  for (const int shift : {0, 8, 16})
    blended |= ((above >> shift & 0xFF) * alpha + (below >> shift & 0xFF) * belowAlpha) / whole << shift;
  return blended;
}

}  // namespace

bool QS_BitmapSource::Create(int newWidth, int newHeight, int newFormat) {
  // The product is taken in 64 bits because two large ints would overflow. Nothing is changed
  // before this test, so a refused picture keeps its old contents and a new one stays empty.
  if (newWidth < 1 || newHeight < 1 || int64_t{newWidth} * newHeight > kMostPixels || !IsKnown(newFormat)) return false;
  width = newWidth;
  height = newHeight;
  format = newFormat;
  // Rounds the row up to whole 32-bit units: 33 pixels of 1 bit take 8 bytes. The limit on pixels
  // keeps a row within 2^30 bytes, which fits an int.
  pitch = static_cast<int>((int64_t{width} * BitsPerPixel() + 31) / 32 * 4);
  palette.clear();
  pixels.assign(size_t(pitch) * height, 0);
  return true;
}

void QS_BitmapSource::ReadRow(int y, uint32_t* colors) const {
  const uint8_t* row = Row(y);
  const auto forAll = [&](const auto& color) {
    for (int x = 0; x < width; ++x) colors[x] = color(x);
  };
  // A palette may be shorter than the range of values; a value beyond its end falls back to the
  // gray it would have without a palette.
  const auto valueColor = [&](uint32_t value, uint32_t gray) {
    return value < palette.size() ? palette[value] : GrayColor(gray);
  };
  switch (BitsPerPixel()) {
    case 1:
      return forAll([&](int x) { return IsBit(row, x) ? valueColor(1, 0xFF) : valueColor(0, 0); });
    case 8:
      return forAll([&](int x) { return valueColor(row[x], row[x]); });
    case 24:
      return forAll([&](int x) { return kOpaqueBlack | row[3 * x + 2] << 16 | row[3 * x + 1] << 8 | row[3 * x]; });
  }
  // Only the 32-bit formats get here, and their pixels already have the layout of a colour. The
  // fourth byte of kRgb32 carries no alpha, so it is overwritten as opaque.
  std::memcpy(colors, row, size_t{4} * width);
  if (format == kRgb32) forAll([&](int x) { return colors[x] | kOpaqueBlack; });
}

void QS_BitmapSource::WriteRow(int y, const uint32_t* colors) {
  uint8_t* row = Row(y);
  switch (BitsPerPixel()) {
    case 1:
      for (int x = 0; x < width; ++x) SetBit(row, x, GrayOf(colors[x]) >= 0x80);
      break;
    case 8:
      for (int x = 0; x < width; ++x) row[x] = GrayOf(colors[x]);
      break;
    case 24:
      for (int x = 0; x < width; ++x) std::memcpy(row + 3 * x, &colors[x], 3);
      break;
    default:
      std::memcpy(row, colors, size_t{4} * width);
  }
}

namespace host {
namespace {

// An empty palette passes as gray, which is right because such values run from black to white.
bool IsGray(const QS_BitmapSource& picture) {
  if (picture.BitsPerPixel() > 8) return false;
  return std::ranges::all_of(picture.palette, IsGrayColor);
}

// Smoothing creates colours between the existing ones, which 1 bit or a palette could not hold, so
// the result gets a format with full channels.
int SmoothFormat(const QS_BitmapSource& picture) {
  if (picture.IsMask()) return kMask8;
  if (IsGray(picture)) return kGray8;
  return picture.format == kArgb32 || picture.format == kRgb32 ? picture.format : kRgb24;
}

}  // namespace

void Fill(QS_BitmapSource& picture, uint32_t color) {
  const std::vector<uint32_t> colors(picture.width, color);
  for (int y = 0; y < picture.height; ++y) picture.WriteRow(y, colors.data());
}

void DrawOver(QS_BitmapSource& target, const QS_BitmapSource& picture, int left, int top) {
  std::vector<uint32_t> above(picture.width);
  std::vector<uint32_t> below(target.width);
  // The sums are 64-bit so that a far offset cannot overflow. With left = -5, a picture 20 wide
  // and a target 10 wide, x runs from 0 to 9 and reads the picture's columns 5 to 14.
  const int64_t right = std::min<int64_t>(target.width, int64_t{left} + picture.width);
  const int64_t bottom = std::min<int64_t>(target.height, int64_t{top} + picture.height);
  for (int y = std::max(top, 0); y < bottom; ++y) {
    picture.ReadRow(y - top, above.data());
    target.ReadRow(y, below.data());
    for (int x = std::max(left, 0); x < right; ++x) below[x] = Blend(below[x], above[x - left]);
    target.WriteRow(y, below.data());
  }
}

QS_Bitmap Convert(const QS_BitmapSource& picture, int format) {
  // A plain copy keeps the palette. In any other case ReadRow has already resolved it into
  // colours, and the result has none.
  if (format == picture.format) return QS_Bitmap(picture);
  QS_Bitmap result;
  if (picture.IsEmpty() || !result.Create(picture.width, picture.height, format)) return result;
  std::vector<uint32_t> colors(picture.width);
  for (int y = 0; y < picture.height; ++y) {
    picture.ReadRow(y, colors.data());
    result.WriteRow(y, colors.data());
  }
  return result;
}

QS_Bitmap Cut(const QS_BitmapSource& picture, const IntRect& part) {
  const int left = std::max(std::min(part.left, part.right), 0);
  const int top = std::max(std::min(part.top, part.bottom), 0);
  const int right = std::min(std::max(part.left, part.right), picture.width);
  const int bottom = std::min(std::max(part.top, part.bottom), picture.height);
  QS_Bitmap result;
  if (right <= left || bottom <= top || !result.Create(right - left, bottom - top, picture.format)) return result;
  // Has to follow Create, which clears the palette.
  result.palette = picture.palette;
  const int bits = picture.BitsPerPixel();
  for (int y = 0; y < result.height; ++y) {
    const uint8_t* from = picture.Row(top + y);
    uint8_t* to = result.Row(y);
    // Whole bytes can be copied at once, but a cut through 1-bit pixels may start in the middle of
    // a byte, so those move one by one.
    if (bits >= 8) {
      std::memcpy(to, from + size_t(left) * bits / 8, size_t(result.width) * bits / 8);
    } else {
      for (int x = 0; x < result.width; ++x) SetBit(to, x, IsBit(from, left + x));
    }
  }
  return result;
}

QS_Bitmap Scale(const QS_BitmapSource& picture, int width, int height) {
  QS_Bitmap result;
  if (picture.IsEmpty() || !result.Create(width, height, SmoothFormat(picture))) return result;
  if (width == picture.width && height == picture.height) return Convert(picture, result.format);
  const Surface scaled = NewSurface(width, height);
  const Surface original = ToSurface(picture);
  const Canvas canvas(cairo_create(scaled.get()));
  // Has to come before the source is set: cairo ties a source to the coordinates in force at that
  // moment, so a later scaling would not reach the picture.
  cairo_scale(canvas.get(), double(width) / picture.width, double(height) / picture.height);
  cairo_set_source_surface(canvas.get(), original.get(), 0, 0);
  // Extended beyond its sides, or the edges would fade out.
  cairo_pattern_set_extend(cairo_get_source(canvas.get()), CAIRO_EXTEND_PAD);
  cairo_paint(canvas.get());
  CopyPixels(scaled.get(), result);
  return result;
}

// The mask replaces any alpha that the picture had. It becomes kMask8 before scaling, a format
// that Scale keeps, so each alpha is one byte at index x.
QS_Bitmap WithAlpha(const QS_BitmapSource& picture, const QS_BitmapSource& mask) {
  QS_Bitmap result = Convert(picture, kArgb32);
  const QS_Bitmap alpha = Scale(Convert(mask, kMask8), picture.width, picture.height);
  if (result.IsEmpty() || alpha.IsEmpty()) return {};
  for (int y = 0; y < result.height; ++y)
    for (int x = 0; x < result.width; ++x) result.Row(y)[4 * x + 3] = alpha.Row(y)[x];
  return result;
}

}  // namespace host
