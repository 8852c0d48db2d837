// PDF text strings as bytes, and memory that the host hands out.
//
// Reading a PDF text string understands UTF-16 and UTF-8 with their marks, and PDFDocEncoding. Writing takes
// PDFDocEncoding when it can hold the text, else UTF-16. Equal texts give equal bytes, and reading gives the text back.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// The text of a PDF text string.
inline constexpr HostOperation<10, 3, void(QS_ByteString* bytes, int, QS_WideString** out)> HostUtilityDecodeText{
    {"HostUtilityDecodeText"}};

/// Answers the same as HostUtilityDecodeText.
inline constexpr HostOperation<10, 4, void(const uint8_t* bytes, uint32_t length, int, QS_WideString** out)>
    HostUtilityDecodeTextBytes{{"HostUtilityDecodeTextBytes"}};

/// The pixels of an image as the controls of the UI library take them: rows of 32 bits with alpha, nothing between
/// them. Free them with HostUtilityFreeMemory. 0 on failure.
inline constexpr HostOperation<10, 14, int(QS_Bitmap* image, void** pixels, uint32_t* pixelBits, int, int)>
    HostUtilityImageToBitmap{{"HostUtilityImageToBitmap"}};

/// Frees memory that an operation has handed out, when its contract says so.
inline constexpr HostOperation<10, 15, void(void* block)> HostUtilityFreeMemory{{"HostUtilityFreeMemory"}};

/// The PDF text string of a text. Length -1 means up to the NUL.
inline constexpr HostOperation<10, 17, void(const char16_t* text, int length, int, QS_ByteString** out)>
    HostUtilityEncodeTextN{{"HostUtilityEncodeTextN"}};
