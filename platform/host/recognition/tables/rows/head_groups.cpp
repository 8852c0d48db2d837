#include "platform/host/recognition/tables/rows/head_groups.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <span>

namespace host {

namespace {

using Headings = std::span<const TextChunk>;

double Middle(const TextChunk& chunk) { return (chunk.box.left + chunk.box.right) / 2; }

/// Returns how far the heading is from the middle of the others, in font sizes.
double OffCentre(const TextChunk& heading, const TextChunk& first, const TextChunk& last) {
  return std::min(std::abs(Middle(heading) - (first.box.left + last.box.right) / 2),
                  std::abs(Middle(heading) - (Middle(first) + Middle(last)) / 2)) /
         heading.size;
}

bool IsInMiddle(const TextChunk& heading, const TextChunk& first, const TextChunk& last) {
  constexpr double kOffCentre = 0.7;
  return OffCentre(heading, first, last) < kOffCentre;
}

/// Whether the only heading of a line stands above some of those below. A title stands above all of them, or above the
/// first.
bool HeadsOneGroup(const TextChunk& heading, const ChunkLine& below) {
  constexpr size_t kFewest = 3;
  constexpr double kLargest = 1.1;  // of their size: titles are larger
  constexpr int kShortest = 2;      // one letter is a raised one of the text above
  const std::vector<TextChunk>& heads = below.chunks;
  return heads.size() >= kFewest && heading.size < kLargest * below.size &&
         heading.letters + heading.digits >= kShortest && heading.box.left > heads.front().box.right &&
         !IsInMiddle(heading, heads.front(), heads.back()) && StandsOverSeveral(heading, below);
}

/// Finds which of the headings below each one stands over, by where all of them stand.
class GroupFit {
 public:
  GroupFit(Headings above, Headings below) : above_(above), below_(below) { FindBest(); }

  /// Whether each heading below has one above, and each of these its own.
  bool IsWhole() const {
    size_t first = 0;
    for (size_t i = 0; i < above_.size(); ++i) {
      const Choice& choice = best_[i][first];
      if (choice.first != first || choice.end == first) return false;
      first = choice.end;
    }
    return first == below_.size();
  }

 private:
  static constexpr double kNever = std::numeric_limits<double>::infinity();

  /// The headings below that one heading stands over, from `first` to before `end`.
  struct Choice {
    double cost = 0;
    size_t first = 0;
    size_t end = 0;
  };

  /// Finds for each heading, together with all that follow it, how they stand best over the headings below from each
  /// one on. Goes from the last to the first.
  void FindBest() {
    // What a heading below costs that has none above it. A heading that is off its place by one font size costs 1.
    constexpr double kHeadless = 0.25;
    // What a heading costs that stands over none.
    constexpr double kOverNone = 1;
    const size_t size = below_.size();
    best_.assign(above_.size() + 1, std::vector<Choice>(size + 1));
    for (size_t first = 0; first <= size; ++first) best_.back()[first].cost = kHeadless * (size - first);
    for (size_t i = above_.size(); i-- > 0;)
      for (size_t first = size + 1; first-- > 0;) {
        Choice& best = best_[i][first];
        best = {kOverNone + best_[i + 1][first].cost, first, first};
        if (first < size && kHeadless + best_[i][first + 1].cost < best.cost) {
          best = best_[i][first + 1];
          best.cost += kHeadless;
        }
        for (size_t end = first + 1; end <= size && !IsUnderAnother(i, end - 1); ++end) {
          const double cost = CostOf(above_[i], below_[first], below_[end - 1]) + best_[i + 1][end].cost;
          if (cost < best.cost) best = {cost, first, end};
        }
      }
  }

  static double CostOf(const TextChunk& above, const TextChunk& first, const TextChunk& last) {
    constexpr double kFlush = 1;  // in points
    constexpr double kMixed = 0.1;
    // If columns stand at even distances, years beside each other are more probably a group than years and a word are.
    const auto numbers = std::count_if(&first, &last + 1, [](const TextChunk& chunk) { return chunk.IsNumber(); });
    const double mixed = numbers == 0 || numbers == &last + 1 - &first ? 0 : kMixed;
    if (std::abs(above.box.left - first.box.left) < kFlush || std::abs(above.box.right - last.box.right) < kFlush)
      return mixed;
    return IsInMiddle(above, first, last) ? OffCentre(above, first, last) + mixed : kNever;
  }

  bool IsUnderAnother(size_t heading, size_t below) const {
    const double middle = Middle(below_[below]);
    const auto isAbove = [middle](const TextChunk& other) {
      return middle > other.box.left && middle < other.box.right;
    };
    const auto above = std::ranges::find_if(above_, isAbove);
    return above != above_.end() && above != above_.begin() + heading;
  }

  Headings above_;
  Headings below_;
  std::vector<std::vector<Choice>> best_;
};

}  // namespace

bool StandsOverSeveral(const TextChunk& heading, const ChunkLine& below) {
  const std::vector<TextChunk>& heads = below.chunks;
  for (auto first = heads.begin(); first != heads.end(); ++first)
    for (auto last = heads.end(); last-- > first + 1;)
      if (heading.box.right > first->box.right && heading.box.left < last->box.left &&
          IsInMiddle(heading, *first, *last))
        return true;
  return false;
}

bool HeadsGroups(const ChunkLine& above, const ChunkLine& below) {
  const auto isBold = [](const ChunkLine& line) { return std::ranges::all_of(line.chunks, &TextChunk::isBold); };
  const auto isWord = [](const TextChunk& chunk) { return chunk.letters + chunk.digits > 0; };
  if (std::ranges::any_of(above.chunks, &TextChunk::startsSmall) || !std::ranges::all_of(below.chunks, isWord))
    return false;
  Headings headings = above.chunks;
  const Headings row = below.chunks;
  if (headings.size() >= row.size() || isBold(above) != isBold(below)) return false;
  if (headings.size() == 1) return HeadsOneGroup(headings.front(), below);
  // The names of the rows need no heading, and theirs may stand above all others.
  if (headings.front().box.right < row.front().box.left) headings = headings.subspan(1);
  return GroupFit(headings, row).IsWhole() || GroupFit(headings, row.subspan(1)).IsWhole();
}

bool HeadsGroups(const std::vector<ChunkLine>& lines, size_t above) {
  constexpr double kHalfLine = 0.85;  // of the size
  if (above + 1 >= lines.size()) return false;
  ChunkLine below = lines[above + 1];
  if (above + 2 < lines.size() && below.baseline - lines[above + 2].baseline < kHalfLine * below.size) {
    const std::vector<TextChunk>& others = lines[above + 2].chunks;
    below.chunks.insert(below.chunks.end(), others.begin(), others.end());
    std::ranges::sort(below.chunks, {}, [](const TextChunk& chunk) { return chunk.box.left; });
  }
  return HeadsGroups(lines[above], below);
}

}  // namespace host
