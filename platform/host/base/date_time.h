// A moment with the clock time of some place, as documents store it.
#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "platform/interface/types.h"

struct QS_DateTime {
  enum Field { kYear, kMonth, kWeekday, kDay, kHour, kMinute, kSecond, kMillisecond, kFieldCount };

  std::array<uint16_t, kFieldCount> fields{};
  /// The distance in minutes east of UTC; none when it is not known.
  std::optional<int> offset;

  static QS_DateTime Now();
  /// Reads "D:YYYYMMDDHHmmSSOHH'mm'", where everything behind the year may be missing. Nothing when it is no such date.
  static std::optional<QS_DateTime> FromPdf(std::string_view text);

  std::string Pdf() const;
  /// The date as XMP metadata have it: "YYYY-MM-DDThh:mm:ss+hh:mm".
  std::string Xmp() const;
  /// Sets the weekday from the date. False when there is no such moment.
  bool Complete();
};
