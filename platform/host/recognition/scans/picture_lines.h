// The straight lines and the even grounds that a picture shows: on that of a scanned sheet, those of its tables.
#pragma once

#include <vector>

#include "platform/host/recognition/scans/shades.h"

namespace host {

/// Runs nearly across or up the picture. Places are parts of its sides, from the lower left.
struct PictureLine {
  FloatPoint from;
  FloatPoint to;
  /// In points.
  double width = 0;
};

/// A darker strip that runs across the picture, between two edges.
struct PictureGround {
  PictureLine top;
  PictureLine bottom;
  int shade = 0;
};

struct PictureLines {
  /// Finds what is darker than the paper beside it. `point` is how many pixels a point on the page has.
  PictureLines(const QS_BitmapSource& picture, double point);

  std::vector<PictureLine> lines;
  std::vector<PictureGround> grounds;
};

}  // namespace host
