// The one place where the engine changes page objects.
#pragma once

#include <cstdint>
#include <map>
#include <set>

#include "engine/content/page_items_update.h"
#include "engine/tagtree/page_object_location.h"
#include "platform/interface/types.h"

namespace lumarch {

/// Changes objects and their marks, for an edit and for its undo, and remembers who has to hear of it. `Publish` then
/// writes what changed, each page and form once, and brings structure tree, content items and views into step.
class ContentChanges {
 public:
  explicit ContentChanges(QPD_Document* document) : document_(document) {}

  void SetMark(const PageObjectLocation& location, QPD_ContentMark* mark);
  /// Puts the object right behind the one at `after`, or to the front for position 0, and answers its position; 0 when
  /// the list does not take it.
  uint64_t Insert(const PageObjectLocation& after, QPD_PageObject* object);
  void Remove(const PageObjectLocation& location);
  /// Moves the object within its list. Returns the new position; 0 when nothing moved.
  uint64_t Move(const PageObjectLocation& location, uint64_t after);

  // These note what was changed in place: sequences of the list, and the look of an object.
  void Touch(QPD_Page* page, QPD_PageObjectHolder* list);
  void TouchLook(const PageObjectLocation& location);
  /// Notes that what stood at the old position now stands at the new one, in whatever list.
  void Follow(uint64_t oldPosition, uint64_t newPosition) { objects_.moves[newPosition] = oldPosition; }

  /// The views hear of undo and redo as of somebody else's edit.
  enum class Cause { kEdit, kReplay };
  void Publish(Cause cause);

 private:
  /// Notes that a sequence gained or lost objects.
  void TouchSequence(const PageObjectLocation& location);
  void WriteForms() const;
  void TellStructureTree(Cause cause) const;

  QPD_Document* document_;
  /// By object number.
  std::set<uint32_t> pages_;
  /// The changed forms, each with the editor's page that paints it.
  std::map<QPD_Form*, QPD_Page*> forms_;
  struct Sequence {
    QPD_Dictionary* page;
    QPD_PageObjectHolder* list;
    int mcid;
    auto operator<=>(const Sequence&) const = default;
  };
  std::set<Sequence> sequences_;
  ObjectChanges objects_;
};

}  // namespace lumarch
