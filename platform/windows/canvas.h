// The pictures behind device contexts and windows, for code that draws with Cairo itself.
#pragma once

#include <cairo.h>

#include "platform/windows/types.h"

namespace windows {

/// The Cairo context that draws on the device context. It is borrowed and draws without smoothing unless told
/// otherwise. Save and restore what you change. Null for a deleted device context.
cairo_t* CairoOf(HDC dc);

/// The picture of what was drawn on a window, borrowed. It is black at first and after a change of size. Null for a
/// window without extent.
cairo_surface_t* PictureOf(HWND window);

}  // namespace windows
