#include "platform/host/recognition/columns/part_reaches.h"

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <functional>
#include <numeric>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

class ReachFinder {
 public:
  /// Both must outlive this.
  ReachFinder(const std::vector<FloatRect>& objects, std::vector<PagePart>* parts) : objects_(objects), parts_(*parts) {
    for (const PagePart& part : parts_) all_ = Union(all_, part.box);
    for (const FloatRect& object : objects_) all_ = Union(all_, object);
  }

  void Find() {
    std::vector<size_t> fromTop(parts_.size());
    std::iota(fromTop.begin(), fromTop.end(), 0);
    std::ranges::stable_sort(fromTop, std::greater(), [this](size_t part) { return parts_[part].box.top; });
    for (const size_t part : fromTop) SetReach(&parts_[part]);
  }

 private:
  struct Surroundings {
    /// Whether nothing stands beside the part, and whether nothing stands behind it.
    bool isAlone = true;
    bool isLast = true;
    /// The reach of the part or object right above; null if there is none.
    const FloatRect* above = nullptr;
  };

  /// Sets how far the part reaches. With nothing behind it, it is as wide as the text that begins flush with it. With
  /// nothing beside it, it reaches to the right as far as the part above it does, and also to the left if it is centred
  /// below that. A title reaches across the page, whatever stands above it.
  void SetReach(PagePart* part) const {
    constexpr float kFlush = 1;
    const Surroundings around = LookAround(*part);
    const FloatRect& box = part->box;
    part->reach = box;
    for (const PagePart& other : parts_)
      if (around.isLast && std::abs(other.box.left - box.left) < kFlush)
        part->reach.right = std::max(part->reach.right, other.box.right);
    const bool isTitle = IsTitleOfAll(*part);
    const FloatRect* above = isTitle ? nullptr : around.above;
    if (!isTitle && (!around.isAlone || (above && !ShareColumn(*above, box)))) return;
    const FloatRect& span = above ? *above : all_;
    const bool isCentered = std::abs((span.right - box.right) - (box.left - span.left)) < part->size;
    if (isCentered) part->reach.left = std::min(box.left, span.left);
    part->reach.right = std::max(part->reach.right, span.right);
  }

  Surroundings LookAround(const PagePart& part) const {
    Surroundings around;
    const auto look = [&around, &box = part.box](const FloatRect& other, const FloatRect& reach) {
      if (other.bottom >= box.top && (!around.above || other.bottom < around.above->bottom)) around.above = &reach;
      const bool isBeside = other.bottom < box.top && other.top > box.bottom;
      around.isAlone &= !isBeside;
      around.isLast &= !isBeside || other.left < box.right;
    };
    for (const PagePart& other : parts_)
      if (&other != &part) look(other.box, other.reach);
    for (const FloatRect& object : objects_) look(object, object);
    return around;
  }

  /// Whether its letters are larger than all below it. Only single lines, such as a date, may stand beside it or above
  /// it.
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

  const std::vector<FloatRect>& objects_;
  std::vector<PagePart>& parts_;
  /// The box around all parts and objects.
  FloatRect all_;
};

}  // namespace

void FindReaches(const std::vector<FloatRect>& objects, std::vector<PagePart>* parts) {
  ReachFinder(objects, parts).Find();
}

}  // namespace host
