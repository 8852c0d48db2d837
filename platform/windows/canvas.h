// The pictures behind device contexts and windows, for code that draws with Cairo itself.
#pragma once

#include <cairo.h>

#include "platform/windows/types.h"

namespace windows {

/// Borrowed from the context; draws without smoothing unless told otherwise. Save and restore what you change. Null for
/// a deleted context.
cairo_t* CairoOf(HDC dc);

/// What was drawn on a window, borrowed; black at first and after a change of size. Null for a window without extent.
cairo_surface_t* PictureOf(HWND window);

}  // namespace windows
