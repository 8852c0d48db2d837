// Finds numbers at the beginning of lines that count on from one line to another.
#pragma once

#include <string_view>
#include <vector>

#include "platform/host/recognition/text/text_block.h"

namespace host {

/// Returns for each line whether it is one of several numbered ones. Running text can begin a line with a number, but
/// hardly another one below it with the next number.
std::vector<bool> FindNumbered(const std::vector<LayoutLine>& lines);

/// Sets the labels of lines without a blank behind the number: "10.Planning" below "9. Sales".
void FindCloseNumbers(std::vector<LayoutLine>* lines);

/// A number behind a name at the beginning of a line, such as "TOP 2" or "§ 12".
struct NamedNumber {
  std::u16string_view name;
  /// The number; 0 when the line has none.
  int value = 0;

  bool IsFollowedBy(const NamedNumber& next) const { return value > 0 && next.value == value + 1 && next.name == name; }
};

NamedNumber NamedNumberOf(std::u16string_view line);

/// Whether the next line counts on under the same name, as "§ 13" does behind "§ 12".
bool CountsOn(const LayoutLine& line, const LayoutLine& next);

/// Sets `isListed` among the blocks of a page.
void FindListed(std::vector<TextBlock>* blocks);

}  // namespace host
