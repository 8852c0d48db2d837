// A document view and its page views. All pages lie one below the other; the view's window shows a part of them.
//
// Handles of both kinds answer neutrally after their document was closed, until another one is opened.
// Device units are pixels of the view's window, y downwards.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <utility>

#include "platform/host/application/page_layout.h"
#include "platform/host/base/matrix.h"
#include "platform/host/base/reused_memory.h"
#include "platform/interface/event_records.h"

struct QN_PageView : host::ReusedMemory<QN_PageView> {
  QN_PageView(QN_DocView* view, QN_Page* page) : view(view), page(page) {}

  QN_DocView* const view;
  QN_Page* const page;

  /// The matrix from page space to device units. It can always be inverted.
  host::Matrix ToDevice() const;
  FloatPoint ToPage(double x, double y) const;
  FloatRect ToPage(const IntRect& deviceRect) const;
  /// The page in device units; empty when there is none.
  IntRect Rect() const;
  /// What can be seen of the page, in page space; all zero for a page off the screen.
  FloatRect VisiblePart() const;
  bool IsVisible() const;

  /// Paints the page anew and tells plug-ins that its objects may have changed.
  void Redraw();
  /// Tells plug-ins that another tool has added, removed or changed an object in the list of the page or of a form on
  /// it.
  void TellChange(QPD_PageObjectHolder* list, uint64_t position, PageObjectChangeKind kind);
  void Invalidate(const FloatRect& pageRect);

 private:
  bool telling_ = false;
};

struct QN_DocView : host::ReusedMemory<QN_DocView> {
  /// Makes a window for the view inside the frame.
  QN_DocView(QN_Document* document, QN_Window* frame);
  ~QN_DocView();

  QN_Document* const document;
  QN_Window* Window() const { return window_; }

  /// The page view of a page, made on first use; null out of range.
  QN_PageView* PageView(int page);
  QN_PageView* PageView(QN_Page* page);
  /// True for a page view of this view; the handle may be any value.
  bool Owns(const QN_PageView* pageView) const;
  QN_PageView* Current();
  /// The pages that reach into the window, as indexes: first, and one past the last.
  std::pair<int, int> VisiblePages();
  /// The page view at a device point; null in a gap or outside.
  QN_PageView* PageViewAt(IntPoint point);

  // These scroll by command, which no event tells of.
  void GotoPage(int page);
  /// Scrolls so that the point of the page stands at the upper left corner of the window.
  void GotoPosition(int page, float x, float y);

  // These do what the user does.
  /// Turns to the page, which is loaded when it was not yet.
  void TurnTo(int page);
  /// Sets how many pixels a point of a page takes.
  void SetScale(double scale);
  /// Turns all pages, clockwise by 0, 90, 180 or 270 degrees.
  void SetRotation(int degrees);
  void Resize(int width, int height);

  /// Saves what the user sees as PNG: the pages with their annotations, and what lies over them.
  bool SavePicture(const std::string& realPath);
  /// Draws what lies over the pages: the overlays of plug-ins, then the active tool.
  void PaintOverlays(HDC deviceContext);
  void Invalidate(const IntRect& deviceRect);
  /// Called when pages came, went or changed their size. They are laid out anew when somebody asks for their places.
  void Refresh();

  const host::PageLayout& Layout();
  IntPoint Scrolled() const { return scrolled_; }

 private:
  void LayOut(QPD_Document& pdf);
  void ScrollTo(int page, IntPoint corner);
  void LoadCurrent();
  void Paint(const std::function<void(HDC deviceContext, QN_PageView& pageView)>& drawPage);
  IntRect Client() const;
  intptr_t HandleMessage(QN_Window* window, uint32_t message, uintptr_t wParam, intptr_t lParam);
  void HandleMouse(uint32_t message, uintptr_t flags, IntPoint point);

  QN_Window* window_;
  double scale_ = 1;
  int rotation_ = 0;
  IntPoint scrolled_;
  QN_Page* current_ = nullptr;  // null: the first one
  int currentIndex_ = 0;        // its place in the layout
  host::PageLayout layout_;
  bool isLaidOut_ = false;
  std::map<QN_Page*, std::unique_ptr<QN_PageView>> pageViews_;

  QN_PageView* pressed_ = nullptr;
  IntPoint pressedAt_;
};
