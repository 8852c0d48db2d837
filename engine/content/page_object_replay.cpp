/*
 * Turns index paths into positions and passes the changes on to ContentChanges. A list's positions
 * are read at its first use and then kept in step by Insert, Remove and Move, so later paths
 * resolve against the list as the replay has left it. A path that leads to no object changes
 * nothing, except that Insert appends when the index is past the end.
 */
#include "engine/content/page_object_replay.h"

#include <algorithm>

#include "engine/content/object_container.h"
#include "platform/interface/page_object.h"

namespace lumarch {

PageObjectReplay::Place PageObjectReplay::Find(const ObjectPath& path) {
  QPD_PageObjectHolder* list = ResolveIndexPathContainer(page_, path);
  const auto [entry, isNew] = lists_.try_emplace(list);
  if (isNew) {
    for (const ListedObject& listed : ListObjects(list)) entry->second.push_back(listed.position);
  }
  // The place refers to the stored positions, so edits through it last until the next step.
  return {list, entry->second, path.empty() ? 0 : path.back()};
}

PageObjectLocation PageObjectReplay::Locate(const Place& place) const {
  return {page_, place.list, place.index < place.positions.size() ? place.positions[place.index] : 0};
}

void PageObjectReplay::SetMark(const ObjectPath& path, QPD_ContentMark* mark) {
  const PageObjectLocation location = Locate(Find(path));
  if (location.position) changes_.SetMark(location, mark);
}

void PageObjectReplay::SetLook(const ObjectPath& path, QPD_PageObject* other) {
  const PageObjectLocation location = Locate(Find(path));
  if (!location.position) return;
  PageObjectCopyFrom(GetObjectAtLocation(location), other);
  changes_.TouchLook(location);
}

void PageObjectReplay::Insert(const ObjectPath& path, QPD_PageObject* object, QPD_ContentMark* mark) {
  Place place = Find(path);
  place.index = std::min(place.index, place.positions.size());
  const uint64_t position = changes_.Insert({page_, place.list, Before(place)}, object);
  // Zero means that the list refused the object, so the stored positions must not get it.
  if (!position) return;
  place.positions.insert(place.positions.begin() + place.index, position);
  changes_.SetMark({page_, place.list, position}, mark);
}

void PageObjectReplay::Remove(const ObjectPath& path) {
  const Place place = Find(path);
  const PageObjectLocation location = Locate(place);
  if (!location.position) return;
  changes_.Remove(location);
  place.positions.erase(place.positions.begin() + place.index);
}

void PageObjectReplay::Move(const ObjectPath& path, uint32_t newIndex) {
  Place place = Find(path);
  const PageObjectLocation location = Locate(place);
  if (!location.position) return;
  // The object is taken out first, so the new index counts the others: in a, b, c, moving index 0
  // to 2 leaves b, c and puts a at the end.
  place.positions.erase(place.positions.begin() + place.index);
  place.index = std::min<size_t>(newIndex, place.positions.size());
  place.positions.insert(place.positions.begin() + place.index, changes_.Move(location, Before(place)));
}

}  // namespace lumarch
