// What shows through the things that a page paints.
#pragma once

#include "platform/host/content/page_object.h"

namespace host {

/// True when the colour mixes with what lies below.
bool Blends(const GraphicsState& state);
/// True when a soft mask fades what is painted, such as the edges of a shadow.
bool IsMasked(const GraphicsState& state);
/// True when something of what lies below is seen, or may be.
bool IsTransparent(const GraphicsState& state);

/// True when the clips let through all that lies in their box.
bool ClipsToBox(const Frame* innermost);

/// True for a filled rectangle through which no text is seen that was painted before.
bool HidesTexts(const QPD_PageObject& object);

}  // namespace host
