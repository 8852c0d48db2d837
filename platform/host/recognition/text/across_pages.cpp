#include "platform/host/recognition/text/across_pages.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "platform/host/recognition/lines/captions.h"
#include "platform/host/recognition/lines/line_pairs.h"
#include "platform/host/recognition/lines/page_number.h"
#include "platform/host/recognition/text/across_columns.h"
#include "platform/interface/hair.h"

namespace host {

namespace {

bool CanCrossPage(const TextBlock& block) {
  return !block.isNote && !block.isSmallPrint && PageNumberOf(block.text).empty() && !IsCaption(block.FirstLine().text);
}

bool IsInText(const TextBlock& block) { return !block.isAside && CanCrossPage(block); }

/// Whether both lines stand in the same column of their pages: flush with each other, or centred on one axis.
bool AreInOneColumn(const LayoutLine& last, const LayoutLine& next) {
  return std::abs(last.start - next.start) < kHair ||
         std::abs(last.start + last.end - next.start - next.end) < 2 * kHair;
}

/// Whether the block is program text above a caption. Running text goes on around a caption, but program text ends
/// there: often the caption is the title of what follows, as "Step 2:".
bool IsProgramAboveCaption(const std::vector<TextBlock>& blocks, size_t place) {
  return blocks[place].isCode && place + 1 < blocks.size() && IsCaption(blocks[place + 1].FirstLine().text);
}

}  // namespace

size_t FirstOfText(const std::vector<TextBlock>& blocks) {
  return std::ranges::find_if(blocks, IsInText) - blocks.begin();
}

size_t LastOfText(const std::vector<TextBlock>& blocks) {
  for (size_t last = blocks.size(); last-- > 0;)
    if (IsInText(blocks[last])) return IsProgramAboveCaption(blocks, last) ? blocks.size() : last;
  return blocks.size();
}

std::optional<std::pair<size_t, size_t>> FindPartedBox(const std::vector<TextBlock>& blocks,
                                                       const std::vector<TextBlock>& nextBlocks) {
  const auto last = std::find_if(blocks.rbegin(), blocks.rend(), CanCrossPage);
  const auto next = std::ranges::find_if(nextBlocks, CanCrossPage);
  if (last == blocks.rend() || next == nextBlocks.end() || !last->LastLine().isFramed) return std::nullopt;
  return std::pair(std::distance(last, blocks.rend()) - 1, next - nextBlocks.begin());
}

std::vector<std::pair<size_t, size_t>> FindPartedRow(const std::vector<TextBlock>& blocks,
                                                     const std::vector<TextBlock>& nextBlocks) {
  std::vector<std::pair<size_t, size_t>> parted;
  for (size_t i = 0; i < blocks.size(); ++i) {
    const LayoutLine& last = blocks[i].LastLine();
    // A formula that ends the line is a line of its own, and then the block doesn't end the column.
    const auto isBehind = [&last](const LayoutLine& line) {
      const double gap = line.start - last.end;
      return gap >= 0 && gap < last.look.size && std::abs(line.baseline - last.baseline) < last.look.size;
    };
    const auto isAfter = [&](const LayoutLine& line) { return AreStacked(last, line) || isBehind(line); };
    if (!CanCrossPage(blocks[i]) || std::ranges::any_of(blocks[i].pageLines, isAfter)) continue;
    const auto rest = std::ranges::find_if(nextBlocks, [&](const TextBlock& block) {
      const LayoutLine& next = block.FirstLine();
      const auto isAbove = [&next](const LayoutLine& line) { return AreStacked(line, next); };
      return AreInOneColumn(last, next) && RunsOver(last, next) && HasStop(block.text) && CanCrossPage(block) &&
             std::ranges::none_of(block.pageLines, isAbove);
    });
    if (rest != nextBlocks.end()) parted.emplace_back(i, rest - nextBlocks.begin());
  }
  return parted;
}

}  // namespace host
