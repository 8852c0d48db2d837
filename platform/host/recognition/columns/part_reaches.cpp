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
    /// Nothing stands beside it, or nothing behind it.
    bool isAlone = true;
    bool isLast = true;
    /// The reach of what stands right above it; null when nothing does.
    const FloatRect* above = nullptr;
  };

  /// What has nothing behind it is as wide as the text that begins flush with it. What has nothing beside it also
  /// belongs to what stands below the white behind it, as far as the part right above it spans, and in the middle to
  /// all below that. A title reaches as far as the page, whatever stands above it.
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

  const std::vector<FloatRect>& objects_;
  std::vector<PagePart>& parts_;
  /// Around all of them.
  FloatRect all_;
};

}  // namespace

void FindReaches(const std::vector<FloatRect>& objects, std::vector<PagePart>* parts) {
  ReachFinder(objects, parts).Find();
}

}  // namespace host
