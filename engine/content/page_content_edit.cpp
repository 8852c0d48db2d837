/*
 * Changes page objects and notes for each change how to undo it. Each method checks that the list
 * can be written, changes it through `changes_`, and records an operation that names the object by
 * its index path. The operations gather in one group, which the destructor hands over before it
 * publishes the changes, so a whole edit is undone in one step. FindPath remembers the enclosing
 * forms of each list to spare repeated searches.
 */
#include "engine/content/page_content_edit.h"

#include <algorithm>
#include <unordered_set>
#include <utility>

#include "engine/content/free_mcids.h"
#include "engine/content/object_container.h"
#include "engine/document/document_record.h"
#include "platform/interface/page_object.h"

namespace lumarch {

PageContentEdit::~PageContentEdit() {
  // Once the document is gone, nothing is recorded or published.
  if (!GetDocument()) return;
  if (undo_) scope_.Record(std::move(undo_));
  changes_.Publish(ContentChanges::Cause::kEdit);
}

void PageContentEdit::SetMarks(const PageObjectLocation& location, const MarkItems& items) {
  QPD_PageObject* object = GetObjectAtLocation(location);
  if (!object || !PageObjectHolderCanWrite(location.list)) return;
  // Taken before the new mark is set, as undo needs the old one.
  KeptMark before(object);
  changes_.SetMark(location, MakeContentMark(items));
  Record<CPageOjbectContentMarkUndo>(location.page, FindPath(location.page, location.list, object), std::move(before),
                                     KeptMark(object));
}

void PageContentEdit::ChangeSequences(QPD_Page* page, QPD_PageObjectHolder* list, const MarkItems& items,
                                      const std::function<void(const MarkItem&)>& change) {
  if (!PageObjectHolderCanWrite(list)) return;
  // Sequences are told apart by the identity of their items, so two with equal names and
  // properties do not get mixed up.
  std::unordered_set<QPD_ContentMarkItem*> changing;
  for (const MarkItem& item : items) changing.insert(item.Get());
  // One item can be around many objects, and changing it changes the marks of them all. Their old
  // marks must therefore be kept before the first change.
  std::vector<std::pair<QPD_PageObject*, KeptMark>> before;
  for (const ListedObject& listed : ListObjects(list)) {
    const MarkItems around = GetMarkItems(listed.object);
    const auto isChanging = [&](const MarkItem& item) { return changing.contains(item.Get()); };
    if (std::ranges::any_of(around, isChanging)) before.emplace_back(listed.object, listed.object);
  }
  for (const MarkItem& item : items) change(item);
  changes_.Touch(page, list);
  for (auto& [object, mark] : before) {
    Record<CPageOjbectContentMarkUndo>(page, FindPath(page, list, object), std::move(mark), KeptMark(object));
  }
}

void PageContentEdit::ChangeLook(const PageObjectLocation& location,
                                 const std::function<void(QPD_PageObject*)>& change) {
  QPD_PageObject* object = GetObjectAtLocation(location);
  if (!object || !PageObjectHolderCanWrite(location.list)) return;
  // Undo gets copies from before and after the change, which later changes to the object itself do
  // not touch.
  CPageObjectUndo::Copy before(PageObjectClone(object));
  change(object);
  changes_.TouchLook(location);
  Record<CPageObjectUndo>(location.page, FindPath(location.page, location.list, object), std::move(before),
                          CPageObjectUndo::Copy(PageObjectClone(object)));
}

uint64_t PageContentEdit::Insert(const PageObjectLocation& after, QPD_PageObject* object, const MarkItems& items) {
  // Owns the object from here on, so each early return destroys it, and the caller must not use it
  // after a result of 0. Once the list has it, the holder has to let go.
  HostHolder<PageObjectDestroy> own(object);
  if (!PageObjectHolderCanWrite(after.list)) return 0;
  // The object gets its marks before it is in the list: with other ones it would join the sequences of its neighbours.
  PageObjectSetContentMark(object, MakeContentMark(items));
  const uint64_t position = changes_.Insert(after, object);
  if (!position) return 0;
  (void)own.Detach();
  // The path can be found only now that the object has an index in the list.
  Record<CPageOjbectDeleteOrNewUndo>(after.page, FindPath(after.page, after.list, object), object, KeptMark(object),
                                     CPageOjbectDeleteOrNewUndo::kInserted);
  return position;
}

void PageContentEdit::Remove(const PageObjectLocation& location) {
  QPD_PageObject* object = GetObjectAtLocation(location);
  if (!object || !PageObjectHolderCanWrite(location.list)) return;
  // Recorded before the removal, while the object still has a path and its marks.
  Record<CPageOjbectDeleteOrNewUndo>(location.page, FindPath(location.page, location.list, object), object,
                                     KeptMark(object), CPageOjbectDeleteOrNewUndo::kRemoved);
  changes_.Remove(location);
}

uint64_t PageContentEdit::Move(const PageObjectLocation& location, uint64_t after) {
  if (!PageObjectHolderCanWrite(location.list)) return 0;
  QPD_PageObject* object = GetObjectAtLocation(location);
  // The path must be from before the move and the index below from after it: moving object 5
  // behind object 1 records the path {5} and the index 2.
  ObjectPath path = FindPath(location.page, location.list, object);
  const uint64_t position = changes_.Move(location, after);
  if (!position) return 0;
  Record<CPageOjbectMove>(location.page, std::move(path), ObjectContainerIndexOf(location.list, object));
  return position;
}

int PageContentEdit::GetFreeMCID(QPD_Page* page, QPD_PageObjectHolder* list) {
  return DocumentRecord::Of(GetDocument()).Part<FreeMCIDs>().Take(page, list);
}

ObjectPath PageContentEdit::FindPath(QPD_Page* page, QPD_PageObjectHolder* list, QPD_PageObject* object) {
  // A reference, so that a new search below updates the remembered forms. A new entry is empty,
  // which is already right for the page's own list; an object in a form is not found that way and
  // leads to the search.
  std::vector<QPD_PageObject*>& forms = enclosingForms_[list];
  ObjectPath path = GetPageObjectIndexPath(page, forms, object);
  if (!path.empty()) return path;
  // The forms were not looked for yet, or one of them was taken out.
  forms = FindEnclosingForms(page, list).value_or(std::vector<QPD_PageObject*>());
  return GetPageObjectIndexPath(page, forms, object);
}

template <typename Oper, typename... Arguments>
void PageContentEdit::Record(QPD_Page* page, Arguments&&... arguments) {
  // The group is made with the first operation, so an edit that changes nothing leaves no empty
  // step to undo.
  if (!undo_) undo_ = std::make_unique<CPageOjbectOperGroupUndo>(GetDocument());
  undo_->AddOper(page, std::make_unique<Oper>(std::forward<Arguments>(arguments)...));
}

}  // namespace lumarch
