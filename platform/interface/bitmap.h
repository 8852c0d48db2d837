// Bitmaps, decoded images and icons.
//
// Formats: 1 and 8 bits with a palette or gray, 24 and 32 bits, 0x220 for 32 bits with alpha, and the masks 0x101 (1
// bit) and 0x108 (8 bits), which say how far they cover. Colours are 0xAARRGGBB, the pixels of 24 and 32 bits begin
// with blue. The first row is the upper one.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

// Bitmaps.

/// A new bitmap without pixels; release with BitmapRelease.
inline constexpr HostOperation<2, 0, QS_Bitmap*()> BitmapNew{{"BitmapNew"}};

/// Gives the bitmap new, empty pixels; 0 when the format is unknown or the size out of reach.
inline constexpr HostOperation<2, 1, int(QS_Bitmap* bitmap, int width, int height, int format, int, int)> BitmapCreate{
    {"BitmapCreate"}};

/// Frees the bitmap.
inline constexpr HostOperation<2, 2, void(QS_Bitmap* bitmap)> BitmapRelease{{"BitmapRelease"}};

/// The number of bytes in a row.
inline constexpr HostOperation<2, 6, int(QS_Bitmap* bitmap)> BitmapGetPitch{{"BitmapGetPitch"}};

/// The rows of pixels, valid until the bitmap gets others.
inline constexpr HostOperation<2, 8, uint8_t*(QS_Bitmap* bitmap)> BitmapGetBuffer{{"BitmapGetBuffer"}};

/// Fills the bitmap with one colour.
inline constexpr HostOperation<2, 13, void(QS_Bitmap* bitmap, uint32_t color)> BitmapClear{{"BitmapClear"}};

/// Draws the upper left part of the source, in that size, over the target at (`left`, `top`). The source's alpha
/// counts. 0 on failure.
inline constexpr HostOperation<
    2, 22, int(QS_Bitmap* target, int left, int top, int width, int height, QS_Bitmap* source, int, int, int)>
    BitmapTransfer{{"BitmapTransfer"}};

// The size in pixels; 0 for an empty bitmap.
inline constexpr HostOperation<2, 900, int(QS_Bitmap* bitmap)> BitmapGetWidth{{"BitmapGetWidth"}};
inline constexpr HostOperation<2, 901, int(QS_Bitmap* bitmap)> BitmapGetHeight{{"BitmapGetHeight"}};

/// Gives the bitmap the pixels of the source; 0 on failure.
inline constexpr HostOperation<2, 55, int(QS_Bitmap* bitmap, QS_BitmapSource* source)> BitmapLoadFromSource{
    {"BitmapLoadFromSource"}};

/// Makes the mask, scaled to the size of the bitmap, the bitmap's alpha; 0 on failure.
inline constexpr HostOperation<2, 57, int(QS_Bitmap* bitmap, QS_BitmapSource* mask)> BitmapSetMask{{"BitmapSetMask"}};

/// The bitmap as a source. It lives as long as the bitmap and is not released.
inline constexpr HostOperation<2, 58, QS_BitmapSource*(QS_Bitmap* bitmap)> BitmapGetSource{{"BitmapGetSource"}};

// Sources: pictures to read from. Decoded images are sources of their own, every bitmap is one too.

/// Frees a source that an image operation has made.
inline constexpr HostOperation<471, 1, void(QS_BitmapSource* source)> BitmapSourceRelease{{"BitmapSourceRelease"}};

/// Non-zero for a mask.
inline constexpr HostOperation<471, 2, int(QS_BitmapSource* source)> BitmapSourceIsMask{{"BitmapSourceIsMask"}};

// Icons of the editor's skin.

/// The icon in that size, in the one colour `tint` (0x00BBGGRR) or, for 0xFFFFFFFF, in its own colours; release with
/// BitmapRelease. Null for an unknown name.
inline constexpr HostOperation<278, 2, QS_Bitmap*(const char16_t* name, int width, int height, uint32_t tint)>
    ImageLoaderLoad{{"ImageLoaderLoad"}};

// Encoding.

/// A new encoder; release with ImageEncoderRelease.
inline constexpr HostOperation<469, 0, QS_ImageEncoder*()> ImageEncoderNew{{"ImageEncoderNew"}};

/// Frees the encoder. What it has encoded stays.
inline constexpr HostOperation<469, 1, void(QS_ImageEncoder* encoder)> ImageEncoderRelease{{"ImageEncoderRelease"}};

/// Encodes a picture as JPEG, in gray for code 35 and in colour for 84. Free `data` with HostUtilityFreeMemory. 0 on
/// failure.
inline constexpr HostOperation<469, 7,
                               int(QS_ImageEncoder* encoder, QS_BitmapSource* source, uint8_t** data, uint32_t* size,
                                   int code, int, int, int, int, int, int)>
    ImageEncoderEncode{{"ImageEncoderEncode"}};
