// Images.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Stream of the image XObject, borrowed; 0 for an inline image without one.
inline constexpr HostOperation<113, 4, QPD_Stream*(QPD_Image* image)> PDFImageGetStream{{"PDFImageGetStream"}};

/// Borrowed image dictionary, 0 when none.
inline constexpr HostOperation<113, 5, QPD_Dictionary*(QPD_Image* image)> PDFImageGetDict{{"PDFImageGetDict"}};

/// Height in samples.
inline constexpr HostOperation<113, 8, int(QPD_Image* image)> PDFImageGetHeight{{"PDFImageGetHeight"}};

/// Width in samples.
inline constexpr HostOperation<113, 9, int(QPD_Image* image)> PDFImageGetWidth{{"PDFImageGetWidth"}};

/// Decodes the image and its mask (numbers all 0); non-zero on success.
inline constexpr HostOperation<113, 16, int(QPD_Image* image, int, QPD_Dictionary* resources, int, int, int)>
    PDFImageLoadBitmap{{"PDFImageLoadBitmap"}};

/// The picture decoded by PDFImageLoadBitmap, owned, release with BitmapSourceRelease.
inline constexpr HostOperation<113, 26, QS_BitmapSource*(QPD_Image* image)> PDFImageGetBitmap{{"PDFImageGetBitmap"}};

/// The mask decoded by PDFImageLoadBitmap, owned, release with BitmapSourceRelease; 0 when there is none.
inline constexpr HostOperation<113, 27, QS_BitmapSource*(QPD_Image* image)> PDFImageGetMask{{"PDFImageGetMask"}};

/// Decodes directly; 0 on failure; picture and mask are owned, release with BitmapSourceRelease.
inline constexpr HostOperation<
    113, 28, QS_BitmapSource*(QPD_Image* image, QS_BitmapSource** mask, uint32_t* value, int, int, int)>
    PDFImageDecodeBitmap{{"PDFImageDecodeBitmap"}};

/// Non-zero when the image must go through PDFImageLoadBitmap.
inline constexpr HostOperation<113, 29, int(QPD_Image* image)> PDFImageUseFullLoad{{"PDFImageUseFullLoad"}};
