// What the provider draws over a page for the engine.
#include <algorithm>

#include "common/document_access.h"
#include "common/drawing/gdi_scope.h"
#include "common/drawing/overlay_shapes.h"
#include "common/drawing/page_views.h"
#include "common/drawing/rect_path.h"
#include "common/translation.h"
#include "core/application.h"
#include "core/overlay_labels.h"
#include "core/provider.h"
#include "platform/interface/color.h"
#include "platform/interface/drawing.h"
#include "platform/interface/holders.h"
#include "platform/interface/view.h"
#include "platform/kivra/values/kivra_utils.h"
#include "ui/order/item_boxes.h"
#include "ui/order/reading_order_tool_handler.h"
#include "ui/table/table_render_options.h"

namespace accessibility_plugin {

namespace {

using namespace lumarch;

// Out of 255, so a film covers about a fifth and the page still shows through it.
constexpr int kFilmAlpha = 50;
constexpr int kOpaque = 255;

// Asked for at each draw instead of being kept, so the next draw uses the colours set by then.
const ReadingOrderSettings& GetOrderSettings() { return theApp.GetReadingOrderTool()->GetSettings(); }

// Keeps the order and any repeated rectangles. The path drawing needs no keys, unlike DrawContent,
// which files its boxes under them.
std::vector<FloatRect> WithoutKeys(const std::list<OverlayRect>& rects) {
  std::vector<FloatRect> plain;
  for (const OverlayRect& one : rects) plain.push_back(one.rect);
  return plain;
}

void DrawCellShapes(HDC deviceContext, QN_PageView* pageView, const std::list<OverlayRect>& rects) {
  // A device of its own over the context, given back by the holder when the function ends. The
  // table overlays use the provider's device instead.
  HostHolder<RenderDeviceDestroy> device(DCRenderDeviceNew(deviceContext));
  DrawRectPath(device, pageView, WithoutKeys(rects),
               {.fill = ColorUtilWithAlpha(kFilmAlpha, GetOrderSettings().CellsColor),
                .stroke = ColorUtilArgb(kFilmAlpha, 255, 255, 255)});
}

/// Returns the colour with that opacity. No colour gives 0, which draws nothing.
uint32_t ToColor(const std::u16string& text, int alpha) {
  // Tests whether there is a colour, not its value, so a parsed black of 0 still counts as one.
  const std::optional<uint32_t> color = ParseTableColor(text);
  return color ? ColorUtilWithAlpha(alpha, *color) : 0;
}

// Borders and selected cells get an opaque outline without fill, the other kinds a film without
// outline. The options are loaded anew on each call, so a changed colour shows at the next draw.
PathStyle GetTableStyle(int overlayKind) {
  const auto options = LoadTableRenderOptions();
  const auto outline = [](const std::u16string& color, float lineWidth) {
    return PathStyle{.stroke = ToColor(color, kOpaque), .lineWidth = lineWidth};
  };
  const auto film = [](const std::u16string& color) { return PathStyle{.fill = ToColor(color, kFilmAlpha)}; };
  switch (overlayKind) {
    case kOverlayTableBorders:
      return outline(options->BorderColor, 1);
    case kOverlaySelectedCells:
      return outline(options->SelColor, 1.5f);
    case kOverlaySpanningHeaderCells:
      // With the option off, a spanning cell takes the plain header colour and so looks like any
      // other header cell. The three cases below fall back in the same way, each to the colour of
      // its own cell type.
      return film(options->ShowMultipleSpan ? options->MultipleColor : options->HeaderColor);
    case kOverlaySpanningDataCells:
      return film(options->ShowMultipleSpan ? options->MultipleColor : options->DataColor);
    case kOverlayHeaderCellsWithoutHeaders:
      return film(options->ShowMissHeader ? options->MissHeaderColor : options->HeaderColor);
    case kOverlayDataCellsWithoutHeaders:
      return film(options->ShowMissHeader ? options->MissHeaderColor : options->DataColor);
    case kOverlayHeaderCells:
      return film(options->HeaderColor);
    // Any kind without a case above gets the data cell film, so a new table kind needs its own
    // case to look different.
    default:
      return film(options->DataColor);
  }
}

void DrawContent(HDC deviceContext, QN_PageView* pageView, const std::list<OverlayRect>& rects) {
  std::vector<RECT> deviceRects;
  // Filled along with the vector. When two rectangles share a key, both are drawn, but only the
  // later box is kept under that key.
  ItemBoxes boxes;
  for (const OverlayRect& one : rects) {
    deviceRects.push_back(ToDeviceRect(pageView, one.rect));
    boxes[one.key] = deviceRects.back();
  }
  // Replaces the boxes of the previous draw as a whole, so keys that are gone from the page do not
  // linger.
  PageBoxes::Of(pageView).shapes = std::move(boxes);
  DrawTranslucentRect(deviceContext, deviceRects, GetOrderSettings().ContentColor, RGB(0, 0, 0));
}

// A figure without alternate text says so in its label: the translated figure word, " - ", then
// either the text or the notice.
std::u16string GetFigureText(const std::u16string& alternateText) {
  return Translate(u"IDS_STR_DRAW_FIGURE") + u" - " +
         (alternateText.empty() ? Translate(u"IDS_STR_FIGURE_NO_ALTERNATE_TEXT") : alternateText);
}

std::u16string GetTableText(const std::u16string& summary) {
  constexpr size_t kLongest = 30;
  const std::u16string table = Translate(u"IDS_STR_DRAW_TABLE");
  if (summary.empty()) return table;
  // A summary of 30 characters stays whole. One of 31 is cut to its first 30 and gets three dots,
  // which makes 33 after the dash.
  return table + u" - " + (summary.size() > kLongest ? summary.substr(0, kLongest) + u"..." : summary);
}

/// The label's text and place, a little inside its rectangle.
OverlayText PlaceLabel(QN_PageView* pageView, int overlayKind, const OverlayLabel& label) {
  // Figure and table labels are the titles: they stand further in from the left and have colours
  // of their own in GetLabelColors.
  const bool isTitle = overlayKind == kOverlayFigureLabels || overlayKind == kOverlayTableLabels;
  const double scale = KivraUtils::GetScaleFactor();
  const RECT rect = ToDeviceRect(pageView, label.rect);
  OverlayText placed;
  placed.text = overlayKind == kOverlayFigureLabels  ? GetFigureText(label.text)
                : overlayKind == kOverlayTableLabels ? GetTableText(label.text)
                                                     : label.text;
  // The offsets grow with the display scale and are cut to whole pixels. At a scale of 1.5 a title
  // moves 37 right (37.5 cut) and 7 down (7.5 cut), any other label 7 and 7.
  placed.position = {rect.left + static_cast<int>((isTitle ? 25 : 5) * scale), rect.top + static_cast<int>(5 * scale)};
  return placed;
}

LabelColors GetLabelColors(int overlayKind) {
  // The empty braces leave the choice to the defaults of LabelColors. Only the two title kinds get
  // white text on black.
  if (overlayKind != kOverlayFigureLabels && overlayKind != kOverlayTableLabels) return {};
  return {.text = RGB(255, 255, 255), .fill = RGB(0, 0, 0), .frame = RGB(0, 0, 0)};
}

}  // namespace

void CAccessibilityProvider::DrawShapes(QPD_Document* document, int pageIndex, int overlayKind,
                                        const std::list<OverlayRect>& rects) {
  // The page view is looked up only when there is a context and something to draw. A page without
  // a view ends the call without drawing.
  QN_PageView* pageView =
      deviceContext_ && !rects.empty() ? FindPageView(FindShownDocument(document), pageIndex) : nullptr;
  if (!pageView) return;
  if (overlayKind == kOverlayCells) {
    DrawCellShapes(deviceContext_, pageView, rects);
  } else if (overlayKind == kOverlayContent) {
    // An empty list never gets this far, so the boxes of the last content draw then stay in
    // PageBoxes.
    DrawContent(deviceContext_, pageView, rects);
  } else if (overlayKind >= kOverlayTableBorders && overlayKind <= kOverlayDataCellsWithoutHeaders) {
    // The range test above relies on the table kinds standing next to each other in the enum. A
    // kind placed between its two ends is drawn as a table overlay.
    DrawRectPath(renderDevice_, pageView, WithoutKeys(rects), GetTableStyle(overlayKind));
  }
}

void CAccessibilityProvider::DrawLines(QPD_Document* document, int pageIndex, int overlayKind,
                                       const std::list<OverlayLine>& lines) {
  QN_PageView* pageView =
      deviceContext_ && !lines.empty() ? FindPageView(FindShownDocument(document), pageIndex) : nullptr;
  if (!pageView) return;
  const COLORREF color =
      overlayKind == kOverlayTableAndFigureLines ? GetOrderSettings().TableFigureColor : RGB(0, 0, 0);
  const OwnedObject pen(CreatePen(PS_SOLID, 2, color));
  // Declared after the pen and so destroyed before it: the pen must be out of the context before
  // it is deleted.
  const SelectedObject selected(deviceContext_, pen);
  for (const OverlayLine& line : lines) {
    IntPoint from, to;
    CGeneralUtils::PagePointToDevice(pageView, {line.x1, line.y1}, &from);
    CGeneralUtils::PagePointToDevice(pageView, {line.x2, line.y2}, &to);
    // Each line starts at its own point, so the segments are not joined to one another.
    MoveToEx(deviceContext_, from.x, from.y, nullptr);
    LineTo(deviceContext_, to.x, to.y);
  }
}

void CAccessibilityProvider::DrawLabeledRects(QPD_Document* document, int pageIndex, int overlayKind,
                                              const std::list<OverlayLabel>& labels) {
  // Tested before the page view is looked up, since with the option off no cell type label is
  // drawn.
  if (overlayKind == kOverlayCellTypeLabels && !LoadTableRenderOptions()->ShowType) return;
  QN_PageView* pageView =
      deviceContext_ && !labels.empty() ? FindPageView(FindShownDocument(document), pageIndex) : nullptr;
  if (!pageView) return;
  // Labels of these kinds go into a list, so two with the same key are both drawn and no boxes are
  // kept.
  if (overlayKind != kOverlayContentLabels) {
    std::vector<OverlayText> texts;
    for (const OverlayLabel& label : labels) texts.push_back(PlaceLabel(pageView, overlayKind, label));
    DrawLabelBoxes(deviceContext_, texts, GetLabelColors(overlayKind));
    return;
  }
  // A map, because the boxes are wanted by key. Of two labels with one key only the later is
  // drawn.
  std::map<int, OverlayText> texts;
  for (const OverlayLabel& label : labels) texts[label.key] = PlaceLabel(pageView, overlayKind, label);
  // Keeps the boxes that the drawing returns, next to the shapes that DrawContent stores for the
  // same view.
  PageBoxes::Of(pageView).labels = DrawLabelBoxesByKey(deviceContext_, texts, GetLabelColors(overlayKind));
}

}  // namespace accessibility_plugin
