#include "platform/host/recognition/words/sheet_headings.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <string>

namespace host {

namespace {

/// Returns the heading of the next column or row: "10" behind "9", "AA" behind "Z". Returns nothing for other texts.
std::u16string Next(std::u16string text) {
  const bool isNumber = !text.empty() && text.front() >= u'1' && text.front() <= u'9';
  const char16_t first = isNumber ? u'0' : u'A';
  const char16_t last = isNumber ? u'9' : u'Z';
  const auto isOther = [=](char16_t unit) { return unit < first || unit > last; };
  if (text.empty() || std::ranges::any_of(text, isOther)) return {};
  for (size_t i = text.size(); i-- > 0; text[i] = first)
    if (text[i] != last) {
      ++text[i];
      return text;
    }
  return (isNumber ? u'1' : u'A') + text;
}

using Pieces = std::vector<TextPiece>;

/// Returns the end of the headings that count on from the first one and were painted in one go: letters to the right,
/// numbers downwards.
Pieces::iterator EndOfCount(Pieces::iterator first, Pieces::iterator end) {
  const bool isDown = first->text.front() <= u'9';
  const auto goesOn = [isDown](const TextPiece& piece, const TextPiece& next) {
    const double right = next.box.left + next.box.right - piece.box.left - piece.box.right;
    const double down = piece.baseline - next.baseline;
    return next.turn == 0 && next.text == Next(piece.text) &&
           (isDown ? down > piece.size / 2 && std::abs(right) < piece.size
                   : right > 2 * piece.size && std::abs(down) < piece.size / 2);
  };
  auto last = std::adjacent_find(first, end, std::not_fn(goesOn));
  return last == end ? end : last + 1;
}

}  // namespace

void MarkSheetHeadings(std::vector<TextPiece>* texts) {
  constexpr std::ptrdiff_t kFewest = 2;
  for (auto letters = texts->begin(); letters != texts->end(); ++letters) {
    if (letters->turn != 0 || letters->text.empty() || letters->text.front() < u'A' || Next(letters->text).empty())
      continue;
    const auto numbers = EndOfCount(letters, texts->end());
    if (numbers - letters < kFewest || numbers == texts->end() || Next(numbers->text).empty() ||
        numbers->text.front() > u'9')
      continue;
    const auto end = EndOfCount(numbers, texts->end());
    const auto isNumbered = [&](const TextPiece& number) {
      return std::ranges::any_of(*texts, [&](const TextPiece& piece) {
        return piece.box.left > number.box.right && std::abs(piece.baseline - number.baseline) < number.size / 2;
      });
    };
    // A form has nothing beside its numbers, and headings that somebody has typed are painted with their rows.
    const bool areAround = numbers->baseline < letters->baseline && numbers->box.right < letters->box.left;
    if (end - numbers < kFewest || !areAround || 2 * std::count_if(numbers, end, isNumbered) < end - numbers) continue;
    for (auto piece = letters; piece != end; ++piece) piece->isUnread = true;
    letters = end - 1;
  }
}

}  // namespace host
