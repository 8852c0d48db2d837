// The straight lines and the even grounds that a picture shows. On the picture of a scanned sheet these may be tables.
#pragma once

#include <vector>

#include "platform/host/recognition/scans/shades.h"

namespace host {

/// A line that runs nearly across or up the picture. Its ends are measured in the sides of the picture, from the lower
/// left.
struct PictureLine {
  FloatPoint from;
  FloatPoint to;
  /// The width of the line, in points.
  double width = 0;
};

/// A darker strip that runs across the picture, between two edges.
struct PictureGround {
  PictureLine top;
  PictureLine bottom;
  int shade = 0;
};

struct PictureLines {
  /// Finds lines and grounds that are darker than the paper beside them. `point` is how many pixels a point on the page
  /// has.
  PictureLines(const QS_BitmapSource& picture, double point);

  std::vector<PictureLine> lines;
  std::vector<PictureGround> grounds;
};

}  // namespace host
