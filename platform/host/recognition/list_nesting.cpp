/*
 * Finds the items of lists among blocks of text, and how deep the lists stand in each other.
 * FindItems looks ahead for a block that carries an earlier label on. ListNesting takes one block
 * at a time and keeps a stack of the open lists, outermost first, so its answers depend on the
 * order of the calls.
 */
#include "platform/host/recognition/list_nesting.h"

#include <algorithm>
#include <cmath>

namespace host {

namespace {

bool AreOfOneList(const LineLabel& a, const LineLabel& b) { return a.kind == b.kind && a.style == b.style; }

bool Follows(const TextBlock& last, const TextBlock& next) {
  if (!AreOfOneList(last.label, next.label)) return false;
  // Numbers must go up by one: 3 follows 2, but 4 does not. Other labels need only the same kind
  // and style.
  return next.label.kind != LineLabel::kNumber || next.label.value == last.label.value + 1;
}

}  // namespace

bool ListNesting::IsNextNumber(const TextBlock& block) const {
  return std::any_of(open_.begin(), open_.end(), [&](const Open& open) {
    LineLabel next = open.label;
    ++next.value;
    return next.kind == LineLabel::kNumber && next == block.label &&
           std::abs(open.start - block.start) < block.look.size;
  });
}

ListNesting::Step ListNesting::Add(const TextBlock& block, bool isItem) {
  const double near = 0.5 * block.look.size;
  // An open list can claim a numbered block that was not marked, such as item 3 more than seven
  // blocks behind item 2.
  if (!isItem && !IsNextNumber(block)) {
    while (!open_.empty() && block.start < open_.back().bodyStart - near) open_.pop_back();
    return {Depth()};
  }
  // Goes from the innermost list outwards. Cutting the stack to the depth found closes the lists
  // within: with three open, an item of the outermost leaves one.
  for (int depth = Depth(); depth > 0; --depth) {
    Open& open = open_[depth - 1];
    if (!AreOfOneList(open.label, block.label) || std::abs(open.start - block.start) > near) continue;
    open_.resize(depth);
    open.label = block.label;
    return {depth, false, true};
  }
  while (!open_.empty() && block.start < open_.back().bodyStart - near) open_.pop_back();
  open_.push_back({block.label, block.start, block.bodyStart});
  return {Depth(), true, true};
}

std::vector<bool> FindItems(const std::vector<TextBlock>& blocks) {
  constexpr size_t kNear = 8;  // blocks that may stand between two items
  std::vector<bool> isItem(blocks.size());
  for (size_t i = 0; i < blocks.size(); ++i) {
    const TextBlock& block = blocks[i];
    if (block.label.kind == LineLabel::kNone || block.label.kind == LineLabel::kSection) continue;
    if (block.label.kind == LineLabel::kNumber && block.label.style == 0) continue;
    if (block.label.kind == LineLabel::kBullet) isItem[i] = true;
    for (size_t next = i + 1; next < std::min(i + kNear, blocks.size()); ++next) {
      if (!Follows(block, blocks[next]) || std::abs(block.start - blocks[next].start) > block.look.size) continue;
      isItem[i] = isItem[next] = true;
      break;
    }
  }
  return isItem;
}

}  // namespace host
