#include "engine/content/form_use.h"

#include <algorithm>

#include "engine/content/object_container.h"

namespace lumarch {

bool Paints(QPD_PageObjectHolder* list, QPD_PageObjectHolder* other) {
  if (ObjectContainerGetDictionary(list) == ObjectContainerGetDictionary(other)) return true;
  return std::ranges::any_of(ListObjects(list), [&](const ListedObject& listed) {
    QPD_PageObjectHolder* inner = GetFormObjects(listed.object);
    return inner && Paints(inner, other);
  });
}

}  // namespace lumarch
