// Images of page objects: ImageObjectGetImage.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// The image XObject; null for an inline image.
inline constexpr HostOperation<113, 4, QPD_Stream*(QPD_Image* image)> PDFImageGetStream{{"PDFImageGetStream"}};

/// The height in samples.
inline constexpr HostOperation<113, 8, int(QPD_Image* image)> PDFImageGetHeight{{"PDFImageGetHeight"}};

/// The width in samples.
inline constexpr HostOperation<113, 9, int(QPD_Image* image)> PDFImageGetWidth{{"PDFImageGetWidth"}};

// Decoding. Pictures and masks are sources, see bitmap.h. The mask says how far the picture covers what is below it, in
// a size of its own.

/// Decodes the image and its mask, for PDFImageGetBitmap and PDFImageGetMask; 0 on failure. Named colour spaces are
/// looked up in the resources.
inline constexpr HostOperation<113, 16, int(QPD_Image* image, int, QPD_Dictionary* resources, int, int, int)>
    PDFImageLoadBitmap{{"PDFImageLoadBitmap"}};

/// Hands over the picture that PDFImageLoadBitmap has decoded for this image just before; release with
/// BitmapSourceRelease. Null when there is none.
inline constexpr HostOperation<113, 26, QS_BitmapSource*(QPD_Image* image)> PDFImageGetBitmap{{"PDFImageGetBitmap"}};

/// Hands over the mask that PDFImageLoadBitmap has decoded; null when the image has none. Release it with
/// BitmapSourceRelease.
inline constexpr HostOperation<113, 27, QS_BitmapSource*(QPD_Image* image)> PDFImageGetMask{{"PDFImageGetMask"}};
