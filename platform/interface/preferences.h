// The user's settings, by section and key. They are kept between runs.
//
// Sections and keys are taken as they are written: "A//B" is a section of its own.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Stores a number.
inline constexpr HostOperation<265, 1, void(const char16_t* section, const char16_t* key, int value)> PreferencesSetInt{
    {"PreferencesSetInt"}};

/// Stores bytes.
inline constexpr HostOperation<265, 2,
                               void(const char16_t* section, const char16_t* key, const void* data, uint32_t size)>
    PreferencesSetBinary{{"PreferencesSetBinary"}};

/// Stores a text, an empty one too.
inline constexpr HostOperation<265, 3, void(const char16_t* section, const char16_t* key, const char16_t* text)>
    PreferencesSetString{{"PreferencesSetString"}};

/// The stored number; the default when there is none.
inline constexpr HostOperation<265, 4, int(const char16_t* section, const char16_t* key, int defaultValue)>
    PreferencesGetInt{{"PreferencesGetInt"}};

/// The stored bytes, in a new array of `char` that the caller frees with delete[]; 0 when there are none.
inline constexpr HostOperation<265, 5, int(const char16_t* section, const char16_t* key, void** buffer, uint32_t* size)>
    PreferencesGetBinary{{"PreferencesGetBinary"}};

/// The stored text; the default, and an answer of 0, when there is none.
inline constexpr HostOperation<
    265, 6, int(const char16_t* section, const char16_t* key, QS_WideString** out, const char16_t* defaultText)>
    PreferencesGetString{{"PreferencesGetString"}};
