// Where the host draws: a device context of Windows, or a bitmap.
#pragma once

#include <functional>

#include "platform/host/drawing/bitmap.h"
#include "platform/host/drawing/surface.h"

struct QPD_RenderDevice {
  /// At most one of these is set; neither is owned.
  HDC dc = nullptr;
  QS_Bitmap* bitmap = nullptr;

  /// Lets `draw` draw on the target, smoothly. False without a target.
  bool Draw(const std::function<void(cairo_t* cairo)>& draw) const;
};
