// Bitmaps, decoded picture sources, skin images and the image encoder.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// New empty bitmap; owned, release with BitmapRelease.
inline constexpr HostOperation<2, 0, QS_Bitmap*()> BitmapNew{{"BitmapNew"}};

/// Allocates the pixels; formats are 24 and 32 bits, the 8-bit mask 0x108 and 0x220 (32 bits with alpha); non-
/// zero on success.
inline constexpr HostOperation<2, 1, int(QS_Bitmap* bitmap, int width, int height, int format, int, int)> BitmapCreate{
    {"BitmapCreate"}};

/// Releases a bitmap made by BitmapNew or an image answered by ImageLoaderLoad.
inline constexpr HostOperation<2, 2, void(QS_Bitmap* image)> BitmapRelease{{"BitmapRelease"}};

/// Format code: 0x101, 1, 0x108, 8, 24, 32 or 0x220.
inline constexpr HostOperation<2, 5, int(QS_Bitmap* bitmap)> BitmapGetFormat{{"BitmapGetFormat"}};

/// Bytes per row.
inline constexpr HostOperation<2, 6, int(QS_Bitmap* bitmap)> BitmapGetPitch{{"BitmapGetPitch"}};

/// Borrowed palette (ARGB entries), 0 when the bitmap has none.
inline constexpr HostOperation<2, 7, const uint32_t*(QS_Bitmap* bitmap)> BitmapGetPalette{{"BitmapGetPalette"}};

/// Borrowed pixel rows, first row first.
inline constexpr HostOperation<2, 8, uint8_t*(QS_Bitmap* bitmap)> BitmapGetBuffer{{"BitmapGetBuffer"}};

/// Converts the bitmap to the format in place; non-zero on success.
inline constexpr HostOperation<2, 12, int(QS_Bitmap* bitmap, int format, int, int)> BitmapConvertFormat{
    {"BitmapConvertFormat"}};

/// Fills the whole bitmap with one colour.
inline constexpr HostOperation<2, 13, void(QS_Bitmap* bitmap, uint32_t colour)> BitmapClear{{"BitmapClear"}};

/// Copies source over dest at left, top, blending its alpha; non-zero on success.
inline constexpr HostOperation<
    2, 22, int(QS_Bitmap* dest, int left, int top, int width, int height, QS_Bitmap* source, int, int, int)>
    BitmapTransfer{{"BitmapTransfer"}};

/// ARGB colour of the palette entry.
inline constexpr HostOperation<2, 32, uint32_t(QS_Bitmap* bitmap, int index)> BitmapGetPaletteEntry{
    {"BitmapGetPaletteEntry"}};

/// Copy of the part left,top,right,bottom in device pixels, or of the whole for 0; clipped to the bitmap; owned,
/// release with BitmapRelease; 0 on failure.
inline constexpr HostOperation<2, 34, QS_Bitmap*(QS_Bitmap* bitmap, const IntRect* clip)> BitmapClone{{"BitmapClone"}};

/// Scaled copy (last two 0), made also when the size is already right; owned, release with BitmapRelease; 0 on
/// failure.
inline constexpr HostOperation<2, 37, QS_Bitmap*(QS_Bitmap* bitmap, int width, int height, int, int)> BitmapStretchTo{
    {"BitmapStretchTo"}};

/// Fills a new bitmap with the source's decoded pixels; non-zero on success.
inline constexpr HostOperation<2, 55, int(QS_Bitmap* bitmap, QS_BitmapSource* source)> BitmapLoadFromSource{
    {"BitmapLoadFromSource"}};

/// Attaches the mask as alpha, scaled to the bitmap when sizes differ.
inline constexpr HostOperation<2, 57, int(QS_Bitmap* bitmap, QS_BitmapSource* mask)> BitmapSetMask{{"BitmapSetMask"}};

/// The bitmap seen as a source; borrowed, lives as long as the bitmap.
inline constexpr HostOperation<2, 58, QS_BitmapSource*(QS_Bitmap* bitmap)> BitmapGetSource{{"BitmapGetSource"}};

/// Frees an owned source; nothing for 0.
inline constexpr HostOperation<471, 1, void(QS_BitmapSource* source)> BitmapSourceRelease{{"BitmapSourceRelease"}};

/// Non-zero for formats 0x101 and 0x108.
inline constexpr HostOperation<471, 2, int(QS_BitmapSource* source)> BitmapSourceIsMask{{"BitmapSourceIsMask"}};

/// New bitmap in that format (0x108, then 0,0); owned, release with BitmapRelease.
inline constexpr HostOperation<471, 3, QS_Bitmap*(QS_BitmapSource* source, int format, int, int)>
    BitmapSourceConvertFormat{{"BitmapSourceConvertFormat"}};

/// Named skin image at the size, tinted unless colour is 0xFFFFFFFF; owned, release with BitmapRelease; null for
/// an unknown name.
inline constexpr HostOperation<278, 2, QS_Bitmap*(const char16_t* name, int width, int height, uint32_t tint)>
    ImageLoaderLoad{{"ImageLoaderLoad"}};

/// Image encoder; owned, release with ImageEncoderRelease.
inline constexpr HostOperation<469, 0, QS_ImageEncoder*()> ImageEncoderNew{{"ImageEncoderNew"}};

/// Frees the encoder, not its output.
inline constexpr HostOperation<469, 1, void(QS_ImageEncoder* encoder)> ImageEncoderRelease{{"ImageEncoderRelease"}};

/// Encodes as JPEG: code 35 gray, 84 colour (six zeros follow); data is freed with HostUtilityFreeMemory; 0 on
/// failure.
inline constexpr HostOperation<469, 7,
                               int(QS_ImageEncoder* encoder, QS_BitmapSource* source, uint8_t** data, uint32_t* size,
                                   int code, int, int, int, int, int, int)>
    ImageEncoderEncode{{"ImageEncoderEncode"}};
