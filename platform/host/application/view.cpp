/*
 * Shows a document in a child window: lays out its pages, scrolls, paints, and passes mouse and
 * key messages to the active tool. Points go from the page through the layout to the window, and
 * the last step subtracts scrolled_. The layout is made on demand: Refresh marks it as outdated,
 * and the next call of Layout builds it again. Page views are made at the first request and kept
 * by page. Painting for a message leaves the paper white, whereas SavePicture draws the pages as
 * well.
 */
#include "platform/host/application/view.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "platform/host/annotations/annot_list.h"
#include "platform/host/application/application.h"
#include "platform/host/base/arrays.h"
#include "platform/host/content/page.h"
#include "platform/host/drawing/appearance.h"
#include "platform/host/drawing/painter.h"
#include "platform/host/drawing/render_device.h"
#include "platform/windows/desktop.h"
#include "platform/windows/gdi.h"
#include "platform/windows/user.h"

using host::Application;
using host::Matrix;

namespace {

// The place of the window on the screen. It is smaller than a page at the usual scale, as windows are.
constexpr IntRect kWindow{300, 0, 900, 600};

constexpr COLORREF kDesk = RGB(160, 160, 160);
constexpr COLORREF kPaper = RGB(255, 255, 255);

// The right and bottom edges do not belong to the rectangle, so PageViewAt widens it by one pixel.
bool Contains(const IntRect& rect, IntPoint point) {
  return point.x >= rect.left && point.x < rect.right && point.y >= rect.top && point.y < rect.bottom;
}

// Rectangles that merely touch have no common part and give the zero rectangle, which callers
// recognize by its missing width.
IntRect Intersection(const IntRect& a, const IntRect& b) {
  const IntRect both{std::max(a.left, b.left), std::max(a.top, b.top), std::min(a.right, b.right),
                     std::min(a.bottom, b.bottom)};
  return both.right > both.left && both.bottom > both.top ? both : IntRect{};
}

/// The value as a pixel; 0 when it is out of reach. Places that a file or a plug-in makes up may lie anywhere.
int Pixel(double value) { return value > -1e9 && value < 1e9 ? static_cast<int>(value) : 0; }

void Fill(HDC dc, const IntRect& rect, COLORREF color) {
  HBRUSH brush = CreateSolidBrush(color);
  FillRect(dc, &rect, brush);
  DeleteObject(brush);
}

// Draws the content first and the annotations over it, clipped to the paper. The page must be
// parsed before its content is drawn; unlike in LoadCurrent, no load events are told here.
void DrawPage(HDC dc, QN_PageView& pageView) {
  QPD_Page* page = pageView.page->Content();
  page->Parse();
  const Matrix matrix = pageView.ToDevice();
  QPD_AnnotList& annotations = *pageView.page->Annotations();
  const IntRect paper = pageView.Rect();
  QPD_RenderDevice{.dc = dc}.Draw([&](cairo_t* cairo) {
    cairo_save(cairo);
    cairo_rectangle(cairo, paper.left, paper.top, paper.right - paper.left, paper.bottom - paper.top);
    cairo_clip(cairo);
    host::Painter painter(cairo);
    painter.DrawPage(*page->Content(), matrix);
    for (int i = 0; i < annotations.Count(); ++i) {
      const host::Appearance appearance = host::AppearanceOf(page->Document(), *annotations.At(i));
      // The appearance's own matrix applies first and places the form on the page, then the page's
      // matrix takes it to the window. Annotations without an appearance are passed over.
      if (appearance.form) painter.DrawForm(*appearance.form, appearance.matrix * matrix);
    }
    // cairo_restore does not bring back the path, so what the painter may have left of one is
    // cleared by hand.
    cairo_new_path(cairo);
    cairo_restore(cairo);
  });
}

}  // namespace

// A page that is no longer in the layout gets a default matrix. For the others the scrolling is
// subtracted last: with 250 scrolled down, a point at 300 in the layout lands at 50 in the window.
Matrix QN_PageView::ToDevice() const {
  const int index = page->Index();
  const host::PageLayout& layout = view->Layout();
  if (index < 0 || index >= layout.Count()) return {};
  const IntPoint scrolled = view->Scrolled();
  return layout.ToDevice(index) *
         Matrix{1, 0, 0, 1, -static_cast<double>(scrolled.x), -static_cast<double>(scrolled.y)};
}

// Inverts the matrix by its determinant after taking off the shift. With a = 2, d = -2, f = 200
// and the rest 0, the window point (20, 100) becomes (20, -100); the determinant is -4, which
// gives (-40 / -4, -200 / -4) = (10, 50) on the page.
FloatPoint QN_PageView::ToPage(double x, double y) const {
  const Matrix m = ToDevice();
  const double determinant = m.a * m.d - m.b * m.c;
  x -= m.e;
  y -= m.f;
  return {static_cast<float>((m.d * x - m.c * y) / determinant), static_cast<float>((m.a * y - m.b * x) / determinant)};
}

// The corners are sorted anew, since the matrix may flip or turn the page. Two opposite corners
// suffice as long as it turns by right angles.
FloatRect QN_PageView::ToPage(const IntRect& rect) const {
  const FloatPoint a = ToPage(rect.left, rect.top);
  const FloatPoint b = ToPage(rect.right, rect.bottom);
  return {std::min(a.x, b.x), std::min(a.y, b.y), std::max(a.x, b.x), std::max(a.y, b.y)};
}

// Every page starts at the left edge of the layout. A page 600 wide and 800 high with its top at
// 620, scrolled down by 500, gives {0, 120, 600, 920}.
IntRect QN_PageView::Rect() const {
  const int index = page->Index();
  const host::PageLayout& layout = view->Layout();
  if (index < 0 || index >= layout.Count()) return {};
  const host::PageLayout::Place& place = layout[index];
  const IntPoint scrolled = view->Scrolled();
  return {-scrolled.x, place.top - scrolled.y, place.width - scrolled.x, place.top + place.height - scrolled.y};
}

FloatRect QN_PageView::VisiblePart() const {
  IntRect client;
  GetClientRect(view->Window(), &client);
  const IntRect part = Intersection(Rect(), client);
  // An empty part is not converted, as the inverse matrix would turn its zeros into some place on
  // the page.
  return part.right > part.left ? ToPage(part) : FloatRect{};
}

bool QN_PageView::IsVisible() const {
  const FloatRect part = VisiblePart();
  return part.right > part.left;
}

// The window is always invalidated, but listeners are told just once: one that calls Redraw from
// contentChanged gets here with telling_ set and does not start an endless round.
void QN_PageView::Redraw() {
  InvalidateRect(view->Window(), nullptr, false);
  if (telling_ || page->Index() < 0) return;
  telling_ = true;
  Application::Get().events.pageViews.Tell(&_qn_pageview_event_callbacks_::contentChanged, this, nullptr,
                                           static_cast<int>(kPageObjectsChanged));
  telling_ = false;
}

// The change and its array live on the stack, so listeners can use them only during the call.
void QN_PageView::TellChange(QPD_PageObjectHolder* list, uint64_t position, PageObjectChangeKind kind) {
  QN_PageObjectChange change{list, position};
  QS_PtrArray changes{{&change}};
  Application::Get().events.pageViews.Tell(&_qn_pageview_event_callbacks_::contentChanged, this, &changes,
                                           static_cast<int>(kind));
}

// Rounds outwards so that partly covered pixels are redrawn. In window coordinates `bottom` holds
// the smaller y and so becomes the upper edge: 10.2, 20.7, 30.1, 40.5 (left, bottom, right, top)
// gives {10, 20, 31, 41}.
void QN_PageView::Invalidate(const FloatRect& rect) {
  const FloatRect device = ToDevice().Box(rect);
  view->Invalidate({Pixel(std::floor(device.left)), Pixel(std::floor(device.bottom)), Pixel(std::ceil(device.right)),
                    Pixel(std::ceil(device.top))});
}

// The window's procedure keeps `this`, so the view must stay where it is while the window lives.
// HandleMessage reads `document` at once, and messages come before the constructor is done.
QN_DocView::QN_DocView(QN_Document* document, QN_Window* frame)
    : document(document),
      window_(windows::CreateWindow({.parent = frame,
                                     .rect = kWindow,
                                     .style = WS_CHILD | WS_VISIBLE,
                                     .procedure = [this](HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
                                       return HandleMessage(window, message, wParam, lParam);
                                     }})) {}

QN_DocView::~QN_DocView() = default;

// The flag is set before LayOut runs. The reference stays the same object, but its content changes
// with the next layout, so an index has to be checked against the current count.
const host::PageLayout& QN_DocView::Layout() {
  QPD_Document* pdf = document->Pdf();
  if (!pdf) {
    layout_ = {};
  } else if (!std::exchange(isLaidOut_, true)) {
    LayOut(*pdf);
  }
  return layout_;
}

void QN_DocView::LayOut(QPD_Document& pdf) {
  // The current page keeps its place in the window, whatever its new place in the document.
  const auto top = [this] { return currentIndex_ < layout_.Count() ? layout_[currentIndex_].top : 0; };
  // Takes the old top off and adds the new one below. At 1100 on a page whose top is 1000, the
  // distance is 100; when a larger scale moves the top to 2000, scrolled_.y becomes 2100.
  scrolled_.y -= top();
  layout_ = host::PageLayout(pdf, scale_, rotation_);
  const int moved = current_ ? current_->Index() : -1;
  // Follows the current page if it has moved. If it is gone, the old index is kept within the
  // range: index 4 becomes 3 when four pages are left. An empty document gives 0.
  currentIndex_ = std::clamp(moved >= 0 ? moved : currentIndex_, 0, std::max(0, layout_.Count() - 1));
  scrolled_.y += top();
}

QN_PageView* QN_DocView::PageView(int page) { return PageView(document->Page(page)); }

// Refuses pages of other documents and removed ones. Later calls for the same page return the same
// view, so that views can be compared by pointer, as TurnTo does.
QN_PageView* QN_DocView::PageView(QN_Page* page) {
  if (!page || page->document != document || page->Index() < 0) return nullptr;
  std::unique_ptr<QN_PageView>& pageView = pageViews_[page];
  if (!pageView) pageView = std::make_unique<QN_PageView>(this, page);
  return pageView.get();
}

// Compares pointers without following the given one, so even a handle whose view is gone can be
// asked about.
bool QN_DocView::Owns(const QN_PageView* pageView) const {
  return document->IsOpen() && std::any_of(pageViews_.begin(), pageViews_.end(),
                                           [&](const auto& entry) { return entry.second.get() == pageView; });
}

QN_PageView* QN_DocView::Current() { return Layout().Count() ? PageView(currentIndex_) : nullptr; }

// Returns the first visible page and the one after the last, so equal numbers mean that none is
// visible.
std::pair<int, int> QN_DocView::VisiblePages() {
  const host::PageLayout& layout = Layout();
  if (!layout.Count()) return {0, 0};
  int first = layout.PageAt(scrolled_.y);
  // Passes over a page that ends above the window: with page 0 ending at 800 and 805 scrolled,
  // page 1 comes first. Beyond the last page, first equals the count and the loop does not run.
  if (layout[first].top + layout[first].height <= scrolled_.y) ++first;
  int last = first;
  while (last < layout.Count() && layout[last].top < scrolled_.y + Client().bottom) ++last;
  return {first, last};
}

QN_PageView* QN_DocView::PageViewAt(IntPoint point) {
  const host::PageLayout& layout = Layout();
  if (!layout.Count()) return nullptr;
  // The layout knows nothing of scrolling, so the window's y is moved by it first. Whether the
  // point really lies on that page is tested below.
  QN_PageView* pageView = PageView(layout.PageAt(point.y + scrolled_.y));
  if (!pageView) return nullptr;
  // The edges belong to the page, so that a frame can take all of it.
  const auto [left, top, right, bottom] = pageView->Rect();
  return Contains({left, top, right + 1, bottom + 1}, point) ? pageView : nullptr;
}

void QN_DocView::GotoPage(int page) {
  if (page >= 0 && page < Layout().Count()) ScrollTo(page, {0, Layout()[page].top});
}

// A rectangle without size carries the point through the matrix. The point ends up in the window's
// upper left corner.
void QN_DocView::GotoPosition(int page, float x, float y) {
  if (page < 0 || page >= Layout().Count()) return;
  const FloatRect point = Layout().ToDevice(page).Box({x, y, x, y});
  ScrollTo(page, {Pixel(std::round(point.left)), Pixel(std::round(point.bottom))});
}

// Page and index are set together: LayOut finds the page again by current_, and falls back on the
// index when the page is gone.
void QN_DocView::ScrollTo(int page, IntPoint corner) {
  current_ = document->Page(page);
  currentIndex_ = page;
  scrolled_ = corner;
  InvalidateRect(window_, nullptr, false);
}

// The page is loaded before listeners hear of the change, so they find it parsed. Turning to the
// page that is already current, or to one that does not exist, tells nothing.
void QN_DocView::TurnTo(int page) {
  const QN_PageView* old = Current();
  GotoPage(page);
  LoadCurrent();
  if (Current() != old) Application::Get().events.documents.Tell(&_qn_doc_event_callbacks_::pageViewChanged, Current());
}

void QN_DocView::LoadCurrent() {
  QN_PageView* pageView = Current();
  // A parsed page is left alone, so its load events are not repeated at each turn. Parsing must
  // stay between the two events.
  if (!pageView || pageView->page->IsParsed()) return;
  const auto& events = Application::Get().events.pages;
  events.Tell(&_qn_page_event_callbacks_::beforeLoad, document);
  pageView->page->Content()->Parse();
  events.Tell(&_qn_page_event_callbacks_::loaded, document, static_cast<uint32_t>(pageView->page->Index()));
}

void QN_DocView::SetScale(double scale) {
  // Kept between 1 % and 6400 %, so the scale can never be zero or negative.
  scale_ = std::clamp(scale, 0.01, 64.0);
  Refresh();
}

void QN_DocView::SetRotation(int degrees) {
  rotation_ = degrees;
  Refresh();
}

void QN_DocView::Resize(int width, int height) { MoveWindow(window_, kWindow.left, kWindow.top, width, height, true); }

void QN_DocView::Invalidate(const IntRect& rect) { InvalidateRect(window_, &rect, false); }

// The layout is not built here, so several changes in a row cost a single one.
void QN_DocView::Refresh() {
  isLaidOut_ = false;
  InvalidateRect(window_, nullptr, false);
}

IntRect QN_DocView::Client() const {
  IntRect client;
  GetClientRect(window_, &client);
  return client;
}

// Listeners draw first and the tool on top of them. The tool is looked up after the event, so one
// that a listener has just activated draws already.
void QN_DocView::PaintOverlays(HDC deviceContext) {
  Application& application = Application::Get();
  application.events.documents.Tell(&_qn_doc_event_callbacks_::viewPainted, this, deviceContext);
  const _qn_tool_callbacks_& tool = application.tools.Active()->callbacks;
  if (!tool.draw) return;
  ToolPaintRecord paint{nullptr, deviceContext};
  QPD_RenderDevice device{.dc = deviceContext};
  tool.draw(tool.clientData, this, &paint, &device);
}

// Goes from back to front: desk, paper, content, overlays. Without drawPage the paper stays white.
// PageView is not tested for null, since the indexes come from the layout just made.
void QN_DocView::Paint(const std::function<void(HDC deviceContext, QN_PageView& pageView)>& drawPage) {
  HDC dc = GetDC(window_);
  Fill(dc, Client(), kDesk);
  const auto [first, last] = VisiblePages();
  for (int page = first; page < last; ++page) {
    Fill(dc, PageView(page)->Rect(), kPaper);
    if (drawPage) drawPage(dc, *PageView(page));
  }
  PaintOverlays(dc);
  ReleaseDC(window_, dc);
}

bool QN_DocView::SavePicture(const std::string& realPath) {
  if (!document->IsOpen()) return false;
  Paint(DrawPage);
  // Paint has given back its device context, so another one for the same window is fetched to read
  // the picture.
  HDC dc = GetDC(window_);
  const bool isSaved = windows::SavePicture(dc, realPath);
  ReleaseDC(window_, dc);
  return isSaved;
}

intptr_t QN_DocView::HandleMessage(QN_Window* window, uint32_t message, uintptr_t wParam, intptr_t lParam) {
  if (!document->IsOpen()) return DefWindowProcW(window, message, wParam, lParam);
  // Holds the document, since a tool may close it and open another one. It is null during the first messages, which
  // come while the document is being made.
  const std::shared_ptr<QN_Document> alive = document->weak_from_this().lock();
  switch (message) {
    case WM_PAINT:
      // Only white paper is painted: nobody looks, and drawing pages takes its time.
      Paint(nullptr);
      return 0;
    case WM_LBUTTONDOWN:
    case WM_RBUTTONDOWN:
      SetFocus(window);
      // Stops when the document has closed: the control that lost the focus may have asked the user something.
      if (!document->IsOpen()) return 0;
      // The press that moved the focus goes on to the tool as well.
      [[fallthrough]];
    case WM_MOUSEMOVE:
    case WM_LBUTTONUP:
      HandleMouse(message, wParam, {GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam)});
      return 0;
    case WM_KEYDOWN: {
      const _qn_tool_callbacks_& tool = Application::Get().tools.Active()->callbacks;
      if (tool.keyDown) tool.keyDown(tool.clientData, static_cast<uint32_t>(wParam));
      return 0;
    }
    default:
      return DefWindowProcW(window, message, wParam, lParam);
  }
}

void QN_DocView::HandleMouse(uint32_t message, uintptr_t flags, IntPoint point) {
  // Works on a copy, since a procedure may destroy its tool.
  const _qn_tool_callbacks_ tool = Application::Get().tools.Active()->callbacks;
  QN_PageView* pageView = PageViewAt(point);
  // While the button is held, places off the pages go to the page where it was pressed, so a drag
  // can leave the page. The point passed on may then lie outside of it.
  if (!pageView) pageView = pressed_;
  if (!pageView) return;
  const auto call = [&](_qn_tool_callbacks_::MouseProcedure procedure) {
    if (procedure) procedure(tool.clientData, pageView, flags, point);
  };
  switch (message) {
    case WM_MOUSEMOVE:
      return call(tool.mouseMove);
    case WM_RBUTTONDOWN:
      return call(tool.contextMenu);
    case WM_LBUTTONDOWN:
      // Noted before the tool is called, since the release is measured against it.
      pressed_ = pageView;
      pressedAt_ = point;
      return call(tool.buttonDown);
    case WM_LBUTTONUP: {
      // A click is a release on the very pixel of the press without Shift or Ctrl; GetKeyState is
      // negative while a key is down. Pressed at (40, 50) and released at (41, 50), the tool gets
      // buttonUp alone.
      const bool clicked = pressed_ && pressedAt_.x == point.x && pressedAt_.y == point.y &&
                           GetKeyState(VK_SHIFT) >= 0 && GetKeyState(VK_CONTROL) >= 0;
      // Cleared before the tool is called, so a message that arrives during buttonUp no longer
      // counts as part of the drag.
      pressed_ = nullptr;
      call(tool.buttonUp);
      if (clicked) call(tool.click);
      return;
    }
  }
}
