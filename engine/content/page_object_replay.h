// The objects of one page while steps of undo or redo run over it.
#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/content/content_changes.h"
#include "engine/content/object_path.h"

namespace lumarch {

/// Changes objects by path. Remembers the positions in each list that it has walked and keeps them in step, so that
/// many steps don't walk a long list again and again. A path that leads nowhere changes nothing.
class PageObjectReplay {
 public:
  PageObjectReplay(QPD_Page* page, ContentChanges& changes) : page_(page), changes_(changes) {}

  void SetMark(const ObjectPath& path, QPD_ContentMark* mark);
  /// Makes the object look like the other one.
  void SetLook(const ObjectPath& path, QPD_PageObject* other);
  /// Puts the object at the index of the path, or at the end of a shorter list, and gives it the mark.
  void Insert(const ObjectPath& path, QPD_PageObject* object, QPD_ContentMark* mark);
  void Remove(const ObjectPath& path);
  void Move(const ObjectPath& path, uint32_t newIndex);

 private:
  using Positions = std::vector<uint64_t>;

  struct Place {
    QPD_PageObjectHolder* list;
    Positions& positions;
    size_t index;
  };
  Place Find(const ObjectPath& path);
  PageObjectLocation Locate(const Place& place) const;
  /// Returns the position in front of the index; 0 for the first.
  static uint64_t Before(const Place& place) { return place.index ? place.positions[place.index - 1] : 0; }

  QPD_Page* page_;
  ContentChanges& changes_;
  std::unordered_map<QPD_PageObjectHolder*, Positions> lists_;
};

}  // namespace lumarch
