#include "platform/host/content/form_border.h"

#include <algorithm>

#include "platform/host/base/boxes.h"
#include "platform/host/content/clipped_box.h"
#include "platform/host/content/form.h"
#include "platform/host/content/image_object.h"
#include "platform/host/content/path_object.h"
#include "platform/host/content/transparency.h"
#include "platform/host/pdf/object.h"

namespace host {
namespace {

using Field = GraphicsState::Field;

/// The greatest distance that nobody sees.
constexpr double kOverhang = 0.01;

/// True when the edges of the form do not cut the box, which lies in the space of the form.
bool CutsNothing(const FormObject& form, const FloatRect& box) {
  if (Overhang(box, Matrix().Box(form.Stream()->Dict()->GetRect("BBox"))) > kOverhang) return false;
  const Frame* innermost = form.state->frame.get();
  if (!ClipsToBox(innermost)) return false;
  return !innermost || !innermost->isClipped ||
         Overhang(form.PreciseMatrix().Box(box), innermost->clipBox) <= kOverhang;
}

/// True when the object mixes with what lies below it. In a transparency group that is something else.
bool Blends(const QPD_PageObject& object) {
  const auto* form = AsForm(&object);
  const auto blends = [](const QPD_PageObject* inner) { return Blends(*inner); };
  return Blends(*object.state) || (form && form->Seen() && std::ranges::any_of(form->Seen()->Objects(), blends));
}

/// The fields of the graphics state that change the look of the object.
uint32_t UsedFields(const QPD_PageObject& object) {
  constexpr uint32_t kOfStrokes =
      Field::kStroke | Field::kLineWidth | Field::kLineCap | Field::kLineJoin | Field::kMiterLimit | Field::kDash;
  constexpr uint32_t kOfTexts = Field::kFill | Field::kFont | Field::kCharSpace | Field::kWordSpace |
                                Field::kHorizontalScale | Field::kRise | Field::kRenderMode;
  if (const auto* path = dynamic_cast<const PathObject*>(&object))
    return (path->IsFilled() ? Field::kFill : 0u) | (path->IsStroked() ? kOfStrokes : 0);
  if (const auto* image = dynamic_cast<const ImageObject*>(&object))
    return image->Image()->Dict()->GetBoolean("ImageMask") ? Field::kFill : 0u;
  if (object.Type() == kPageObjectText) return kOfTexts | (object.state->text.renderMode ? kOfStrokes : 0);
  const auto* form = AsForm(&object);
  uint32_t used = 0;
  if (form && form->Seen())
    for (const QPD_PageObject* inner : form->Seen()->Objects()) used |= UsedFields(*inner) & ~inner->state->set;
  return used;
}

bool IsBlack(const std::shared_ptr<const Color>& color) {
  return !color || ((color->space.name == "DeviceGray" || color->space.name == "DeviceRGB") &&
                    std::ranges::all_of(color->components, [](double component) { return component == 0; }));
}

/// The fields that the form's content takes from the list that paints the form.
uint32_t ChangedFields(const FormObject& form) {
  const GraphicsState& state = *form.state;
  // Inside another form it is not known here what is in force, so all fields count.
  if (!form.holder || !form.holder->IsPage()) return state.set;
  const GraphicsState initial;
  const std::pair<Field, bool> same[] = {{Field::kFill, IsBlack(state.fill)},
                                         {Field::kStroke, IsBlack(state.stroke)},
                                         {Field::kLineWidth, state.lineWidth == initial.lineWidth},
                                         {Field::kLineCap, state.lineCap == initial.lineCap},
                                         {Field::kLineJoin, state.lineJoin == initial.lineJoin},
                                         {Field::kMiterLimit, state.miterLimit == initial.miterLimit},
                                         {Field::kDash, !state.dash},
                                         {Field::kCharSpace, state.text.charSpace == 0},
                                         {Field::kWordSpace, state.text.wordSpace == 0},
                                         {Field::kHorizontalScale, state.text.horizontalScale == 1},
                                         {Field::kRise, state.text.rise == 0},
                                         {Field::kRenderMode, state.text.renderMode == 0}};
  uint32_t changed = state.set;
  for (const auto& [field, isSame] : same)
    if (isSame) changed &= ~field;
  return changed;
}

/// True when the object uses a pattern. This lies in the space of the list, whatever matrix the object is painted with.
bool UsesPattern(const QPD_PageObject& object, uint32_t used) {
  const auto isPattern = [](const std::shared_ptr<const Color>& color) {
    return color && !color->pattern.name.empty();
  };
  return (used & Field::kFill && isPattern(object.state->fill)) ||
         (used & Field::kStroke && isPattern(object.state->stroke));
}

/// True for an object that fills whatever it is put into.
bool IsBoundless(const QPD_PageObject& object) {
  return object.Type() == kPageObjectShading && !(object.state->frame && object.state->frame->isClipped);
}

}  // namespace

bool ShowsUnchanged(const FormObject& form, const QPD_PageObject& object, const Matrix& toForm) {
  if (object.Type() == kPageObjectEmptyMark) return true;
  if (!form.Stream() || !form.PreciseMatrix().IsInvertible()) return false;
  const QPD_Dictionary& entries = *form.Stream()->Dict();
  if (entries.Has("OC") || HasTag(form.marks, "OC") || IsTransparent(*form.state)) return false;
  if (entries.Has("Group") && Blends(object)) return false;
  const uint32_t used = UsedFields(object);
  if (used & ~object.state->set & ChangedFields(form)) return false;
  if (UsesPattern(object, used) && form.PreciseMatrix() != Matrix()) return false;
  const FloatRect box = ClippedBox(object);
  const bool paintsNothing = box.left >= box.right && box.bottom >= box.top;
  return paintsNothing || (!IsBoundless(object) && CutsNothing(form, toForm.Box(box)));
}

GraphicsState InheritedState(const QPD_PageObject& object) {
  GraphicsState state = *object.state;
  for (const QPD_PageObject* inner = &object; inner && inner->holder && inner->holder->Form();) {
    inner = inner->holder->Form()->painting;
    if (inner) state.InheritFrom(*inner->state);
  }
  return state;
}

}  // namespace host
