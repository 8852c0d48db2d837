/*
 * Collects rectangles in one path and draws it with a single call, which gets the page view's
 * matrix to map page space to the device. The path and the graph state belong to holders and end
 * with the function.
 */
#include "common/drawing/rect_path.h"

#include "platform/interface/drawing.h"
#include "platform/interface/holders.h"
#include "platform/interface/view.h"

namespace accessibility_plugin {

void DrawRectPath(QPD_RenderDevice* device, QN_PageView* pageView, std::span<const FloatRect> rects,
                  const PathStyle& style) {
  if (!device) return;
  HostHolder<PathDestroy> path(PathNew());
  HostHolder<GraphStateDestroy> state(GraphStateNew());
  for (const FloatRect& rect : rects) PathAppendRect(path, rect.left, rect.bottom, rect.right, rect.top);
  GraphStateSetLineWidth(state, style.lineWidth);
  RenderDeviceDrawPath(device, path, PageViewGetMatrix(pageView), state, style.fill, style.stroke, 2, 1, 0, 0);
}

}  // namespace accessibility_plugin
