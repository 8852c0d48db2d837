// The store of the user's settings.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Stores an int; visible at once to PreferencesGetInt and kept between runs.
inline constexpr HostOperation<265, 1, void(const char16_t* section, const char16_t* key, int value)> PreferencesSetInt{
    {"PreferencesSetInt"}};

/// Stores a binary preference (64 bytes).
inline constexpr HostOperation<265, 2,
                               void(const char16_t* section, const char16_t* key, const void* data, uint32_t size)>
    PreferencesSetBinary{{"PreferencesSetBinary"}};

/// Stores a text; an empty text is a stored value.
inline constexpr HostOperation<265, 3, void(const char16_t* section, const char16_t* key, const char16_t* text)>
    PreferencesSetString{{"PreferencesSetString"}};

/// Stored integer, else the default; section names are taken literally (Accessibility//ContentPanel).
inline constexpr HostOperation<265, 4, int(const char16_t* section, const char16_t* key, int defaultValue)>
    PreferencesGetInt{{"PreferencesGetInt"}};

/// Non-zero = found; the buffer comes from new[] and the plug-in frees it with delete[].
inline constexpr HostOperation<265, 5,
                               int(const char16_t* section, const char16_t* key, void** outBuffer, uint32_t* outSize)>
    PreferencesGetBinary{{"PreferencesGetBinary"}};

/// Writes the stored text, or the default when the key is absent; non-zero when a value was stored.
inline constexpr HostOperation<
    265, 6, int(const char16_t* section, const char16_t* key, QS_WideString** out, const char16_t* defaultValue)>
    PreferencesGetString{{"PreferencesGetString"}};
