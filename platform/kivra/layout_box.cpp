#include "platform/kivra/layout_box.h"

#include <algorithm>
#include <string_view>

namespace Kivra {
namespace {

constexpr int kDeepest = 16;
constexpr int kGap = 6;
constexpr int kMargin = 10;
/// The height of a group's title, and of the tabs above their pages.
constexpr int kHeadHeight = 20;

bool Is(const pugi::xml_node& node, std::string_view name) { return node.name() == name; }

bool IsWide(const pugi::xml_node& node) {
  return !node.attribute("width") && !Is(node, "button") && !Is(node, "checkBox") && !Is(node, "radioButton");
}

/// The place of the children, without the title and the margin around them.
Rect Inside(const pugi::xml_node& node, const Rect& place) {
  Rect inside = place;
  if (Is(node, "dialog") || Is(node, "group") || Is(node, "tab")) inside.Inflate(-kMargin, -kMargin);
  if (Is(node, "group") || Is(node, "tabs")) inside.SetTop(inside.Top() + kHeadHeight);
  return inside;
}

Size SizeOfChildren(const LayoutBox& box) {
  Size size;
  for (const LayoutBox& child : box.children) {
    const Size larger = size.GetInflated(child.size);
    const int gap = &child == &box.children.front() ? 0 : kGap;
    if (Is(box.node, "row"))
      size = Size(size.Width() + gap + child.size.Width(), larger.Height());
    else if (Is(box.node, "tabs"))
      size = larger;
    else
      size = Size(larger.Width(), size.Height() + gap + child.size.Height());
  }
  return size;
}

LayoutBox Measure(const pugi::xml_node& node, const ControlSize& controlSize, int depth) {
  LayoutBox box{node, controlSize(node), Rect(), {}};
  if (depth < kDeepest)
    for (const pugi::xml_node& child : node.children())
      if (child.type() == pugi::node_element) box.children.push_back(Measure(child, controlSize, depth + 1));
  if (!box.children.empty()) {
    const Rect frame = Inside(node, Rect());
    const Size inner = SizeOfChildren(box);
    box.size = Size(inner.Width() - frame.Width(), inner.Height() - frame.Height());
  }
  box.size.SetWidth(node.attribute("width").as_int(box.size.Width()));
  box.size.SetHeight(node.attribute("height").as_int(box.size.Height()));
  return box;
}

void ArrangeRow(LayoutBox& row) {
  int spare = row.place.Width() + kGap;
  int wide = 0;
  for (const LayoutBox& child : row.children) {
    spare -= child.size.Width() + kGap;
    wide += IsWide(child.node);
  }
  int left = row.place.Left();
  for (LayoutBox& child : row.children) {
    const int width = child.size.Width() + (IsWide(child.node) ? std::max(spare, 0) / wide : 0);
    ArrangeLayout(child, Rect(left, row.place.Top(), width, child.size.Height()));
    left += width + kGap;
  }
}

}  // namespace

LayoutBox MeasureLayout(const pugi::xml_node& node, const ControlSize& controlSize) {
  return Measure(node, controlSize, 0);
}

void ArrangeLayout(LayoutBox& box, const Rect& place) {
  box.place = place;
  if (Is(box.node, "row")) return ArrangeRow(box);
  const Rect inside = Inside(box.node, place);
  int top = inside.Top();
  for (LayoutBox& child : box.children) {
    const int width = IsWide(child.node) ? inside.Width() : child.size.Width();
    if (Is(child.node, "tab")) {
      ArrangeLayout(child, inside);
      continue;
    }
    ArrangeLayout(child, Rect(inside.Left(), top, width, child.size.Height()));
    top += child.size.Height() + kGap;
  }
}

}  // namespace Kivra
