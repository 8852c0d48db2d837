/*
 * Bounds a shading by its clip, then by its own "BBox", then by the page or form that holds it,
 * taking the first of them that is there.
 */
#include "platform/host/content/shading_object.h"

#include <utility>

#include "platform/host/content/page_geometry.h"
#include "platform/host/content/page_object_holder.h"
#include "platform/host/pdf/object.h"

namespace host {

ShadingObject::ShadingObject(StatePtr state, Resource shading)
    : CopiedPageObject(std::move(state)), shading_(std::move(shading)) {}

QPD_Dictionary* ShadingObject::Shading() const { return shading_.value ? shading_.value->Dictionary() : nullptr; }

FloatRect ShadingObject::Measure() const {
  if (state->frame && state->frame->isClipped) return state->frame->clipBox;
  const FloatRect box = Shading() ? Shading()->GetRect("BBox") : FloatRect{};
  // A box whose left and right are equal counts as no box. It is still the answer when there is no
  // holder, or no dictionary in it, to fall back on.
  if (box.left != box.right || !holder || !holder->Dict()) return state->UserMatrix().Box(box);
  return holder->IsPage() ? VisibleBox(*holder->Document(), holder->Dict())
                          : Matrix().Box(holder->Dict()->GetRect("BBox"));
}

}  // namespace host
