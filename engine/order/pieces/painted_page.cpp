/*
 * Flattens a page into one list of objects in painting order and plans how some of them can move
 * without changing how the page looks. Forms with tagged parts are opened and their objects listed
 * in place; other forms stay one object. A move is planned in three steps: collect the untagged
 * objects that must go along, insert each into the moving order, then check that no overlapping
 * pair has changed places. The plan is only a list of indexes, and the page itself is not changed
 * by it. Glyph boxes are measured on demand and kept.
 */
#include "engine/order/pieces/painted_page.h"

#include <algorithm>
#include <set>

#include "engine/content/content_marks.h"
#include "engine/content/object_container.h"
#include "engine/content/rects.h"
#include "engine/content/text_measures.h"
#include "platform/interface/drawing.h"
#include "platform/interface/geometry.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/text_object.h"

namespace lumarch {

namespace {

bool HoldsTaggedContent(QPD_PageObjectHolder* list) {
  return std::ranges::any_of(ListObjects(list), [](const ListedObject& listed) {
    return GetObjectMCID(listed.object) >= 0 || HoldsTaggedContent(GetFormObjects(listed.object));
  });
}

}  // namespace

ListPlace InFrontOf(const PageObjectLocation& object) {
  uint64_t after = object.position;
  ObjectContainerGetPrev(object.list, &after);
  return {object.list, after};
}

bool IsReadInParts(QPD_PageObject* object) {
  QPD_PageObjectHolder* inside = GetFormObjects(object);
  // A form that carries an MCID itself is tagged as a whole and stays one object, whatever its
  // content is marked with.
  return inside && GetObjectMCID(object) < 0 && HoldsTaggedContent(inside);
}

PaintedPage::PaintedPage(QPD_Page* page) {
  if (!PDFPageIsParsed(page)) PDFPageParseContent(page, nullptr);
  Add(page, PDFPageGetObjectHolder(page), {});
}

void PaintedPage::Add(QPD_Page* page, QPD_PageObjectHolder* list, const FloatMatrix& matrix) {
  matrices_[list] = matrix;
  // Places are the gaps between objects, and each maps to the index that comes next. With text A,
  // an opened form holding B and C, then text D, the objects get 0 to 3. The front of the form is
  // 1, the same as the gap behind A, and the gap behind the form is 3.
  places_[{list, 0}] = static_cast<int>(objects_.size());
  for (const auto& [position, object] : ListObjects(list)) {
    if (IsReadInParts(object)) {
      // The form's own matrix is applied first and then that of the list around it, so nested
      // forms end up in page space.
      Add(page, GetFormObjects(object), MatrixConcat(FormObjectGetMatrix(object), matrix));
    } else {
      indexes_[position] = static_cast<int>(objects_.size());
      FloatRect box = GetVisibleBox(object);
      if (HasExtent(box)) box = MatrixTransformRect(matrix, box);
      objects_.push_back(
          {{page, list, position}, matrix, box, PageObjectGetType(object) == kPageObjectText, GetObjectMCID(object)});
    }
    places_[{list, position}] = static_cast<int>(objects_.size());
  }
}

int PaintedPage::Find(const PageObjectLocation& location) const {
  const auto found = indexes_.find(location.position);
  return found == indexes_.end() ? -1 : found->second;
}

int PaintedPage::GetIndexAt(const ListPlace& place) const {
  const auto found = places_.find(place);
  return found == places_.end() ? -1 : found->second;
}

bool PaintedPage::Cover(int a, int b) const {
  const PaintedObject& one = objects_[a];
  const PaintedObject& other = objects_[b];
  // An object without extent covers nothing and is covered by nothing, so it never holds up a
  // move.
  if (!HasExtent(one.box) || !HasExtent(other.box)) return false;
  if (one.isText && other.isText) return IsTextOnText(a, b);
  return MayPaintOver(one.box, other.box);
}

bool PaintedPage::IsTextOnText(int a, int b) const {
  QPD_PageObject* first = GetObjectAtLocation(objects_[a].location);
  QPD_PageObject* second = GetObjectAtLocation(objects_[b].location);
  const bool hasOutline = IsStroked(first) || IsStroked(second);
  // Without an outline, texts whose boxes don't overlap are settled here, before any glyphs are
  // measured. Stroked text skips this shortcut and is compared glyph by glyph.
  if (!hasOutline && GetGap(objects_[a].box, objects_[b].box) >= 0) return false;
  const bool isAlike =
      !hasOutline && GraphStateFillsAlike(PageObjectGetGraphState(first), PageObjectGetGraphState(second));
  const auto holdsCentre = [](const FloatRect& box, const FloatRect& other) {
    const FloatPoint centre = GetCentre(other);
    return FloatRectContainsPoint(box, centre.x, centre.y) != 0;
  };
  const auto meet = [&](const FloatRect& one, const FloatRect& other) {
    // Texts that are filled alike and not stroked must have the centre of one glyph inside the
    // other. For the rest any overlap of two glyph boxes is enough.
    return isAlike ? holdsCentre(one, other) || holdsCentre(other, one) : GetGap(one, other) < 0;
  };
  return std::ranges::any_of(GetGlyphBoxes(a), [&](const FloatRect& one) {
    return std::ranges::any_of(GetGlyphBoxes(b), [&](const FloatRect& other) { return meet(one, other); });
  });
}

const std::vector<FloatRect>& PaintedPage::GetGlyphBoxes(int text) const {
  constexpr int kInvisible = 3;
  // The map keeps its entries in place when others are added, so the boxes of one text stay valid
  // while those of another are measured. Invisible text keeps an empty entry and thus covers no
  // other text.
  const auto [known, isNew] = glyphBoxes_.try_emplace(text);
  std::vector<FloatRect>& boxes = known->second;
  QPD_PageObject* object = GetObjectAtLocation(objects_[text].location);
  if (!isNew || TextStateGetRenderMode(PageObjectGetTextState(object)) == kInvisible) return boxes;
  for (int i = 0, count = TextObjectCountChars(object); i < count; ++i) {
    if (IsKerning(object, i) || IsBlank(object, i)) continue;
    const FloatRect box = GetCharRangeBox(object, i, i, objects_[text].matrix, CharacterBox::kGlyph);
    if (HasExtent(box)) boxes.push_back(box);
  }
  return boxes;
}

std::optional<std::vector<int>> PaintedPage::PlanMove(const std::vector<int>& moving, int index) const {
  const auto companions = FindCompanions(moving, index);
  if (!companions) return std::nullopt;
  std::vector<int> order = moving;
  for (const int companion : *companions) InsertCompanion(companion, order);
  if (!LooksTheSame(order)) return std::nullopt;
  return order;
}

std::optional<std::vector<int>> PaintedPage::FindCompanions(const std::vector<int>& moving, int index) const {
  std::set<int> staying;
  for (int i = 0; i < std::ssize(objects_); ++i) staying.insert(staying.end(), i);
  for (const int one : moving) staying.erase(one);
  std::vector<int> companions;
  // Each companion found is searched from in turn, since it may overlap further objects on its
  // way. Moving 5 to index 2 passes 2, 3 and 4; if 4 overlaps 5 it joins, and is then compared
  // with 2 and 3. Moving 2 to index 5 passes 3 and 4, but not 5, which stays behind the moved
  // ones.
  for (std::vector<int> open = moving; !open.empty();) {
    const int one = open.back();
    open.pop_back();
    auto passed = staying.lower_bound(std::min(one, index));
    while (passed != staying.end() && *passed < std::max(one, index)) {
      if (!Cover(one, *passed)) {
        ++passed;
        continue;
      }
      if (objects_[*passed].IsTagged()) return std::nullopt;
      companions.push_back(*passed);
      open.push_back(*passed);
      // Leaving the staying set means that an object joins only once, which also makes the search
      // end.
      passed = staying.erase(passed);
    }
  }
  // Ascending order matters to the caller: a lower companion is already in its place when one that
  // lies on it is inserted.
  std::ranges::sort(companions);
  return companions;
}

void PaintedPage::InsertCompanion(int companion, std::vector<int>& order) const {
  const auto isBelow = [&](int other) { return other < companion && Cover(companion, other); };
  // The search runs from the back, and base() turns its hit into the place right behind it. If
  // companion 4 covers 2 in the order 2, 9, it goes between them, unless 2 and 9 belong to one
  // sequence. Without a hit the place is the front.
  auto place = std::find_if(order.rbegin(), order.rend(), isBelow).base();
  // Objects that lie on the same one keep their order.
  while (place != order.end() && *place < companion && !objects_[*place].IsTagged()) ++place;
  // A sequence must stay in one piece, so the object goes behind it.
  while (place != order.begin() && place != order.end() &&
         objects_[*std::prev(place)].IsInSameSequence(objects_[*place]))
    ++place;
  order.insert(place, companion);
}

// Compares only pairs within the new order. For 3, 1, 2 it checks 1 and 2 against 3, but not
// against each other, as they kept their order. This rejects plans in which the moving objects or
// the placed companions would swap with something they overlap.
bool PaintedPage::LooksTheSame(const std::vector<int>& order) const {
  std::set<int> earlier;
  for (const int one : order) {
    // Only objects that were painted behind this one have changed places with it.
    if (std::any_of(earlier.upper_bound(one), earlier.end(), [&](int other) { return Cover(one, other); }))
      return false;
    earlier.insert(one);
  }
  return true;
}

}  // namespace lumarch
