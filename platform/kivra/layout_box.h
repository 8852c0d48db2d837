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
  /// What it needs, or what the file says.
  Size size;
  Rect place;
  std::vector<LayoutBox> children;
};

/// Answers the size that a control needs, nothing for an element that only holds others.
using ControlSize = std::function<Size(const pugi::xml_node& control)>;

/// Measures the element with everything in it.
LayoutBox MeasureLayout(const pugi::xml_node& node, const ControlSize& controlSize);

/// Places the box and everything in it. What is left of a row goes to its wide elements: fields, lists and labels
/// without a width of their own.
void ArrangeLayout(LayoutBox& box, const Rect& place);

}  // namespace Kivra
