// Arrays of numbers: boxes, matrices, widths.
#pragma once

#include <vector>

#include "platform/host/base/coordinate.h"
#include "platform/host/pdf/object.h"

namespace host {

/// A new direct array, owned by the caller until it is stored.
inline QPD_Array* NewNumbers(const std::vector<double>& numbers) {
  QPD_Array* array = NewArray();
  for (const double number : numbers) array->Add(NewNumber(number));
  return array;
}

/// The four numbers of a box; all zero when there are fewer.
inline FloatRect ReadBox(const QPD_Array& array) {
  if (array.Count() < 4) return {};
  const auto side = [&](int index) { return Coordinate(array.At(index)->Number()); };
  return {side(0), side(1), side(2), side(3)};
}

inline QPD_Array* NewBox(const FloatRect& box) { return NewNumbers({box.left, box.bottom, box.right, box.top}); }

}  // namespace host
