// Numbers of a table that can be added up.
#pragma once

#include <cstdint>
#include <string>

namespace host {

/// The most letters of a unit or a currency beside a number.
inline constexpr int kLongestUnit = 3;

/// Whether the signs between digits part thousands in the text before the place. Days and months are shorter than three
/// digits.
bool PartThousands(const std::u16string& text, size_t end);
/// Whether the text is one number, perhaps with its unit, or a dash for nothing. Dates, times and ranges are no
/// amounts.
bool IsAmount(const std::u16string& text);
/// Returns the amount in the smallest unit that is written, such as cents.
int64_t SmallestUnits(const std::u16string& amount);

}  // namespace host
