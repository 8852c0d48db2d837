/*
 * Completes a graphics state with values from the state around it, guided by the bits in `set`. A
 * field set here keeps its value, and `frame` is left alone.
 */
#include "platform/host/content/graphics_state.h"

namespace host {

void GraphicsState::InheritFrom(const GraphicsState& around) {
  // If `around` has set stroke and line width (0b0110) and this state fill and stroke (0b0011),
  // only line width (0b0100) is missing and gets copied.
  const uint32_t missing = around.set & ~set;
  const auto inherit = [&](uint32_t field, auto GraphicsState::*value) {
    if (missing & field) this->*value = around.*value;
  };
  const auto inheritText = [&](uint32_t field, auto TextState::*value) {
    if (missing & field) text.*value = around.text.*value;
  };
  inherit(kFill, &GraphicsState::fill);
  inherit(kStroke, &GraphicsState::stroke);
  inherit(kLineWidth, &GraphicsState::lineWidth);
  inherit(kLineCap, &GraphicsState::lineCap);
  inherit(kLineJoin, &GraphicsState::lineJoin);
  inherit(kMiterLimit, &GraphicsState::miterLimit);
  inherit(kDash, &GraphicsState::dash);
  inherit(kIntent, &GraphicsState::intent);
  inherit(kFlatness, &GraphicsState::flatness);
  // One bit covers font, resource and size, so the three must be copied together.
  inheritText(kFont, &TextState::font);
  inheritText(kFont, &TextState::resource);
  inheritText(kFont, &TextState::size);
  inheritText(kCharSpace, &TextState::charSpace);
  inheritText(kWordSpace, &TextState::wordSpace);
  inheritText(kHorizontalScale, &TextState::horizontalScale);
  inheritText(kRise, &TextState::rise);
  inheritText(kLeading, &TextState::leading);
  inheritText(kRenderMode, &TextState::renderMode);
  // Inherited fields count as set from here on, so a later call with a state further out does not
  // replace them.
  set |= missing;
}

}  // namespace host
