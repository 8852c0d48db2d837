// Paints the content of pages and forms on a Cairo canvas.
#pragma once

#include "platform/host/content/form.h"
#include "platform/host/drawing/paint.h"
#include "platform/host/drawing/surroundings.h"

namespace host {

class FormObject;
class ImageObject;
class PathObject;
class ShadingObject;
class TextObject;

class Painter {
 public:
  explicit Painter(cairo_t* cairo) : cairo_(cairo), left_(std::make_shared<Effort>()) {}

  /// Paints the content of a page; the matrix leads from its space to the canvas.
  void DrawPage(const QPD_PageObjectHolder& page, const Matrix& matrix) { DrawList(page, matrix, nullptr, {}); }
  /// Paints a form inside its "BBox"; the matrix leads from the space that its own "Matrix" leads to.
  void DrawForm(const QPD_Form& form, const Matrix& matrix) { DrawForm(form, matrix, nullptr, {}); }

 private:
  /// The content that is being painted.
  struct Level {
    const QPD_PageObjectHolder& list;
    Matrix matrix;
    /// The state of the form object that shows the content; null for the outermost one.
    const GraphicsState* around;
    Surroundings surroundings;
  };

  /// Makes a painter for a content with which the outer one paints: a pattern or a mask.
  Painter(cairo_t* cairo, const Painter& outer) : cairo_(cairo), depth_(outer.depth_ + 1), left_(outer.left_) {}

  void DrawList(const QPD_PageObjectHolder& list, const Matrix& matrix, const GraphicsState* around,
                const Transparency& transparency);
  void DrawForm(const QPD_Form& form, const Matrix& matrix, const GraphicsState* around,
                const Transparency& transparency);
  void DrawObject(Level& level, const QPD_PageObject& object);
  void DrawText(Level& level, const TextObject& text, const GraphicsState& state);
  void DrawPath(Level& level, const PathObject& path, const GraphicsState& state);
  void DrawImage(Level& level, const ImageObject& image, const GraphicsState& state);
  void DrawShading(Level& level, const ShadingObject& shading);
  void DrawFormObject(Level& level, const FormObject& form, const GraphicsState& state);
  /// Draws a character whose glyph is a content of its own.
  void DrawGlyph(Level& level, const GraphicsState& state, uint32_t code, const Matrix& matrix);

  // These paint the path of the canvas and keep it.
  void Fill(Level& level, const GraphicsState& state);
  void Stroke(Level& level, const GraphicsState& state);
  /// Makes a colour or a pattern the source. False for a pattern that cannot be drawn.
  bool SetSource(Level& level, const Color* color, double alpha);
  /// Makes a source of one cell of a tiling pattern, repeated.
  Pattern Tiles(Level& level, QPD_Stream* tile, const Matrix& matrix, const Color& color);

  std::shared_ptr<cairo_surface_t> DrawMask(QPD_Document* document, QPD_Dictionary* mask, const Matrix& matrix);

  /// Takes the pixels in the box and inside the clip off those that may still be painted. False when they are used up.
  bool Spend(const FloatRect& box, int costOfPixel);
  /// Takes off all pixels inside the clip, since a new layer covers them.
  bool SpendLayer();

  /// What may still be painted. Patterns, masks and glyphs paint with each other, so that few objects can multiply
  /// without end, and a short content can cover the page ten thousand times. What exceeds this is left out.
  struct Effort {
    int64_t objects = 1'000'000;
    double pixels = 5e9;
  };

  cairo_t* cairo_;
  /// The number of patterns, masks and glyphs that are being painted inside one another.
  int depth_ = 0;
  /// What may still be painted, shared with all painters inside and outside.
  std::shared_ptr<Effort> left_;
  Palette palette_;
};

}  // namespace host
