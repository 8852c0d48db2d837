#include "platform/host/recognition/words/late_blocks.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <ranges>
#include <utility>
#include <vector>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/sentence_judge.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

/// A run of texts that were painted one after the other, and the box around them.
struct LateBlock {
  size_t begin;
  size_t end;
  FloatRect box;
  /// The text in front of which it is read.
  size_t place;
};

class LateBlockFinder {
 public:
  explicit LateBlockFinder(const PagePieces& page)
      : texts_(page.texts), drawings_(page.drawings), first_(FirstLate()) {}

  /// Returns the texts in the order in which they are read, or nothing if all stay. The labels of a drawing may be
  /// painted in any order, so one of the blocks must have a line of words unless `isTextPage` is true.
  std::vector<int> NewOrder(bool isTextPage) const {
    std::vector<LateBlock> blocks = Blocks();
    std::erase_if(blocks, [this](LateBlock& block) { return !FindPlace(&block); });
    std::erase_if(blocks, [&, late = blocks](const LateBlock& block) { return IsBelowTitle(block, late); });
    const auto hasText = [this](const LateBlock& block) { return HasText(block); };
    if (blocks.empty() || (!isTextPage && std::ranges::none_of(blocks, hasText))) return {};
    std::ranges::stable_sort(blocks, {}, &LateBlock::place);
    std::vector<LateBlock> moved;
    std::vector<int> order = OrderWith(moved);
    for (int whole = CountWholeIn(order); const LateBlock& block : blocks) {
      moved.push_back(block);
      std::vector<int> proposed = OrderWith(moved);
      const int proposedWhole = CountWholeIn(proposed);
      if (proposedWhole < whole) {
        moved.pop_back();
        continue;
      }
      order = std::move(proposed);
      whole = proposedWhole;
    }
    if (moved.empty()) order.clear();
    return order;
  }

 private:
  /// Returns all texts in order, with each block in front of the text at its place. The blocks are sorted by these
  /// places.
  std::vector<int> OrderWith(const std::vector<LateBlock>& blocks) const {
    std::vector<bool> isMoved(texts_.size());
    std::vector<int> order;
    auto next = blocks.begin();
    for (const LateBlock& block : blocks) std::fill(isMoved.begin() + block.begin, isMoved.begin() + block.end, true);
    for (size_t text = 0; text < texts_.size(); ++text) {
      for (; next != blocks.end() && next->place == text; ++next)
        for (size_t moved = next->begin; moved < next->end; ++moved) order.push_back(static_cast<int>(moved));
      if (!isMoved[text]) order.push_back(static_cast<int>(text));
    }
    return order;
  }

  /// Counts how often a sentence goes on in the next line, or a line in the next text.
  int CountWholeIn(const std::vector<int>& order) const {
    int inLines = 0;
    std::vector<HeardText> lines;
    const TextPiece* last = nullptr;
    for (const int index : order) {
      const TextPiece& text = texts_[index];
      if (!text.IsRunning()) continue;
      const bool goesOn =
          last && std::abs(text.baseline - last->baseline) < text.size / 2 && text.box.left > last->box.left;
      inLines += goesOn;
      if (goesOn)
        lines.back().Add(text.text, text.box, text.size);
      else
        lines.emplace_back(text.text, text.box, text.size, text.isBold);
      last = &text;
    }
    return CountWhole(lines) + inLines;
  }

  static bool IsAbove(const FloatRect& upper, const FloatRect& lower) {
    return upper.bottom >= lower.top && AreStacked(upper, lower);
  }

  /// Returns the first text that was painted after one below it.
  size_t FirstLate() const {
    float lowest = std::numeric_limits<float>::max();  // the top of what stands lowest so far
    for (size_t late = 0; late < texts_.size(); ++late) {
      const FloatRect& box = texts_[late].box;
      if (!texts_[late].IsRunning()) continue;
      for (size_t early = 0; early < late && box.bottom >= lowest; ++early)
        if (texts_[early].IsRunning() && IsAbove(box, texts_[early].box)) return WithBlockInFront(late);
      lowest = std::min(lowest, box.top);
    }
    return texts_.size();
  }

  /// Returns where the block with the late text begins. If the page began below that text and went on at its left, what
  /// stands there belongs to the block, too: the name in front of an age, say, painted after the job below both.
  size_t WithBlockInFront(size_t late) const {
    const FloatRect& box = texts_[late].box;
    size_t first = 0;
    while (first < late && IsAbove(box, LineAround(first))) ++first;
    const auto isInFront = [&](const TextPiece& text) {
      return text.box.right <= box.left && text.box.bottom >= texts_[first - 1].box.top;
    };
    const bool isBlock =
        first > 0 && !GoesOnInLine(late) && std::all_of(texts_.begin() + first, texts_.begin() + late, isInFront);
    return isBlock ? first : late;
  }

  bool HoldsEarlyText(const FloatRect& box) const {
    return std::any_of(texts_.begin(), texts_.begin() + first_,
                       [&](const TextPiece& text) { return text.IsRunning() && HoldsCenter(box, text.box); });
  }

  /// Whether a section of the early text begins between the two heights. Boxes above and below its heading belong to
  /// two sections.
  bool HasHeadingBeside(float top, float bottom) const {
    for (size_t text = 1; text < first_; ++text) {
      const FloatRect& box = texts_[text - 1].box;
      if (box.top <= top && box.bottom >= bottom && IsHeaded(text)) return true;
    }
    return false;
  }

  std::vector<LateBlock> Blocks() const {
    std::vector<LateBlock> blocks;
    for (size_t text = first_; text < texts_.size(); ++text) {
      const FloatRect& box = texts_[text].box;
      if (!blocks.empty() && !HoldsEarlyText(Union(blocks.back().box, box)) &&
          !HasHeadingBeside(blocks.back().box.bottom, box.top)) {
        blocks.back().end = text + 1;
        blocks.back().box = Union(blocks.back().box, box);
      } else {
        blocks.push_back({text, text + 1, box, 0});
      }
    }
    return blocks;
  }

  /// Whether the block would be the first on the page although a larger title above it stays. The page then began with
  /// a box, and the rest is not late.
  bool IsBelowTitle(const LateBlock& block, const std::vector<LateBlock>& late) const {
    if (block.place > 0) return false;
    const auto begin = texts_.begin();
    const double size = std::ranges::max_element(begin + block.begin, begin + block.end, {}, &TextPiece::size)->size;
    return std::ranges::any_of(std::views::iota(size_t{0}, texts_.size()), [&](size_t text) {
      const auto isMoved = [text](const LateBlock& other) { return text >= other.begin && text < other.end; };
      return texts_[text].IsRunning() && texts_[text].size > size && texts_[text].box.bottom >= block.box.top &&
             texts_[text].box.left < block.box.right && std::ranges::none_of(late, isMoved);
    });
  }

  bool HasText(const LateBlock& block) const {
    constexpr int kFewestWords = 3;
    int words = 0;
    for (size_t text = block.begin; text < block.end; ++text) {
      if (text > block.begin && !GoesOnInLine(text)) words = 0;
      words += std::ranges::count_if(texts_[text].text, IsLetter) > 1;
      if (words >= kFewestWords) return true;
    }
    return false;
  }

  /// Whether the block stands in a line of the early text. Marks of notes have a position of their own, too, but belong
  /// to their line.
  bool IsInLine(const LateBlock& block) const {
    return std::any_of(texts_.begin(), texts_.begin() + first_, [&](const TextPiece& text) {
      return text.Middle() > block.box.bottom && text.Middle() < block.box.top &&
             text.box.right > block.box.left - text.size && text.box.left < block.box.right + text.size;
    });
  }

  bool GoesOnInLine(size_t text) const {
    const FloatRect& before = texts_[text - 1].box;
    const FloatRect& box = texts_[text].box;
    return std::min(before.top, box.top) > std::max(before.bottom, box.bottom) && box.left >= before.left;
  }

  /// Returns the box of the whole line that the text stands in.
  FloatRect LineAround(size_t text) const {
    FloatRect line = texts_[text].box;
    for (size_t i = text; i > 0 && GoesOnInLine(i); --i) line = Union(line, texts_[i - 1].box);
    for (size_t i = text + 1; i < texts_.size() && GoesOnInLine(i); ++i) line = Union(line, texts_[i].box);
    return line;
  }

  /// Finds the place of the block in front of the paragraph below it and its heading. Returns false when the block can
  /// stay.
  bool FindPlace(LateBlock* block) const {
    if (IsInLine(*block) || IsInParagraph(block->begin) || IsInParagraph(block->end)) return false;
    size_t above = first_;
    size_t below = first_;
    for (size_t text = 0; text < first_; ++text) {
      if (!texts_[text].IsRunning() || !AreStacked(texts_[text].box, block->box)) continue;
      const FloatRect line = LineAround(text);
      // A line that only runs over the edge of its column doesn't stand above or below the block.
      if (!ShareColumn(line, block->box)) continue;
      if (line.bottom >= block->box.top) above = text;
      if (below == first_ && line.top <= block->box.bottom) below = text;
    }
    const size_t section = above == first_ ? first_ : SectionBelow(*block, above);
    if (below == first_) {
      block->place = section;
      return section != first_;
    }
    if (above != first_ && above > below) return false;
    const size_t first = above == first_ ? 0 : above + 1;
    const auto isBelow = [block](const FloatRect& line) {
      return line.top <= block->box.bottom && AreStacked(line, block->box);
    };
    // Boxes in a row below the block may be wider or narrower than it.
    size_t place = first;
    while (place < below && !isBelow(LineAround(place))) ++place;
    below = place;
    const auto isWith = [&](size_t next, const FloatRect& line) {
      return isBelow(line) || (line.top <= block->box.bottom && IsAbove(line, LineAround(next)));
    };
    while (place > first && (GoesOnInLine(place) || isWith(place, LineAround(place - 1)))) --place;
    // A column on the left may run on beside the block and below it, and is read to its end first. Where text flows
    // around the block, the block is read at the end of that section.
    if (place > first && IsInParagraph(place)) {
      const bool flowsAround = ShareColumn(LineAround(place), LineAround(below));
      do ++place;
      while (place < below && !(flowsAround && IsHeaded(place)));
    }
    const auto isHeaded = [&] { return IsHeaded(place) && LineAround(place - 1).top <= block->box.bottom; };
    while (place > first && (IsInParagraph(place) || isHeaded())) --place;
    // The block may not part a picture from the words below it.
    if (place < below && StandsBelowPicture(place)) {
      ++place;
      while (place < below && IsInParagraph(place)) ++place;
    }
    block->place = std::min(place, section);
    return true;
  }

  /// Whether the text was painted right after a picture that stands just above it.
  bool StandsBelowPicture(size_t text) const {
    const FloatRect line = LineAround(text);
    return std::ranges::any_of(drawings_, [&](const Drawing& drawing) {
      return drawing.isImage && drawing.textsBefore == static_cast<int>(text) && ShareColumn(drawing.box, line) &&
             std::abs(drawing.box.bottom - line.top) < texts_[text].size;
    });
  }

  /// Returns the top of the block, or that of a picture right above it that it names.
  float TopOf(const LateBlock& block) const {
    const double size = texts_[block.begin].size;
    float top = block.box.top;
    for (const Drawing& drawing : drawings_)
      if (drawing.isImage && ShareColumn(drawing.box, block.box) && std::abs(drawing.box.bottom - block.box.top) < size)
        top = std::max(top, drawing.box.top);
    return top;
  }

  /// Whether most of the block stands above the heading. A small box may begin above the section that it belongs to.
  bool BeginsAbove(const LateBlock& block, const FloatRect& heading) const {
    const float top = TopOf(block);
    return heading.top <= block.box.bottom ||
           heading.top <= std::min<double>((top + block.box.bottom) / 2, top - 2 * texts_[block.begin].size);
  }

  /// Returns the next heading of a text that flows around the block: the block is read before it. Returns the end of
  /// the early text if there is none, or if the text is no wider than the block and so is a column beside it.
  size_t SectionBelow(const LateBlock& block, size_t above) const {
    const auto widthOf = [](const FloatRect& line) { return line.right - line.left; };
    const auto isLikeAbove = [&](size_t text) { return std::abs(texts_[above].size - texts_[text].size) < kOneSize; };
    float widest = 0;
    for (size_t text = above + 2; text < first_; ++text) {
      widest = std::max(widest, widthOf(LineAround(text)));
      if (!IsHeaded(text) || !BeginsAbove(block, LineAround(text - 1))) continue;
      if (widest <= widthOf(block.box) || !(isLikeAbove(text) || isLikeAbove(text - 1))) return first_;
      size_t heading = text - 1;
      while (heading > above + 1 && GoesOnInLine(heading)) --heading;
      return heading;
    }
    return first_;
  }

  /// Whether the text goes on in the line before it, or in a paragraph whose last line stands right above.
  bool IsInParagraph(size_t text) const {
    if (text == texts_.size()) return false;
    if (GoesOnInLine(text)) return true;
    const FloatRect before = LineAround(text - 1);
    const FloatRect line = LineAround(text);
    const bool isAlike = std::abs(texts_[text - 1].size - texts_[text].size) < kOneSize &&
                         texts_[text - 1].isBold == texts_[text].isBold;
    const bool isBelow = before.bottom >= line.top && (AreStacked(before, line) || BeginsSmall(texts_[text].text));
    return isAlike && isBelow && before.bottom - line.top < texts_[text].size;
  }

  /// Whether the line before the text is its heading: in larger or bolder letters right above it. A picture may push
  /// the text further in than the heading goes.
  bool IsHeaded(size_t text) const {
    constexpr double kFarthest = 2;  // of the size
    constexpr double kLarger = 1.05;
    const TextPiece& heading = texts_[text - 1];
    const TextPiece& next = texts_[text];
    const FloatRect before = LineAround(text - 1);
    const FloatRect line = LineAround(text);
    const bool isSetOff = heading.size > kLarger * next.size || (heading.isBold && !next.isBold);
    return isSetOff && before.bottom >= line.top && before.left < line.right &&
           before.bottom - line.top < kFarthest * next.size;
  }

  static constexpr double kOneSize = 0.1;  // in points

  const std::vector<TextPiece>& texts_;
  const std::vector<Drawing>& drawings_;
  const size_t first_;
};

}  // namespace

void PutLateBlocksInPlace(PagePieces* page) {
  constexpr size_t kMost = 3000;  // pages with more are no text to read
  constexpr int kDeepest = 4;     // what was painted late may hold such blocks itself
  for (int i = 0; i < kDeepest && page->texts.size() <= kMost; ++i) {
    const std::vector<int> order = LateBlockFinder(*page).NewOrder(i > 0);
    if (order.empty()) return;
    page->Arrange(order);
  }
}

}  // namespace host
