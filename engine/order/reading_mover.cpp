/*
 * Moves objects within the painting order of a page, or into another list of it, and keeps the
 * units' locations up to date. `MoveContent` first plans on a `PaintedPage` and gives up before
 * anything is changed; only then does `Separate` split the marked content, after which the objects
 * are moved one by one. `after` is the place behind which the next object goes, and it advances
 * with each one moved.
 */
#include "engine/order/reading_mover.h"

#include <algorithm>
#include <map>
#include <set>

#include "engine/content/content_limits.h"
#include "engine/content/object_container.h"
#include "engine/content/object_transfer.h"
#include "engine/order/sequence_cutter.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

/// Without tagged sequences around the one that the object is read with: they stay where they are.
MarkItems GetOwnMarks(QPD_PageObject* object) {
  // For an object read with MCID 7 inside a sequence with MCID 3, the item with 3 is dropped; the
  // one with 7 and those without an MCID stay.
  MarkItems marks = GetMarkItems(object);
  const int mcid = GetObjectMCID(object);
  std::erase_if(marks, [&](const MarkItem& item) { return item.GetMCID() >= 0 && item.GetMCID() != mcid; });
  return marks;
}

}  // namespace

// Walks on while the next object shares at least one tagged mark with the first. An object without
// such marks is its own end.
uint64_t FindEndOfSequence(QPD_PageObjectHolder* list, uint64_t position) {
  MarkItems around = GetMarkItems(ObjectContainerGetAt(list, position));
  std::erase_if(around, [](const MarkItem& item) { return item.GetMCID() < 0; });
  uint64_t next = position;
  // Steps past the object itself; in the loop the same call returns the object at `next` and moves
  // on.
  ObjectContainerGetNext(list, &next);
  while (const uint64_t current = next) {
    const MarkItems marks = GetMarkItems(ObjectContainerGetNext(list, &next));
    const auto isAround = [&](const MarkItem& item) { return std::ranges::find(around, item) != around.end(); };
    if (std::ranges::none_of(marks, isAround)) break;
    position = current;
  }
  return position;
}

void ReadingMover::Separate(const ReadingUnits& units) {
  for (const ReadingUnit& unit : units) {
    // Grouped by list, because `SeparateObjects` works on one list at a time.
    std::map<QPD_PageObjectHolder*, std::set<uint64_t>> positions;
    for (const PageObjectLocation& object : unit.objects) positions[object.holder].insert(object.position);
    for (const auto& [list, ofList] : positions) SeparateObjects(edit_, tree_, page_, list, ofList);
  }
}

bool ReadingMover::MoveContent(ReadingUnits& units, QPD_PageObjectHolder* list, uint64_t after) {
  const PaintedPage painted(page_);
  std::vector<int> moving;
  for (const ReadingUnit& unit : units)
    for (const PageObjectLocation& object : unit.objects) moving.push_back(painted.Find(object));
  // An object that the painted page does not know cannot be planned for, so the whole move is
  // refused.
  if (std::ranges::find(moving, -1) != moving.end()) return false;
  const auto plan = painted.PlanMove(moving, painted.GetIndexBehind(list, after));
  if (!plan) return false;
  std::vector<PageObjectLocation> going;
  for (const int index : *plan) going.push_back(painted.GetObjects()[index].location);
  if (!CanMoveToList(going, page_, list)) return false;

  Separate(units);
  std::map<uint64_t, uint64_t> newPositions;
  std::set<uint64_t> leaving;
  // Objects that come from another list are transferred with the matrix that the target list is
  // painted with.
  FloatMatrix matrix;
  for (const PaintedObject& object : painted.GetObjects())
    if (object.location.holder == list) matrix = object.matrix;
  // The anchor may be leaving too. If 5 and 6 go and `after` is 6, it steps back to 4, which
  // stays.
  for (const int index : *plan) leaving.insert(painted.GetObjects()[index].location.position);
  while (leaving.contains(after)) ObjectContainerGetPrev(list, &after);

  ObjectTransfer transfer(edit_);
  for (const int index : *plan) {
    const PaintedObject& object = painted.GetObjects()[index];
    const PageObjectLocation& from = object.location;
    const MarkItems marks = GetOwnMarks(GetObjectAtLocation(from));
    // If the anchor is already the direct predecessor in the same list, the object need not move.
    uint64_t before = from.position;
    if (from.holder == list) ObjectContainerGetPrev(list, &before);
    uint64_t position = from.position;
    if (from.holder != list) {
      position = transfer.Move(from, object.matrix, marks, {page_, list, after, {}, matrix});
    } else if (before != after) {
      position = edit_.Move(from, after);
    }
    // Without a new position the anchor and the unit's location stay as they were.
    if (!position) continue;
    hasMoved_ |= position != from.position;
    // Within the list an object may still carry marks of a sequence around its own; these are
    // taken off here.
    if (from.holder == list && GetMarkItems(ObjectContainerGetAt(list, position)) != marks)
      edit_.SetMarks({page_, list, position}, marks);
    newPositions[from.position] = after = position;
  }
  edit_.DeleteUnusedReferences();
  for (ReadingUnit& unit : units)
    for (PageObjectLocation& object : unit.objects)
      if (const auto moved = newPositions.find(object.position); moved != newPositions.end())
        object = {page_, list, moved->second};
  return true;
}

// Content comes first, then annotations; an annotation without a reference in the structure is
// left out.
ITagTree::Nodes ReadingMover::GetReferences(const ReadingUnit& unit) const {
  if (!tree_) return {};
  ITagTree::Nodes references = tree_->GetNodesOfContentItem(unit.objects);
  for (QPD_Dictionary* annotation : unit.annotations)
    if (const auto reference = tree_->FindAnnotRefRaw(PDFPageGetDict(page_), annotation))
      references.push_back(reference);
  return references;
}

}  // namespace lumarch
