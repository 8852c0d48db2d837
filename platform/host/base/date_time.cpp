/*
 * Turns clock times into the texts of PDF and XMP dates, and PDF dates back into clock times.
 * `FromPdf` takes the text apart from the front with `TakeDigits`, leaves the rest to
 * `TakeOffset`, and lets `Complete` refuse impossible dates and derive the weekday. `Pdf` and
 * `Xmp` share `Spell` and differ only in their formats; neither checks the fields, so values set
 * by hand should go through `Complete` first.
 */
#include "platform/host/base/date_time.h"

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <ctime>

namespace {

/// Takes `count` digits off the front of the text. Nothing when there are fewer.
std::optional<int> TakeDigits(std::string_view& text, size_t count) {
  // The text is shortened only on success. `FromPdf` relies on this: in "D:2024Z" the month fails
  // at "Z", which is then still there for `TakeOffset`.
  if (text.size() < count) return std::nullopt;
  int number = 0;
  for (char digit : text.substr(0, count)) {
    if (digit < '0' || digit > '9') return std::nullopt;
    number = number * 10 + (digit - '0');
  }
  text.remove_prefix(count);
  return number;
}

/// Reads the distance from UTC at the end of a date: "Z", "+02'00'", "-0330".
std::optional<int> TakeOffset(std::string_view text) {
  if (text.empty()) return std::nullopt;
  const char sign = text.front();
  if (sign == 'Z') return 0;
  if (sign != '+' && sign != '-') return std::nullopt;
  text.remove_prefix(1);
  const std::optional<int> hours = TakeDigits(text, 2);
  if (!hours) return std::nullopt;
  if (text.starts_with('\'')) text.remove_prefix(1);
  // Missing minutes count as 0, so "+02" gives 120, while "-0330" gives -(3 * 60 + 30) = -210.
  const int minutes = *hours * 60 + TakeDigits(text, 2).value_or(0);
  return sign == '-' ? -minutes : minutes;
}

std::string Spell(const QS_DateTime& time, const char* format, const char* offsetFormat) {
  const auto& fields = time.fields;
  char text[64];
  int length = std::snprintf(text, sizeof text, format, fields[QS_DateTime::kYear], fields[QS_DateTime::kMonth],
                             fields[QS_DateTime::kDay], fields[QS_DateTime::kHour], fields[QS_DateTime::kMinute],
                             fields[QS_DateTime::kSecond]);
  if (time.offset) {
    // The sign is written apart, so the division needs the absolute value: -210 becomes "-03'30'"
    // in a PDF date.
    const int minutes = std::abs(*time.offset);
    length += std::snprintf(text + length, sizeof text - length, offsetFormat, *time.offset < 0 ? '-' : '+',
                            minutes / 60, minutes % 60);
  }
  return {text, static_cast<size_t>(length)};
}

}  // namespace

QS_DateTime QS_DateTime::Now() {
  const auto now = std::chrono::system_clock::now().time_since_epoch();
  const std::time_t seconds = std::chrono::duration_cast<std::chrono::seconds>(now).count();
  std::tm local{};
  localtime_r(&seconds, &local);
  QS_DateTime time;
  // The order must be that of `Field`, with the weekday between month and day. The system counts
  // years from 1900 and months from 0.
  const int values[] = {local.tm_year + 1900, local.tm_mon + 1, local.tm_wday, local.tm_mday,
                        local.tm_hour,        local.tm_min,     local.tm_sec};
  std::copy(std::begin(values), std::end(values), time.fields.begin());
  time.fields[kMillisecond] = std::chrono::duration_cast<std::chrono::milliseconds>(now).count() % 1000;
  time.offset = static_cast<int>(local.tm_gmtoff / 60);
  return time;
}

std::optional<QS_DateTime> QS_DateTime::FromPdf(std::string_view text) {
  if (text.starts_with("D:")) text.remove_prefix(2);
  const std::optional<int> year = TakeDigits(text, 4);
  if (!year) return std::nullopt;
  QS_DateTime time;
  time.fields[kYear] = *year;
  // No date has month or day 0, so both start at 1: "D:2024" is the first of January at midnight.
  time.fields[kMonth] = time.fields[kDay] = 1;
  for (Field field : {kMonth, kDay, kHour, kMinute, kSecond}) {
    const std::optional<int> value = TakeDigits(text, 2);
    if (!value) break;
    time.fields[field] = *value;
  }
  time.offset = TakeOffset(text);
  if (!time.Complete()) return std::nullopt;
  return time;
}

bool QS_DateTime::Complete() {
  const std::chrono::year_month_day date{std::chrono::year{fields[kYear]}, std::chrono::month{fields[kMonth]},
                                         std::chrono::day{fields[kDay]}};
  // A leap second, with the number 60, is allowed.
  if (!date.ok() || fields[kHour] > 23 || fields[kMinute] > 59 || fields[kSecond] > 60) return false;
  if (offset && std::abs(*offset) >= 24 * 60) return false;
  // Counted from 0 for Sunday, like `tm_wday` in `Now`.
  fields[kWeekday] = std::chrono::weekday(std::chrono::sys_days(date)).c_encoding();
  return true;
}

std::string QS_DateTime::Pdf() const { return Spell(*this, "D:%04d%02d%02d%02d%02d%02d", "%c%02d'%02d'"); }

std::string QS_DateTime::Xmp() const { return Spell(*this, "%04d-%02d-%02dT%02d:%02d:%02d", "%c%02d:%02d"); }
