/*
 * Checks the small value types by worked examples: rectangles, sizes, colours, regions, size
 * policies, pica measures and translation units. No dialog is needed. The memory sizes are checked
 * while compiling, the arithmetic and the rounding when the tests run.
 */
#include <gtest/gtest.h>

#include "platform/kivra/values/events.h"
#include "platform/kivra/values/kivra_utils.h"
#include "platform/kivra/values/region.h"
#include "platform/kivra/values/rgb_color.h"
#include "platform/kivra/values/size_policy.h"
#include "platform/kivra/values/ts_translation_unit.h"
#include "platform/windows/gdi.h"

namespace Kivra {
namespace {

// The plug-in and the library are built apart and hand these to each other.
static_assert(sizeof(Point) == 8 && sizeof(Size) == 8 && sizeof(Rect) == 16 && sizeof(RGBColor) == 4);
// A type that grows or shrinks stops the build here. Two fields of equal size that change places
// would pass unnoticed, so their order needs care too.
static_assert(sizeof(SizePolicy) == 4 && sizeof(PicaPoint) == 16 && sizeof(Region) == sizeof(void*));
static_assert(sizeof(Event) == 4 && sizeof(FocusEvent) == 4 && sizeof(ResizeEvent) == 20 && sizeof(MovingEvent) == 16);
static_assert(sizeof(MouseEvent) == 20 && sizeof(MouseWheelEvent) == 24 && sizeof(TimerEvent) == 8);

TEST(Rect, CombinesAndMeasures) {
  const Rect ten(0, 0, 10, 10);
  EXPECT_TRUE(ten.Contains({9, 5}));
  EXPECT_FALSE(ten.Contains({10, 5}));
  // The edges are added and halved towards zero: (-3 + 0) / 2 is -1. Left plus half the width
  // would give -3 + 1 = -2 instead.
  EXPECT_EQ(Rect(Point{-3, 0}, Point{0, 0}).CenterPoint(), (Point{-1, 0}));
  // Touching is not meeting.
  EXPECT_FALSE(ten.Intersects(Rect(10, 0, 5, 5)));
  EXPECT_TRUE(ten.Intersected(Rect(10, 0, 5, 5)).IsNull());
  EXPECT_EQ(ten.Intersected(Rect(5, -5, 20, 10)), Rect(5, 0, 5, 5));
  EXPECT_EQ(ten | Rect(20, 20, 1, 1), Rect(0, 0, 21, 21));
  // A rectangle without area adds nothing to a union, wherever it lies.
  EXPECT_EQ(ten | Rect(20, 20, 0, 1), ten);
  EXPECT_TRUE(Rect::Union(Rect(3, 3, 0, 0), Rect(4, 4, -1, 2)).IsNull());
  EXPECT_EQ(ten.OffsetRect(2, 3), Rect(2, 3, 10, 10));
  // The margins are left, top, right and bottom: the width becomes 10 + 1 + 3 = 14 and the height
  // 10 + 2 + 4 = 16.
  EXPECT_EQ(ten.MarginsAdded(1, 2, 3, 4), Rect(-1, -2, 14, 16));
  EXPECT_EQ(Rect(Point{5, 9}, Point{1, 2}).Normalize(), Rect(1, 2, 4, 7));
  EXPECT_EQ(ten, Rect(0, 0, 10, 10));
}

TEST(Size, ScalesHalvesAwayFromZero) {
  EXPECT_EQ(Size(3, 5) * 0.5, Size(2, 3));
  EXPECT_EQ(Size(3, -5) / 2.0, Size(2, -3));
  // Each side is taken by itself: inflating keeps the larger of the two values, deflating the
  // smaller.
  EXPECT_EQ(Size(10, 2).GetInflated(Size(4, 8)), Size(10, 8));
  EXPECT_EQ(Size(10, 2).GetDeflated(Size(4, 8)), Size(4, 2));
}

TEST(RGBColor, KeepsTransparencyInTheTopByte) {
  RGBColor color(10, 20, 30, 0);
  // The top byte holds 255 minus the alpha, so an alpha of 0 is stored as 0xFF. Below it come blue
  // 0x1E, green 0x14 and red 0x0A.
  EXPECT_EQ(color.GetPlatformColor(), 0xFF1E140Au);
  EXPECT_EQ(color.GetA(), 0);
  color.SetR(40);
  EXPECT_EQ(color.GetPlatformColor(), 0x1E1428u) << "a new component makes the color opaque";
  color.SetA(200);
  EXPECT_EQ(color.GetA(), 200);
  EXPECT_EQ(color.GetB(), 30);
}

TEST(Region, CombinesAreas) {
  const Region left(0, 0, 10, 10);
  const Region right(5, 0, 10, 10);
  EXPECT_EQ(left.Interselected(right), Region(5, 0, 5, 10));
  EXPECT_EQ(left.United(right), Region(0, 0, 15, 10));
  EXPECT_EQ(left.Substracted(right), Region(0, 0, 5, 10));
  EXPECT_EQ(left.Xored(right), Region(0, 0, 5, 10).United(Region(10, 0, 5, 10)));
  EXPECT_EQ(left, Region(0, 0, 10, 10));
  const Region ellipse(0, 0, 10, 10, RegionType::kEllipse);
  EXPECT_TRUE(PtInRegion(ellipse.PlatformRegion(), 5, 5));
  EXPECT_FALSE(PtInRegion(ellipse.PlatformRegion(), 0, 0));
  EXPECT_EQ(Region(Rect(0, 0, 1, 1), static_cast<RegionType>(2)).PlatformRegion(), nullptr);
}

TEST(SizePolicy, PacksItsParts) {
  SizePolicy policy(7, 0);
  EXPECT_EQ(policy.ExpandingDirections(), 1);
  policy.SetHorizontalStretch(300);
  policy.SetVerticalStretch(-5);
  policy.SetHeightForWidth(true);
  // Stretches are limited to 0 to 255 before they are packed. Keeping just the low byte of 300
  // would give 44.
  EXPECT_EQ(policy.GetHorizontalStretch(), 255);
  EXPECT_EQ(policy.GetVerticalStretch(), 0);
  EXPECT_EQ(policy.GetHorizontalPolicy(), 7u);
  EXPECT_TRUE(policy.HasHeightForWidth());
}

TEST(KivraUtils, TurnsPointsIntoPicas) {
  const PicaPoint measure = KivraUtils::DoubleToPica(-2.5);
  EXPECT_EQ(measure.whole, -2);
  // A pica has 12 points, and both parts carry the sign. On the way back, the sign of the whole
  // picas also counts for the points: {-1, 18} is -(1 + 1.5) = -2.5.
  EXPECT_EQ(measure.points, -6);
  EXPECT_EQ(KivraUtils::PicaToDouble({0, 18}), 1.5);
  EXPECT_EQ(KivraUtils::PicaToDouble({-1, 6}), -1.5);
  EXPECT_EQ(KivraUtils::PicaToDouble({-1, 18}), -2.5);
  EXPECT_EQ(KivraUtils::ConvertToPicaPoint({0, -18}).points, -18);
}

TEST(TSTranslationUnit, LeavesNothingBehindWhenMoved) {
  TSTranslationUnit unit(7);
  unit.SetMessages(u"Lumarch", {{1, {u"KEY", u"text"}}});
  const TSTranslationUnit copy = unit;
  const TSTranslationUnit moved = std::move(unit);
  // Reading the source after the move is intended: it must be empty, not merely valid.
  EXPECT_TRUE(unit.GetMessageMap().empty());
  EXPECT_EQ(moved.GetMessageMap().at(u"Lumarch").at(1).text, u"text");
  EXPECT_EQ(copy.GetMessageMap().size(), 1u);
  EXPECT_EQ(moved.GetLanguage(), 7u);
}

}  // namespace
}  // namespace Kivra
