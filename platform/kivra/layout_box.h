// How the elements of a layout file share the room of their dialog.
#pragma once

#include <functional>
#include <pugixml.hpp>
#include <vector>

#include "platform/kivra/values/rect.h"

namespace Kivra {

/// An element and its place in the dialog.
struct LayoutBox {
  pugi::xml_node node;
  /// The size that the element needs, or the one that the file gives it.
  Size size;
  Rect place;
  std::vector<LayoutBox> children;
};

/// Returns the size that a control needs; an empty one for an element that only holds others.
using ControlSize = std::function<Size(const pugi::xml_node& control)>;

/// Measures the element with everything in it.
LayoutBox MeasureLayout(const pugi::xml_node& node, const ControlSize& controlSize);

/// Places the box and everything in it. The wide elements of a row share what is left of it: fields, lists and labels
/// without a width of their own.
void ArrangeLayout(LayoutBox& box, const Rect& place);

}  // namespace Kivra
