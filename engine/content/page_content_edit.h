// How the engine changes the content of pages.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "engine/content/content_changes.h"
#include "engine/content/content_marks.h"
#include "engine/content/page_object_oper_group_undo.h"
#include "engine/document/edit_scope.h"
#include "engine/tagtree/page_object_location.h"

namespace lumarch {

/// Changes page objects and their marked content within one edit of the document. Each change is recorded for undo as
/// it is made. Leaving the edit writes the changed pages and forms, each once, and brings the content items, the
/// structure tree's listeners and the views into step; so one of these for a whole user action is better than one for
/// each object.
///
///   PageContentEdit edit(document);
///   const int mcid = edit.GetFreeMCID(page, list);
///   edit.SetMarks(location, {MarkItem("P", nullptr).CopyWithMCID(mcid)});
///   ... change the structure tree ...
///
/// A location whose object is gone changes nothing, and neither does a list that cannot be written. Whoever changes the
/// structure too asks `content_limits.h` first.
class PageContentEdit {
 public:
  explicit PageContentEdit(QPD_Document* document) : scope_(document), changes_(document) {}
  ~PageContentEdit();

  QPD_Document* GetDocument() const { return scope_.GetDocument(); }

  /// Puts the object into these sequences and no others.
  void SetMarks(const PageObjectLocation& location, const MarkItems& items);
  /// Changes sequences of the list for all objects in them.
  void ChangeSequences(QPD_Page* page, QPD_PageObjectHolder* list, const MarkItems& items,
                       const std::function<void(const MarkItem&)>& change);

  /// Changes what the object looks like, such as its colours.
  void ChangeLook(const PageObjectLocation& location, const std::function<void(QPD_PageObject*)>& change);

  /// Puts a new object with these sequences right behind the one at `after`, or to the front for position 0, and
  /// answers its position. Takes the object over, also when the list refuses it and the answer is 0.
  uint64_t Insert(const PageObjectLocation& after, QPD_PageObject* object, const MarkItems& items);
  void Remove(const PageObjectLocation& location);
  /// Moves the object within its list. Returns the new position; 0 when nothing moved.
  uint64_t Move(const PageObjectLocation& location, uint64_t after);
  /// Notes that what stood at the old position now stands at the new one, in whatever list. Its content item then stays
  /// the same.
  void Follow(uint64_t oldPosition, uint64_t newPosition) { changes_.Follow(oldPosition, newPosition); }

  /// Returns an MCID that neither the content of the list nor the structure tree uses, and another one with each call.
  int GetFreeMCID(QPD_Page* page, QPD_PageObjectHolder* list);

 private:
  ObjectPath FindPath(QPD_Page* page, QPD_PageObjectHolder* list, QPD_PageObject* object);
  template <typename Oper, typename... Arguments>
  void Record(QPD_Page* page, Arguments&&... arguments);

  EditScope scope_;
  ContentChanges changes_;
  std::unique_ptr<CPageOjbectOperGroupUndo> undo_;
  /// The form objects around each list.
  std::map<QPD_PageObjectHolder*, std::vector<QPD_PageObject*>> enclosingForms_;
};

}  // namespace lumarch
