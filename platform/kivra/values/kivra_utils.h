// Helpers of the whole library: print measures, the scale of the screen.
#pragma once

#include <cstdint>

#include "platform/kivra/values/api.h"
#include "platform/windows/types.h"

namespace Kivra {

/// A measure in picas; 12 points make one.
struct PicaPoint {
  int64_t whole = 0;
  double points = 0;
};

}  // namespace Kivra

class KIVRA_API KivraUtils {
 public:
  static Kivra::PicaPoint DoubleToPica(double picas);
  /// Turns 12 points or more into whole picas.
  static Kivra::PicaPoint ConvertToPicaPoint(const Kivra::PicaPoint& measure);
  /// The measure as one number. It is negative when either part is.
  static double PicaToDouble(const Kivra::PicaPoint& measure);

  /// The scale of the screen; 1.0 for 100 %.
  static double GetScaleFactor();
  static void SetScaleFactor(double factor);
};
