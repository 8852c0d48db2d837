// Document views, which show the pages of a document in a window, and page views, one for each page in them.
//
// Device space is that window: pixels, y downwards. Handles stay safe to ask after the document was closed.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// The document of the view; null once it is closed.
inline constexpr HostOperation<31, 0, QN_Document*(QN_DocView* view)> DocViewGetDocument{{"DocViewGetDocument"}};

/// The page view of a page; null out of range.
inline constexpr HostOperation<31, 2, QN_PageView*(QN_DocView* view, int pageIndex)> DocViewGetPageView{
    {"DocViewGetPageView"}};

/// The number of pages of which something can be seen.
inline constexpr HostOperation<31, 4, int(QN_DocView* view)> DocViewCountVisiblePageViews{
    {"DocViewCountVisiblePageViews"}};

/// The page view at the index among those; null out of range.
inline constexpr HostOperation<31, 5, QN_PageView*(QN_DocView* view, int index)> DocViewGetVisiblePageView{
    {"DocViewGetVisiblePageView"}};

/// Scrolls to the page, which is the current one then.
inline constexpr HostOperation<31, 6, void(QN_DocView* view, int pageIndex)> DocViewGotoPage{{"DocViewGotoPage"}};

/// Scrolls so that the point of the page is at the upper left corner of the window.
inline constexpr HostOperation<31, 7, void(QN_DocView* view, int pageIndex, float x, float y)> DocViewGotoPosition{
    {"DocViewGotoPosition"}};

/// The page view of the current page; null when there is none.
inline constexpr HostOperation<31, 9, QN_PageView*(QN_DocView* view)> DocViewGetCurrentPageView{
    {"DocViewGetCurrentPageView"}};

/// Has a part of the window painted anew, overlays included.
inline constexpr HostOperation<31, 24, void(QN_DocView* view, IntRect deviceRect)> DocViewInvalidateRect{
    {"DocViewInvalidateRect"}};

/// Lays the pages out and paints them anew, after pages were changed.
inline constexpr HostOperation<31, 39, void(QN_DocView* view)> DocViewRefresh{{"DocViewRefresh"}};

/// Non-zero when the page view belongs to the view. The handle may be one that is gone.
inline constexpr HostOperation<31, 900, int(QN_DocView* view, QN_PageView* pageView)> DocViewIsPageViewValid{
    {"DocViewIsPageViewValid"}};

// Page views.

/// The document; null once it is closed.
inline constexpr HostOperation<32, 0, QN_Document*(QN_PageView* pageView)> PageViewGetDocument{{"PageViewGetDocument"}};

/// The document view.
inline constexpr HostOperation<32, 1, QN_DocView*(QN_PageView* pageView)> PageViewGetDocView{{"PageViewGetDocView"}};

/// The page with its live content, as PageGetPDFPage gives it.
inline constexpr HostOperation<32, 2, QPD_Page*(QN_PageView* pageView)> PageViewGetPDFPage{{"PageViewGetPDFPage"}};

/// The index of the page.
inline constexpr HostOperation<32, 3, int(QN_PageView* pageView), -1> PageViewGetPageIndex{{"PageViewGetPageIndex"}};

/// The matrix from page space to device space. It can always be inverted.
inline constexpr HostOperation<32, 5, FloatMatrix(QN_PageView* pageView)> PageViewGetMatrix{{"PageViewGetMatrix"}};

/// A device point in page space.
inline constexpr HostOperation<32, 6, void(QN_PageView* pageView, int x, int y, FloatPoint* out)> PageViewDeviceToPage{
    {"PageViewDeviceToPage"}};

/// A device rectangle in page space.
inline constexpr HostOperation<32, 7, void(QN_PageView* pageView, IntRect deviceRect, FloatRect* out)> PageViewMapRect{
    {"PageViewMapRect"}};

/// Non-zero when something of the page can be seen.
inline constexpr HostOperation<32, 10, int(QN_PageView* pageView)> PageViewIsVisible{{"PageViewIsVisible"}};

/// The whole page in device space.
inline constexpr HostOperation<32, 11, IntRect(QN_PageView* pageView)> PageViewGetPageRect{{"PageViewGetPageRect"}};

/// What can be seen of the page, in page space in spite of the name; all zero when there is nothing.
inline constexpr HostOperation<32, 12, FloatRect(QN_PageView* pageView)> PageViewGetDeviceRect{
    {"PageViewGetDeviceRect"}};

/// The window of the view.
inline constexpr HostOperation<32, 14, QN_Window*(QN_PageView* pageView)> PageViewGetWindow{{"PageViewGetWindow"}};

/// Paints the page anew and tells the listeners of page views that all its objects may have changed.
inline constexpr HostOperation<32, 25, void(QN_PageView* pageView, int, int, int)> PageViewRedraw{{"PageViewRedraw"}};

/// Has the rectangles of the region, in page space, painted anew.
inline constexpr HostOperation<32, 29, void(QN_PageView* pageView, QS_RectRegion* region)> PageViewInvalidateRegion{
    {"PageViewInvalidateRegion"}};

/// The page, see page.h.
inline constexpr HostOperation<32, 34, QN_Page*(QN_PageView* pageView)> PageViewGetPage{{"PageViewGetPage"}};

/// A point of the window in screen coordinates.
inline constexpr HostOperation<470, 2, IntPoint(QN_Window* window, IntPoint point), kAlsoForNull> WindowClientToScreen{
    {"WindowClientToScreen"}};
