// Dates and times as documents store them.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// The present moment; release with DateTimeDestroy.
inline constexpr HostOperation<261, 0, QS_DateTime*()> DateTimeNew{{"DateTimeNew"}};

/// The moment of a PDF date such as "D:20240229123456+01'00'"; release with DateTimeDestroy. Null when the text is no
/// such date. The last argument is 1.
inline constexpr HostOperation<261, 1, QS_DateTime*(const char* text, int)> DateTimeFromText{{"DateTimeFromText"}};

/// The PDF date of the moment.
inline constexpr HostOperation<261, 6, void(QS_DateTime* value, QS_ByteString** out)> DateTimeToText{
    {"DateTimeToText"}};

/// Eight numbers: year, month (1 to 12), weekday (0 is Sunday), day, hour, minute, second, millisecond. Valid as long
/// as the value.
inline constexpr HostOperation<261, 7, const uint16_t*(QS_DateTime* value), kAlsoForNull> DateTimeGetFields{
    {"DateTimeGetFields"}};

/// Frees the value.
inline constexpr HostOperation<261, 24, void(QS_DateTime* value)> DateTimeDestroy{{"DateTimeDestroy"}};
