/*
 * Turns mouse input on one page view into areas and then into a reading order. At first a drag
 * draws or resizes an area, and a release without extent selects one; once ordering has begun,
 * each press places an area instead. Applying hands the list to ReadAreasInOrder and leaves the
 * tool. The press made while there are no areas fixes areaPageView_, which the later conversions
 * between device and page space use until ClearAreas drops it.
 */
#include "ui/order/reading_order_area_tool_handler.h"

#include <algorithm>
#include <utility>

#include "common/dialogs/messages.h"
#include "common/document_access.h"
#include "common/drawing/page_views.h"
#include "common/page_tools/cursors.h"
#include "common/translation.h"
#include "core/application.h"
#include "platform/interface/application_extension.h"
#include "platform/interface/document.h"
#include "platform/interface/geometry.h"
#include "platform/interface/view.h"
#include "platform/windows/user.h"
#include "ui/order/area_drawing.h"
#include "ui/order/reading_order_tool_handler.h"

namespace accessibility_plugin {

namespace {

void ExplainAreas() {
  CReadingOrderToolHandler& orderTool = *theApp.GetReadingOrderTool();
  if (!orderTool.GetSettings().bShowMsgBox) return;
  const std::u16string label = Translate(u"IDS_STR_DONTSHOW");
  MessageBoxCheckBox noMore = {.label = label.c_str()};
  ShowMessage({.text = Translate(u"IDS_STR_SETAREA_PROMPT"), .part = Message::kNotice, .checkBox = &noMore});
  // The box says not to show the message again, while the setting says to show it, hence the
  // negation.
  orderTool.SetSetting(&ReadingOrderSettings::bShowMsgBox, !noMore.checked);
}

}  // namespace

bool CReadingOrderAreaToolHandler::AreaCommandEnabled(AreaMode mode) const {
  if (!IsActiveDocumentEditable()) return false;
  // Drawing can start at any time in an editable document. Ordering needs at least one area, and
  // applying needs the ordering to have begun as well.
  return mode == AreaMode::kSetArea || (!areas_.IsEmpty() && (mode == AreaMode::kSetOrder || areas_.IsOrdering()));
}

void CReadingOrderAreaToolHandler::RunAreaCommand(AreaMode mode) {
  if (!IsCurrent()) return AppExtSelectTool(GetTool(), 1);
  switch (mode) {
    case AreaMode::kSetArea:
      return ClearAreas();
    case AreaMode::kSetOrder:
      return BeginOrdering();
    case AreaMode::kApply:
      return ApplyOrder();
  }
}

void CReadingOrderAreaToolHandler::ClearAreas() {
  drag_.End();
  // A new object also ends the ordering and sets the count of placed areas to zero, which no
  // method of PageAreas does.
  areas_ = {};
  if (QN_PageView* pageView = std::exchange(areaPageView_, nullptr)) RedrawPageView(pageView);
}

void CReadingOrderAreaToolHandler::BeginOrdering() {
  // A repeated command gets false here, so the order placed so far is kept and the message about
  // overlaps does not come again.
  const bool overlap = areas_.BeginOrdering();
  RedrawPageView(areaPageView_);
  if (overlap) ShowMessage({.text = Translate(u"IDS_STR_INTERSECT"), .part = Message::kNotice});
}

void CReadingOrderAreaToolHandler::ApplyOrder() {
  QPD_Document* document = DocumentGetPDFDocument(PageViewGetDocument(areaPageView_));
  // Works on a copy, since the edit may have the areas cleared.
  const std::vector<FloatRect> areas = areas_.GetAll();
  // If the ordering has not begun, nothing is applied and the tool is only left.
  if (areas_.IsOrdering() && !areas.empty()) ReadAreasInOrder(document, PageViewGetPageIndex(areaPageView_), areas);
  LeaveForHand();
}

void CReadingOrderAreaToolHandler::OnActivate() {
  if (!IsActiveDocumentEditable()) return LeaveForHand();
  ExplainAreas();
  if (IsCurrent()) ShowCursorOfTool(LoadToolCursor(kFrameCursor));
}

void CReadingOrderAreaToolHandler::OnDocumentClosing(QN_Document* document) {
  // The page view goes away with its document, so the pointer to it must not be kept.
  if (PageViewGetDocument(areaPageView_) == document) ClearAreas();
}

bool CReadingOrderAreaToolHandler::OnButtonDown(QN_PageView* pageView, IntPoint point) {
  // Once there are areas the page view is fixed, and a press on another page is still measured on
  // this one.
  if (areas_.IsEmpty()) areaPageView_ = pageView;
  if (areas_.IsOrdering()) {
    areas_.PlaceAt(ToPagePoint(areaPageView_, point));
    RedrawPageView(areaPageView_);
    return false;
  }
  const std::optional<IntPoint> corner = FindOppositeCorner(point);
  isResizing_ = corner.has_value();
  // On a handle the drag starts from the opposite corner and is moved to the pointer at once. The
  // frame thus has an extent from the beginning, and a release without movement is not taken for a
  // click that selects.
  drag_.Begin(areaPageView_, corner.value_or(point));
  drag_.MoveTo(point);
  return false;
}

bool CReadingOrderAreaToolHandler::OnMouseMove(QN_PageView*, IntPoint point) {
  if (!drag_) ShowCursorOfTool(ChooseCursor(point));
  drag_.MoveTo(point);
  return false;
}

bool CReadingOrderAreaToolHandler::OnButtonUp(QN_PageView*, IntPoint point) {
  if (!drag_) return false;
  drag_.MoveTo(point);
  const IntRect frame = drag_.GetDeviceRect();
  // A frame without width or height is a click and not a drawn area.
  if (frame.left == frame.right || frame.top == frame.bottom) {
    areas_.SelectAt(ToPagePoint(areaPageView_, point));
  } else {
    AddDraggedArea();
  }
  drag_.End();
  RedrawPageView(areaPageView_);
  return false;
}

void CReadingOrderAreaToolHandler::AddDraggedArea() {
  FloatRect area = drag_.GetPageRect();
  FloatRectIntersect(&area, ToPageRect(areaPageView_, PageViewGetPageRect(areaPageView_)));
  // Returns before the selected area is removed, so a resize to almost nothing leaves the old area
  // as it was.
  if (FloatRectWidth(area) <= 0 || FloatRectHeight(area) < 1) return;
  // The new rectangle replaces the old one by removal and addition, so a resized area moves to the
  // end of the list and is the selected one again.
  if (isResizing_) areas_.RemoveSelected();
  areas_.Add(area);
}

bool CReadingOrderAreaToolHandler::OnKeyDown(int virtualKey) {
  // Not during a drag: removing selects the last area, and the release of a resize would then
  // remove that one too. While areas are ordered none is selected, so the key does nothing.
  if (virtualKey != VK_DELETE || drag_ || !areas_.GetSelected()) return false;
  areas_.RemoveSelected();
  RedrawPageView(areaPageView_);
  return false;
}

std::optional<IntPoint> CReadingOrderAreaToolHandler::FindOppositeCorner(IntPoint point) const {
  if (!areas_.GetSelected()) return std::nullopt;
  const IntRect area = ToDeviceRect(areaPageView_, *areas_.GetSelected());
  const auto isHit = [&](const IntRect& handle) { return CGeneralUtils::RectContainsPoint(handle, point); };
  if (std::ranges::none_of(GetHandles(area), isHit)) return std::nullopt;
  // Compares doubled coordinates with the sum of the edges, so nothing is lost by halving. With
  // edges at 100 and 300 and the pointer at 298, 596 is at least 400, so the right edge is dragged
  // and 100 stays.
  return IntPoint{2 * point.x >= area.left + area.right ? area.left : area.right,
                  2 * point.y >= area.top + area.bottom ? area.top : area.bottom};
}

HCURSOR CReadingOrderAreaToolHandler::ChooseCursor(IntPoint point) const {
  if (areas_.IsOrdering()) return LoadCursorW(nullptr, IDC_ARROW);
  const std::optional<IntPoint> corner = FindOppositeCorner(point);
  if (!corner) return LoadToolCursor(kFrameCursor);
  // A pointer to the right of and below the fixed corner gives two equal comparisons and the
  // cursor from upper left to lower right. To the right and above they differ, which gives the
  // other diagonal.
  return LoadCursorW(nullptr, (point.x < corner->x) == (point.y < corner->y) ? IDC_SIZENWSE : IDC_SIZENESW);
}

void CReadingOrderAreaToolHandler::OnDraw(const ToolCanvas& canvas) {
  // The canvas may be of a view to which the page view does not belong, or the page view may no
  // longer be valid.
  if (!DocViewIsPageViewValid(canvas.view, areaPageView_)) return;
  drag_.DrawFrame(canvas.view, canvas.deviceContext);
  DrawAreas(canvas.deviceContext, areaPageView_, areas_);
}

}  // namespace accessibility_plugin
