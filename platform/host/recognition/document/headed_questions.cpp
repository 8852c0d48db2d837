#include "platform/host/recognition/document/headed_questions.h"

#include <algorithm>
#include <span>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

/// Two headings side by side; the first one is read first.
struct Heads {
  FloatRect first;
  FloatRect next;

  /// Returns -1 for what stands on the side of the first heading, 1 for what stands on that of the next one, and 0 for
  /// what stands across both.
  int SideOf(const FloatRect& box) const {
    const bool isFromLeft = first.left < next.left;
    if (isFromLeft ? box.left > next.left - 1 : box.right < next.right + 1) return 1;
    return (isFromLeft ? box.right < next.left : box.left > next.right) ? -1 : 0;
  }
};

class Questions {
 public:
  Questions(const PageText& page, const std::vector<TextBlock>& blocks)
      : blocks_(blocks), fields_(page.pieces.Fields()) {}

  bool HasFieldBeside(const PagePart& part) const {
    return std::ranges::any_of(fields_, [&](const FloatRect& field) { return AreBeside(field, part.box); });
  }
  bool IsHead(const PagePart& part) const {
    return part.kind == PagePart::kBlock && blocks_[part.index].look.isBold && !HasFieldBeside(part);
  }

  /// Returns how many of the parts, which begin with the first heading, stand below the two. What stands below a wider
  /// gap is about neither.
  size_t CountBelow(std::span<const PagePart> parts, const Heads& heads) const {
    constexpr float kWider = 1.5;
    float bottom = heads.first.bottom;
    float widest = 0;
    size_t count = 1;
    for (; count < parts.size(); ++count) {
      const FloatRect& box = parts[count].box;
      const float gap = bottom - box.top;
      if (heads.SideOf(box) == 0 || box.bottom > heads.first.top || (widest > 0 && gap > kWider * widest)) break;
      widest = std::max(widest, gap);
      bottom = std::min(bottom, box.bottom);
    }
    // A heading at the end belongs to what follows.
    while (count > 1 && IsHead(parts[count - 1])) --count;
    return count;
  }

  /// Whether something is asked below each of the headings, and not only in one row.
  bool AreBelowBoth(std::span<const PagePart> parts, const Heads& heads) const {
    constexpr int kFewest = 2;
    const auto count = [&](int side) {
      return std::ranges::count_if(
          parts, [&](const PagePart& part) { return heads.SideOf(part.box) == side && HasFieldBeside(part); });
    };
    return count(-1) >= kFewest && count(1) >= kFewest;
  }

 private:
  const std::vector<TextBlock>& blocks_;
  const std::vector<FloatRect> fields_;
};

}  // namespace

void PutQuestionsBehindTheirHeads(const PageText& page, const std::vector<TextBlock>& blocks,
                                  std::vector<PagePart>* parts) {
  if (page.pieces.Fields().empty()) return;
  const Questions questions(page, blocks);
  for (auto head = parts->begin(); head != parts->end(); ++head) {
    if (!questions.IsHead(*head)) continue;
    const auto next = std::find_if(head + 1, parts->end(), [&](const PagePart& part) {
      return questions.IsHead(part) && AreBeside(part.box, head->box) && !AreStacked(part.box, head->box);
    });
    if (next == parts->end()) continue;
    const Heads heads = {head->box, next->box};
    const std::span<PagePart> below(head, questions.CountBelow({head, parts->end()}, heads));
    if (questions.AreBelowBoth(below, heads))
      std::ranges::stable_partition(below, [&](const PagePart& part) { return heads.SideOf(part.box) < 0; });
  }
}

}  // namespace host
