// Packed colours.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Takes a colour apart.
inline constexpr HostOperation<467, 1, void(uint32_t argb, int* alpha, int* red, int* green, int* blue)>
    ColorUtilSplitArgb{{"ColorUtilSplitArgb"}};

/// Packed ARGB colour; (255,0,0,0) is opaque black.
inline constexpr HostOperation<467, 2, uint32_t(int alpha, int red, int green, int blue)> ColorUtilArgb{
    {"ColorUtilArgb"}};

/// Packed ARGB of a Windows RGB value (red in the low byte) with the alpha.
inline constexpr HostOperation<467, 3, uint32_t(int alpha, uint32_t colorref)> ColorUtilWithAlpha{
    {"ColorUtilWithAlpha"}};

/// A Windows RGB value with red in the low byte, for GDI pens and brushes.
inline constexpr HostOperation<467, 4, uint32_t(int red, int green, int blue)> ColorUtilRgb{{"ColorUtilRgb"}};
