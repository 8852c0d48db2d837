#include "platform/host/recognition/text/quote_lines.h"

#include <algorithm>
#include <cmath>
#include <span>
#include <string>

#include "platform/host/recognition/lines/line_pairs.h"
#include "platform/host/recognition/text/heading_signs.h"

namespace host {

namespace {

using Lines = std::span<const LayoutLine>;

/// Whether the next line stands right below the last one and is centred on the same axis, or flush with it.
bool IsNext(const LayoutLine& last, const LayoutLine& next) {
  constexpr double kFarthest = 1.8;  // of the size
  constexpr double kOnePlace = 0.3;  // of the size
  const double em = std::max(last.look.size, next.look.size);
  const bool isCentered = std::abs(next.start + next.end - last.start - last.end) < 2 * kOnePlace * em;
  return AreStacked(last, next) && last.baseline - next.baseline < kFarthest * em &&
         (isCentered || std::abs(next.start - last.start) < kOnePlace * em);
}

/// Whether a line in the middle is larger than the first and the last one. A title is followed by what is smaller.
bool StressesWords(Lines lines) {
  constexpr double kStressed = 1.08;
  const double ends = std::max(lines.front().look.size, lines.back().look.size);
  return std::ranges::any_of(lines, [&](const LayoutLine& line) { return line.look.size > kStressed * ends; });
}

/// Whether the lines are one sentence. Titles below each other have numbers, and no full stop.
bool IsSentence(Lines lines) {
  std::u16string text;
  for (const LayoutLine& line : lines) text += u' ' + line.text;
  return HeardText(text, {}, lines.front().look.size, false).EndsSentence() &&
         std::ranges::all_of(lines, [](const LayoutLine& line) { return line.label.kind == LineLabel::kNone; });
}

}  // namespace

std::vector<int> FindQuotes(const std::vector<LayoutLine>& lines, const TextLook& body) {
  constexpr size_t kFewest = 3;
  constexpr double kLarger = 1.15;
  std::vector<int> quotes(lines.size());
  const auto isLarge = [&](const LayoutLine& line) { return line.look.size > kLarger * body.size; };
  int count = 0;
  for (size_t first = 0, end; first < lines.size(); first = end) {
    end = first + 1;
    if (!isLarge(lines[first])) continue;
    while (end < lines.size() && isLarge(lines[end]) && IsNext(lines[end - 1], lines[end])) ++end;
    const Lines run = Lines(lines).subspan(first, end - first);
    if (run.size() < kFewest || !StressesWords(run) || !IsSentence(run) || !HasTextAbove(run.front(), lines, body))
      continue;
    std::fill(quotes.begin() + first, quotes.begin() + end, ++count);
  }
  return quotes;
}

}  // namespace host
