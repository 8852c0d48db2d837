#include "platform/host/recognition/document/headed_questions.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <set>
#include <span>
#include <string_view>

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

/// Whether the field belongs to the label: it stands beside that or right below it.
bool IsAskedBy(const FloatRect& label, const FloatRect& field) {
  constexpr float kFlush = 3;
  if (AreBeside(field, label)) return true;
  const float gap = label.bottom - field.top;
  const bool isFlush = std::abs(field.left - label.left) < kFlush || std::abs(field.right - label.right) < kFlush;
  return isFlush && std::abs(gap) < label.top - label.bottom;
}

class Questions {
 public:
  Questions(const std::vector<FloatRect>& fields, const std::vector<TextBlock>& blocks,
            const std::vector<PagePart>& parts)
      : blocks_(blocks), isAsked_(blocks.size()) {
    for (const PagePart& part : parts)
      if (part.kind == PagePart::kBlock)
        isAsked_[part.index] =
            std::ranges::any_of(fields, [&](const FloatRect& field) { return IsAskedBy(part.box, field); });
  }

  bool IsBold(const PagePart& part) const { return blocks_[part.index].look.isBold; }
  bool MayBeHead(const PagePart& part) const { return part.kind == PagePart::kBlock && !isAsked_[part.index]; }

  /// Returns the two headings; the parts begin with the first one. Headings in the middle of their columns don't show
  /// where the next column begins: as far behind the first heading as its questions begin in front of that.
  Heads HeadsOf(std::span<const PagePart> parts, const FloatRect& next) const {
    constexpr float kFlush = 3;
    const FloatRect& first = parts.front().box;
    Heads heads = {first, next};
    const auto asked = std::ranges::find_if(parts, [this](const PagePart& part) { return IsAsked(part); });
    if (asked == parts.end()) return heads;
    const float sides = first.left + first.right;
    if (first.left < next.left && asked->box.left < first.left - kFlush) heads.next.left = sides - asked->box.left;
    if (first.left > next.left && asked->box.right > first.right + kFlush) heads.next.right = sides - asked->box.right;
    return heads;
  }

  /// Returns how many of the parts, which begin with the first heading, stand below the two. What stands below a wider
  /// gap than that between two questions is about neither.
  size_t CountBelow(std::span<const PagePart> parts, const Heads& heads) const {
    constexpr float kWider = 1.5;
    float bottom = heads.first.bottom;
    float widest = 0;
    size_t count = 1;
    for (; count < parts.size(); ++count) {
      const FloatRect& box = parts[count].box;
      const float gap = bottom - box.top;
      if (heads.SideOf(box) == 0 || box.bottom > heads.first.top || (widest > 0 && gap > kWider * widest)) break;
      if (IsAsked(parts[count - 1])) widest = std::max(widest, gap);
      bottom = std::min(bottom, box.bottom);
    }
    // A heading at the end belongs to what follows.
    while (count > 1 && MayBeHead(parts[count - 1]) && IsBold(parts[count - 1])) --count;
    return count;
  }

  /// Returns what is asked about the two headings, of the parts below them: nothing where they head the columns of a
  /// list, which asks the same in each row.
  std::span<PagePart> AboutHeads(std::span<PagePart> below, const Heads& heads, bool areBold) const {
    constexpr size_t kFewest = 2;
    std::array<size_t, 2> count = {};
    std::array<std::set<std::u16string_view>, 2> asked;
    for (const PagePart& part : below) {
      if (!IsAsked(part)) continue;
      const bool isOfNext = heads.SideOf(part.box) > 0;
      ++count[isOfNext];
      asked[isOfNext].insert(TextOf(part));
    }
    for (const size_t side : {0, 1})
      if (asked[side].size() < std::max(kFewest, count[side] / 2)) return {};
    const auto isOfBoth = [&](std::u16string_view text) { return asked[0].contains(text) && asked[1].contains(text); };
    const bool areSame = std::ranges::count_if(asked[0], isOfBoth) >= static_cast<ptrdiff_t>(kFewest);
    if (!areSame && !areBold) return {};
    const auto isBesideOther = [&](const PagePart& part) {
      return std::ranges::any_of(below, [&](const PagePart& other) {
        return IsAsked(other) && heads.SideOf(other.box) != heads.SideOf(part.box) && AreBeside(other.box, part.box);
      });
    };
    // What follows the questions is about neither. The same ones end side by side.
    const auto isLast = [&](const PagePart& part) { return IsAsked(part) && (!areSame || isBesideOther(part)); };
    return {below.begin(), std::find_if(below.rbegin(), below.rend(), isLast).base()};
  }

 private:
  bool IsAsked(const PagePart& part) const { return part.kind == PagePart::kBlock && isAsked_[part.index]; }
  std::u16string_view TextOf(const PagePart& part) const { return blocks_[part.index].text; }

  const std::vector<TextBlock>& blocks_;
  std::vector<bool> isAsked_;  // whether the block is the label of a field
};

/// Whether nothing in the column of the first heading is read behind the next one, which has that place.
bool AreInTurn(std::span<const PagePart> parts, size_t next, const Heads& heads) {
  const auto isOfFirst = [&](const PagePart& part) { return heads.SideOf(part.box) < 0; };
  FloatRect column;
  for (const PagePart& part : parts.first(std::min(next, parts.size())))
    if (isOfFirst(part)) column = Union(column, part.box);
  return std::ranges::none_of(parts.subspan(std::min(next, parts.size())),
                              [&](const PagePart& part) { return isOfFirst(part) && AreStacked(part.box, column); });
}

}  // namespace

void PutQuestionsBehindTheirHeads(const PageText& page, const std::vector<TextBlock>& blocks,
                                  std::vector<PagePart>* parts) {
  const std::vector<FloatRect> fields = page.pieces.Fields();
  if (fields.empty()) return;
  const Questions questions(fields, blocks, *parts);
  for (auto head = parts->begin(); head != parts->end(); ++head) {
    if (!questions.MayBeHead(*head)) continue;
    const auto next = std::find_if(head + 1, parts->end(), [&](const PagePart& part) {
      return questions.MayBeHead(part) && questions.IsBold(part) == questions.IsBold(*head) &&
             AreBeside(part.box, head->box) && !AreStacked(part.box, head->box);
    });
    if (next == parts->end()) continue;
    const Heads heads = questions.HeadsOf({head, parts->end()}, next->box);
    const std::span<PagePart> below(head, questions.CountBelow({head, parts->end()}, heads));
    if (AreInTurn(below, next - head, heads)) continue;
    std::ranges::stable_partition(questions.AboutHeads(below, heads, questions.IsBold(*head)),
                                  [&](const PagePart& part) { return heads.SideOf(part.box) < 0; });
  }
}

}  // namespace host
