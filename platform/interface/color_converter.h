// Names and converts the colours of page objects.
//
// `resources` is what PDFPageGetColorContext or PDFFormGetColorContext gives for the content that holds the object.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// A new converter; release with ColorConverterRelease.
inline constexpr HostOperation<232, 0, QPD_ColorConverter*(QPD_Document* document)> ColorConverterNew{
    {"ColorConverterNew"}};

/// Frees the converter.
inline constexpr HostOperation<232, 1, void(QPD_ColorConverter* converter)> ColorConverterRelease{
    {"ColorConverterRelease"}};

/// Sets the folder with the colour profiles that can be embedded.
inline constexpr HostOperation<232, 2, void(QPD_ColorConverter* converter, QS_WideString* folder)>
    ColorConverterSetIccFolder{{"ColorConverterSetIccFolder"}};

/// The colour space that the object uses, such as "DeviceRGB" or the name of a profile, in UTF-8. Empty for an object
/// without colour.
inline constexpr HostOperation<
    232, 3, void(QPD_ColorConverter* converter, QPD_PageObject* object, QPD_Dictionary* resources, QS_ByteString** out)>
    ColorConverterGetColorSpaceName{{"ColorConverterGetColorSpaceName"}};

/// Converts the colours of the object, and the samples of an image. 0 when that is not possible; the object is then as
/// it was. Null for the resources means those of the page. Targets: 1 gray, 2 RGB, 3 CMYK. Intents: 0 perceptual, 1
/// relative colorimetric, 2 saturation, 3 absolute colorimetric. Flags: 1 embed the profile, 2 preserve black, 4 turn
/// gray into CMYK black, 8 preserve CMYK primaries.
inline constexpr HostOperation<232, 6,
                               int(QPD_ColorConverter* converter, QPD_Page* page, QPD_Dictionary* resources,
                                   QPD_PageObject* object, uint32_t target, uint32_t intent, uint8_t flags)>
    ColorConverterConvert{{"ColorConverterConvert"}};
