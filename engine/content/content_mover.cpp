#include "engine/content/content_mover.h"

#include <ranges>

#include "engine/content/object_container.h"
#include "platform/interface/geometry.h"
#include "platform/interface/page_object.h"

namespace lumarch {

void ContentMover::MoveInto(CPDF_ContentItem& target) {
  edit_.KeepContainersWithout(items_, &target);
  QPD_Page* page = edit_.GetPageOf(target);
  Destination destination = {page, target.GetList(page), 0, target.GetInnerMarks(), target.GetMatrixToPage(page)};
  if (target.GetType() == kContentForm) {
    QPD_PageObject* form = GetObjectAtLocation(edit_.Locate(target));
    destination.list = GetFormObjects(form);
    destination.matrix = MatrixConcat(FormObjectGetMatrix(form), destination.matrix);
  } else if (const ContentItems objects = CollectObjectItems(target.shared_from_this()); !objects.empty()) {
    destination.after = objects.front()->GetObjectPosition();
    ObjectContainerGetPrev(destination.list, &destination.after);
  }
  MoveTo(destination);
}

void ContentMover::MoveBehind(CPDF_ContentItem& target) {
  const auto parent = target.GetParentItem();
  edit_.KeepContainersWithout(items_, parent.get());
  QPD_Page* page = edit_.GetPageOf(target);
  const ContentItems objects = CollectObjectItems(target.shared_from_this());
  MoveTo({page, target.GetList(page), objects.empty() ? 0 : objects.back()->GetObjectPosition(),
          parent->GetInnerMarks(), target.GetMatrixToPage(page)});
}

uint64_t ContentMover::FindAnchor(QPD_PageObjectHolder* list, uint64_t position) const {
  while (moving_.contains(position)) ObjectContainerGetPrev(list, &position);
  return position;
}

void ContentMover::MoveTo(const Destination& place) {
  for (const auto& item : items_) {
    for (const auto& object : CollectObjectItems(item)) moving_.insert(object->GetObjectPosition());
  }
  Destination destination = place;
  destination.after = FindAnchor(place.list, place.after);
  // Each goes right behind the anchor, so the last one is the first to go.
  for (const auto& item : items_ | std::views::reverse) {
    const size_t outerMarks = item->GetParentItem()->GetInnerMarks().size();
    for (const auto& object : CollectObjectItems(item) | std::views::reverse) {
      MoveObject(*object, outerMarks, destination);
    }
  }
}

void ContentMover::MoveObject(CPDF_ContentItem& object, size_t outerMarks, const Destination& destination) {
  const PageObjectLocation from = edit_.Locate(object);
  MarkItems ownMarks = GetMarkItems(GetObjectAtLocation(from));
  ownMarks.erase(ownMarks.begin(),
                 ownMarks.begin() + static_cast<std::ptrdiff_t>(std::min(outerMarks, ownMarks.size())));
  if (from.holder != destination.list) {
    transfer_.Move(from, object.GetMatrixToPage(from.page), ownMarks, destination);
    return;
  }
  const uint64_t position = edit_.Move(from, destination.after);
  MarkItems marks = destination.marks;
  marks.insert(marks.end(), ownMarks.begin(), ownMarks.end());
  edit_.SetMarks({from.page, from.holder, position}, marks);
}

}  // namespace lumarch
