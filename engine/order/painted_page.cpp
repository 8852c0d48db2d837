/*
 * Flattens a page and the forms in it into one list in painting order, and works out whether some
 * of its objects can be painted elsewhere without a visible change. Indexes in that list tie it
 * together: construction maps places in the document to them, and planning takes and returns them.
 * Planning changes nothing on the page, and the list does not follow later edits.
 */
#include "engine/order/painted_page.h"

#include <algorithm>

#include "engine/content/content_marks.h"
#include "engine/content/object_container.h"
#include "platform/interface/geometry.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

bool HoldsTaggedContent(QPD_PageObjectHolder* list) {
  return std::ranges::any_of(ListObjects(list), [](const ListedObject& listed) {
    return GetObjectMCID(listed.object) >= 0 || HoldsTaggedContent(GetFormObjects(listed.object));
  });
}

}  // namespace

// A form with a number of its own stays one object, whatever is tagged inside it.
bool IsReadInParts(QPD_PageObject* object) {
  QPD_PageObjectHolder* inside = GetFormObjects(object);
  return inside && GetObjectMCID(object) < 0 && HoldsTaggedContent(inside);
}

PaintedPage::PaintedPage(QPD_Page* page) {
  if (!PDFPageIsParsed(page)) PDFPageParseContent(page, nullptr);
  Add(page, PDFPageGetObjectHolder(page), {});
}

// A form that is taken apart puts its objects where it stands itself. With A, such a form of two
// objects, and B, the indexes are 0, 1, 2 and 3: the place behind A is 1, and that behind the form
// is 3.
void PaintedPage::Add(QPD_Page* page, QPD_PageObjectHolder* list, const FloatMatrix& matrix) {
  ends_[{list, 0}] = static_cast<int>(objects_.size());
  for (const auto& [position, object] : ListObjects(list)) {
    if (IsReadInParts(object)) {
      // The matrix of the form applies first, then that of the list around it, so nested forms add
      // up to page space.
      Add(page, GetFormObjects(object), MatrixConcat(FormObjectGetMatrix(object), matrix));
    } else {
      // A form that is taken apart gets no index, only an end, so `Find` gives -1 for it.
      indexes_[{list, position}] = static_cast<int>(objects_.size());
      FloatRect box = PageObjectGetBBox(object);
      if (box.left != box.right || box.bottom != box.top) box = MatrixTransformRect(matrix, box);
      objects_.push_back(
          {{page, list, position}, matrix, box, PageObjectGetType(object) == kPageObjectText, GetObjectMCID(object)});
    }
    ends_[{list, position}] = static_cast<int>(objects_.size());
  }
}

int PaintedPage::Find(const PageObjectLocation& location) const {
  const auto found = indexes_.find({location.holder, location.position});
  return found == indexes_.end() ? -1 : found->second;
}

int PaintedPage::GetIndexBehind(QPD_PageObjectHolder* list, uint64_t position) const {
  const auto found = ends_.find({list, position});
  return found == ends_.end() ? -1 : found->second;
}

// Edges at 100 and 101.5 still meet, those at 100 and 103 do not.
bool PaintedPage::Cover(int a, int b) const {
  // Strokes are wider than the paths that boxes are made of.
  constexpr float kStroke = 2;
  const PaintedObject& one = objects_[a];
  const PaintedObject& other = objects_[b];
  return !(one.isText && other.isText) && one.box.left <= other.box.right + kStroke &&
         one.box.right >= other.box.left - kStroke && one.box.bottom <= other.box.top + kStroke &&
         one.box.top >= other.box.bottom - kStroke;
}

std::optional<std::vector<int>> PaintedPage::PlanMove(const std::vector<int>& moving, int index) const {
  std::vector<bool> isMoving(objects_.size());
  for (const int one : moving) isMoving[one] = true;
  std::vector<int> along;
  // Whatever goes along has to pass all that lies between itself and the index too, and may take
  // more with it.
  std::vector<int> open = moving;
  while (!open.empty()) {
    const int one = open.back();
    open.pop_back();
    for (int passed = std::min(one, index); passed < std::max(one, index); ++passed) {
      if (isMoving[passed] || !Cover(one, passed)) continue;
      if (objects_[passed].IsTagged()) return std::nullopt;
      isMoving[passed] = true;
      along.push_back(passed);
      open.push_back(passed);
    }
  }

  // The moving objects keep the order they were given in. One that goes along is put before the
  // first that is painted over it, else behind the last that it is painted over. With 5, 3 given
  // and 2 lying under 3 alone, this makes 5, 2, 3.
  std::vector<int> order = moving;
  std::ranges::sort(along);
  for (const int one : along) {
    const auto isAbove = [&](int other) { return other > one && Cover(one, other); };
    const auto isBelow = [&](int other) { return other < one && Cover(one, other); };
    const auto above = std::ranges::find_if(order, isAbove);
    const bool goesBelow = above != order.end();
    auto place = goesBelow ? above : std::find_if(order.rbegin(), order.rend(), isBelow).base();
    // A sequence stays in one piece.
    while (place != order.begin() && place != order.end() &&
           objects_[*std::prev(place)].IsInSameSequence(objects_[*place]))
      goesBelow ? --place : ++place;
    order.insert(place, one);
  }
  // The given order, or stepping out of a sequence, can still swap two objects that cover each
  // other. Then there is no plan.
  for (size_t i = 0; i < order.size(); ++i)
    for (size_t k = i + 1; k < order.size(); ++k)
      if (order[i] > order[k] && Cover(order[i], order[k])) return std::nullopt;
  return order;
}

}  // namespace lumarch
