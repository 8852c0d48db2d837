#include "platform/host/recognition/columns/part_sorter.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <iterator>
#include <numeric>
#include <span>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/columns/column_heads.h"
#include "platform/host/recognition/columns/text_frames.h"
#include "platform/host/recognition/columns/title_blocks.h"

namespace host {

namespace {

/// Puts what was painted out of turn where it stands. The parts go in the order of painting.
class PartSorter {
 public:
  /// `objects` are the places of others, which stay where they are.
  PartSorter(const std::vector<PagePart>& parts, const std::vector<FloatRect>& objects)
      : parts_(parts), objects_(objects) {}

  std::vector<PagePart> Sort() {
    constexpr size_t kMost = 1000;  // pages with more are no text to read
    if (parts_.size() > kMost) return parts_;
    FindReaches();
    FindMisplaced();
    for (size_t part = 0; part < parts_.size(); ++part)
      if (!isMisplaced_[part]) sorted_.push_back(part);
    std::vector<std::span<const size_t>> columns;
    std::vector<size_t> painted(parts_.size());
    std::iota(painted.begin(), painted.end(), 0);
    for (size_t first = 0, end; first < parts_.size(); first = end) {
      end = first + 1;
      if (!isMisplaced_[first]) continue;
      while (end < parts_.size() && isMisplaced_[end] && ShareColumn(parts_[end - 1].box, parts_[end].box)) ++end;
      JoinObject(&parts_[first]);
      PlaceColumn(first, end);
      columns.push_back(std::span(painted).subspan(first, end - first));
    }
    for (const std::span<const size_t> column : columns) KeepSentencesWhole(column);
    std::vector<PagePart> sorted;
    for (const size_t part : sorted_) sorted.push_back(parts_[part]);
    return sorted;
  }

 private:
  /// Parts that were painted one after the other, each below the one before or in the next column of their text.
  struct Strand {
    size_t begin;
    size_t end;
    FloatRect box;
    /// Of its parts; pictures give way to text.
    size_t texts = 0;

    float Width() const { return box.right - box.left; }
  };

  /// Where more is whole with a column behind what was painted before it, it goes to the nearest place that is as good.
  void KeepSentencesWhole(std::span<const size_t> column) {
    const auto isMoved = [&column](size_t part) { return part >= column.front() && part <= column.back(); };
    if (IsHeading(column.back())) return;
    std::vector<size_t> others;
    std::ranges::copy_if(sorted_, std::back_inserter(others), std::not_fn(isMoved));
    const auto countWhole = [&](size_t place) {
      std::vector<size_t> order = others;
      order.insert(order.begin() + place, column.begin(), column.end());
      return CountWholeIn(order);
    };
    const size_t painted = column.front() == 0 ? 0 : std::ranges::find(others, column.front() - 1) - others.begin() + 1;
    const int most = countWhole(painted);
    if (most <= CountWholeIn(sorted_)) return;
    // Nothing that is read later stands above any part of the column.
    const auto isBelowAll = [&](size_t place) {
      return std::all_of(others.begin() + place, others.end(), [&](size_t later) {
        return std::ranges::none_of(column, [&](size_t part) { return IsAbove(later, part); });
      });
    };
    const size_t near = std::ranges::find_if(sorted_, isMoved) - sorted_.begin();
    size_t place = painted;
    for (size_t step = 0; !IsRightBelowLast(column.front()) && place == painted && step <= others.size(); ++step)
      for (const size_t next : {near + step, near - step})
        if (place == painted && next <= others.size() && countWhole(next) >= most && isBelowAll(next)) place = next;
    others.insert(others.begin() + place, column.begin(), column.end());
    sorted_ = std::move(others);
  }

  /// True for what goes on where the part stands that was painted before it.
  bool IsRightBelowLast(size_t part) const {
    if (part == 0) return false;
    const float gap = parts_[part - 1].box.bottom - parts_[part].box.top;
    return ShareColumn(parts_[part - 1].box, parts_[part].box) && std::abs(gap) < 2 * parts_[part].size;
  }

  /// In larger letters than what is read next, right above it: it stays there, whatever the text before it says.
  bool IsHeading(size_t part) const {
    const auto next = std::ranges::find(sorted_, part) + 1;
    if (next == sorted_.end()) return false;
    const PagePart& text = parts_[*next];
    const float gap = parts_[part].box.bottom - text.box.top;
    return parts_[part].size > text.size && ShareColumn(parts_[part].box, text.box) && gap > 0 && gap < 2 * text.size;
  }

  int CountWholeIn(const std::vector<size_t>& order) const {
    int count = 0;
    for (size_t i = 1; i < order.size(); ++i) count += parts_[order[i - 1]].last.GoesOnIn(parts_[order[i]].first);
    return count;
  }

  /// What has nothing behind it is as wide as the text that begins flush with it. What has nothing beside it also
  /// belongs to what stands below the white behind it, as far as the part right above it spans, and in the middle to
  /// all below that. A title reaches as far as the page, whatever stands above it.
  void FindReaches() {
    constexpr float kFlush = 1;
    FloatRect all;
    for (const PagePart& part : parts_) all = Union(all, part.box);
    for (const FloatRect& object : objects_) all = Union(all, object);
    std::vector<size_t> fromTop(parts_.size());
    std::iota(fromTop.begin(), fromTop.end(), 0);
    std::ranges::stable_sort(fromTop, std::greater(), [this](size_t part) { return parts_[part].box.top; });
    reaches_.resize(parts_.size());
    for (const size_t part : fromTop) {
      const FloatRect& box = parts_[part].box;
      reaches_[part] = box;
      bool isAlone = true;
      bool isLast = true;
      const FloatRect* above = nullptr;
      const auto look = [&](const FloatRect& other, const FloatRect& reach) {
        if (other.bottom >= box.top && (!above || other.bottom < above->bottom)) above = &reach;
        const bool isBeside = other.bottom < box.top && other.top > box.bottom;
        isAlone &= !isBeside;
        isLast &= !isBeside || other.left < box.right;
      };
      for (size_t other = 0; other < parts_.size(); ++other)
        if (other != part) look(parts_[other].box, reaches_[other]);
      for (const FloatRect& object : objects_) look(object, object);
      for (const PagePart& other : parts_)
        if (isLast && std::abs(other.box.left - box.left) < kFlush)
          reaches_[part].right = std::max(reaches_[part].right, other.box.right);
      const bool isTitle = IsTitleOfAll(parts_[part]);
      if (!isTitle && (!isAlone || (above && !ShareColumn(*above, box)))) continue;
      const FloatRect& span = above && !isTitle ? *above : all;
      const bool isCentered = std::abs((span.right - box.right) - (box.left - span.left)) < parts_[part].size;
      if (isCentered) reaches_[part].left = std::min(box.left, span.left);
      reaches_[part].right = std::max(reaches_[part].right, span.right);
    }
  }

  /// In larger letters than all that stands below it. Beside it and above it are lines by themselves, such as a date.
  bool IsTitleOfAll(const PagePart& title) const {
    const FloatRect& box = title.box;
    const auto isBeside = [&box](const FloatRect& other) {
      return other.bottom < box.top && other.top > box.bottom && !ShareColumn(box, other);
    };
    const auto isLess = [&](const PagePart& part) {
      const bool isAbove = part.box.bottom + part.box.top > 2 * box.top;
      const bool isLine = part.box.top - part.box.bottom < 2 * part.size;
      return (isAbove || part.size < title.size) && (isLine || !(isAbove || isBeside(part.box)));
    };
    return std::ranges::none_of(objects_, isBeside) &&
           std::ranges::all_of(parts_, [&](const PagePart& part) { return &part == &title || isLess(part); });
  }

  /// The words right below a picture that text flows around stand where the picture does.
  void JoinObject(PagePart* part) const {
    const auto isRightAbove = [part](const FloatRect& object) {
      return object.bottom >= part->box.top && object.bottom - part->box.top < 2 * part->size &&
             part->box.left > object.left - part->size && part->box.right < object.right + part->size;
    };
    const auto object = std::ranges::find_if(objects_, isRightAbove);
    if (object != objects_.end()) part->box = Union(part->box, *object);
  }

  /// True for what is read first, whatever the columns are.
  bool IsAbove(size_t upper, size_t lower) const {
    return parts_[upper].box.bottom > parts_[lower].box.top && ShareColumn(reaches_[upper], parts_[lower].box);
  }

  /// A short heading may hang out in front of its text.
  bool IsInColumnOfLast(size_t part) const {
    const PagePart& last = parts_[part - 1];
    const PagePart& next = parts_[part];
    const bool isShortHeading =
        last.size > next.size && last.box.right - last.box.left < next.box.right - next.box.left;
    return ShareColumn(last.box, next.box) || (isShortHeading && AreStacked(last.box, next.box));
  }

  /// Of what was painted in one go with the part, in its column.
  float WidthOfColumn(const Strand& strand, size_t part) const {
    FloatRect column = parts_[part].box;
    for (size_t i = part; i > strand.begin && IsInColumnOfLast(i); --i) column = Union(column, parts_[i - 1].box);
    for (size_t i = part + 1; i < strand.end && IsInColumnOfLast(i); ++i) column = Union(column, parts_[i].box);
    return column.right - column.left;
  }

  /// A part of the late strand against those of the early one. A narrow one between two that are misplaced is, too. A
  /// picture may be the first of its column that was painted, and stand below the text of it.
  void FindMisplaced(const Strand& late, size_t upper, const Strand& early) {
    size_t last = early.end;
    for (size_t lower = early.begin; lower < early.end; ++lower) {
      if (lower > early.begin && !ShareColumn(parts_[lower - 1].box, parts_[lower].box)) last = early.end;
      // The text of a page has no part in the title of a narrower column beside it.
      if (!IsAbove(upper, lower) ||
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

  /// True at the head of the next column of a text, which began with the part `first`. What a question is worth has no
  /// column, and text beside names in the margin goes on in its own.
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

  /// Of two strands with parts in the wrong order the smaller one has them misplaced.
  void FindMisplaced() {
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
    isMisplaced_.resize(parts_.size());
    for (auto late = strands.begin(); late != strands.end(); ++late)
      for (auto early = strands.begin(); early != late; ++early)
        for (size_t upper = late->begin; upper < late->end; ++upper) FindMisplaced(*late, upper, *early);
    for (const Strand& strand : strands) {
      size_t end = strand.begin + 1;
      while (end < strand.end && ShareColumn(parts_[end - 1].box, parts_[end].box)) ++end;
      if (IsTornOff(strand.begin, end))
        std::fill(isMisplaced_.begin() + strand.begin, isMisplaced_.begin() + end, true);
    }
  }

  /// True for what goes on below its heading, or the text before it, where only lower parts of other columns were
  /// painted in between: browsers paint some boxes last. Notes in the margin stay between two paragraphs: the column
  /// goes on beside them.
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
             return part.box.top <= parts_[end - 1].box.bottom && !ShareColumn(part.box, parts_[above].box) &&
                    !isNote(part);
           });
  }

  /// True when something else begins on the same line.
  bool HasPartner(size_t part) const {
    return std::ranges::any_of(
        sorted_, [&](size_t other) { return std::abs(parts_[other].baseline - parts_[part].baseline) < 1; });
  }

  /// True for terms and notes, but not for a title and its text: both have a partner, or another part begins in the
  /// white between them, where a line of it has room.
  bool IsApart(size_t part, size_t next) const {
    constexpr float kFarthestTitle = 3;  // of its size
    const float white = parts_[part].box.bottom - parts_[next].box.top;
    if (parts_[part].last.Heads(parts_[next].first) && white < kFarthestTitle * parts_[part].size) return false;
    if (HasPartner(part) && HasPartner(next)) return true;
    const FloatRect& lower = parts_[next].box;
    float bottom = parts_[part].box.bottom;
    for (const FloatRect& object : objects_)
      if (object.bottom >= lower.top && ShareColumn(object, lower)) bottom = std::min(bottom, object.bottom);
    return std::ranges::any_of(sorted_, [&](size_t other) {
      const float top = parts_[other].box.top;
      return bottom - lower.top > std::max(parts_[next].size, parts_[other].size) && top < bottom && top > lower.bottom;
    });
  }

  /// A box is read in one go, even when something happens to begin beside the middle of it.
  void PlaceColumn(size_t first, size_t end) {
    std::vector<size_t> pieces;
    for (size_t part = first + 1; part < end; ++part)
      if (IsApart(part - 1, part)) pieces.push_back(part);
    if (2 * pieces.size() < end - first - 1) pieces.clear();
    pieces.push_back(end);
    for (const size_t next : pieces) {
      PlaceBox(first, next);
      first = next;
    }
  }

  /// True for a box that text flows around: several of the parts were painted behind it, as browsers do, and fill most
  /// of the room in front of it in one column, which goes on below it.
  bool IsFloat(size_t first, const FloatRect& box, std::span<const size_t> parts, const FloatRect& below) const {
    const FloatRect* last = nullptr;
    bool areSeveral = false;
    FloatRect text;
    for (const size_t part : parts) {
      const FloatRect& beside = parts_[part].box;
      if (beside.right > box.left || beside.bottom > box.top || beside.top < box.bottom) continue;
      if (part < first || !ShareColumn(beside, last ? *last : below)) return false;
      areSeveral = last != nullptr;
      last = &beside;
      text = Union(text, beside);
    }
    return areSeveral && box.left - text.right < text.right - text.left;
  }

  /// True for two parts of a note in the margin of a wider text.
  bool IsWithinNote(size_t upper, size_t lower, const FloatRect& text) const {
    const FloatRect& above = parts_[upper].box;
    const FloatRect& below = parts_[lower].box;
    const FloatRect note = Union(above, below);
    const bool isNext = ShareColumn(above, below) && std::abs(above.bottom - below.top) < parts_[lower].size / 2;
    return isNext && !ShareColumn(note, text) && 2 * (note.right - note.left) < text.right - text.left;
  }

  /// True for two parts that were painted one below the other, in a column of the page that stands behind that of the
  /// text and goes on beside it. Notes in the margin are narrower, and do belong between paragraphs.
  bool TearsColumnBehind(size_t upper, size_t lower, const FloatRect& text) const {
    const FloatRect& above = parts_[upper].box;
    const FloatRect& below = parts_[lower].box;
    return lower == upper + 1 && ShareColumn(above, below) && above.bottom >= below.top &&
           text.right <= std::min(above.left, below.left) && text.bottom < below.bottom &&
           2 * (text.right - text.left) > below.right - below.left;
  }

  /// Puts parts that are read in one go behind all that stands above them, and there before what is read later. Where
  /// the page goes on with another column they stay with what is nearer.
  void PlaceBox(size_t first, size_t end) {
    FloatRect box;
    for (size_t part = first; part < end; ++part) box = Union(box, parts_[part].box);
    const auto isAbove = [&](size_t other) { return IsAbove(other, first); };
    const auto isBelow = [&](size_t other) { return IsAbove(end - 1, other); };
    auto place = std::find_if(sorted_.rbegin(), sorted_.rend(), isAbove).base();
    const auto below = std::find_if(place, sorted_.end(), isBelow);
    // Nothing stands between a paragraph and its rest at the top of the next column.
    const auto hasRestBelow = [&](size_t other) {
      const FloatRect& rest = parts_[other].rest;
      return HasArea(rest) && rest.left >= parts_[other].box.right && ShareColumn(box, rest) && box.bottom > rest.top;
    };
    const auto across = std::find_if(place, below, hasRestBelow);
    if (across != below) {
      // What stands above both columns comes first.
      const auto isFarBelow = [&](size_t other) { return box.bottom > parts_[other].box.top; };
      auto next = std::all_of(place, across + 1, isFarBelow) ? place : across + 1;
      for (; first < end; ++next) next = sorted_.insert(next, first++);
      return;
    }
    const bool isFloat = below != sorted_.end() && IsFloat(first, box, {place, below}, parts_[*below].box);
    // Text that begins level with a picture or table is read behind it, but the words of a box would seem to head it.
    const bool isObject =
        parts_[first].kind != PagePart::kBlock ||
        std::ranges::any_of(objects_, [&box](const FloatRect& object) { return HoldsCenter(box, object); });
    auto next = place;
    for (; next != below; ++next) {
      const FloatRect& other = parts_[*next].box;
      const float level = parts_[*next].size / 2;
      if (isFloat && other.bottom < box.top && other.top < box.top + (isObject ? level : -level)) break;
      const bool isColumnBefore =
          other.right <= box.left && below != sorted_.end() && !ShareColumn(parts_[*below].box, other);
      if (isColumnBefore) continue;
      const bool isBeside = other.left >= box.right || other.right <= box.left;
      const bool isColumnBehind = isBeside && next != sorted_.begin() && IsReadFirst(other, parts_[next[-1]].box);
      if (isColumnBehind) next = below;
      if (isColumnBehind || !IsReadFirst(other, box)) break;
      place = next + 1;
    }
    const auto isWithNext = [&] {
      const PagePart& upper = parts_[place[-1]];
      const PagePart& lower = parts_[*next];
      const float gap = box.bottom - lower.box.top;
      // A picture heads its card.
      return gap < upper.box.bottom - box.top || (parts_[first].kind == PagePart::kFigure && gap < lower.size);
    };
    if (next != sorted_.end() && (place == sorted_.begin() || isWithNext())) place = next;
    const auto isBetween = [&] { return place != sorted_.begin() && place != sorted_.end(); };
    while (isBetween() && IsWithinNote(place[-1], *place, box)) ++place;
    const bool isText = parts_[first].kind == PagePart::kBlock;
    while (isText && isBetween() && TearsColumnBehind(place[-1], *place, box)) --place;
    for (size_t part = first; part < end; ++part) place = sorted_.insert(place, part) + 1;
  }

  /// Seen so that the text runs from the left.
  std::vector<PagePart> parts_;
  const std::vector<FloatRect>& objects_;
  std::vector<FloatRect> reaches_;
  std::vector<bool> isMisplaced_;
  std::vector<size_t> sorted_;
};

}  // namespace

bool AreBeside(const FloatRect& a, const FloatRect& b) {
  const float common = std::min(a.top, b.top) - std::max(a.bottom, b.bottom);
  return 2 * common > std::min(a.top - a.bottom, b.top - b.bottom);
}

bool IsReadFirst(const FloatRect& a, const FloatRect& b) {
  const bool areBeside = AreBeside(a, b);
  return areBeside && a.right <= b.left ? true : areBeside && b.right <= a.left ? false : a.top > b.top;
}

std::vector<PagePart> SortParts(std::vector<PagePart> parts, std::vector<FloatRect> objects,
                                std::vector<FloatRect> frames, bool isRightToLeft) {
  // All is sorted as if the text ran from the left.
  const auto turn = [isRightToLeft](FloatRect* box) {
    if (isRightToLeft) *box = {-box->right, box->bottom, -box->left, box->top};
  };
  for (PagePart& part : parts) {
    turn(&part.box);
    turn(&part.rest);
  }
  for (FloatRect& object : objects) turn(&object);
  for (FloatRect& frame : frames) turn(&frame);
  PutBlocksAboveTitle(&parts);
  parts = PartSorter(parts, objects).Sort();
  PutHeadsOnColumns(&parts);
  KeepFramesWhole(frames, &parts);
  return parts;
}

}  // namespace host
