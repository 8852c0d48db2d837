/*
 * Paints the objects of a page, form, glyph, pattern cell or mask onto a Cairo canvas. DrawList
 * makes a Level for one list and sends each visible object through DrawObject, which pays for its
 * area, settles its state and mask and calls the method for its kind. Paths are laid down in
 * canvas pixels and then painted by Fill and Stroke, whose source comes from SetSource. Forms,
 * glyphs, tiles and masks lead back into DrawList. Limits on depth, objects and pixels end
 * contents that nest in a circle or cost too much.
 */
#include "platform/host/drawing/painter.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/content/form_object.h"
#include "platform/host/content/image_object.h"
#include "platform/host/content/layers.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/content/path_object.h"
#include "platform/host/content/read_matrix.h"
#include "platform/host/content/shading_object.h"
#include "platform/host/content/text_object.h"
#include "platform/host/drawing/painted_glyph.h"
#include "platform/host/drawing/painted_images.h"
#include "platform/host/drawing/path_drawing.h"
#include "platform/host/drawing/text_path.h"
#include "platform/host/fonts/font.h"

namespace host {
namespace {

/// The most contents that paint with each other: patterns, masks and glyphs can do so in a circle.
constexpr int kDeepestPainting = 5;
// The longest side, in pixels, of the surface that holds one cell of a pattern.
constexpr double kLargestTile = 2000;
// The most copies of a cell that are drawn over each other in one direction, so at most 100 in
// both.
constexpr int kMostOverlaps = 10;
/// The size in pixels from which a sample of an image is shown as a square.
constexpr int kSquareSample = 4;
/// What a pixel of a gradient, an image or a layer costs beside one of a plain colour.
constexpr int kCostOfLayer = 10;

/// True for a matrix that can be inverted. After any other one Cairo refuses all further work.
bool IsUsable(const Matrix& matrix) {
  // The factor by which the matrix changes areas. A scale of 0.001 both ways gives 1e-6 and
  // passes; 0.00001 gives 1e-10 and does not. Infinite and undefined values fail as well.
  const double area = std::abs(matrix.a * matrix.d - matrix.b * matrix.c);
  return std::isfinite(area) && area > 1e-9;
}

/// The size in pixels of what fills the unit square.
PictureSize ShownSize(const Matrix& matrix) {
  // The limit is applied before the cast, as a huge double does not fit an int. A matrix of 300,
  // 0, 0, -200 gives 300 by 200.
  const auto length = [](double x, double y) {
    constexpr double kMost = 1 << 20;  // finer than any picture
    return static_cast<int>(std::min(std::ceil(std::hypot(x, y)), kMost));
  };
  return {length(matrix.a, matrix.b), length(matrix.c, matrix.d)};
}

Pattern SourceOf(const Surface& picture, const Matrix& unitToCanvas) {
  const int width = cairo_image_surface_get_width(picture.get());
  const int height = cairo_image_surface_get_height(picture.get());
  // Rows of a picture run down while the unit square runs up, so the picture is flipped: in one of
  // 100 rows, row 0 lies at 1 and row 100 at 0.
  const Matrix toUnit{1.0 / width, 0, 0, -1.0 / height, 0, 1};
  const cairo_matrix_t toPicture = ToCairo((toUnit * unitToCanvas).Inverse());
  Pattern source(cairo_pattern_create_for_surface(picture.get()));
  cairo_pattern_set_matrix(source.get(), &toPicture);
  // Padding repeats the edge pixels, which keeps the rim from fading into transparency. The caller
  // has to clip to the unit square, or the edges would spread over the canvas.
  cairo_pattern_set_extend(source.get(), CAIRO_EXTEND_PAD);
  // A few large samples are shown as squares, since they are meant so.
  const bool areSquares = std::hypot(unitToCanvas.a, unitToCanvas.b) >= kSquareSample * width ||
                          std::hypot(unitToCanvas.c, unitToCanvas.d) >= kSquareSample * height;
  if (areSquares) cairo_pattern_set_filter(source.get(), CAIRO_FILTER_NEAREST);
  return source;
}

}  // namespace

void Painter::DrawList(const QPD_PageObjectHolder& list, const Matrix& matrix, const GraphicsState* around,
                       const Transparency& transparency) {
  // Only lists inside a glyph, tile or mask are counted, not those at depth 0. A list that goes
  // over the rest is left out as a whole.
  if (depth_ > 0 && (left_->objects -= list.Count()) < 0) return;
  // Passed to the surroundings of the level, so that they can have a mask drawn. It refers to
  // `list`, which has to outlive the level.
  const auto drawMask = [&](QPD_Dictionary* mask, const Matrix& maskMatrix) {
    return DrawMask(list.Document(), mask, maskMatrix);
  };
  Level level{list, matrix, around, {cairo_, matrix, transparency, drawMask}};
  const Layers layers(*list.Document());
  for (const QPD_PageObject* object : list.Objects())
    if (!layers.HidingLayer(*object)) DrawObject(level, *object);
}

void Painter::DrawForm(const QPD_Form& form, const Matrix& matrix, const GraphicsState* around,
                       const Transparency& transparency) {
  // The matrix of the form applies first, then the one that leads to the canvas.
  const Matrix toCanvas = ReadMatrix(*form.Dict(), "Matrix") * matrix;
  cairo_save(cairo_);
  // A path left by an earlier object would otherwise become part of the clip.
  cairo_new_path(cairo_);
  AddPath(cairo_, PathAround(form.Dict()->GetRect("BBox")), toCanvas);
  cairo_clip(cairo_);
  DrawList(form, toCanvas, around, transparency);
  cairo_restore(cairo_);
}

// Takes the part of the box that lies inside the clip from the budget and tells whether anything
// is left. An image that shows 100 by 50 pixels costs 100 * 50 * 10 = 50000. What lies outside the
// clip costs nothing, but is still refused once the budget is used up.
bool Painter::Spend(const FloatRect& box, int costOfPixel) {
  double left = 0;
  double top = 0;
  double right = 0;
  double bottom = 0;
  cairo_clip_extents(cairo_, &left, &top, &right, &bottom);
  const double width = std::min<double>(box.right, right) - std::max<double>(box.left, left);
  // The two rectangles name their sides differently: `top` is the larger y in a FloatRect and the
  // smaller one in the clip extents of Cairo.
  const double height = std::min<double>(box.top, bottom) - std::max<double>(box.bottom, top);
  if (width > 0 && height > 0) left_->pixels -= width * height * costOfPixel;
  return left_->pixels > 0;
}

// A layer costs as much as the whole clip, whatever is drawn in it, so the box is made larger than
// any canvas.
bool Painter::SpendLayer() {
  constexpr float kFar = std::numeric_limits<float>::max();
  return Spend({-kFar, -kFar, kFar, kFar}, kCostOfLayer);
}

void Painter::DrawObject(Level& level, const QPD_PageObject& object) {
  // Comes first, since this method and the ones it calls read the transparency of the object from
  // Current().
  level.surroundings.Enter(object.state->frame.get());
  const PageObjectType type = object.Type();
  const bool isMixed = type == kPageObjectImage || type == kPageObjectShading;
  if (!Spend(level.matrix.Box(object.Box()), isMixed ? kCostOfLayer : 1)) return;
  // A copy, because what is inherited from around the list holds for this painting only; the same
  // content can be painted elsewhere with other surroundings.
  GraphicsState state = *object.state;
  if (level.around) state.InheritFrom(*level.around);
  const Transparency& transparency = level.surroundings.Current();
  // The last early return before the group is opened. From there on the group has to be closed, so
  // the methods below return only to this one.
  if (transparency.mask && !SpendLayer()) return;
  if (transparency.mask) cairo_push_group(cairo_);
  // Inside the group the parts are simply laid over each other. The blending meets the page once,
  // when the masked result is painted below.
  cairo_set_operator(cairo_, transparency.mask ? CAIRO_OPERATOR_OVER : transparency.blending);
  // Fill and Stroke keep the path, so the one of the previous object may still be there.
  cairo_new_path(cairo_);

  if (const auto* text = dynamic_cast<const TextObject*>(&object)) DrawText(level, *text, state);
  if (const auto* path = dynamic_cast<const PathObject*>(&object)) DrawPath(level, *path, state);
  if (const auto* image = dynamic_cast<const ImageObject*>(&object)) DrawImage(level, *image, state);
  if (const auto* shading = dynamic_cast<const ShadingObject*>(&object)) DrawShading(level, *shading);
  if (const auto* form = AsForm(&object)) DrawFormObject(level, *form, state);

  if (!transparency.mask) return;
  cairo_pop_group_to_source(cairo_);
  cairo_set_operator(cairo_, transparency.blending);
  // The mask has the size of the canvas and lies on it pixel by pixel, so it needs no offset.
  cairo_mask_surface(cairo_, transparency.mask.get(), 0, 0);
}

void Painter::DrawText(Level& level, const TextObject& text, const GraphicsState& state) {
  constexpr int kInvisible = 3;
  // Modes 4 to 7 paint like 0 to 3 and also clip, which is not done here. Mode 6 becomes 2, which
  // fills and strokes.
  const int mode = state.text.renderMode % 4;
  if (!state.text.font || mode == kInvisible) return;
  const Matrix matrix = Matrix::From(text.Matrix()) * level.matrix;
  if (state.text.font->Dict() && state.text.font->Dict()->IsName("Subtype", "Type3")) {
    for (const TextEntry& entry : text.Entries())
      if (!entry.IsKerning()) DrawGlyph(level, state, entry.code, PlaceOf(state.text, entry) * matrix);
    return;
  }
  AddText(cairo_, state.text, text.Entries(), matrix);
  cairo_set_fill_rule(cairo_, CAIRO_FILL_RULE_WINDING);
  if (mode != 1) Fill(level, state);
  if (mode != 0) Stroke(level, state);
}

void Painter::DrawPath(Level& level, const PathObject& path, const GraphicsState& state) {
  AddPath(cairo_, path.Outline(), state.UserMatrix() * level.matrix);
  cairo_set_fill_rule(cairo_, path.IsEvenOdd() ? CAIRO_FILL_RULE_EVEN_ODD : CAIRO_FILL_RULE_WINDING);
  // The line comes after the area, so that its inner half stays visible.
  if (path.IsFilled()) Fill(level, state);
  if (path.IsStroked()) Stroke(level, state);
}

void Painter::DrawImage(Level& level, const ImageObject& image, const GraphicsState& state) {
  const Matrix matrix = Matrix::From(image.Matrix()) * level.matrix;
  if (!IsUsable(matrix)) return;
  // The shared pointer keeps the image alive while it is painted, even if a pattern used as its
  // colour brings in other images that push it out of the kept ones.
  const std::shared_ptr<const PaintedImage> painted =
      level.list.Document()->Part<PaintedImages>().Get(*image.Image(), level.list.Resources(), ShownSize(matrix));
  if (!painted) return;
  const double alpha = level.surroundings.Current().fill;

  cairo_save(cairo_);
  AddPath(cairo_, PathAround({0, 0, 1, 1}), matrix);
  cairo_clip(cairo_);
  // Opacity is applied to the finished image in one step. The group is closed under the same
  // condition further down.
  if (alpha < 1) cairo_push_group(cairo_);
  if (painted->picture)
    cairo_set_source(cairo_, SourceOf(painted->picture, matrix).get());
  else
    SetSource(level, state.fill.get(), 1);
  if (painted->cover)
    cairo_mask(cairo_, SourceOf(painted->cover, matrix).get());
  else
    cairo_paint(cairo_);
  if (alpha < 1) {
    cairo_pop_group_to_source(cairo_);
    cairo_paint_with_alpha(cairo_, alpha);
  }
  cairo_restore(cairo_);
}

void Painter::DrawShading(Level& level, const ShadingObject& shading) {
  const Matrix matrix = shading.state->UserMatrix() * level.matrix;
  const Pattern source = ShadingSource(shading.Shading(), matrix, level.list.Resources());
  if (!source) return;
  cairo_set_source(cairo_, source.get());
  // Paints all that the clip leaves open, since a shading has no outline of its own.
  cairo_paint_with_alpha(cairo_, level.surroundings.Current().fill);
}

void Painter::DrawFormObject(Level& level, const FormObject& form, const GraphicsState& state) {
  if (!form.Seen()) return;
  const Matrix matrix = state.UserMatrix() * level.matrix;
  const Transparency& transparency = level.surroundings.Current();
  const bool isPlain = transparency.fill == 1 && transparency.blending == CAIRO_OPERATOR_OVER && !transparency.mask;
  // Without a group each part of the form meets the page by itself and takes over the opacity and
  // blending.
  if (isPlain || !form.Seen()->Dict()->GetDictionary("Group")) {
    // The parts of the form are painted without its mask, which lies over the whole form already.
    Transparency inner = transparency;
    inner.mask = nullptr;
    DrawForm(*form.Seen(), matrix, &state, inner);
    return;
  }
  if (!SpendLayer()) return;
  // As a group the form is drawn at full opacity and then painted once. Two overlapping black
  // parts at 0.5 thus stay at 0.5 where they overlap, while one after the other they would reach
  // 0.75.
  cairo_push_group(cairo_);
  DrawForm(*form.Seen(), matrix, &state, {});
  cairo_pop_group_to_source(cairo_);
  // Closing the group brings back the operator that DrawObject set, so the blending applies here.
  cairo_paint_with_alpha(cairo_, transparency.fill);
}

void Painter::DrawGlyph(Level& level, const GraphicsState& state, uint32_t code, const Matrix& matrix) {
  QPD_Dictionary* font = state.text.font->Dict();
  const QPD_Form* glyph = PaintedGlyph(level.list.Document(), font, code, level.list.Resources());
  if (!glyph || depth_ >= kDeepestPainting) return;
  // A glyph may show text in its own font. The count stops such a circle and also makes DrawList
  // charge the objects of the glyph.
  ++depth_;
  // The state of the text is passed as the surroundings, so that a glyph can inherit the colour of
  // the text.
  DrawList(*glyph, ReadMatrix(*font, "FontMatrix", {0.001, 0, 0, 0.001, 0, 0}) * matrix, &state,
           level.surroundings.Current());
  --depth_;
}

void Painter::Fill(Level& level, const GraphicsState& state) {
  // The path is kept for a Stroke that may follow. Nothing is painted when there is no source.
  if (SetSource(level, state.fill.get(), level.surroundings.Current().fill)) cairo_fill_preserve(cairo_);
}

void Painter::Stroke(Level& level, const GraphicsState& state) {
  const Matrix matrix = state.UserMatrix() * level.matrix;
  // The source is set before the matrix changes, because Cairo ties a pattern to the user space in
  // force at that moment.
  if (!IsUsable(matrix) || !SetSource(level, state.stroke.get(), level.surroundings.Current().stroke)) return;
  cairo_save(cairo_);
  // The pen has the form that the matrix gives it, but is never thinner than a pixel.
  const cairo_matrix_t pen = ToCairo(matrix);
  // The path is already fixed in canvas pixels, so the new matrix shapes only the pen and the
  // dashes.
  cairo_set_matrix(cairo_, &pen);
  // The length of one pixel in user space: a scale of 2 has a determinant of 4 and gives 0.5, so a
  // width of 0.1 is raised to 0.5.
  const double pixel = 1 / std::sqrt(std::abs(matrix.a * matrix.d - matrix.b * matrix.c));
  cairo_set_line_width(cairo_, std::max(state.lineWidth, pixel));
  // The numbers of PDF for caps and joins are those of Cairo. The limits keep the cast within the
  // values of the enum.
  cairo_set_line_cap(cairo_, static_cast<cairo_line_cap_t>(std::clamp(state.lineCap, 0, 2)));
  cairo_set_line_join(cairo_, static_cast<cairo_line_join_t>(std::clamp(state.lineJoin, 0, 2)));
  cairo_set_miter_limit(cairo_, state.miterLimit);
  const std::vector<double> lengths = state.dash ? state.dash->lengths : std::vector<double>();
  // Negative lengths or only zeros would put the Cairo context into an error state that ends all
  // drawing. Such lines, and those without lengths, are drawn solid.
  const bool isDashed = std::any_of(lengths.begin(), lengths.end(), [](double length) { return length > 0; }) &&
                        std::none_of(lengths.begin(), lengths.end(), [](double length) { return length < 0; });
  if (isDashed) cairo_set_dash(cairo_, lengths.data(), static_cast<int>(lengths.size()), state.dash->phase);
  cairo_stroke_preserve(cairo_);
  cairo_restore(cairo_);
}

bool Painter::SetSource(Level& level, const Color* color, double alpha) {
  QPD_Object* pattern = color ? color->pattern.value : nullptr;
  if (!pattern || !pattern->Dictionary()) {
    // The opacity replaces the upper byte of the colour: 0.5 becomes 128, or 0x80.
    SetColor(cairo_, (palette_.ColorOf(color) & 0xFFFFFF) | static_cast<uint32_t>(std::lround(alpha * 255)) << 24);
    return true;
  }
  // A pattern is placed by the matrix of the content and not by the user matrix of the object, so
  // it stays where it is when objects are moved or scaled.
  const Matrix matrix = ReadMatrix(*pattern->Dictionary(), "Matrix") * level.matrix;
  if (!IsUsable(matrix)) return false;
  QPD_Object* shading = pattern->Dictionary()->Value("Shading");
  const Pattern source = shading ? ShadingSource(shading->Dictionary(), matrix, level.list.Resources())
                                 : Tiles(level, pattern->Stream(), matrix, *color);
  if (source) cairo_set_source(cairo_, source.get());
  return source != nullptr;
}

Pattern Painter::Tiles(Level& level, QPD_Stream* stream, const Matrix& matrix, const Color& color) {
  constexpr int kUncolored = 2;
  const QPD_Form* tile = FormContent(level.list.Document(), stream, level.list.Resources());
  if (!tile || depth_ >= kDeepestPainting) return nullptr;
  const FloatRect box = tile->Dict()->GetRect("BBox");
  const double xStep = std::abs(tile->Dict()->GetNumber("XStep", box.right - box.left));
  const double yStep = std::abs(tile->Dict()->GetNumber("YStep", box.top - box.bottom));
  // Written so that an undefined step is refused too. Both steps are divisors below.
  if (!(xStep > 0) || !(yStep > 0)) return nullptr;
  // The cell gets a whole number of pixels, so that it repeats without seams. A step of 33.4
  // pixels is drawn 33 wide and stretched back by the matrix of the pattern.
  const double width = std::clamp(std::round(xStep * std::hypot(matrix.a, matrix.b)), 1.0, kLargestTile);
  const double height = std::clamp(std::round(yStep * std::hypot(matrix.c, matrix.d)), 1.0, kLargestTile);
  // Leads from the space of the pattern to the surface. With a left edge of 10, a step of 20 and a
  // width of 60, x = 10 lands on 0 and x = 30 on 60.
  const Matrix toTile{width / xStep, 0, 0, height / yStep, -box.left * width / xStep, -box.bottom * height / yStep};

  const Surface surface = NewSurface(static_cast<int>(width), static_cast<int>(height));
  const Canvas canvas(cairo_create(surface.get()));
  GraphicsState colored;
  if (tile->Dict()->GetInteger("PaintType") == kUncolored) {
    auto plain = std::make_shared<Color>(color);
    // Without the pattern, SetSource treats this as a plain colour. Otherwise the tile would be
    // painted with itself.
    plain->pattern = {};
    colored.fill = colored.stroke = plain;
    colored.set = GraphicsState::kFill | GraphicsState::kStroke;
  }
  Painter painter(canvas.get(), *this);
  // The neighbours are drawn too, since what reaches over a cell shows in the cells beside it.
  FloatRect shown;
  for (const QPD_PageObject* object : tile->Objects()) shown = Union(shown, object->Box());
  // The range of copies that reach into one cell. For content from 0 to 25 with a step of 10 it is
  // 0 to 3, so the copies 0, 1 and 2 are drawn, moved back by 0, 10 and 20. The limits keep the
  // casts within int.
  const auto cells = [](double from, double to, double step) {
    constexpr double kFarthest = 1e6;
    return std::pair(static_cast<int>(std::min(std::floor(from / step), kFarthest)),
                     static_cast<int>(std::clamp(std::ceil(to / step), 0.0, kFarthest)));
  };
  const auto [firstX, endX] =
      cells(std::max(shown.left - box.left, 0.f), std::min(shown.right, box.right) - box.left, xStep);
  const auto [firstY, endY] =
      cells(std::max(shown.bottom - box.bottom, 0.f), std::min(shown.top, box.top) - box.bottom, yStep);
  for (int x = firstX; x < std::min(endX, firstX + kMostOverlaps); ++x)
    for (int y = firstY; y < std::min(endY, firstY + kMostOverlaps); ++y)
      painter.DrawList(*tile, Matrix::Translation(-x * xStep, -y * yStep) * toTile, &colored, {});

  Pattern tiles(cairo_pattern_create_for_surface(surface.get()));
  // From the canvas back to the space of the pattern, then on to the pixels of the cell. Rotation
  // and skew enter only here; the cell itself is drawn upright.
  const cairo_matrix_t toSurface = ToCairo(matrix.Inverse() * toTile);
  cairo_pattern_set_matrix(tiles.get(), &toSurface);
  cairo_pattern_set_extend(tiles.get(), CAIRO_EXTEND_REPEAT);
  return tiles;
}

std::shared_ptr<cairo_surface_t> Painter::DrawMask(QPD_Document* document, QPD_Dictionary* mask, const Matrix& matrix) {
  const QPD_Form* form = FormContent(document, mask->GetStream("G"));
  if (!form || depth_ >= kDeepestPainting || !SpendLayer()) return nullptr;
  // This is the canvas itself even while a group is open, so the mask always has the full size
  // that DrawObject relies on.
  cairo_surface_t* target = cairo_get_target(cairo_);
  QS_Bitmap shown;
  if (!shown.Create(cairo_image_surface_get_width(target), cairo_image_surface_get_height(target), kArgb32))
    return nullptr;
  const Surface surface = NewSurface(shown.width, shown.height);
  const Canvas canvas(cairo_create(surface.get()));
  const bool isByLight = mask->IsName("S", "Luminosity");
  if (isByLight) {
    // Places that the form leaves unpainted count as black, which has no light and hides what the
    // mask covers.
    SetColor(canvas.get(), 0xFF000000);
    cairo_paint(canvas.get());
  }
  Painter(canvas.get(), *this).DrawForm(*form, matrix);
  // The alpha of the drawn form is the mask as it stands. The extra reference keeps the surface
  // alive when the local owner lets go of it.
  if (!isByLight) return {cairo_surface_reference(surface.get()), cairo_surface_destroy};
  CopyPixels(surface.get(), shown);
  return {ToSurface(WithAlpha(shown, shown)).release(), cairo_surface_destroy};
}

}  // namespace host
