// Numbers of a table that can be added up.
#pragma once

#include <cstdint>
#include <string>

namespace host {

/// The most letters of a unit or a currency beside a number.
inline constexpr int kLongestUnit = 3;

/// Up to there, do the signs between digits part thousands? Days and months are shorter.
bool PartThousands(const std::u16string& text, size_t end);
/// One number, perhaps with its unit, or a dash for nothing: no date, no time and no range.
bool IsAmount(const std::u16string& text);
/// In the smallest unit that is written, such as cents.
int64_t SmallestUnits(const std::u16string& amount);

}  // namespace host
