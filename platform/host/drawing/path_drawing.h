// Paths of PDF content on a Cairo canvas.
#pragma once

#include <cairo.h>

#include "platform/host/content/path.h"

namespace host {

/// Adds the path to the one that the canvas holds. The matrix leads to the canvas. Places that are far off the canvas
/// are moved nearer, so that no line is lost or turned round.
void AddPath(cairo_t* cairo, const Path& path, const Matrix& matrix);

void SetColor(cairo_t* cairo, uint32_t argb);

}  // namespace host
