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
#include "platform/host/recognition/columns/misplaced_parts.h"
#include "platform/host/recognition/columns/part_reaches.h"
#include "platform/host/recognition/columns/text_frames.h"
#include "platform/host/recognition/columns/title_blocks.h"

namespace host {

namespace {

/// Moves parts that were painted out of turn to where they stand. The parts go in the order of painting.
class PartSorter {
 public:
  /// `objects` are the places of other things, which stay where they are.
  PartSorter(const std::vector<PagePart>& parts, const std::vector<FloatRect>& objects)
      : parts_(parts), objects_(objects) {}

  std::vector<PagePart> Sort() {
    constexpr size_t kMost = 1000;  // pages with more are no text to read
    if (parts_.size() > kMost) return parts_;
    FindReaches(objects_, &parts_);
    const std::vector<bool> isMisplaced = FindMisplaced(parts_);
    for (size_t part = 0; part < parts_.size(); ++part)
      if (!isMisplaced[part]) sorted_.push_back(part);
    std::vector<std::span<const size_t>> columns;
    std::vector<size_t> painted(parts_.size());
    std::iota(painted.begin(), painted.end(), 0);
    for (size_t first = 0, end; first < parts_.size(); first = end) {
      end = first + 1;
      if (!isMisplaced[first]) continue;
      while (end < parts_.size() && isMisplaced[end] && ShareColumn(parts_[end - 1].box, parts_[end].box)) ++end;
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
  /// If more sentences go on with the column where it was painted than where it stands now, moves it to the nearest
  /// place where as many do.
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
    // Whether nothing that is read after this place stands above any part of the column.
    const auto isBelowAll = [&](size_t place) {
      return std::all_of(others.begin() + place, others.end(), [&](size_t later) {
        return std::ranges::none_of(column, [&](size_t part) { return parts_[later].IsAbove(parts_[part]); });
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

  /// Whether the part goes on right below the one that was painted before it.
  bool IsRightBelowLast(size_t part) const {
    if (part == 0) return false;
    const float gap = parts_[part - 1].box.bottom - parts_[part].box.top;
    return ShareColumn(parts_[part - 1].box, parts_[part].box) && std::abs(gap) < 2 * parts_[part].size;
  }

  /// Whether the part is the heading of the next one: in larger letters right above it. A heading stays there, whatever
  /// the text before it says.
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

  /// Adds the picture right above the part to its box. The words below a picture that text flows around stand where the
  /// picture does.
  void JoinObject(PagePart* part) const {
    const auto isRightAbove = [part](const FloatRect& object) {
      return object.bottom >= part->box.top && object.bottom - part->box.top < 2 * part->size &&
             part->box.left > object.left - part->size && part->box.right < object.right + part->size;
    };
    const auto object = std::ranges::find_if(objects_, isRightAbove);
    if (object != objects_.end()) part->box = Union(part->box, *object);
  }

  /// Whether something else begins on the same line.
  bool HasPartner(size_t part) const {
    return std::ranges::any_of(
        sorted_, [&](size_t other) { return std::abs(parts_[other].baseline - parts_[part].baseline) < 1; });
  }

  /// Whether the two parts are terms or notes of their own, and not a title and its text. Both have a partner on their
  /// line then, or another part begins in the white between them, where a line of it has room.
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

  /// Places a column part by part if most of its parts are terms or notes, otherwise in one go. A box is read in one go
  /// even when something happens to begin beside its middle.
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

  /// Whether text flows around the box. Then several of the parts were painted after it, as browsers do, and fill most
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

  /// Whether the two parts belong to one note in the margin of a wider text.
  bool IsWithinNote(size_t upper, size_t lower, const FloatRect& text) const {
    const FloatRect& above = parts_[upper].box;
    const FloatRect& below = parts_[lower].box;
    const FloatRect note = Union(above, below);
    const bool isNext = ShareColumn(above, below) && std::abs(above.bottom - below.top) < parts_[lower].size / 2;
    return isNext && !ShareColumn(note, text) && 2 * (note.right - note.left) < text.right - text.left;
  }

  /// Whether the two parts were painted one below the other, in a column that stands behind that of the text and goes
  /// on beside it. Notes in the margin are narrower, and may stand between two paragraphs.
  bool TearsColumnBehind(size_t upper, size_t lower, const FloatRect& text) const {
    const FloatRect& above = parts_[upper].box;
    const FloatRect& below = parts_[lower].box;
    return lower == upper + 1 && ShareColumn(above, below) && above.bottom >= below.top &&
           text.right <= std::min(above.left, below.left) && text.bottom < below.bottom &&
           2 * (text.right - text.left) > below.right - below.left;
  }

  /// Puts parts that are read in one go behind all that stands above them, and there in front of all that is read
  /// later. Where the page goes on with another column, they stay with the nearer neighbour.
  void PlaceBox(size_t first, size_t end) {
    FloatRect box;
    for (size_t part = first; part < end; ++part) box = Union(box, parts_[part].box);
    const auto isAbove = [&](size_t other) { return parts_[other].IsAbove(parts_[first]); };
    const auto isBelow = [&](size_t other) { return parts_[end - 1].IsAbove(parts_[other]); };
    auto place = std::find_if(sorted_.rbegin(), sorted_.rend(), isAbove).base();
    const auto below = std::find_if(place, sorted_.end(), isBelow);
    // Whether the part goes on at the top of a column that the box stands in. Nothing may part a paragraph from its
    // rest there.
    const auto hasRestBelow = [&](size_t other) {
      const FloatRect& rest = parts_[other].rest;
      return HasArea(rest) && rest.left >= parts_[other].box.right && ShareColumn(box, rest) && box.bottom > rest.top;
    };
    const auto across = std::find_if(place, below, hasRestBelow);
    if (across != below) {
      // Whatever stands above both columns comes first.
      const auto isFarBelow = [&](size_t other) { return box.bottom > parts_[other].box.top; };
      auto next = std::all_of(place, across + 1, isFarBelow) ? place : across + 1;
      for (; first < end; ++next) next = sorted_.insert(next, first++);
      return;
    }
    const bool isFloat = below != sorted_.end() && IsFloat(first, box, {place, below}, parts_[*below].box);
    // Text that begins level with a picture or table is read after it. With a box of words it is read first, or the
    // words would seem to head it.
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
      // A picture belongs to the card below it, which it heads.
      return gap < upper.box.bottom - box.top || (parts_[first].kind == PagePart::kFigure && gap < lower.size);
    };
    if (next != sorted_.end() && (place == sorted_.begin() || isWithNext())) place = next;
    const auto isBetween = [&] { return place != sorted_.begin() && place != sorted_.end(); };
    while (isBetween() && IsWithinNote(place[-1], *place, box)) ++place;
    const bool isText = parts_[first].kind == PagePart::kBlock;
    while (isText && isBetween() && TearsColumnBehind(place[-1], *place, box)) --place;
    for (size_t part = first; part < end; ++part) place = sorted_.insert(place, part) + 1;
  }

  /// The parts, with their boxes turned so that the text runs from the left.
  std::vector<PagePart> parts_;
  const std::vector<FloatRect>& objects_;
  /// The indexes of the parts that have their place, in the order of reading.
  std::vector<size_t> sorted_;
};

}  // namespace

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
