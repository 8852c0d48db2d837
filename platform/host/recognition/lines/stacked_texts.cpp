#include "platform/host/recognition/lines/stacked_texts.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <numeric>
#include <span>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

/// Texts of a line that were painted in one go on one baseline, from left to right.
struct Strand {
  std::vector<int> pieces;
  FloatRect box;
};

/// Parts a line whose pieces go from left to right, so that nothing is read between the letters of a word.
class StrandFinder {
 public:
  StrandFinder(const PagePieces& page, const std::vector<int>& pieces) : page_(page), pieces_(pieces) {}

  /// Returns the strands of the line, from left to right.
  std::vector<Strand> Find() {
    std::vector<size_t> painted(pieces_.size());
    std::iota(painted.begin(), painted.end(), 0);
    std::ranges::sort(painted, {}, [this](size_t place) { return pieces_[place]; });
    for (auto first = painted.begin(), end = first; first != painted.end(); first = end) {
      for (end = first + 1; end != painted.end() && GoesOn(*(end - 1), *end);) ++end;
      std::sort(first, end);
      Add({first, end});
    }
    std::ranges::stable_sort(strands_, {}, [](const Strand& strand) { return strand.box.left; });
    return std::move(strands_);
  }

 private:
  const TextPiece& At(size_t place) const { return page_.texts[pieces_[place]]; }

  bool GoesOn(size_t place, size_t next) const {
    constexpr double kOneBaseline = 0.1;  // of the size
    if (IsMarkOn(At(place), At(next))) return true;
    const auto [left, right] = std::minmax(place, next);
    return std::abs(At(left).baseline - At(right).baseline) < kOneBaseline * At(left).size &&
           (right == left + 1 || !HaveGap(left, right));
  }

  /// Whether the first text is a mark on the second one. Accents and the signs on an equals sign may be painted before
  /// what they stand on.
  static bool IsMarkOn(const TextPiece& mark, const TextPiece& text) {
    return !HasLetterOrDigit(mark.text) && mark.size <= text.size && ShareColumn(mark.box, text.box);
  }

  /// Whether texts stand between the two, and not only above or below them. Accents stand above, but count, and so does
  /// a word of the line between two lowered signs.
  bool HaveGap(size_t left, size_t right) const {
    constexpr double kOverlap = 0.1;  // of the size
    for (size_t i = left + 1; i < right; ++i)
      if (At(i).size > At(left).size && At(i).box.left > At(left).box.right - kOverlap * At(left).size &&
          At(i).box.right < At(right).box.left + kOverlap * At(right).size)
        return true;
    const TextPiece& first = At(left + 1);
    const TextPiece& last = At(right - 1);
    const auto isAccent = [&](const TextPiece& text) {
      return text.StandsOver(At(left)) || text.StandsOver(At(right));
    };
    return (first.box.left > At(left).box.right - kOverlap * At(left).size || isAccent(first)) &&
           (last.box.right < At(right).box.left + kOverlap * At(right).size || isAccent(last));
  }

  /// Makes strands of texts that were painted in one go. The parts of a fraction and the limits of a sum are short, and
  /// each is read in one go. Among the words of a longer text a sign is read where it stands, and so are signs alone,
  /// which may have their names below.
  void Add(std::span<const size_t> places) {
    constexpr double kLongestPart = 4;  // of the size
    const bool isPart =
        At(places.back()).box.right - At(places.front()).box.left <= kLongestPart * At(places.front()).size &&
        std::ranges::any_of(places, [this](size_t place) { return HasLetterOrDigit(At(place).text); });
    const TextPiece* last = nullptr;
    for (const size_t place : places) {
      const TextPiece& piece = At(place);
      if (!last || (!isPart && piece.box.left - last->box.right > piece.wordGap * piece.size)) strands_.emplace_back();
      strands_.back().pieces.push_back(pieces_[place]);
      strands_.back().box = Union(strands_.back().box, piece.box);
      last = &piece;
    }
  }

  const PagePieces& page_;
  const std::vector<int>& pieces_;
  std::vector<Strand> strands_;
};

}  // namespace

void PartStacks(const PagePieces& page, std::vector<int>* pieces) {
  if (std::ranges::is_sorted(*pieces)) return;
  std::vector<Strand> strands = StrandFinder(page, *pieces).Find();
  const auto isText = [&](int piece) { return HasLetterOrDigit(page.texts[piece].text); };
  // The upper part may be narrower, and is painted first.
  const auto isUpperPart = [&](const Strand& part, const Strand& wider) {
    return part.pieces.front() < wider.pieces.front() && part.box.right < wider.box.right &&
           std::ranges::any_of(part.pieces, isText) && std::ranges::any_of(wider.pieces, isText);
  };
  for (auto strand = strands.begin(); strand != strands.end(); ++strand)
    for (auto part = strand; part != strands.begin() && isUpperPart(*part, *(part - 1)); --part)
      std::iter_swap(part - 1, part);
  pieces->clear();
  for (const Strand& strand : strands) std::ranges::copy(strand.pieces, std::back_inserter(*pieces));
}

}  // namespace host
