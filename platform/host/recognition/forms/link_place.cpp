/*
 * Finds a place in the page's tree for a link, first at a link with the same target, then around a
 * figure, and leaves the tree as it is when both searches fail.
 */
#include "platform/host/recognition/forms/link_place.h"

#include <algorithm>
#include <utility>

#include "platform/host/annotations/link_target.h"
#include "platform/host/base/boxes.h"

namespace host {

namespace {

bool Overlap(const FloatRect& a, const FloatRect& b) { return HoldsCenter(a, b) || HoldsCenter(b, a); }

/// Returns the first region in reading order that the predicate accepts; null when there is none.
template <typename Predicate>
Region* Find(Region* region, const Predicate& accepts) {
  // A region is tested before its kids, so an outer match wins over an inner one.
  if (accepts(*region)) return region;
  for (Region& kid : region->kids)
    if (Region* found = Find(&kid, accepts)) return found;
  return nullptr;
}

}  // namespace

bool PutOnContent(const Region& link, Region* page) {
  // The link must come with at least one content, the first of which has the annotation.
  const QPD_Dictionary* own = link.content.front().annotation;
  const std::string target = LinkTarget(*own);
  const auto isSame = [&](const Region& other) {
    return other.type == Region::kLink && std::ranges::any_of(other.content, [&](const RegionContent& content) {
             return content.annotation && Overlap(content.box, link.box) && !target.empty() &&
                    LinkTarget(*content.annotation) == target;
           });
  };
  if (Region* other = Find(page, isSame)) {
    other->content.push_back(link.content.front());
    return true;
  }
  const auto isPicture = [&](const Region& region) {
    return region.type == Region::kFigure && Overlap(region.box, link.box) && HoldsCenter(link.box, region.box);
  };
  Region* picture = Find(page, isPicture);
  if (!picture) return false;
  // The figure moves into the copy before the copy takes its place, so the order among its
  // siblings stays.
  Region around = link;
  around.kids.push_back(std::move(*picture));
  *picture = std::move(around);
  return true;
}

}  // namespace host
