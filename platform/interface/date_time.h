// Dates as documents store them.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// New value holding the present moment, owned, release with DateTimeDestroy.
inline constexpr HostOperation<261, 0, QS_DateTime*()> DateTimeNew{{"DateTimeNew"}};

/// Parses a PDF date D:YYYYMMDDHHmmSS... (flag 1); owned, release with DateTimeDestroy; 0 when it cannot be read.
inline constexpr HostOperation<261, 1, QS_DateTime*(const char* text, int flag)> DateTimeFromText{{"DateTimeFromText"}};

/// PDF date text, D:YYYYMMDDHHmmSS with offset.
inline constexpr HostOperation<261, 6, void(QS_DateTime* value, QS_ByteString** out)> DateTimeToText{
    {"DateTimeToText"}};

/// Borrowed record of 16-bit fields: 0 year, 1 month, 2 weekday, 3 day, 4 hour, 5 minute, 6 second, 7
/// milliseconds.
inline constexpr HostOperation<261, 7, const uint16_t*(QS_DateTime* dateTime)> DateTimeGetFields{{"DateTimeGetFields"}};

/// Frees the date-time.
inline constexpr HostOperation<261, 24, void(QS_DateTime* value)> DateTimeDestroy{{"DateTimeDestroy"}};
