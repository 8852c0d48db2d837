// PDF text strings and host memory.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Decodes the bytes of a PDF text string: UTF-16 with mark, UTF-8 with mark, else PDFDocEncoding.
inline constexpr HostOperation<10, 3, void(QS_ByteString* bytes, int zero, QS_WideString** out)> HostUtilityDecodeText{
    {"HostUtilityDecodeText"}};

/// Decodes the bytes of a PDF text string, as HostUtilityDecodeText.
inline constexpr HostOperation<10, 4, void(const uint8_t* bytes, uint32_t length, int encoding, QS_WideString** out)>
    HostUtilityDecodeTextBytes{{"HostUtilityDecodeTextBytes"}};

/// UTF-8 text (length -1: up to the NUL) as the bytes of a PDF text string.
inline constexpr HostOperation<10, 5, void(const char* utf8Text, int length, int encoding, QS_ByteString** out)>
    HostUtilityEncodeText{{"HostUtilityEncodeText"}};

/// Turns a host image into a platform bitmap, its pixels row by row with four bytes each, and writes a 32-bit companion
/// value that is passed on to the tree view unread; non-zero on success; bitmap owned, free with
/// HostUtilityFreeMemory; last two arguments 0.
inline constexpr HostOperation<10, 14,
                               int(QS_Bitmap* image, void** outBitmap, uint32_t* outExtra, int zero1, int zero2)>
    HostUtilityImageToBitmap{{"HostUtilityImageToBitmap"}};

/// Frees a pixel buffer that an image loader handed out; called once the tree or button has taken the image.
inline constexpr HostOperation<10, 15, void(void* block)> HostUtilityFreeMemory{{"HostUtilityFreeMemory"}};

/// Encodes text as PDF text-string bytes; must be the inverse of HostUtilityDecodeText and give equal bytes for
/// equal text (element IDs are looked up by them).
inline constexpr HostOperation<10, 17, void(const char16_t* text, int length, int zero, QS_ByteString** out)>
    HostUtilityEncodeTextN{{"HostUtilityEncodeTextN"}};
