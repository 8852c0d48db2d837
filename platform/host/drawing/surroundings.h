// The clips and external graphics states in force on a canvas while the objects of one list are painted.
//
// Neighbouring objects mostly share their surroundings, so only what differs from the last object is changed.
#pragma once

#include <cairo.h>

#include <functional>
#include <memory>
#include <vector>

#include "platform/host/content/frame.h"

namespace host {

/// The transparency that external graphics states set.
struct Transparency {
  double fill = 1;
  double stroke = 1;
  cairo_operator_t blending = CAIRO_OPERATOR_OVER;
  /// The mask through which painting shows, in the size of the canvas; null without one.
  std::shared_ptr<cairo_surface_t> mask;
};

class Surroundings {
 public:
  /// Draws the soft mask of an external state; the matrix leads from its space to the canvas.
  using MaskPainter = std::function<std::shared_ptr<cairo_surface_t>(QPD_Dictionary* mask, const Matrix& matrix)>;

  /// `matrix` leads from the space of the list to the canvas.
  Surroundings(cairo_t* cairo, const Matrix& matrix, Transparency transparency, MaskPainter paintMask)
      : cairo_(cairo), matrix_(matrix), outer_(std::move(transparency)), paintMask_(std::move(paintMask)) {}
  /// Leaves the canvas as it was.
  ~Surroundings();
  Surroundings(const Surroundings&) = delete;
  Surroundings& operator=(const Surroundings&) = delete;

  /// Brings the surroundings of an object into force.
  void Enter(const Frame* frame);
  const Transparency& Current() const { return entered_.empty() ? outer_ : entered_.back().transparency; }

 private:
  struct Entered {
    const Frame* frame;
    Transparency transparency;
  };

  void Leave();
  void Clip(const Frame& frame);
  void Apply(const Frame& frame, Transparency* transparency) const;

  cairo_t* cairo_;
  Matrix matrix_;
  Transparency outer_;
  MaskPainter paintMask_;
  std::vector<Entered> entered_;
};

}  // namespace host
