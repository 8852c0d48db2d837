// The page objects of a page or of a form XObject, asked in one way whichever it is.
//
// Positions are those of the host: 0 stands for none, or for the place in front of the first object. A null list is
// an empty list.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/tagtree/page_object_location.h"
#include "platform/interface/types.h"

namespace lumarch {

uint64_t ObjectContainerGetFirstPosition(QPD_PageObjectHolder* list);
uint64_t ObjectContainerGetLastPosition(QPD_PageObjectHolder* list);
/// Returns the object at the position, and moves the position to the next one; 0 behind the last.
QPD_PageObject* ObjectContainerGetNext(QPD_PageObjectHolder* list, uint64_t* position);
/// Returns the object at the position, and moves the position to the one before; 0 before the first.
QPD_PageObject* ObjectContainerGetPrev(QPD_PageObjectHolder* list, uint64_t* position);
QPD_PageObject* ObjectContainerGetAt(QPD_PageObjectHolder* list, uint64_t position);
QPD_PageObject* ObjectContainerGetByIndex(QPD_PageObjectHolder* list, int index);
/// -1 when the object stands in another list.
int ObjectContainerIndexOf(QPD_PageObjectHolder* list, QPD_PageObject* object);

/// Returns the dictionary of the page or of the form's stream, by which references to marked content name it.
QPD_Dictionary* ObjectContainerGetDictionary(QPD_PageObjectHolder* list);
/// The form's stream; null for a page.
QPD_Stream* ObjectContainerGetFormStream(QPD_PageObjectHolder* list);

// These change the list and nothing else: no undo, nothing written, no event. Edits go through `PageContentEdit`.

/// Puts the object right behind the one at `after`. 0 when that is not possible; the object is then still the caller's.
uint64_t ObjectContainerInsertAt(QPD_PageObjectHolder* list, uint64_t after, QPD_PageObject* object);
/// Moves the object and returns its new position.
uint64_t ObjectContainerMoveAfter(QPD_PageObjectHolder* list, uint64_t position, uint64_t after);
void ObjectContainerRemove(QPD_PageObjectHolder* list, uint64_t position);

struct ListedObject {
  uint64_t position;
  QPD_PageObject* object;
};

/// Returns all objects as they stand now, so that the list may be edited during the walk.
std::vector<ListedObject> ListObjects(QPD_PageObjectHolder* list);

/// Returns the list of the form that the object paints; null for other objects, and for a form that cannot be opened.
QPD_PageObjectHolder* GetFormObjects(QPD_PageObject* object);

inline QPD_PageObject* GetObjectAtLocation(const PageObjectLocation& location) {
  return ObjectContainerGetAt(location.list, location.position);
}

}  // namespace lumarch
