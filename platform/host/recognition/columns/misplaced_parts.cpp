#include "platform/host/recognition/columns/misplaced_parts.h"

#include <algorithm>
#include <cmath>
#include <cstddef>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

class MisplacedFinder {
 public:
  /// The parts must outlive this.
  explicit MisplacedFinder(const std::vector<PagePart>& parts) : parts_(parts), isMisplaced_(parts.size()) {}

  /// Marks the misplaced parts. If two strands have parts in the wrong order, those of the smaller strand are
  /// misplaced.
  std::vector<bool> Find() {
    const std::vector<Strand> strands = FindStrands();
    for (auto late = strands.begin(); late != strands.end(); ++late)
      for (size_t upper = late->begin; upper < late->end; ++upper)
        // Larger strands first, since nothing gives way to a part that moves itself.
        for (const bool isLarger : {true, false})
          for (auto early = strands.begin(); early != late && !isMisplaced_[upper]; ++early)
            if ((early->texts >= late->texts) == isLarger) Compare(*late, upper, *early);
    for (const Strand& strand : strands) {
      size_t end = strand.begin + 1;
      while (end < strand.end && ShareColumn(parts_[end - 1].box, parts_[end].box)) ++end;
      if (IsTornOff(strand.begin, end))
        std::fill(isMisplaced_.begin() + strand.begin, isMisplaced_.begin() + end, true);
    }
    return isMisplaced_;
  }

 private:
  /// Parts that were painted one after the other, each below the one before or in the next column of their text.
  struct Strand {
    size_t begin;
    size_t end;
    FloatRect box;
    /// How many of its parts are no pictures. Pictures give way to text.
    size_t texts = 0;

    float Width() const { return box.right - box.left; }
  };

  std::vector<Strand> FindStrands() const {
    std::vector<Strand> strands;
    for (size_t part = 0; part < parts_.size(); ++part) {
      const FloatRect& box = parts_[part].box;
      if (part == 0 || (IsReadFirst(box, parts_[part - 1].box) && !GoesOnInColumnBehind(part, strands.back().begin)))
        strands.push_back({.begin = part, .end = part, .box = {}});
      Strand& strand = strands.back();
      strand.end = part + 1;
      strand.box = Union(strand.box, box);
      strand.texts += parts_[part].kind != PagePart::kFigure;
    }
    return strands;
  }

  /// Whether the part stands at the head of the next column of a text that began with the part `first`. What a question
  /// is worth is too narrow for a column, and text beside names in the margin goes on in its own column.
  bool GoesOnInColumnBehind(size_t part, size_t first) const {
    constexpr float kNarrowest = 4;  // of the size
    const PagePart& last = parts_[part - 1];
    const PagePart& next = parts_[part];
    const auto isRightAbove = [&next](const PagePart& other) {
      return other.last.IsLike(next.first) && ShareColumn(other.box, next.box) &&
             std::abs(other.box.bottom - next.box.top) < next.size;
    };
    return last.last.IsLike(next.first) && next.box.right - next.box.left > kNarrowest * next.size &&
           (HasArea(last.rest) ? ShareColumn(last.rest, next.box) : next.box.left >= last.box.right) &&
           std::none_of(parts_.begin() + first, parts_.begin() + part, isRightAbove);
  }

  /// Looks for parts of the early strand that the part of the late one should stand before, and marks one side as
  /// misplaced. A narrow part between two misplaced ones is misplaced, too. A picture may be the first of its column
  /// that was painted, and stand below the text of that.
  void Compare(const Strand& late, size_t upper, const Strand& early) {
    size_t last = early.end;
    for (size_t lower = early.begin; lower < early.end; ++lower) {
      if (lower > early.begin && !ShareColumn(parts_[lower - 1].box, parts_[lower].box)) last = early.end;
      // The title of a narrower column may reach over the text beside it, but has nothing to do with that.
      if (!parts_[upper].IsAbove(parts_[lower]) ||
          (WidthOfColumn(early, lower) >= late.Width() && !ShareColumn(parts_[upper].box, parts_[lower].box)))
        continue;
      if (parts_[lower].kind == PagePart::kFigure && parts_[upper].kind != PagePart::kFigure) {
        isMisplaced_[lower] = true;
        continue;
      }
      if (late.texts <= early.texts) {
        isMisplaced_[upper] = true;
        return;
      }
      std::fill(isMisplaced_.begin() + std::min(last, lower), isMisplaced_.begin() + lower + 1, true);
      last = lower;
    }
  }

  /// Whether the part stands in the column of the one painted before it. A short heading may hang out in front of its
  /// text.
  bool IsInColumnOfLast(size_t part) const {
    const PagePart& last = parts_[part - 1];
    const PagePart& next = parts_[part];
    const bool isShortHeading =
        last.size > next.size && last.box.right - last.box.left < next.box.right - next.box.left;
    return ShareColumn(last.box, next.box) || (isShortHeading && AreStacked(last.box, next.box));
  }

  /// Returns the width of all that was painted in one go with the part, in its column.
  float WidthOfColumn(const Strand& strand, size_t part) const {
    FloatRect column = parts_[part].box;
    for (size_t i = part; i > strand.begin && IsInColumnOfLast(i); --i) column = Union(column, parts_[i - 1].box);
    for (size_t i = part + 1; i < strand.end && IsInColumnOfLast(i); ++i) column = Union(column, parts_[i].box);
    return column.right - column.left;
  }

  /// Whether the parts go on below their heading, or the text before them, while only lower parts of other columns were
  /// painted in between: browsers paint some boxes last. Notes in the margin stay between two paragraphs, for the
  /// column goes on beside them.
  bool IsTornOff(size_t first, size_t end) const {
    const FloatRect& box = parts_[first].box;
    size_t above = first;
    for (size_t part = 0; part < first; ++part)
      if (parts_[part].box.bottom >= box.top && ShareColumn(parts_[part].box, box) &&
          (above == first || parts_[part].box.bottom <= parts_[above].box.bottom))
        above = part;
    const bool isParagraph =
        parts_[first].kind == PagePart::kBlock && parts_[above].box.bottom - box.top > parts_[first].size / 2;
    const auto isNote = [&](const PagePart& part) {
      const bool isNarrow = 2 * (part.box.right - part.box.left) < box.right - box.left;
      return isParagraph && isNarrow && std::any_of(parts_.begin() + end, parts_.end(), [&](const PagePart& next) {
               return ShareColumn(next.box, box) && next.box.bottom < part.box.top && next.box.top > part.box.bottom;
             });
    };
    return above + 1 < first &&
           std::all_of(parts_.begin() + above + 1, parts_.begin() + first, [&](const PagePart& part) {
             return part.box.top <= parts_[end - 1].box.bottom - parts_[first].size / 2 &&
                    !ShareColumn(part.box, parts_[above].box) && !isNote(part);
           });
  }

  const std::vector<PagePart>& parts_;
  std::vector<bool> isMisplaced_;
};

}  // namespace

std::vector<bool> FindMisplaced(const std::vector<PagePart>& parts) { return MisplacedFinder(parts).Find(); }

}  // namespace host
