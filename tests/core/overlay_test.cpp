// What the provider draws over a page: the right colours at the right places.

#include <gtest/gtest.h>

#include "common/drawing/page_views.h"
#include "core/application.h"
#include "core/provider.h"
#include "platform/interface/drawing.h"
#include "platform/kivra/values/kivra_utils.h"
#include "platform/windows/desktop.h"
#include "platform/windows/gdi.h"
#include "tests/support/blank_pages.h"
#include "tests/support/editor.h"
#include "ui/order/reading_order_tool_handler.h"

namespace {

using namespace accessibility_plugin;
using namespace lumarch;

constexpr FloatRect kPlace = {50, 100, 150, 200};
constexpr uint32_t kWhite = 0xFFFFFF;

/// A white sheet as large as the page on the screen, which the provider draws on.
class Overlay : public testing::Test {
 protected:
  Overlay() {
    document_ = editor_.Open(folder_.Write("a.pdf", test::Pages(1)));
    document_->View().SetScale(2);
    document_->View().SetRotation(90);
    pageView_ = document_->View().PageView(0);
    place_ = ToDeviceRect(pageView_, kPlace);
    sheet_ = CreateCompatibleBitmap(dc_, kSize, kSize);
    former_ = SelectObject(dc_, sheet_);
    device_ = DCRenderDeviceNew(dc_);
    provider_.SetDrawingTarget(dc_, device_);
    ReadingOrderSettings settings;
    settings.CellsColor = RGB(0, 255, 0);
    settings.ContentColor = RGB(0, 0, 255);
    settings.TableFigureColor = RGB(255, 0, 0);
    theApp.GetReadingOrderTool()->SetSettings(settings);
    Wipe();
  }
  ~Overlay() override {
    provider_.SetDrawingTarget(nullptr, nullptr);
    RenderDeviceDestroy(device_);
    SelectObject(dc_, former_);
    DeleteObject(sheet_);
    DeleteDC(dc_);
  }

  void Wipe() {
    const RECT all = {0, 0, kSize, kSize};
    FillRect(dc_, &all, GetStockObject(WHITE_BRUSH));
  }
  uint32_t At(int x, int y) const { return windows::PixelAt(dc_, x, y); }
  uint32_t Middle() const { return At((place_.left + place_.right) / 2, (place_.top + place_.bottom) / 2); }

  /// How wide the black box of a table's label is.
  int TableLabelWidth(size_t length) {
    Wipe();
    provider_.DrawLabeledRects(document_->Pdf(), 0, kOverlayTableLabels, {{std::u16string(length, u'x'), kPlace, 0}});
    const int x = place_.left + 25, y = place_.top + 5;
    int width = 0;
    while (At(x + width, y) == 0) ++width;
    return width;
  }

  static constexpr int kSize = 700;
  test::TemporaryFolder folder_;
  test::Editor editor_;
  CAccessibilityProvider& provider_ = *theApp.GetProvider();
  QN_Document* document_;
  QN_PageView* pageView_;
  RECT place_;
  HDC dc_ = CreateCompatibleDC(nullptr);
  HBITMAP sheet_;
  HGDIOBJ former_;
  QPD_RenderDevice* device_;
};

constexpr struct {
  int kind;
  uint32_t edge;
  uint32_t middle;
} kShapes[] = {
    {kOverlayContent, 0x000000, 0xD5D5FF},
    {kOverlayTableBorders, 0xFF0000, kWhite},
    {kOverlaySelectedCells, 0x99C1DA, kWhite},
    {kOverlayHeaderCells, 0xFFCDCD, 0xFFCDCD},
    {kOverlayDataCells, 0xCDCDCD, 0xCDCDCD},
    {kOverlaySpanningHeaderCells, 0xFFCDCD, 0xFFCDCD},
    {kOverlaySpanningDataCells, 0xCDCDCD, 0xCDCDCD},
    {kOverlayHeaderCellsWithoutHeaders, 0xFFCDE6, 0xFFCDE6},
    {kOverlayDataCellsWithoutHeaders, 0xFFCDE6, 0xFFCDE6},
    {kOverlayCells, 0xD7FFD7, 0xCDFFCD},
    {kOverlayFigureLabels, kWhite, kWhite},  // no shape
};

void ExpectColor(uint32_t color, uint32_t expected) {
  for (int shift = 0; shift < 24; shift += 8) {
    EXPECT_NEAR(int(color >> shift & 0xFF), int(expected >> shift & 0xFF), 1) << std::hex << color << " " << expected;
  }
}

TEST_F(Overlay, ShapesHaveTheColorsOfTheirKind) {
  for (const auto& shape : kShapes) {
    SCOPED_TRACE(shape.kind);
    Wipe();
    // The second one has no area and does no harm.
    provider_.DrawShapes(document_->Pdf(), 0, shape.kind, {{kPlace, 0}, {{10, 10, 10, 10}, 1}});
    ExpectColor(At(place_.left, (place_.top + place_.bottom) / 2), shape.edge);
    ExpectColor(Middle(), shape.middle);
    ExpectColor(At(place_.left - 4, place_.top + 10), kWhite);
    ExpectColor(At(place_.right + 4, place_.bottom - 10), kWhite);
  }
}

TEST_F(Overlay, LinesGoFromPointToPoint) {
  provider_.DrawLines(document_->Pdf(), 0, kOverlayTableAndFigureLines,
                      {{kPlace.left, kPlace.bottom, kPlace.right, kPlace.top}});
  ExpectColor(Middle(), 0xFF0000);
  ExpectColor(At(place_.left + 10, place_.bottom - 40), kWhite);
}

TEST_F(Overlay, LabelsStandInsideTheirPlace) {
  KivraUtils::SetScaleFactor(1.5);
  provider_.DrawLabeledRects(document_->Pdf(), 0, kOverlayFigureLabels, {{u"", kPlace, 0}});
  KivraUtils::SetScaleFactor(1);
  const int x = place_.left + 37, y = place_.top + 7;
  EXPECT_EQ(At(x, y), 0x000000u);
  EXPECT_EQ(At(x - 1, y), kWhite);
  EXPECT_EQ(At(x, y - 1), kWhite);
}

TEST_F(Overlay, LongSummariesOfTablesAreCut) {
  const int longest = TableLabelWidth(30);
  const int cut = TableLabelWidth(31);
  EXPECT_GT(TableLabelWidth(29), TableLabelWidth(0));
  EXPECT_GT(cut, longest);
  EXPECT_EQ(TableLabelWidth(60), cut);
}

TEST_F(Overlay, CellTypesAreLabelledOnlyWhenTheUserWantsThem) {
  provider_.DrawLabeledRects(document_->Pdf(), 0, kOverlayCellTypeLabels, {{u"TH", kPlace, 0}});
  EXPECT_EQ(At(place_.left + 5, place_.top + 5), kWhite);
}

}  // namespace
