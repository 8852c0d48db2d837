// What a list of page objects holds, without a walk for each question.
#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/content/object_container.h"

namespace lumarch {

/// The tagged objects and the forms of one list, as they were at one revision of it.
struct ListIndex {
  /// Returns the index of the list. It is kept in the document's record, and valid until the list changes: then it is
  /// made anew.
  static const ListIndex& Of(QPD_PageObjectHolder* list);

  /// The objects with an MCID, by the innermost one that they have, in content order.
  std::unordered_map<int, std::vector<ListedObject>> objectsByMCID;
  /// The objects that paint a form.
  std::vector<QPD_PageObject*> forms;
  uint64_t revision = 0;
};

}  // namespace lumarch
