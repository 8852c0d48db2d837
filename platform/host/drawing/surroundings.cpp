/*
 * Keeps a stack of clips and external graphics states that matches the frames around the object
 * being painted. Enter leaves the entries that do not hold the new frame, then adds the missing
 * ones from the outside in. Clips go straight to the canvas, while alpha, blending and mask are
 * only recorded for the painter to read through Current. Each entry of entered_ belongs to one
 * cairo_save, which Leave undoes.
 */
#include "platform/host/drawing/surroundings.h"

#include <algorithm>
#include <string_view>

#include "platform/host/drawing/path_drawing.h"
#include "platform/host/drawing/text_path.h"
#include "platform/host/pdf/object.h"

namespace host {
namespace {

/// The most clips inside each other; real pages nest a few. What lies deeper shows more than it should, but does not
/// stop the program.
constexpr size_t kDeepestClip = 500;

cairo_operator_t BlendingOf(QPD_Object* mode) {
  struct Blending {
    std::string_view name;
    cairo_operator_t value;
  };
  static constexpr Blending kKnown[] = {
      {"Multiply", CAIRO_OPERATOR_MULTIPLY},         {"Screen", CAIRO_OPERATOR_SCREEN},
      {"Overlay", CAIRO_OPERATOR_OVERLAY},           {"Darken", CAIRO_OPERATOR_DARKEN},
      {"Lighten", CAIRO_OPERATOR_LIGHTEN},           {"ColorDodge", CAIRO_OPERATOR_COLOR_DODGE},
      {"ColorBurn", CAIRO_OPERATOR_COLOR_BURN},      {"HardLight", CAIRO_OPERATOR_HARD_LIGHT},
      {"SoftLight", CAIRO_OPERATOR_SOFT_LIGHT},      {"Difference", CAIRO_OPERATOR_DIFFERENCE},
      {"Exclusion", CAIRO_OPERATOR_EXCLUSION},       {"Hue", CAIRO_OPERATOR_HSL_HUE},
      {"Saturation", CAIRO_OPERATOR_HSL_SATURATION}, {"Color", CAIRO_OPERATOR_HSL_COLOR},
      {"Luminosity", CAIRO_OPERATOR_HSL_LUMINOSITY}};
  // When there are several names, the first known one counts.
  QPD_Array* names = mode->Array();
  // A single name is handled as a list of one. A name outside the table, such as "Normal", ends in
  // plain painting.
  for (int i = 0; i < (names ? names->Count() : 1); ++i) {
    QPD_Object* name = names ? names->Value(i) : mode;
    for (const Blending& known : kKnown)
      if (name && name->Bytes() == known.name) return known.value;
  }
  return CAIRO_OPERATOR_OVER;
}

}  // namespace

// The canvas must still exist here, since each open entry is restored on it.
Surroundings::~Surroundings() {
  while (!entered_.empty()) Leave();
}

void Surroundings::Leave() {
  cairo_restore(cairo_);
  entered_.pop_back();
}

// The frames are kept as bare pointers, so they must live until their entries are left.
void Surroundings::Enter(const Frame* frame) {
  while (!entered_.empty() && !Frame::Holds(entered_.back().frame, frame)) Leave();
  const Frame* innermost = entered_.empty() ? nullptr : entered_.back().frame;
  std::vector<const Frame*> missing;
  // Walks outwards from the object. Matrix frames are skipped because they change nothing on the
  // canvas.
  for (; frame && frame != innermost; frame = frame->outer.get())
    if (frame->kind != Frame::kMatrix) missing.push_back(frame);
  // Runs backwards to enter the outermost first, as each entry builds on the one around it.
  for (auto next = missing.rbegin(); next != missing.rend() && entered_.size() < kDeepestClip; ++next) {
    // A copy, so that the values of the outer entry return when this one is left.
    Transparency transparency = Current();
    cairo_save(cairo_);
    if ((*next)->kind == Frame::kExternalState)
      Apply(**next, &transparency);
    else
      Clip(**next);
    entered_.push_back({*next, std::move(transparency)});
  }
}

void Surroundings::Clip(const Frame& frame) {
  const Matrix matrix = frame.matrix * matrix_;
  // Drops any path left over, which would otherwise join the clip.
  cairo_new_path(cairo_);
  if (frame.kind == Frame::kClipPath) AddPath(cairo_, ReadPath(frame.path.View()), matrix);
  // All texts go into one path that clips once. Clipping for each text would leave only the area
  // they share.
  for (const ClipText& text : frame.text) AddText(cairo_, text, matrix);
  cairo_set_fill_rule(cairo_, frame.evenOdd ? CAIRO_FILL_RULE_EVEN_ODD : CAIRO_FILL_RULE_WINDING);
  cairo_clip(cairo_);
}

void Surroundings::Apply(const Frame& frame, Transparency* transparency) const {
  QPD_Dictionary* state = frame.externalState.value ? frame.externalState.value->Dictionary() : nullptr;
  if (!state) return;
  // A missing entry keeps the outer value. A given one replaces it and is not multiplied: 0.8
  // inside 0.5 gives 0.8.
  transparency->fill = std::clamp(state->GetNumber("ca", transparency->fill), 0.0, 1.0);
  transparency->stroke = std::clamp(state->GetNumber("CA", transparency->stroke), 0.0, 1.0);
  if (QPD_Object* mode = state->Value("BM")) transparency->blending = BlendingOf(mode);
  // A value that is no dictionary, such as the name "None", removes the outer mask; a missing
  // entry keeps it.
  if (QPD_Object* mask = state->Value("SMask"))
    transparency->mask = mask->Dictionary() ? paintMask_(mask->Dictionary(), frame.matrix * matrix_) : nullptr;
}

}  // namespace host
