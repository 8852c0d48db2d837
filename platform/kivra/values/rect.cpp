/*
 * Keeps a rectangle as four edges, not as a position and a size, and works out width, height,
 * centre and overlap from them when asked. The edges may be in any order: setters and constructors
 * store what they get, and a rectangle whose sides are reversed simply counts as empty.
 * Intersections and unions build on that test, so reversed input should go through Normalize
 * first.
 */
#include "platform/kivra/values/rect.h"

#include <algorithm>

namespace Kivra {
namespace {

// Adds in 64 bits, as the sum of two large coordinates may not fit in 32. The division drops the
// fraction towards zero: 0 and 3 give 1, -3 and 0 give -1.
int32_t Middle(int32_t first, int32_t second) { return static_cast<int32_t>((int64_t{first} + second) / 2); }

// Goes through the Point constructor because the one with four numbers takes a width and a height.
Rect FromEdges(int32_t left, int32_t top, int32_t right, int32_t bottom) {
  return Rect(Point{left, top}, Point{right, bottom});
}

}  // namespace

Rect::Rect() : left_(0), top_(0), right_(0), bottom_(0) {}
Rect::Rect(const RECT& rect) : left_(rect.left), top_(rect.top), right_(rect.right), bottom_(rect.bottom) {}
Rect::Rect(const POINT& topLeft, const POINT& bottomRight)
    : left_(topLeft.x), top_(topLeft.y), right_(bottomRight.x), bottom_(bottomRight.y) {}
Rect::Rect(const Point& topLeft, const Point& bottomRight)
    : left_(topLeft.x), top_(topLeft.y), right_(bottomRight.x), bottom_(bottomRight.y) {}
// The last two numbers are sizes: 10, 20, 30, 40 gives a right edge of 40 and a bottom edge of 60.
Rect::Rect(int32_t left, int32_t top, int32_t width, int32_t height)
    : left_(left), top_(top), right_(left + width), bottom_(top + height) {}

int32_t Rect::Left() const { return left_; }
int32_t Rect::Top() const { return top_; }
int32_t Rect::Right() const { return right_; }
int32_t Rect::Bottom() const { return bottom_; }
// Moves one edge only, so the width changes too. SetWidth measures from the current left edge, so
// set the left edge before the width.
void Rect::SetLeft(int32_t left) { left_ = left; }
void Rect::SetTop(int32_t top) { top_ = top; }
void Rect::SetRight(int32_t right) { right_ = right; }
void Rect::SetBottom(int32_t bottom) { bottom_ = bottom; }

int32_t Rect::Width() const { return right_ - left_; }
int32_t Rect::Height() const { return bottom_ - top_; }
void Rect::SetWidth(int32_t width) { right_ = left_ + width; }
void Rect::SetHeight(int32_t height) { bottom_ = top_ + height; }

// Stricter than IsEmpty: a rectangle at 5, 5 without width and height is empty, but not null.
bool Rect::IsNull() const { return *this == Rect(); }
void Rect::SetNull() { *this = Rect(); }
bool Rect::IsEmpty() const { return right_ <= left_ || bottom_ <= top_; }

// With edges 0 and 10, 9 is inside and 10 is not, so rectangles that share an edge share no point.
bool Rect::Contains(const Point& point) const {
  return left_ <= point.x && point.x < right_ && top_ <= point.y && point.y < bottom_;
}

Point Rect::CenterPoint() const { return {Middle(left_, right_), Middle(top_, bottom_)}; }
Size Rect::GetSize() const { return Size(Width(), Height()); }

void Rect::Inflate(int32_t dx, int32_t dy) { Inflate(dx, dy, dx, dy); }
// Left and top are negated to move outwards: edges 10, 10, 20, 20 inflated by 2 become 8, 8, 22,
// 22. Negative amounts shrink, and may make the sides cross.
void Rect::Inflate(int32_t left, int32_t top, int32_t right, int32_t bottom) { Adjust(-left, -top, right, bottom); }

Rect Rect::MarginsAdded(int32_t left, int32_t top, int32_t right, int32_t bottom) const {
  Rect larger = *this;
  larger.Inflate(left, top, right, bottom);
  return larger;
}

void Rect::Adjust(int32_t left, int32_t top, int32_t right, int32_t bottom) {
  left_ += left;
  top_ += top;
  right_ += right;
  bottom_ += bottom;
}

Rect Rect::OffsetRect(int32_t dx, int32_t dy) const {
  return FromEdges(left_ + dx, top_ + dy, right_ + dx, bottom_ + dy);
}

// Takes the inner edge on each side. Without an overlap these edges meet or cross, and the result
// is replaced by the null rectangle.
Rect Rect::Intersected(const Rect& other) const {
  const Rect common = FromEdges(std::max(left_, other.left_), std::max(top_, other.top_),
                                std::min(right_, other.right_), std::min(bottom_, other.bottom_));
  return common.IsEmpty() ? Rect() : common;
}

bool Rect::Intersects(const Rect& other) const { return !Intersected(other).IsEmpty(); }

// Empty rectangles are sorted out first, since their position would otherwise stretch the result.
Rect Rect::Union(const Rect& first, const Rect& second) {
  if (first.IsEmpty()) return second.IsEmpty() ? Rect() : second;
  if (second.IsEmpty()) return first;
  return FromEdges(std::min(first.left_, second.left_), std::min(first.top_, second.top_),
                   std::max(first.right_, second.right_), std::max(first.bottom_, second.bottom_));
}

Rect Rect::Union(const Rect& other) const { return Union(*this, other); }
Rect Rect::operator|(const Rect& other) const { return Union(*this, other); }

Rect Rect::Normalize(const Rect& rect) {
  return FromEdges(std::min(rect.left_, rect.right_), std::min(rect.top_, rect.bottom_),
                   std::max(rect.left_, rect.right_), std::max(rect.top_, rect.bottom_));
}

Rect Rect::Normalize() const { return Normalize(*this); }

bool Rect::operator==(const Rect& other) const {
  return left_ == other.left_ && top_ == other.top_ && right_ == other.right_ && bottom_ == other.bottom_;
}

bool Rect::operator!=(const Rect& other) const { return !(*this == other); }

RECT Rect::PlatformRect() const { return {left_, top_, right_, bottom_}; }

}  // namespace Kivra
