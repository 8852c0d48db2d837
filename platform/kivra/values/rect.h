// A rectangle in device pixels, y downwards. Right and bottom lie outside.
#pragma once

#include "platform/kivra/values/api.h"
#include "platform/kivra/values/point.h"
#include "platform/kivra/values/size.h"
#include "platform/windows/types.h"

namespace Kivra {

class KIVRA_API Rect {
 public:
  Rect();
  explicit Rect(const RECT& rect);
  Rect(const POINT& topLeft, const POINT& bottomRight);
  Rect(const Point& topLeft, const Point& bottomRight);
  Rect(int32_t left, int32_t top, int32_t width, int32_t height);

  int32_t Left() const;
  int32_t Top() const;
  int32_t Right() const;
  int32_t Bottom() const;
  void SetLeft(int32_t left);
  void SetTop(int32_t top);
  void SetRight(int32_t right);
  void SetBottom(int32_t bottom);

  int32_t Width() const;
  int32_t Height() const;
  // These change the size. The left and the upper side stay.
  void SetWidth(int32_t width);
  void SetHeight(int32_t height);

  /// True when all four coordinates are zero.
  bool IsNull() const;
  void SetNull();
  /// True when the rectangle holds no pixel.
  bool IsEmpty() const;

  bool Contains(const Point& point) const;
  Point CenterPoint() const;
  Size GetSize() const;

  // Moves each side outwards.
  void Inflate(int32_t dx, int32_t dy);
  void Inflate(int32_t left, int32_t top, int32_t right, int32_t bottom);
  Rect MarginsAdded(int32_t left, int32_t top, int32_t right, int32_t bottom) const;
  /// Adds to the four coordinates.
  void Adjust(int32_t left, int32_t top, int32_t right, int32_t bottom);
  /// A copy of the rectangle that is moved; this one stays.
  Rect OffsetRect(int32_t dx, int32_t dy) const;

  /// The part that both rectangles share; all zero when there is none.
  Rect Intersected(const Rect& other) const;
  bool Intersects(const Rect& other) const;

  /// The smallest rectangle that holds both. An empty one is ignored.
  static Rect Union(const Rect& first, const Rect& second);
  Rect Union(const Rect& other) const;
  Rect operator|(const Rect& other) const;

  /// The same rectangle with its sides in the right order: left before right, and top before bottom.
  static Rect Normalize(const Rect& rect);
  Rect Normalize() const;

  bool operator==(const Rect& other) const;
  bool operator!=(const Rect& other) const;

  RECT PlatformRect() const;

 private:
  int32_t left_;
  int32_t top_;
  int32_t right_;
  int32_t bottom_;
};

}  // namespace Kivra
