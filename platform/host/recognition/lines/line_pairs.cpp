#include "platform/host/recognition/lines/line_pairs.h"

#include <algorithm>
#include <cmath>

#include "platform/host/text_page/letters.h"

namespace host {

bool IsMidSentence(const LayoutLine& last, const LayoutLine& next) {
  if (last.text.empty()) return false;
  const char16_t end = last.text.back();
  return BeginsSmall(next.text) && (IsSmall(end) || KeepsSentenceOpen(end));
}

bool MayBeMidSentence(const LayoutLine& last, const LayoutLine& next) {
  constexpr double kNarrowestText = 15;  // of the size
  return !last.text.empty() && IsCaseless(last.text.back()) && BeginsCaseless(next.text) &&
         last.Width() > kNarrowestText * last.look.size;
}

bool RunsOver(const LayoutLine& last, const LayoutLine& next) {
  if (last.look.isFixed || last.text.empty()) return false;
  const char16_t end = last.text.back();
  return IsLetter(end) || KeepsSentenceOpen(end) || (BeginsSmall(next.text) && !EndsStatement(end));
}

bool AreStacked(const LayoutLine& upper, const LayoutLine& lower) {
  return upper.baseline - lower.baseline > 0.5 * std::min(upper.look.size, lower.look.size) &&
         upper.start < lower.end && lower.start < upper.end;
}

bool AreAlike(const TextLook& a, const TextLook& b) {
  return std::abs(a.size - b.size) < 0.12 * std::max(a.size, b.size);
}

HeardText HeardTextOf(const LayoutLine& line) {
  return {line.look.isFixed ? std::u16string_view() : line.text, line.box, line.look.size, line.look.isBold};
}

std::vector<HeardText> HeardTextsOf(std::span<const LayoutLine> lines) {
  std::vector<HeardText> texts;
  for (const LayoutLine& line : lines) texts.push_back(HeardTextOf(line));
  return texts;
}

}  // namespace host
