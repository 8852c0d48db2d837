// Matrices, rectangles and regions of rectangles.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// The point mapped by the matrix.
inline constexpr HostOperation<1, 3, FloatPoint(FloatMatrix matrix, FloatPoint point)> MatrixTransformPoint{
    {"MatrixTransformPoint"}};

/// The bounding box of the rectangle mapped by the matrix. In device space, where y runs downwards, its `bottom` is the
/// upper edge.
inline constexpr HostOperation<1, 4, FloatRect(FloatMatrix matrix, FloatRect rect)> MatrixTransformRect{
    {"MatrixTransformRect"}};

/// The matrix that maps by `first` and then by `second`. For a form inside a form, the inner one's comes first.
inline constexpr HostOperation<1, 5, FloatMatrix(FloatMatrix first, FloatMatrix second)> MatrixConcat{{"MatrixConcat"}};

/// The length of a distance along the x axis after the matrix.
inline constexpr HostOperation<1, 901, float(FloatMatrix matrix, float distance)> MatrixTransformDistance{
    {"MatrixTransformDistance"}};

// Rectangles in page space. An operation on a pointer changes the rectangle itself.

/// Non-zero for a rectangle without area: the left side is not left of the right one, or the bottom not below the top.
inline constexpr HostOperation<266, 0, int(FloatRect rect)> FloatRectIsEmpty{{"FloatRectIsEmpty"}};

/// Orders the sides: left before right, bottom below top.
inline constexpr HostOperation<266, 1, void(FloatRect* rect)> FloatRectNormalize{{"FloatRectNormalize"}};

/// Non-zero when all four sides are equal.
inline constexpr HostOperation<266, 2, int(FloatRect a, FloatRect b)> FloatRectEquals{{"FloatRectEquals"}};

/// Non-zero when the inner rectangle lies in the outer one, edges included, whatever the order of their sides.
inline constexpr HostOperation<266, 5, int(FloatRect outer, FloatRect inner)> FloatRectContains{{"FloatRectContains"}};

/// Non-zero when the point lies in the rectangle or on an edge, whatever the order of the sides. So it can also be used
/// in device space.
inline constexpr HostOperation<266, 6, int(FloatRect rect, float x, float y)> FloatRectContainsPoint{
    {"FloatRectContainsPoint"}};

/// Cuts the rectangle down to the part that both share; all zero when they do not meet.
inline constexpr HostOperation<266, 8, void(FloatRect* rect, FloatRect other)> FloatRectIntersect{
    {"FloatRectIntersect"}};

/// The smallest rectangle around both. One without width and height counts for nothing.
inline constexpr HostOperation<266, 9, FloatRect(FloatRect a, FloatRect b)> FloatRectUnion{{"FloatRectUnion"}};

/// The width: the right side less the left one.
inline constexpr HostOperation<266, 16, float(FloatRect rect)> FloatRectWidth{{"FloatRectWidth"}};

/// The height: the top less the bottom.
inline constexpr HostOperation<266, 17, float(FloatRect rect)> FloatRectHeight{{"FloatRectHeight"}};

/// The rectangle grown by `x` on the left and the right and by `y` at the top and the bottom.
inline constexpr HostOperation<266, 18, FloatRect(FloatRect rect, float x, float y)> FloatRectInflate{
    {"FloatRectInflate"}};

/// Shrinks the rectangle by `x` on the left and the right and by `y` at the top and the bottom.
inline constexpr HostOperation<266, 21, void(FloatRect* rect, float x, float y)> FloatRectDeflate{{"FloatRectDeflate"}};

// Regions: lists of rectangles, which stay as they were added.

/// A new empty region; release with RectRegionDestroy.
inline constexpr HostOperation<11, 0, QS_RectRegion*()> RectRegionNew{{"RectRegionNew"}};

/// Frees the region.
inline constexpr HostOperation<11, 1, void(QS_RectRegion* region)> RectRegionDestroy{{"RectRegionDestroy"}};

/// The number of rectangles.
inline constexpr HostOperation<11, 2, int(QS_RectRegion* region)> RectRegionGetRectCount{{"RectRegionGetRectCount"}};

/// Adds a rectangle.
inline constexpr HostOperation<11, 9, void(QS_RectRegion* region, FloatRect rect)> RectRegionAddRect{
    {"RectRegionAddRect"}};
