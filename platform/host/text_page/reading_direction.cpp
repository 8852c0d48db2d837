#include "platform/host/text_page/reading_direction.h"

#include <algorithm>
#include <numeric>

namespace host {

namespace {

enum class Direction { kNone, kLeftToRight, kRightToLeft };

/// Digits run from left to right in every script, and so do the signs that Arabic has within numbers.
bool IsDigit(char16_t unit) {
  return (unit >= '0' && unit <= '9') || (unit >= 0x0660 && unit <= 0x0669) || (unit >= 0x06F0 && unit <= 0x06F9);
}

Direction DirectionOf(std::u16string_view text) {
  const char16_t first = text.empty() ? 0 : text[0];
  if (IsRightToLeft(text)) return Direction::kRightToLeft;
  if (IsDigit(first)) return Direction::kLeftToRight;
  const bool isLetter = (first >= 'A' && first <= 'Z') || (first >= 'a' && first <= 'z') || first >= 0xC0;
  const bool isPunctuation = first >= 0x2000 && first < 0x2C00;
  return isLetter && !isPunctuation ? Direction::kLeftToRight : Direction::kNone;
}

/// Signs and spaces take the direction of their neighbours when these agree, else that of the line.
void Resolve(std::vector<Direction>& directions, Direction ofLine) {
  Direction before = ofLine;
  for (size_t i = 0; i < directions.size(); ++i) {
    if (directions[i] != Direction::kNone) {
      before = directions[i];
      continue;
    }
    const auto next = std::find_if(directions.begin() + i, directions.end(),
                                   [](Direction direction) { return direction != Direction::kNone; });
    const Direction after = next == directions.end() ? ofLine : *next;
    std::fill(directions.begin() + i, next, before == after ? before : ofLine);
  }
}

}  // namespace

bool IsRightToLeft(std::u16string_view text) {
  const char16_t first = text.empty() ? 0 : text[0];
  if (IsDigit(first)) return false;
  return (first >= 0x0590 && first < 0x0900) || (first >= 0xFB1D && first < 0xFE00) ||
         (first >= 0xFE70 && first < 0xFEFF);
}

std::vector<int> ReadingOrder(const std::vector<std::u16string_view>& texts) {
  int fromRight = 0;
  int fromLeft = 0;
  for (std::u16string_view text : texts) {
    const Direction direction = DirectionOf(text);
    fromRight += direction == Direction::kRightToLeft;
    fromLeft += direction == Direction::kLeftToRight;
  }
  return ReadingOrder(texts, fromRight >= fromLeft);
}

std::vector<int> ReadingOrder(const std::vector<std::u16string_view>& texts, bool isFromRight) {
  std::vector<int> order(texts.size());
  std::iota(order.begin(), order.end(), 0);
  std::vector<Direction> directions(texts.size());
  std::transform(texts.begin(), texts.end(), directions.begin(), DirectionOf);
  const Direction ofLine = isFromRight ? Direction::kRightToLeft : Direction::kLeftToRight;
  Resolve(directions, ofLine);

  // Runs against the direction of the line are turned around; a right-to-left line is turned around as a whole.
  for (size_t i = 0, end; i < order.size(); i = end) {
    for (end = i + 1; end < order.size() && directions[end] == directions[i];) ++end;
    if (directions[i] != ofLine) std::reverse(order.begin() + i, order.begin() + end);
  }
  if (isFromRight) std::reverse(order.begin(), order.end());
  return order;
}

}  // namespace host
