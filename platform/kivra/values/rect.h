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
  // The left and the top edge stay.
  void SetWidth(int32_t width);
  void SetHeight(int32_t height);

  /// All four coordinates are zero.
  bool IsNull() const;
  void SetNull();
  /// Holds no pixel.
  bool IsEmpty() const;

  bool Contains(const Point& point) const;
  Point CenterPoint() const;
  Size GetSize() const;

  // Each edge outwards.
  void Inflate(int32_t dx, int32_t dy);
  void Inflate(int32_t left, int32_t top, int32_t right, int32_t bottom);
  Rect MarginsAdded(int32_t left, int32_t top, int32_t right, int32_t bottom) const;
  /// Adds to the four coordinates.
  void Adjust(int32_t left, int32_t top, int32_t right, int32_t bottom);
  /// The rectangle moved; this one stays.
  Rect OffsetRect(int32_t dx, int32_t dy) const;

  /// All zero when nothing is common to both.
  Rect Intersected(const Rect& other) const;
  bool Intersects(const Rect& other) const;

  /// The smallest rectangle that holds both; an empty one counts for nothing.
  static Rect Union(const Rect& first, const Rect& second);
  Rect Union(const Rect& other) const;
  Rect operator|(const Rect& other) const;

  /// With left and right, top and bottom in their right order.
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
