// Colour spaces of page objects.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// New converter, owned, release with ColorConverterRelease.
inline constexpr HostOperation<232, 0, QPD_ColorConverter*(QPD_Document* doc)> ColorConverterNew{{"ColorConverterNew"}};

/// Frees the converter.
inline constexpr HostOperation<232, 1, void(QPD_ColorConverter* converter)> ColorConverterRelease{
    {"ColorConverterRelease"}};

/// Folder with colour profiles.
inline constexpr HostOperation<232, 2, void(QPD_ColorConverter* converter, QS_WideString* folder)>
    ColorConverterSetIccFolder{{"ColorConverterSetIccFolder"}};

/// Name of the colour space the object uses as UTF-8; empty when it has none.
inline constexpr HostOperation<232, 3,
                               void(QPD_ColorConverter* converter, QPD_PageObject* object, QPD_Dictionary* colorContext,
                                    QS_ByteString** out)>
    ColorConverterGetColorSpaceName{{"ColorConverterGetColorSpaceName"}};

/// Converts the object's colours in place; colorContext 0 is the page's; target 1 gray, 2 RGB, 3 CMYK; intent 0
/// perceptual, 1 relative colorimetric, 2 saturation, 3 absolute colorimetric; flags: 1 embed profile, 2 preserve
/// black, 4 promote CMYK black, 8 preserve CMYK primaries.
inline constexpr HostOperation<232, 6,
                               int(QPD_ColorConverter* converter, QPD_Page* page, QPD_Dictionary* colorContext,
                                   QPD_PageObject* object, uint32_t target, uint32_t intent, uint8_t flags)>
    ColorConverterConvert{{"ColorConverterConvert"}};
