/*
 * Tells whether one list of page objects paints another by going down through the forms that
 * ListIndex keeps for each list.
 */
#include "engine/content/form_use.h"

#include <algorithm>

#include "engine/content/list_index.h"
#include "engine/content/object_container.h"

namespace lumarch {

bool Paints(QPD_PageObjectHolder* list, QPD_PageObjectHolder* other) {
  // Dictionaries are compared, not lists, so separate lists of one stream match.
  if (ObjectContainerGetDictionary(list) == ObjectContainerGetDictionary(other)) return true;
  return std::ranges::any_of(ListIndex::Of(list).forms, [&](QPD_PageObject* form) {
    QPD_PageObjectHolder* inner = GetFormObjects(form);
    return inner && Paints(inner, other);
  });
}

}  // namespace lumarch
