// Word processors paint what stands on form fields behind all other text, and tag it as "Form", in place of the field:
// frames, the words of buttons, what was filled in, the labels of check boxes.
#pragma once

#include <algorithm>
#include <vector>

#include "platform/interface/types.h"

/// Returns the field that the print lies on, or else the check box that it begins right behind, as a label does; the
/// end for neither.
inline std::vector<FloatRect>::const_iterator FindFieldOf(const std::vector<FloatRect>& fields,
                                                          const FloatRect& print) {
  const float x = (print.left + print.right) / 2;
  const float y = (print.bottom + print.top) / 2;
  const auto isBeside = [y](const FloatRect& field) { return field.bottom <= y && y <= field.top; };
  const auto isOn = [&](const FloatRect& field) { return isBeside(field) && field.left <= x && x <= field.right; };
  const auto isBehind = [&](const FloatRect& field) {
    const float height = field.top - field.bottom;
    const float gap = print.left - field.right;
    return isBeside(field) && field.right - field.left < 2 * height && gap > 0 && gap < height;
  };
  const auto field = std::find_if(fields.begin(), fields.end(), isOn);
  return field == fields.end() ? std::find_if(fields.begin(), fields.end(), isBehind) : field;
}
