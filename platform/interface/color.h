// Packed colours: 0xAARRGGBB for what the host draws, 0x00BBGGRR for Windows. Each part is a number from 0 to 255.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// The colour 0xAARRGGBB.
inline constexpr HostOperation<467, 2, uint32_t(int alpha, int red, int green, int blue)> ColorUtilArgb{
    {"ColorUtilArgb"}};

/// The colour 0xAARRGGBB of a Windows colour.
inline constexpr HostOperation<467, 3, uint32_t(int alpha, uint32_t colorref)> ColorUtilWithAlpha{
    {"ColorUtilWithAlpha"}};

/// The Windows colour 0x00BBGGRR, for pens and brushes.
inline constexpr HostOperation<467, 4, uint32_t(int red, int green, int blue)> ColorUtilRgb{{"ColorUtilRgb"}};
