// What the pointer does on the pages, and how the selection looks.
#include "ui/order/reading_order_tool_handler.h"

#include <utility>

#include "common/document_access.h"
#include "common/drawing/page_views.h"
#include "common/drawing/rect_path.h"
#include "common/page_tools/cursors.h"
#include "core/application.h"
#include "platform/interface/application.h"
#include "platform/interface/color.h"
#include "platform/interface/document.h"
#include "platform/interface/permissions.h"
#include "platform/interface/view.h"
#include "platform/windows/user.h"
#include "ui/order/item_boxes.h"
#include "ui/order/reading_order_dialog.h"
#include "ui/order/reading_order_menu.h"
#include "ui/table/table_editor_tool_handler.h"

namespace accessibility_plugin {

namespace {

uint32_t GetSelectionColor(int alpha) { return ColorUtilArgb(alpha, 33, 117, 200); }

bool IsOnPage(QN_PageView* pageView, IntPoint point) {
  return CGeneralUtils::RectContainsPoint(PageViewGetPageRect(pageView), point);
}

}  // namespace

// savedSettings_ must be declared before settings_, since members are initialised in the order of
// declaration and settings_ is copied from it.
CReadingOrderToolHandler::CReadingOrderToolHandler()
    : CPageTool("AccessibilityOrderTool", ToolListing::kByName),
      savedSettings_(LoadOrderSettings()),
      settings_(savedSettings_) {}

void CReadingOrderToolHandler::OnActivate() {
  InvalidateDocumentViews(AppGetActiveDocument());
  theApp.GetTableEditorToolHandler()->CloseTable();
}

void CReadingOrderToolHandler::OnDeactivate() {
  if (const auto dialog = GetVisibleReadingOrderDialog()) dialog->ShowDialog(false);
  InvalidateDocumentViews(AppGetActiveDocument());
}

// Drops the pointer to the document before it goes stale. A selection in another document is left
// alone.
void CReadingOrderToolHandler::OnDocumentClosing(QN_Document* document) {
  if (document == document_) ClearSelection();
}

bool CReadingOrderToolHandler::IsAvailable() {
  QN_Document* document = AppGetActiveDocument();
  return document && DocumentGetRestrictionState(document) != kRestrictedFromReading &&
         DocumentHasPermission(document, kPermissionModify);
}

// A press beside all boxes ends the selection, unless Shift or Ctrl is held and this page already
// has framed content to change. The item is kept for OnButtonUp and OnClick, which use it to tell
// a press on a box from one on free space.
bool CReadingOrderToolHandler::OnButtonDown(QN_PageView* pageView, IntPoint point) {
  const int page = PageViewGetPageIndex(pageView);
  pressedItem_ = PageBoxes::Of(pageView).HitTestItemBox(point);
  const bool goesOnFraming = (IsShiftDown() || IsControlDown()) && GetRegionItems(page);
  if (!pressedItem_ && !goesOnFraming) Select({});
  drag_.Begin(pageView, point);
  return false;
}

// With Shift or Ctrl the item is toggled: from A and B, a click on B leaves A, and a click on C
// gives A, B, C. Without a key the list starts empty, so the item is always added and ends up as
// the only one. Removing the last item leaves an empty list, which Select treats as clearing.
void CReadingOrderToolHandler::SelectItem(const SELECTITEM& item) {
  SelectedItems items = IsShiftDown() || IsControlDown() ? selection_ : SelectedItems();
  if (std::erase(items, item) == 0) items.push_back(item);
  Select(std::move(items));
}

bool CReadingOrderToolHandler::OnMouseMove(QN_PageView* pageView, IntPoint point) {
  ShowCursorOfTool(ChooseCursor(pageView, point));
  drag_.MoveTo(point);
  return false;
}

// Outside the window the saved cursor is shown, and over a box the keys make no difference.
// Elsewhere Shift comes before Ctrl, as it does in SelectInFrame when there is framed content.
HCURSOR CReadingOrderToolHandler::ChooseCursor(QN_PageView* pageView, IntPoint point) const {
  RECT window;
  GetClientRect(PageViewGetWindow(pageView), &window);
  if (!CGeneralUtils::RectContainsPoint(window, point)) return GetSavedCursor();
  if (PageBoxes::Of(pageView).HitTestItemBox(point)) return LoadToolCursor(kOverBoxCursor);
  return LoadToolCursor(IsShiftDown() ? kAddingCursor : IsControlDown() ? kRemovingCursor : kFrameCursor);
}

bool CReadingOrderToolHandler::OnButtonUp(QN_PageView*, IntPoint point) {
  drag_.MoveTo(point);
  // The drag belongs to the page where the button went down, which need not be the one under the
  // pointer now.
  QN_PageView* pageView = drag_.GetPageView();
  if (!GetDisplayedPage(pageView)) return false;
  const bool isClick = pressedItem_ && drag_.IsClick();
  // A press on a box that turned into a drag counts as framing. The drag is read here and must not
  // be ended before.
  isClick ? SelectItem({PageViewGetPageIndex(pageView), *pressedItem_}) : SelectInFrame(pageView, drag_.GetPageRect());
  drag_.End();
  return false;
}

void CReadingOrderToolHandler::SelectInFrame(QN_PageView* pageView, const FloatRect& frame) {
  const auto page = GetDisplayedPage(pageView);
  if (!page) return;
  // Items and framed content exclude each other, and framed content lies on one page only. With
  // content framed on page 2, a frame on page 3 drawn with Shift finds nothing to add to after
  // this and starts afresh.
  if (!selection_.empty() || regionPage_ != PageViewGetPageIndex(pageView)) ClearSelection();
  if (IsShiftDown() && regionItems_) {
    page->CollectObjectInfos(regionItems_, frame);
  } else if (IsControlDown() && !IsShiftDown()) {
    // Ctrl alone changes the present content through the other call. With both keys down Shift
    // wins, and if there is nothing to add to, the frame starts anew.
    page->CollectObjectInfosEx(regionItems_, frame);
  } else {
    regionItems_ = page->GetItemsInRect(frame, false, false);
  }
  regionPage_ = PageViewGetPageIndex(pageView);
  ShowSelection();
}

// Applies to free space only, and takes the content at the point in place of a frame. No items are
// selected by then: OnButtonDown has cleared them, or there was framed content, which excludes
// them.
bool CReadingOrderToolHandler::OnClick(QN_PageView* pageView, IntPoint point) {
  const auto page = !pressedItem_ && IsOnPage(pageView, point) ? GetDisplayedPage(pageView) : nullptr;
  if (!page) return false;
  regionItems_ = page->GetItemsAtPoint(ToPagePoint(pageView, point));
  regionPage_ = PageViewGetPageIndex(pageView);
  ShowSelection();
  return false;
}

bool CReadingOrderToolHandler::OnContextMenu(QN_PageView* pageView, IntPoint point) {
  if (!IsOnPage(pageView, point)) return false;
  // The menu is a temporary, which is enough because PopupMenu returns only after the chosen
  // command has run.
  CReadingOrderMenu(*this, pageView, point).PopupMenu();
  return true;
}

void CReadingOrderToolHandler::OnDraw(const ToolCanvas& canvas) {
  constexpr int kFilmAlpha = 76, kOpaque = 255;
  drag_.DrawFrame(canvas.view, canvas.deviceContext);
  // The frame being dragged is drawn before this test, since it can lie in a document that has no
  // selection yet.
  if (DocViewGetDocument(canvas.view) != document_) return;
  const PathStyle item = {.fill = GetSelectionColor(kFilmAlpha), .stroke = GetSelectionColor(kOpaque)};
  for (QN_PageView* pageView : GetVisiblePageViews(canvas.view)) {
    // Selected items get a translucent film, with an alpha of 76 out of 255 or about 30 percent,
    // and an outline. Framed content gets the outline only.
    for (const FloatRect& rect : GetSelectionRects(pageView)) DrawRectPath(canvas.device, pageView, {&rect, 1}, item);
    if (const auto region = GetRegionItems(PageViewGetPageIndex(pageView))) {
      DrawRectPath(canvas.device, pageView, region->GetItems(), {.stroke = item.stroke});
    }
  }
}

}  // namespace accessibility_plugin
