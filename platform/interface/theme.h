// The theme of the user interface.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Current theme; borrowed; null when the host has none (light).
inline constexpr HostOperation<273, 1, QN_Theme*()> ThemeManagerGetCurrent{{"ThemeManagerGetCurrent"}};

/// Styles a window in the theme.
inline constexpr HostOperation<274, 2, void(QN_Theme* theme, QN_Window* window)> ThemeApplyToWindow{
    {"ThemeApplyToWindow"}};

/// 2 is dark, every other value counts as light.
inline constexpr HostOperation<274, 5, int(QN_Theme* theme)> ThemeGetKind{{"ThemeGetKind"}};

/// The tint of selected icons, for ImageLoaderLoad.
inline constexpr HostOperation<274, 8, uint32_t(QN_Theme* theme)> ThemeGetHighlightTextColor{
    {"ThemeGetHighlightTextColor"}};

/// Named colour (Primary_BG); flag 0.
inline constexpr HostOperation<274, 13, uint32_t(QN_Theme* theme, const char16_t* name, int flag)> ThemeGetColor{
    {"ThemeGetColor"}};
