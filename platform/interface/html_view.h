// HTML pages shown in a window.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Shows a file or address in the window, in place of an earlier view of that window, with which it goes. The record is
/// copied. Null without a window.
inline constexpr HostOperation<
    267, 1, QN_HtmlView*(const char16_t* path, QN_Window* window, const QN_HtmlViewCallbacks* record)>
    HtmlViewNew{{"HtmlViewNew"}};

/// Resizes the HTML view of that window.
inline constexpr HostOperation<267, 4, void(QN_Window* window, int width, int height)> HtmlViewResize{
    {"HtmlViewResize"}};

/// Shows the HTML view of that window.
inline constexpr HostOperation<267, 10, void(QN_Window* window, int show)> HtmlViewShow{{"HtmlViewShow"}};
