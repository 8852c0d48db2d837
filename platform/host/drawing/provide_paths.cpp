/*
 * Fills the tables with the operations on paths, graphics states, clips and render devices. A path
 * is gathered in the units of its maker, and only when it is drawn does a matrix lead it to the
 * device, where it is filled first and stroked on top. Graphics states and clips are handles that
 * are turned back into the host's own types at each call. Two states can also be compared to learn
 * whether they fill alike.
 */
#include <algorithm>
#include <cmath>

#include "platform/host/content/state_handles.h"
#include "platform/host/drawing/path_drawing.h"
#include "platform/host/drawing/provide.h"
#include "platform/host/drawing/render_device.h"
#include "platform/interface/drawing.h"

struct QPD_Path {
  host::Path path;
};

namespace host {
namespace {

// In pixels of the device. A width of 0.3 at a scale of 2 would be 0.6 and is drawn as 1, so that
// fine lines do not fade.
constexpr double kThinnestLine = 1;

/// How many times longer a distance is on the device.
double ScaleOf(const Matrix& matrix) { return std::sqrt(std::abs(matrix.a * matrix.d - matrix.b * matrix.c)); }

int DrawPath(QPD_RenderDevice* device, QPD_Path* path, FloatMatrix floatMatrix, QPD_GraphState* state, uint32_t fill,
             uint32_t stroke, int, int, int, int) {
  if (!path) return 0;
  const Matrix matrix = Matrix::From(floatMatrix);
  return device->Draw([&](cairo_t* cairo) {
    AddPath(cairo, path->path, matrix);
    // A colour of 0 as a whole means that nothing is filled; opaque black is 0xFF000000. The path
    // is preserved, because the stroke below needs it.
    if (fill != 0) {
      SetColor(cairo, fill);
      cairo_fill_preserve(cairo);
    }
    if (stroke != 0) {
      const double width = state ? StateOf(state)->lineWidth : 1;
      // The path is already in device units, so the width has to be scaled by hand.
      cairo_set_line_width(cairo, std::max(width * ScaleOf(matrix), kThinnestLine));
      SetColor(cairo, stroke);
      cairo_stroke_preserve(cairo);
    }
    // Cairo does not count the path among what cairo_restore brings back. Left here, it would join
    // the next drawing on the same device context.
    cairo_new_path(cairo);
  });
}

/// The external graphics states of the object, from the inside out. They also set its transparency.
std::vector<const QPD_Object*> ExternalStates(const GraphicsState& state) {
  std::vector<const QPD_Object*> states;
  for (const Frame* frame = state.frame.get(); frame; frame = frame->outer.get())
    if (frame->kind == Frame::kExternalState) states.push_back(frame->externalState.value);
  return states;
}

Color FillOf(const GraphicsState& state) {
  // A state without a fill counts as black in DeviceGray, so that it can be compared like any
  // other.
  if (state.fill) return *state.fill;
  Color black;
  black.space.name = "DeviceGray";
  black.components = {0};
  return black;
}

bool FillAlike(const GraphicsState& one, const GraphicsState& other) {
  const Color color = FillOf(one);
  const Color second = FillOf(other);
  const auto areSame = [](const Resource& a, const Resource& b) {
    // The values are compared by identity. Names decide only when neither side has a value; if
    // just one has, the two differ.
    return a.value == b.value && (a.value || a.name == b.name);
  };
  // The external states must be the same objects in the same order, so equal colours alone are not
  // enough.
  return color.components == second.components && areSame(color.space, second.space) &&
         areSame(color.pattern, second.pattern) && ExternalStates(one) == ExternalStates(other);
}

}  // namespace

void ProvidePaths(FunctionTables& tables) {
  tables.Provide(PathNew, [] { return new QPD_Path; });
  tables.Provide(PathDestroy, [](QPD_Path* path) { delete path; });
  tables.Provide(PathAppendRect, [](QPD_Path* path, float left, float bottom, float right, float top) {
    const Path box = PathAround({left, bottom, right, top});
    path->path.insert(path->path.end(), box.begin(), box.end());
  });

  tables.Provide(GraphStateNew, [] { return HandleOf(new GraphicsState); });
  tables.Provide(GraphStateDestroy, [](QPD_GraphState* state) { delete StateOf(state); });
  tables.Provide(GraphStateGetLineWidth,
                 [](QPD_GraphState* state) { return static_cast<float>(StateOf(state)->lineWidth); });
  tables.Provide(GraphStateSetLineWidth, [](QPD_GraphState* state, float width) { StateOf(state)->lineWidth = width; });
  tables.Provide(GraphStateFillsAlike, [](QPD_GraphState* one, QPD_GraphState* other) -> int {
    return FillAlike(*StateOf(one), *StateOf(other));
  });

  tables.Provide(ClipPathGetBBox, [](QPD_ClipPath* clip) { return FrameOf(clip)->clipBox; });
  tables.Provide(ClipPathIsSet, [](QPD_ClipPath* clip) -> int { return FrameOf(clip)->isClipped; });

  tables.Provide(RenderDeviceNew, [] { return new QPD_RenderDevice; });
  tables.Provide(RenderDeviceDestroy, [](QPD_RenderDevice* device) { delete device; });
  tables.Provide(DCRenderDeviceNew, [](HDC dc) { return new QPD_RenderDevice{dc, nullptr}; });
  tables.Provide(BitmapDeviceAttach, [](QPD_RenderDevice* device, QS_Bitmap* bitmap, int) -> int {
    if (!bitmap) return 0;
    // The device only borrows the bitmap, which must therefore last as long as the device draws on
    // it.
    device->bitmap = bitmap;
    return 1;
  });
  tables.Provide(RenderDeviceDrawPath, DrawPath);
}

}  // namespace host
