// Matrices, rectangles and regions of rectangles in page space.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// The point mapped by the matrix.
inline constexpr HostOperation<1, 3, FloatPoint(FloatMatrix matrix, FloatPoint point)> MatrixTransformPoint{
    {"MatrixTransformPoint"}};

/// Bounding box of the mapped rectangle; with a page view's matrix page space becomes device space and the four
/// fields in order are x0, y0, x1, y1 (left, top, right, bottom after truncation).
inline constexpr HostOperation<1, 4, FloatRect(FloatMatrix m, FloatRect r)> MatrixTransformRect{
    {"MatrixTransformRect"}};

/// Product that applies first, then second (inner form matrix first, enclosing matrix second).
inline constexpr HostOperation<1, 5, FloatMatrix(FloatMatrix first, FloatMatrix second)> MatrixConcat{{"MatrixConcat"}};

/// 1 0 0 1 0 0.
inline constexpr HostOperation<1, 900, void(FloatMatrix* matrix)> MatrixSetIdentity{{"MatrixSetIdentity"}};

/// A length along the text direction after the matrix.
inline constexpr HostOperation<1, 901, float(FloatMatrix matrix, float distance)> MatrixTransformDistance{
    {"MatrixTransformDistance"}};

/// Non-zero when the rectangle has no area (left >= right or bottom >= top).
inline constexpr HostOperation<266, 0, int(FloatRect r)> FloatRectIsEmpty{{"FloatRectIsEmpty"}};

/// Orders left <= right and bottom <= top in place.
inline constexpr HostOperation<266, 1, void(FloatRect* rect)> FloatRectNormalize{{"FloatRectNormalize"}};

/// Non-zero when all four values are equal.
inline constexpr HostOperation<266, 2, int(FloatRect a, FloatRect b)> FloatRectEquals{{"FloatRectEquals"}};

/// Non-zero when inner lies wholly in outer, edges included.
inline constexpr HostOperation<266, 5, int(FloatRect outer, FloatRect inner)> FloatRectContains{{"FloatRectContains"}};

/// Non-zero when the point lies inside or on an edge; the tools also pass device boxes whose bottom is the larger
/// y, so order the sides first.
inline constexpr HostOperation<266, 6, int(FloatRect r, float x, float y)> FloatRectContainsPoint{
    {"FloatRectContainsPoint"}};

/// Replaces rect by the common part, sides ordered first; no overlap gives the all-zero rectangle (left and
/// bottom 0 are relied on).
inline constexpr HostOperation<266, 8, void(FloatRect* rect, FloatRect other)> FloatRectIntersect{
    {"FloatRectIntersect"}};

/// The smallest rectangle that holds both; one without width and height counts for nothing.
inline constexpr HostOperation<266, 9, FloatRect(FloatRect a, FloatRect b)> FloatRectUnion{{"FloatRectUnion"}};

/// Right - left.
inline constexpr HostOperation<266, 16, float(FloatRect r)> FloatRectWidth{{"FloatRectWidth"}};

/// Top less bottom.
inline constexpr HostOperation<266, 17, float(FloatRect r)> FloatRectHeight{{"FloatRectHeight"}};

/// The rectangle widened by dx left and right and by dy at top and bottom.
inline constexpr HostOperation<266, 18, FloatRect(FloatRect r, float dx, float dy)> FloatRectInflate{
    {"FloatRectInflate"}};

/// Shrinks by x left and right and by y at top and bottom.
inline constexpr HostOperation<266, 21, void(FloatRect* rect, float x, float y)> FloatRectDeflate{{"FloatRectDeflate"}};

/// Empty rectangle at the point.
inline constexpr HostOperation<266, 900, void(FloatRect* rect, float x, float y)> FloatRectInitPoint{
    {"FloatRectInitPoint"}};

/// New empty region of float rectangles, owned, release with RectRegionDestroy.
inline constexpr HostOperation<11, 0, QS_RectRegion*()> RectRegionNew{{"RectRegionNew"}};

/// Releases the region.
inline constexpr HostOperation<11, 1, void(QS_RectRegion* r)> RectRegionDestroy{{"RectRegionDestroy"}};

/// Number of rectangles as added; they are counted, not merged (above 1 means several cells selected).
inline constexpr HostOperation<11, 2, int(QS_RectRegion* region)> RectRegionGetRectCount{{"RectRegionGetRectCount"}};

/// Rectangle at the index, in the order added.
inline constexpr HostOperation<11, 6, FloatRect(QS_RectRegion* region, int index)> RectRegionGetRect{
    {"RectRegionGetRect"}};

/// Adds a page-space rectangle to the region.
inline constexpr HostOperation<11, 9, void(QS_RectRegion* r, FloatRect rect)> RectRegionAddRect{{"RectRegionAddRect"}};

/// Appends all rectangles of other to region; other is unchanged.
inline constexpr HostOperation<11, 10, void(QS_RectRegion* region, QS_RectRegion* other)> RectRegionUnion{
    {"RectRegionUnion"}};
