#include "platform/host/recognition/forms/annotation_place.h"

#include <algorithm>
#include <optional>
#include <tuple>
#include <utility>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

/// Returns the cell of a table, or the body of a list, that the box stands in. If there is none, returns the one
/// nearest to its middle in the row or item nearest to it, or null. Cells may be no larger than their texts, and rows
/// are as high as those of their cells that reach into the next ones.
Region* NearestHolder(Region* tableOrList, const FloatRect& box) {
  const float x = (box.left + box.right) / 2;
  const float y = (box.bottom + box.top) / 2;
  Region* nearest = nullptr;
  std::tuple<bool, float, float> least;
  for (Region& rowOrItem : tableOrList->kids)
    for (Region& holder : rowOrItem.kids) {
      if (holder.type == Region::kLabel || IsEmpty(holder.box)) continue;
      const std::tuple distance = {!HoldsCenter(holder.box, box),
                                   Distance({x, rowOrItem.box.bottom, x, rowOrItem.box.top}, {x, y, x, y}),
                                   Distance({holder.box.left, y, holder.box.right, y}, {x, y, x, y})};
      if (nearest && distance >= least) continue;
      nearest = &holder;
      least = distance;
    }
  return nearest;
}

/// Returns the innermost cell or list body for the box, or the region itself.
Region* HolderAt(Region* region, const FloatRect& box) {
  for (Region& kid : region->kids) {
    if ((kid.type != Region::kTable && kid.type != Region::kList) || !HoldsCenter(kid.box, box)) continue;
    if (Region* holder = NearestHolder(&kid, box)) return HolderAt(holder, box);
  }
  return region;
}

/// Whether the region stands on the line of the box, or a little lower as units do, and is read behind it.
bool Follows(const FloatRect& region, const FloatRect& box, bool isRightToLeft) {
  const bool isOnLine = region.bottom < (box.bottom + box.top) / 2;
  return isOnLine && (isRightToLeft ? region.right <= box.left : region.left >= box.right);
}

/// Returns the place beside the region that is nearest above the box or on its line.
int PlaceFor(const FloatRect& box, const std::vector<Region>& regions, bool isRightToLeft) {
  const auto gap = [](float a, float b) { return std::max(0.f, a - b); };
  int place = 0;
  std::optional<float> nearest;
  for (size_t i = 0; i < regions.size(); ++i) {
    const FloatRect& other = regions[i].box;
    if (other.top < box.bottom) continue;
    const float distance = gap(other.bottom, box.top) * 2 + gap(other.left, box.right) + gap(box.left, other.right);
    if (nearest && distance > *nearest) continue;
    nearest = distance;
    place = static_cast<int>(i) + !Follows(other, box, isRightToLeft);
  }
  // What stands below a line is read behind all of it.
  while (place > 0 && place < std::ssize(regions) && regions[place].box.bottom >= box.top &&
         AreBeside(regions[place - 1].box, regions[place].box))
    ++place;
  return place;
}

}  // namespace

Region* CellAround(const FloatRect& box, Region* page) {
  constexpr float kEdge = 3;
  for (Region& table : page->kids) {
    if (table.type != Region::kTable || !HoldsCenter(table.box, box)) continue;
    for (Region& row : table.kids)
      for (Region& cell : row.kids) {
        const FloatRect around = {cell.box.left - kEdge, cell.box.bottom - kEdge, cell.box.right + kEdge,
                                  cell.box.top + kEdge};
        const bool isInside =
            box.left > around.left && box.right < around.right && box.bottom > around.bottom && box.top < around.top;
        if (!IsEmpty(cell.box) && isInside) return &cell;
      }
  }
  return nullptr;
}

void InsertBesideNearest(Region annotation, Region* page, bool isRightToLeft) {
  const auto isLink = [](const Region& region) { return region.type == Region::kLink; };
  // Programs for music link each sign to its source, whether it is a letter or drawn.
  const auto isLinkedDrawing = [&](const Region& region) {
    return region.type == Region::kFigure && std::ranges::any_of(region.kids, isLink) &&
           HoldsCenter(region.box, annotation.box);
  };
  const auto drawing = isLink(annotation) ? std::ranges::find_if(page->kids, isLinkedDrawing) : page->kids.end();
  std::vector<Region>& kids = (drawing != page->kids.end() ? &*drawing : HolderAt(page, annotation.box))->kids;
  const int place = PlaceFor(annotation.box, kids, isRightToLeft);
  kids.insert(kids.begin() + place, std::move(annotation));
}

}  // namespace host
