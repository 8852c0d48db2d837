// What shows through the things that a page paints.
#pragma once

#include "platform/host/content/page_object.h"

namespace host {

/// The colour mixes with what lies below.
bool Blends(const GraphicsState& state);
/// Something of what lies below is seen, or may be.
bool IsTransparent(const GraphicsState& state);

/// The clips let through all that lies in their box.
bool ClipsToBox(const Frame* innermost);

/// A filled rectangle through which no text is seen that was painted before.
bool HidesTexts(const QPD_PageObject& object);

}  // namespace host
