#include "platform/host/recognition/columns/title_blocks.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

using Parts = std::vector<PagePart>;

/// Returns the part in the largest letters if only pictures stand beside it; otherwise the end.
Parts::iterator FindTitle(Parts* parts) {
  const auto title = std::ranges::max_element(*parts, {}, &PagePart::size);
  const auto isRival = [&](const PagePart& part) {
    const bool isBeside = part.box.bottom < title->box.top && part.box.top > title->box.bottom;
    return &part != &*title && (part.size == title->size || (part.kind != PagePart::kFigure && isBeside));
  };
  // A column beside the title may have it in the white between two of its paragraphs.
  const auto isColumnBeside = [&](const PagePart& upper, const PagePart& lower) {
    return upper.box.bottom >= title->box.top && lower.box.top <= title->box.bottom &&
           ShareColumn(upper.box, lower.box) && !AreStacked(Union(upper.box, lower.box), title->box);
  };
  const bool hasRival =
      std::ranges::any_of(*parts, isRival) || std::ranges::adjacent_find(*parts, isColumnBeside) != parts->end();
  return hasRival ? parts->end() : title;
}

/// Parts below each other that were painted in one go.
struct TitleBlock {
  FloatRect box;
  Parts parts;
};

std::vector<TitleBlock> BlocksOf(const Parts& parts) {
  std::vector<TitleBlock> blocks;
  for (const PagePart& part : parts) {
    if (blocks.empty() || !AreStacked(blocks.back().box, part.box) || part.box.top > blocks.back().parts.back().box.top)
      blocks.emplace_back();
    blocks.back().box = Union(blocks.back().box, part.box);
    blocks.back().parts.push_back(part);
  }
  return blocks;
}

/// Whether the blocks stand side by side. A block that begins beside the foot of another belongs to the title below
/// both.
bool AreNeighbours(const FloatRect& block, const FloatRect& other) {
  const auto& [lower, higher] = std::minmax(block, other, [](const auto& a, const auto& b) { return a.top < b.top; });
  return AreBeside(block, other) && 2 * lower.top > higher.bottom + higher.top;
}

/// Whether the block is read before the other: above it, or on its left. In all other cases the order of the content
/// stays.
bool IsReadBefore(const FloatRect& block, const FloatRect& other) {
  return AreStacked(block, other) ? block.bottom >= other.top
                                  : AreNeighbours(block, other) && block.right <= other.left;
}

}  // namespace

void PutBlocksAboveTitle(Parts* parts) {
  const auto title = FindTitle(parts);
  if (title == parts->end()) return;
  const auto isAbove = [top = title->box.top](const PagePart& part) { return part.box.bottom >= top; };
  FloatRect all;
  for (const PagePart& part : *parts) all = Union(all, part.box);
  const auto isWide = [&all](const PagePart& part) {
    return 2 * (part.box.right - part.box.left) > all.right - all.left;
  };
  Parts above;
  std::ranges::copy_if(*parts, std::back_inserter(above), isAbove);
  std::vector<TitleBlock> blocks = BlocksOf(above);
  const auto hasNeighbour = [&blocks](const TitleBlock& block) {
    return std::ranges::any_of(blocks, [&block](const TitleBlock& other) {
      return AreNeighbours(block.box, other.box) && !AreStacked(block.box, other.box);
    });
  };
  if (std::ranges::any_of(above, isWide) || std::ranges::none_of(blocks, hasNeighbour)) return;
  std::vector<TitleBlock> sorted;
  for (TitleBlock& block : blocks) {
    const auto isLater = [&block](const TitleBlock& other) { return IsReadBefore(block.box, other.box); };
    sorted.insert(std::ranges::find_if(sorted, isLater), std::move(block));
  }
  std::ranges::stable_partition(*parts, isAbove);
  auto next = parts->begin();
  for (const TitleBlock& block : sorted) next = std::ranges::copy(block.parts, next).out;
}

}  // namespace host
