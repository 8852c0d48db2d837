#include "platform/host/recognition/text/numbered_lines.h"

#include <algorithm>

#include "platform/host/recognition/lines/line_pairs.h"

namespace host {

std::vector<bool> FindNumbered(const std::vector<LayoutLine>& lines) {
  constexpr size_t kNear = 40;
  constexpr size_t kNearInContents = 4;  // sections are named within their text, too
  std::vector<bool> isNumbered(lines.size());
  for (size_t i = 0; i < lines.size(); ++i) {
    const LayoutLine& line = lines[i];
    const bool isSection = line.label.kind == LineLabel::kSection;
    const bool isNumber = line.label.IsNumbering();
    if (!isNumber && (line.label.kind != LineLabel::kDash || !line.label.hangs)) continue;
    for (size_t next = i + 1; next < std::min(i + (isSection ? kNearInContents : kNear), lines.size()); ++next) {
      const LineLabel& other = lines[next].label;
      if (!(isNumber ? line.label.IsFollowedBy(other) : line.label == other) ||
          std::abs(lines[next].start - line.start) > line.look.size)
        continue;
      isNumbered[i] = isNumbered[next] = true;
      break;
    }
  }
  return isNumbered;
}

void FindListed(const std::vector<LayoutLine>& lines, std::vector<TextBlock>* blocks) {
  constexpr ptrdiff_t kFewest = 3;
  constexpr double kNextLine = 1.5;  // of the size
  const auto isNext = [&](const TextBlock& last, const TextBlock& next) {
    const LayoutLine& upper = lines[last.lines.front()];
    const LayoutLine& lower = lines[next.lines.front()];
    return last.lines.size() == 1 && last.label.kind == LineLabel::kNumber && last.label.IsFollowedBy(next.label) &&
           AreStacked(upper, lower) && upper.baseline - lower.baseline < kNextLine * lower.look.size;
  };
  for (auto begin = blocks->begin(); begin != blocks->end();) {
    auto end = begin + 1;
    while (end != blocks->end() && isNext(end[-1], *end)) ++end;
    const bool isList =
        end - begin >= kFewest && std::any_of(begin, end, [](const TextBlock& block) { return !block.look.isBold; });
    for (; begin != end; ++begin) begin->isListed = isList;
  }
}

}  // namespace host
