// A picture in memory: rows of pixels, the first row first.
//
// Work on pixels goes through whole rows of colours (0xAARRGGBB, not multiplied by alpha), so that no caller needs to
// know the formats. What a mask holds reads as a gray: white where it covers.
#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

#include "platform/interface/types.h"

namespace host {

/// The format of the pixels. Its low byte is the size of a pixel in bits.
enum BitmapFormat : int {
  kPalette1 = 1,
  kGray8 = 8,
  kRgb24 = 24,  // blue first
  kRgb32 = 32,
  kMask1 = 0x101,
  kMask8 = 0x108,
  kArgb32 = 0x220,
};

inline bool IsGrayColor(uint32_t color) { return (color & 0xFFFFFF) == (color & 0xFF) * 0x010101; }

/// The most pixels of one picture. A page or an image that asks for more is refused.
inline constexpr int64_t kMostPixels = int64_t{1} << 28;

}  // namespace host

/// A picture as others read it. The host makes them of decoded images; every bitmap is one.
struct QS_BitmapSource {
  int width = 0;
  int height = 0;
  int format = 0;
  /// Bytes per row, a multiple of 4.
  int pitch = 0;
  std::vector<uint8_t> pixels;
  /// The colours of the values from 0 on. Without a palette they run from black to white.
  std::vector<uint32_t> palette;

  /// Makes new pixels, all 0. False for an unknown format and for a size that is empty or out of reach.
  bool Create(int newWidth, int newHeight, int newFormat);

  bool IsEmpty() const { return pixels.empty(); }
  int BitsPerPixel() const { return format & 0xFF; }
  bool IsMask() const { return format == host::kMask1 || format == host::kMask8; }

  uint8_t* Row(int y) { return pixels.data() + size_t(pitch) * y; }
  const uint8_t* Row(int y) const { return pixels.data() + size_t(pitch) * y; }
  void ReadRow(int y, uint32_t* colors) const;
  /// Writes a row. Colours without a place in the format become the nearest gray, or black and white.
  void WriteRow(int y, const uint32_t* colors);
};

struct QS_Bitmap : QS_BitmapSource {
  QS_Bitmap() = default;
  explicit QS_Bitmap(const QS_BitmapSource& source) : QS_BitmapSource(source) {}
};

namespace host {

void Fill(QS_BitmapSource& picture, uint32_t color);
/// Draws the picture over the other one, by its alpha, with its upper left corner at (left, top).
void DrawOver(QS_BitmapSource& target, const QS_BitmapSource& picture, int left, int top);

// These make new pictures; empty ones when the size or the format cannot be had.
QS_Bitmap Convert(const QS_BitmapSource& picture, int format);
/// Cuts out the part that lies in the picture. Its sides may come in any order.
QS_Bitmap Cut(const QS_BitmapSource& picture, const IntRect& part);
/// Scales the picture smoothly. So pictures of 1 bit get 8, and coloured ones 24.
QS_Bitmap Scale(const QS_BitmapSource& picture, int width, int height);
/// Lays a mask over the picture as its alpha, scaled to its size.
QS_Bitmap WithAlpha(const QS_BitmapSource& picture, const QS_BitmapSource& mask);

}  // namespace host
