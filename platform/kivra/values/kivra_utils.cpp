#include "platform/kivra/values/kivra_utils.h"

#include <cmath>

using Kivra::PicaPoint;

namespace {

constexpr int kPointsPerPica = 12;

/// The integer part of the value; 0 when no integer can hold it.
int64_t Whole(double value) { return std::abs(value) < 0x1p63 ? static_cast<int64_t>(value) : 0; }

}  // namespace

PicaPoint KivraUtils::DoubleToPica(double picas) {
  return {Whole(picas), (picas - std::trunc(picas)) * kPointsPerPica};
}

PicaPoint KivraUtils::ConvertToPicaPoint(const PicaPoint& measure) {
  const int64_t carried = Whole(measure.points) / kPointsPerPica;
  if (carried < 1) return measure;
  const bool isNegative = measure.whole < 0;
  return {isNegative ? measure.whole - carried : measure.whole + carried, std::fmod(measure.points, kPointsPerPica)};
}

double KivraUtils::PicaToDouble(const PicaPoint& measure) {
  const PicaPoint normal = ConvertToPicaPoint(measure);
  const double size = std::abs(normal.points / kPointsPerPica) + std::abs(static_cast<double>(normal.whole));
  return normal.whole < 0 || normal.points < 0 ? -size : size;
}
