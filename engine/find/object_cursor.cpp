/*
 * Walks a page's objects depth first on a stack of lists: the page's own list at the bottom, above
 * it the list of each form that was entered. Each lower level keeps standing on the form that led
 * further in, so the stack yields both the position from which a later call resumes and the
 * matrices that carry a box to the page.
 */
#include "engine/find/object_cursor.h"

#include <ranges>

#include "engine/content/object_container.h"
#include "platform/interface/geometry.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

ObjectCursor::ObjectCursor(QPD_Page* page, const FindPosition& start) : levels_{{PDFPageGetObjectHolder(page), 0}} {
  for (const uint64_t form : start.formPath) {
    // Returning here leaves the level at position 0, so the search repeats that list from its
    // first object.
    if (!StandOn(form)) return;
    levels_.push_back({GetFormObjects(GetObject()), 0});
  }
  StandOn(start.position);
}

bool ObjectCursor::StandOn(uint64_t position) {
  if (!ObjectContainerGetAt(levels_.back().container, position)) return false;
  levels_.back().position = position;
  return true;
}

QPD_PageObject* ObjectCursor::GetObject() const {
  return ObjectContainerGetAt(levels_.back().container, levels_.back().position);
}

FindPosition ObjectCursor::GetPosition() const {
  FindPosition position{levels_.back().position, {}};
  for (size_t i = 0; i + 1 < levels_.size(); ++i) position.formPath.push_back(levels_[i].position);
  return position;
}

FloatRect ObjectCursor::GetBox() const {
  FloatMatrix toPage;
  // From the innermost form outwards, since each matrix leads only into the list around that form.
  for (const FindPageObject& form : levels_ | std::views::reverse | std::views::drop(1)) {
    toPage = MatrixConcat(toPage, FormObjectGetMatrix(ObjectContainerGetAt(form.container, form.position)));
  }
  return MatrixTransformRect(toPage, PageObjectGetBBox(GetObject()));
}

uint64_t ObjectCursor::GetFollowingPosition() const {
  auto [list, position] = levels_.back();
  if (!position) return ObjectContainerGetFirstPosition(list);
  return ObjectContainerGetNext(list, &position) ? position : 0;
}

QPD_PageObject* ObjectCursor::GetFollower() const {
  return ObjectContainerGetAt(levels_.back().container, GetFollowingPosition());
}

void ObjectCursor::EnterForm() {
  if (QPD_PageObjectHolder* form = GetFormObjects(GetObject())) levels_.push_back({form, 0});
}

bool ObjectCursor::Step() {
  while (true) {
    if (const uint64_t position = GetFollowingPosition()) {
      levels_.back().position = position;
      return true;
    }
    if (levels_.size() == 1) return false;
    // The level below still stands on the form just left, so the next round goes on behind it.
    levels_.pop_back();
  }
}

}  // namespace lumarch
