// The theme of the user interface.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// The theme in force; null when there is none, which means a light one.
inline constexpr HostOperation<273, 1, QN_Theme*()> ThemeManagerGetCurrent{{"ThemeManagerGetCurrent"}};

/// Makes a window look like the theme.
inline constexpr HostOperation<274, 2, void(QN_Theme* theme, QN_Window* window)> ThemeApplyToWindow{
    {"ThemeApplyToWindow"}};

/// The kind of the theme: 2 for a dark one, any other number for a light one.
inline constexpr HostOperation<274, 5, int(QN_Theme* theme)> ThemeGetKind{{"ThemeGetKind"}};

/// The tint of selected icons, for ImageLoaderLoad.
inline constexpr HostOperation<274, 8, uint32_t(QN_Theme* theme)> ThemeGetHighlightTextColor{
    {"ThemeGetHighlightTextColor"}};

/// The colour with that name as 0xAARRGGBB, such as "Primary_BG" for the background.
inline constexpr HostOperation<274, 13, uint32_t(QN_Theme* theme, const char16_t* name, int)> ThemeGetColor{
    {"ThemeGetColor"}};
