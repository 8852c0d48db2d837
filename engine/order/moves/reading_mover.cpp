/*
 * Changes the order in which objects of a page are painted. A plan is made first and changes
 * nothing: it names the objects, their order and the place, or is absent when one condition fails.
 * Units are separated before they move, so that each has marked content of its own, and the plan
 * is made from the page as it is after that. The move then writes new lists and positions back
 * into the units, since the old ones no longer hold.
 */
#include "engine/order/moves/reading_mover.h"

#include <algorithm>
#include <map>
#include <set>

#include "engine/content/content_limits.h"
#include "engine/content/marked_content_edits.h"
#include "engine/content/object_container.h"
#include "engine/content/object_transfer.h"
#include "engine/content/sequence_cutter.h"

namespace lumarch {

namespace {

/// Returns the sequences that go along with the object. Tagged ones around the one that it is read with stay where they
/// are.
MarkItems GetOwnMarks(QPD_PageObject* object) {
  MarkItems marks = GetMarkItems(object);
  const int mcid = GetObjectMCID(object);
  // An object that is read with MCID 7 inside an outer sequence with MCID 3 keeps 7 and loses 3.
  // Sequences without an MCID, which count as below 0, stay with it.
  std::erase_if(marks, [&](const MarkItem& item) { return item.GetMCID() >= 0 && item.GetMCID() != mcid; });
  return marks;
}

}  // namespace

ITagTree::Nodes ReadingUnit::GetReferences(const TaggedPage& page) const {
  ITagTree::Nodes references = page.tree.GetNodesOfContentItem(objects);
  // Annotations without a reference in the structure are left out. The others follow the objects,
  // so a caller that needs reading order has to sort.
  for (QPD_Dictionary* annotation : annotations)
    if (const auto reference = page.FindReferenceTo(annotation)) references.push_back(reference);
  return references;
}

std::optional<ContentMove> PlanContentMove(QPD_Page* page, const PaintedPage& painted, const ReadingUnits& units,
                                           ListPlace place) {
  std::vector<int> moving;
  for (const ReadingUnit& unit : units)
    for (const PageObjectLocation& object : unit.objects) moving.push_back(painted.Find(object));
  // One object that is not found (-1) ends the whole plan, so units are never planned in part.
  if (!painted.IsOpen(place.list) || std::ranges::find(moving, -1) != moving.end()) return std::nullopt;
  const auto order = painted.PlanMove(moving, painted.GetIndexAt(place));
  if (!order) return std::nullopt;

  ContentMove move = {{}, place, painted.GetMatrix(place.list)};
  std::vector<PageObjectLocation> locations;
  std::set<uint64_t> leaving;
  for (const int index : *order) {
    const PaintedObject& object = move.objects.emplace_back(painted.GetObjects()[index]);
    locations.push_back(object.location);
    // The place must not hang on an object that leaves: behind 20, with 20 in the move, it steps
    // back to the nearest object in front that stays.
    leaving.insert(object.location.position);
  }
  if (!CanMoveToList(locations, page, place.list)) return std::nullopt;
  while (leaving.contains(move.place.after)) ObjectContainerGetPrev(place.list, &move.place.after);
  return move;
}

void ReadingMover::Separate(const ReadingUnits& units) {
  for (const ReadingUnit& unit : units) {
    std::map<QPD_PageObjectHolder*, std::set<uint64_t>> positions;
    for (const PageObjectLocation& object : unit.objects) positions[object.list].insert(object.position);
    for (const auto& [list, ofList] : positions) SeparateObjects(edit_, tree_, page_, list, ofList);
  }
}

bool ReadingMover::MoveContent(const ContentMove& move, ReadingUnits& units) {
  auto [list, after] = move.place;
  std::map<uint64_t, uint64_t> newPositions;
  // An empty rest of a sequence is parted from its object by what comes in between, even when the object itself stays.
  std::set<int> parted;
  if (after) parted.insert(GetObjectMCID(ObjectContainerGetAt(list, after)));
  ObjectTransfer transfer(edit_);
  // Each object goes behind the one before: A and B with `after` at 5 end as 5, A, B. One that
  // gets no position is skipped and leaves `after` as it was.
  for (const PaintedObject& object : move.objects) {
    const PageObjectLocation& from = object.location;
    if (from.list == list) parted.insert(GetObjectMCID(GetObjectAtLocation(from)));
    const uint64_t position = from.list == list
                                  ? MoveInList(from, after)
                                  : transfer.Move(from, object.matrix, GetOwnMarks(GetObjectAtLocation(from)),
                                                  {page_, list, after, {}, move.matrix});
    if (!position) continue;
    after = position;
    if (position != from.position) newPositions[from.position] = position;
  }
  if (!newPositions.empty()) ReleaseEmptyMarks(edit_, page_, list, parted);
  edit_.DeleteUnusedReferences();

  for (ReadingUnit& unit : units)
    for (PageObjectLocation& object : unit.objects)
      if (const auto moved = newPositions.find(object.position); moved != newPositions.end())
        object = {page_, list, moved->second};
  return !newPositions.empty();
}

uint64_t ReadingMover::MoveInList(const PageObjectLocation& object, uint64_t after) {
  QPD_PageObject* moving = GetObjectAtLocation(object);
  // The marks are read before the move, because the object may land amid other sequences and then
  // needs its own back.
  const MarkItems marks = GetOwnMarks(moving);
  const uint64_t position = InFrontOf(object).after == after ? object.position : edit_.Move(object, after);
  if (position && GetMarkItems(moving) != marks) edit_.SetMarks({page_, object.list, position}, marks);
  return position;
}

}  // namespace lumarch
