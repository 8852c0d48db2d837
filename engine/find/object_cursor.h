// A place among the objects of a page, forms included.
#pragma once

#include <vector>

#include "engine/find/find.h"

namespace lumarch {

/// Goes through the objects of a parsed page in the order in which they are painted, into the forms that it is told to
/// enter and out of them at their end. Lives for one search, during which the page does not change.
class ObjectCursor {
 public:
  /// Stands on the object at `start`; on none at the page's beginning. When that object or a form around it is gone,
  /// it stands in front of the list that held it, so that nothing is passed over.
  ObjectCursor(QPD_Page* page, const FindPosition& start);

  /// Null when the cursor stands on no object.
  QPD_PageObject* GetObject() const;
  FindPageObject GetPlace() const { return levels_.back(); }
  FindPosition GetPosition() const;
  /// The object's box in page space.
  FloatRect GetBox() const;

  /// The object behind this one in the same list; null at its end.
  QPD_PageObject* GetFollower() const;
  /// Makes the next step lead to the first object of the form that the cursor stands on. On other objects it does
  /// nothing.
  void EnterForm();
  /// False at the end of the page.
  bool Step();

 private:
  /// Moves to that position in the innermost list. False when no object is there.
  bool StandOn(uint64_t position);
  uint64_t GetFollowingPosition() const;

  /// The forms that were entered, then the object. Position 0 is in front of a list's first object.
  std::vector<FindPageObject> levels_;
};

}  // namespace lumarch
