// Numbers at the begin of lines that count on from one line to another.
#pragma once

#include <string_view>
#include <vector>

#include "platform/host/recognition/text/text_block.h"

namespace host {

/// Running text can begin a line with a number, but hardly another one below it with the next number.
std::vector<bool> FindNumbered(const std::vector<LayoutLine>& lines);

/// Sets the labels of lines without a blank behind the number: "10.Planning" below "9. Sales".
void FindCloseNumbers(std::vector<LayoutLine>* lines);

/// "TOP 2" above "TOP 3", or "§ 12" above "§ 13".
struct NamedNumber {
  std::u16string_view name;
  /// 0 without one.
  int value = 0;

  bool IsFollowedBy(const NamedNumber& next) const { return value > 0 && next.value == value + 1 && next.name == name; }
};

NamedNumber NamedNumberOf(std::u16string_view line);

/// True for a line that counts on under the same name: "§ 13" behind "§ 12".
bool CountsOn(const LayoutLine& line, const LayoutLine& next);

/// Sets `isListed` among the blocks of a page.
void FindListed(std::vector<TextBlock>* blocks);

}  // namespace host
