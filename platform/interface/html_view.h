// HTML pages in windows of the plug-in. A window shows one at a time, which goes with the window.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Shows a file or an address in the window, in place of what it showed. The record, which is copied, is asked before a
/// link is followed. Null without a window.
inline constexpr HostOperation<
    267, 1, QN_HtmlView*(const char16_t* path, QN_Window* window, const QN_HtmlViewCallbacks* record)>
    HtmlViewNew{{"HtmlViewNew"}};

/// Gives the page in the window a new size.
inline constexpr HostOperation<267, 4, void(QN_Window* window, int width, int height)> HtmlViewResize{
    {"HtmlViewResize"}};

/// Shows the page in the window, or hides it with 0.
inline constexpr HostOperation<267, 10, void(QN_Window* window, int show)> HtmlViewShow{{"HtmlViewShow"}};
