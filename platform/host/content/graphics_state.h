// The graphics state that an object was painted with. States are shared between objects and never changed in place.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "platform/host/content/frame.h"
#include "platform/host/content/resource.h"
#include "platform/host/content/text_state.h"
#include "platform/interface/types.h"

namespace host {

/// A colour as the content sets it.
struct Color {
  /// The colour space: a resource, or one of the names "DeviceGray", "DeviceRGB", "DeviceCMYK", "Pattern".
  Resource space;
  std::vector<double> components;
  /// The pattern of a pattern colour; without a name for every other colour.
  Resource pattern;

  bool operator==(const Color&) const = default;
};

struct Dash {
  std::vector<double> lengths;
  double phase = 0;
};

struct GraphicsState {
  /// Which of the fields below the content has set. A field that it has not set has the default value on a page, and
  /// inside a form whatever is in force where the form is painted.
  enum Field : uint32_t {
    kFill = 1 << 0,
    kStroke = 1 << 1,
    kLineWidth = 1 << 2,
    kLineCap = 1 << 3,
    kLineJoin = 1 << 4,
    kMiterLimit = 1 << 5,
    kDash = 1 << 6,
    kIntent = 1 << 7,
    kFlatness = 1 << 8,
    kFont = 1 << 9,
    kCharSpace = 1 << 10,
    kWordSpace = 1 << 11,
    kHorizontalScale = 1 << 12,
    kRise = 1 << 13,
    kLeading = 1 << 14,
    kRenderMode = 1 << 15,
  };
  uint32_t set = 0;

  /// The frame with matrix, clip and external graphics states; null for the initial ones.
  FramePtr frame;

  /// These colours are null for black.
  std::shared_ptr<const Color> fill;
  std::shared_ptr<const Color> stroke;

  double lineWidth = 1;
  double miterLimit = 10;
  double flatness = 0;
  /// The dash pattern; null for a solid line.
  std::shared_ptr<const Dash> dash;
  int lineCap = 0;
  int lineJoin = 0;
  std::shared_ptr<const std::string> intent;

  TextState text;

  bool operator==(const GraphicsState&) const = default;

  /// Takes the fields that are not set here from the state around.
  void InheritFrom(const GraphicsState& around);

  /// The matrix from user space to the space of the list.
  Matrix UserMatrix() const { return frame ? frame->matrix : Matrix(); }
};

using StatePtr = std::shared_ptr<const GraphicsState>;

}  // namespace host
