// Document views, page views and their windows.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Document of the view, borrowed, 0 when none.
inline constexpr HostOperation<31, 0, QN_Document*(QN_DocView* view)> DocViewGetDocument{{"DocViewGetDocument"}};

/// Page view showing the page; borrowed; null when the page is not laid out in that view.
inline constexpr HostOperation<31, 2, QN_PageView*(QN_DocView* view, int pageIndex)> DocViewGetPageView{
    {"DocViewGetPageView"}};

/// Number of page views now shown.
inline constexpr HostOperation<31, 4, int(QN_DocView* view)> DocViewCountVisiblePageViews{
    {"DocViewCountVisiblePageViews"}};

/// Borrowed visible page view, may be 0.
inline constexpr HostOperation<31, 5, QN_PageView*(QN_DocView* view, int index)> DocViewGetVisiblePageView{
    {"DocViewGetVisiblePageView"}};

/// Scrolls to the page.
inline constexpr HostOperation<31, 6, void(QN_DocView* view, int pageIndex)> DocViewGotoPage{{"DocViewGotoPage"}};

/// Scrolls so that the page-space point stands at the top left of the view.
inline constexpr HostOperation<31, 7, void(QN_DocView* view, int pageIndex, float x, float y)> DocViewGotoPosition{
    {"DocViewGotoPosition"}};

/// Page view of the current page; borrowed; null when none.
inline constexpr HostOperation<31, 9, QN_PageView*(QN_DocView* view)> DocViewGetCurrentPageView{
    {"DocViewGetCurrentPageView"}};

/// Asks for a repaint of the integer device rectangle; the host then calls the draw callback.
inline constexpr HostOperation<31, 24, void(QN_DocView* view, IntRect deviceRect)> DocViewInvalidateRect{
    {"DocViewInvalidateRect"}};

/// Refreshes the view after a content change.
inline constexpr HostOperation<31, 39, void(QN_DocView* view)> DocViewRefresh{{"DocViewRefresh"}};

/// Non-zero while the page view belongs to the view; must answer 0 for a dead handle.
inline constexpr HostOperation<31, 900, int(QN_DocView* view, QN_PageView* pageView)> DocViewIsPageViewValid{
    {"DocViewIsPageViewValid"}};

/// Document shown, borrowed, 0 when none.
inline constexpr HostOperation<32, 0, QN_Document*(QN_PageView* pv)> PageViewGetDocument{{"PageViewGetDocument"}};

/// Document view that owns the page view; borrowed.
inline constexpr HostOperation<32, 1, QN_DocView*(QN_PageView* pv)> PageViewGetDocView{{"PageViewGetDocView"}};

/// Borrowed page; the same handle as PageGetPDFPage of that page for as long as it is loaded (compared by
/// handle).
inline constexpr HostOperation<32, 2, QPD_Page*(QN_PageView* pv)> PageViewGetPDFPage{{"PageViewGetPDFPage"}};

/// Zero-based page index.
inline constexpr HostOperation<32, 3, int(QN_PageView* pv)> PageViewGetPageIndex{{"PageViewGetPageIndex"}};

/// Page space to device space, y turned over; always invertible.
inline constexpr HostOperation<32, 5, FloatMatrix(QN_PageView* pv)> PageViewGetMatrix{{"PageViewGetMatrix"}};

/// Device point to page space, inverse of PageViewGetMatrix.
inline constexpr HostOperation<32, 6, void(QN_PageView* pv, int x, int y, FloatPoint* out)> PageViewDeviceToPage{
    {"PageViewDeviceToPage"}};

/// A device rectangle in page space.
inline constexpr HostOperation<32, 7, void(QN_PageView* view, IntRect deviceRect, FloatRect* result)> PageViewMapRect{
    {"PageViewMapRect"}};

/// Non-zero when some part of the page is on the screen.
inline constexpr HostOperation<32, 10, int(QN_PageView* pageView)> PageViewIsVisible{{"PageViewIsVisible"}};

/// The rectangle of the page view in device units.
inline constexpr HostOperation<32, 11, IntRect(QN_PageView* pageView)> PageViewGetPageRect{{"PageViewGetPageRect"}};

/// The visible part of the page in page space.
inline constexpr HostOperation<32, 12, FloatRect(QN_PageView* pv)> PageViewGetDeviceRect{{"PageViewGetDeviceRect"}};

/// Window of the page view, borrowed; parent of menus, base for screen points.
inline constexpr HostOperation<32, 14, QN_Window*(QN_PageView* view)> PageViewGetWindow{{"PageViewGetWindow"}};

/// Paints the page view anew and tells the listeners of page views that all its objects may have changed.
inline constexpr HostOperation<32, 25, void(QN_PageView* pv, int zero1, int zero2, int zero3)> PageViewRedraw{
    {"PageViewRedraw"}};

/// Asks for a repaint of the region's page-space rectangles; the region stays the caller's.
inline constexpr HostOperation<32, 29, void(QN_PageView* pv, QS_RectRegion* region)> PageViewInvalidateRegion{
    {"PageViewInvalidateRegion"}};

/// Application page, borrowed, 0 when none.
inline constexpr HostOperation<32, 34, QN_Page*(QN_PageView* pageView)> PageViewGetPage{{"PageViewGetPage"}};

/// The client point in screen coordinates.
inline constexpr HostOperation<470, 2, IntPoint(QN_Window* window, IntPoint point)> WindowClientToScreen{
    {"WindowClientToScreen"}};
