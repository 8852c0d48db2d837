#include "platform/host/recognition/text/list_nesting.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

bool AreOfOneList(const LineLabel& a, const LineLabel& b) { return a.kind == b.kind && a.style == b.style; }

/// Whether the item ends where the last one does. That is hardly chance: such items are aligned at their ends, and
/// begin anywhere.
bool AreAlignedAtEnd(const ListNesting::Open& open, const TextBlock& block) {
  constexpr double kExact = 0.3;
  return std::abs(open.end - block.end) < kExact;
}

bool Follows(const LineLabel& last, const LineLabel& next) {
  LineLabel label = next;
  label.hangs = last.hangs;  // the blanks behind bare numbers differ
  return next.kind == LineLabel::kNumber ? last.IsFollowedBy(label) : AreOfOneList(last, next);
}

/// Whether it is a numbered label of a field that stands below it.
bool IsNumberedLabel(const TextBlock& block) {
  return block.label.kind == LineLabel::kNumber && block.FirstLine().isAboveField;
}

/// Whether numbered labels of a form stand beside each other: the numbers count cells, and are no list.
bool AreCellsNumbered(const std::vector<TextBlock>& blocks) {
  const auto areBeside = [](const TextBlock& last, const TextBlock& next) {
    return IsNumberedLabel(last) && IsNumberedLabel(next) && AreBeside(last.FirstLine().box, next.FirstLine().box);
  };
  return std::ranges::adjacent_find(blocks, areBeside) != blocks.end();
}

}  // namespace

bool ListNesting::IsNextNumber(const TextBlock& block) const {
  return std::any_of(open_.begin(), open_.end(), [&](const Open& open) {
    return block.label.kind == LineLabel::kNumber && open.label.IsFollowedBy(block.label) &&
           (std::abs(open.start - block.start) < block.look.size || GoesOnElsewhere(open, block));
  });
}

bool ListNesting::GoesOnElsewhere(const Open& open, const TextBlock& block) const {
  const double near = 0.5 * block.look.size;
  const double start = block.column + block.start;
  const Open& first = open_.front();
  const Open& last = open_.back();
  const bool isBeside = start > last.column + last.end || start < first.column + first.start - near;
  return Follows(open.label, block.label) && block.Baseline() > last.baseline - near &&
         (isBeside || block.label.kind == LineLabel::kNumber);
}

void ListNesting::TurnPage() {
  for (Open& open : open_) open.baseline = std::numeric_limits<double>::lowest();
}

void ListNesting::LeaveColumn(const TextBlock& block) {
  const auto isLeft = [&](const Open& open) {
    return block.Baseline() < open.baseline && block.column < open.column &&
           block.column + block.start < open.column + open.start - block.look.size;
  };
  // On the next page the text goes on, and not the navigation beside it.
  const auto isBeside = [&](const Open& open) {
    return open.baseline == std::numeric_limits<double>::lowest() && block.column > open.column + open.end;
  };
  while (!open_.empty() && (isLeft(open_.back()) || isBeside(open_.back()))) open_.pop_back();
}

bool ListNesting::IsApart(const TextBlock& block) const {
  const double near = 0.5 * block.look.size;
  const auto isFlush = [&](const Open& open) { return std::abs(block.start - open.bodyStart) < near; };
  if (open_.empty() || std::ranges::any_of(open_, isFlush)) return false;
  const Open& last = open_.back();
  const bool isHigher = block.Baseline() > last.baseline + near;
  return block.isBehindObject || (isHigher && last.baseline != std::numeric_limits<double>::lowest()) ||
         (!isHigher && block.column > last.column + last.end);
}

ListNesting::Step ListNesting::Add(const TextBlock& block, bool isItem) {
  if (!isItem) LeaveColumn(block);
  const double near = 0.5 * block.look.size;
  constexpr double kLargest = 1.45;  // of the size: browsers make headings half as large again
  // Text that belongs to an item is indented further than its label, and is no title.
  const auto isOutside = [&](const Open& open) {
    return block.start < open.bodyStart - near || block.start < open.start + near ||
           block.look.size > kLargest * open.size;
  };
  if (!isItem && !IsNextNumber(block)) {
    while (!open_.empty() && isOutside(open_.back())) open_.pop_back();
    const bool isApart = IsApart(block);
    head_.reset();
    if (isApart && !block.isBehindObject) head_ = block.column + block.start;
    return {isApart ? 0 : Depth()};
  }
  // A text at the top of the next column heads the items below it, so they are a new list.
  if (head_ && std::abs(block.column + block.start - *head_) < block.look.size) Close();
  head_.reset();
  const auto isInLine = [&](const Open& open) {
    // Browsers align numbers where the text begins: one with more digits begins further out.
    const bool isNextNumber = block.label.kind == LineLabel::kNumber && Follows(open.label, block.label) &&
                              std::abs(open.bodyStart - block.bodyStart) <= near;
    return AreOfOneList(open.label, block.label) &&
           (std::abs(open.start - block.start) <= near || AreAlignedAtEnd(open, block) || isNextNumber);
  };
  Open item = {block.label, block.start, block.bodyStart, block.end, block.look.size, block.column, block.Baseline()};
  auto last = std::find_if(open_.rbegin(), open_.rend(), isInLine);
  if (last != open_.rend()) {
    item.start = last->start;
    item.bodyStart = last->bodyStart;
    item.size = last->size;
  } else {
    last = std::find_if(open_.rbegin(), open_.rend(), [&](const Open& open) { return GoesOnElsewhere(open, block); });
  }
  if (last != open_.rend()) {
    open_.erase(last.base(), open_.end());
    open_.back() = item;
    return {Depth(), false, true};
  }
  while (!open_.empty() && isOutside(open_.back())) open_.pop_back();
  open_.push_back(item);
  return {Depth(), true, true};
}

LineLabel FirstNumber(const std::vector<TextBlock>& blocks) {
  const auto first = std::find_if(blocks.begin(), blocks.end(),
                                  [](const TextBlock& block) { return block.label.kind == LineLabel::kNumber; });
  return first == blocks.end() ? LineLabel() : first->label;
}

std::vector<bool> FindItems(const std::vector<TextBlock>& blocks, const LineLabel& nextNumber) {
  constexpr size_t kNear = 8;  // blocks that may stand between two items
  std::vector<bool> isItem(blocks.size());
  const bool areCellsNumbered = AreCellsNumbered(blocks);
  bool isAnswer = false;
  for (size_t i = 0; i < blocks.size(); ++i) {
    const TextBlock& block = blocks[i];
    if (areCellsNumbered && IsNumberedLabel(block)) continue;
    // The boxes below a question of a form belong to its answers.
    isAnswer = block.label.style == LineLabel::kDrawnBox && (isAnswer || (i > 0 && blocks[i - 1].text.ends_with(u'?')));
    if (isAnswer) continue;
    if (block.label.kind == LineLabel::kNone || block.label.kind == LineLabel::kSection) continue;
    if (block.label.IsBareNumber()) continue;
    // A sign in front of text that is not indented behind it is a part of the text.
    const bool isFlush = block.lines.size() > 1 && block.bodyStart < block.start + 0.1 * block.look.size;
    if (block.label.kind == LineLabel::kDash && isFlush) continue;
    if (block.label.kind == LineLabel::kBullet) isItem[i] = true;
    if (block.label.kind == LineLabel::kNumber && Follows(block.label, nextNumber)) isItem[i] = true;
    for (size_t next = i + 1; next < std::min(i + kNear, blocks.size()); ++next) {
      if (!Follows(block.label, blocks[next].label) || std::abs(block.start - blocks[next].start) > block.look.size)
        continue;
      isItem[i] = isItem[next] = true;
      break;
    }
  }
  return isItem;
}

}  // namespace host
