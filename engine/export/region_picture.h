// Pictures of parts of a page.
#pragma once

#include "platform/interface/bitmap.h"
#include "platform/interface/holders.h"
#include "platform/interface/types.h"

namespace lumarch {

using BitmapHolder = HostHolder<BitmapRelease>;

/// Makes a white bitmap with three bytes a pixel. Null for a size that cannot be had.
BitmapHolder NewWhiteBitmap(int width, int height);

/// A part of a page as the reader sees it: upright, with everything that is painted there, on white.
class RegionPicture {
 public:
  /// The box is in page space. The scales say how many pixels a point has in either direction.
  RegionPicture(QPD_Page* page, const FloatRect& box, double scaleX, double scaleY);

  int GetWidth() const { return width_; }
  int GetHeight() const { return height_; }
  /// Null when it cannot be drawn, also for a part that lies outside the page.
  BitmapHolder Draw(QPD_Pause* pause) const;
  /// Whether what `Draw` gave has no colour.
  bool IsGray(QS_Bitmap* drawn) const;

 private:
  QPD_Page* page_;
  /// The way from page space to the picture.
  FloatMatrix matrix_;
  int width_ = 0;
  int height_ = 0;
};

}  // namespace lumarch
